// The final boss is three creatures. Each turns into the next: the first in white light, the second in an
// earthquake.
#include "tamlings/battle/effects/EffectList.h"
#include "tamlings/battle/effects/actions.h"

namespace tamlings::battle {

// Computed with fractions, shown in whole pixels.
static void shake(FightLayer& stage, double strength) {
    // The layers move to both sides but vertically only in the positive direction. Since trunc()
    // rounds toward zero, a strength below 1, such as 0.8, gives 0 for both and the stage stays
    // still.
    const float x = Effect::real(-strength, strength), y = Effect::real(0, strength);
    stage.offsetLayers(std::trunc(x), std::trunc(y));
}
struct Quake : Effect {
    double strength = 0;  // pixels
    void shakeFighter() { target.sprite.shake(real(-strength, strength), real(-strength, strength)); }
    void shakeStage() { shake(stage.top, strength); }
    // Shaking sets an offset and does not take it back, so an effect that stops shaking calls this
    // to put the fighter and the layers where they belong.
    void rest() {
        strength = 0;
        target.sprite.resetShake();
        stage.top.offsetLayers(0, 0);
    }
};

// ---- entering -----------------------------------------------------------------------------------

struct EffectActionZir1Enter : Effect {
    Script play() override {
        // The height is read before target.y is changed, because the descent below has to end
        // there.
        const float ground = target.y;
        target.container.alpha = 0;
        target.sprite.color = white;
        target.sprite.filters = {Filter::blur(10)};
        target.y = ground - 75;
        target.sprite.shadow->alpha = 0;
        tween(target.container, 1, {.alpha = 1}, {.ease = Ease::SineInOut});
        tween(*target.sprite.shadow, 1, {.alpha = 1}, {.ease = Ease::SineInOut});
        tween(target.sprite, 2, {.y = ground});
        // The container is fully visible after 1 second, the descent ends at 2, and the colour
        // returns from 1.2 to 2.2. The creature is thus seen first as a white shape, and the wait
        // of 2.5 covers it all.
        tween(target.sprite, 1, {.color = ColorTransform{}, .filter = Filter::blur(0)},
              {.ease = Ease::SineIn, .delay = 1.2});
        co_await seconds(2.5);
    }
};

// The creature appears out of white light, which fades on the stage first, and then on the creature.
struct Arrival : Quake {
    Tint light{0xFFFFFF}, flash{stage.front, 0xFFFFFF};
    // Together with the first strength this sets how long the quake lasts: 7 / 0.05 is about 140
    // frames, 10 / 0.07 about 143.
    const double calms;  // strength lost in each frame
    Arrival(double by, double calms) : calms(calms) {
        strength = by;
        light.alpha = flash.alpha = 1;
    }
    void frame() override {
        // Once the strength is used up nothing more is shaken. rest() runs in the very frame in
        // which it reaches zero or less, so the last random offset does not stay.
        if (strength <= 0) return;
        shakeFighter();
        shakeStage();
        strength -= calms;
        if (strength <= 0) rest();
    }
};
struct EffectActionZir2Enter : Arrival {
    EffectActionZir2Enter() : Arrival(7, 0.05) {}
    Script play() override {
        Picture& shadow = show(stage.front, make<Picture>(picture("ZirShadow")));
        shadow.x = target.x + target.container.x - std::floor(shadow.width() / 2) - 13;
        shadow.y = target.y + target.sprite.offsetY - shadow.height() - 100;
        shadow.color.a = 0.15;
        shadow.alpha = 0;
        // The two tweens of alpha meet at 0.8 seconds: the shadow comes from 0.3 to 0.8 and goes
        // until 2.3. The flash in front is gone by 1.55, and only then does the light start to
        // fade, until 3.05.
        tween(shadow, 0.5, {.alpha = 1}, {.ease = Ease::SineOut, .delay = 0.3});
        tween(shadow, 1.5, {.alpha = 0}, {.ease = Ease::SineOut, .delay = 0.8});
        tween(flash, 1.25, {.alpha = 0}, {.ease = Ease::SineIn, .delay = 0.3});
        tween(light, 1.5, {.alpha = 0}, {.ease = Ease::SineIn, .delay = 1.55});
        co_await seconds(3.15);
    }
};
struct EffectActionZir3Enter : Arrival {
    EffectActionZir3Enter() : Arrival(10, 0.07) {}
    Script play() override {
        // The second tween starts as the first ends, so the creature stays white until the stage
        // has cleared. Both are done at 4, just before the wait ends.
        tween(flash, 2, {.alpha = 0}, {.ease = Ease::SineIn});
        tween(light, 2, {.alpha = 0}, {.ease = Ease::SineIn, .delay = 2});
        co_await seconds(4.1);
    }
};

// ---- leaving ------------------------------------------------------------------------------------

// The creature rises, trembling, until everything is white.
struct EffectActionZir1Exit : Quake {
    Tint light{0xFFFFFF}, flash{stage.front, 0xFFFFFF};
    double brightens = 0.01;
    Script play() override {
        // Set here because Quake starts at zero. From then on frame() raises it.
        strength = 0.8;
        tween(target.container, 2, {.y = target.container.y - 25}, {.ease = Ease::SineInOut});
        // No fixed time ends this scene. frame() brightens both tints, and this wait ends when
        // both are full, so a change to the steps there also changes how long the scene lasts.
        co_await until([this] { return light.alpha >= 1 && flash.alpha >= 1; });
        over = true;
    }
    void frame() override {
        shakeFighter();
        if (strength < 7) strength += 0.03;
        light.alpha = exact(light.alpha + 0.015);
        // The flash holds back until the light has reached 0.6, about 40 frames at 0.015 each. Its
        // own step then grows by 1.5 percent a frame from 0.01, which fills it in about 62 more.
        if (light.alpha < 0.6f) return;
        flash.alpha += brightens;
        brightens *= 1.015;
    }
};

// The creature dies like any other. Then the ground begins to rumble.
struct EffectActionZir2Exit : EffectActionDeath {
    Tint night{stage.back, 0x000000};
    Script play() override {
        // The whole death of the base class is played out first. Without co_await here the rumble
        // would not wait for it.
        co_await EffectActionDeath::play();
        co_await seconds(2);
        // This takes 184 frames, from (12 - 1) / 0.06. The night darkens in step with the shaking,
        // from about 0.06 to just under 0.7.
        for (double strength = 1; strength < 12; strength += 0.06) {
            co_await frames(1);
            shake(stage.top, strength);
            night.alpha = strength / 12 * 0.7;
        }
    }
};

// Flashes, a light that sweeps down the creature ever faster, then white; at last its body floats there.
struct EffectActionZir3Exit : Quake {
    Tint lightning{stage.back, 0xFFFFFF, 0.05}, light{0xFFFFFF}, flash{stage.front, 0xFFFFFF};

