#include "tamlings/events/AppEvents.h"
#include "tamlings/ui/world/UIWorldNeighbors.h"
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
        d.move(card(5));  // nobody: no card
        d.run(1);
        CHECK(!d.shows("Customize"));
    }
    open(neighbour, "Visit House");
    d.shot("neighbour-card");
    d.click("Visit House");
    REQUIRE(d.until([&] { return d.world().host && d.free(); }));
    d.run(1);
    CHECK(d.shows(d.world().host->firstName + "'s House"));
    CHECK(d.shows("1/1"));
    d.shot("visiting");
    G::friends->updateFromObject(
        Value().set("pid", d.world().host->pid).set("fbid", d.world().host->fbid).set("can_visit", false));
    d.run(0.1);
    CHECK(d.shows("0/1"));
    d.click("Go Back");
    REQUIRE(d.until([&] { return !d.world().host && d.free(); }));
    d.run(1);
    CHECK(!d.shows("Go Back"));
}
