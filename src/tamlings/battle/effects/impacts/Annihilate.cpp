#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Something heavy crushes the target, rests on it for a while and fades; then the target springs back.
struct Crush : Effect {
    Tint tint, flash;
    Shake screen{{-10, 10}, {0, 10}};

    explicit Crush(Shade colour = 0xFFFFFF, Shade flash = 0xFFFFFF)
        : tint(colour, 0.05), flash(stage.front, flash, 0.05) {}
    // Swings the club up over the target, then down on it.
    Script swing(const Kind& kind, float x, float flat, int rests = 40) {
        Particle& club = put(kind, target.outerFront, x * way, -83).mirror(way > 0);
        club.alpha = 0;
        tween(club, 0.25, {.alpha = 1}, {.ease = Ease::Linear});
        tween(club, 0.6, {.y = -350}, {.ease = Ease::SineInOut});
        tween(club, 0.5, {.y = -120}, {.ease = Ease::StrongIn, .delay = 0.6});
        tween(club, 0.3, {.rotation = 30 * way}, {.ease = Ease::SineInOut});
        tween(club, 0.6, {.rotation = -70 * way}, {.ease = Ease::SineInOut, .delay = 0.3});
        tween(target, 0.05, {.scaleY = flat}, {.ease = Ease::Linear, .delay = 1.05});
        co_await tween(club, 0.2, {.rotation = 15 * way}, {.ease = Ease::StrongIn, .delay = 0.9});
        co_await crush(club, rests);
    }
    // Drops the foot straight down.
    Script stamp(const Kind& kind) {
        Particle& foot = put(kind, target.outerFront, 0, -200);
        foot.alpha = 0;
        tween(foot, 0.25, {.alpha = 1}, {.ease = Ease::Linear});
        tween(target, 0.05, {.scaleY = 0.3}, {.ease = Ease::Linear, .delay = 0.45});
        co_await tween(foot, 0.2, {.y = 0}, {.ease = Ease::StrongIn, .delay = 0.25});
        co_await crush(foot, 40);
    }
    Script crush(Particle& by, int rests) {
        tint.alpha = flash.alpha = 0.8;
        screen.start(rests);
        co_await frames(rests);
        tween(by, 0.25, {.alpha = 0}, {.ease = Ease::Linear});
        co_await springBack(1, 0.25);
        remove(by);
    }
};

// Something huge swings up over the target and comes down flat on it.
struct EffectImpactAnnihilate : Crush {
    static constexpr Kind Club = Kind("Annihilate1Sheet", 337, 151).corner(-312, -75);

    Script play() override { co_await swing(Club, -170, 0.3); }
};

// A tree falls on the target.
struct EffectImpactTreeTruncate : Crush {
    static constexpr Kind Tree = Kind("TreeTruncateSheet", 359, 562).corner(-210, -520);

    Script play() override { co_await stamp(Tree); }
};

// A huge foot stamps down out of a cloud.
struct EffectImpactStomp : Crush {
    static constexpr Kind Foot = Kind("StompSheet", 230, 382).foot();
    EffectImpactStomp() : Crush({0xFFFFFF, 0x000000}, {0xFFFFFF, 0x000000}) {}
    Script play() override { co_await stamp(Foot); }
};

// A staff of bamboo.
struct EffectImpactStaffsting : Crush {
    static constexpr Kind Staff = Kind("StaffstingBambooSheet", 422, 42).corner(-372, -21);
    EffectImpactStaffsting() : Crush(0xFF0000) { tint.fades = 0.03; }
    Script play() override { co_await swing(Staff, -270, 0.4, 30); }
};

static const Moves here{
    {"Staffsting", cast<EffectImpactStaffsting>},
    {"Stomp", cast<EffectImpactStomp>},
    {"TreeTruncate", cast<EffectImpactTreeTruncate>},
    {"Annihilate", cast<EffectImpactAnnihilate>},
};

}  // namespace tamlings::battle
