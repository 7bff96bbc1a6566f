// Fights for players: commands ask for one and answer with where it is. The data of such an answer (a RESULT)
// holds host, game_id, pid, background_image and battle_mp3.
#pragma once
#include "sandbox/lines/match.h"

namespace sandbox {

Value wildFight(int pid, const std::string& zone, const std::string& place);
Value personFight(int pid, int npc);
Value bossFight(int pid, const std::string& element);  // "zir": the last one
Value tutorialFight(int pid, const std::string& zone);

// Fights found by match servers: the addresses come by them.
std::string arenaFight(int pid, size_t trainer, const std::string& arena);
std::string duel(int first, int second, const std::string& arena = "");

// After a fight: what its player keeps of it. Returns the messages for the game; the first is the RESULT.
Value settle(int pid, const Occasion& occasion, const fight::Fight& fight, int side);
void keepCaught(int pid, const fight::Fighter& caught);
void nameCaught(int pid, const std::string& name);

}  // namespace sandbox
