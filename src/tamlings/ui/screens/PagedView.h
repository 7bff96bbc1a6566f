// A list of any length in a fixed number of cells, page by page:
//   auto grid = put(make<PagedView<Tile>>(4, 3, 178, 84), 22, 323);  // columns, rows, from one to the next
//   grid->addArrows(grid->put(make<UINavigationButton>(UINavigationButton::PREV_ITEM), 600, 260),
//                   grid->put(make<UINavigationButton>(UINavigationButton::NEXT_ITEM), 630, 260));
//   grid->show(player->tamlings);  // and again after every change
// A cell is anything with init(record). Past the end of the list it gets none, and is hidden.
#pragma once
#include "core/ui/buttons/UIBitmapButton.h"
#include "tamlings/tamlings.h"

namespace tamlings {

class Pager : public core::Panel {
public:
    int step = 0;                // an arrow moves by so many; 0: by a page
    bool showsEmpty = false;     // cells past the end are seen: they hold a place
    bool showsArrows = false;    // also when there is only one page
    bool mayHaveMore = false;    // a full last page can be left: the server may know how it goes on
    Signal<int> signalLoadPage;  // the page, counted from 0, that the player has gone on to

    void addArrows(const Ref<core::UIBitmapButton>& previous, const Ref<core::UIBitmapButton>& next);
    void goTo(int top);  // the first one that is seen
    int top() const { return top_; }
    int length() const { return length_; }  // of the list

protected:
    explicit Pager(int page) : page_(page) {}
    void refill(int length);
    virtual void fill() = 0;

private:
    void turn(int by);
    const int page_;
    int top_ = 0, length_ = 0;
    Ref<core::UIBitmapButton> previous_, next_;
};

template <class Cell>
class PagedView : public Pager {
public:
    PagedView(int columns, int rows, float stepX, float stepY)
        : PagedView(columns, rows, stepX, stepY, [] { return make<Cell>(); }) {}
    PagedView(int columns, int rows, float stepX, float stepY, const Fn<Ref<Cell>()>& makeCell)
        : Pager(columns * rows) {
        for (int i = 0; i < columns * rows; ++i)
            cells.push_back(put(makeCell(), float(i % columns) * stepX, float(i / columns) * stepY));
    }
    std::vector<Ref<Cell>> cells;

    template <class Record>
    void show(std::vector<Record> list) {
        const int length = int(list.size());
        fill_ = [this, list = std::move(list)] {
            for (size_t i = 0; i < cells.size(); ++i) {
                const size_t n = size_t(top()) + i;
                cells[i]->visible = n < list.size() || showsEmpty;
                cells[i]->init(n < list.size() ? list[n] : Record());
            }
        };
        refill(length);
    }

private:
    void fill() override {
        if (fill_) fill_();
    }
    Fn<void()> fill_;
};

}  // namespace tamlings
