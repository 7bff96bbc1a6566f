/*
 * Three effects share one pattern: begin puts up an attacking sprite, and at its hit frame strikes
 * the target and puts a cloud on it. The base holds that handler, the cloud and the colour; the
 * derived types pass in their own and replace begin.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// A cloud of dust races at the target, and bursts on it.
struct EffectImpactSwooshingsprint : Effect {
    static constexpr Kind Swoosh = Kind("SwooshingsprintSheet", 425, 172).frames("0-6", 4).hits(4).foot();
    static constexpr Kind Cloud = Kind("SwooshingsprintCloudSheet", 878, 470).frames("0-2", 5);
    // A reference, so the kind passed in must outlive the effect, as the static kinds here do.
    const Kind& cloud;
    Blow blow;

    explicit EffectImpactSwooshingsprint(const Kind& cloud = Cloud, Shade colour = 0xB8E3D3)
        : cloud(cloud), blow(colour) {}
    void begin() override { put(Swoosh, stage.front, caster.x + 150 * way, caster.y).mirror(way < 0); }
    void frame() override {
        onHit([&] {
            blow.strike();
            put(cloud, stage.front, target.x + 20, target.y);
        });
    }
};

// A whip lashes from the middle of the stage.
struct EffectImpactTackleleap : EffectImpactSwooshingsprint {
    static constexpr Kind Whip = Kind("TackleleapSheet", 336, 164).frames("0-3", 4).hits(1);
    // Takes its size and frames from Cloud; the sheet alone is named anew.
    static constexpr Kind Dust = Kind(Cloud).of("TackleleapCloudSheet");
    EffectImpactTackleleap() : EffectImpactSwooshingsprint(Dust, 0xFFFF00) {}
    // Replaces the base's begin, so no Swoosh appears, but the inherited frame still answers the
    // whip's hit.
    void begin() override {
        put(Whip, stage.front, 50 * way, target.y - target.height / 2 + 50).mirror(way > 0);
    }
};

// A much larger whip.
struct EffectImpactTailwhip : EffectImpactSwooshingsprint {
    static constexpr Kind Whip = Kind("TailwhipWhipSheet", 623, 630).frames("0-6", 4).hits(5);
    static constexpr Kind Dust = Kind(Cloud).of("TailwhipExplosionSheet");
    EffectImpactTailwhip() : EffectImpactSwooshingsprint(Dust, 0xFFFF00) {}
    void begin() override {
        put(Whip, stage.front, -50 * way, target.y - target.height / 2 - 50).mirror(way > 0);
    }
};

static const Moves here{
    {"Swooshingsprint", cast<EffectImpactSwooshingsprint>},
    {"Tackleleap", cast<EffectImpactTackleleap>},
    {"Tailwhip", cast<EffectImpactTailwhip>},
};

}  // namespace tamlings::battle
