// A player's progress: counted facts, ranks and quests, their rewards, and the messages about them.
#pragma once
#include "sandbox/data/player.h"

namespace sandbox {

// Facts are counted by name: "win", "win.wild", "talk.16" (data/world/facts.json tells all). Quests, feats
// and what people say are made of them.
int fact(const Value& player, std::string_view name);
void count(Value& player, std::string_view name, int more = 1);
void countEach(Value& player, std::string_view different, std::string_view name);  // "zones", "zone.44"
bool holds(const Value& player, const Value& rule);  // {"when": {"win": 3}, "before": {"boss.zir": 1}}

// A reward is {"type": "gold", "count": 60} or {"type": "item", "id": 101, "count": 2}. The result has
// its name and pictures, too, as messages tell it.
Value give(Value& player, Value reward);
void gainRank(Value& player, int experience, const char* reason = "You are getting better!");

Value questLine(Value& player);  // the data of "PLAYER_QUEST_LINE"
Value feats(const Value& player, bool done);

// News wait with the player until something is answered: finished quests, "REWARD", new ranks. Each answer to
// a command takes them along by itself; so must each end of a fight. The game credits what quests and ranks
// bring when it hears of them; playerData() tells the balances without ranks that are still waiting.
void tell(Value& player, Value message);
std::vector<Value> takeNews(Value& player);

}  // namespace sandbox
