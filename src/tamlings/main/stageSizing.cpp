#include "tamlings/main/stageSizing.h"
#include "core/display/StageProxy.h"
#include "tamlings/data/TamlingsGlobals.h"

namespace tamlings {

StageSizing stageSizing(float w, float h, bool phone) {
    constexpr float low = 600;
    if (phone && h <= 480) return {w * low / h, low, h / low, low / h, true};
    if (phone && h > 800) {
        const float scale = h >= 1200 ? 2 : h < 1125 ? 1.5f : h / 650;
        return {w / scale, h / scale, scale, 1, h / scale <= low};
    }
    return {w, h, 1, 1, h <= low};
}

void prepareAndScaleStageForDevice(float w, float h) {
    // Other devices show the game as it is drawn, but in windows too low for any screen, and on large
    // displays, where it would be tiny.
    const bool phone = device().android() || TamlingsGlobals::testStageSizing || h <= 480 || h >= 1000;
    const StageSizing s = stageSizing(w, h, phone);
    TamlingsGlobals::mainScale = double(s.scale);
    TamlingsGlobals::viewportContainerScale = double(s.viewportScale);
    TamlingsGlobals::forceSmoothing = s.scale != 1;
    TamlingsGlobals::condenseVerticalUI = s.condensed;
    core::StageProxy::resize(s.width, s.height, s.scale);
}

}  // namespace tamlings
