// The game after the login, with the player in the world.
#pragma once
#include "core/engine/Viewport.h"
#include "start.h"
#include "tamlings/events/AppEvents.h"
#include "tamlings/world/TamlingsWorldMain.h"

using namespace core::engine;

struct InWorld : Start {
    TamlingsWorldMain* main = nullptr;
    explicit InWorld(Sandbox& box, int width = 1136, int height = 640, const DeviceServices& offered = {})
        : Start(box, {}, width, height, offered) {
        enter("New Game");
    }
    void enter(std::string_view account) {
        click(account);
        main = nullptr;
        until([this] {
            for (const auto& part : TamlingsMain::instance()->mainLayer->children())
                if (auto* found = dynamic_cast<TamlingsWorldMain*>(part.get())) main = found;
            return main;
        });
        REQUIRE(main);
        REQUIRE(free());
        run(0.1);
        closeAll();  // the greetings
    }
    void closeAll() {  // one by one
        while (core::PopupWindowManager::isOnScreen()) {
            core::PopupWindowManager::forceCloseTopPopup();
            run(0.6);
        }
    }
    bool closed(Line line = Line::current()) {  // waits until nothing is open
        return until([] { return !core::PopupWindowManager::isOnScreen(); }, 20, line);
    }
    // Whether the screen shows the server's balances.
    static bool balancesAgree(Sandbox& box) {
        const Value player = box.player();
        return G::player->balance(Currency::Gold) == player["minor_currency"].toInt() &&
               G::player->balance(Currency::Platinum) == player["valor"].toInt() &&
               G::player->balance(Currency::TamlingGems) == player["tamling_gems"].toInt() &&
               G::player->balance(Currency::Gems) == player["alt_currency"].toInt();
    }
    World& world() { return *main->world; }
    Viewport& view() { return *world().viewport; }
    int zone() { return world().zone() ? world().zone()->mapId : -1; }
    void travel(int id, Line line = Line::current()) {  // to another zone
        stage.emit(TamlingsWorldEvent::ZONE_OUT_TO, {.id = id});
        until([this, id] { return zone() == id; }, 20, line);
    }
    // Waits until the player sees the world and can act.
    bool free(double patience = 20) {
        return until([this] { return world().zone() && !world().held(World::Input) && !covered(); },
                     patience);
    }
    bool covered() {
        const Bitmap& screen = stage.screen();
        int black = 0;
        for (int x = 20; x < screen.width(); x += 97)
            for (int y = 20; y < screen.height(); y += 83) black += screen.pixel(x, y).argb == 0xff000000;
        return black > 10;
    }
    Ref<WorldEntity> thing(std::string_view name) { return world().zone()->getEntityByName(name); }
    // Clicks a thing: the player walks up to it, and uses it.
    void use(const Ref<WorldEntity>& thing) {
        REQUIRE(thing);
        view().objectClicked.emit(thing);
    }
};
