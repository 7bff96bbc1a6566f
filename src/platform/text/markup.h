// A small, harmless HTML. It knows blocks (div p li), lines (br), and parts of another look (span b i u font
// with its color). Everything else is passed over: no pictures, no links, no scripts.
#pragma once
#include <optional>
#include "platform/text/text.h"

namespace platform {

std::string escapeHtml(std::string_view text);  // for names and whatever else comes from outside

// For a label: label->set(markup("<font color='#ffcc00'>Gold</font>, please")).
Markup markup(std::string_view html);

// ".gold { color: #ffcc00; font-weight: bold } li { margin-left: 10px }". Also: font-size, font-family,
// font-style, text-align, text-decoration, leading.
class StyleSheet {
public:
    StyleSheet() = default;
    explicit StyleSheet(std::string_view css);
    struct Rule {
        std::string name;  // of a tag, or of a class with its dot
        std::optional<Color> color;
        std::optional<bool> bold, italic, underline;
        std::optional<float> size, leading;
        std::optional<Align> align;
        std::optional<Font> font;
        float margin = 0;  // on the left, added to that of the block around
    };
    const Rule* tag(std::string_view name) const;
    const Rule* styleClass(std::string_view name) const;

private:
    std::vector<Rule> rules_;
};

struct TextBlock {
    std::string text;
    std::vector<TextSpan> spans;
    TextStyle style;
    float margin = 0;
};
std::vector<TextBlock> textBlocks(std::string_view html, const StyleSheet& sheet, const TextStyle& base);

}  // namespace platform
