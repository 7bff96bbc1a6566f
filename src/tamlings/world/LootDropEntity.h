// Loot that jumps out of a searched spot, and flies to the player who clicks it.
#pragma once
#include "tamlings/data/InventoryItem.h"
#include "tamlings/world/World.h"

namespace tamlings {

class LootDropEntity : public core::engine::WorldEntity {
public:
    enum Kind { Gold, Item, Virtue, Gems };
    static void init(World& world);  // makes loot collectable in this world
    // worth: what TamlingsPlayer::change() has returned. The new balance is shown when the loot is collected
    // or gone.
    LootDropEntity(Kind kind, int amount, Ref<Object> worth, Ref<InventoryItem> item = nullptr);
    const Kind kind;
    const int amount;
    const Ref<InventoryItem> item;
    static void drop(World& world, Point at, const Ref<LootDropEntity>& loot);
    void collect(const Ref<core::engine::WorldObject>& collector);  // credited when it arrives
    void update(const core::engine::RenderState& frame) override;

private:
    void jump();
    void fly(float seconds);
    Ref<Object> worth_;
    int life_ = 300;  // in thirtieths of a second; then it disappears
    float dx_, dy_, dz_ = 12;
    int bounce_ = 12;
    Ref<core::engine::WorldObject> collector_;
    Point from_;
    float fromHeight_ = 0, way_ = 0;
    Signal<> signalCollected_;
};

}  // namespace tamlings
