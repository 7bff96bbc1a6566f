// The three arenas: their weeks and days, scores and prizes.
#pragma once
#include "sandbox/data/player.h"

namespace sandbox {

void beginWeek(Value& player);  // and the day, if they are new
// Returns what the game shows among the fight's rewards.
Value countArena(Value& player, const std::string& arena, const std::string& game, bool won);
// Prizes for the wins so far; the news of them wait with the player.
void awardArena(Value& player, const std::string& arena, const std::string& game);

Value cardOf(const Value& player);  // as friends see a player

}  // namespace sandbox
