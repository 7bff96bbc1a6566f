// How the player looks and moves in the world: by outfit and hair, and by the traits that they have chosen.
#pragma once
#include "tamlings/world/World.h"

namespace tamlings {

class UIPlayerAvatarPreview;

class Appearance : public Object {
public:
    explicit Appearance(World& world);

private:
    void dress();
    void keepPortrait();  // the account chooser shows it from the next start on
    void keepRank();      // likewise
    void applyTalents();
    World& world_;
    const Ref<UIPlayerAvatarPreview> portrait_;  // never shown
};

}  // namespace tamlings
