// How creatures enter and leave.
#include "tamlings/battle/effects/actions.h"
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

struct EffectActionSpawn : Effect {
    Script play() override {
        // The first two tweens bring the shape to restX and restY while the creature is still
        // white and blurred. The third waits out that half second, then clears both, ending at
        // 1.0, so the wait of 1.1 outlasts them all.
        target.scaleX = 0;
        target.scaleY = 1.5;
        target.sprite.color = white;
        target.sprite.filters = {Filter::blur(10)};
        tween(target, 0.5, {.scaleX = target.restX}, {.ease = Ease::SineOut});
        tween(target, 0.5, {.scaleY = target.restY}, {.ease = Ease::BackOut});
        tween(target, 0.5, {.color = ColorTransform{}, .filter = Filter::blur(0)},
              {.ease = Ease::SineIn, .delay = 0.5});
        co_await seconds(1.1);
    }
};

struct EffectActionExit : Effect {
    Script play() override {
        // The stretch to 1.3 takes 0.2 seconds, and the collapse of scaleY is delayed by just
        // that, so the two tweens of one property follow each other and do not overlap.
        tween(target, 0.2, {.scaleY = 1.3}, {.ease = Ease::SineOut});
        tween(target, 0.5, {.scaleX = 0}, {.ease = Ease::SineIn});
        tween(target, 0.5, {.color = white, .filter = Filter::blur(10)});
        tween(target, 0.3, {.scaleY = 0}, {.ease = Ease::SineIn, .delay = 0.2});
        co_await seconds(1);
    }
};

// The creature falls to dust. It does not come back: the fight is over.
struct EffectActionFlee : Effect {
    Script play() override {
        // dissolve() changes the bitmap it is called on, so it gets a clone and leaves the
        // original whole. A creature without a bitmap gets one of a single pixel, so the loop
        // below needs no second case.
        const Ref<Bitmap> dust = target.picture.bitmap ? target.picture.bitmap->clone() : make<Bitmap>(1, 1);
        target.picture.bitmap = dust;
        const uint32_t seed = dice().next();
        // Each step takes the next thirtieth with the same seed. The shadow reaches 1 - 30/30 = 0
        // in the last step, which is why there are 31.
        for (float step = 0; step < 31; ++step) {
            dust->dissolve(seed, step / 30, (step + 1) / 30);
            target.sprite.shadow->alpha = 1 - step / 30;
            co_await frames(1);
        }
        co_await seconds(0.5);
    }
};

Script EffectActionDeath::play() {
    // Even steps hide the creature and odd ones show it. The last is 11, so it is visible again
    // when the collapse starts, after 1.2 seconds.
    for (int i = 0; i < 12; ++i) {
        target.sprite.alpha = i % 2;
        co_await seconds(0.1);
    }
    tween(target, 0.1, {.scaleY = 1.3}, {.ease = Ease::SineOut});
    tween(target, 0.3, {.scaleX = 0}, {.ease = Ease::SineIn});
    tween(target, 0.2, {.scaleY = 0}, {.ease = Ease::SineIn, .delay = 0.1});
    co_await seconds(0.8);
}

static const Actions here{
    {"Spawn", cast<EffectActionSpawn>, {.pictures = false}},
    {"Exit", cast<EffectActionExit>, {.after = &Tamling::exitMe, .pictures = false}},
    {"Death", cast<EffectActionDeath>, {.after = &Tamling::killMe, .pictures = false}},
    {"Flee", cast<EffectActionFlee>, {.after = &Tamling::flee, .pictures = false}},
};

}  // namespace tamlings::battle
