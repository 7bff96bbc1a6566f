/*
 * Translates between the service's achievement ids and the server's numbers. A loaded list is
 * turned into progress by the server's names, sent for comparison, and also kept in loaded_,
 * because report() needs the service's id and step count to pass a missed target on. A sync
 * requested before the sign-in is remembered and made up for in onSignedIn().
 */
#include "tamlings/services/GooglePlayGameServicesManager.h"
#include <algorithm>
#include "core/console/Console.h"
#include "platform/text/markup.h"

namespace tamlings {

// The server's names. Two of the service's achievements are the server's 166.
static constexpr int serverNames[] = {
    47,  102, 215, 264, 265, 229, 266, 103, 216, 267, 269, 268, 271, 218, 219, 220, 221, 272, 217,
    273, 274, 107, 270, 175, 176, 44,  43,  81,  111, 45,  46,  113, 48,  178, 82,  228, 179, 86,
    79,  180, 181, 83,  88,  85,  89,  182, 114, 184, 185, 142, 186, 187, 190, 193, 194, 197, 198,
    58,  199, 200, 201, 202, 59,  134, 156, 138, 166, 262, 166, 80,  84,  225, 226, 227, 275, 276,
    277, 282, 283, 284, 206, 210, 211, 212, 91,  77,  153, 92,  279, 280, 285};
// The position in this table is the position in Names::achievements: the first id there is the
// server's 47. A number put in or taken out shifts all rows behind it.
static_assert(std::size(serverNames) == 91);

GooglePlayGameServicesManager::GooglePlayGameServicesManager(Ref<GameService> service, Names names)
    : GameServiceManager(std::move(service), std::move(names.leaderboardPlayerRank)),
      names_(std::move(names.achievements)) {
    service_->achievementsLoaded.add(this, [this](const auto& achievements) { loaded(achievements); });
}

void GooglePlayGameServicesManager::syncAchievements() {
    // Too early: the wish is kept for onSignedIn(). Once signed in, it is cleared and the list is
    // loaded afresh.
    wanted_ = !signInCompleted;
    if (signInCompleted) service_->loadAchievements();
}
void GooglePlayGameServicesManager::onSignedIn() {
    if (wanted_) syncAchievements();
}

void GooglePlayGameServicesManager::loaded(const std::vector<GameService::Achievement>& achievements) {
    Value progress = Value::object();
    loaded_.clear();
    for (const GameService::Achievement& achievement : achievements) {
        const size_t row = size_t(std::ranges::find(names_, achievement.id) - names_.begin());
        // An unknown id gives row == names_.size() and is skipped, as is a name beyond the end of
        // the table.
        if (row >= std::min(names_.size(), std::size(serverNames))) continue;
        const std::string name = std::to_string(serverNames[row]);
        loaded_[name] = achievement;
        // With steps, progress is a fraction: 3 of 10 is sent as 0.3. The cast keeps the division
        // from being one of whole numbers.
        progress.set(
            name, achievement.total > 0 ? double(achievement.steps) / achievement.total : achievement.value);
    }
    compare(progress);
}

bool GooglePlayGameServicesManager::report(Missed& missed) {
    const auto at = loaded_.find(missed.achievement);
    // Not in the last loaded list, so there is no id to report to. The queue puts it back and
    // stops.
    if (at == loaded_.end()) return false;
    const GameService::Achievement& achievement = at->second;
    if (achievement.total > 0) {
        // The service wants the steps to add, not the sum. With 2 of 8 steps taken and a target of
        // 0.75 that is 8 * (0.75 - 0.25) = 4.
        const double steps =
            achievement.total * (missed.target - double(achievement.steps) / achievement.total);
        service_->increment(achievement.id, Value(steps).toInt());
        return true;
    }
    // Without steps there is nothing between locked and unlocked: a target of 0.5 returns false
    // and stays in the queue.
    const bool reached = missed.target == 1;
    core::Console::log((reached ? "Unlocking achievement " : "Achievement not ready to unlock") +
                       missed.achievement + " " + escapeHtml(achievement.id) +
                       (reached ? "" : " " + Value(missed.target).toText()));
    // missed is the queue's current entry, so this must be set before unlock() can be answered. A
    // refused unlock then stops the queue instead of being tried every 5 seconds.
    missed.retry = false;
    if (reached) service_->unlock(achievement.id);
    return reached;
}

}  // namespace tamlings
