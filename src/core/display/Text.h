// A text that stays centred on its place and shrinks to fit it: health->text = "96 / 120";
#pragma once
#include "core/display/palette.h"

namespace core {

class Text : public Container {
public:
    explicit Text(std::string text, float size = 15, Color color = Cream, Align align = Align::Center)
        : Text(std::move(text), lettering(size, color, align)) {}
    Text(std::string text, const TextStyle& style);

    // Its origin lies at half the height of its capitals, and at the left end, middle or right end of the
    // line, as `align` says.
    std::string text;
    TextStyle style;
    std::vector<TextSpan> spans;
    void set(Markup markup);
    Fn<std::string()> live;  // asked for the text before each drawing

    // The letters get smaller until they fit; a line that would be illegible ends with "..." instead, unless
    // it is a number.
    float maxWidth = 0, maxHeight = 0;
    bool cuts = false;  // never smaller letters: what is too long ends with "..."

    int lineCount() const;

    std::string_view shownText() const override { return text; }
    Rect localBounds() const override;

protected:
    void paint(Recorder& recorder) override;

private:
    void arrange() const;
    const Ref<Label> label_;
    struct Seen {
        std::string text;
        TextStyle style;
        std::vector<TextSpan> spans;
        float maxWidth, maxHeight;
        bool cuts;
    };
    mutable Seen seen_{};
};

}  // namespace core
