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

// The world moves all of them before it draws a frame.
class Walker : public core::engine::WorldEntity {
public:
    using WorldEntity::WorldEntity;
    virtual void step(float seconds) = 0;
};

class AvatarEntity : public Walker {
public:
    explicit AvatarEntity(const Value& record = {});  // from an item of a map
    void init(const AvatarLook& look);                // keeps its old look until the new pictures are loaded
    bool dressed() const { return dressed_ == newest_; }  // shows the present look
    const Ref<WalkSheet>& sheet() const { return sheet_; }

    static constexpr float BASE_TRAVEL_SPEED = 281.25f;  // world units a second
    float baseTravelSpeed = BASE_TRAVEL_SPEED, curTravelSpeed = BASE_TRAVEL_SPEED;
    float pace = 1;  // speed of the legs

    void travelTo(Point to, bool killPath = false);  // straight; then along the rest of its path, if any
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
    uint64_t newest_ = 0, dressed_ = 0;
    std::vector<Point> path_;  // the next point first
    bool onPath_ = false;
    float untilBlink_ = 3;
    bool shut_ = false;    // the eyes are shut
    bool second_ = false;  // the second blink in a row
};

}  // namespace tamlings
