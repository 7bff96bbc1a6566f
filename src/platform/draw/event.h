// The events of the display tree.
#pragma once
#include "platform/base/object.h"
#include "platform/base/geom.h"

namespace platform {

class DisplayObject;

struct Event {
    Ref<DisplayObject> target;         // where it began
    DisplayObject* current = nullptr;  // whose listener runs now
    bool stopped = false;
    void stop() { stopped = true; }  // parents do not hear it
};
struct PointerEvent : Event {
    Point stage;
    float wheel = 0;
    bool shift = false, ctrl = false;
    Point local() const;  // in current's coordinates
};
struct KeyEvent : Event {
    int key = 0;  // see keys.h
    bool shift = false, ctrl = false, repeat = false;
};

// An event kind is a constant of its own; its type says what the listener gets. Games add theirs:
//   inline constexpr platform::EventType<HitEvent> Hit{"hit"};
template <class E>
struct EventType {
    const char* name;
    bool bubbles = true;  // from the target through its parents to the stage
};

// The pointer. On the stage they are heard for all that lies on it.
inline constexpr EventType<PointerEvent> Press{"press"};
inline constexpr EventType<PointerEvent> Release{"release"};
inline constexpr EventType<PointerEvent> Click{"click"};  // pressed and released on the same object
inline constexpr EventType<PointerEvent> Move{"move"};
inline constexpr EventType<PointerEvent> Wheel{"wheel"};
inline constexpr EventType<PointerEvent> Over{"over", false};  // a container counts as a whole
inline constexpr EventType<PointerEvent> Out{"out", false};

// The keyboard: they go to the object that has the focus.
inline constexpr EventType<KeyEvent> KeyDown{"key-down"};
inline constexpr EventType<KeyEvent> KeyUp{"key-up"};
inline constexpr EventType<Event> Changed{"changed"};      // an input field, by typing
inline constexpr EventType<Event> Submitted{"submitted"};  // likewise, by Enter

// The tree.
inline constexpr EventType<Event> Added{"added"};  // to a parent; a new place in its order does not count
inline constexpr EventType<Event> AddedToStage{"added-to-stage", false};
inline constexpr EventType<Event> RemovedFromStage{"removed-from-stage", false};

}  // namespace platform
