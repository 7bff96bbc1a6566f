// What players keep of a fight: experience, gold, wounds, friends, and what is counted.
#pragma once
#include "sandbox/lines/match.h"
#include "sandbox/players.h"

namespace sandbox {

// Returns the messages that tell the game; the first is the RESULT.
Value settle(Value& player, const Occasion& occasion, const fight::Fight& fight, int side);

int keepCaught(Value& player, const fight::Fighter& caught);  // its player_tamling_id
void nameCaught(Value& player, int id, std::string_view name);

bool spendCapture(Value& player);  // that was bought

// Facts are what quests and feats ask for: "win", "win.wild". See data/world/facts.json.
int fact(const Value& player, const std::string& name);
void count(Value& player, const std::string& name, int more = 1);
// Experience of the player's own rank; a new rank is a message.
void gainRank(Value& player, int experience, const char* reason, Value& messages);

}  // namespace sandbox
