#pragma once
#include "platform/base/object.h"
#include "platform/base/geom.h"

namespace platform {

class DisplayObject;

struct Event {
    Ref<DisplayObject> target;         // where it began
    DisplayObject* current = nullptr;  // whose listener runs now
    bool stopped = false;
    void stop() { stopped = true; }
};
struct PointerEvent : Event {
    Point stage;
    int button = 0;  // 0 left or touch, 1 middle, 2 right
    float wheel = 0;
    bool shift = false, ctrl = false;
    Point local() const;  // in current's coordinates
};
struct KeyEvent : Event {
    int key = 0;
    bool shift = false, ctrl = false, repeat = false;
};

// An event kind is a constant of its own; its type says what the listener gets. Games add theirs:
//   inline constexpr platform::EventType<HitEvent> Hit{"hit"};
template <class E>
struct EventType {
    const char* name;
    bool bubbles = true;
};

inline constexpr EventType<PointerEvent> Press{"press"}, Release{"release"}, Click{"click"}, Move{"move"},
    Wheel{"wheel"};
inline constexpr EventType<PointerEvent> Over{"over", false},
    Out{"out", false};  // a container counts as a whole
inline constexpr EventType<KeyEvent> KeyDown{"key-down"}, KeyUp{"key-up"};
inline constexpr EventType<Event> Added{"added"};  // to a parent; a new place in its order does not count
inline constexpr EventType<Event> AddedToStage{"added-to-stage", false},
    RemovedFromStage{"removed-from-stage", false};
inline constexpr EventType<Event> Changed{"changed"}, Submitted{"submitted"};  // input fields

}  // namespace platform
