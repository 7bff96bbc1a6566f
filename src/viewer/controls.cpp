/*
 * Small controls drawn from the parts of the display library: a button, dragging, a list with
 * search, a number and a tick. They keep plain values and bring their looks up to date in paint,
 * so code outside may set a value without telling them. The list works with two kinds of index:
 * rows on display count within the result of shown, while selected counts within items, and choose
 * translates one into the other.
 */
#include "viewer/controls.h"
#include <algorithm>
#include <cmath>
#include "platform/text/letters.h"
#include "platform/draw/keys.h"

namespace viewer {

static constexpr float high = 26, row = 20;
static constexpr int rows = 16;

Ref<UIBitmapButton> button(Panel& to, float x, float y, float width, std::string label, const char* frame) {
    auto b = to.put(make<UIBitmapButton>(frame, int(width), int(high)), x, y);
    b->face->text(std::move(label), width / 2, high / 2 - 2, 13, White);
    return b;
}

// Reports pointer positions in stage coordinates, the first at the press itself. Moves and the
// release are heard on the stage, so the drag goes on when the pointer leaves the handle. Both
// listeners are taken off at the release, before done is called.
void onDrag(DisplayObject& handle, Fn<void(Point)> moved, Fn<void()> done) {
    handle.hand = true;
    handle.on(Press, &handle, [handle = &handle, moved, done](PointerEvent& event) {
        Stage* const stage = handle->stage();
        moved(event.stage);
        stage->on(Move, handle, [moved](PointerEvent& event) { moved(event.stage); });
        stage->on(Release, handle, [handle, stage, done] {
            stage->off(Move, handle);
            stage->off(Release, handle);
            done();
        });
    });
}

// ---- lists --------------------------------------------------------------------------------------

DropList::DropList(float width)
    : width_(width),
      field_(add(make<UIBitmapButton>("ButtonBGDarkLightBlue", int(width), int(high)))),
      label_(field_->face->text("", 10, high / 2 - 2, 13, White, Align::Left)),
      search_(make<InputField>(width - 34, TextStyle{.size = 13})),
      list_(make<Panel>()),
      mark_(make<Box>(width - 14, row, 0x60ffffff)),
      thumb_(make<Box>(8.f, 30.f, Pale)) {
    label_->maxWidth = width - 34;
    field_->face->icon("ButtonArrowUpDarkLightBlue", width - 16, high / 2 - 2, Middle, 0.7f);
    field_->on(Click, this, [this] { open(!list_->parent()); });

    list_->frame("ContentBGDark", 0, 0, width, rows * row + 8);
    list_->add(mark_);
    list_->put(thumb_, width - 12, 4);
    for (int i = 0; i < rows; ++i)
        rows_.push_back(list_->text("", 10, 4 + (float(i) + 0.5f) * row, 13, Cream, Align::Left));
    // May run past either end; paint clamps it before it is used there.
    list_->on(Wheel, this, [this](PointerEvent& event) { first_ -= int(event.wheel * 3); });
    onDrag(*thumb_, [this](Point p) {
        // Puts the middle of the thumb, 30 high, under the pointer; 290 pixels of way remain. With
        // 46 items there are 30 positions, and a pointer at 160 gives 145 / 290 * 30 = 15. The
        // maximum keeps the unsigned difference from wrapping when fewer items than rows are
        // shown.
        first_ = int((list_->toLocal(p).y - 15) / (rows * row - 30) *
                     float(std::max<size_t>(shown().size(), rows) - rows));
    });
    list_->on(Click, this, [this](PointerEvent& event) {
        // The strip at the right belongs to the thumb. A click at 50 is in row 2, and with first_
        // at 10 it chooses 12.
        if (event.local().x < width_ - 16) choose(first_ + int((event.local().y - 4) / row));
    });
    search_->pointer = false;  // a press there is one on the field below
    search_->keepsKeyboard = true;
    search_->on(Changed, this, [this] { first_ = 0; });
    // Enter takes the first match.
    search_->on(Submitted, this, [this] { choose(0); });
    search_->on(KeyDown, this, [this](KeyEvent& event) {
        if (event.key == Key::Escape) open(false);
    });
}
void DropList::setDisabled(bool yes) {
    field_->setDisabled(yes);
    if (yes) open(false);
}
void DropList::open(bool yes) {
    // The list is open exactly when list_ has a parent; no separate flag could disagree with it.
    if (yes == bool(list_->parent()) || !stage()) return;
    stage()->off(Press, this);
    if (!yes) {
        search_->removeFromParent();
        return list_->removeFromParent();
    }
    // A press elsewhere closes the list, while one on the field, the list or the search is left to
    // them.
    stage()->on(Press, this, [this](PointerEvent& event) {
        if (!contains(event.target.get())) open(false);
    });
    // Opens upwards if there is room for its 328 pixels and a margin, otherwise below the field.
    const float up = toStage({0, 0}).y;
    list_->y = up > rows * row + 20 ? -rows * row - 10 : high + 2;
    // Brings the selection to the middle: 20 begins at 12. The search is emptied below, so indexes
    // of items and rows agree.
    first_ = selected - rows / 2;
    add(list_);
    put(search_, 10, (high - search_->height()) / 2 - 2);
    search_->setText("");
    parent()->add(Ref(this));  // above its neighbours
    search_->focus();
}
void DropList::choose(int i) {
    const auto all = shown();
    open(false);
    // A click below the last match, or Enter without a match, closes the list and leaves the
    // selection.
    if (i < 0 || size_t(i) >= all.size()) return;
    selected = all[size_t(i)];
    // Emitted also when the same item is chosen again.
    changed.emit();
}
// Indexes of the items whose label contains the search text, without regard to case. An empty
// search matches everything.
std::vector<int> DropList::shown() const {
    std::vector<int> all;
    for (size_t i = 0; i < items.size(); ++i)
        if (lowerCase(items[i].label).find(lowerCase(search_->text())) != std::string::npos)
            all.push_back(int(i));
    return all;
}
void DropList::paint(Recorder& recorder) {
    label_->text = chosen() ? chosen()->label : "";
    // The search field lies over the label, and the two texts would mix.
    if (list_->parent() && !search_->text().empty()) label_->text = "";
    if (list_->parent()) {
        const auto all = shown();
        const int most = std::max(0, int(all.size()) - rows);
        const Point at = list_->toLocal(stage()->pointer());
        constexpr float way = rows * row - 30;
        // Typing can shorten the list at any time, so the limit is applied anew at each paint.
        first_ = std::clamp(first_, 0, most);
        thumb_->visible = most > 0;
        // With everything in view most is 0, and the divisor 1 avoids a division by zero.
        thumb_->y = 4 + way * float(first_) / float(std::max(most, 1));
        mark_->x = 4;
        // Snaps to whole rows: a pointer at 50 puts the mark at 44.
        mark_->y = 4 + std::floor((at.y - 4) / row) * row;
        mark_->visible = at.x > 0 && at.x < width_ - 16 && at.y > 4 && at.y < 4 + rows * row;
        for (int i = 0; i < rows; ++i) {
            const bool there = size_t(first_ + i) < all.size();
            rows_[size_t(i)]->text = there ? items[size_t(all[size_t(first_ + i)])].label : "";
            rows_[size_t(i)]->maxWidth = width_ - 30;
        }
    }
    Panel::paint(recorder);
}

// ---- numbers and ticks --------------------------------------------------------------------------

Stepper::Stepper(std::string name) : name_(std::move(name)), text_(text("", 46, high / 2 - 1, 13, White)) {
    button(*this, 0, 0, 22, "-")->on(Click, this, [this] { step(-1); });
    button(*this, 70, 0, 22, "+")->on(Click, this, [this] { step(1); });
    // The wheel goes in steps of 5, the buttons in steps of 1.
    on(Wheel, this, [this](PointerEvent& event) { step(event.wheel > 0 ? 5 : -5); });
}
void Stepper::step(int by) {
    value += by;
    changed.emit();
}
void Stepper::paint(Recorder& recorder) {
    // Read at each paint, so a value set from outside appears without a signal.
    text_->text = name_ + " " + std::to_string(value);
    Panel::paint(recorder);
}

CheckBox::CheckBox(std::string label, bool on) : on(on) {
    frame("ContentBGDark", 0, 2, 22, 22);
    tick_ = icon("CheckmarkGreenLarge", 11, 12, Middle, 0.4f);
    text(std::move(label), 30, high / 2 - 1, 13, Cream, Align::Left);
    hand = true;
    // The member named on hides the inherited method, hence the full name; this-> tells the member
    // from the parameter.
    DisplayObject::on(Click, this, [this] { this->on = !this->on; });
}
void CheckBox::paint(Recorder& recorder) {
    tick_->visible = on;
    Panel::paint(recorder);
}

}  // namespace viewer
