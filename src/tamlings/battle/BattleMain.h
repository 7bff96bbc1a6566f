// One fight, from the connection to its server to the event that tells how it ended:
//     fight_ = add(make<battle::BattleMain>(fightData));
//     stage()->on(FightEndEvent::FIGHT_COMPLETE, this, [this](FightEndEvent& e) { ... });
// It begins when it comes to the stage. The event comes exactly once, however the fight ends (a tutorial's is
// FIGHT_TUTORIAL_COMPLETE); then its owner removes it.
#pragma once
#include "tamlings/battle/FightCommandManager.h"
#include "tamlings/events/AppEvents.h"

namespace tamlings::battle {

class BattleMain : public Container {
public:
    // plainly: it ends in a fade to black, instead of falling apart in tiles.
    explicit BattleMain(const FightData& fight, bool plainly = false);

private:
    void begin();
    void lose(const std::string& why);
    void end();
    const FightData fight_;
    [[maybe_unused]] const bool plainly_;
    Ref<FightCommandManager> server_;
    bool ended_ = false;
};

}  // namespace tamlings::battle
