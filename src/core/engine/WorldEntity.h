// A thing or a figure in the world.
#pragma once
#include <memory>
#include "core/engine/Layer.h"
#include "core/engine/WorldObject.h"
#include "core/engine/WorldSprite.h"
#include "core/engine/triggers.h"

namespace core::engine {

class WorldEntity : public WorldObject {
public:
    explicit WorldEntity(const Value& record = {});  // an item of a map; see README.md

    // How it looks. All of it may be written at any time.
    Ref<WorldSprite> sprite;
    bool renderable = true;  // else it is neither drawn nor updated
    bool flipH = false, flipV = false;
    float alpha = 1;
    ColorTransform color{};
    // Its place is the middle of its picture's upper edge. This moves the picture and its depth.
    float drawOffsetX = 0, drawOffsetY = 0;
    // The point of the picture that stands on the ground, which decides what covers what. Setting drawOffsetY
    // to -regY puts that point on its place.
    int regX = 0, regY = 0;
    Point anchor() const;  // where it touches the ground

    // The animation.
    std::vector<int> animFrames{0};
    int curFrameIdx = 0;        // in animFrames
    bool frameChanged = false;  // by the last update

    // What it does.
    bool interactable = false;
    bool rolloverTrigger = false;  // touching it with the pointer counts as a click
    std::string tooltip = defaultTooltip;
    static inline std::string defaultTooltip;
    std::unique_ptr<EntityTrigger> trigger;
    int spriteId = 0;

    bool dead = false;                              // the viewport removes it
    virtual void update(const RenderState& frame);  // every frame in which it is near the picture

    // For the zone and the viewport.
    Ref<Layer> layer;                           // none: it lies on no cell of a zone
    std::vector<Cell> cells;                    // of the zone's grid that know it
    const Ref<const Bitmap>& frame() const;     // not yet mirrored
    Point stretch() const;                      // how that picture is scaled now, about its lower middle
    Point corner(const Bitmap& picture) const;  // of its picture on the screen, in whole pixels
    uint64_t depth(float cameraX);              // the greater, the nearer
    int64_t seen = 0;                           // the last frame that had it

private:
    Point ground() const;
    float sinceFrame_ = 0, viewX_ = 0;  // viewX_: of the middle of the view that has it
};

}  // namespace core::engine
