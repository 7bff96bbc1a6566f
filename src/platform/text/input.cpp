#include "platform/text/input.h"
#include <algorithm>
#include <cmath>
#include "platform/base/clock.h"
#include "platform/draw/keys.h"
#include "platform/draw/render.h"
#include "platform/text/letters.h"
#include "platform/text/selecting.h"

namespace platform {

bool typing(const Stage& stage) {
    auto* f = dynamic_cast<const InputField*>(stage.focused());
    return f && f->enabled && f->stage() == &stage;
}

InputField::InputField(float w, const TextStyle& s, float h)
    : style(s), width_(w), height_(h > 0 ? h : TextLayout("", s).height()) {
    on(Press, this, [this](PointerEvent& e) { press(e); });
    on(KeyDown, this, [this](KeyEvent& e) { key(e); });
    on(AddedToStage, this, [this] {
        Stage& s = *stage();
        s.typed.remove(this);  // it may have been here before
        s.composed.remove(this);
        s.focusChanged.remove(this);
        s.off(Press, this);
        s.typed.add(this, [this](std::string_view t) {
            if (focused() && enabled) type(t);
        });
        s.composed.add(this, [this](std::string_view t, int caret) {
            if (!focused() || !enabled) return;
            composing_ = t;
            composingCaret_ = 0;
            while (caret-- > 0) composingCaret_ = nextLetter(composing_, composingCaret_);
        });
        s.focusChanged.add(this, [this] {
            const bool now = focused();
            if (std::exchange(wasFocused_, now) == now) return;
            composing_.clear();
            caretSince_ = gameTime();
            emit(now ? FocusIn : FocusOut, Event{});
        });
        s.on(Press, this, [this](PointerEvent& e) {
            if (focused() && !keepsKeyboard && e.target != this) stage()->focus(nullptr);
        });
    });
}

bool InputField::focused() const { return stage() && stage()->focused() == this; }
void InputField::focus() {
    if (stage()) stage()->focus(this);
}
void InputField::setText(std::string_view t) {
    text_ = t;
    composing_.clear();
    moveTo(text_.size(), false);
}
void InputField::select(size_t from, size_t to) {
    moveTo(std::min(from, text_.size()), false);
    moveTo(std::min(to, text_.size()), true);
}
std::string InputField::selectedText() const {
    return password ? std::string() : text_.substr(first(), last() - first());
}
void InputField::moveTo(size_t to, bool selecting) {
    caret_ = to;
    if (!selecting) anchor_ = to;
    caretSince_ = gameTime();
}

// ---- typing ------------------------------------------------------------------------------------

static bool permits(std::string_view set, uint32_t letter) {
    if (letter < ' ' || letter == 127) return false;
    const bool refuses = set.starts_with('^');
    if (set.empty()) return true;
    for (size_t i = refuses; i < set.size();) {
        const uint32_t from = readLetter(set, i, i);
        uint32_t to = from;
        if (i + 1 < set.size() && set[i] == '-') to = readLetter(set, i + 1, i);
        if (letter >= from && letter <= to) return !refuses;
    }
    return refuses;
}
static int numbers(std::string_view s) {  // accents count: nobody gets round the limit with them
    int n = 0;
    for (size_t i = 0; i < s.size(); ++n) readLetter(s, i, i);
    return n;
}

void InputField::type(std::string_view t) {
    composing_.clear();
    const size_t a = first(), b = last();
    int room = 1 << 30;
    if (maxLength) room = maxLength - numbers(text_) + numbers(std::string_view(text_).substr(a, b - a));
    std::string in;
    for (size_t i = 0, next; i < t.size() && room > 0; i = next) {
        const uint32_t letter = readLetter(t, i, next);
        if (!permits(allowed, letter)) continue;
        writeLetter(in, letter);  // and not the bytes, which may be broken
        --room;
    }
    if (in.empty() && (a == b || !t.empty())) return;
    text_.replace(a, b - a, in);
    moveTo(a + in.size(), false);
    emit(Changed, Event{});
}

size_t InputField::word(size_t i, int way) const {
    auto blank = [&](size_t k) { return text_[k] == ' '; };
    if (password) return way > 0 ? text_.size() : 0;
    if (way > 0) {
        while (i < text_.size() && !blank(i)) ++i;
        while (i < text_.size() && blank(i)) ++i;
    } else {
        while (i > 0 && blank(i - 1)) --i;
        while (i > 0 && !blank(i - 1)) --i;
    }
    return i;
}

// The event goes on: a key that opens and closes something does so while a text is typed, too.
void InputField::key(KeyEvent& e) {
    if (!enabled || !composing_.empty()) return;
    const size_t left = e.ctrl ? word(caret_, -1) : previousLetter(text_, caret_),
                 right = e.ctrl ? word(caret_, 1) : nextLetter(text_, caret_);
    auto remove = [&](size_t other) {
        if (caret_ == anchor_) anchor_ = other;
        type("");
    };
    const bool marked = caret_ != anchor_ && !e.shift && !e.ctrl;
    switch (e.key) {
        case Key::Left:
            return moveTo(marked ? first() : left, e.shift);
        case Key::Right:
            return moveTo(marked ? last() : right, e.shift);
        case Key::Home:
            return moveTo(0, e.shift);
        case Key::End:
            return moveTo(text_.size(), e.shift);
        case Key::Backspace:
            return remove(left);
        case Key::Delete:
            return remove(right);
        case Key::Enter:
            return emit(Submitted, Event{});
    }
    if (!e.ctrl) return;
    if (e.key == 'a') selectAll();
    if (e.key == 'v') type(stage()->readClipboard());
    if ((e.key == 'c' || e.key == 'x') && !selectedText().empty()) {
        stage()->writeClipboard(selectedText());
        if (e.key == 'x') type("");
    }
}

void InputField::press(PointerEvent& e) {
    if (!enabled || !composing_.empty()) return;  // letters under the pointer are not in the text yet
    focus();
    auto at = [this](Point p) {
        const size_t i = arrange(shown()).byteAt({p.x - textX_, 0});
        if (!password) return i;
        size_t byte = 0;  // one star a letter
        for (size_t n = 0; n < i; ++n) byte = nextLetter(text_, byte);
        return byte;
    };
    const size_t byte = at(e.local());
    const bool twice = gameTime() - pressedAt_ < 0.4 && byte >= first() && byte <= last();
    pressedAt_ = gameTime();
    if (twice && !e.shift) {
        size_t end = word(byte, 1);
        while (!password && end > byte && text_[end - 1] == ' ') --end;
        return select(word(nextLetter(text_, byte), -1), end);
    }
    moveTo(byte, e.shift);
    followDrag(this, [this, at](PointerEvent& e) {
        if (composing_.empty()) moveTo(at(toLocal(e.stage)), true);
    });
}

// ---- showing -----------------------------------------------------------------------------------

InputField::Shown InputField::shown() const {
    Shown s{text_, {}, caret_, first(), last()};
    if (password) {
        auto stars = [this](size_t byte) {
            return size_t(letterCount(std::string_view(text_).substr(0, byte)));
        };
        s = {std::string(stars(text_.size()), '*'), {}, stars(caret_), stars(first()), stars(last())};
    }
    if (composing_.empty()) return s;
    s.text.replace(s.first, s.last - s.first, composing_);
    s.spans.push_back({s.first, s.first + composing_.size(), 0, true});
    s.caret = s.first + composingCaret_;
    s.first = s.last = s.caret;
    return s;
}

// The text keeps its place while the caret is seen; what is too long moves under it.
const TextLayout& InputField::arrange(const Shown& s) const {
    TextStyle plain = style;
    plain.wrap = 0;
    plain.align = Align::Left;
    if (!layout_.lineCount() || layout_.text() != s.text || !(layout_.style() == plain) ||
        layout_.spans() != s.spans)
        layout_ = TextLayout(s.text, plain, s.spans);
    const float edge = std::max(2.f, std::ceil(style.outline)), room = width_ - 2 * edge, w = layout_.width();
    if (w <= room)
        textX_ = edge + (style.align == Align::Left    ? 0
                         : style.align == Align::Right ? room - w
                                                       : (room - w) / 2);
    else {
        const float caret = layout_.caret(s.caret).x;
        textX_ = std::clamp(textX_, edge + room - w, edge);
        textX_ = std::clamp(textX_, edge - caret, edge + room - caret);
    }
    textX_ = std::round(textX_);
    return layout_;
}
float InputField::textY() const { return std::round((height_ - layout_.height()) / 2); }

Rect InputField::caretArea() const {
    const TextLayout& l = arrange(shown());
    return {textX_ + l.caret(shown().caret).x, textY(), std::max(1.f, std::round(style.size / 12)),
            l.lineHeight()};
}

void InputField::paint(Recorder& r) {
    const Rect all = localBounds();
    if (border.argb) r.box(all, border);
    const float in = border.argb ? 1 : 0;
    if (background.argb) r.box({in, in, width_ - 2 * in, height_ - 2 * in}, background);
    const Shown s = shown();
    const TextLayout& l = arrange(s);
    const float y = textY();
    const bool active = focused() && enabled;
    if (active)
        for (Rect m : l.areas(s.first, s.last)) {
            m.x += textX_;
            m.y += y;
            r.box(m.intersect({in, m.y, width_ - 2 * in, m.h}), markedColor);
        }
    if (!s.text.empty()) {
        const float at = l.enlargement(r.matrix());
        const int g = int(std::ceil((style.outline + style.foot) * at)) + 2;  // room above and below
        if (!picture_ || drawn_.text() != l.text() || !(drawn_.style() == l.style()) ||
            drawn_.spans() != l.spans() || drawnX_ != textX_ || drawnAt_ != at) {
            if (picture_) r.keep(picture_);
            picture_ = make<Bitmap>(int(std::ceil(width_ * at)), int(std::ceil(l.height() * at)) + 2 * g);
            l.enlarged(at).drawTo(*picture_, textX_ * at, float(g));
            drawn_ = l;
            drawnX_ = textX_;
            drawnAt_ = at;
        }
        r.picture(*picture_, {1 / at, 0, 0, 1 / at, 0, y - float(g) / at});
    }
    if (active && std::fmod(gameTime() - caretSince_, 1.0) < 0.6) r.box(caretArea(), style.color);
}

}  // namespace platform
