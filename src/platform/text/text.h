// Text: measured, wrapped, drawn once into bitmaps.
#pragma once
#include <string>
#include <string_view>
#include "platform/draw/display.h"

namespace platform {

enum class Align : uint8_t { Left, Center, Right };

struct TextStyle {
    float size = 14;
    Color color = 0xffffffff;
    float outline = 0;  // thickness around the letters
    Color outlineColor = 0xff000000;
    Align align = Align::Left;
    float wrap = 0;                        // width to break lines at; 0: one line per '\n'
    float letterSpacing = 0, leading = 0;  // extra, in pixels
    bool underline = false;
    bool operator==(const TextStyle&) const = default;
};
struct TextSpan {
    size_t from, to;
    Color color;
    bool underline = false;
    bool operator==(const TextSpan&) const = default;
};  // bytes

void setFont(const void* data, size_t size);  // kept by the caller (an embedded file)

// The arranged text, for measuring and for placing a caret.
class TextLayout {
public:
    TextLayout() = default;
    TextLayout(std::string_view text, const TextStyle& style, std::vector<TextSpan> spans = {});
    float width() const { return width_; }
    float height() const { return height_; }
    int lineCount() const { return int(lines_.size()); }
    std::string_view line(int i) const {
        return std::string_view(text_).substr(lines_[size_t(i)].from,
                                              lines_[size_t(i)].to - lines_[size_t(i)].from);
    }
    size_t byteAt(Point p) const;    // where a click at p would put the caret
    Point caret(size_t byte) const;  // top of the caret
    float lineHeight() const { return lineHeight_; }
    void drawTo(Bitmap& to, float x, float y) const;
    Ref<Bitmap> render(int* left = nullptr,
                       int* top = nullptr) const;  // a bitmap just large enough, and its place
private:
    struct Glyph {
        uint32_t id;
        float x, advance;
        uint32_t byte;
        uint8_t slot;
    };
    struct Line {
        size_t from, to;
        int first, last;
        float x, width;
    };
    void drawGlyphs(Bitmap& to, float x, float y, bool outline) const;
    std::string text_;
    TextStyle style_;
    std::vector<TextSpan> spans_;
    std::vector<Glyph> glyphs_;
    std::vector<Line> lines_;
    float width_ = 0, height_ = 0, lineHeight_ = 0, ascent_ = 0;
};

Ref<Bitmap> textBitmap(std::string_view text, const TextStyle& style);

// Text in the tree. Write text or style at any time; the bitmap follows.
class Label : public DisplayObject {
public:
    explicit Label(std::string text = {}, const TextStyle& style = {})
        : text(std::move(text)), style(style) {}
    std::string text;
    TextStyle style;
    std::vector<TextSpan> spans;
    const TextLayout& layout() const;
    Rect localBounds() const override;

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

// One line to type in. Emits Changed and Submitted.
class InputField : public Container {
public:
    InputField(float width, const TextStyle& style);
    const std::string& text() const { return text_; }
    void setText(std::string_view t);
    std::string allowed;  // "A-Za-z0-9 _" ; empty: everything
    int maxLength = 0;
    bool password = false;

private:
    void type(std::string_view t);
    void key(KeyEvent& e);
    void refresh();
    size_t next(size_t i, int dir) const;
    float width_;
    TextStyle style_;
    std::string text_;
    size_t caret_ = 0, anchor_ = 0;
    Ref<Label> label_;
    Ref<Box> mark_, line_;
};

// Lines of a small HTML: <div class="a">text <span class="b">more</span></div>, with a style sheet
// ".a { color: #ffcc00; font-size: 14px; text-decoration: underline; text-align: center }".
class HtmlView : public Container {
public:
    HtmlView(float width, float height, const TextStyle& base = {});
    void setStyleSheet(std::string_view css);
    void setHtml(std::string_view html);
    void append(std::string_view html);  // lays out only what is new; stays at the end if it was there
    int lineLimit = 0;                   // drops the oldest blocks beyond it
    float scrollTop() const { return body_->scroll.y; }
    void scrollTo(float y);
    float contentHeight() const { return bottom_; }
    std::string selectedText() const;
    void select(Point from, Point to);  // content coordinates
private:
    struct Rule {
        std::string name;
        bool hasColor = false, underline = false, hasAlign = false;
        Color color;
        float size = 0;
        Align align = Align::Left;
    };
    const Rule* rule(std::string_view cls) const;
    void place();
    float height_, bottom_ = 0;
    TextStyle base_;
    std::vector<Rule> rules_;
    Ref<Container> body_, marks_, lines_;
    Point selectFrom_, selectTo_;
    bool selecting_ = false;
};

}  // namespace platform
