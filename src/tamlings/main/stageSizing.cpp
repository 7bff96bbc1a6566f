/*
 * Turns the size of the screen into a stage size and a scale, then applies them. Phones follow
 * steps by height, while windows get a continuous fit that enlarges only in quarters. Either way
 * the stage size times the scale gives the screen's size again. The outcome goes to two globals
 * and to StageProxy; reporting an unusual phone height is separate and changes nothing.
 */
#include "tamlings/main/stageSizing.h"
#include <algorithm>
#include <cmath>
#include "core/console/Console.h"
#include "core/console/Debug.h"
#include "core/display/StageProxy.h"
#include "core/remote/WebCommandManager.h"
#include "tamlings/data/GameConfig.h"
#include "tamlings/data/TamlingsGlobals.h"

namespace tamlings {

static StageSizing onPhone(float width, float height) {
    constexpr float low = 600;
    // 800x480 becomes a stage of 1000x600 at scale 0.8. The viewport scale of 1.25 cancels that
    // for the world's picture.
    if (height <= 480) return {width * low / height, low, height / low, low / height, true};
    if (height <= 800) return {width, height, 1, 1, height <= low};
    // Only heights from 1125 to below 1200 keep this quotient, which makes the stage 650 high. A
    // height of 1080 gets 1.5 and a stage 720 high; 1200 gets 2 and a stage 600 high, which is
    // condensed.
    float scale = height / 650;
    if (height < 1125) scale = 1.5f;
    if (height >= 1200) scale = 2;
    return {width / scale, height / scale, scale, 1, height / scale <= low};
}
// A window can have any size, and everything must fit. It enlarges only in quarters: at odd scales pictures
// would be soft and slow to draw.
static StageSizing inWindow(float width, float height) {
    constexpr float least = 960, low = 640, high = 720;
    // Heights from 640 to 720 ask for no scaling, and the width may only lower the result.
    // 1920x1080 gives min(1.5, 2) = 1.5, a stage of 1280x720; 800x600 gives min(0.9375, 0.833), a
    // stage of 960x720.
    float scale = std::min(height / std::clamp(height, low, high), width / least);
    // 1366x768 gives about 1.07, which is rounded down to 1. Rounding up could push the stage
    // below its least size.
    if (scale > 1) scale = std::floor(scale * 4) / 4;
    return {width / scale, height / scale, scale};
}
StageSizing stageSizing(float width, float height, bool phone) {
    return phone ? onPhone(width, height) : inWindow(width, height);
}

static bool phone() { return device().android() || TamlingsGlobals::testStageSizing; }

static std::string text(float width, float height) {
    return std::to_string(int(width)) + "x" + std::to_string(int(height));
}
void prepareAndScaleStageForDevice(float width, float height) {
    const StageSizing sizing = stageSizing(width, height, phone());
    if (phone() && height > 800) {
        core::Console::logErrorTrace("HIGH RESOLUTION: " + text(width, height));
        core::Console::logTrace("Using scale: " + Value(double(sizing.scale)).toText());
    }
    // Both globals are set before the resize, so code that runs during it reads the new values.
    TamlingsGlobals::viewportContainerScale = double(sizing.viewportScale);
    TamlingsGlobals::condenseVerticalUI = sizing.condensed;
    core::StageProxy::resize(sizing.width, sizing.height, sizing.scale);
}
void reportUnknownScreen(float width, float height) {
    const bool known = height <= 480 || height == 540 || height == 552 || height == 600 || height > 800;
    if (known || !phone()) return;
    core::Console::logErrorTrace("UNHANDLED CUSTOM RESOLUTION: " + text(width, height));
    if (TamlingsGlobals::config->enableRemoteLogger)
        core::WebCommandManager::logRemote("RESOLUTION", core::Debug::getCapabilitiesObjectFull());
}

}  // namespace tamlings
