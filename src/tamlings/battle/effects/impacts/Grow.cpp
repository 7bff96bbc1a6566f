/*
 * New plants are put and counted by frame, while play waits for grown to reach 8, then shows the
 * cover, fades the plants and clears everything.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Eight plants sprout in a ring round the target's feet; then their strength rises through it.
struct EffectImpactGrow : Effect {
    static constexpr Kind Plant = Kind("GrowSheet", 47, 69).frames("0-3", 2).holds().foot();
    static constexpr Kind Leaves = Kind("GrowSheet", 47, 69).oneOf("0-7").foot().scenery();
    Spawns plants{8, 2, 2};
    int grown = 0;
    std::vector<int> places{0, 1, 2, 3, 4, 5, 6, 7};

    Script play() override {
        co_await until([this] { return grown == 8; });
        cover("FillArrow", 1.5, 0.7).color = {1, 1, 1, 1, -100, -100, 255};
        for (auto& p : particles)
            if (p->is(Plant)) tween(*p, 0.4, {.alpha = 0}, {.ease = Ease::Linear, .delay = 1.2});
        // The plants' fade ends at 1.2 + 0.4 = 1.6 seconds, so this wait outlasts it.
        co_await seconds(1.7);
        removeAll();
    }
    void frame() override {
        if (plants.due()) {
            // Needs left to be one less than the places remaining, 7 for the first of 8, as whole
            // can return its upper bound. Erasing the place keeps two plants from sharing it.
            const auto place = places.begin() + whole(0, plants.left);
            const double angle = *place * M_PI / 4, y = std::sin(angle) * 10 - 5;
            places.erase(place);
            put(Plant, target.around(y), std::cos(angle) * 70, y)
                .scale(real(1, 1.6))
                .mirror(plants.left % 2 == 0);
            sortByDepth(target.outerBack);
            sortByDepth(target.outerFront);
        }
        sweep([&](Particle& p) {
            // Pictures last two steps of age, so age 16 gives picture 8 and the plant counts as
            // grown. Without the skip of odd ages, 17 would count it again.
            if (!p.is(Plant) || p.age % 2) return;
            const int picture = p.age / 2;
            // From the fourth picture on, each is laid over the ones before.
            if (picture > 3 && picture < 8) put(Leaves, p).frame = picture;
            if (picture == 8) ++grown;
        });
    }
};

static const Moves here{{"Grow", cast<EffectImpactGrow>}};

}  // namespace tamlings::battle
