// A list of any length in a fixed number of cells, page by page:
//   auto grid = put(make<PagedView<Tile>>(4, 3, 178, 84), 22, 323);  // columns, rows, from one to the next
//   grid->addArrows(grid->put(make<UINavigationButton>(UINavigationButton::PREV_ITEM), 600, 260),
//                   grid->put(make<UINavigationButton>(UINavigationButton::NEXT_ITEM), 630, 260));
//   grid->signalChosen.add(this, [this](const Ref<Tamling>& who) { train(who); });
//   grid->show(player->tamlings);    // and again after every change: it stays at its page
//   grid->showFromStart(relics);     // something else
// A cell is anything with init(record). Past the end of the list it gets none, and is hidden.
// Its pages are turned by the arrows and by the wheel.
// While the list is on its way: ask(this, path, {.lock = grid.get(), ...}).
#pragma once
#include <algorithm>
#include <concepts>
#include "core/ui/buttons/UIBitmapButton.h"
#include "tamlings/tamlings.h"

namespace tamlings {

class Pager : public core::Panel {
public:
    int step = 0;                // cells that an arrow moves the list by; 0: a page
    bool showsEmpty = false;     // shows cells past the end, as empty places
    bool showsArrows = false;    // even if there is only one page
    bool mayHaveMore = false;    // the next arrow works on a full last page: the server may have more
    Signal<int> signalLoadPage;  // the player went on to this page, counted from 0

    void addArrows(const Ref<core::UIBitmapButton>& previous, const Ref<core::UIBitmapButton>& next);
    void goTo(int top);  // the first visible record
    int top() const { return top_; }
    int length() const { return length_; }  // of the list
    int page() const { return top_ / page_; }
    int pages() const { return std::max(1, (length_ + page_ - 1) / page_); }

protected:
    explicit Pager(int page) : page_(page) {}
    void refill(int length);
    static bool onButtonOf(const DisplayObject& cell, DisplayObject& target);  // not on the cell itself
    virtual void fill() = 0;

private:
    void turn(int by);
    const int page_;
    int top_ = 0, length_ = 0;
    Ref<core::UIBitmapButton> previous_, next_;
};

// The type of record that a cell's init() takes.
template <class Cell, class Result, class Record, class... More>
std::decay_t<Record> recordOf(Result (Cell::*)(Record, More...));

template <class Cell, class Record = decltype(recordOf(&Cell::init))>
class PagedView : public Pager {
public:
    PagedView(int columns, int rows, float stepX, float stepY)
        : PagedView(columns, rows, stepX, stepY, [] { return make<Cell>(); }) {}
    PagedView(int columns, int rows, float stepX, float stepY, const Fn<Ref<Cell>()>& makeCell)
        : Pager(columns * rows),
          columns_(columns),
          field_{0, 0, float(columns) * stepX, float(rows) * stepY} {
        for (int i = 0; i < columns * rows; ++i) {
            cells.push_back(put(makeCell(), float(i % columns) * stepX, float(i / columns) * stepY));
            cells.back()->on(Click, this, [this, i](PointerEvent& event) {
                if (!onButtonOf(*event.current, *event.target)) choose(size_t(top() + i));
            });
        }
    }
    std::vector<Ref<Cell>> cells;
    void gap(int column, float width) {  // moves this column and all after it to the right
        for (size_t i = 0; i < cells.size(); ++i)
            if (int(i) % columns_ >= column) cells[i]->x += width;
    }

    void show(std::vector<Record> list) {
        list_ = std::move(list);
        refill(int(list_.size()));
    }
    void showFromStart(std::vector<Record> list) {
        goTo(0);
        show(std::move(list));
    }
    Signal<const Record&> signalChosen;  // the player clicked a cell, but none of its buttons

    // Marks the cell of a record as `chosen`, if cells are buttons.
    void select(Record record) {
        selected_ = std::move(record);
        fill();
    }
    const Record& selected() const { return selected_; }

    // An empty list still has a size, because the sign of waiting is shown there.
    Rect localBounds() const override {
        return list_.empty() ? Pager::localBounds().unite(field_) : Pager::localBounds();
    }

private:
    void choose(size_t place) {
        if (place >= list_.size()) return;
        const Record record = list_[place];  // a copy, because a listener may change the list
        signalChosen.emit(record);
    }
    void fill() override {
        for (size_t i = 0; i < cells.size(); ++i) {
            const size_t n = size_t(top()) + i;
            const bool filled = n < list_.size();
            cells[i]->visible = filled || showsEmpty;
            cells[i]->init(filled ? list_[n] : Record());
            if constexpr (std::is_base_of_v<core::UIBitmapButton, Cell> && std::equality_comparable<Record>)
                cells[i]->chosen = filled && selected_ != Record() && list_[n] == selected_;
        }
    }
    const int columns_;
    const Rect field_;
    std::vector<Record> list_;
    Record selected_{};
};

}  // namespace tamlings
