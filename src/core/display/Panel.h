// A picture put together from the game's art, a line a part:
//   frame("ContentBGDark", 0, 0, 528, 196);
//   icon("IconCurrencyGold", 20, 18);
//   text("250", 60, 18, 20, Gold);
//   text([=] { return formatTime(heal.left()); }, 60, 40, 14);
//   plain("Heals 20 health", 74, 41, 12, Steel);
#pragma once
#include "core/display/Text.h"

namespace core {

// Which point of a part lies on the place that is given for it.
inline constexpr Point Corner{0, 0}, Middle{0.5f, 0.5f}, Foot{0.5f, 1};

class Panel : public Container {
public:
    Ref<Picture> frame(std::string_view name, float x, float y, float width, float height);  // stretched
    Ref<Picture> icon(std::string_view name, float x, float y, Point at = Middle, float scale = 1);
    // x, y: the middle of its capitals; with another align its left or right end.
    Ref<Text> text(std::string text, float x, float y, float size, Color color = Cream,
                   Align align = Align::Center);
    // The same for a text that changes: `live` is called before each drawing.
    Ref<Text> text(Fn<std::string()> live, float x, float y, float size, Color color = Cream,
                   Align align = Align::Center);
    // Without an outline: for light ground.
    Ref<Text> plain(std::string text, float x, float y, float size = 14, Color color = Slate,
                    Align align = Align::Left, float wrap = 0);  // wrap: the width at which lines break
    // As text(), with lines that break at a width.
    Ref<Text> paragraph(std::string text, float x, float y, float width, float size, Color color = Cream,
                        Align align = Align::Center);
    template <class T>
    Ref<T> put(Ref<T> part, float x, float y) {
        part->x = x;
        part->y = y;
        return add(part);
    }
};

}  // namespace core
