// Base of the panels around the screen. They keep their places when its size changes, and slide out of view
// and back: all together on TOGGLE_WORLD_UI, or one by toggle().
//   struct UIWorldMap : WorldUI {
//       UIWorldMap() : WorldUI({1, 1}, {-70, -60}, {-70, 10}) { ... }  // lower right; leaves downwards
//   };
#pragma once
#include "core/display/Panel.h"
#include "tamlings/tamlings.h"

namespace tamlings {

class WorldUI : public core::Panel {
public:
    // The anchor is a point of the screen: {0, 0} is its upper left corner, {0.5f, 1} the middle of its lower
    // edge. The other two points are relative to it.
    WorldUI(Point anchor, Point open, Point closed, bool startsOpen = true);
    void toggle();
    void slideIn();  // into view once more, unless it was closed
    bool isOpen() const { return open_; }

    Point openOffset, closedOffset;  // a new value is used from the next slide or resize on
    bool canToggle = true;

private:
    Point place() const;
    const Point anchor_;
    bool open_;
    Ref<Tween> slide_;
};

// The book that opens the collection.
class UIWorldTamlipedia : public WorldUI {
public:
    explicit UIWorldTamlipedia(float x = -6, bool startsOpen = true);
};

}  // namespace tamlings
