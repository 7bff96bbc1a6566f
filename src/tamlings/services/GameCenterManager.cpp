#include "tamlings/services/GameCenterManager.h"
#include "core/console/Console.h"

namespace tamlings {

GameCenterManager::GameCenterManager(Ref<GameService> service)
    : GameServiceManager(std::move(service), "player_rank") {
    service_->achievementsLoaded.add(this, [this](const auto& achievements) {
        for (const GameService::Achievement& a : achievements) reported_.set(a.id, a.value);
    });
    service_->achievementsFailed.add(this, [] { core::Console::logError("Failed to load achievements"); });
}
void GameCenterManager::onSignedIn() {
    reported_ = Value::object();
    service_->loadAchievements();
}
void GameCenterManager::syncAchievements() {
    if (!reported_.isNull()) compare(reported_);
}
bool GameCenterManager::report(Missed& missed) {
    service_->report(missed.achievement, missed.target);
    return true;
}

}  // namespace tamlings
