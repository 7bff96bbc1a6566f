// The sprite sheet of a walking figure, put together from skin, clothes and hair. Figures that look alike
// share it.
#pragma once
#include "core/engine/WorldSprite.h"
#include "tamlings/ui/creatures/UIPlayerAvatarPreview.h"

namespace tamlings {

// Frames 0 to 8 are seen from the front, 9 to 17 from behind; the first of each stands, the others run. All
// of them look to the right.
struct WalkSheet : Object {
    static constexpr int columns = 9;
    Ref<core::engine::WorldSprite> open, shut;  // the eyes; shut: only from the front
    // Calls `done` with a sheet of the parts that are loaded, and again if more or finer ones arrive later.
    static void load(const AvatarLook& look, Object* owner, Fn<void(const Ref<WalkSheet>&)> done);
};

}  // namespace tamlings
