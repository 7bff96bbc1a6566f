// The game's state for one test, with a server that answers what the test says.
#pragma once
#include "platform/data/json.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/data/Trainers.h"
#include "tamlings/data/GameConfig.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/remote/send.h"
#include "test.h"

using namespace tamlings;
using G = TamlingsGlobals;

struct Game {
    G globals;
    std::vector<std::string> asked;  // paths of all commands
    Value answer;                    // for the next commands; null: they fail
    Game() {
        carryCommands([this](Object*, const Command& command) {
            asked.push_back(command.path);
            const auto& outcome = answer.isNull() ? command.failed : command.ok;
            if (outcome) outcome(answer);
        });
    }
    ~Game() { carryCommands(nullptr); }
};

// Counts how often a signal is emitted.
struct Count : Object {
    int n = 0;
    template <class... A>
    explicit Count(Signal<A...>& signal) {
        signal.add(this, [this] { ++n; });
    }
};
