// Text: measured, wrapped, drawn once into pictures.
#pragma once
#include <string>
#include <string_view>
#include "platform/draw/display.h"

namespace platform {

enum class Font : uint8_t { Display, Sans, Mono };  // Display is the game's own, "BorisBlackBloxx"
enum class Align : uint8_t { Left, Center, Right };

struct TextStyle {
    float size = 14;
    Color color = 0xffffffff;
    float outline = 0;  // thickness around the letters
    Color outlineColor = 0xff12263a;
    float foot = 0;  // the outline once more, this much lower
    Align align = Align::Left;
    float wrap = 0;                        // width to break lines at; 0: one line per '\n'
    float letterSpacing = 0, leading = 0;  // extra, in pixels
    bool underline = false;
    Font font = Font::Display;
    bool operator==(const TextStyle&) const = default;
};
// As everything in the game is lettered: an outline in ink by the size, from 18 px on with a foot.
TextStyle lettering(float size, Color color = 0xffffffff, Align align = Align::Left);

struct TextSpan {  // bytes from..to look different
    size_t from, to;
    Color color;
    bool underline = false;
    bool operator==(const TextSpan&) const = default;
};

// The arranged text, for measuring and for placing a caret.
class TextLayout {
public:
    TextLayout() = default;
    TextLayout(std::string_view text, const TextStyle& style, std::vector<TextSpan> spans = {});
    float width() const { return width_; }  // of the widest line
    float height() const { return height_; }
    float lineHeight() const { return lineHeight_; }
    int lineCount() const { return int(lines_.size()); }
    std::string_view line(int i) const;
    int lineOf(size_t byte) const;
    size_t byteAt(Point p) const;    // where a click at p would put the caret
    Point caret(size_t byte) const;  // its upper end
    void drawTo(Bitmap& to, float x, float y) const;
    Ref<Bitmap> render(int* left = nullptr,
                       int* top = nullptr) const;  // a picture just large enough, and its place

private:
    struct Glyph {
        uint32_t id, byte;
        float x, advance;
        uint8_t face, slot;
    };
    struct Line {
        size_t from, to;
        int first, last;
        float x, width;
    };
    void drawGlyphs(Bitmap& to, float x, float y, bool outline) const;
    float step() const { return lineHeight_ + style_.leading; }
    std::string text_;
    TextStyle style_;
    std::vector<TextSpan> spans_;
    std::vector<Glyph> glyphs_;
    std::vector<Line> lines_;
    float width_ = 0, height_ = 0, lineHeight_ = 0, ascent_ = 0;
};

Ref<Bitmap> textBitmap(std::string_view text, const TextStyle& style);

// Text in the tree. Write text or style at any time; the picture follows.
class Label : public DisplayObject {
public:
    explicit Label(std::string text = {}, const TextStyle& style = {})
        : text(std::move(text)), style(style) {}
    std::string text;
    TextStyle style;
    std::vector<TextSpan> spans;
    const TextLayout& layout() const;
    Rect localBounds() const override;
    std::string_view shownText() const override { return text; }

protected:
    void paint(Recorder&) override;

private:
    struct Cache {
        std::string text;
        TextStyle style;
        std::vector<TextSpan> spans;
        TextLayout layout;
        Ref<Bitmap> picture;
        int x = 0, y = 0;
        bool laid = false;
    };
    mutable Cache cache_;
};

}  // namespace platform
