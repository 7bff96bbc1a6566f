// What somebody looks like on their way: skin, clothes and hair put together, shared by all who look alike.
#pragma once
#include "core/engine/WorldSprite.h"
#include "tamlings/ui/creatures/UIPlayerAvatarPreview.h"

namespace tamlings {

// Frames 0 to 8 are seen from the front, 9 to 17 from behind; the first of each stands, the others run. All
// of them look to the right.
struct WalkSheet : Object {
    static constexpr int columns = 9;
    Ref<core::engine::WorldSprite> open, shut;  // the eyes; shut: only from the front
    // Of what has come. If another part comes after all, or a finer one, there is another sheet.
    static void load(const AvatarLook& look, Object* owner, Fn<void(const Ref<WalkSheet>&)> done);
};

}  // namespace tamlings
