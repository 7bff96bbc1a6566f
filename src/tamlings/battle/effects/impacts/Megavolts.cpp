/*
 * Projectiles leave the caster at intervals for spots on the target, gain speed on the way, and
 * burst where they arrive. frame() handles both the launching and the hits, and calls launch() and
 * burst() for what differs between moves. The second move overrides just these two, and so shares
 * the timing and the blow.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Bolts fly from the caster, faster and faster, and sparks fly where they strike.
struct EffectImpactMegavolts : Effect {
    // Here vx is the speed along the line of flight, not along x. It is used before it is raised,
    // so a bolt that starts at 1 covers 1, 4, 7 and 10 in its first four updates. Arrival sets hit
    // and dead in the same update.
    static void hasten(Particle& p) {
        p.hit = p.dead = p.fly(p.vx);
        p.vx += 3;
    }
    static constexpr Kind Bolt = Kind("MegavoltsProjectileSheet", 29, 120)
                                     .frames("0-3", 3)
                                     .loops()
                                     .corner(-14, 0)
                                     .fadesIn(0.1)
                                     .moves(hasten);
    static constexpr Kind Explosion = Kind("MegavoltsExplosionSheet", 170, 170).frames("0-5", 3);
    static constexpr Kind Spark = Kind("MegavoltsSparkSheet", 333, 287).frames("0-4", 3);
    Blow blow{0x9A5E36, 0.03};
    Spawns bolts{6, 6};

    virtual void launch(Point to) {
        // aim() turns the bolt towards its goal, so the correction for its picture has to come
        // after it.
        Particle& bolt = put(Bolt, stage.front, caster.middle()).aim(to).mirror(way > 0);
        bolt.rotation -= 90;  // its picture points down
        bolt.vx = 1;
    }
    virtual void burst(Point at) {
        put(Explosion, stage.front, at);
        for (int i = 0; i < 3; ++i) put(Spark, stage.front, at).scale(real(0.5, 1)).rotation = -90 * way;
    }
    void frame() override {
        // Hits are dealt with before the next launch, and the burst is given the place where the
        // projectile stopped.
        onHit([&](Particle& p) {
            blow.strike({.colour = 0.8, .light = 0.8, .target = 15});
            burst({p.x, p.y});
        });
        if (bolts.due()) launch(target.spot());
    }
};

// Quills, which knock chips off the target.
struct EffectImpactQuillkill : EffectImpactMegavolts {
    static constexpr Kind Quill = Kind("QuillkillProjectileSheet", 111, 25)
                                      .frames("0-2", 3)
                                      .loops()
                                      .leftEnd()
                                      .fadesIn(0.1)
                                      .moves(hasten);
    static constexpr Kind Needles = Kind("QuillkillExplosionSheet", 185, 185).frames("0-4", 3);
    static constexpr Kind Rock = Kind("QuillkillRockSheet", 66, 51).oneOf("0-7").sinks(0.2);
    // Quills start at 25 where bolts start at 1, so they fly fast from the outset, though hasten()
    // speeds them up as well.
    void launch(Point to) override {
        Particle& quill = put(Quill, stage.front, caster.middle()).aim(to);
        quill.rotation += 180;  // its tip is on the left
        // The half turn leaves a quill that flies right upside down, so for way 1 it is flipped by
        // a scaleY of -1. One that flies left comes out upright and keeps 1.
        quill.scaleY = -way;
        quill.vx = 25;
    }
    void burst(Point at) override {
        put(Needles, stage.front, at);
        // sign() picks the side and the speed is at least 2, so no chip goes straight up. All of
        // them head for the ground at target.y, however high the quill struck.
        for (int i = 0; i < 3; ++i)
            put(Rock, stage.front, at)
                .scale(real(0.5, 1.1))
                .fling(real(2, 8) * sign(), real(-11, -5), 0.8, real(2, 8) * sign())
                .goal.y = target.y;
    }
};

static const Moves here{{"Megavolts", cast<EffectImpactMegavolts>},
                        {"Quillkill", cast<EffectImpactQuillkill>}};

}  // namespace tamlings::battle
