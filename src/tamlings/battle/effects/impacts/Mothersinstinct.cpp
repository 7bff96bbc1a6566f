/*
 * swing() moves a hand through three rounds of fixed angles and calls strike() whenever it passes
 * the target, and the derived effects supply the hand and what a strike looks like. For the first
 * of them, frame() sends children running to the caster at the same time, independent of the
 * script.
 */
#include "tamlings/battle/effects/impacts/Leaf.h"

namespace tamlings::battle {

// Something swings at the target three times, and strikes on its way there and back.
struct Slaps : Effect {
    virtual void strike() = 0;
    Script swing(Particle& hand) {
        // One round there and back. 90 stands at places 2 and 7, so three rounds give six strikes.
        static constexpr int angles[] = {0, 45, 90, 135, 180, 157, 135, 90, 45, 0};
        hand.mirror(way > 0);
        // Starts at 1 because the hand already stands at angle 0, and ends at 29, the last 0 of
        // the third round.
        for (int i = 1; i < 30; ++i) {
            co_await frames(2);
            hand.rotation = angles[i % 10] * way;
            if (angles[i % 10] == 90) strike();
            // Flips the hand where it turns back: at 180 degrees, and again at the start of a new
            // round.
            if (i % 10 == 4 || i % 10 == 0) hand.mirror();
        }
        co_await frames(1);
        hand.done = true;
        // Waits for the fade, since the hand is removed right after it.
        co_await fade(hand.alpha, -0.1);
        remove(hand);
    }
};

// The children run to their mother, the caster. She slaps the target left and right, three times.
struct EffectImpactMothersinstinct : Slaps {
    // The fade is put off to an age far out of reach, until arrival sets the real one.
    static constexpr Kind Child =  // runs to the caster, slower and slower, and turns round
        Kind("MothersinstinctProjectileSheet", 70, 52)
            .frames("0-2", 3)
            .loops()
            .fadesIn(0.3)
            .fadesOut(0.2, 1 << 20)
            .moves([](Particle& p) {
                // vy serves as the measure of the bobbing here, not as a falling speed.
                p.bob(p.vy);
                if (p.vx == 0) return;
                // A fifth of the way left, so with 100 to go the steps are 20, 16, 12 and 10. Once
                // a step is below 4, the child goes on at 2, as ever smaller fifths would be cut
                // to 0 short of the goal.
                p.vx = std::abs(p.vx) < 4 ? std::copysign(2.f, p.vx) : std::trunc((p.goal.x - p.x) / 5);
                p.x += p.vx;
                // The product is positive while the goal still lies ahead. At 0 or below, the
                // child has reached or passed it.
                if ((p.goal.x - p.x) * p.vx > 0) return;
                // Zero also marks the child as arrived, so it turns round and sets its fade only
                // once.
                p.vx = 0;
                p.mirror().fadeAfter = p.age + 61;
            });
    static constexpr Kind Slap =
        Kind("MothersinstinctSlapSheet", 331, 232).frames("0-1", 2).loops().corner(-331, -257);
    static constexpr Kind Explosion = Kind("MothersinstinctExplosionSheet", 185, 185).frames("0-4", 2);
    static constexpr Kind Leaf =
        Kind("MothersinstinctLeafSheet", 78, 78).frames("0-7", 3).loops().fadesIn(0.2).plunges();
    Hurt hurt{0xFF0000};
    Spawns children{10, 2};

    void strike() override {
        hurt.strike(1, 20);
        put(Explosion, stage.front, target.spot());
        const Point at = target.middle();
        // The leaves start up to 40 from the target's middle, and have the height of its home as
        // their goal.
        for (int i = 0; i < 3; ++i)
            toss(put(Leaf, stage.front, at.x + real(-40, 40), at.y + real(-40, 40)))
                .scale(real(0.5, 1))
                .goal.y = target.homeY;
    }
    Script play() override {
        co_await frames(20);
        co_await swing(put(Slap, stage.front, target.x - 250 * way, target.y - 0.7 * target.height));
    }
    void frame() override {
        // Has to run in every update, so it comes before the early return.
        sweep();
        if (!children.due()) return;
        Particle& child = put(Child, stage.front, target.x + 100 * way, target.y + caster.opaque().y);
        // The speed of 30 is replaced in the first update. It only has to be large enough to
        // choose the slowing steps.
        child.mirror(way > 0).fling(-30 * way, whole(1, 3));
        // The random 20 to either side keeps the children from all stopping on one spot.
        child.goal.x = std::trunc(caster.x - 0.25 * caster.width * way + real(-20, 20));
    }
};

// A rock punches the target, and breaks.
struct EffectImpactPebblepunch : Slaps {
    static constexpr Kind Rock =
        Kind("PebblepunchRockSheet", 161, 157).frames("0-1", 2).loops().corner(-161, -182);
    static constexpr Kind Explosion = Kind("PebblepunchExplosionSheet", 185, 185).frames("0-4", 3);
    static constexpr Kind Rubble = Kind("PebblepunchRubbleSheet", 147, 133).frames("0-2", 3);
    Hurt hurt{0x66CCCC};

    void strike() override {
        hurt.strike();
        // Both pictures share the middle of the target, but each gets a turn of its own.
        for (const Kind* kind : {&Explosion, &Rubble})
            put(*kind, stage.front, target.middle()).rotation = real(0, 360);
    }
    Script play() override {
        co_await swing(put(Rock, stage.front, target.x - 160 * way, target.middle().y));
    }
};

static const Moves here{{"Mothersinstinct", cast<EffectImpactMothersinstinct>},
                        {"Pebblepunch", cast<EffectImpactPebblepunch>}};

}  // namespace tamlings::battle
