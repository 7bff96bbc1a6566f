// One line to type in. Emits Changed for what the player types, never for setText, and Submitted at Enter.
#pragma once
#include "platform/text/text.h"

namespace platform {

inline constexpr EventType<Event> FocusIn{"focus-in", false}, FocusOut{"focus-out", false};

class InputField : public DisplayObject {
public:
    // Without a height it is one line high. The style's align holds, its wrap does not.
    explicit InputField(float width, const TextStyle& style = {}, float height = 0);
    const std::string& text() const { return text_; }
    void setText(std::string_view text);  // may break the rules below; the caret goes to its end
    std::string allowed;                  // "A-Za-z0-9 "; with a ^ in front: all but these; empty: everything
    int maxLength = 0;                    // letters
    bool password = false;
    bool enabled = true;         // else it only shows its text
    bool keepsKeyboard = false;  // also when the player presses something beside it
    TextStyle style;
    Color background = 0, border = 0;

    void resize(float width) { width_ = width; }
    void focus();
    bool focused() const;
    void select(size_t from, size_t to);  // bytes; the caret goes to the second
    void selectAll() { select(0, text_.size()); }
    std::string selectedText() const;
    Rect caretArea() const;  // the input method puts its window beside it

    std::string_view shownText() const override { return text_; }
    Rect localBounds() const override { return {0, 0, width_, height_}; }

protected:
    void paint(Recorder&) override;

private:
    void type(std::string_view text);
    void key(KeyEvent& event);
    void press(PointerEvent& event);
    void moveTo(size_t to, bool selecting);
    size_t word(size_t from, int way) const;  // the next place where a word begins; way: -1 back, 1 on
    size_t first() const { return std::min(caret_, anchor_); }
    size_t last() const { return std::max(caret_, anchor_); }

    struct Shown {  // what stands there: with stars, and with the letters that are still being composed
        std::string text;
        std::vector<TextSpan> spans;
        size_t caret = 0, first = 0, last = 0;
    };
    Shown shown() const;
    const TextLayout& arrange(const Shown& shown) const;  // also finds textX_
    float textY() const;

    float width_, height_;
    std::string text_, composing_;
    size_t caret_ = 0, anchor_ = 0, composingCaret_ = 0;
    double caretSince_ = 0, pressedAt_ = -1;
    bool wasFocused_ = false;
    mutable TextLayout layout_;
    mutable float textX_ = 0;
    TextLayout drawn_;
    float drawnX_ = 0, drawnAt_ = 1;
    Ref<Bitmap> picture_;
};

// Whether a text is being typed: then keys belong to it, not to the game.
bool typing(const Stage& stage);

}  // namespace platform
