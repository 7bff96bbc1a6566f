/*
 * Keeps the service's achievements as one object of id and value, and hands it to the base class
 * for comparison with the server. Signing in empties the object and asks for the list, the list
 * fills it, and syncAchievements() sends what it holds by then. What the server finds missing
 * comes back through the base class's queue to report().
 */
#include "tamlings/services/GameCenterManager.h"
#include "core/console/Console.h"
#include "platform/text/markup.h"

namespace tamlings {
using core::Console;

GameCenterManager::GameCenterManager(Ref<GameService> service)
    : GameServiceManager(std::move(service), "player_rank") {
    service_->signInFailed.add(this, [] { Console::logError("GC NOT Authenticated!"); });
    service_->playerChanged.add(this, [] { Console::log("GC Auth changed!"); });
    service_->achievementsLoaded.add(this, [this](const auto& achievements) {
        Console::log("Loaded " + std::to_string(achievements.size()) + " reported achievements");
        for (const GameService::Achievement& a : achievements) reported_.set(a.id, a.value);
    });
    service_->achievementsFailed.add(this, [] { Console::logError("Failed to load achievements"); });
}
void GameCenterManager::onSignedIn() {
    const GameService::Player player = service_->player();
    Console::log("GC Local player alias: " + escapeHtml(player.alias) + " and id: " + escapeHtml(player.id));
    // An empty object, not null: from here on syncAchievements() compares, even if the player has
    // no achievements or loading them fails. It must come before the load, or it could wipe the
    // answer.
    reported_ = Value::object();
    service_->loadAchievements();
}
void GameCenterManager::syncAchievements() {
    if (!reported_.isNull()) compare(reported_);
}
bool GameCenterManager::report(Missed& missed) {
    // The target goes out as it is, not as a difference. True makes the queue wait for the
    // service's answer.
    service_->report(missed.achievement, missed.target);
    return true;
}

}  // namespace tamlings
