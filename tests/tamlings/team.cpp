// The team screen with a real server, played with the pointer.
#include "tamlings/events/AppEvents.h"
#include "tamlings/ui/party/UIParty.h"
#include "world.h"

namespace {

using UI = TamlingsUIEvent;

// Gives the team as the server stores it: ids joined by commas, sorted by their "order". A
// negative order means outside the team. The order indexes an array of four, so it must stay below
// 4. Empty places are skipped, so orders 0 and 2 give "a,b".
std::string teamOf(const Value& player) {
    std::string ids[4], all;
    for (const auto& [id, hash, tamling] : player["tamlings"].members())
        if (tamling["order"].toInt() >= 0) ids[tamling["order"].toInt()] = id;
    for (const std::string& id : ids)
        if (!id.empty()) all += (all.empty() ? "" : ",") + id;
    return all;
}
// The same text from the client's data. It has to keep the format of teamOf, because the tests
// compare the two as plain strings.
std::string team() {
    std::string ids;
    for (const auto& member : G::player->tamlingsNew.active())
        ids += (ids.empty() ? "" : ",") + std::to_string(member->playerTamlingID);
    return ids;
}

// A world with the team screen already open. slot() and cell() convert through screen, so after
// the window has been closed, open() must run again, or screen must be set by hand, before either
// is used.
struct InTeam : InWorld {
    Ref<core::PopupWindow> screen;
    explicit InTeam(Sandbox& box, int width = 1136, int height = 640) : InWorld(box, width, height) {
        open();
    }
    void open() {
        stage.emit(UI::LOAD_CHANGE_TEAM_UI, UI());
        run(0.6);  // wait until it is open
        screen = core::PopupWindowManager::top();
        // Dragging has to wait until this text is gone, not just until the window is there.
        REQUIRE(until([this] { return !shows("Capture More Tamlings"); }));
        run(0.3);
    }
    // Places in the window's own coordinates, moved to the stage by toStage, so they hold for
    // every stage size. Slot 2 is at x = 103 + 356 = 459.
    Point slot(int i) { return screen->toStage({103 + 178 * float(i), 240}); }
    // Four cells to a row, counted from 0. The integer division picks the row: cell 5 is column 1
    // of row 1, at 104 + 178 = 282 and 361 + 84 = 445.
    Point cell(int i) { return screen->toStage({104 + 178 * float(i % 4), 361 + 84 * float(i / 4)}); }
};

}  // namespace

TEST_CASE("team: a Tamling from the second page joins, and the saved team stays") {
    Sandbox box;
    InTeam d(box);
    const std::string before = team();
    CHECK(teamOf(box.player()) == before);
    d.shot("team");
    d.click(d.screen->toStage({766, 440}));  // the next page
    d.run(0.3);
    d.click(d.screen->toStage({95, 608}));  // all elements, which are shown already
    CHECK_FALSE(d.shows("Kitanta"));        // still not the first page
    d.shot("team-second-page");
    d.drag(d.cell(0), d.slot(1));
    CHECK(team() == before);  // nothing changes before it is saved
    // The newcomer is in slot 1. Moving slot 0 to slot 2 lets it step up to slot 0, which is why
    // now[0] is compared with the old ids at the end.
    d.drag(d.slot(0), d.slot(2));
    d.run(0.3);
    d.shot("team-changed");
    box.answer("/player_tamling/setorder/", Value().set("success", false).set("msg", "Not now."));
    d.click("Save Order");
    REQUIRE(d.until([&] { return d.shows("Not now."); }));
    d.click("Okay");
    box.behave();
    // A refused save leaves the client's team alone, but the screen keeps the new order: the next
    // "Save Order" succeeds without another drag.
    CHECK(team() == before);
    d.click("Save Order");
    REQUIRE(d.closed());

    const std::string saved = teamOf(box.player());
    CHECK(saved != before);
    CHECK(team() == saved);
    const auto now = G::player->tamlingsNew.active();
    REQUIRE(now.size() == 4);
    CHECK(before.find(std::to_string(now[0]->playerTamlingID)) == before.npos);
}

