#include "core/display/Text.h"
#include <algorithm>
#include <cctype>
#include "platform/text/letters.h"

namespace core {

constexpr float smallest = 4, legible = 10;

Text::Text(std::string text, const TextStyle& style)
    : text(std::move(text)), style(style), label_(add(make<Label>())) {}
void Text::set(Markup m) {
    text = std::move(m.text);
    spans = std::move(m.spans);
}

// Does a line end within a word? (Scripts beyond the first few have no blanks between their words.)
static bool breaksWord(const TextLayout& l) {
    for (int i = 1; i < l.lineCount(); ++i) {
        const auto at = size_t(l.line(i).data() - l.text().data());
        size_t next;
        const auto inWord = [](uint32_t letter) { return letter > ' ' && letter != '-' && letter < 0x530; };
        if (at && inWord(readLetter(l.text(), previousLetter(l.text(), at), next)) &&
            inWord(readLetter(l.text(), at, next)))
            return true;
    }
    return false;
}

// Without a part of it, a number would be another one.
static bool isNumber(std::string_view text) {
    return std::none_of(text.begin(), text.end(), [](uint8_t c) { return std::isalpha(c) || c >= 0x80; });
}

void Text::arrange() const {
    if (text == seen_.text && style == seen_.style && spans == seen_.spans && maxWidth == seen_.maxWidth &&
        maxHeight == seen_.maxHeight && cuts == seen_.cuts)
        return;
    seen_ = {text, style, spans, maxWidth, maxHeight, cuts};
    Label& l = *label_;
    l.text = text;
    l.style = style;
    l.spans = spans;
    const auto tooLarge = [&] {
        const TextLayout& t = l.layout();
        return (maxWidth > 0 && t.width() > maxWidth) || (maxHeight > 0 && t.height() > maxHeight) ||
               (style.wrap > 0 && breaksWord(t));
    };
    const float least = style.wrap > 0 || isNumber(text) ? smallest : std::min(legible, style.size);
    while (!cuts && l.style.size > least && tooLarge()) {
        const float k = std::max(least, l.style.size - 1) / l.style.size;
        l.style.size *= k;
        l.style.outline *= k;
        l.style.foot *= k;
    }
    if ((cuts || style.wrap <= 0) && tooLarge()) {
        std::vector<size_t> ends{0};  // of what may be left
        while (ends.back() < text.size()) ends.push_back(nextLetter(text, ends.back()));
        const auto cut = [&](size_t end) {
            l.text = text.substr(0, end) + "...";
            l.spans = spans;
            std::erase_if(l.spans, [end](const TextSpan& s) { return s.from >= end; });
            return tooLarge();
        };
        const auto first =
            std::partition_point(ends.begin() + 1, ends.end(), [&](size_t end) { return !cut(end); });
        cut(first[-1]);
    }
    const float w = style.wrap > 0 ? style.wrap : l.layout().width();
    l.centerOn(style.align == Align::Left ? w / 2 : style.align == Align::Right ? -w / 2 : 0, 0);
}
Rect Text::localBounds() const {
    arrange();
    return Container::localBounds();
}
void Text::paint(Recorder& r) {
    if (live) text = live();
    arrange();
    Container::paint(r);
}

}  // namespace core
