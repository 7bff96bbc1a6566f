/*
 * A text field of one line with selection, clipboard, password stars and text still being composed
 * by an input method. The stage delivers typed and composed text; typing, pasting, cutting and
 * deleting all change text_ through type, while moveTo sets the caret and the anchor. For showing,
 * shown builds the visible string and arrange lays it out and finds its horizontal place textX_,
 * which pressing, the caret and painting share. Places in text_ are bytes, and for a password they
 * must be converted to and from stars.
 */
#include "platform/text/input.h"
#include <algorithm>
#include <cmath>
#include "platform/base/clock.h"
#include "platform/draw/keys.h"
#include "platform/draw/render.h"
#include "platform/text/letters.h"
#include "platform/text/selecting.h"

namespace platform {

// False as well when nothing is focused or something other than a field is: the cast then gives
// null.
bool typing(const Stage& stage) {
    auto* field = dynamic_cast<const InputField*>(stage.focused());
    return field && field->enabled && field->stage() == &stage;
}

InputField::InputField(float width, const TextStyle& style, float height)
    : style(style), width_(width), height_(height > 0 ? height : TextLayout("", style).height()) {
    on(Press, this, [this](PointerEvent& event) { press(event); });
    on(KeyDown, this, [this](KeyEvent& event) { key(event); });
    on(AddedToStage, this, [this] {
        Stage& here = *stage();
        here.typed.remove(this);  // it may have been here before
        here.composed.remove(this);
        here.focusChanged.remove(this);
        here.off(Press, this);
        // Each field on the stage hears this, so one without the focus must ignore it.
        here.typed.add(this, [this](std::string_view text) {
            if (focused() && enabled) type(text);
        });
        here.composed.add(this, [this](std::string_view text, int caret) {
            if (!focused() || !enabled) return;
            composing_ = text;
            composingCaret_ = 0;
            // The caret arrives as a count of letters and is kept as a byte: 2 in a text of
            // three-byte letters becomes 6.
            for (int i = 0; i < caret; ++i) composingCaret_ = nextLetter(composing_, composingCaret_);
        });
        here.focusChanged.add(this, [this] {
            const bool now = focused();
            // The focus may have passed between two other objects, which is no change for this
            // field.
            if (wasFocused_ == now) return;
            wasFocused_ = now;
            composing_.clear();
            caretSince_ = gameTime();
            emit(now ? FocusIn : FocusOut, Event{});
        });
        // A press elsewhere on the stage gives up the focus, unless its target is this field or
        // keepsKeyboard is set.
        here.on(Press, this, [this](PointerEvent& event) {
            if (focused() && !keepsKeyboard && event.target != this) stage()->focus(nullptr);
        });
    });
}

bool InputField::focused() const { return stage() && stage()->focused() == this; }
void InputField::focus() {
    if (stage()) stage()->focus(this);
}
// Does not go through type: allowed and maxLength are not applied, and Changed is not emitted.
void InputField::setText(std::string_view text) {
    text_ = text;
    composing_.clear();
    moveTo(text_.size(), false);
}
// The anchor goes to from and the caret to to, so from may be the greater. Both are cut to the
// length of the text.
void InputField::select(size_t from, size_t to) {
    moveTo(std::min(from, text_.size()), false);
    moveTo(std::min(to, text_.size()), true);
}
std::string InputField::selectedText() const {
    return password ? std::string() : text_.substr(first(), last() - first());
}
// Takes a byte that must be at the start of a letter or at the end of the text. Restarting
// caretSince_ makes the caret visible right after a move.
void InputField::moveTo(size_t to, bool selecting) {
    caret_ = to;
    if (!selecting) anchor_ = to;
    caretSince_ = gameTime();
}

// ---- typing ------------------------------------------------------------------------------------

static bool permits(std::string_view set, uint32_t letter) {
    // Control characters are refused before the set is looked at, so even an empty set, which
    // permits the rest, keeps line breaks out.
    if (letter < ' ' || letter == 127) return false;
    const bool refuses = set.starts_with('^');
    if (set.empty()) return true;
    // Starts at 1 if the set begins with '^'. In "a-z0-9" the letter c lies between a and z and is
    // permitted; in "^a-z" the same match refuses it. A '-' at the very end stands for itself.
    for (size_t i = refuses; i < set.size();) {
        const uint32_t from = readLetter(set, i, i);
        uint32_t to = from;
        if (i + 1 < set.size() && set[i] == '-') to = readLetter(set, i + 1, i);
        if (letter >= from && letter <= to) return !refuses;
    }
    return refuses;
}
// The size of a text as maxLength counts it. Accents count, too, or a letter could have thousands of them.
static int sizeOf(std::string_view text) {
    int count = 0;
    for (size_t i = 0; i < text.size(); ++count) readLetter(text, i, i);
    return count;
}

// Replaces the marked range, or inserts at the caret if nothing is marked. An empty text deletes
// the range.
void InputField::type(std::string_view text) {
    composing_.clear();
    const size_t begin = first(), end = last();
    int room = 1 << 30;
    // What is marked will go, so its size is free again: a limit of 10, 9 letters and 3 of them
    // marked leave room for 4. A maxLength of 0 sets no limit.
    if (maxLength)
        room = maxLength - sizeOf(text_) + sizeOf(std::string_view(text_).substr(begin, end - begin));
    std::string fresh;
    for (size_t i = 0, next; i < text.size() && room > 0; i = next) {
        const uint32_t letter = readLetter(text, i, next);
        if (!permits(allowed, letter)) continue;
        writeLetter(fresh, letter);  // not its bytes, which may be broken
        --room;
    }
    // If letters were given but none got through, the marked range stays; otherwise a refused key
    // would delete it.
    if (fresh.empty() && (begin == end || !text.empty())) return;
    text_.replace(begin, end - begin, fresh);
    moveTo(begin + fresh.size(), false);
    // Comes last, so that listeners find the text and the caret in their new state.
    emit(Changed, Event{});
}

// To the right it passes the rest of the word and the blanks after it, to the left first blanks
// and then the word: in "one two", 1 leads to 4 and 4 back to 0. For a password it goes to the end
// or the start, so the hidden blanks don't show.
size_t InputField::word(size_t at, int way) const {
    auto blank = [&](size_t i) { return text_[i] == ' '; };
    if (password) return way > 0 ? text_.size() : 0;
    if (way > 0) {
        while (at < text_.size() && !blank(at)) ++at;
        while (at < text_.size() && blank(at)) ++at;
    } else {
        while (at > 0 && blank(at - 1)) --at;
        while (at > 0 && !blank(at - 1)) --at;
    }
    return at;
}

// The event is not stopped here: keys that open and close something do so also while a text is typed.
void InputField::key(KeyEvent& event) {
    if (!enabled || !composing_.empty()) return;
    const size_t left = event.ctrl ? word(caret_, -1) : previousLetter(text_, caret_);
    const size_t right = event.ctrl ? word(caret_, 1) : nextLetter(text_, caret_);
    auto remove = [&](size_t other) {
        // With nothing marked, marks the stretch up to other, so that type removes it. If other is
        // the caret itself, type finds nothing to do and emits no event.
        if (caret_ == anchor_) anchor_ = other;
        type("");
    };
    // A plain arrow key then goes to that edge of the marked range instead of one letter on.
    const bool marked = caret_ != anchor_ && !event.shift && !event.ctrl;
    switch (event.key) {
        case Key::Left:
            return moveTo(marked ? first() : left, event.shift);
        case Key::Right:
            return moveTo(marked ? last() : right, event.shift);
        case Key::Home:
            return moveTo(0, event.shift);
        case Key::End:
            return moveTo(text_.size(), event.shift);
        case Key::Backspace:
            return remove(left);
        case Key::Delete:
            return remove(right);
        case Key::Enter:
            return emit(Submitted, Event{});
    }
    if (!event.ctrl) return;
    if (event.key == 'a') selectAll();
    if (event.key == 'v') type(stage()->readClipboard());
    // selectedText is empty for a password, so it can be neither copied nor cut.
    if ((event.key == 'c' || event.key == 'x') && !selectedText().empty()) {
        stage()->writeClipboard(selectedText());
        if (event.key == 'x') type("");
    }
}

void InputField::press(PointerEvent& event) {
    if (!enabled || !composing_.empty()) return;  // letters under the pointer are not in the text yet
    focus();
    auto at = [this](Point p) {
        // arrange sets textX_, and C++17 evaluates it before the argument that reads textX_.
        const size_t i = arrange(shown()).byteAt({p.x - textX_, 0});
        if (!password) return i;
        // The stars are one byte each, so i counts letters; walking as many letters through text_
        // gives the byte. After one star, a two-byte first letter gives 2.
        size_t byte = 0;  // one star a letter
        for (size_t n = 0; n < i; ++n) byte = nextLetter(text_, byte);
        return byte;
    };
    const size_t byte = at(event.local());
    // The first press has put the caret where it hit, so the second must also land in the marked
    // range, not just come within 0.4 seconds.
    const bool twice = gameTime() - pressedAt_ < 0.4 && byte >= first() && byte <= last();
    pressedAt_ = gameTime();
    if (twice && !event.shift) {
        // word stops at the next word, so the blanks before it are taken off again.
        size_t end = word(byte, 1);
        while (!password && end > byte && text_[end - 1] == ' ') --end;
        // One letter on before going back, or a press at the start of a word would reach the word
        // before: in "one two", 4 goes to 5 and back to 4, and 4 to 7 is marked.
        return select(word(nextLetter(text_, byte), -1), end);
    }
    moveTo(byte, event.shift);
    // at is copied, since the drag goes on after this method has returned.
    followDrag(this, [this, at](PointerEvent& event) {
        if (composing_.empty()) moveTo(at(toLocal(event.stage)), true);
    });
}

// ---- showing -----------------------------------------------------------------------------------

InputField::Shown InputField::shown() const {
    Shown shown{text_, {}, caret_, first(), last()};
    if (password) {
        auto stars = [this](size_t byte) {
            return size_t(letterCount(std::string_view(text_).substr(0, byte)));
        };
        shown = {std::string(stars(text_.size()), '*'), {}, stars(caret_), stars(first()), stars(last())};
    }
    if (composing_.empty()) return shown;
    // The composed text stands in for the marked range here, while text_ stays as it is. "abcd"
    // with 1 to 3 marked, and "xy" composed with its caret at 1, shows "axyd" with the caret at 2
    // and nothing marked.
    shown.text.replace(shown.first, shown.last - shown.first, composing_);
    shown.spans.push_back({shown.first, shown.first + composing_.size(), 0, true});
    shown.caret = shown.first + composingCaret_;
    shown.first = shown.last = shown.caret;
    return shown;
}

// A text that is too long keeps its place while the caret can be seen there, and else moves with it.
const TextLayout& InputField::arrange(const Shown& shown) const {
    TextStyle plain = style;
    plain.wrap = 0;
    // The alignment is applied through textX_ below, so the layout itself must start at its left.
    plain.align = Align::Left;
    // paint, caretArea and press all come here, so the layout is made again only if the text,
    // style or spans differ.
    if (!layout_.lineCount() || layout_.text() != shown.text || layout_.style() != plain ||
        layout_.spans() != shown.spans)
        layout_ = TextLayout(shown.text, plain, shown.spans);
    const float edge = std::max(2.f, std::ceil(style.outline)), room = width_ - 2 * edge,
                width = layout_.width();
    if (width <= room) {
        textX_ = edge + (room - width) * leftShare(style.align);
    } else {
        const float caret = layout_.caret(shown.caret).x;
        // The first clamp leaves no gap at either end, the second brings the caret into view. With
        // edge 2, room 100, width 300 and the caret at 250, the first permits -198 to 2 and the
        // second -248 to -148, so 2 becomes -148.
        textX_ = std::clamp(textX_, edge + room - width, edge);
        textX_ = std::clamp(textX_, edge - caret, edge + room - caret);
    }
    textX_ = std::round(textX_);
    return layout_;
}
// Reads layout_ as it stands, so arrange must have run before.
float InputField::textY() const { return std::round((height_ - layout_.height()) / 2); }

Rect InputField::caretArea() const {
    const TextLayout& layout = arrange(shown());
    return {textX_ + layout.caret(shown().caret).x, textY(), std::max(1.f, std::round(style.size / 12)),
            layout.lineHeight()};
}

void InputField::paint(Recorder& recorder) {
    const Rect all = localBounds();
    if (border.argb) recorder.box(all, border);
    const float edge = border.argb ? 1 : 0;
    if (background.argb) recorder.box({edge, edge, width_ - 2 * edge, height_ - 2 * edge}, background);
    const Shown shown = this->shown();
    const TextLayout& layout = arrange(shown);
    const float y = textY();
    const bool active = focused() && enabled;
    if (active)
        for (Rect area : layout.areas(shown.first, shown.last)) {
            area.x += textX_;
            area.y += y;
            // The text may be wider than the field, so marks are cut to the space inside the
            // border.
            recorder.box(area.intersect({edge, area.y, width_ - 2 * edge, area.h}), markedColor);
        }
    if (!shown.text.empty()) {
        // The picture is drawn at the scale of the screen and recorded at 1 / at, so that enlarged
        // letters stay sharp. It is kept until the text, style, spans, place or scale changes; the
        // blinking caret is not part of it.
        const float at = layout.enlargement(recorder.matrix());
        const int margin = int(std::ceil((style.outline + style.foot) * at)) + 2;  // room above and below
        if (!picture_ || drawn_.text() != layout.text() || drawn_.style() != layout.style() ||
            drawn_.spans() != layout.spans() || drawnX_ != textX_ || drawnAt_ != at) {
            if (picture_) recorder.keep(picture_);
            picture_ =
                make<Bitmap>(int(std::ceil(width_ * at)), int(std::ceil(layout.height() * at)) + 2 * margin);
            layout.enlarged(at).drawTo(*picture_, textX_ * at, float(margin));
            drawn_ = layout;
            drawnX_ = textX_;
            drawnAt_ = at;
        }
        // Moved up by the margin that was added above the text: 6 pixels at a scale of 2 are 3
        // here.
        recorder.picture(*picture_, {1 / at, 0, 0, 1 / at, 0, y - float(margin) / at});
    }
    // Visible for the first 0.6 of each second since the caret last moved or the focus changed.
    if (active && std::fmod(gameTime() - caretSince_, 1.0) < 0.6) recorder.box(caretArea(), style.color);
}

}  // namespace platform
