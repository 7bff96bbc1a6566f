#include "tamlings/ui/popups/RPGAlert.h"
#include <cmath>
#include "core/display/StageProxy.h"

namespace tamlings {

static Weak<RPGAlert> instance;

RPGAlert::RPGAlert() {
    instance = this;
    visible = pointer = pointerChildren = false;
    core::StageProxy::resized.add(this, [this] { place(); });
}
void RPGAlert::place() {
    x = std::floor(core::StageProxy::width() / 2);
    y = std::floor(core::StageProxy::height() / 2) + VOFFSET;
}

void RPGAlert::alert(std::string text, float time, const RPGAlertVars& vars) {
    if (!instance || !instance.get()->stage()) return;
    RPGAlert& a = *instance.get();
    remove();
    TextStyle style = lettering(40, vars.color, Align::Center);
    style.wrap = 600;
    a.removeAll();
    const auto words = a.add(make<Label>(std::move(text), style));
    words->x = -300;
    a.place();
    a.alpha = 0;
    a.visible = true;
    tween(&a, vars.fade, {.alpha = 1}, {.ease = Ease::Linear, .delay = vars.delay});
    tween(&a, vars.fade, {.alpha = 0}, {.ease = Ease::Linear, .delay = time + vars.delay, .alongside = true})
        ->then(&a, [] { remove(); });
}
void RPGAlert::remove() {
    if (!instance) return;
    stopTweens(instance.get());
    instance.get()->visible = false;
}

}  // namespace tamlings
