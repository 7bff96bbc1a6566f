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

    // What the server tells before there is a world waits in TamlingsGlobals; only until then it configures
    // the game. The owner is the one of openChannel().
    static void addOnceListeners(Object* owner);
    static void removeOnceListeners(const Object* owner);

    static void initializeTutorial();  // its guard, and for a new player its music

    // Starts the reports about errors, once. Whoever starts the program connects the device's service for
    // them.
    static void initRollbar();
    static inline Fn<void(const Value& setup)> errorReports;
    static inline Fn<void(const std::string& error)> reportError;  // by that service, once it has started
    static constexpr const char* analyticsAccount = "";            // whoever runs the game fills this in
};

}  // namespace tamlings
