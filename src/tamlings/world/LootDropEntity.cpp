/*
 * Moves a piece of loot from its first leap to the arms of the player who clicks it. init() has to
 * run for a world first, since it registers the sprites and the action "collectLoot" that the
 * trigger of the loot names. Until the click, update() lets jump() bounce the loot and count down
 * its life; collect() then sets a collector, and update() turns to fly(). The end of the flight
 * emits signalCollected_, which brings the floating text and the sound.
 */
#include "tamlings/world/LootDropEntity.h"
#include <cmath>
#include "core/engine/movingEntities.h"
#include "core/sound/SoundManager.h"
#include "tamlings/data/TamlingsAssetPaths.h"

namespace tamlings {
using namespace core::engine;
namespace Paths = TamlingsAssetPaths;

// Indexed by LootDropEntity::Kind, so the rows must stay in the order of that enum: Gold, Item,
// Virtue, Gems.
static constexpr struct {
    int sprite;
    const char* picture;
    int regX, regY;
    Paths::Path sound;
} kinds[] = {{2870, "loot_drops/gold.png", 18, 32, Paths::SFX_PICKUP_GOLD},
             {2869, "loot_drops/item.png", 18, 31, Paths::SFX_PICKUP_ITEM},
             {3453, "loot_drops/virtue.png", 18, 31, Paths::SFX_PICKUP_VIRTUE},
             {3454, "loot_drops/gem.png", 19, 29, Paths::SFX_PICKUP_GEMS}};

// An item shows its name instead of a number, and loot of that kind without an item gives an empty
// text.
static std::string words(const LootDropEntity& loot) {
    const std::string number = "+" + std::to_string(loot.amount);
    switch (loot.kind) {
        case LootDropEntity::Gold:
            return number + " Gold";
        case LootDropEntity::Virtue:
            return number + " Virtue";
        case LootDropEntity::Gems:
            return number + (loot.amount == 1 ? " Gem" : " Gems");
        case LootDropEntity::Item:
            break;
    }
    return loot.item ? loot.item->name : "";
}

void LootDropEntity::init(World& world) {
    for (const auto& kind : kinds)
        SpriteManager::initSprite(
            kind.sprite, Value().set("path", kind.picture).set("reg_x", kind.regX).set("reg_y", kind.regY),
            "/game/assets/world/");
    world.actions["collectLoot"] = [&world](const Ref<WorldEntity>& thing, const EntityTrigger&) {
        auto* loot = dynamic_cast<LootDropEntity*>(thing.get());
        if (!loot) return;
        loot->collect(world.avatar);
        // The plain pointer is enough, because the signal that keeps this listener is a member of
        // the loot itself. A Ref here would make the loot hold on to itself.
        loot->signalCollected_.once(world.avatar.get(), [&world, loot] {
            // Let go at the arrival, not when the entity is destroyed later, so that the new
            // balance appears together with the text.
            loot->worth_ = nullptr;
            const auto text = make<FloatingTextEntity>(
                words(*loot),
                FloatingText{.startZ = 50, .distance = 100, .time = 25, .fadeDelay = 5, .fadeRate = 0.8f});
            text->put(world.avatar->place());
            world.drop(text);
            core::SoundManager::playSFX(kinds[loot->kind].sound);
        });
    };
}

LootDropEntity::LootDropEntity(Kind kind, int amount, Ref<Object> worth, Ref<InventoryItem> item)
    : WorldEntity(Value().set("gsid", kinds[kind].sprite)),
      kind(kind),
      amount(amount),
      item(std::move(item)),
      worth_(std::move(worth)) {
    drawOffsetY = -float(regY);
    interactable = true;
    tooltip = "Click to collect";
    trigger = std::make_unique<EntityTrigger>(
        Value().set("conditionType", "instant").set("actionType", "collectLoot"));
    // The angle covers a full circle, so loot may jump in any direction. dx_ and dy_ have no
    // initial value in the class and get their first one here.
    const double speed = 3 + dice().whole(0, 1), angle = dice().real(0, 6.283185);
    dx_ = float(std::cos(angle) * speed);
    dy_ = float(std::sin(angle) * speed);
    core::SoundManager::playSFX(Paths::SFX_LOOT_POP, 100);
}

// Makes loot visible between trees. The ring stays on the ground while the loot is in the air.
class LootRing : public WorldEntity {
public:
    explicit LootRing(const Ref<LootDropEntity>& loot) : loot_(loot) {
        sprite = make<WorldSprite>(picture("LootRing"));
        drawOffsetY = -float(sprite->frameHeight) / 2;
    }
    void update(const RenderState& frame) override {
        WorldEntity::update(frame);
        const LootDropEntity* loot = loot_.get();
        // The ring ends with the click already, as collect() clears `interactable`, and not when
        // the flight is over.
        dead = !loot || loot->dead || !loot->interactable;
        if (loot) put(loot->place());
    }

private:
    const Weak<LootDropEntity> loot_;
};
void LootDropEntity::drop(World& world, Point at, const Ref<LootDropEntity>& loot) {
    loot->put(at);
    world.drop(make<LootRing>(loot));
    world.drop(loot);
}

void LootDropEntity::collect(const Ref<WorldObject>& collector) {
    collector_ = collector;
    from_ = place();
    fromHeight_ = z;
    interactable = false;
    core::SoundManager::playSFX(Paths::SFX_BUTTON_CLICK, 50);
}
void LootDropEntity::update(const RenderState& frame) {
    WorldEntity::update(frame);
    // The life is not counted during the flight, so loot clicked at the last moment still arrives.
    if (collector_) return fly(frame.seconds);
    for (int i = 0; i < frame.ticks && !dead; ++i) jump();
}
void LootDropEntity::jump() {
    // Starts at 300, so the 301st tick ends it.
    dead = --life_ < 0;
    x += dx_;
    y += dy_;
    z += dz_;
    dz_ -= 1.6f;
    if (z < 0) {
        z = 0;
        // Whole numbers make the bounces die out: 12, 6, 3, 1, then 0, after which the loot stays
        // on the ground.
        bounce_ /= 2;
        dz_ = float(bounce_);
    }
    // Slows the loot just in ticks that end on the ground; in the air it keeps its speed.
    if (z == 0) {
        dx_ *= 0.8f;
        dy_ *= 0.8f;
    }
}
// Takes half a second, wherever the collector goes: first over their head, then into their arms.
void LootDropEntity::fly(float seconds) {
    way_ = std::min(1.f, way_ + 2 * seconds);
    const float part = ease(Ease::SineIn, way_);
    // The collector's place is read anew in each frame, so the flight ends where they are then,
    // even if they walk.
    put(from_ + Point{(collector_->x - from_.x) * part, (collector_->y - from_.y) * part});
    // Both halves meet at 80 when way_ is 0.5. From the ground the height goes 0, 80, 40.
    z = way_ < 0.5f ? fromHeight_ + (80 - fromHeight_) * ease(Ease::SineOut, 2 * way_)
                    : 80 - 40 * ease(Ease::SineIn, 2 * way_ - 1);
    if (way_ < 1) return;
    dead = true;
    signalCollected_.emit();
}

}  // namespace tamlings
