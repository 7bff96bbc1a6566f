#include "core/ui/interfaceSound.h"
#include "core/data/GameGlobals.h"

namespace core {

void playInterfaceSound(std::string_view name) {
    if (!interfaceSoundPlayer) return;
    // These begin with a breath, which is left out.
    const bool breath = name == "menu_expand" || name.starts_with("button_");
    interfaceSoundPlayer(GameGlobals::cdnURL + "/game/assets/sfx/interface/" + std::string(name) + ".mp3",
                         breath ? 50 : 0);
}

}  // namespace core
