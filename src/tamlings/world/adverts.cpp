/*
 * Asks the device's service for an advert, puts it in the middle of the stage and lets the waiting
 * script go on when it is shown, fails or breaks. Without a service, with adverts turned off,
 * during another request or for a player who has bought something, the script goes on at once.
 */
#include "tamlings/world/adverts.h"
#include <cmath>
#include "core/console/Console.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"

namespace tamlings {

static void show(const Ref<DisplayObject>& advert) {
    Stage& stage = *app().stage;
    advert->x = std::floor((float(stage.width()) - advert->width()) / 2);
    advert->y = std::floor((float(stage.height()) - advert->height()) / 2);
    stage.add(advert);
}

Wait<> advert() {
    return {[](Object* owner, Fn<void()> go) {
        static bool requesting = false;
        const auto service = AdvertService::ofDevice;
        const bool bought = TamlingsGlobals::player->purchaseCount > 0;
        if (!service || !TamlingsGlobals::useAppNext || requesting || bought) return go();
        requesting = true;
        service->loaded.once(service.get(), [](const Ref<DisplayObject>& advert) {
            requesting = false;
            show(advert);
        });
        service->failed.once(service.get(), [] { requesting = false; });
        // The service outlives each wait, so the old listener is removed first and an error is
        // logged once.
        service->broken.remove(service.get());
        service->broken.add(service.get(), [] { core::Console::logError("Uncaught Error"); });
        service->loaded.once(owner, [go](const Ref<DisplayObject>&) { go(); });
        service->failed.once(owner, go);
        service->broken.once(owner, go);
        service->request();
    }};
}

}  // namespace tamlings
