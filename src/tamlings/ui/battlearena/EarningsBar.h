// The bar at the top of the platinum and daily arenas, with text on it; 360 x 22.
//   bar->filled = 0.37f;
//   bar->words->text = "37/100";
#pragma once
#include "core/display/Panel.h"
#include "tamlings/tamlings.h"

namespace tamlings {

class EarningsBar : public core::Panel {
public:
    EarningsBar();
    static constexpr float length = 354;  // of what can be filled
    float filled = 0;                     // share of the length
    float open = 1;                       // the rest is locked
    const Ref<core::Text> words;

protected:
    void paint(Recorder& recorder) override;

private:
    const Ref<Shape> shape_;
    float drawn_ = -1, drawnOpen_ = -1;
};

}  // namespace tamlings
