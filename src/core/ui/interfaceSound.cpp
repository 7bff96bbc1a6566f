#include "core/ui/interfaceSound.h"
#include "core/data/GameGlobals.h"

namespace core {

void playInterfaceSound(std::string_view name) {
    if (interfaceSoundPlayer)
        interfaceSoundPlayer(GameGlobals::cdnURL + "/game/assets/sfx/interface/" + std::string(name) +
                             ".mp3");
}

}  // namespace core
