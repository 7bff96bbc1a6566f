// Files of the content server that the program asks for by itself.
#pragma once
#include "tamlings/tamlings.h"

namespace tamlings::TamlingsAssetPaths {

using Path = const char*;

// Music.
inline constexpr Path MUSIC_BATTLE_ARENA = "/game/assets/music/battle_arena.mp3";
// These are bare pointers to text that lives as long as the program, so they can be kept without a
// copy. == on two of them compares addresses; compare them as std::string where the text counts.
inline constexpr Path MUSIC_BATTLE_INTRO = "/game/assets/music/battle/intro.mp3";
inline constexpr Path MUSIC_BATTLE_VICTORY = "/game/assets/music/battle/victory.mp3";
inline constexpr Path MUSIC_BATTLE_LOSS = "/game/assets/music/battle/loss.mp3";
inline constexpr Path MUSIC_BATTLE_RESULTS = "/game/assets/music/battle/results.mp3";
inline constexpr Path MUSIC_BATTLE_CAPTURE = "/game/assets/music/battle/capture.mp3";
inline constexpr Path MUSIC_BATTLE_TRANSITION = "/game/assets/music/battle/transition.mp3";
// Also the Brindle intro below: a new path here changes both.
inline constexpr Path MUSIC_TUTORIAL = "/game/assets/music/world/tutorial.mp3";
inline constexpr Path MUSIC_HEAL = "/game/assets/music/heal.mp3";
// An alias, not a second file: going from MUSIC_TUTORIAL to this one is no change of track.
inline constexpr Path MUSIC_TUTORIAL_INTRO_BRINDLE = MUSIC_TUTORIAL;
// Taken from the music of a forest zone, so replacing that file on the server changes the tutorial
// too.
inline constexpr Path MUSIC_TUTORIAL_MAIN_BRINDLE =
    "/game/assets/music/world/tamlian_forest/zone_pre_boss.mp3";
// This edition has two files of its own in music/rk/, which can be replaced without touching those
// of Brindle.
inline constexpr Path MUSIC_TUTORIAL_INTRO_RK = "/game/assets/music/rk/tutorial_intro.mp3";
inline constexpr Path MUSIC_TUTORIAL_MAIN_RK = "/game/assets/music/rk/tutorial_main.mp3";

// Sounds.
inline constexpr Path SFX_BATTLE_EFFECT_SPAWN = "/game/assets/sfx/effects/action_spawn.mp3";
inline constexpr Path SFX_BATTLE_EFFECT_DEATH = "/game/assets/sfx/effects/action_death.mp3";
inline constexpr Path SFX_BATTLE_EFFECT_EXIT = "/game/assets/sfx/effects/action_exit.mp3";
inline constexpr Path SFX_BUTTON_CLICK = "/game/assets/sfx/interface/button_click.mp3";
inline constexpr Path SFX_BUTTON_OVER = "/game/assets/sfx/interface/button_roll.mp3";
// What is PICKUP in the names of these five is loot_ in the files.
inline constexpr Path SFX_PICKUP_GOLD = "/game/assets/sfx/interface/loot_gold.mp3";
inline constexpr Path SFX_PICKUP_XP = "/game/assets/sfx/interface/loot_xp.mp3";
inline constexpr Path SFX_PICKUP_ITEM = "/game/assets/sfx/interface/loot_item.mp3";
inline constexpr Path SFX_PICKUP_GEMS = "/game/assets/sfx/interface/loot_gems.mp3";
inline constexpr Path SFX_PICKUP_VIRTUE = "/game/assets/sfx/interface/loot_virtue.mp3";
inline constexpr Path SFX_LOOT_POP = "/game/assets/sfx/interface/loot_pop.mp3";
// Lies with the interface sounds, not in sfx/world/ like the next one.
inline constexpr Path SFX_WALK = "/game/assets/sfx/interface/walk.mp3";
inline constexpr Path SFX_CAVE_OPEN = "/game/assets/sfx/world/cave_open.mp3";
inline constexpr Path SFX_TIMER_TICK = "/game/assets/sfx/interface/tick_02.mp3";
inline constexpr Path SFX_XP_ROLL = "/game/assets/sfx/interface/xpRoll_2sec.mp3";
// The file is named for a turning page, not for the map.
inline constexpr Path SFX_MAP_OPEN = "/game/assets/sfx/interface/page_turn_32.mp3";
inline constexpr Path SFX_TAMLING_READY_TRAIN = "/game/assets/sfx/interface/tamling_ready_train.mp3";
inline constexpr Path SFX_TAMLING_XP = "/game/assets/sfx/interface/tamling_xp.mp3";
inline constexpr Path SFX_ROULETTE_FINISH = "/game/assets/sfx/interface/roulette_finish.mp3";
inline constexpr Path SFX_ROULETTE_SPINNING = "/game/assets/sfx/interface/roulette_blip.mp3";

// All pictures that a fight can have behind it.
extern const std::vector<std::string> FIGHT_BACKGROUNDS;

}  // namespace tamlings::TamlingsAssetPaths
