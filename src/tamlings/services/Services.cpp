/*
 * Builds the services from what the device offers and connects the purchase window to them through
 * the static hooks of Purchaser. The constructor sets the hooks and the destructor takes them
 * back. playing() then starts what depends on the player, in stages that follow the tutorial.
 */
#include "tamlings/services/Services.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/services/GameCenterManager.h"
#include "tamlings/ui/Purchaser.h"

namespace tamlings {

using G = TamlingsGlobals;

static Weak<Services> running;
Services* Services::instance() { return running.get(); }

static Ref<GameServiceManager> gameServiceOf(const DeviceServices& device) {
    // The achievement names are needed on Android alone; elsewhere gameNames is left unread.
    if (platform::device().android())
        return make<GooglePlayGameServicesManager>(device.game, device.gameNames);
    return make<GameCenterManager>(device.game);
}

Services::Services(const DeviceServices& device)
    : store(make<AppStorePurchaser>(device.inApp, device.products)),
      gameService(gameServiceOf(device)),
      push(make<PushNotificationManager>(device.push)) {
    running = this;
    // The hooks capture this and are static, so they would outlive the object if the destructor
    // did not clear them.
    Purchaser::store = {.buy =
                            [this](const std::string& product, Object* owner, Fn<void()> onComplete) {
                                store->makePurchase(product, 1, owner, std::move(onComplete));
                            },
                        .restore = [this] { store->restorePurchases(); }};
    Purchaser::inviteFriends = [this] { gameService->show(GameService::FriendRequests); };
}
Services::~Services() {
    Purchaser::store = {};
    Purchaser::inviteFriends = nullptr;
}

void Services::playing() {
    // Earlier purchases and achievements do not wait for the tutorial. Friends do, and push
    // registration also waits until the avatar is set and no mini tutorial is due. G::player must
    // be set once completedTutorial is true.
    store->creditEarlier();
    gameService->syncAchievements();
    if (G::completedTutorial) {
        gameService->coordinateFriendLoading();
        if (G::player->avatarSet && !G::player->runMiniTutorial) push->initPushService();
    }
}

}  // namespace tamlings
