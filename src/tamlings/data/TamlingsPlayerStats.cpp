/*
 * Copies the server's counters into plain fields, which TamlingsPlayer::update() feeds from the
 * "stats", "weekly", "daily" and "xp_bonus" parts of its record. Nothing is added up here, and no
 * signal is raised: the player emits signalUpdated once it has read the rest.
 */
#include "tamlings/data/TamlingsPlayerStats.h"

namespace tamlings {

void TamlingsPlayerStats::update(const Value& data) {
    // Separate from the player's own pid; the two aren't compared here.
    data.read("pid", pid);
    data.read("saw_tamling_die", sawTamlingDie);
    data.read("completed_tutorial", completedTutorial);
    data.read("completed_house_tutorial", completedHouseTutorial);
    data.read("completed_arena_tutorial", completedArenaTutorial);
    data.read("completed_gift_shop_tutorial", completedGiftShopTutorial);
    data.read("captured_tamlings", capturedTamlings);
    data.read("tamlings_released", tamlingsReleased);
    data.read("minor_currency_gained", minorCurrencyGained);
    data.read("major_currency_gained", majorCurrencyGained);
    data.read("alt_currency_gained", altCurrencyGained);
    data.read("training_currency_gained", trainingCurrencyGained);
    data.read("minor_currency_spent", minorCurrencySpent);
    data.read("major_currency_spent", majorCurrencySpent);
    data.read("alt_currency_spent", altCurrencySpent);
    data.read("training_currency_spent", trainingCurrencySpent);
    data.read("credits_spent", creditsSpent);
    // Streaks come ready counted. Raising the current one elsewhere doesn't raise the longest,
    // which changes only when the server sends it.
    data.read("longest_win_streak", longestWinStreak);
    data.read("current_win_streak", currentWinStreak);
    data.read("longest_loss_streak", longestLossStreak);
    data.read("current_loss_streak", currentLossStreak);
    data.read("wins", wins);
    data.read("wins_wild", winsWild);
    data.read("wins_pvp", winsPvP);
    data.read("losses", losses);
    data.read("losses_wild", lossesWild);
    data.read("losses_pvp", lossesPvP);
    data.read("flee", flee);
    data.read("harvests", harvests);
    data.read("complete_heals", completeHeals);
    data.read("friends_pvp", friendsPvP);
    data.read("friends_visited", friendsVisited);
    data.read("items_used", itemsUsed);
    data.read("special_attacks_used", specialAttacksUsed);
    data.read("longest_visits_streak", longestVisitsStreak);
    data.read("visits_streak", visitsStreak);
    data.read("visits", visits);
    // These weekly figures belong to this record and are independent of WeeklyStats, which has its
    // own keys and fields.
    data.read("weekly_pvp_wins", weeklyPvPWins);
    data.read("weekly_pvp_most_wins", weeklyPvPMostWins);
    data.read("weekly_pvp_losses", weeklyPvPLosses);
    data.read("weekly_pvp_current_win_streak", weeklyPvPCurrentWinStreak);
    data.read("weekly_pvp_longest_win_streak", weeklyPvPLongestWinStreak);
    data.read("weekly_pvp_awarded", weeklyPvPAwarded);
    // The keys count from 1 and the array from 0, so "weekly_pvp_awarded_4" fills index 3, the
    // last one. The key without a number has a field of its own above.
    data.read("weekly_pvp_awarded_1", weeklyPvPAwardedAll[0]);
    data.read("weekly_pvp_awarded_2", weeklyPvPAwardedAll[1]);
    data.read("weekly_pvp_awarded_3", weeklyPvPAwardedAll[2]);
    data.read("weekly_pvp_awarded_4", weeklyPvPAwardedAll[3]);
    data.read("longest_pvp_win_streak", longestPvPWinStreak);
    data.read("toolbar_installed", toolbarInstalled);

    // Unlike other flags these are numbers: "0" is no.
    const auto boss = [&](const Value::Key& key, bool& killed) {
        // Any number but 0 means killed. A missing key keeps the flag, so a partial record can't
        // bring a boss back.
        if (data.has(key)) killed = data[key].toInt() != 0;
    };
    boss("boss_fire_killed", bossFireKilled);
    boss("boss_water_killed", bossWaterKilled);
    boss("boss_nature_killed", bossNatureKilled);
    boss("boss_earth_killed", bossEarthKilled);
    boss("boss_wind_killed", bossWindKilled);
    boss("boss_lightning_killed", bossLightningKilled);
    // Taken from its own key, not worked out from the six flags above; code that sets those must
    // not expect this one to follow.
    boss("boss_all_killed", bossAllKilled);
}

void WeeklyStats::update(const Value& data) {
    // Each group is nested under its own key, which is how "wins" and "losses" can occur three
    // times. Streaks are read for the first group only.
    const Value &valor = data["valor"], &brindle = data["brindle"], &rk = data["rk"];
    valor.read("wins", valorWins);
    valor.read("losses", valorLosses);
    valor.read("longest_streak", valorLongestStreak);
    valor.read("current_streak", valorCurrentStreak);
    brindle.read("wins", brindleWins);
    brindle.read("losses", brindleLosses);
    rk.read("wins", rkWins);
    rk.read("losses", rkLosses);
}

void DailyStats::update(const Value& data) {
    // readEvenNull() instead of read(), so that a null under one of these keys is taken as news
    // too and not passed over.
    data.readEvenNull("wins", wins);
    data.readEvenNull("losses", losses);
    data.readEvenNull("longest_streak", longestStreak);
    data.readEvenNull("current_streak", currentStreak);
}

void XPBonus::update(const Value& data) {
    data.read("bonus", bonus);
    data.read("expires", expires);
    // Multiplied as a double before it is made whole, so fractions of a second survive: 90.5
    // becomes 90,500 ms. An answer without this key leaves the countdown where it is.
    if (data.has("seconds_left")) timeLeft = Value(data["seconds_left"].toDouble() * 1000).toLong();
}

}  // namespace tamlings
