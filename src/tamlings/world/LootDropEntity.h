// Loot that jumps out of a searched spot, and flies to the player who clicks it.
#pragma once
#include "tamlings/data/InventoryItem.h"
#include "tamlings/world/World.h"

namespace tamlings {

class LootDropEntity : public core::engine::WorldEntity {
public:
    enum Kind { Gold, Item, Virtue, Gems };
    static void init(World& world);  // it can be collected there
    // The worth is what TamlingsPlayer::change() has returned: it is seen when the loot has been collected or
    // has gone.
    LootDropEntity(Kind kind, int amount, Ref<Object> worth, Ref<InventoryItem> item = nullptr);
    const Kind kind;
    const int amount;
    const Ref<InventoryItem> item;
    static void drop(World& world, Point at, const Ref<LootDropEntity>& loot);
    void collect(const Ref<core::engine::WorldObject>& collector);  // it is credited on arrival
    void update(const core::engine::RenderState& frame) override;

private:
    void jump();
    void fly(float seconds);
    Ref<Object> worth_;
    int life_ = 300;  // thirtieths of a second; then nobody wants it
    float dx_, dy_, dz_ = 12;
    int bounce_ = 12;
    Ref<core::engine::WorldObject> collector_;
    Point from_;
    float fromHeight_ = 0, way_ = 0;
    Signal<> signalCollected_;
};

}  // namespace tamlings
