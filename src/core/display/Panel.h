// A picture put together from the game's art, a line a part:
//   frame("ContentBGDark", 0, 0, 528, 196);
//   icon("IconCurrencyGold", 20, 18);
//   text("250", 60, 18, 20, Gold);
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
    // The same with lines that break at a width.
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
