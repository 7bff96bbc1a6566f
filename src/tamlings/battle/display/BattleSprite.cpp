/*
 * Shows one side's creature with its shadow and the effect layers around it. init() drops the last
 * creature and starts loading the next, which joins the stage only when its picture is ready.
 * Effects then move, scale, fade or filter the parts. Afterwards comeToRest() glides them back
 * while return_ holds the tween, and arrive() ends that at once, so whatever takes over the
 * creature calls arrive() first, as leave() does.
 */
#include "tamlings/battle/display/BattleSprite.h"
#include <cmath>
#include "platform/draw/render.h"

namespace tamlings::battle {

namespace {
class Shadow : public DisplayObject {
public:
    explicit Shadow(BattleSprite* of) : of_(of) {}

private:
    void paint(Recorder& recorder) override {
        const BattleSprite* const fighter = of_.get();
        // Without a parent the creature has not entered yet or has already left.
        if (!fighter || !fighter->tamlingSprite->parent() || !fighter->tamlingSprite->mainSprite()) return;
        for (const float alpha :
             {fighter->alpha, fighter->tamlingContainer->alpha, fighter->tamlingSprite->bitmap->alpha})
            if (alpha <= 0) return;  // an invisible creature casts no shadow
        if (thrower_ != fighter->tamlingSprite->mainSprite()) cast(fighter->tamlingSprite->mainSprite());
        const float scale = fighter->tamlingSprite->scaleX, x = fighter->x + fighter->tamlingContainer->x;
        // The shadow follows x but uses homeY, not y, which is what keeps it on the ground during
        // a jump.
        recorder.picture(*picture_, {scale, 0, 0, scale, x - scale * float(picture_->width()) / 2,
                                     fighter->homeY - scale * float(picture_->height()) / 2});
    }
    void cast(const Ref<const Bitmap>& creature) {
        thrower_ = creature;
        const IRect seen = creature->trim(true)->box;  // some pictures have wide margins
        // A creature 100 pixels wide gets an oval of 71 by 29. The added 1 keeps the bitmap at
        // least one pixel in size, even for an empty box.
        const float wide = 0.7f * float(seen.x1 - seen.x0) + 1, high = 0.4f * wide + 1;
        picture_ = make<Bitmap>(int(wide), int(high));
        const auto oval = make<Shape>();
        oval->fill(0x4d1c4440).ellipse(0, 0, std::floor(wide), std::floor(high));
        picture_->draw(*oval);
    }
    // Weak, because the fighter owns its shadow: a strong reference back would keep both alive for
    // good.
    const Weak<BattleSprite> of_;
    Ref<const Bitmap> thrower_;
    Ref<Bitmap> picture_;
};
}  // namespace

BattleSprite::BattleSprite(float homeX, float homeY, bool isPlayer, bool isBoss, float scale)
    : homeX(homeX),
      homeY(homeY),
      isPlayer(isPlayer),
      backEffectLayer(add(make<Container>())),
      frontEffectLayer(add(make<Container>())),
      shadow(make<Shadow>(this)),
      isBoss_(isBoss) {
    resetShake();
    scaleX = scaleY = scale;
    for (auto& layer : {outerBackEffectLayer, outerFrontEffectLayer}) {
        layer->x = homeX;
        layer->y = homeY;
        layer->pointer = layer->pointerChildren = false;
    }
    tamlingSprite->mainSpriteReady.add(this, [this] {
        // The picture may arrive after the creature has left, and must not bring it back.
        if (left_) return;
        layOut();  // no more than that: an effect may be at work on it
        tamlingContainer->add(tamlingSprite);
        // The back layer is child 0, so index 1 puts the creature between the back and the front
        // effects.
        addAt(tamlingContainer, 1);
    });
}
void BattleSprite::init(const Ref<Tamling>& creature) {
    // This has to come before tamlingSprite->init(), since tamling() is how the old creature's
    // signal is reached.
    if (tamling()) {
        leave();
        tamling()->signalBattle.remove(this);
    }
    left_ = false;
    outerBackEffectLayer->removeAll();  // the last creature may have left something
    outerFrontEffectLayer->removeAll();
    if (isBoss_ && !isPlayer)
        for (auto& layer : {backEffectLayer, frontEffectLayer, outerBackEffectLayer, outerFrontEffectLayer})
            layer->scaleX = layer->scaleY = 0.5f;
    shadow->alpha = 1;  // it is hidden after a flight
    offsetX = creature->battleOffsetX;
    offsetY = creature->battleOffsetY;
    creature->signalBattle.add(this, [this](BattleTamlingEvent event) {
        if (event == BattleTamlingEvent::TAMLING_FLEE)
            tamlingFlee.emit();
        else
            leave();
    });
    tamlingSprite->init(creature, isPlayer, isPlayer && isBoss_);
}
void BattleSprite::leave() {
    arrive();
    left_ = true;
    // Taken out before rest() sets alpha and visible again, so that a faded creature does not
    // flash up as it leaves.
    tamlingContainer->removeAll();
    rest();
}

void BattleSprite::shake(float byX, float byY) {
    x = homeX + std::trunc(byX);
    y = homeY + std::trunc(byY);
}
void BattleSprite::comeToRest() {
    if (return_) return;
    BattleTamlingSprite& sprite = *tamlingSprite;
    sprite.pauseBreathing();  // the saved scale must be the one at rest
    Container& all = *tamlingContainer;
    Picture& picture = *sprite.bitmap;
    struct Part {
        float *now, from, to;
    };
    std::vector<Part> parts;
    // Only these values glide. Colour, filters, mask and visibility are reset at once by rest().
    for (float* part :
         {&x, &y, &all.rotation, &all.x, &all.y, &all.scaleX, &all.scaleY, &all.alpha, &sprite.scaleX,
          &sprite.scaleY, &picture.x, &picture.y, &picture.scaleX, &picture.scaleY, &picture.alpha})
        parts.push_back({part, *part});
    // The end of the glide is found by really resetting everything and reading the values; set(0)
    // then puts the old ones back before anything is drawn. With x at 240 and home at 214, way 0.5
    // gives 227.
    rest();
    // rest() leaves this scale alone because breathing uses it, so it is restored here.
    sprite.scaleX = sprite.scaleXSnapshot;
    sprite.scaleY = sprite.scaleYSnapshot;
    for (Part& part : parts) part.to = *part.now;
    std::erase_if(parts, [](const Part& part) { return std::abs(part.from - part.to) < 0.01f; });
    if (parts.empty()) return sprite.resumeBreathing();
    // Holds its own copy of the parts, as the tween outlives this call.
    const auto set = [parts](float way) {
        for (const Part& part : parts) *part.now = part.from + (part.to - part.from) * way;
    };
    set(0);
    return_ = tween(this, 0.3, 0, 1, set, {.ease = Ease::SineOut, .alongside = true});
    return_->then(this, [this] { arrive(); });
}
void BattleSprite::arrive() {
    if (!return_) return;
    // return_ is cleared first, so that a nested call returns at once. The local reference keeps
    // the tween alive, even when this runs from its own end callback.
    const Ref<Tween> gliding = std::exchange(return_, nullptr);
    gliding->stop();
    rest();
    tamlingSprite->resumeBreathing();
}
void BattleSprite::rest() {
    resetShake();
    Picture& picture = *tamlingSprite->bitmap;
    for (DisplayObject* part :
         std::initializer_list<DisplayObject*>{this, tamlingContainer.get(), &picture}) {
        part->rotation = 0;
        part->alpha = 1;
        part->visible = true;
        part->color = {};
        part->filters.clear();
        part->mask = nullptr;
    }
    shadow->visible = true;
    tamlingContainer->scaleX = tamlingContainer->scaleY = picture.scaleX = picture.scaleY = 1;
    layOut();
}
// Splits the height between sprite and container so that the container turns about the creature's
// middle. At height 100 and offsetY 10, the sprite is at 50 and the container at -40, which puts
// the feet at 10.
void BattleSprite::layOut() {
    Picture& picture = *tamlingSprite->bitmap;
    const float width = float(tamlingSprite->actualWidth()), height = float(tamlingSprite->actualHeight());
    picture.x = std::ceil(-width / 2);
    picture.y = -height;
    tamlingSprite->y = std::ceil(height / 2);
    tamlingContainer->x = float(isPlayer ? -offsetX : offsetX);
    tamlingContainer->y = std::ceil(-height / 2) + float(offsetY);
}

Point BattleSprite::getOpaquePoint() const {
    const Point middle{tamlingContainer->x, tamlingContainer->y};
    const Bitmap* const pixels = tamlingSprite->mainSprite().get();
    const Picture& picture = *tamlingSprite->bitmap;
    return pixels ? middle + Point{tamlingSprite->x + picture.x, tamlingSprite->y + picture.y} +
                        pixels->solidPixel()
                  : middle;
}

}  // namespace tamlings::battle
