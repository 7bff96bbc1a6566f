/*
 * Shows one text at a time in a single container, which is reached through a weak reference. Each
 * alert() empties the container, fills it and fades it in and out. While no container is on the
 * stage, alert() does nothing.
 */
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

void RPGAlert::alert(Markup text, float time, const RPGAlertVars& vars) {
    if (!instance || !instance.get()->stage()) return;
    RPGAlert& alert = *instance.get();
    // Stops the old tweens too; otherwise the end of the old text would hide the new one.
    remove();
    TextStyle style = lettering(40, vars.color, Align::Center);
    style.outlineColor = 0xff000000;
    style.letterSpacing = 1;
    style.wrap = 600;
    alert.removeAll();
    const auto words = alert.add(make<Label>("", style));
    words->set(std::move(text));
    words->x = -300;
    alert.place();
    alert.alpha = 0;
    alert.visible = true;
    tween(&alert, vars.fade, {.alpha = 1}, {.ease = Ease::Linear, .delay = vars.delay});
    // With the defaults the text appears from 0 to 1.5 seconds, starts to vanish at 3 and is gone
    // at 4.5.
    tween(&alert, vars.fade, {.alpha = 0},
          {.ease = Ease::Linear, .delay = time + vars.delay, .alongside = true})
        ->then(&alert, [] { remove(); });
}
void RPGAlert::remove() {
    if (!instance) return;
    stopTweens(instance.get());
    instance.get()->visible = false;
}

}  // namespace tamlings
