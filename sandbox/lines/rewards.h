// Gives players the results of a fight: experience, gold, wounds, caught creatures and counted facts.
#pragma once
#include "sandbox/lines/match.h"
#include "sandbox/players.h"

namespace sandbox {

// Returns the messages that tell the game; the first is the RESULT.
Value settle(Value& player, const Occasion& occasion, const fight::Fight& fight, int side);

int keepCaught(Value& player, const fight::Fighter& caught);  // its player_tamling_id
void nameCaught(Value& player, int id, std::string_view name);

bool spendCapture(Value& player);  // that was bought

}  // namespace sandbox
