#include "tamlings/main/stageSizing.h"
#include <algorithm>
#include <cmath>
#include "core/display/StageProxy.h"
#include "tamlings/data/TamlingsGlobals.h"

namespace tamlings {

static StageSizing onPhone(float w, float h) {
    constexpr float low = 600;
    if (h <= 480) return {w * low / h, low, h / low, low / h, true};
    if (h <= 800) return {w, h, 1, 1, h <= low};
    float scale = h / 650;
    if (h < 1125) scale = 1.5f;
    if (h >= 1200) scale = 2;
    return {w / scale, h / scale, scale, 1, h / scale <= low};
}
// A window is pulled larger and smaller: everything fits at any size, and nothing jumps. Enlarged pictures
// are soft and slow at odd scales.
static StageSizing inWindow(float w, float h) {
    constexpr float least = 960, low = 640, high = 720;
    float scale = std::min(h / std::clamp(h, low, high), w / least);
    if (scale > 1) scale = std::floor(scale * 4) / 4;
    return {w / scale, h / scale, scale};
}
StageSizing stageSizing(float w, float h, bool phone) { return phone ? onPhone(w, h) : inWindow(w, h); }

void prepareAndScaleStageForDevice(float w, float h) {
    const bool phone = device().android() || TamlingsGlobals::testStageSizing;
    const StageSizing s = stageSizing(w, h, phone);
    TamlingsGlobals::viewportContainerScale = double(s.viewportScale);
    TamlingsGlobals::condenseVerticalUI = s.condensed;
    core::StageProxy::resize(s.width, s.height, s.scale);
}

}  // namespace tamlings
