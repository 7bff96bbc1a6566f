// The whole game with its own server, after its start: the account chooser is open.
#pragma once
#include "core/ui/popups/PopupWindowManager.h"
#include "driver.h"
#include "sandbox.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/main/TamlingsMain.h"
#include "tamlings/data/LocalAccountManager.h"
#include "tamlings/services/PlayMoneyStore.h"
#include "test.h"

using namespace tamlings;
using G = TamlingsGlobals;

// A device whose store takes play money.
inline DeviceServices playMoney() {
    DeviceServices offered;
    offered.inApp = make<PlayMoneyStore>();
    return offered;
}

struct Start : Driver {
    explicit Start(Sandbox& box, Value parameters = {}, int width = 1136, int height = 640,
                   const DeviceServices& offered = {})
        : Driver(width, height) {
        parameters.set("base_url", box.url).set("cdn_url", box.url);
        stage.add(make<TamlingsMain>(parameters, offered));
    }
    bool playing() {
        return until([&] { return shows("world"); });
    }
};
