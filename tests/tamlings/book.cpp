// The collection book against a real server.
#include <cmath>
#include <set>
#include "core/ui/interfaceSound.h"
#include "tamlings/events/AppEvents.h"
#include "world.h"

namespace {

// Server answers meant for the book have to be set on box before this is built, because the
// constructor already sends the event that loads it.
struct InBook : InWorld {
    explicit InBook(Sandbox& box, int width = 1136, int height = 640) : InWorld(box, width, height) {
        stage.emit(TamlingsUIEvent::LOAD_LORE_BOOK_UI, {});
        run(0.6);  // wait until it is open
    }
};

}  // namespace

TEST_CASE("book: the arrows skip species that the player has not seen") {
    Sandbox box;
    InBook d(box);
    // A set, because a player can own several creatures of one species and the place shown below
    // counts species.
    std::set<int> kinds;
    for (const auto& [id, hash, tamling] : box.player()["tamlings"].members())
        kinds.insert(tamling["tamling_id"].toInt());
    const int seen = int(kinds.size());
    REQUIRE(d.shows("Cinderam"));  // while the book still slides in
    d.run(0.5);
    d.shot("book");
    d.click("Cinderam");
    REQUIRE(d.until([&] { return d.shows("Fire Tamling"); }));
    d.run(0.5);
    d.shot("book-species");
    const auto place = [&](int n) { return std::to_string(n) + " / " + std::to_string(seen); };
    // Cinderam is the second species, so the first click leads to 3. With 5 seen, the clicks give
    // 3, 4, 5 and then, for n = 6, wrap to 1.
    for (int n = 3; n <= seen + 1; ++n) {
        d.click(Point{926, 544});
        INFO(n);
        CHECK(d.shows(place(n > seen ? 1 : n)));
    }
    // From 1 the other arrow wraps backwards to the last species.
    d.click(Point{620, 544});
    CHECK(d.shows(place(seen)));
    int heard = 0;
    core::interfaceSoundPlayer = [&](const std::string&, int) { ++heard; };
    d.click("Tamlipedia");  // open already, but leads back
    // The lambda holds a reference to the local heard, so the global player must be cleared before
    // this test ends.
    core::interfaceSoundPlayer = nullptr;
    CHECK(heard == 2);
    CHECK(d.shows("Cinderam"));
    d.click("Lightning");
    CHECK_FALSE(d.shows("Cinderam"));
}

TEST_CASE("book: pages that failed to load are loaded again") {
    Sandbox box;
    box.answer("/book/",
               Value::list({Value::list({"RESULT", false, Value().set("msg", "The ink is wet.")})}));
    InBook d(box, 1024, 600);
    REQUIRE(d.until([&] { return d.shows("The ink is wet."); }));
    d.shot("book-unreadable");
    d.click("Okay");
    REQUIRE(d.shows("Try Again"));
    CHECK(std::round(d.middle(*d.find("Try Again")).x) == 512);  // although the book still slid in
    d.click("Feats");
    REQUIRE(d.until([&] { return d.shows("The ink is wet."); }));
    d.click("Okay");
    d.run(0.6);
    d.shot("book-try-again");
    // The server answers properly from here. Completed then loads with its click, while In
    // Progress keeps its failure until Try Again.
    box.behave();
    d.click("Completed");
    REQUIRE(d.until([&] { return d.shows("Collector"); }));
    d.click("Feats");  // open already
    CHECK(d.shows("Collector"));
    d.click("In Progress");
    d.click("Try Again");
    REQUIRE(d.until([&] { return d.shows("They Grow Up So Fast"); }));
    d.run(0.5);
    d.shot("book-feats");
    d.click("Completed");
    d.click(Point{475, 525});  // the next page
    CHECK_FALSE(d.shows("Early Bird"));
    // Leaving a list and coming back starts it at its first page again.
    for (const char* list : {"In Progress", "Completed"}) d.click(list);
    CHECK(d.shows("Early Bird"));  // on the first page
    d.click("Tamlipedia");
    CHECK(d.until([&] { return d.shows("Cinderam"); }));
}

TEST_CASE("book: changing pages while it loads does not list species twice") {
    Sandbox box;
    box.misbehave("/book/tamlings", {.delay = 0.3});
    InBook d(box);
    for (const char* tab : {"Feats", "Tamlipedia", "Tamlipedia"}) d.click(tab);
    d.until([] { return pendingJobs() == 0; });
    d.run(0.5);
    box.behave();
    // The answer is a list of commands in the form RESULT, success, data; at(0).at(2) takes the
    // data of the first.
    const Value kinds = box.ask("/book/tamlings?PHPSESSID=" + G::phpSessionID).at(0).at(2)["tamlings"];
    int seen = 0;
    for (const Value& kind : kinds.items()) seen += kind["seen"].toBool();
    // A species listed twice would push these totals above the server's own.
    CHECK(d.shows(std::to_string(seen) + " of " + std::to_string(kinds.size()) + " found"));
}
