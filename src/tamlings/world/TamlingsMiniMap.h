// A picture of the whole zone with a mark for the player.
#pragma once
#include "tamlings/tamlings.h"

namespace tamlings {

class TamlingsMiniMap : public Container {
public:
    explicit TamlingsMiniMap(const Value& record);  // the zone's: {top: {x, y}, ratio, path}
    void setMarkerPos(Point place);                 // in world units
    void toggle() { visible = !visible; }
    double ratio = 0.05;  // pixels for a world unit
    Point top;            // of the world, on the picture

private:
    void show(const Ref<const Bitmap>& map);
    void place();
    const Ref<Container> content_;
    const Ref<Picture> map_;
    const Ref<Shape> marker_;
    Ref<DisplayObject> cross_;
};

}  // namespace tamlings
