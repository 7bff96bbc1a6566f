// One line to type in. Says Changed for what the player types, and Submitted at Enter.
#pragma once
#include "platform/text/text.h"

namespace platform {

class InputField : public Container {
public:
    InputField(float width, const TextStyle& style);
    const std::string& text() const { return text_; }
    void setText(std::string_view t);  // is no change by the player, and may break the rules below
    std::string allowed;               // "A-Za-z0-9 "; with a ^ in front: all but these; empty: everything
    int maxLength = 0;                 // letters
    bool password = false, enabled = true;
    void focus();
    void selectAll();
    bool focused() const;
    std::string_view shownText() const override { return text_; }

private:
    void type(std::string_view t);
    void key(KeyEvent& e);
    void refresh();
    void moveTo(size_t to, bool selecting);
    size_t next(size_t i, int dir) const;
    size_t word(size_t i, int dir) const;
    size_t first() const { return std::min(caret_, anchor_); }
    size_t last() const { return std::max(caret_, anchor_); }
    std::string selected() const {
        return password ? std::string() : text_.substr(first(), last() - first());
    }
    float width_;
    std::string text_, composing_;
    size_t caret_ = 0, anchor_ = 0;
    bool dragging_ = false;
    Ref<Label> label_;
    Ref<Box> mark_, line_;
};

}  // namespace platform
