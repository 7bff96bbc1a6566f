// The curves of motion: the usual easing equations.
#pragma once
#include <cstdint>

namespace platform {

enum class Ease : uint8_t {
    Linear,
    SineIn,
    SineOut,
    SineInOut,
    QuadIn,
    QuadOut,
    QuadInOut,
    CircularIn,
    CircularOut,
    CircularInOut,
    QuartIn,
    QuartOut,
    QuartInOut,
    StrongIn,  // quintic
    StrongOut,
    StrongInOut,
    ExpoIn,  // exponential
    ExpoOut,
    ExpoInOut,
    BackIn,
    BackOut,
    BackInOut,
    ElasticIn,
    ElasticOut,
    ElasticInOut,
    BounceIn,
    BounceOut,
    BounceInOut
};

// How far a motion is when this share of its time has passed. Exactly 0 at 0 and 1 at 1; in between it may
// be outside of them.
float ease(Ease curve, float time);

}  // namespace platform
