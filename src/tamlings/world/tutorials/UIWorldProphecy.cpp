/*
 * Scrolls a text once, upwards, through a clipped window in the middle of a black ground, and
 * emits signalComplete at the end. The constructor starts the movement itself, so its maker has to
 * listen straight away and remove it afterwards.
 */
#include "tamlings/world/tutorials/UIWorldProphecy.h"
#include <cmath>
#include "core/display/StageProxy.h"
#include "tamlings/data/TamlingsGlobals.h"

namespace tamlings {
using core::StageProxy;

static constexpr float wide = 660, high = 600;
static constexpr const char* PROPHECY_TEXT =
    "When the last lantern of Tamlia burns low, a shadow will wake under the mountain and call the storms "
    "by name. No sword and no wall will hold it. A stranger will come from another world, with empty hands "
    "and a heart that Tamlings trust. Led by the Scholars, the chosen one will walk into the dark, and "
    "where friends stand side by side, the long night will break like spring ice, and Tamlia will be free.";

UIWorldProphecy::UIWorldProphecy()
    : dark_(add(make<Box>(0.f, 0.f, Color(0xff000000)))), view_(put(make<core::Panel>(), 0, 0)) {
    name = "prophecy";
    const auto words =
        view_->add(make<Label>(PROPHECY_TEXT, TextStyle{.size = 34, .align = Align::Center, .wrap = wide}));
    const float length = words->height() + 6;
    view_->clipped = true;
    // The text starts just below the window and ends just above it. If it is 500 high, the scroll
    // runs from -600 to 506, about 41 a second.
    view_->scroll = {0, -high, wide, high};
    for (const bool top : {true, false}) {
        const Color from = top ? 0xff000000 : 0x00000000, to = top ? 0x00000000 : 0xff000000;
        const auto fade = add(make<Shape>());
        fade->fill(Gradient::linear({0, 0}, {0, 50}, {{0, from}, {1, to}})).rect(0, 0, wide, 50);
        fade->name = top ? "top fade" : "bottom fade";
    }
    StageProxy::resized.add(this, [this] { layOut(); });
    layOut();

    const auto rise = tween(view_, 27, {.scrollY = length}, {.ease = Ease::Linear});
    rise->then(this, [this] { signalComplete.emit(); });
    if (TamlingsGlobals::dev) on(Click, this, [rise] { rise->finish(); });
}
void UIWorldProphecy::layOut() {
    dark_->w = StageProxy::width();
    dark_->h = StageProxy::height();
    view_->x = std::trunc((StageProxy::width() - wide) / 2);
    view_->y = std::trunc((StageProxy::height() - high) / 2);
    for (const bool top : {true, false}) {
        // Finds the fades as the last two children, top before bottom. Anything added after them
        // would be moved in their place.
        DisplayObject& fade = *at(count() - (top ? 2 : 1));
        fade.x = view_->x;
        fade.y = view_->y + (top ? 0 : high - 50);
    }
}

}  // namespace tamlings
