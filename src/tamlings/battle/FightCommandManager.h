// The connection to the server of one fight, with a function for each thing that the player can do.
#pragma once
#include "core/remote/CommandHandler.h"
#include "tamlings/data/FightData.h"

namespace tamlings::battle {

class FightCommandManager : public core::CommandHandler {
public:
    explicit FightCommandManager(const FightData& fight);  // connects at once, and joins
    // Emitted once if the server cannot be reached or the connection is lost, with a text for the player.
    Signal<const std::string&> signalError;

    void loaded(int percent);  // how many of our pictures; in the arena the other side waits for them
    void cancelMatch();
    void ready();
    void useAbility(int32_t abilityID);
    void useItem(int32_t itemID);  // or a magic item
    void switchTamling(int32_t playerTamlingID);
    void capture(bool purchased);
    void nameTamling(const std::string& name, int32_t playerTamlingID);
    void flee();

private:
    void lose(std::string_view why);
    const int32_t pid_;
};

}  // namespace tamlings::battle
