#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// The target spins down into a hole in the ground, and comes out of another one.
struct EffectImpactSinkHole : Effect {
    static constexpr Kind Hole =
        Kind("SinkHoleSheet1", 298, 90).frames("0*2,1*2,2*2,3*2,4*33,5*2,6*2,7*2,8*2,9*2", 1).hits(8);
    static constexpr Kind Ground = Kind("SinkHoleSheet2", 225, 238).foot().scenery();
    const Kind &hole, &ground;
    const double size;  // of the first hole
    Tint tint{0xFFFFFF};
    Shake upDown{{0, 0}, {0, 5}}, sideways{{-6, 6}, {0, 0}}, landing{{-10, 10}, {0, 9}};

    explicit EffectImpactSinkHole(const Kind& hole = Hole, const Kind& ground = Ground, double size = 1)
        : hole(hole), ground(ground), size(size) {}
    Script play() override {
        Container& creature = target.container;
        const Point home{creature.x, creature.y};
        Particle& above =
            put(ground, target.sprite, 0, 68).scale(4);  // so large that only its lower edge matters
        above.visible = false;
        creature.mask = Ref(&above);

        Particle& first = put(hole, target.outerBack, 0, 60).scale(size);
        co_await hit(first);
        tween(creature, 1, {.rotation = 1080}, {.ease = Ease::SineIn});
        tween(creature, 1, {.y = 400}, {.ease = Ease::BackIn});
        after(0.8, [this] { target.sprite.shadow->visible = false; });
        co_await gone(first);
        upDown.start(26);
        co_await frames(31);
        sideways.start(26);
        co_await frames(31);

        Ref<Particle> second = &put(hole, target.outerBack, 90, -100).scale(0.4);
        above.scale(1.6);
        above.x = 90;
        above.y = -92;
        co_await hit(*second);
        std::vector<Ref<Particle>> still;  // holes that do not move until the creature is out
        still.swap(particles);
        creature.scaleX = creature.scaleY = 0.4;
        creature.x += 90;
        creature.y = -50;
        tween(creature, 0.8, {.x = home.x, .scale = 1, .rotation = -1080}, {.ease = Ease::Linear});
        tween(creature, 0.4, {.y = -600}, {.ease = Ease::SineOut});
        tween(creature, 0.4, {.y = home.y}, {.ease = Ease::SineIn, .delay = 0.4});
        tween(target, 0.1, {.scaleX = 1, .scaleY = 0.2}, {.ease = Ease::SineOut, .delay = 0.8});
        tween(target, 1, {.scaleX = target.restX, .scaleY = target.restY},
              {.ease = Ease::ElasticOut, .delay = 0.9});
        after(0.8, [this] {
            landing.start(31);
            tint.alpha = 1;
            tween(tint, 1.4, {.alpha = 0}, {.ease = Ease::Linear});
            after(1, [this] { over = true; });
        });
        co_await until([&creature] { return creature.y < -100; });
        creature.mask = nullptr;
        still.swap(particles);
        target.sprite.shadow->visible = true;
    }
};

// The same, and the holes turn.
struct EffectImpactRockyroad : EffectImpactSinkHole {
    static constexpr Kind Hole =
        Kind("RockyroadSheet", 450, 190).frames("0-2*5,3-5*5,3-5,3", 2).hits(15).moves([](Particle& p) {
            if (p.age % 2 == 0) p.scale(std::clamp(p.scaleX + (p.age > 60 ? -0.2 : 0.2), 0.3, 1.));
        });
    static constexpr Kind Ground = Kind("RockyroadMaskSheet", 448, 439).foot(0, 4).scenery();
    EffectImpactRockyroad() : EffectImpactSinkHole(Hole, Ground, 0.3) {}
};

static const Moves here{{"Rockyroad", cast<EffectImpactRockyroad>}, {"SinkHole", cast<EffectImpactSinkHole>}};

}  // namespace tamlings::battle
