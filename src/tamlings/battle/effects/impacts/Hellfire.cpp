/*
 * Works as a chain: each head's hit puts a fire, and each fire's hit strikes the target. The first
 * fire to strike also covers the target with flames, and burns keeps later ones from doing so
 * again.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Three heads breathe fire over the target, and it goes on burning.
struct EffectImpactHellfire : Effect {
    static constexpr Kind Head = Kind("HellfireHeadSheet", 236, 329).frames("0-3,2-3*4,2-0", 3).hits(2);
    static constexpr Kind Fire =
        Kind("HellfireFireSheet", 465, 424).frames("0-3,2-3*3,4-5", 3).hits(2).corner(-425, 0);
    Blow blow{0x990000};
    Spawns heads{3, 9};
    bool burns = false;

    void frame() override {
        sweep([&](Particle& p) {
            if (p.hit && p.is(Head)) {
                // Slipped in at the head's own index, so the fire is drawn behind it, and facing
                // the same way.
                put(Fire, stage.front, p.at()).under(stage.front.indexOf(&p)).scaleX = p.scaleX;
            } else if (p.hit) {
                blow.strike();
                if (!std::exchange(burns, true)) cover("HellfireBurnSheet", 2.5, 1, 0.5);
            }
        });
        if (heads.due()) {
            static constexpr Point places[] = {{-250, -300}, {100, -400}, {250, -200}};
            // left is already counted down, so the places are used from last to first: 2, 1, 0.
            put(Head, stage.front, places[heads.left] + target.feet()).mirror(heads.left == 0);
        }
    }
};

static const Moves here{{"Hellfire", cast<EffectImpactHellfire>}};

}  // namespace tamlings::battle
