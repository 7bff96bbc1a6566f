#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// The target is made to run: off the stage, twice across it, and home.
struct EffectImpactSprint : Effect {
    Shake screen;

    Script play() override {
        const float far = stage.top.width() / 2 + target.width, to = -far * way;
        after(0.4, [this] {
            screen.start(30);
            target.picture.filters = {Filter::blur(10, 0)};  // sideways only, which is half the work
        });
        co_await tween(target, 0.75, {.x = to}, {.ease = Ease::BackIn, .whole = true});
        for (int i = 0; i < 2; ++i) {
            target.x = -to;
            co_await tween(target, 0.25, {.x = to}, {.ease = Ease::Linear, .whole = true});
        }
        target.x = -to;
        after(0.35, [this] { target.picture.filters.clear(); });
        co_await tween(target, 0.75, {.x = target.homeX}, {.ease = Ease::BackOut, .whole = true});
    }
};

static const Moves here{{"Sprint", cast<EffectImpactSprint>, {.pictures = false}}};

}  // namespace tamlings::battle
