#include "tamlings/events/AppEvents.h"
#include "tamlings/ui/Purchaser.h"
#include "tamlings/ui/creatures/UIPlayerAvatarPreview.h"
#include "world.h"

TEST_CASE("hud: friends stand in a row, and their cards lead to them and back") {
    Sandbox box;
    InWorld d(box);
    auto& bar = *dynamic_cast<Container*>(d.find("neighbours"));
    const auto card = [&](int i) { return bar.toStage({108 + 83 * float(i) + 43, 65}); };
    const auto open = [&](int i, const char* says) {
        d.move({568, 300});
        d.run(0.6);
        d.move(card(i));
        d.run(1);
        CHECK(d.shows(says));
    };
    d.run(1);
    d.shot("neighbours");

    const TamlingsFriends::List people = G::friends->sorted();
    int self = -1, neighbour = -1;
    for (int i = 0; i < std::min(6, int(people.size())); ++i) {
        if (people[size_t(i)]->isPlayer)
            self = i;
        else if (neighbour < 0 && people[size_t(i)]->neighbor == TamlingsFriend::Neighbor::Yes)
            neighbour = i;
    }
    REQUIRE(neighbour >= 0);
    if (self >= 0) {
        open(self, "Customize");
        d.shot("neighbour-self");
    }
    if (people.size() < 6) {
        d.move(card(5));  // an empty place has no card
        d.run(1);
        CHECK(!d.shows("Customize"));
    }
    open(neighbour, "Visit House");
    d.shot("neighbour-card");
    const auto* const figure = first<UIPlayerAvatarPreview>(d.stage);
    REQUIRE(figure);
    const Rect seen = figure->stageBounds();
    CHECK(d.stage.under({seen.x + 10, seen.y + 100}) == &d.view());  // what it covers can be pressed
    d.click("Visit House");
    REQUIRE(d.until([&] { return d.world().host && d.free(); }));
    d.run(1);
    CHECK(d.shows(d.world().host->firstName + "'s House"));
    CHECK(d.shows("1/1"));
    d.shot("visiting");
    // The server has other balances, and may send them at any moment.
    CHECK(d.until([&] {
        G::friends->updateFromObject(Value()
                                         .set("pid", d.world().host->pid)
                                         .set("fbid", d.world().host->fbid)
                                         .set("can_visit", false));
        return d.shows("0/1");
    }));
    d.click("Go Back");
    d.run(0.6);
    CHECK(!d.shows("Go Back"));  // while the house is still there
    REQUIRE(d.until([&] { return !d.world().host && d.free(); }));
    d.run(1);
    CHECK(!d.shows("Go Back"));
}

TEST_CASE("hud: the web page around the game tells who is a neighbour now") {
    Sandbox box;
    Purchaser::page = [](std::string_view, auto&) {};
    InWorld d(box);
    using Neighbor = TamlingsFriend::Neighbor;
    const Ref<TamlingsFriend> maren = G::friends->friendByPID(201);
    REQUIRE(maren);
    Purchaser::called("neighborRemoved", json("[201]"));
    CHECK(maren->neighbor == Neighbor::No);
    Purchaser::called("neighborAdded", json("[201]"));
    CHECK(d.until([&] { return maren->neighbor == Neighbor::Yes; }));
    Purchaser::page = nullptr;
}

TEST_CASE("hud: friends keep their places while a card is open") {
    Sandbox box;
    InWorld d(box);
    auto& bar = *dynamic_cast<Container*>(d.find("neighbours"));
    const Ref<TamlingsFriend> person = G::friends->sorted()[4];
    REQUIRE(!person->isPlayer);
    int visited = 0;
    d.stage.on(TamlingsWorldEvent::VISIT_NEIGHBOR, d.app.get(), [&](TamlingsWorldEvent& event) {
        visited = event.pid;
        event.stopped = true;
    });
    d.move(bar.toStage({108 + 83 * 4 + 43, 65}));
    d.run(1);
    const Point visit = Driver::middle(*d.find("Visit House"));
    d.move(visit);
    G::friends->updateFromObject(Value().set("pid", person->pid).set("level", 99));  // goes to the front
    d.run(0.1);
    d.click(visit);
    CHECK(visited == person->pid);
    d.move({568, 300});
    d.run(1);
    d.move(bar.toStage({108 + 43, 65}));
    d.run(1);
    d.click("Visit House");
    CHECK(visited == person->pid);

    d.move({568, 300});
    d.run(1);
    d.move(bar.toStage({108 + 43, 65}));
    d.run(1);
    REQUIRE(d.shows("Visit House"));
    G::friends->updateFromObject(Value().set("pid", person->pid).set("neighbor", false));
    d.run(0.1);
    CHECK_FALSE(d.shows("Visit House"));                     // a neighbour no longer
    CHECK(d.until([&] { return d.shows("Visit House"); }));  // who stands there now
    d.move(Driver::middle(*d.find("Visit House")) - Point{23, 94});
    CHECK(d.until([&] { return d.shows(G::friends->sorted()[0]->tamlings().at(0).evolutionName); }));
}

TEST_CASE("hud: strangers can be invited, and arrows and wheel scroll the row") {
    Sandbox box;
    for (const auto& [width, height] : {std::pair{1024, 600}, {1280, 720}, {1920, 1080}}) {
        InWorld d(box, width, height);
        CAPTURE(width);
        auto& bar = *dynamic_cast<Container*>(d.find("neighbours"));
        const int more = int(G::friends->sorted().size()) - 6;
        REQUIRE(more > 0);
        for (int i = 0; i < more + 2; ++i) {  // it stops at the last one
            if (i % 2)
                d.stage.pointerWheel(bar.toStage({400, 65}), -1);
            else
                d.click(bar.toStage({630, 63}));
            d.run(0.1);
        }
        d.run(7);  // wait for the quests' arrows to vanish
        d.move(bar.toStage({108 + 83 * 4 + 43, 65}));
        d.run(1);
        CHECK(d.shows("has not answered your invitation yet."));
        d.move(bar.toStage({108 + 83 * 4 + 43, 15}));  // rests on its way into the card
        d.run(1);
        CHECK(d.shows("has not answered your invitation yet."));
        d.move(bar.toStage({108 + 83 * 5 + 43, 65}));
        d.run(1);
        d.shot("hud-" + std::to_string(width));
        int invited = 0;
        Purchaser::inviteFriends = [&] { ++invited; };
        d.click("Add as Teammate");
        Purchaser::inviteFriends = nullptr;
        CHECK(invited == 1);
    }
}
