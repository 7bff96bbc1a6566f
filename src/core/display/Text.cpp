/*
 * Fits a label into maxWidth and maxHeight and holds it at its place. Drawing, measuring and
 * counting lines all go through arrange(), which compares the public fields with the copy in seen_
 * and returns if nothing has changed, so fields can be set freely at any time. Otherwise it starts
 * from the full size, makes the letters smaller down to a limit, then cuts the text if it may, and
 * centres the label last.
 */
#include "core/display/Text.h"
#include <algorithm>
#include <cctype>
#include "platform/text/letters.h"

namespace core {

constexpr float smallest = 4, legible = 10;

Text::Text(std::string text, const TextStyle& style)
    : text(std::move(text)), style(style), label_(add(make<Label>())) {}
void Text::set(Markup markup) {
    text = std::move(markup.text);
    spans = std::move(markup.spans);
}

// Whether a line ends within a word. Many scripts have no blanks between words: only letters up to U+052F
// count.
static bool breaksWord(const TextLayout& layout) {
    // Looks at the letters on both sides of each line's start; a blank or hyphen on either side
    // makes it a proper break.
    for (int i = 1; i < layout.lineCount(); ++i) {
        const auto at = size_t(layout.line(i).data() - layout.text().data());
        size_t next;
        const auto inWord = [](uint32_t letter) { return letter > ' ' && letter != '-' && letter < 0x530; };
        if (at && inWord(readLetter(layout.text(), previousLetter(layout.text(), at), next)) &&
            inWord(readLetter(layout.text(), at, next)))
            return true;
    }
    return false;
}

// A number must not be cut short: it would be another one. "x1200" tells how many there are.
static bool isNumber(std::string_view text) {
    if (text.starts_with('x')) text.remove_prefix(1);
    // Bytes from 0x80 on belong to letters outside ASCII and count as such: "1 200" is a number,
    // "12 km" is not.
    return std::none_of(text.begin(), text.end(), [](uint8_t c) { return std::isalpha(c) || c >= 0x80; });
}

void Text::arrange() const {
    if (text == seen_.text && style == seen_.style && spans == seen_.spans && maxWidth == seen_.maxWidth &&
        maxHeight == seen_.maxHeight && cuts == seen_.cuts)
        return;
    seen_ = {text, style, spans, maxWidth, maxHeight, cuts};
    Label& label = *label_;
    label.text = text;
    label.style = style;
    label.spans = spans;
    const auto tooLarge = [&] {
        const TextLayout& layout = label.layout();
        return (maxWidth > 0 && layout.width() > maxWidth) ||
               (maxHeight > 0 && layout.height() > maxHeight) || (style.wrap > 0 && breaksWord(layout));
    };
    // A line of size 15 may shrink to 10, a number to 4. One that starts at 8 does not shrink at
    // all and is cut at once.
    const float least = style.wrap > 0 || isNumber(text) ? smallest : std::min(legible, style.size);
    while (!cuts && label.style.size > least && tooLarge()) {
        // Outline and foot shrink in proportion, from 15 to 14 by 14/15. The last step stops at
        // the limit.
        const float smaller = std::max(least, label.style.size - 1) / label.style.size;
        label.style.size *= smaller;
        label.style.outline *= smaller;
        label.style.foot *= smaller;
    }
    if ((cuts || style.wrap <= 0) && tooLarge()) {
        // Only whole letters are cut off, never a part of their bytes. The 0 stands for dots
        // alone.
        std::vector<size_t> ends{0};  // of what may be left
        while (ends.back() < text.size()) ends.push_back(nextLetter(text, ends.back()));
        const auto cut = [&](size_t end) {
            label.text = text.substr(0, end) + "...";
            // Taken afresh for each try, as a shorter one before may have dropped spans.
            label.spans = spans;
            std::erase_if(label.spans, [end](const TextSpan& span) { return span.from >= end; });
            return tooLarge();
        };
        // A binary search, which relies on longer texts being larger. It starts behind the 0, so
        // there is an entry before its result even if nothing fits.
        const auto first =
            std::partition_point(ends.begin() + 1, ends.end(), [&](size_t end) { return !cut(end); });
        // The last length tried need not be the one found, so the label is set once more.
        cut(first[-1]);
    }
    // Wrapped text is placed by its wrap width, not by its longest line, so it does not shift when
    // the words change.
    const float width = style.wrap > 0 ? style.wrap : label.layout().width();
    label.centerOn(width * (0.5f - leftShare(style.align)), 0);
}
int Text::lineCount() const {
    arrange();
    return label_->layout().lineCount();
}
Rect Text::localBounds() const {
    arrange();
    return Container::localBounds();
}
void Text::paint(Recorder& recorder) {
    if (live) text = live();
    arrange();
    Container::paint(recorder);
}

}  // namespace core