TEST_CASE("team: the old order can be restored after a change whose answer was lost") {
    Sandbox box;
    InTeam d(box);
    const std::string before = team();
    // The server carries out the request and only its answer is lost, as the changed team on the
    // server shows below. With times = 1 the second save gets through.
    box.misbehave("/player_tamling/setorder/", {.cut = true, .times = 1});
    d.drag(d.slot(0), d.slot(2));
    d.run(0.3);
    d.click("Save Order");
    d.click("Okay");
    d.run(0.6);
    CHECK(teamOf(box.player()) != before);
    d.drag(d.slot(2), d.slot(0));
    d.run(0.3);
    // The screen shows the order from the start again. It must be sent all the same, since the
    // server has already stored the other one.
    d.click("Save Order");
    REQUIRE(d.closed());
    CHECK(teamOf(box.player()) == before);
}

TEST_CASE("team: members leave, the others move up, and unsaved changes are asked about") {
    Sandbox box;
    InTeam d(box, 1024, 600);
    // The window is closed and opened again so that it is built with the flag set.
    d.screen->close();
    REQUIRE(d.closed());
    G::condenseVerticalUI = true;  // two rows instead of three
    d.open();
    const auto before = G::player->tamlingsNew.active();
    // Dropping a member on the list takes it out of the team. The others close the gap, and an
    // empty place offers "Add Tamling".
    d.drag(d.slot(1), d.cell(5));
    d.run(0.3);
    REQUIRE(d.shows("Add Tamling"));
    // A drag in single steps, so that the picture can be taken while it is held over a slot.
    // Letting go at {5, 5}, away from the slots, must change nothing.
    d.stage.pointerMove(d.cell(2));
    d.stage.pointerDown(d.cell(2));
    d.move(d.slot(0));
    d.run(0.3);
    d.shot("team-low");
    d.move({5, 5});
    d.stage.pointerUp({5, 5});
    d.click("Cancel");
    REQUIRE(d.until([&] { return d.shows("Save Changes?"); }));
    d.click("Yes");
    REQUIRE(d.closed());
    const auto now = G::player->tamlingsNew.active();
    // "Yes" has saved the removal of before[1]. The abandoned drag has left no trace.
    CHECK(now == std::vector{before[0], before[2], before[3]});
    CHECK(teamOf(box.player()) == team());

    d.open();
    // Slot 0 is emptied three times because the next member moves up into it each time. Then the
    // team on the screen is empty, which cannot be saved.
    for (int i = 0; i < 3; ++i) d.drag(d.slot(0), d.cell(5));
    d.click("Save Order");
    REQUIRE(
        d.until([&] { return d.shows("You must have at least one Tamling in your party to continue."); }));
    d.click("Okay");
    // With nobody left, "Cancel" closes the screen without a question, and the saved team stays.
    d.click("Cancel");
    REQUIRE(d.closed());
    CHECK(G::player->tamlingsNew.active() == now);
}

TEST_CASE("team: away from home only its order can be changed") {
    Sandbox box;
    InTeam d(box);
    d.screen->close();
    REQUIRE(d.closed());
    // The window is made directly with the flag for changing only the order, not through the event
    // that open() sends, so screen has to be fetched again.
    core::PopupWindowManager::addPopups(make<UIParty>(true));
    d.run(0.6);
    d.screen = core::PopupWindowManager::top();
    REQUIRE(d.until([&] { return !d.shows("Capture More Tamlings"); }));
    const auto before = G::player->tamlingsNew.active();
    d.drag(d.cell(0), d.slot(1));  // nobody can join
    d.drag(d.slot(1), d.cell(5));  // nobody can leave
    d.move(d.cell(2));
    d.run(1);
    CHECK(d.shows("Visit your House to swap your party"));
    d.shot("team-order-only");
    d.drag(d.slot(0), d.slot(2));
    d.click("Save Order");
    REQUIRE(d.closed());
    // A drag moves a member and does not swap two: a,b,c,d becomes b,c,a,d when slot 0 goes to
    // slot 2. The two drags to and from the list have had no effect.
    CHECK(G::player->tamlingsNew.active() == std::vector{before[1], before[2], before[0], before[3]});
    CHECK(teamOf(box.player()) == team());
}

