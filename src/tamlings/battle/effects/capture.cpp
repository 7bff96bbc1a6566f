// A book flies to the feet of the wild creature, and beams play over the creature until it is white. Then the
// book draws it in, or it breaks free.
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

struct Luring : Effect {
    static constexpr Kind Open = Kind("OpenBookSheet", 147, 89);
    static constexpr Kind Closed = Kind("ClosedBookSheet", 77, 85);
    static constexpr Kind Fan = Kind();  // of beams that meet in the book
    // A beam loses a sixth of its distance to the fan's centre each frame. Division alone would
    // not bring it to zero, so it dies within 5 pixels: after 13 frames from a height of 50, after
    // 25 from 449.
    static constexpr Kind Beam = Kind().moves([](Particle& p) {
        p.x /= 1.2f;
        p.y /= 1.2f;
        p.dead = p.y > -5;
    });
    static constexpr float glow = 30;  // radius of a beam's light
    const Ref<const Bitmap> light = drawLight();
    Tint white{0xFFFFFF};
    std::vector<Particle*> fans;

    // A short yellow line in white light.
    static Ref<const Bitmap> drawLight() {
        const auto all = make<Container>();
        const auto line = all->add(make<Shape>());
        line->line(3, 0xFFFFFF99).path({{0, 0}, {23, 0}});
        line->filters = {Filter::glow(0xFFFFFFFF, 20)};
        // The margin of one glow on each side keeps the light from being cut off at the edges: 83
        // by 60 pixels for a line of 23.
        const auto drawn = make<Bitmap>(int(23 + 2 * glow), int(2 * glow));
        drawn->draw(*all, {.matrix = Matrix::shift(glow, glow)});
        return drawn;
    }
    void addBeam(Particle& fan) {
        const int x = whole(-200, 199), y = -50 - whole(0, 399);
        Particle& beam = put(Beam, fan, x, y);
        beam.scaleX = real(1, 3);
        // The beam points along the line to the centre. Beam shrinks x and y by the same factor,
        // so that direction holds for the whole flight and is set only once.
        beam.rotation = std::atan2(beam.y, beam.x) * 180 / M_PI;
        const auto shown = beam.add(make<Picture>(light));
        shown->x = shown->y = -glow;
    }
    Script lure() {
        Particle& book = put(Open, target.outerBack, -400, -400).scale(0);
        // The book needs 23 frames from -400 to within a pixel and has its full size after 5. It
        // would only come ever closer, so the line after the loop sets it down exactly.
        while (book.x < -1) {
            co_await frames(1);
            book.x /= 1.3f;
            book.y /= 1.3f;
            book.scale(std::min(book.scaleX + 0.2f, 1.f));
        }
        book.x = book.y = 0;
        // From this moment frame() adds beams to both fans, one before the creature and one,
        // mirrored, behind it.
        fans = {&put(Fan, target.front), &put(Fan, target.back).mirror()};
        co_await frames(31);
        co_await fade(white.alpha, 0.05);
        co_await frames(1);
    }
    // The fans must be cleared first: they are plain pointers to particles that removeAll() takes
    // away, and frame() would still follow them.
    void endLure() {
        fans.clear();
        removeAll();
    }
    // Swells to 2 at 90 degrees, is back at 1 at 180 and has shrunk to about 0.015 at 260, the
    // last step of the loops that use it. What it scales can then vanish without a jump.
    static double bulge(int degrees) { return 1 + std::sin(degrees * M_PI / 180); }
    Script pulse(Particle& book) {
        for (int degrees = 0; degrees < 270; degrees += 10) {
            co_await frames(1);
            book.scale(bulge(degrees));
        }
        remove(book);
    }
    void frame() override {
        for (Particle* fan : fans)
            if (fan->alpha > 0) addBeam(*fan);
    }
};

struct EffectActionCapture : Luring {
    static constexpr Kind Glow = Kind(Closed).grows(0.1).fadesOut(0.05, 0);
    Tint flash{stage.front, 0xFFFFFF};

    Script play() override {
        co_await lure();
        target.picture.color = ColorTransform::tint(0xFFFFFFFF, 1);  // white even where it gets thin
        for (int degrees = 0; degrees < 270; degrees += 20) {
            co_await frames(1);
            target.scaleY = bulge(degrees);
            // Fourteen steps of this leave less than a 290th of the width, while the height first
            // doubles.
            target.scaleX /= 1.5f;
        }
        endLure();
        Particle& book = put(Closed, target.outerBack);
        put(Glow, target.outerFront);
        flash.alpha = 1;
        co_await fade(flash.alpha, -0.05);
        co_await frames(1);
        co_await pulse(book);
    }
};

struct EffectActionCaptureFail : Luring {
    bool free = false;

    Script play() override {
        co_await lure();
        for (int left = 60; left >= 0; --left) {
            co_await frames(1);
            // A step of 72 degrees makes a full turn every 5 frames. Sine and cosine make height
            // and width tremble by 0.05 out of step with each other, while the white fades from 1
            // to 0.
            const double turn = (60 - left) * 72 * M_PI / 180;
            target.scaleY = 1 + 0.05 * std::sin(turn);
            target.scaleX = 1 + 0.05 * std::cos(turn);
            white.alpha = left / 60.;
        }
        endLure();
        // Only now may frame() pull the scale back to rest, halving the distance each time.
        // Earlier it would work against the trembling, which sets the same scale.
        free = true;
        co_await pulse(put(Closed, target.outerFront));  // the book is empty
    }
    void frame() override {
        // A fan that starts at full alpha is down to zero after 100 frames, and the base class
        // adds no beams to it from then on.
        for (Particle* fan : fans) fan->alpha = std::max(exact(fan->alpha - 0.01), 0.f);
        Luring::frame();
        if (!free) return;
        target.scaleX += (target.restX - target.scaleX) / 2;
        target.scaleY += (target.restY - target.scaleY) / 2;
    }
};

static const Actions here{
    {"Capture", cast<EffectActionCapture>, {.after = &Tamling::captureMe}},
    {"CaptureFail", cast<EffectActionCaptureFail>},
};

}  // namespace tamlings::battle
