// Heals the team, with music and sparkles. After a fight it asks the server for the team's health, and offers
// help if Tamlings have fainted.
#pragma once
#include "tamlings/world/World.h"

namespace tamlings {

class Healing : public Object {
public:
    explicit Healing(World& world);
    void refreshTeam();

private:
    Script heal(bool forPlatinum);
    void healed(bool forPlatinum, const Value& data);
    Script lookAtTeam();
    Script comfort();
    World& world_;
    Script heal_, look_;
    enum { Asked, Done, Refused } answer_ = Asked;
    Markup why_;
};

// Lets sparkles rise from an entity for some seconds. Those that wait go on when the world moves again.
Script sparkle(World& world, Ref<core::engine::WorldEntity> from, float length, bool waits = true);

class HealSparkleEntity : public core::engine::WorldEntity {
public:
    explicit HealSparkleEntity(Point near);
    void update(const core::engine::RenderState& frame) override;

private:
    int life_ = 40;
    float rise_, faster_;
};

}  // namespace tamlings
