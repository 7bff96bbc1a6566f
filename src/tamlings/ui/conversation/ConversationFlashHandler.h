// Runs the short commands by which the server steers the game: "flash_zone,3", "link,https://...". They come
// with answers in conversations, with news and with popups. Most become an event on the stage, for the world.
#pragma once
#include "tamlings/data/TamlingsNPC.h"

namespace tamlings {

class ConversationFlashHandler {
public:
    using Words = std::vector<std::string>;

    // For commands from a conversation, the news, or a developer. Ignores links and functions of the web
    // page.
    static void initiateFlash(const std::string& action, const TamlingsNPC& npc = TamlingsNPC());
    // For commands of a popup's button and the news button.
    static void handleActions(const std::string& actions);
    static void handleFlashCommand(const std::string& command, const Words& words = {},
                                   const TamlingsNPC& npc = TamlingsNPC());
};

}  // namespace tamlings
