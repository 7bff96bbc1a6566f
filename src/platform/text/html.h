// Shows blocks of HTML, scrolls them, lets the reader select and copy.
#pragma once
#include <deque>
#include "platform/text/markup.h"

namespace platform {

class HtmlView : public DisplayObject {
public:
    HtmlView(float width, float height, const TextStyle& base = {});
    StyleSheet styles;  // for what comes from now on
    void setHtml(std::string_view html);
    void append(std::string_view html);  // lays out only what is new; stays at the end if it was there
    int blockLimit = 0;                  // drops the oldest blocks beyond it
    std::string text() const;            // all of it, without markup
    void resize(float width, float height);

    void scrollTo(float y);
    void scrollLines(float lines) { scrollTo(scroll.y + lines * lineHeight()); }
    void scrollToEnd() { scrollTo(contentHeight()); }
    float contentHeight() const { return bottom_; }
    float lineHeight() const;  // of the base style

    bool selectable = true;
    void select(Point from, Point to);  // in the content's coordinates
    void selectAll();
    std::string selectedText() const {
        return textBetween(std::min(anchor_, caret_), std::max(anchor_, caret_));
    }
    Rect localBounds() const override;

protected:
    void paint(Recorder&) override;

private:
    struct Block {
        TextLayout layout;
        float margin, y = 0;
        std::vector<TextLayout::Drawn> pages;  // some lines each; pictures only of those on show
    };
    struct Place {
        size_t block = 0, byte = 0;  // blocks are counted since the last setHtml
        auto operator<=>(const Place&) const = default;
    };
    void arrange(Block& block, const std::string& text, TextStyle style, std::vector<TextSpan> spans);
    void place();
    bool atEnd() const { return scroll.y + scroll.h >= bottom_ - 1; }
    Place placeAt(Point point) const;
    std::string textBetween(Place from, Place to) const;
    TextStyle base_;
    std::deque<Block> blocks_;
    size_t dropped_ = 0;  // blocks that came before the first
    float bottom_ = 0;
    Place anchor_, caret_;
};

}  // namespace platform
