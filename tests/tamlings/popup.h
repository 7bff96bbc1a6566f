// The game with its screens and a server, for tests that click.
#pragma once
#include "core/data/GameGlobals.h"
#include "core/display/StageProxy.h"
#include "core/remote/WebCommandManager.h"
#include "core/ui/popups/PopupWindowManager.h"
#include "driver.h"
#include "game.h"
#include "sandbox.h"
#include "tamlings/main/channel.h"

// Sets up the screens and the popup manager on Driver's stage first, then logs in with the session
// that box.enter() returns, and opens the channel with the app last.
struct Play : Driver {
    G globals;
    Sandbox box;
    explicit Play(int width = 1136, int height = 640) : Driver(width, height) {
        core::StageProxy::init(stage);
        core::PopupWindowManager::init(stage);
        core::GameGlobals::cdnURL = box.url;
        core::WebCommandManager::init(box.url, {"PHPSESSID=" + box.enter()});
        openChannel(app.get());
    }
    ~Play() { carryCommands(nullptr); }
    static core::PopupWindow* top() { return core::PopupWindowManager::top(); }
    static bool ready() { return top() && top()->stage() && top()->pointerChildren; }  // takes clicks
    // Adding a popup does not make it clickable at once, so this waits until this very popup is on
    // top and ready() holds.
    void open(const Ref<core::PopupWindow>& popup) {
        core::PopupWindowManager::addPopups(popup);
        until([&] { return top() == popup.get() && ready(); });
    }
    void closed() {
        until([] { return !core::PopupWindowManager::isOnScreen(); });
    }
};
