#include "tamlings/ui/screens/wheel.h"
#include <cmath>
#include <memory>

namespace tamlings {

// Whether the pointer is on the list or on its background, with nothing in between. A list that takes no
// clicks ignores the wheel, too.
static bool reaches(const Container& list, const PointerEvent& event) {
    if (!list.localBounds().has(list.toLocal(event.stage))) return false;
    if (list.contains(event.target.get())) return true;
    for (const Container* ground = list.parent(); ground != list.stage(); ground = ground->parent()) {
        if (!ground->pointerChildren) return false;
        if (ground == event.target.get()) return true;
    }
    return false;
}

void turnByWheel(Container& list, const Ref<core::UIBitmapButton>& previous,
                 const Ref<core::UIBitmapButton>& next, Fn<void(int by)> turn) {
    const auto turned = std::make_shared<float>(0.f);  // the rest of the last turn: touch pads send fractions
    const auto wheel = [&list, previous, next, turn = std::move(turn), turned](PointerEvent& event) {
        if (!list.stage() || !list.visible || !reaches(list, event)) return;
        *turned += event.wheel;
        const int by = *turned > 0 ? -1 : 1;
        const core::UIBitmapButton& arrow = by < 0 ? *previous : *next;
        if (arrow.disabled() || !arrow.visible) *turned = 0;
        if (std::abs(*turned) < 1) return;
        *turned = 0;
        turn(by);
    };
    // Between the cells the pointer is on what lies behind the list, so listening on the list alone is not
    // enough.
    const auto listen = [&list, wheel] {
        list.stage()->off(Wheel, &list);
        list.stage()->on(Wheel, &list, wheel);
    };
    list.on(AddedToStage, &list, listen);
    if (list.stage()) listen();
}

}  // namespace tamlings
