// Dresses the player's figure, and applies the traits that change how it moves.
#pragma once
#include <optional>
#include "tamlings/world/World.h"

namespace tamlings {

class UIPlayerAvatarPreview;

class Appearance : public Object {
public:
    explicit Appearance(World& world);

private:
    void dress();
    void keepPortrait();  // for the account chooser
    void keepRank();      // likewise
    void applyTalents();
    World& world_;
    std::optional<AvatarLook> worn_;
    const Ref<UIPlayerAvatarPreview> portrait_;  // never shown
};

}  // namespace tamlings
