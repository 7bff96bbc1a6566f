// A small, harmless HTML: div p li br open lines; span b i u font colour them. Everything else is passed
// over.
#pragma once
#include "platform/text/text.h"

namespace platform {

std::string escapeHtml(std::string_view text);  // for names and whatever else comes from outside

// Text with its colours, for a Label: label->set(markup("<font color='#ffcc00'>Gold</font>, please")).
struct Markup {
    std::string text;
    std::vector<TextSpan> spans;
};
Markup markup(std::string_view html, Color base = 0xffffffff);

// Shows blocks of HTML, scrolls them, lets the reader select and copy. Styles are given like
// ".gold { color: #ffcc00; font-size: 14px; text-decoration: underline } li { margin-left: 10px }".
class HtmlView : public Container {
public:
    HtmlView(float width, float height, const TextStyle& base = {});
    void setStyleSheet(std::string_view css);
    void setHtml(std::string_view html);
    void append(std::string_view html);  // lays out only what is new; stays at the end if it was there
    void resize(float width, float height);
    int lineLimit = 0;  // drops the oldest blocks beyond it
    float scrollTop() const { return body_->scroll.y; }
    void scrollTo(float y);
    float contentHeight() const { return bottom_; }
    std::string selectedText() const;
    void select(Point from, Point to);  // in the content's coordinates

    struct Rule {
        std::string name;  // of a class, or of a tag
        bool hasColor = false, hasAlign = false, underline = false, mono = false;
        Color color;
        float size = 0, margin = 0, leading = 0;
        Align align = Align::Left;
    };

private:
    void place();
    Point content(PointerEvent& e) const { return e.local() + Point{0, scrollTop()}; }
    float height_, bottom_ = 0;
    TextStyle base_;
    std::vector<Rule> rules_;
    Ref<Container> body_, marks_, lines_;
    Point selectFrom_, selectTo_;
    bool selecting_ = false;
};

}  // namespace platform
