// The connection to the server of one fight, and everything that the player can tell it.
#pragma once
#include "core/remote/CommandHandler.h"
#include "tamlings/data/FightData.h"

namespace tamlings::battle {

class FightCommandManager : public core::CommandHandler {
public:
    explicit FightCommandManager(const FightData& fight);  // connects at once, and joins
    // It cannot be reached, or has gone: once, with what the player should read.
    Signal<const std::string&> signalError;

    void loaded(int percent);  // of our pictures; the other side of an arena waits for them
    void cancelMatch();
    void ready();
    void useAbility(int32_t abilityID);
    void useItem(int32_t itemID);  // or a magic
    void switchTamling(int32_t playerTamlingID);
    void capture(bool purchased);
    void nameTamling(const std::string& name, int32_t playerTamlingID);
    void flee();

private:
    void lose(std::string_view why);
    const int32_t pid_;
};

}  // namespace tamlings::battle
