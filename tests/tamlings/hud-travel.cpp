/*
 * Plays three ways of getting about or being informed in the world: the travel agency, the news
 * popup and the warp list. Server messages are injected through one helper, and the results are
 * read from what the screen shows, from events, or from the zone the player ends up in. Unlocks
 * and talents are changed directly in G::player, so the tests also show that open controls notice
 * such changes without a message.
 */
#include "core/remote/WebCommandManager.h"
#include "tamlings/events/AppEvents.h"
#include "tamlings/ui/world/UITravelAgency.h"
#include "tamlings/ui/world/UIWorldNews.h"
#include "world.h"

// Takes a single message; the brackets make it the list that processMessages expects.
static void tell(const char* message) {
    core::WebCommandManager::processMessages(parseJson("[" + std::string(message) + "]").value);
}

TEST_CASE("hud: the travel agency sells locked zones, and takes the player there") {
    Sandbox box;
    InWorld d(box);
    d.stage.emit(TamlingsUIEvent::LOAD_TRAVEL_AGENCY_UI, TamlingsUIEvent());
    REQUIRE(d.until([&] { return d.shows("Travel There"); }));

    tell(R"(["AGENCY_ZONES", true, {"zones": [], "unlocks": ["zone.2"]}])");
    d.run(0.1);
    CHECK(d.shows("There is nowhere to go today."));
    CHECK(!d.shows("Travel There"));

    // Only zone 2 is unlocked, so the agency must offer a purchase until it has been moved along
    // to that zone.
    tell(R"(["AGENCY_ZONES", true, {"zones": [2, 44, 3], "unlocks": ["zone.2"]}])");  // order: 3, 44, 2
    d.run(0.1);
    CHECK(d.shows("Purchase for $ 2.99"));
    d.run(1);
    d.shot("agency-locked");
    const Point on{float(d.stage.width()) / 2 + 300, 345};
    d.click(on);
    d.run(0.2);
    d.shot("agency-sliding");
    d.run(1);
    d.stage.pointerWheel({float(d.stage.width()) / 2, 300}, -1);
    d.run(1);
    CHECK(d.shows("Travel There"));
    // Without its unlock the zone in view is for sale again, and no new AGENCY_ZONES message is
    // needed for that.
    G::player->unlocks.clear();
    d.run(0.1);
    CHECK(d.shows("Purchase for $ 2.99"));
    G::player->unlock("zone.2");  // a purchase has arrived meanwhile
    d.run(0.1);
    d.click({float(d.stage.width()) / 2, 300});
    d.run(1);
    d.shot("agency-back");
    d.click("Travel There");
    CHECK(d.until([&] { return d.zone() == 2; }));
}

TEST_CASE("hud: news is shown once, and its button works") {
    Sandbox box;
    InWorld d(box);
    CHECK(d.shows("news"));  // the button at the left edge
    TamlianNewsItem news;
    news.update(parseJson(R"({"timestamp": 1735862400, "title": "The Crowd Is Waiting",
        "content": "This week in the arena: fifteen wins bring ten Tamling Gems. Losing costs nothing, and there are sandwiches.",
        "image": "/game/assets/news/arena.jpg", "button": "To the arena", "js": "flash_battlearena"})")
                    .value);
    int opened = 0;
    d.stage.on(TamlingsUIEvent::LOAD_BATTLE_ARENA_UI, &d.stage, [&] { ++opened; });
    // Asks the sandbox anew at each call, so the wait below ends only when the server's record of
    // read news has grown.
    const auto read = [&] { return box.player()["news_read"].items().size(); };
    const size_t before = read();  // other news
    core::PopupWindowManager::addPopups(make<UIWorldNewsPopup>(news));
    REQUIRE(d.until([&] { return d.shows("To the arena"); }));
    CHECK(d.until([&] { return read() > before; }));
    d.run(1);
    d.shot("news");
    d.click("To the arena");
    CHECK(opened == 1);
}

TEST_CASE("hud: a player who has learned to warp chooses from a list") {
    Sandbox box;
    InWorld d(box);
    CHECK(!d.shows("W"));
    G::player->knownTalents.push_back("teleport");
    // The keys are zones and the values their names, so choosing Beta must lead to zone 2.
    tell(R"(["TELEPORT", true, {"12": "Zeta", "3": "alpha", "2": "Beta"}])");
    d.run(0.2);
    d.click("warp");
    d.run(0.5);
    d.shot("warp");
    REQUIRE(d.shows("alpha"));
    // Names run down a column before the next one starts: alpha and Beta share a left edge, Zeta
    // is further right. If capitals came first, alpha would be behind Zeta and the check below
    // would fail.
    CHECK(d.find("Beta")->stageBounds().x < d.find("Zeta")->stageBounds().x);
    CHECK(d.find("Beta")->stageBounds().x == d.find("alpha")->stageBounds().x);
    // Kept while the list is open, since the pointer must return to a place just above Beta after
    // it has closed and opened again.
    const Rect beta = d.find("Beta")->stageBounds();
    d.move({400, 400});
    d.run(0.2);
    CHECK(!d.shows("alpha"));
    d.click("warp");
    d.move({beta.x + 40, beta.y - 12});
    d.run(0.2);
    CHECK(d.shows("alpha"));
    d.click("Beta");
    CHECK(d.until([&] { return d.zone() == 2; }));
    CHECK(!d.shows("alpha"));
}
