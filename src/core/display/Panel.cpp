/*
 * Makes the parts of a panel, places each through put() and returns it, so that the caller can go
 * on changing it. The live text and the paragraph build on the simple text(), while plain() brings
 * its own style.
 */
#include "core/display/Panel.h"
#include <cmath>

namespace core {

Ref<Picture> Panel::frame(std::string_view name, float x, float y, float width, float height) {
    return put(make<Picture>(stretched(name, int(width), int(height))), x, y);
}
Ref<Picture> Panel::icon(std::string_view name, float x, float y, Point at, float scale) {
    auto icon = make<Picture>(picture(name));
    icon->scaleX = icon->scaleY = scale;
    // The offset is rounded down to a whole number, so a whole x stays whole: with Middle, a width
    // of 25 moves the icon by 12, not 12.5.
    return put(icon, x - std::floor(icon->width() * at.x), y - std::floor(icon->height() * at.y));
}
Ref<Text> Panel::text(std::string text, float x, float y, float size, Color color, Align align) {
    return put(make<Text>(std::move(text), size, color, align), x, y);
}
Ref<Text> Panel::text(Fn<std::string()> live, float x, float y, float size, Color color, Align align) {
    // Asked once here, so that the text is not empty before the first drawing; only then may the
    // function be moved away.
    auto words = text(live(), x, y, size, color, align);
    words->live = std::move(live);
    return words;
}
Ref<Text> Panel::plain(std::string words, float x, float y, float size, Color color, Align align,
                       float wrap) {
    // Lines move closer together only where a wrap width allows for several.
    const TextStyle style{
        .size = size, .color = color, .align = align, .wrap = wrap, .leading = wrap > 0 ? -2.f : 0.f};
    return put(make<Text>(std::move(words), style), x, y);
}
Ref<Text> Panel::paragraph(std::string words, float x, float y, float width, float size, Color color,
                           Align align) {
    auto lines = text(std::move(words), x, y, size, color, align);
    lines->style.wrap = width;
    return lines;
}

}  // namespace core
