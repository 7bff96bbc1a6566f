// A book flies to the feet of the wild creature, beams play over it, and it turns white. Then it is drawn in,
// or it shakes itself free.
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {
namespace {

struct Luring : Effect {
    static constexpr Kind Open = Kind("OpenBookSheet", 147, 89), Closed = Kind("ClosedBookSheet", 77, 85);
    Tint white{0xFFFFFF};
    Ref<Particle> open;
    std::vector<Ref<Container>> fans;
    std::vector<Ref<Container>> beams;
    const Ref<const Bitmap> light = drawLight();

    void addFan(Container& layer, float side) {
        Container& fan = show(layer, make<Container>());
        fan.scaleX = side;
        fans.emplace_back(&fan);
    }
    // A short yellow line in white light.
    static constexpr float glow = 30;  // how far the light reaches
    static Ref<const Bitmap> drawLight() {
        const auto all = make<Container>();
        const auto line = all->add(make<Shape>());
        line->line(3, 0xFFFFFF99).path({{0, 0}, {23, 0}});
        line->filters = {Filter::glow(0xFFFFFFFF, 20)};
        const auto drawn = make<Bitmap>(int(23 + 2 * glow), int(2 * glow));
        drawn->draw(*all, {.matrix = Matrix::shift(glow, glow)});
        return drawn;
    }
    void addBeam(Container& fan) {
        Container& beam = *beams.emplace_back(fan.add(make<Container>()));
        const auto shown = beam.add(make<Picture>(light));
        shown->x = shown->y = -glow;
        beam.x = float(whole(-200, 199));
        beam.y = float(-50 - whole(0, 399));
        beam.scaleX = float(real(1, 3));
        beam.rotation = std::atan2(beam.y, beam.x) * 180 / float(M_PI);
    }
    void frame() override {
        for (auto& fan : fans)
            if (fan->alpha > 0) addBeam(*fan);
        std::erase_if(beams, [](auto& beam) {
            beam->x /= 1.2f;
            beam->y /= 1.2f;
            const bool arrived = beam->y > -5;
            if (arrived) beam->removeFromParent();
            return arrived;
        });
    }

    Script lure() {
        open = &put(Open, target.outerBack, -400, -400).scale(0);
        while (open->x < -1) {
            co_await frames(1);
            open->x /= 1.3f;
            open->y /= 1.3f;
            open->scale(std::min(open->scaleX + 0.2f, 1.f));
        }
        open->x = open->y = 0;
        addFan(target.front, 1);
        addFan(target.back, -1);
        co_await frames(31);
        co_await fade(white.alpha, 0.05);
        co_await frames(1);
    }
    void endLure() {
        remove(*open);
        for (auto& fan : fans) fan->removeFromParent();
        fans.clear();
        beams.clear();
    }
    static float bulge(int degrees) { return 1 + std::sin(float(degrees) * float(M_PI) / 180); }
};

struct EffectActionCapture : Luring {
    static constexpr Kind Glow =
        Kind("ClosedBookSheet", 77, 85).fadesOut(0.05, 0).moves([](Particle& p) { p.scale(p.scaleX + 0.1); });
    Tint flash{stage.front, 0xFFFFFF};

    Script play() override {
        co_await lure();
        for (int degrees = 0; degrees < 270; degrees += 20) {
            co_await frames(1);
            target.scaleY = bulge(degrees);
            target.scaleX /= 1.5f;
        }
        flash.alpha = 1;
        endLure();
        Particle& closed = put(Closed, target.outerBack);
        put(Glow, target.outerFront);
        co_await fade(flash.alpha, -0.05);
        co_await frames(1);
        for (int degrees = 0; degrees < 270; degrees += 10) {
            co_await frames(1);
            closed.scale(bulge(degrees));
        }
        remove(closed);
    }
};

struct EffectActionCaptureFail : Luring {
    void frame() override {
        for (auto& fan : fans) fan->alpha = std::max(exact(fan->alpha - 0.01), 0.f);
        Luring::frame();
    }
    Script play() override {
        co_await lure();
        for (int left = 60; left >= 0; --left) {
            co_await frames(1);
            const float turn = float(60 - left) * 72 * float(M_PI) / 180;
            target.scaleY = 1 + 0.05f * std::sin(turn);
            target.scaleX = 1 + 0.05f * std::cos(turn);
            white.alpha = float(left) / 60;
        }
        endLure();
        Particle& closed = put(Closed, target.outerFront);  // it is empty
        for (int degrees = 0; degrees < 270; degrees += 10) {
            co_await frames(1);
            target.scaleX += (target.restX - target.scaleX) / 2;
            target.scaleY += (target.restY - target.scaleY) / 2;
            closed.scale(bulge(degrees));
        }
        remove(closed);
    }
};

const Effects capture{"Action",
                      {{"Capture", cast<EffectActionCapture>, {.after = &Tamling::captureMe}},
                       {"CaptureFail", cast<EffectActionCaptureFail>}}};

}  // namespace
}  // namespace tamlings::battle
