/*
 * Runs a ring of six icons from one coroutine: they drop in one after another, circle faster and
 * faster, then widen and fade until they are removed. The second effect hands its own Kind to the
 * same script, and adds a cloud whose life decides how long the tint flickers.
 */
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Icons drop onto a ring over the target's head, and run round it ever faster.
struct EffectImpactDizzy : Effect {
    static constexpr Kind Icon = Kind("DizzySheet", 24, 27).oneOf("0-5");
    const Kind& icons;
    int radius = 66;

    explicit EffectImpactDizzy(const Kind& icons = Icon) : icons(icons) {}
    void turn(Particle& p, double by) {
        p.phase += by;
        p.x = std::cos(p.phase) * radius;
        // Integer division flattens the circle: a radius of 66 gives 66 / 4 = 16, so the ring is
        // 132 wide but 32 high.
        p.y = std::sin(p.phase) * (radius / 4) - target.height;
    }
    Script play() override {
        std::vector<Ref<Particle>> ring;
        for (int i = 0; i < 6; ++i) {
            Particle& icon = *ring.emplace_back(&put(icons, target.front));
            icon.frame = i;
            turn(icon, i * M_PI / 3);
            // Reads icon.y as the landing height, so it must come before the icon is lifted by 30
            // below.
            tween(icon, 0.4, {.y = icon.y}, {.ease = Ease::BounceOut, .delay = 0.05f * i});
            tween(icon, 0.3, {.alpha = 1}, {.ease = Ease::Linear, .delay = 0.05f * i});
            icon.y -= 30;
            icon.alpha = 0;
        }
        // The last icon waits 0.05 * 5 = 0.25 seconds and drops for 0.4, so 0.65 lets them all
        // land before turn() takes over their positions.
        co_await seconds(0.65);
        // The icons fade in step, so the first one's alpha speaks for the whole ring.
        for (int turns = 1; ring[0]->alpha > 0; ++turns) {
            for (auto& icon : ring) {
                if (turns > 60) {
                    // Shared by the ring and raised once per icon, so it grows by 6 a pass: over
                    // some 20 passes of fading, from 66 to about 186.
                    ++radius;
                    icon->alpha = exact(icon->alpha - 0.05);
                }
                // Speeds up to the cap of 0.2, reached on the tenth pass.
                turn(*icon, std::min(0.02 * turns, 0.2));
            }
            sortByDepth(target.front);
            co_await frames(1);
        }
        for (auto& icon : ring) remove(*icon);
    }
};

// The same with stars, and a cloud that turns before the target.
struct EffectImpactDizzyingwinds : EffectImpactDizzy {
    static constexpr Kind Star = Kind("DizzyingwindsStarsSheet", 24, 27).oneOf("0-5");
    static constexpr Kind Cloud = Kind("DizzyingwindsCloudSheet", 369, 335)
                                      .fadesIn(0.1)
                                      .moves([](Particle& p) { p.rotation += 10; })
                                      .fadesOut(0.1, 70);
    Tint tint{{0x0000FF, 0x000066}};
    Ref<Particle> cloud = &put(Cloud, stage.top, target.middle());

    EffectImpactDizzyingwinds() : EffectImpactDizzy(Star) { tint.blinks(0.6); }
    // Flips visibility every frame while the cloud lives, and leaves the tint hidden once it is
    // dead.
    void frame() override { tint.visible = !cloud->dead && !tint.visible; }
};

static const Moves here{{"Dizzy", cast<EffectImpactDizzy>},
                        {"Dizzyingwinds", cast<EffectImpactDizzyingwinds>}};

}  // namespace tamlings::battle