TEST_CASE("team: a page that arrives during a drag is shown after the drop") {
    Sandbox box;
    InTeam d(box);
    const Value latecomer = Value().set("player_tamling_id", 900).set("level", 30).set("order", -1);
    const Value page = Value().set("page", Value::list({latecomer}));
    // The delay is shorter than the 0.5 seconds for which the drag is held below, so the page
    // comes in before the drop.
    box.misbehave("/training/manage_party/0/",
                  {.delay = 0.2, .reply = toJson(Value::list({Value::list({"RESULT", true, page})}))});
    d.click(d.screen->toStage({766, 440}));  // the next page
    d.stage.pointerMove(d.cell(0));
    d.stage.pointerDown(d.cell(0));
    d.move(d.cell(4));
    d.run(0.5);                       // it has arrived by now
    CHECK_FALSE(d.shows("Kitanta"));  // the last one on the first page
    d.stage.pointerUp(d.cell(4));
    d.run(0.3);
    CHECK(d.shows("Kitanta"));  // the new one has taken its place there
}

TEST_CASE("team: nobody can join before the team is known") {
    Sandbox box;
    InWorld d(box);
    // Only the request for the team fails. The pages of the list are still answered, so the screen
    // has creatures to offer but no team to put them in.
    box.misbehave("/training/manage_party/1/0", {.refuse = true});
    const Value creature = Value().set("player_tamling_id", 900).set("name", "Early").set("level", 99);
    const Value page = Value().set("page", Value::list({creature}));
    box.answer("/training/manage_party/0/", Value::list({Value::list({"RESULT", true, page})}));
    d.stage.emit(UI::LOAD_CHANGE_TEAM_UI, UI());
    d.click("Okay");
    d.run(0.6);
    // A filter asks for its own page. The second click goes back to all elements.
    const Rect filters = first<UIPartyFilterPanel>(d.stage)->stageBounds();
    for (const float x : {109.f, 79.f}) {
        // The x values belong to a panel 312 wide and are scaled to its width on the stage: at a
        // width of 624, 109 becomes 218.
        d.click(Point{filters.x + x * filters.w / 312, filters.y + filters.h / 2});
        d.run(0.5);
    }
    CHECK_FALSE(d.shows("Early"));
    d.click("Save Order");
    d.until([&] { return d.shows("You must have at least one Tamling in your party to continue."); });
    d.click("Okay");
    box.behave();
    // behave() has dropped the prepared answers, so "Early" comes from the page received before.
    // It was held back until the team was known.
    d.click("Try Again");
    CHECK(d.until([&] { return d.shows("Early"); }));
}

TEST_CASE("team, book, spin: the player reads about every failure, and can leave") {
    // One screen and its failure: the request that opens it, the path that fails, the button that
    // sends the request (null if opening the screen is enough), and the text the player must see.
    struct Row {
        const Request& screen;
        const char *command, *press, *told;
    };
    const Row rows[] = {{request<UI::LOAD_CHANGE_TEAM_UI>, "/training/manage_party/", nullptr,
                         "An error occurred when attempting to retrieve your Tamling information."},
                        {request<UI::LOAD_LORE_BOOK_UI>, "/book/tamlings", nullptr,
                         "These pages cannot be read right now. Please try again later."},
                        {request<UI::LOAD_DAILY_SPIN_UI>, "/spin/free", "Spin",
                         "Something went wrong. Please try again later."}};
    Sandbox box;
    InWorld d(box);
    // Each screen meets five failures: refused, dropped, broken JSON, valid JSON without a result,
    // and a result that reports failure.
    for (const Row& row : rows)
        for (const sandbox::Mood& mood :
             {sandbox::Mood{.refuse = true}, sandbox::Mood{.drop = true},
              sandbox::Mood{.reply = "{\"nonsense\": ["}, sandbox::Mood{.reply = "[]"},
              sandbox::Mood{.reply = R"([["RESULT",false,{}]])"}}) {
            CAPTURE(row.command);
            CAPTURE(mood.reply);
            box.misbehave(row.command, mood);
            row.screen.raise(d.stage);
            d.run(0.6);
            if (row.press) d.click(row.press);
            CHECK(d.until([&] { return d.shows(row.told); }));
            if (d.shows("Okay")) d.click("Okay");
            d.run(1);
            // Some failures may leave no window behind, so top() can be null. Each round must end
            // with all windows closed, or the next would start on top of the old one.
            if (core::PopupWindow* screen = core::PopupWindowManager::top()) screen->close();
            REQUIRE(d.closed());
        }
}
