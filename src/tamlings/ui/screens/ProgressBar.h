// A bar that fills from the left:
//   auto health = put(make<ProgressBar>(80), 71, 40);
//   health->part = 0.8f;
//   health->fill = ProgressBar::Green;
#pragma once
#include "core/display/Panel.h"
#include "tamlings/tamlings.h"

namespace tamlings {

struct BarColors {
    Color light = 0xffffd25a, dark = 0xfff09a2a;  // colours of the upper and the lower half
    bool blend = false;                           // they are those of the left and the right end instead
    bool operator==(const BarColors&) const = default;
};

class ProgressBar : public core::Panel {
public:
    // scale 2: larger art. border: from the edge to the fill, at scale 1.
    explicit ProgressBar(float width, float height = 12, int scale = 1, float border = 2);

    static constexpr BarColors Green{0xff8fe05a, 0xff4db53c}, Yellow{}, Red{0xffff8a72, 0xffe04a45};
    BarColors fill, nextFill;
    float part = 0;  // the filled share, 0 to 1
    float next = 0;  // a second fill behind it: the share to come

protected:
    void paint(Recorder& recorder) override;

private:
    void draw(const BarColors& colors, float from, float to);
    const float scale_, border_, length_, height_;
    const Ref<Shape> fills_;
    struct Drawn {
        float middle = 0, end = 0;
        BarColors fill, nextFill;
        bool operator==(const Drawn&) const = default;
    } drawn_;
};

}  // namespace tamlings
