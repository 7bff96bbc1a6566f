// Fights for players. A command that leads into one answers with what these return: host, game_id, pid, and
// what the fight looks and sounds like. A player who cannot fight is refused.
#pragma once
#include "sandbox/lines/match.h"
#include "sandbox/players.h"

namespace sandbox {

// A wild creature from a searched spot ("BushBerries"; "": any) of a zone.
Value wildFight(const Value& player, const std::string& zone, const std::string& place);
Value tutorialFight(const Value& player, const std::string& zone);
Value personFight(const Value& player, int npc);
Value bossFight(const Value& player, const std::string& element);  // "zir": the last one

// Those whom match servers bring together; these return only the game_id. Alone in an arena one meets a
// trainer of one's own strength.
std::string arenaFight(const Value& player, const std::string& arena, const std::string& game);
Match::Names arenaFight(const Value& first, const Value& second, const std::string& arena,
                        const std::string& game);
Match::Names duel(const Value& first, const Value& second);
std::string duelWithNeighbour(const Value& player, const Value& person);  // of data/world/neighbours.json
bool canFight(const Value& player);                                       // not if all have fainted

// After its free try a player can buy one that never fails; the fight server asks for it.
int buyCapture(Value& player);  // what it has cost

}  // namespace sandbox
