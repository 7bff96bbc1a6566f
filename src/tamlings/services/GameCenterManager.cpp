#include "tamlings/services/GameCenterManager.h"

namespace tamlings {

GameCenterManager::GameCenterManager(Ref<GameService> service)
    : GameServiceManager(std::move(service), "player_rank") {
    service_->achievementsLoaded.add(this, [this](const auto& achievements) {
        for (const GameService::Achievement& a : achievements) reported_.set(a.id, a.value);
    });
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
