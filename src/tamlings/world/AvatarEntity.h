// Figures that walk in the world.
//
//     const auto guard = make<AvatarEntity>();
//     guard->init({"male", 0xffe2a971, "/game/assets/avatars/...", "..."});
//     zone->additionalRenderItems.push_back(guard);
//     guard->travelPath(zone->pathfinder.findPath(guard->cell(), there, Pathfinder::Dual).path);
#pragma once
#include "core/engine/Viewport.h"
#include "tamlings/world/WalkSheet.h"

namespace tamlings {

// The world moves them all before it draws its picture.
class Walker : public core::engine::WorldEntity {
public:
    using WorldEntity::WorldEntity;
    virtual void step(float seconds) = 0;
};

class AvatarEntity : public Walker {
public:
    explicit AvatarEntity(const Value& record = {});  // an item of a map
    void init(const AvatarLook& look);                // keeps its old look until the new pictures are loaded
    const Ref<WalkSheet>& sheet() const { return sheet_; }

    static constexpr float BASE_TRAVEL_SPEED = 281.25f;  // world units a second
    float baseTravelSpeed = BASE_TRAVEL_SPEED, curTravelSpeed = BASE_TRAVEL_SPEED;
    float pace = 1;  // of its legs

    void travelTo(Point to, bool killPath = false);  // straight on; then along what is left of its path
    void travelPath(const std::vector<core::engine::Cell>& path);
    void killWalking();  // without signalPathComplete
    bool walking() const { return !path_.empty(); }
    Signal<> signalPathComplete;  // the end of travelPath()

    void facePoint(Point at);
    void face(core::engine::Direction to);

    void step(float seconds) override;
    void update(const core::engine::RenderState& frame) override;

private:
    void animate();
    void blink(float seconds);
    void footstep(const core::engine::WorldZone& zone) const;
    Ref<WalkSheet> sheet_;
    uint64_t newest_ = 0;
    std::vector<Point> path_;  // the next place first
    bool onPath_ = false;
    float untilBlink_ = 3;
    bool shut_ = false;    // the eyes
    bool second_ = false;  // they blink for the second time in a row
};

}  // namespace tamlings
