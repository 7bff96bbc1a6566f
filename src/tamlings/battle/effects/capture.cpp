// The wild creature is caught: a book flies to its feet, beams play over it, and it is drawn in.
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {
namespace {

struct EffectActionCapture : Effect {
    static constexpr Kind Open = Kind("OpenBookSheet", 147, 89), Closed = Kind("ClosedBookSheet", 77, 85);
    static constexpr Kind Glow =
        Kind("ClosedBookSheet", 77, 85).fadesOut(0.05, 0).moves([](Particle& p) { p.scale(p.scaleX + 0.1); });
    Tint white{0xFFFFFF}, flash{stage.front, 0xFFFFFF};
    std::vector<Ref<Container>> fans;
    std::vector<Ref<Shape>> beams;

    void addFan(Container& layer, float side) {
        Container& fan = *fans.emplace_back(&show(layer, make<Container>()));
        fan.scaleX = side;
        fan.filters = {Filter::glow(0xFFFFFFFF, 20)};
    }
    void addBeam(Container& fan) {
        Shape& beam = *beams.emplace_back(fan.add(make<Shape>()));
        beam.line(3, 0xFFFFFF99).path({{0, 0}, {23, 0}});
        beam.x = float(whole(-200, 199));
        beam.y = float(-50 - whole(0, 399));
        beam.scaleX = float(real(1, 3));
        beam.rotation = std::atan2(beam.y, beam.x) * 180 / float(M_PI);
    }
    static float bulge(int degrees) { return 1 + std::sin(float(degrees) * float(M_PI) / 180); }

    Script play() override {
        Particle& open = put(Open, target.outerBack, -400, -400).scale(0);
        while (open.x < -1) {
            co_await frames(1);
            open.x /= 1.3f;
            open.y /= 1.3f;
            open.scale(std::min(open.scaleX + 0.2f, 1.f));
        }
        open.x = open.y = 0;
        addFan(target.front, 1);
        addFan(target.back, -1);
        co_await frames(31);
        while (white.alpha < 1) {
            co_await frames(1);
            white.alpha = exact(white.alpha + 0.05);
        }
        co_await frames(1);

        for (int degrees = 0; degrees < 270; degrees += 20) {
            co_await frames(1);
            target.scaleY = bulge(degrees);
            target.scaleX /= 1.5f;
        }
        flash.alpha = 1;
        remove(open);
        for (auto& fan : fans) fan->removeFromParent();
        fans.clear();
        beams.clear();
        Particle& closed = put(Closed, target.outerBack);
        put(Glow, target.outerFront);
        while (flash.alpha > 0) {
            co_await frames(1);
            flash.fade(0.05);
        }
        co_await frames(1);
        for (int degrees = 0; degrees < 270; degrees += 10) {
            co_await frames(1);
            closed.scale(bulge(degrees));
        }
        remove(closed);
    }
    void frame() override {
        for (auto& fan : fans) addBeam(*fan);
        std::erase_if(beams, [](auto& beam) {
            beam->x /= 1.2f;
            beam->y /= 1.2f;
            const bool arrived = beam->y > -5;
            if (arrived) beam->removeFromParent();
            return arrived;
        });
        sweep();
    }
};

const Effects capture{"Action", {{"Capture", cast<EffectActionCapture>, {.after = &Tamling::captureMe}}}};

}  // namespace
}  // namespace tamlings::battle
