// Played on a creature before it uses a move: an effect for each element.
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {

// Slides a band with the element's picture over the creature.
struct Slide : Effect {
    struct Details {
        const char* picture;
        int right = 0, down = 0;
    };
    const Details by;

    explicit Slide(Details by) : by(by) {}
    Script play() override {
        // The band is larger than the creature by the length of the slide, so it covers the
        // creature from the first moment to the last.
        Shape& wash = tiles(by.picture, target.masked, target.width + std::abs(by.right),
                            target.height + std::abs(by.down));
        // A slide to the right starts that much further left; a slide to the left starts flush and
        // has its surplus on the right. With right = -400 the right edge moves from 400 beyond the
        // creature to exactly its edge. The same holds for y.
        wash.x = -target.width / 2 - std::max(by.right, 0);
        wash.y = -target.height - std::max(by.down, 0);
        tween(wash, 1.4, {.x = wash.x + by.right, .y = wash.y + by.down}, {.ease = Ease::Linear});
        // The band brightens until 0.6, holds until 0.8 and is gone at 1.4, just as the slide
        // ends.
        tween(wash, 0.6, {.alpha = 0.8});
        tween(wash, 0.6, {.alpha = 0}, {.delay = 0.8});
        co_await seconds(1.5);
    }
};

// A wheel of stars turns over the creature.
struct EffectCastStatus : Effect {
    Script play() override {
        Container& wheel = show(target.masked, make<Container>());
        const auto image = wheel.add(make<Picture>(picture("StatusCastImageNew")));
        // The picture is centred on the wheel's origin, so the wheel turns about its middle and
        // not about a corner.
        image->x = -image->width() / 2;
        image->y = -image->height() / 2;
        wheel.y = -target.height / 2;
        wheel.alpha = 0;
        tween(wheel, 1.4, {.rotation = 90}, {.ease = Ease::Linear});
        tween(wheel, 0.6, {.alpha = 0.8});
        tween(wheel, 0.6, {.alpha = 0}, {.delay = 0.8});
        co_await seconds(1.5);
    }
};

// The creature draws itself in a little.
struct EffectCastNeutral : Effect {
    Script play() override {
        // The amount is taken off the rest scale, not multiplied with it, so a small creature
        // shrinks by a larger share. The way back starts at 0.4, when this tween is done.
        tween(target, 0.4, {.scaleX = target.restX - 0.04f, .scaleY = target.restY - 0.04f},
              {.ease = Ease::QuadInOut});
        tween(target, 0.2, {.scaleX = target.restX, .scaleY = target.restY},
              {.ease = Ease::QuartOut, .delay = 0.4});
        co_await seconds(0.7);
    }
};

// Bolts climb up the creature while it darkens.
struct EffectCastLightning : Effect {
    static constexpr Kind Bolt = Kind("MagicLightning1Sheet1", 600, 120).whole().frames("0-3", 1);
    static constexpr Kind Bolts[] = {Bolt, Kind(Bolt).of("MagicLightning1Sheet2"),
                                     Kind(Bolt).of("MagicLightning1Sheet3"),
                                     Kind(Bolt).of("MagicLightning1Sheet4")};
    Tint night{0x000000};
    Spawns bolts{29, 1};
    // The division is between whole numbers: a height of 250 gives 300 / 30 = 10 pixels for each
    // bolt.
    const int climb = int(target.height + 50) / 30;

    Script play() override {
        tween(night, 0.2, {.alpha = 0.3}, {.ease = Ease::Linear});
        // Long enough for all 29 bolts, one a frame, before the light returns.
        co_await frames(30);
        co_await tween(night, 0.2, {.alpha = 0}, {.ease = Ease::Linear});
    }
    void frame() override {
        if (!bolts.due()) return;
        // left has already been counted down when due() returns true, so it runs from 28 to 0. The
        // first bolt starts at the bottom and the last 28 climbs higher, each up to 39 pixels
        // lower by chance.
        Particle& bolt = put(Bolts[whole(0, 3)], target.masked, 0, whole(0, 39) - climb * (28 - bolts.left));
        bolt.scale(real(0.3, 0.6)).rotation = -10 - whole(0, 9);
        if (coin()) bolt.scaleY = -bolt.scaleY;
        bolt.filters = {Filter::glow(0xFFFFCC00, 12, 3)};
    }
};

// A moving tartan pattern.
struct EffectCastPlaid : Effect {
    struct Stripe {
        Rect at;
        TweenTo to;
        float alpha, delay;
    };
    // The stripe appears within a second and begins to fade after 2, so it is gone just as its
    // movement of 3 seconds ends. With the columns' delay of 0.25 that is 3.25, within the 4 that
    // play() waits.
    void lay(const Ref<const Bitmap>& picture, const Stripe& stripe) {
        Picture& p = show(target.masked, make<Picture>(picture));
        p.setWidth(stripe.at.w);
        p.setHeight(stripe.at.h);
        p.x = stripe.at.x;
        p.y = stripe.at.y;
        p.alpha = 0;
        tween(p, 1, {.alpha = stripe.alpha}, {.delay = stripe.delay});
        tween(p, 3, stripe.to, {.ease = Ease::Linear, .delay = stripe.delay});
        tween(p, 1, {.alpha = 0}, {.delay = 2 + stripe.delay});
    }
    Script play() override {
        const auto row = picture("HorizontalStripeImage"), column = picture("VerticalStripeImage");
        const float high = row->height(), wide = column->width(), left = -target.width / 2;
        // Every row moves down by exactly one row, so spare rows above must fill the gap that
        // opens. With a height of 100 and rows of 40 there are five, and at the end the highest
        // lies at -120, still above the creature's top.
        for (float up = 0; up < target.height + 2 * high; up += high)
            lay(row, {.at = {left, -up, target.width, high}, .to = {.y = high - up}, .alpha = 0.6});
        // The columns move left by one width, so their spare ones stand on the right.
        for (float x = left; x < -left + 2 * wide; x += wide)
            lay(column, {.at = {x, -target.height, wide, target.height},
                         .to = {.x = x - wide},
                         .alpha = 0.35,
                         .delay = 0.25});
        co_await seconds(4);
    }
};

static const Casts here{
    {"Water", like<Slide>({.picture = "CastWaterSheet", .down = 400})},
    {"Fire", like<Slide>({.picture = "CastFlameSheet", .right = -400, .down = 400})},
    {"Earth", like<Slide>({.picture = "CastEarthSheet", .down = 400})},
    {"Wind", like<Slide>({.picture = "WindCastImage", .right = 300})},
    {"Nature", like<Slide>({.picture = "NatureCastImage", .down = -300})},
    {"Lightning", cast<EffectCastLightning>},
    {"Neutral", cast<EffectCastNeutral>, {.soundFrom = 150, .pictures = false}},
    {"Status", cast<EffectCastStatus>},
    {"Plaid", cast<EffectCastPlaid>},
};

}  // namespace tamlings::battle
