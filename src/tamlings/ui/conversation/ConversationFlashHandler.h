// The server steers the game with short texts: "flash_zone,3", "link,https://...". They come with the answers
// in a conversation, with news and with popups. Most of them become an event on the stage, for the world.
#pragma once
#include "tamlings/data/TamlingsNPC.h"

namespace tamlings {

class ConversationFlashHandler {
public:
    using Words = std::vector<std::string>;

    // From a conversation, the news, or a developer. Links and functions of a web page do nothing here.
    static void initiateFlash(const std::string& action, const TamlingsNPC& npc = TamlingsNPC());
    // From the button of a popup, and from the news button.
    static void handleActions(const std::string& actions);
    static void handleFlashCommand(const std::string& command, const Words& words = {},
                                   const TamlingsNPC& npc = TamlingsNPC());
};

}  // namespace tamlings
