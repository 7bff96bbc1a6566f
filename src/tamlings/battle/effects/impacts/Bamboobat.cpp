/*
 * Swings a weapon at the target, and on its hit puts a burst there with a flash and shakes. Eight
 * moves share this course: they hand their Kinds and colour to the base constructor, and some set
 * trembles or override begin() to start the swing elsewhere. The sweep in frame() ties it
 * together, since the tint blinks for as long as it still finds a burst.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A bat swings at the target, which blinks as long as the slap can be seen.
struct EffectImpactBamboobat : Effect {
    static constexpr Kind Bat = Kind("BatSheet", 317, 477).frames("0-5", 2).hits(3);
    static constexpr Kind Slap = Kind("BubbleSheet", 170, 170).frames("0-5", 2);
    // References to the Kinds: they must outlive the effect, and burst is also what the sweep
    // compares with.
    const Kind &blow, &burst;
    Tint tint, flash{stage.front, 0xFFFFFF, 0.5};
    Shake screen{{-5, 5}, {0, 5}}, shaken{target};
    // Set in the bodies of derived constructors. Moves that leave it at 0, such as Leafsword, ask
    // for a target shake of no frames.
    int trembles = 0;  // frames

    explicit EffectImpactBamboobat(const Kind& blow = Bat, const Kind& burst = Slap, Shade colour = 0xAEEF5C)
        : blow(blow), burst(burst), tint(colour) {
        tint.blinks(1);
    }
    // The point is in the layer's own coordinates: relative to the target in target.front, but a
    // place on the stage in stage.front. A derived begin() must change both together.
    void swing(Container& layer, Point from) { put(blow, layer, from).mirror(way < 0); }
    void begin() override { swing(target.front, {-way * target.width / 2, -target.height / 2}); }
    void frame() override {
        sweep([&](Particle& p) {
            // Has to come before the return below, because the burst Kinds name no hit frame and
            // would not get past it.
            if (p.is(burst)) tint.blink();
            if (!p.hit) return;
            flash.alpha = 0.8;
            screen.startNow(15);
            shaken.startNow(trembles);
            put(burst, target.front, 0, -target.height / 2);
        });
    }
};

// A bauble.
struct EffectImpactBaublebash : EffectImpactBamboobat {
    // In the three Kinds here that use corner(), its second number is minus half the picture's
    // second size: 352 gives -176, 189 gives -94 and 466 gives -233. A picture of another size
    // needs its own.
    static constexpr Kind Bauble =
        Kind("BaublebashSheet", 317, 352).frames("0-3", 3).hits(2).corner(-150, -176);
    static constexpr Kind Burst = Kind("BaublebashExplosionSheet", 185, 185).frames("0-4", 3);
    EffectImpactBaublebash() : EffectImpactBamboobat(Bauble, Burst, 0x006600) { trembles = 16; }
    // A target at x = 600 with way 1 has the swing put at 425, and with way -1 at 775.
    void begin() override { swing(stage.front, {target.x - 175 * way, target.middle().y}); }
};

// Teeth.
struct EffectImpactBeaverchomp : EffectImpactBamboobat {
    static constexpr Kind Teeth = Kind("BeaverchompSheet", 281, 468).frames("0-3", 2).hits(2);
    static constexpr Kind Burst = Kind("BeaverchompExplosionSheet", 240, 270).frames("0-4", 3);
    EffectImpactBeaverchomp() : EffectImpactBamboobat(Teeth, Burst, 0xFF0000) { trembles = 16; }
    // A quarter of the width instead of the base's half, so the teeth start nearer the target's
    // middle.
    void begin() override { swing(target.front, {-way * target.width / 4, -target.height / 2}); }
};

// Sabres.
struct EffectImpactBucktoothsabres : EffectImpactBamboobat {
    static constexpr Kind Sabres = Kind("BucktoothsabresSheet", 317, 477).frames("0-5", 2).hits(3);
    static constexpr Kind Cut = Kind("BucktoothsabresBubbleSheet", 170, 170).frames("0-5", 2);
    EffectImpactBucktoothsabres() : EffectImpactBamboobat(Sabres, Cut, 0xEBE3BC) {}
};

// A slap with a tail.
struct EffectImpactTaillash : EffectImpactBamboobat {
    static constexpr Kind Tail = Kind("TaillashSheet", 346, 243).frames("0-6", 5).hits(4);
    // Has no run of pictures: it grows and fades, and the tint blinks until it is gone.
    static constexpr Kind Slap = Kind("TaillashSlapBubbleSheet", 103, 104).grows(0.3).fadesOut(0.05, 0);
    EffectImpactTaillash() : EffectImpactBamboobat(Tail, Slap, {0xFFFFFF, 0xFFCC00}) {}
};

// A tail from the side: the target trembles.
struct EffectImpactTailtussle : EffectImpactBamboobat {
    static constexpr Kind Tail = Kind("TailtussleSheet", 303, 189).frames("0-4", 3).hits(2).corner(-150, -94);
    static constexpr Kind Burst = Kind("TailtussleExplosionSheet", 240, 270).frames("0-4", 3);
    EffectImpactTailtussle() : EffectImpactBamboobat(Tail, Burst, 0xFFFF00) { trembles = 20; }
    void begin() override { swing(stage.front, {target.x - 125 * way, target.middle().y}); }
};

// A sword of leaves.
struct EffectImpactLeafsword : EffectImpactBamboobat {
    // Copies Bat with its pictures and hit frame, so the sword strikes at the same moment as the
    // bat. The colour stays the base's default.
    static constexpr Kind Sword = Kind(Bat).of("LeafswordSheet");
    static constexpr Kind Leaves = Kind(Slap).of("LeafswordExplosionSheet");
    EffectImpactLeafsword() : EffectImpactBamboobat(Sword, Leaves) {}
};

// A mighty kick.
struct EffectImpactDropkick : EffectImpactBamboobat {
    static constexpr Kind Kick = Kind("DropkickSheet", 412, 466).frames("0-3", 3).hits(2).corner(-150, -233);
    static constexpr Kind Burst = Kind("DropkickExplosionSheet", 240, 270).frames("0-4", 3);
    EffectImpactDropkick() : EffectImpactBamboobat(Kick, Burst, 0xFFFF00) { trembles = 16; }
    void begin() override { swing(stage.front, {target.x - 225 * way, target.middle().y}); }
};

static const Moves here{
    {"Taillash", cast<EffectImpactTaillash>},       {"Tailtussle", cast<EffectImpactTailtussle>},
    {"Bamboobat", cast<EffectImpactBamboobat>},     {"Baublebash", cast<EffectImpactBaublebash>},
    {"Beaverchomp", cast<EffectImpactBeaverchomp>}, {"Bucktoothsabres", cast<EffectImpactBucktoothsabres>},
    {"Leafsword", cast<EffectImpactLeafsword>},     {"Dropkick", cast<EffectImpactDropkick>},
};

}  // namespace tamlings::battle
