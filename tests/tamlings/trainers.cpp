// Friends as trainers, with a real server, played with the pointer.
#include "tamlings/data/PurchasePrices.h"
#include "tamlings/data/Trainers.h"
#include "tamlings/events/AppEvents.h"
#include "world.h"

using UI = TamlingsUIEvent;

TEST_CASE("trainers: a friend is assigned, and removed again") {
    Sandbox box;
    InWorld d(box);
    // Only the first request fails, so "Try Again" can succeed.
    box.misbehave("/trainers/assigned", {.refuse = true, .times = 1});
    d.stage.emit(UI::LOAD_TRAINERS_UI, UI());
    REQUIRE(d.until([&] { return d.shows("Your trainers cannot be reached. Please try again later."); }));
    d.click("Okay");
    d.run(0.6);
    d.shot("trainers-unknown");
    CHECK_FALSE(d.shows("Recruit"));  // "Try Again" would cover one of these buttons
    d.click("Try Again");
    REQUIRE(d.until([&] { return d.shows("Assign"); }));
    d.run(0.6);
    d.shot("trainers");
    // The player may have trainers already, so the later checks count from here.
    const size_t before = G::trainers->assignedTamlings().size();
    d.click("Assign");
    REQUIRE(d.until([&] { return d.shows("Admiral"); }));
    d.run(0.6);
    G::friends->updateFromObject(Value().set("fbid", "900000001620607").set("first_name", "Ossi"));
    CHECK(d.shows("Assign Ossi To:"));  // not every friend is known from the start
    d.shot("trainers-assign");
    d.click("Admiral");
    d.run(0.6);
    d.shot("trainers-stat");

    // A refusal by the server shows the server's own words; the unanswered request further down
    // gives a general text. After both, the choice of the stat is still open, so "Speed" can be
    // clicked again, and nothing has been assigned.
    box.answer("/trainers/assign/", parseJson(R"([["RESULT", false, {"msg": "Not today."}]])").value);
    d.click("Speed");
    REQUIRE(d.until([&] { return d.shows("Not today."); }));
    d.click("Okay");
    CHECK(G::trainers->assignedTamlings().size() == before);
    box.misbehave("/trainers/assign/", {.refuse = true});
    d.click("Speed");
    REQUIRE(d.until([&] { return d.shows("An error occurred"); }));
    d.click("Okay");
    box.behave();

    d.click("Speed");
    REQUIRE(d.until([&] { return d.shows("Assigned"); }));
    d.click("Okay");
    REQUIRE(d.until([&] { return d.shows("+10% Speed"); }));
    d.run(1);
    d.shot("trainers-assigned");
    REQUIRE(G::trainers->assignedTamlings().size() == before + 1);

    // Read just before the removal, so that the difference is the price of the removal alone.
    const int platinum = G::player->balance(Currency::Platinum);
    d.click("Remove");
    d.click("Yes");
    REQUIRE(d.until([&] { return d.shows("Removed"); }));
    d.click("Okay");
    CHECK(G::trainers->assignedTamlings().size() == before);
    CHECK(G::player->balance(Currency::Platinum) == platinum - G::purchasePrices->removeTrainer);

    d.closeAll();
    // This time every request fails, but the trainers loaded earlier are still known. The player
    // gets the message and can still use the list, with no need for "Try Again".
    box.misbehave("/trainers/assigned", {.refuse = true});
    d.stage.emit(UI::LOAD_TRAINERS_UI, UI());
    REQUIRE(d.until([&] { return d.shows("Your trainers cannot be reached. Please try again later."); }));
    d.click("Okay");
    d.run(0.6);
    d.shot("trainers-unreachable");
    CHECK(d.shows("Assign"));
    CHECK_FALSE(d.shows("Try Again"));
}

TEST_CASE("trainers: a page that arrives after its window has closed is in the next one") {
    Sandbox box;
    InWorld d(box);
    d.stage.emit(UI::LOAD_TRAINERS_UI, UI());
    // Opens the window for assigning and turns to its next page. The click waits until no job is
    // pending, so that the requests made on opening are done first. It ends with the window open,
    // and closing that leads back to the trainers, where it can run again.
    const auto turn = [&] {
        REQUIRE(d.until([&] { return d.shows("Assign"); }));
        d.run(0.6);
        d.click("Assign");
        REQUIRE(d.until([&] { return d.shows("Filters:"); }));
        d.run(0.6);
        REQUIRE(d.until([] { return pendingJobs() == 0; }));
        d.click(core::PopupWindowManager::top()->toStage({727, 230}));
    };
    box.misbehave("/training/manage_party/0/1",
                  {.delay = 0.3,
                   .reply = R"([["RESULT",true,{"page":[{"player_tamling_id":777,"name":"Latecomer"}]}]])"});
    turn();
    // The answer takes 0.3 seconds, so the window is gone before it arrives. The wait below lets
    // it come in with nobody there to show it.
    core::PopupWindowManager::top()->close();
    d.run(0.6);
    d.until([] { return pendingJobs() == 0; });
    turn();
    CHECK(d.until([&] { return d.shows("Latecomer"); }, 2));
}
