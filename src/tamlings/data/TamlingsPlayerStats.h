// What the server counts of a player.
#pragma once
#include "tamlings/tamlings.h"

namespace tamlings {

// Counters that hold their defaults until a first record is read. There is no signal in here, so
// whoever calls update() must tell the listeners.
struct TamlingsPlayerStats {
    void update(const Value& data);
    int32_t pid = -1;
    // 1: done. So is everything with a player whom the server never described.
    int32_t sawTamlingDie = 1, completedTutorial = 1, completedHouseTutorial = 1, completedArenaTutorial = 1,
            completedGiftShopTutorial = 1;
    int32_t capturedTamlings = 0, tamlingsReleased = 0;
    int32_t minorCurrencyGained = 0, majorCurrencyGained = 0, altCurrencyGained = 0,
            trainingCurrencyGained = 0;
    int32_t minorCurrencySpent = 0, majorCurrencySpent = 0, altCurrencySpent = 0, trainingCurrencySpent = 0,
            creditsSpent = 0;
    int32_t longestWinStreak = 0, currentWinStreak = 0, longestLossStreak = 0, currentLossStreak = 0;
    // The totals are read from keys of their own; they aren't the sum of the wild and PvP figures
    // beside them.
    int32_t wins = 0, winsWild = 0, winsPvP = 0, losses = 0, lossesWild = 0, lossesPvP = 0, flee = 0;
    int32_t harvests = 0, completeHeals = 0, friendsPvP = 0, friendsVisited = 0, itemsUsed = 0,
            specialAttacksUsed = 0;
    int32_t longestVisitsStreak = 0, visitsStreak = 0, visits = 0;
    int32_t weeklyPvPWins = 0, weeklyPvPMostWins = 0, weeklyPvPLosses = 0, weeklyPvPCurrentWinStreak = 0,
            weeklyPvPLongestWinStreak = 0, weeklyPvPAwarded = 0, longestPvPWinStreak = 0;
    // Index 0 to 3 for the server's 1 to 4.
    int32_t weeklyPvPAwardedAll[4] = {};
    bool bossFireKilled = false, bossWaterKilled = false, bossNatureKilled = false, bossEarthKilled = false,
         bossWindKilled = false, bossLightningKilled = false, bossAllKilled = false;
    bool toolbarInstalled = false;
};

// Wins and losses are kept apart for each arena; a new group needs its fields here and its key in
// update().
struct WeeklyStats {
    void update(const Value& data);
    int32_t valorWins = 0, valorLosses = 0, valorLongestStreak = 0, valorCurrentStreak = 0;  // platinum arena
    int32_t brindleWins = 0, brindleLosses = 0, rkWins = 0, rkLosses = 0;  // weekly arena, by edition
};

// A single set of figures, not divided by edition as the weekly ones are.
struct DailyStats {
    void update(const Value& data);
    int32_t wins = 0, losses = 0, longestStreak = 0, currentStreak = 0;
};

// timeLeft is sent separately and not computed from expires. In 64 bits it can exceed the 24 days
// or so at which 32-bit milliseconds end.
struct XPBonus {
    void update(const Value& data);
    std::string bonus, expires;  // in the server's words
    int64_t timeLeft = 0;        // ms; the world counts it down
};

}  // namespace tamlings
