// The daily spin and the gifts for returning players, with a real server.
#include "tamlings/events/AppEvents.h"
#include "tamlings/ui/ConversationManager.h"
#include "tamlings/ui/screens/ElementsCarousel.h"
#include "world.h"

namespace {

// Opens one screen by its event and waits for it. The tests then click through it themselves, as
// they often need to look at it while something is still moving.
struct InScreen : InWorld {
    using InWorld::InWorld;
    void open(const TamlingsUIEvent::Type& screen) {
        stage.emit(screen, TamlingsUIEvent());
        REQUIRE(until([] { return core::PopupWindowManager::isOnScreen(); }));
        run(0.6);  // wait until it is open
    }
    // Closes the screen, and reads the news of quests that it has completed.
    void readNews() {
        REQUIRE(until([this] { return shows("Quest Completed"); }));
        shot("spin-news");
        // One visit can complete several quests, whose messages come one after another. The pause
        // lets the next one appear before the loop decides that it was the last.
        while (shows("Quest Completed")) {
            click("Okay");
            run(1);
        }
        REQUIRE(closed());
    }
};

}  // namespace

TEST_CASE("spin: the light stops at the server's prize, which is credited once") {
    Sandbox box;
    InScreen d(box);
    d.open(TamlingsUIEvent::LOAD_DAILY_SPIN_UI);
    d.run(0.5);
    d.shot("spin");
    // Puts three currencies into one tuple, so that a single comparison notices a change in any of
    // them.
    const auto balances = [] {
        const TamlingsPlayer& player = *G::player;
        return std::tuple(player.balance(Currency::Gold), player.balance(Currency::Platinum),
                          player.balance(Currency::TamlingGems));
    };
    const auto before = balances();
    box.misbehave("/spin/free", {.delay = 1});
    d.click("Spin");
    // After 0.8 seconds the answer, which takes one second, is still missing. After 2 seconds it
    // has come, but the light is still on its way.
    d.run(0.8);
    CHECK_FALSE(first<ElementsCarousel>(d.stage));  // the light itself is the sign of waiting
    d.run(1.2);
    CHECK(balances() == before);  // the balances must not reveal the prize
    d.shot("spin-hops");
    REQUIRE(d.until([&] { return d.shows("Congratulations!"); }));
    d.run(1);
    d.shot("spin-prize");
    for (int i = 0; i < 3; ++i) {
        d.click("Spin Again! 5");
        // The old message has to vanish first. Otherwise the next wait would be satisfied by the
        // prize of the previous spin.
        REQUIRE(d.until([&] { return !d.shows("Congratulations!"); }));
        REQUIRE(d.until([&] { return d.shows("Congratulations!"); }));
        d.run(0.5);
    }
    d.click("I'm Done");
    d.readNews();
    CHECK(d.balancesAgree(box));

    // The free spin was used above, so the server now declines and the screen closes after the
    // message.
    d.open(TamlingsUIEvent::LOAD_DAILY_SPIN_UI);
    d.click("Spin");
    REQUIRE(d.until([&] { return d.shows("One spin a day is free. Come back tomorrow!"); }));
    d.click("Okay");
    CHECK(d.closed());

    // A made-up answer in which the server only names a place on the wheel. The game has to find
    // the prize that belongs to it.
    box.misbehave("/spin/free", {.reply = R"([["SPIN",true,{"index":5}]])"});
    d.open(TamlingsUIEvent::LOAD_DAILY_SPIN_UI);
    d.click("Spin");
    CHECK(d.until([&] { return d.shows("Your prize: Cake!"); }));
}

TEST_CASE("spin: the price is refunded if no answer comes") {
    Sandbox box;
    InScreen d(box, 960, 540);
    core::StageProxy::resize(960, 540);  // the lowest phone
    d.open(TamlingsUIEvent::LOAD_DAILY_SPIN_UI);
    // The popup has to fit into a stage that is only 540 high, or its lower buttons could not be
    // reached.
    CHECK(core::PopupWindowManager::top()->stageBounds().bottom() <= 540);
    d.click("Spin");
    REQUIRE(d.until([&] { return d.shows("Congratulations!"); }));
    d.run(0.5);
    // Taken after the free spin, so that only the paid one can make a difference. When the server
    // refuses that one, the price of 5 must be back.
    const int before = G::player->balance(Currency::Platinum);
    box.misbehave("/spin/paid", {.refuse = true});
    d.click("Spin Again! 5");
    REQUIRE(d.until([&] { return d.shows("Something went wrong. Please try again later."); }));
    CHECK(G::player->balance(Currency::Platinum) == before);
    d.click("Okay");
    d.readNews();
    CHECK(d.balancesAgree(box));
}

TEST_CASE("gifts: a returning player is shown what came meanwhile") {
    Sandbox box;
    InScreen d(box);
    box.set(Value().set("away", 8).set("virtue", 0));
    d.open(TamlingsUIEvent::LOAD_ACCEPT_GIFTS_UI);
    REQUIRE(d.shows("Welcome Back"));
    d.run(0.5);
    d.shot("gifts");
    d.click("Open");
    // The number of gifts is up to the server, so they are accepted until no button is left.
    while (d.shows("Accept")) {
        d.click("Accept");
        d.run(0.3);
    }
    d.shot("gifts-accepted");
    // The point is given in the popup's own coordinates and converted, so it holds wherever the
    // popup lies on the stage.
    d.click(core::PopupWindowManager::top()->toStage({448, 51}));  // the cross
    REQUIRE(d.closed());
    // The game's balance may reach the server's a little later, so this is awaited before all
    // balances are compared.
    REQUIRE(d.until([&] { return G::player->balance(Currency::Virtue) == box.player()["virtue"].toInt(); }));
    CHECK(d.balancesAgree(box));
}

TEST_CASE("gifts: requests from a social network are shown at the start") {
    for (const auto& [players, delay] : {std::pair{"advanced", 0.}, {"advanced", 0.2}, {"ashore", 0.2}}) {
        CAPTURE(delay);
        Sandbox box({std::string("--players=") + players});
        // The slash within the parameter has to be sent as %2F, as it would otherwise divide the
        // path; the comma stays. With any other spelling this answer would not be used.
        box.misbehave("/player_flash/requests/7,8%2F9",
                      {.delay = delay, .reply = R"([["RESULT", true, {"channel_counts":
                                                 [{"channel": "neighbor", "count": 2}]}]])"});
        Start d(box, Value().set("request_ids_csv", "7,8/9").set("signed_request", "a&b"));
        d.click("New Game");
        // For this player the round ends once the conversation has begun, without waiting for the
        // requests.
        if (players == std::string("ashore")) {  // a scene begins, which they would interrupt
            d.until([] { return ConversationManager::currentNPC() != nullptr; });
            continue;
        }
        REQUIRE(d.until([&] { return d.shows("Teammate Requests"); }));
        d.run(0.6);
        d.shot("gifts-requests");
        core::PopupWindowManager::forceCloseTopPopup();
        CHECK(d.until([&] { return d.shows("Daily Spin"); }));  // had come already, and goes on
    }
}
