// A player in the world who fights others.
#pragma once
#include "press.h"
#include "tamlings/events/AppEvents.h"
#include "world.h"

struct Contest : InWorld {
    using InWorld::InWorld;
    battle::BattleMain* fighting() { return first<battle::BattleMain>(stage); }
    void challenge(int pid, const char* name) {
        TamlingsDuelEvent duel;
        duel.opponent = make<TamlingsFriend>(Value().set("pid", pid).set("name", name));
        stage.emit(TamlingsDuelEvent::SEND_REQUEST, duel);
    }
    // Plays to the end of the fight. `results` is the button to click in its results.
    void fight(std::string_view results = "Done") {
        REQUIRE(until([this] { return fighting(); }));
        const double start = gameTime();
        while (fighting() && gameTime() < start + 1800) {
            run(0.3);
            if (shows(results))
                click(results);
            else if (fighting())
                pressAny(*fighting());
        }
        REQUIRE_FALSE(fighting());
    }
};
