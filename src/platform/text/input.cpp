#include "platform/text/input.h"
#include <algorithm>
#include <cstdlib>
#include "platform/draw/keys.h"
#include "platform/draw/stage.h"

namespace platform {

InputField::InputField(float w, const TextStyle& s) : width_(w) {
    const float h = TextLayout("X", s).height();
    hitArea = make<Box>(w, h, Color(0));
    mark_ = add(make<Box>(0.f, h, Color(0xff3377cc)));
    label_ = add(make<Label>("", s));
    line_ = add(make<Box>(std::max(1.f, s.size / 12), h, s.color));
    line_->visible = false;
    clipped = true;
    scroll = {0, 0, w, h};
    pointerChildren = false;
    on(Press, this, [this](PointerEvent& e) {
        if (!enabled) return;
        focus();
        dragging_ = true;
        moveTo(label_->layout().byteAt({e.local().x, 0}), e.shift);
    });
    on(Move, this, [this](PointerEvent& e) {
        if (dragging_) moveTo(label_->layout().byteAt({e.local().x, 0}), true);
    });
    on(KeyDown, this, [this](KeyEvent& e) { key(e); });
    on(AddedToStage, this, [this] {
        stage()->on(Release, this, [this] { dragging_ = false; });
        stage()->typed.add(this, [this](std::string_view t) {
            if (focused() && enabled) type(t);
        });
        stage()->composed.add(this, [this](std::string_view t, int) {
            if (!focused() || !enabled) return;
            composing_ = t;
            refresh();
        });
        stage()->focusChanged.add(this, [this] { refresh(); });
    });
}
bool InputField::focused() const { return stage() && stage()->focused() == this; }
void InputField::focus() {
    if (stage()) stage()->focus(this);
}
void InputField::selectAll() {
    anchor_ = 0;
    caret_ = text_.size();
    refresh();
}
void InputField::setText(std::string_view t) {
    text_ = t;
    caret_ = anchor_ = text_.size();
    refresh();
}

static bool follows(char c) { return (c & 0xc0) == 0x80; }
// A letter with its marks is one step.
size_t InputField::next(size_t i, int dir) const {
    auto inside = [&] {
        if (i == 0 || i >= text_.size()) return false;
        const uint8_t a = uint8_t(text_[i]), b = i + 1 < text_.size() ? uint8_t(text_[i + 1]) : 0;
        return follows(text_[i]) || a == 0xcc || (a == 0xcd && b < 0xb0);
    };
    if (dir > 0 && i < text_.size()) {
        ++i;
        while (inside()) ++i;
    }
    if (dir < 0 && i > 0) {
        --i;
        while (inside()) --i;
    }
    return i;
}
size_t InputField::word(size_t i, int dir) const {
    auto blank = [&](size_t k) { return text_[k] == ' '; };
    if (dir > 0) {
        while (i < text_.size() && !blank(i)) ++i;
        while (i < text_.size() && blank(i)) ++i;
    } else {
        while (i > 0 && blank(i - 1)) --i;
        while (i > 0 && !blank(i - 1)) --i;
    }
    return i;
}

static bool permits(std::string_view set, std::string_view letter) {
    if (letter.size() == 1 && uint8_t(letter[0]) < ' ') return false;
    if (set.empty()) return true;
    const bool refuse = set[0] == '^';
    if (refuse) set.remove_prefix(1);
    for (size_t i = 0; i < set.size(); ++i) {
        if (i + 2 < set.size() && set[i + 1] == '-') {
            if (letter.size() == 1 && letter[0] >= set[i] && letter[0] <= set[i + 2]) return !refuse;
            i += 2;
        } else if (letter.size() == 1 && set[i] == letter[0])
            return !refuse;
    }
    return refuse;
}
static int letters(std::string_view s) {
    return int(std::count_if(s.begin(), s.end(), [](char c) { return !follows(c); }));
}

void InputField::type(std::string_view t) {
    composing_.clear();
    const size_t a = first(), b = last();
    int room =
        maxLength ? maxLength - letters(text_) + letters(std::string_view(text_).substr(a, b - a)) : 1 << 30;
    std::string in;
    for (size_t i = 0; i < t.size();) {
        size_t e = i + 1;
        while (e < t.size() && follows(t[e])) ++e;
        if (room > 0 && permits(allowed, t.substr(i, e - i))) {
            in += t.substr(i, e - i);
            --room;
        }
        i = e;
    }
    if (in.empty() && (a == b || !t.empty())) return refresh();
    text_.replace(a, b - a, in);
    caret_ = anchor_ = a + in.size();
    refresh();
    emit(Changed, Event{});
}
void InputField::moveTo(size_t to, bool selecting) {
    caret_ = to;
    if (!selecting) anchor_ = to;
    refresh();
}
void InputField::key(KeyEvent& e) {
    if (!enabled) return;
    e.stop();
    auto remove = [&](size_t other) {
        if (caret_ == anchor_) anchor_ = other;
        if (caret_ != anchor_) type("");
    };
    switch (e.key) {
        case Key::Left:
            return moveTo(e.ctrl ? word(caret_, -1) : next(caret_, -1), e.shift);
        case Key::Right:
            return moveTo(e.ctrl ? word(caret_, 1) : next(caret_, 1), e.shift);
        case Key::Home:
            return moveTo(0, e.shift);
        case Key::End:
            return moveTo(text_.size(), e.shift);
        case Key::Backspace:
            return remove(e.ctrl ? word(caret_, -1) : next(caret_, -1));
        case Key::Delete:
            return remove(e.ctrl ? word(caret_, 1) : next(caret_, 1));
        case Key::Enter:
            return emit(Submitted, Event{});
    }
    if (!e.ctrl) {
        e.stopped = e.key >= ' ' && e.key < 127;  // others may use the rest
        return;
    }
    if (e.key == 'a') selectAll();
    if (e.key == 'v') type(stage()->readClipboard());
    if (e.key == 'c' || e.key == 'x') stage()->writeClipboard(selected());
    if (e.key == 'x' && !selected().empty()) type("");
}
void InputField::refresh() {
    std::string shown = password ? std::string(text_.size(), '*') : text_;
    shown.insert(caret_, composing_);
    label_->text = shown;
    const TextLayout& l = label_->layout();
    const float a = l.caret(first()).x, b = l.caret(last()).x;
    line_->x = l.caret(caret_ + composing_.size()).x;
    line_->visible = focused() && enabled;
    mark_->x = a;
    mark_->w = composing_.empty() ? b - a : 0;
    mark_->visible = focused();
    scroll.x = std::max(0.f, line_->x - width_ + 2 + line_->w);
}

}  // namespace platform
