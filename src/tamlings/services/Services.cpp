#include "tamlings/services/Services.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/services/AchievementManager.h"
#include "tamlings/services/GameCenterManager.h"
#include "tamlings/services/RankUpManager.h"
#include "tamlings/services/WeeklyRewardManager.h"

namespace tamlings {

using G = TamlingsGlobals;

static Weak<Services> running;
Services* Services::instance() { return running.get(); }

static Ref<GameServiceManager> gameServiceOf(const DeviceServices& device) {
    if (platform::device().android())
        return make<GooglePlayGameServicesManager>(device.game, device.gameNames);
    return make<GameCenterManager>(device.game);
}

Services::Services(const DeviceServices& device)
    : store(make<AppStorePurchaser>(device.inApp, device.products)),
      gameService(gameServiceOf(device)),
      push(make<PushNotificationManager>(device.push)),
      devtools(make<DevtoolsManager>()) {
    running = this;
    AchievementManager::init(this);
    RankUpManager::init(this);
    WeeklyRewardManager::init(this);
    devtools->initDevFeatures();
}

void Services::playing() {
    store->creditEarlier();
    gameService->syncAchievements();
    if (G::completedTutorial) {
        gameService->coordinateFriendLoading();
        if (G::player->avatarSet && !G::player->runMiniTutorial) push->initPushService();
    }
    devtools->initDevFeatures();
}

}  // namespace tamlings
