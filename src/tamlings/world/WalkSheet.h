// The sprite sheet of a walking figure, put together from skin, clothes and hair. Figures that look alike
// share it.
#pragma once
#include "core/engine/WorldSprite.h"
#include "tamlings/ui/creatures/UIPlayerAvatarPreview.h"

namespace tamlings {

// Frames 0 to 8 show the front, 9 to 17 the back. The first of each nine stands, the others run. All face
// right.
struct WalkSheet : Object {
    static constexpr int columns = 9;
    Ref<core::engine::WorldSprite> open, shut;  // shut: eyes closed, front view only
    // Calls `done` with a sheet of the parts that are loaded, and again if more or finer ones arrive later.
    static void load(const AvatarLook& look, Object* owner, Fn<void(const Ref<WalkSheet>&)> done);
};

}  // namespace tamlings
