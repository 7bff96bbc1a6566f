// Text: measured, wrapped, drawn once into pictures.
#pragma once
#include <string>
#include <string_view>
#include "platform/draw/display.h"

namespace platform {

enum class Font : uint8_t { Display, Sans, Mono };  // Display is the game's own
enum class Align : uint8_t { Left, Center, Right };
// The part of a line's free room that is left of it: 0, a half or 1.
constexpr float leftShare(Align align) { return float(align) / 2; }

struct TextStyle {
    float size = 14;
    Color color = 0xffffffff;
    float outline = 0;  // thickness around the letters
    Color outlineColor = 0xff1d3347;
    float foot = 0;  // the outline once more, this much lower
    Align align = Align::Left;
    float wrap = 0;                        // width to break lines at; 0: one line per '\n'
    float letterSpacing = 0, leading = 0;  // extra, in pixels
    bool underline = false;
    Font font = Font::Display;
    bool operator==(const TextStyle&) const = default;
};
// The game's usual lettering: a dark outline that grows with the size.
TextStyle lettering(float size, Color color = 0xffffffff, Align align = Align::Left);

struct TextSpan {  // bytes from..to look different
    size_t from, to;
    Color color = 0;  // 0: as the rest
    bool underline = false, bold = false, italic = false;
    bool operator==(const TextSpan&) const = default;
};
// What markup() in markup.h makes of "a <font color='#ffcc00'>golden</font> ring". A string is plain text.
struct Markup {
    Markup() = default;
    Markup(std::string plain) : text(std::move(plain)) {}
    Markup(const char* plain) : text(plain) {}
    std::string text;
    std::vector<TextSpan> spans;  // in their order, none over another
};

// The arranged text, for measuring and for placing a caret. Places are counted in bytes.
class TextLayout {
public:
    TextLayout() = default;
    TextLayout(std::string_view text, const TextStyle& style, std::vector<TextSpan> spans = {});
    float width() const { return width_; }  // of the widest line
    float height() const { return height_; }
    float lineHeight() const { return lineHeight_; }
    Point middle() const;  // of its capitals: what the eye takes for the centre
    int lineCount() const { return int(lines_.size()); }
    std::string_view line(int i) const;
    float lineTop(int i) const { return float(i) * step(); }
    int lineOf(size_t byte) const;
    size_t byteAt(Point point) const;                       // where a click at that point would put the caret
    Point caret(size_t byte) const;                         // its upper end
    std::vector<Rect> areas(size_t from, size_t to) const;  // for marking a part of the text

    void drawTo(Bitmap& to, float x, float y) const;
    // A picture just large enough, and where its corner lies. Of these lines only, if they are given.
    struct Drawn {
        Ref<Bitmap> picture;
        int x = 0, y = 0;
    };
    Drawn render(int firstLine = 0, int lines = 1 << 30) const;
    Drawn render(const TextLayout& before, const Drawn& shown) const;  // faster, from the picture of `before`
    TextLayout enlarged(float times) const;                            // the same lines in larger letters
    float enlargement(const Matrix& at) const;                         // that makes them sharp there

    const std::string& text() const { return text_; }
    const TextStyle& style() const { return style_; }
    const std::vector<TextSpan>& spans() const { return spans_; }

private:
    struct Glyph {
        uint32_t byte, span;  // span: 0 for none, else counted from 1
        uint16_t id;
        uint8_t face, level;
        float x, dx, dy, advance;
    };
    struct Line {
        size_t from, to;
        int first, last;  // glyphs, from left to right
        float x, width;
    };
    struct Bar {
        IRect area;
        Color color;
    };
    void addLine(size_t from, size_t to, const Glyph* first, const Glyph* last);
    // All of these take lines first to last, the last one not counted.
    template <class F>
    void eachMask(float x, float y, bool outline, int first, int last, F draw) const;
    std::vector<Bar> underlines(float x, float y, int first, int last) const;
    void drawOutline(Bitmap& to, IRect clip, float x, float y, int first, int last,
                     const std::vector<Bar>& bars) const;
    void draw(Bitmap& to, IRect clip, float x, float y, int first, int last) const;
    IRect room(int first, int last) const;
    Color colorOf(const Glyph& glyph) const {
        return glyph.span && spans_[glyph.span - 1].color.argb ? spans_[glyph.span - 1].color : style_.color;
    }
    float step() const { return std::max(1.f, lineHeight_ + style_.leading); }
    std::string text_;
    TextStyle style_;
    std::vector<TextSpan> spans_;
    std::vector<Glyph> glyphs_;
    std::vector<Line> lines_;
    float width_ = 0, height_ = 0, lineHeight_ = 0, ascent_ = 0;
};

Ref<Bitmap> textBitmap(std::string_view text, const TextStyle& style);

// Text in the tree. Write text, style or spans at any time; the picture follows. A soft shadow is one of its
// filters: label->filters = {Filter::shadow(1, 90)}.
class Label : public DisplayObject {
public:
    explicit Label(std::string text = {}, const TextStyle& style = {})
        : text(std::move(text)), style(style) {}
    std::string text;
    TextStyle style;
    std::vector<TextSpan> spans;
    void set(Markup markup);
    void centerOn(float x, float y);  // puts the middle of its capitals there
    const TextLayout& layout() const;
    Rect localBounds() const override;
    std::string_view shownText() const override { return text; }

protected:
    void paint(Recorder&) override;

private:
    mutable TextLayout layout_;
    mutable bool changed_ = true;  // since it was drawn
    TextLayout shown_;             // what is drawn
    TextLayout::Drawn drawn_;
    float drawnAt_ = 1;
};

}  // namespace platform
