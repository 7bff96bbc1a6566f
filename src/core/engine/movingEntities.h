// Things that move by themselves.
#pragma once
#include "core/engine/WorldEntity.h"

namespace core::engine {

// Bobs ("hover") or hops ("simpleJump"): {type, data: {startZ, endZ, time, delay}, random}.
class FloatingEntity : public WorldEntity {
public:
    explicit FloatingEntity(const Value& record, const Value& how = {});
    bool floating = true;
    void update(const RenderState& frame) override;

private:
    float height(int tick) const;
    bool jumps_ = false;
    float start_ = 0, rise_ = 20;
    int time_ = 30, delay_ = 0;  // ticks up, and so many down; then so many on the ground
    int tick_ = 0;
};

// Words that rise and fade: "+25 Gold".
struct FloatingText {
    float startZ = 0;
    float distance = 0;  // to rise in so many ticks; 0: on and on
    int time = 30;
    float riseRate = 2;      // on and on: pixels a tick
    int fadeDelay = 30;      // before it fades; after the rise, if that ends
    float fadeRate = 0.95f;  // what is left of it after each tick
};
class FloatingTextEntity : public WorldEntity {
public:
    explicit FloatingTextEntity(const std::string& message, const FloatingText& how = {});
    void update(const RenderState& frame) override;

private:
    const FloatingText how_;
    int tick_ = 0;
};

// Fades away. What is to vanish is replaced by one of these, made of the same record.
class VanishingEntity : public WorldEntity {
public:
    explicit VanishingEntity(const Value& record, float fadeRate = -5)
        : WorldEntity(record), fadeRate(fadeRate) {}
    float fadeRate;     // of 255 a tick
    bool start = true;  // false: not yet
    void update(const RenderState& frame) override;
};

// Seems to be further away than the ground: {data: {xRatio, yRatio}}.
class ParallaxEntity : public WorldEntity {
public:
    explicit ParallaxEntity(const Value& record, const Value& how = {});
    void update(const RenderState& frame) override;

private:
    float xRatio_ = 0.2f, yRatio_ = 0.2f;
};

// Whichever a map's item asks for.
Ref<WorldEntity> makeEntity(const Value& record);

}  // namespace core::engine
