// What is seen on a creature before it uses a move, by the move's element.
#include "tamlings/battle/effects/EffectList.h"

namespace tamlings::battle {
namespace {

// The element's picture, side by side with itself, slides over the creature.
struct Slide {
    const char* picture;
    int x, y;
};
template <const Slide& by>
struct TextureCast : Effect {
    Script play() override {
        Shape& wash =
            tiles(by.picture, target.masked, target.width + std::abs(by.x), target.height + std::abs(by.y));
        wash.x = -target.width / 2 - float(std::max(by.x, 0));
        wash.y = -target.height - float(std::max(by.y, 0));
        tween(wash, 1.4, {.x = wash.x + float(by.x), .y = wash.y + float(by.y)}, {.ease = Ease::Linear});
        tween(wash, 0.6, {.alpha = 0.8});
        tween(wash, 0.6, {.alpha = 0}, {.delay = 0.8});
        co_await seconds(1.5);
    }
};
constexpr Slide water{"CastWaterSheet", 0, 400}, fire{"CastFlameSheet", -400, 400},
    earth{"CastEarthSheet", 0, 400}, wind{"WindCastImage", 300, 0}, nature{"NatureCastImage", 0, -300};

struct EffectCastStatus : Effect {
    Script play() override {
        Container& wheel = show(target.masked, make<Container>());
        const auto image = wheel.add(make<Picture>(picture("StatusCastImageNew")));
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

struct EffectCastNeutral : Effect {
    Script play() override {
        tween(target, 0.4, {.scaleX = target.restX - 0.04f, .scaleY = target.restY - 0.04f},
              {.ease = Ease::QuadInOut});
        tween(target, 0.2, {.scaleX = target.restX, .scaleY = target.restY},
              {.ease = Ease::QuartOut, .delay = 0.4});
        co_await seconds(0.7);
    }
};

// Bolts climb up the creature while it darkens.
struct EffectCastLightning : Effect {
    static constexpr Kind Bolts[] = {Kind("MagicLightning1Sheet1", 600, 120).frames("0-3", 1),
                                     Kind("MagicLightning1Sheet2", 600, 120).frames("0-3", 1),
                                     Kind("MagicLightning1Sheet3", 600, 120).frames("0-3", 1),
                                     Kind("MagicLightning1Sheet4", 600, 120).frames("0-3", 1)};
    Tint night{0x000000};
    Spawns bolts{29, 1};
    const int climb = int(target.height + 50) / 30;

    Script play() override {
        tween(night, 0.2, {.alpha = 0.3}, {.ease = Ease::Linear});
        co_await frames(30);
        co_await tween(night, 0.2, {.alpha = 0}, {.ease = Ease::Linear});
    }
    void frame() override {
        if (bolts.due()) {
            Particle& bolt =
                put(Bolts[whole(0, 3)], target.masked, 0, whole(0, 39) - climb * (28 - bolts.left));
            bolt.scale(real(0.3, 0.6)).rotation = float(-10 - whole(0, 9));
            if (coin()) bolt.scaleY = -bolt.scaleY;
            bolt.filters = {Filter::glow(0xffffcc00, 12, 3)};
        }
    }
};

// A moving tartan.
struct EffectCastPlaid : Effect {
    Script play() override {
        const auto row = picture("HorizontalStripeImage"), column = picture("VerticalStripeImage");
        const float high = float(row->height()), wide = float(column->width());
        for (float up = 0; up < target.height + 2 * high; up += high)
            stripe(row, target.width, high, -target.width / 2, -up, {.y = -up + high}, 0.6f, 0);
        for (float x = -target.width / 2; x < target.width / 2 + 2 * wide; x += wide)
            stripe(column, wide, target.height, x, -target.height, {.x = x - wide}, 0.35f, 0.25f);
        co_await seconds(4);
    }
    void stripe(const Ref<const Bitmap>& b, float w, float h, float x, float y, const TweenTo& to,
                float alpha, float delay) {
        Picture& p = show(target.masked, make<Picture>(b));
        p.setWidth(w);
        p.setHeight(h);
        p.x = x;
        p.y = y;
        p.alpha = 0;
        tween(p, 1, {.alpha = alpha}, {.delay = delay});
        tween(p, 3, to, {.ease = Ease::Linear, .delay = delay});
        tween(p, 1, {.alpha = 0}, {.delay = 2 + delay});
    }
};

const Effects casts{"Cast",
                    {{"Water", cast<TextureCast<water>>},
                     {"Fire", cast<TextureCast<fire>>},
                     {"Nature", cast<TextureCast<nature>>},
                     {"Wind", cast<TextureCast<wind>>},
                     {"Earth", cast<TextureCast<earth>>},
                     {"Lightning", cast<EffectCastLightning>},
                     {"Neutral", cast<EffectCastNeutral>, {.soundFrom = 150, .pictures = false}},
                     {"Status", cast<EffectCastStatus>},
                     {"Plaid", cast<EffectCastPlaid>}}};

}  // namespace
}  // namespace tamlings::battle
