/*
 * One script serves both moves: the derived effect only hands other kinds and colours to the
 * constructor. The wind plays first, then come the throw and the fall, with the cloud timed to run
 * alongside.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A tornado throws the target into the sky; it falls back and bounces, and a cloud bursts on it.
struct EffectImpactUnrelenting : Effect {
    static constexpr Kind Tornado = Kind("UnrelentingSheet", 286, 418).frames("0-10", 2).foot().holds();
    static constexpr Kind Cloud = Kind("UnrelentingCloudSheet", 527, 282).frames("0-2", 4);
    // References, not copies: the kinds passed in must outlive the effect, as the static members
    // here do.
    const Kind &tornado, &cloud;
    Tint tint;
    Shake screen;

    explicit EffectImpactUnrelenting(const Kind& tornado = Tornado, const Kind& cloud = Cloud,
                                     Shade colour = 0xFF99CC)
        : tornado(tornado), cloud(cloud), tint(colour, 0.02) {}
    Script play() override {
        Particle& wind = put(tornado, target.front, 0, 50).scale(0.6);
        co_await until([&wind] { return wind.done; });
        // Counted from the start of the throw, which takes 0.5 seconds, so the cloud bursts 0.25
        // seconds into the fall, close to the first touch of the ground.
        after(0.75, [this] {
            tint.alpha = 0.8;
            screen.start(20);
            put(cloud, target.front).scale(0.75);
        });
        co_await tween(target, 0.5, {.y = -stage.top.height()});
        // The wind goes while the target is up; nothing may use the reference after this.
        remove(wind);
        co_await tween(target, 0.8, {.y = target.homeY}, {.ease = Ease::BounceOut});
    }
};

// The same with the pictures of a gentler wind.
struct EffectImpactZenzephyr : EffectImpactUnrelenting {
    static constexpr Kind Zephyr = Kind("ZenZephyrSheet", 276, 444).frames("0-10", 2).foot().holds();
    static constexpr Kind Haze = Kind("ZenZephyrCloudSheet", 527, 282).frames("0-2", 4);
    EffectImpactZenzephyr() : EffectImpactUnrelenting(Zephyr, Haze, {0xFF0000, 0x710000}) {}
};

static const Moves here{{"Unrelenting", cast<EffectImpactUnrelenting>},
                        {"Zenzephyr", cast<EffectImpactZenzephyr>}};

}  // namespace tamlings::battle
