// The types of the server's messages. A reply is a list of them: [type, success, data].
#pragma once

namespace tamlings::TamlingsWebResponseType {

using Type = const char*;

// The answer to the command itself: its data are the command's own, or "msg" when it was refused.
inline constexpr Type RESULT = "RESULT";

// Records; main/messages.cpp says which one takes what.
inline constexpr Type PLAYER = "PLAYER";
inline constexpr Type PLAYER_TEAM = "PLAYER_TEAM";
inline constexpr Type PLAYER_VIRTUE = "PLAYER_VIRTUE";
inline constexpr Type PLAYER_TALENTS = "PLAYER_TALENTS";
inline constexpr Type SPIN_REWARDS = "SPIN_REWARDS";
inline constexpr Type FRIENDS = "FRIENDS";
inline constexpr Type TRAINERS = "TRAINERS";
inline constexpr Type PRICES = "PRICES";
inline constexpr Type NEWS = "NEWS";
inline constexpr Type NEWS_BUTTON = "NEWS_BUTTON";
inline constexpr Type EMAIL_REWARD = "EMAIL_REWARD";
inline constexpr Type GAME_CONFIG = "GAME_CONFIG";

// Accounts.
inline constexpr Type AUTH_CREATE_ACCOUNT = "AUTH_CREATE_ACCOUNT";
inline constexpr Type AUTH_UID_PASSWORD = "AUTH_UID_PASSWORD";
inline constexpr Type AUTH_UID_TOKEN = "AUTH_UID_TOKEN";
inline constexpr Type AUTH_IMPORT_FB_ACCOUNT = "AUTH_IMPORT_FB_ACCOUNT";
inline constexpr Type AUTH_LINK_FACEBOOK = "AUTH_LINK_FACEBOOK";
inline constexpr Type AUTH_ERROR = "AUTH_ERROR";
inline constexpr Type SESSION_EXPIRED = "SESSION_EXPIRED";

// The world and its panels.
inline constexpr Type MAP = "MAP";
inline constexpr Type PLAYER_QUEST_LINE = "PLAYER_QUEST_LINE";
inline constexpr Type TELEPORT = "TELEPORT";
inline constexpr Type AGENCY_ZONES = "AGENCY_ZONES";
inline constexpr Type RUN_MINI_TUTORIAL = "RUN_MINI_TUTORIAL";
inline constexpr Type DUEL_REQUEST = "DUEL_REQUEST";
inline constexpr Type OPEN_POPUP = "OPEN_POPUP";

// Notices.
inline constexpr Type RANK = "RANK";
inline constexpr Type ACHIEVEMENTS = "ACHIEVEMENTS";
inline constexpr Type REWARD = "REWARD";
inline constexpr Type WEEKLY_REWARD = "WEEKLY_REWARD";
inline constexpr Type DAILY_REWARD = "DAILY_REWARD";
inline constexpr Type VALOR_STREAK_REWARD = "VALOR_STREAK_REWARD";

// Screens, while they are open.
inline constexpr Type TRAINING_INFO = "TRAININGINFO";
inline constexpr Type PLAYER_TAMLINGS_OBTAINED = "PLAYER_TAMLINGS_OBTAINED";
inline constexpr Type SHOP_INVENTORY = "SHOP_INVENTORY";
inline constexpr Type SPIN = "SPIN";
inline constexpr Type BATTLE_ARENA_REWARDS = "BATTLE_ARENA_REWARDS";
inline constexpr Type BATTLE_ARENA_REWARDS_DAILY = "BATTLE_ARENA_REWARDS_DAILY";
inline constexpr Type BATTLE_ARENA_LEADERBOARD = "BATTLE_ARENA_LEADERBOARD";

// Nobody listens to these two.
inline constexpr Type TOOLBAR_REWARD = "TOOLBAR_REWARD";
inline constexpr Type TRAINERS_TAMLING = "TRAINERS_TAMLING";

}  // namespace tamlings::TamlingsWebResponseType
