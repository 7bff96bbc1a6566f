// What the game was started with, and the servers that it belongs to. There are two editions, "brindle" and
// "rk", each with servers to play on and others to develop on.
#pragma once
#include "tamlings/tamlings.h"

namespace tamlings {

class GameEnvironmentManager {
public:
    // The words of the program's start: --dev=1 is {"dev": "1"}. Addresses among them hold for every edition.
    static void initializeStateFromObject(const Value& parameters);
    // The addresses of an edition. WebCommandManager::init makes the next command go there.
    static void initGameGlobals(std::string_view game, bool dev);

    // What the server tells of the world before there is one waits here. When it is taken, the server has
    // configured the game for the last time. The owner is the one of openChannel().
    static void keepFirstMessages(Object* owner);
    static Value takeFirstMessages(const Object* owner);  // for WebCommandManager::processMessages

    static void initializeTutorial();  // its guard

    // Starts the reports about errors, once. They go to the game's own server, or to --error_reports=ADDRESS.
    static void initRollbar();
    static constexpr const char* analyticsAccount = "";  // whoever runs the game fills this in
};

}  // namespace tamlings
