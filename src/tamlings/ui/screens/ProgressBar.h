// A bar that fills from the left:
//   auto health = put(make<ProgressBar>(80), 71, 40);
//   health->part = 0.8f;
//   health->fill = ProgressBar::Health;
#pragma once
#include "core/display/Panel.h"
#include "tamlings/tamlings.h"

namespace tamlings {

struct BarColors {
    Color light = 0xffffd25a, dark = 0xfff09a2a;  // colours of the upper and the lower half
};

class ProgressBar : public core::Panel {
public:
    explicit ProgressBar(float width, float height = 12, int scale = 1);  // scale 2: larger art

    static constexpr BarColors Health{0xff8fe05a, 0xff4db53c}, HealthMedium{},
        HealthLow{0xffff8a72, 0xffe04a45}, Xp{0xff7ad3ff, 0xff2f9be0}, NewXp{0xffd3f294, 0xff9adb4b};
    BarColors fill, nextFill = NewXp;
    float part = 0;  // the filled share, 0 to 1
    float next = 0;  // a second fill behind it: the share to come

protected:
    void paint(Recorder& recorder) override;

private:
    const float border_, length_, height_;
    Ref<Box> halves_[4];
};

}  // namespace tamlings
