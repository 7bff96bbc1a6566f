#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// One slash cuts four times, to and fro, each time wider.
struct EffectImpactSlash : Effect {
    static constexpr Kind To = Kind("SlashSheet", 226, 296).frames("6-0", 1).hits(3);
    static constexpr Kind Fro = Kind("SlashSheet", 226, 296).frames("0-6", 1).hits(3);
    Tint tint{0x000000, 0.1};
    Shake shaken{target};

    Script play() override {
        for (int i = 1; i <= 4; ++i)
            co_await gone(put(i % 2 ? To : Fro, target.front, 0, -target.height / 2).scale(0.25 * i));
    }
    void frame() override {
        onHit([&] {
            tint.alpha = 0.8;
            shaken.startNow(15);
        });
    }
};

static const Moves here{{"Slash", cast<EffectImpactSlash>}};

}  // namespace tamlings::battle