    // Runs until the light is full, a hundred frames at 0.01 each, however many sweeps that makes.
    // It leaves strength at about 8, and whiten() goes on shaking with that value.
    Script sweepDown(Shape& band) {
        float speed = 50;
        while (light.alpha < 1) {
            co_await frames(1);
            band.scroll.y -= speed;
            // The band has left the creature, so it starts over at the top and goes faster: 50,
            // 72, 94 and so on up to 300 pixels a frame. With a height of 200 the first sweep
            // takes 9 frames and the second 6.
            if (band.scroll.y < -target.height) {
                band.scroll.y = target.height;
                speed = std::min(speed + 22, 300.f);
            }
            light.alpha = exact(light.alpha + 0.01);
            strength = light.alpha * 8;
            shakeFighter();
            shakeStage();
        }
    }
    Script whiten() {
        while (flash.alpha < 1) {
            co_await frames(1);
            shakeFighter();
            shakeStage();
            flash.alpha = exact(flash.alpha + 0.02);
        }
    }
    Script clear() {
        // Flash and quake fade at their own pace, and the loop waits for the slower. From 8 the
        // strength needs about 80 frames; max() keeps it from going below zero, which would turn
        // the range in shake() round.
        while (flash.alpha > 0 || strength > 0) {
            co_await frames(1);
            flash.fade(0.01);
            strength = std::max(strength - 0.1, 0.0);
            shakeStage();
        }
        rest();
    }
    Script play() override {
        // The waits add up, so the flashes come at frames 5, 15 and 35.
        for (const int wait : {5, 10, 20}) {
            co_await frames(wait);
            lightning.alpha = 1;
        }
        co_await frames(20);
        Shape& band = addBand();
        co_await sweepDown(band);
        co_await whiten();
        // The flash is full at this point and covers the stage, so the creature can be swapped for
        // its body unseen. This must stay after whiten() and before clear().
        band.visible = light.visible = target.container.visible = target.sprite.shadow->visible = false;
        stage.top.offsetLayers(0, 0);
        leaveBody();
        co_await frames(19);
        co_await clear();
        co_await seconds(2);
    }
    Shape& addBand() {
        const float w = target.width, h = target.height;
        Shape& band = show(target.masked, make<Shape>());
        // Clear at both ends and brightest in the middle, so the band has no hard edge as it
        // passes.
        band.fill(Gradient::linear({0, 0}, {0, h},
                                   {{0, 0x00FFFFFF},
                                    {60 / 255.f, 0x66FFFFFF},
                                    {127 / 255.f, 0xCCFFFFFF},
                                    {194 / 255.f, 0x66FFFFFF},
                                    {1, 0x00FFFFFF}}));
        band.rect(0, 0, w, h);
        band.x = -w / 2;
        band.y = -h;
        band.clipped = true;
        // The window starts one full height beyond the gradient and so shows nothing. As
        // sweepDown() lowers scroll.y from h to -h, the gradient enters at the top of the creature
        // and leaves at the bottom.
        band.scroll = {0, h, w, h};
        return band;
    }
    // The body stays after the effect, and floats until the stage is removed.
    void leaveBody() {
        // Both pictures are added to the target's layer directly and moved with platform::tween(),
        // not with show() and the effect's own tween() as elsewhere in this struct, because they
        // must outlast it.
        const auto shadows = target.outerFront.add(make<Picture>(picture("ZirShadows")));
        const auto body = target.outerFront.add(make<Picture>(picture("ZirBody")));
        body->x = -std::floor(body->width() / 2) - 10;
        body->y = -body->height();
        shadows->x = body->x - 15;
        shadows->y = body->y - 87;
        // Repeats without end, there and back. Each part has two tweens at once, one of y and one
        // of alpha or colour, so they have to run alongside each other.
        const TweenHow floats{.ease = Ease::SineInOut, .repeat = -1, .back = true, .alongside = true};
        for (const auto& part : {body, shadows}) platform::tween(part, 2, {.y = part->y - 20}, floats);
        platform::tween(shadows, 0.5, {.alpha = 0.4}, floats);
        body->color = white;
        platform::tween(body, 2, {.color = ColorTransform{}},
                        {.ease = Ease::SineIn, .delay = 2, .alongside = true});
    }
};

static constexpr float loud = 0.9;
static const Actions here{
    {"Zir1Enter", cast<EffectActionZir1Enter>, {.volume = loud, .pictures = false}},
    {"Zir2Enter", cast<EffectActionZir2Enter>},
    {"Zir3Enter", cast<EffectActionZir3Enter>, {.pictures = false}},
    {"Zir1Exit", cast<EffectActionZir1Exit>, {.volume = loud, .after = &Tamling::killMe, .pictures = false}},
    {"Zir2Exit",
     cast<EffectActionZir2Exit>,
     {.volume = loud, .after = &Tamling::killMe, .pictures = false, .longest = 20}},
    {"Zir3Exit", cast<EffectActionZir3Exit>, {.volume = loud, .after = &Tamling::killMe, .longest = 25}},
};

}  // namespace tamlings::battle
