#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// What comes down on the target stays there for a while; then it springs back.
struct Crush : Effect {
    Tint tint{0xFFFFFF}, flash{stage.front, 0xFFFFFF};
    Shake screen{{-10, 10}, {0, 10}};

    Script crush(Particle& by) {
        tint.alpha = flash.alpha = 0.8;
        screen.start(40);
        co_await frames(40);
        tween(by, 0.25, {.alpha = 0}, {.ease = Ease::Linear});
        co_await tween(target, 1, {.scaleY = target.restY}, {.ease = Ease::ElasticOut, .delay = 0.25});
        remove(by);
    }
    void frame() override {
        tint.fade(0.05);
        flash.fade(0.05);
        screen.step();
    }
};

// Something huge swings up over the target and comes down flat on it.
struct EffectImpactAnnihilate : Crush {
    static constexpr Kind Club = Kind("Annihilate1Sheet", 337, 151).corner(-312, -75);

    Script play() override {
        Particle& club = put(Club, target.outerFront, -170 * way, -83).mirror(way > 0);
        club.alpha = 0;
        tween(club, 0.25, {.alpha = 1}, {.ease = Ease::Linear});
        tween(club, 0.6, {.y = -350}, {.ease = Ease::SineInOut});
        tween(club, 0.5, {.y = -120}, {.ease = Ease::StrongIn, .delay = 0.6});
        tween(club, 0.3, {.rotation = 30 * way}, {.ease = Ease::SineInOut});
        tween(club, 0.6, {.rotation = -70 * way}, {.ease = Ease::SineInOut, .delay = 0.3});
        tween(target, 0.05, {.scaleY = 0.3}, {.ease = Ease::Linear, .delay = 1.05});
        co_await tween(club, 0.2, {.rotation = 15 * way}, {.ease = Ease::StrongIn, .delay = 0.9});
        co_await crush(club);
    }
};

// A tree falls on it.
struct EffectImpactTreeTruncate : Crush {
    static constexpr Kind Tree = Kind("TreeTruncateSheet", 359, 562).corner(-210, -520);

    Script play() override {
        Particle& tree = put(Tree, target.outerFront, 0, -200);
        tree.alpha = 0;
        tween(tree, 0.25, {.alpha = 1}, {.ease = Ease::Linear});
        tween(target, 0.05, {.scaleY = 0.3}, {.ease = Ease::Linear, .delay = 0.45});
        co_await tween(tree, 0.2, {.y = 0}, {.ease = Ease::StrongIn, .delay = 0.25});
        co_await crush(tree);
    }
};

static const Moves moves{
    {"TreeTruncate", cast<EffectImpactTreeTruncate>},
    {"Annihilate", cast<EffectImpactAnnihilate>},
};

}  // namespace tamlings::battle
