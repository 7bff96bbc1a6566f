// What the game has beyond its own server: the device's stores, its game service, its push messages,
// and the reports about errors.
//
// TamlingsMain has one as long as the game runs. Elsewhere: Services::instance()->gameService.
#pragma once
#include "tamlings/services/AppStorePurchaser.h"
#include "tamlings/services/ErrorReports.h"
#include "tamlings/services/GooglePlayGameServicesManager.h"
#include "tamlings/services/PushNotificationManager.h"

namespace tamlings {

// What the device offers. Whoever starts the program fills in what there is.
struct DeviceServices {
    Ref<AppStore> inApp = make<AppStore>(), products = make<AppStore>();
    Ref<GameService> game = make<GameService>();
    GooglePlayGameServicesManager::Names gameNames{};  // on Android
    Ref<PushService> push = make<PushService>();
};

class Services : public Object {
public:
    explicit Services(const DeviceServices& device = {});
    ~Services() override;
    static Services* instance();
    void playing();  // the server has told who has logged in: what is theirs begins

    const Ref<AppStorePurchaser> store;
    const Ref<GameServiceManager> gameService;
    const Ref<PushNotificationManager> push;
    const Ref<ErrorReports> errors = make<ErrorReports>();
};

}  // namespace tamlings
