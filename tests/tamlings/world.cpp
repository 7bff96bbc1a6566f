/*
 * Plays the game against a sandboxed server and checks that the player sees the right thing and
 * can go on, whatever the server answers. Most cases build a Sandbox first and then an InWorld or
 * Start on top of it, because the game needs its server from the first moment. They then click or
 * emit events, and let time pass with run (a fixed span) or until (a condition). Server trouble is
 * set with misbehave before the step whose request it shall hit, and behave ends it. The player,
 * the popups, the conversation and the music are global state, so a case must close or wait out
 * what it opened before its next step counts on a free world.
 */
#include "world.h"
#include <algorithm>
#include <deque>
#include <set>
#include "core/managers/AssetRetriever.h"
#include "core/remote/WebCommandManager.h"
#include "core/sound/SoundManager.h"
#include "platform/data/json.h"
#include "tamlings/battle/BattleMain.h"
#include "tamlings/events/AppEvents.h"
#include "tamlings/remote/paths.h"
#include "tamlings/ui/ConversationManager.h"
#include "tamlings/ui/ask.h"
#include "tamlings/world/LootDropEntity.h"
#include "tamlings/world/adverts.h"

TEST_CASE("world: the player walks towards the pointer, and stops for a popup") {
    Sandbox box;
    InWorld d(box);
    d.shot("world");
    AvatarEntity& player = *d.world().avatar;
    const Cell start = player.cell();
    CHECK(player.sheet());
    Point at{568, 320};
    // Looks for a goal that is neither blocked nor covered by something clickable. Each candidate
    // that fits replaces the one before, so the last fitting one wins; if none fits, the point set
    // above stays.
    for (Cell c :
         {Cell{start.x + 4, start.y + 3}, Cell{start.x - 4, start.y + 5}, Cell{start.x + 3, start.y - 4}})
        if (!d.world().zone()->pathfinder.getBlocked(c) &&
            !d.view().entityAt(d.view().worldToStage(middle(c))))
            at = d.view().worldToStage(middle(c));
    // The goal is read back from the stage point and not taken from the candidate, so it is also
    // right for the fallback point. It must differ from the start, or the wait below would be over
    // before a step was taken.
    const Cell goal = d.view().stageToTile(at);
    REQUIRE(!(goal == start));
    d.click(at);
    // Both conditions are needed: the player enters the cell before reaching its middle, and the
    // next check compares with the middle.
    d.until([&] { return player.cell() == goal && !player.walking(); });
    CHECK(player.place().x == middle(goal).x);

    // While the button is held, the player follows the pointer.
    Point ground{300, 420};
    while (d.view().entityAt(ground)) ground.x += 20;
    // The loop above has moved the point to the right in steps of 20 until no entity lies under
    // it, so the press hits bare ground and means walking, not using something.
    d.stage.pointerMove(ground);
    d.stage.pointerDown(ground);
    d.run(0.5);
    CHECK(player.walking());
    notice("Hello");
    d.run(0.1);
    CHECK_FALSE(player.walking());
    // The button is still down and the pointer has not moved, so it is the popup alone that keeps
    // the player standing. A second later the place must be unchanged.
    const Point here = player.place();
    d.run(1);
    CHECK(player.place().x == here.x);
    d.stage.pointerUp(ground);
    d.click("Okay");
    d.closed();
    CHECK(d.free());
}

TEST_CASE("world: developers enter it at once, as the player they name, and no fight begins") {
    Sandbox box({"--development"});
    box.enter("advanced");
    box.enter("new", "somebody else");
    Start d(box, Value().set("world", "1001"));
    REQUIRE(d.until([&] { return d.shows("Mumblewood"); }));
    CHECK(G::player->pid == 1001);
    d.key('`');
    d.type("boss fire");
    d.key(Key::Enter);
    d.run(3);
    // The second check also catches a fight that is still being prepared, when input would be held
    // although no BattleMain exists yet.
    CHECK_FALSE(first<battle::BattleMain>(d.stage));
    CHECK_FALSE(first<World>(d.stage)->held(World::Input));
}

TEST_CASE("world: only a server for development lets developers in, and only as a player that it has") {
    struct Row {
        std::vector<std::string> options;
        const char *player, *why;
    };
    // The first row names a player but lacks the option; the other two have the option but name
    // nobody. "1001x&" begins with digits that are a valid player in the case above, so reading
    // the number only as far as it goes would let it in. The message must also repeat the text
    // whole, with its "&".
    for (const Row& r : {Row{{}, "1001", "Only a server for development lets you play without a login."},
                         Row{{"--development"}, "7", "There is no player \"7\" on this server."},
                         Row{{"--development"}, "1001x&", "There is no player \"1001x&\" on this server."}}) {
        CAPTURE(r.why);
        Sandbox box(r.options);
        box.enter();
        Start d(box, Value().set("world", r.player));
        CHECK(d.until([&] { return d.shows(r.why); }));
    }
}

TEST_CASE("world: what an outage has delayed arrives when it is over") {
    Sandbox box;
    box.misbehave("/game/assets", {.refuse = true});
    // An empty mood for the narrower path exempts the maps from the refusal set just before.
    // Without a map there would be no zone in which to look for missing pictures.
    box.misbehave("/game/assets/world/maps", {});
    InWorld d(box);
    // Counts samples in the opaque magenta that marks a missing picture. Every seventh pixel in
    // both directions gives 163 x 92 = 14996 samples, so the limit of 1000 below means that about
    // a fifteenth of the screen is missing.
    const auto lost = [&] {
        int n = 0;
        for (int x = 0; x < 1136; x += 7)
            for (int y = 0; y < 640; y += 7) n += d.stage.screen().pixel(x, y).argb == 0xffff00ff;
        return n;
    };
    // After each second of game time the pending jobs are allowed to finish, so that retries
    // started in that second are dealt with before the next one is counted.
    const auto wait = [&](int seconds) {
        for (; seconds > 0; --seconds) {
            d.run(1);
            d.until([] { return !pendingJobs(); });
        }
    };
    wait(10);
    CHECK(lost() > 1000);
    // Remembers the sheet that the avatar wears during the outage. Afterwards it must wear a
    // different one, which shows that the avatar itself was updated and not just the ground around
    // it.
    const Ref<WalkSheet> bare = d.world().avatar->sheet();
    box.behave();
    wait(20);
    CHECK(lost() == 0);
    CHECK_FALSE(d.world().avatar->sheet() == bare);
    d.stage.emit(TamlingsUIEvent::TOGGLE_MINIMAP_UI, TamlingsUIEvent());
    d.run(0.1);
    CHECK(d.find("minimap")->bounds().w > 200);
    d.shot("after-outage");
}

TEST_CASE("world: everything that can be clicked can be reached, and so can all ways and scenes") {
    Driver d;
    struct Row {
        std::string name;
        std::vector<Cell> scenes;  // where boats land, guards walk and the last scenes play
    };
    // The rows are copied into name and used, because the entrances of the zone are added to used
    // further down.
    for (auto [name, used] :
         std::vector<Row>{{"village", {{171, 83}, {168, 82}}},
                          {"forest", {{81, 191}, {85, 215}, {83, 210}, {83, 200}, {79, 193}}},
                          {"ruins"},
                          {"shore"},
                          {"rookmere", {{135, 152}, {126, 139}, {133, 145}, {134, 149}}},
                          {"jungle", {{59, 235}, {56, 255}, {59, 243}, {57, 237}, {58, 242}, {55, 260}}},
                          {"chamber", {{60, 88}, {59, 78}, {59, 69}}},
                          {"garden"}}) {
        // Reads the drawn map from the build directory, relative to the working directory, so the
        // maps have to be built before this case runs.
        const Value map = json(fileText("build/drawn/world/zones/" + name + ".json"));
        const auto zone = make<WorldZone>(map);
        CAPTURE(name);
        Cell from = zone->zonesIn["default"].cell;
        std::set<std::pair<int, int>> ground;
        // Floods the free cells from the default entrance. A cell is expanded when it is free and
        // emplace reports it as new, so cells reached twice are dropped. The front is popped after
        // its neighbours were added, which means the queue runs empty when nothing new is left.
        // The fill ends only if blocked cells enclose the land.
        for (std::deque<Cell> next{from}; !next.empty(); next.pop_front()) {
            const auto [x, y] = next.front();
            if (!zone->pathfinder.getBlocked({x, y}) && ground.emplace(x, y).second)
                next.insert(next.end(), {{x + 1, y}, {x - 1, y}, {x, y + 1}, {x, y - 1}});
        }
        CHECK_FALSE(ground.contains({0, 0}));  // nobody walks off the land
        for (const auto& [where, entrance] : zone->zonesIn) used.push_back(entrance.cell);
        for (const Cell cell : used) {
            CAPTURE(cell.x);
            CAPTURE(cell.y);
            CHECK(ground.contains({cell.x, cell.y}));
        }
        // A way out counts as reachable if at least one cell of its area is on the flooded ground;
        // the rest of the area may be blocked.
        for (const auto& way : zone->worldTriggerManager->worldTriggers) {
            CAPTURE(way->name);
            CHECK(std::ranges::any_of(ground, [&](auto& cell) {
                return way->has({cell.first, cell.second});
            }));
        }
        for (const Value& item : map["items_object"]["items"].items()) {
            const auto thing = zone->getEntityByName(item["name"].toText());
            // Skips things that are not in the zone, that cannot be used, or that have no trigger,
            // since nobody has to walk up to them.
            if (!thing || !thing->interactable || !thing->trigger) continue;
            CAPTURE(item["name"].toText());
            const EntityTrigger& t = *thing->trigger;
            // Two kinds of trigger: "location" names the cell on which the player must stand, so
            // the radius is 0 around its middle. The others are used from near the thing's anchor,
            // within a radius given in cells: a radius of 2 becomes 2 * cellSize, and a missing
            // one counts as 1 cell.
            const bool place = t.conditionType == "location";
            const Point at = place ? middle(readCell(t.conditionData)) : thing->anchor();
            const float radius = place ? 0 : float(t.conditionData["radius"].toDouble(1)) * cellSize;
            // The walk starts where the last one ended, so the things are visited as one tour.
            // With AlreadyThere there may be no path, and from then stays as it is.
            const auto way = zone->pathfinder.findPath(from, at, radius);
            CHECK((way.result == PathfinderData::Found || way.result == PathfinderData::AlreadyThere));
            if (!way.path.empty()) from = way.path.back();  // continue from there
        }
    }
}

TEST_CASE("world: people talk, and the player walks up to them first") {
    Sandbox box;
    InWorld d(box);
    d.use(d.thing("Healer"));
    d.until([] { return ConversationManager::currentNPC() != nullptr; });
    d.run(0.5);
    d.use(d.thing("Grandma Ida"));
    // The healer may still be the current NPC at this point, so waiting for just anybody would end
    // too early. The name has to be compared.
    d.until([] {
        const auto* npc = ConversationManager::currentNPC();
        return npc && npc->name == "Grandma Ida";
    });
    CHECK(ConversationManager::currentNPC()->name == "Grandma Ida");
    d.run(1.5);
    d.shot("world-talk");
    // Keeps hold of the button that belongs to this conversation. If the conversation began anew,
    // its buttons would be built again and this one would no longer be on the stage.
    const Ref<DisplayObject> next(d.find("Next"));
    d.view().lastInteractedWith = d.thing("Grandma Ida");
    d.use(d.thing("Grandma Ida"));
    d.run(1);
    CHECK(next->stage());  // she does not begin anew
    // Hands the game a server message directly, without a request. The popup that it causes has to
    // wait until the conversation is over.
    core::WebCommandManager::processMessages(
        parseJson(R"([["ACHIEVEMENTS", true, [{"name": "Done"}]]])").value);
    d.run(0.5);
    CHECK_FALSE(core::PopupWindowManager::isOnScreen());  // the conversation is not interrupted
    // Pressing on the ground makes the player walk off, and that ends the conversation. The
    // achievement held back until now must then appear without further input.
    d.stage.pointerMove({300, 500});
    d.stage.pointerDown({300, 500});
    d.run(0.2);
    d.stage.pointerUp({300, 500});
    d.until([] { return !ConversationManager::currentNPC(); });
    d.until([] { return core::PopupWindowManager::isOnScreen(); });
    d.run(1);
    d.click("Okay");
    d.closed();

    // Conversations end when the player leaves the zone.
    const auto talk = [&] {
        d.use(d.thing("Grandma Ida"));
        d.until([] { return ConversationManager::currentNPC() != nullptr; });
        d.run(1);
    };
    talk();
    d.stage.emit(TamlingsFightEvent::START_BATTLE_ARENA_FIGHT, TamlingsFightEvent());
    d.run(1);
    CHECK_FALSE(ConversationManager::currentNPC());
    d.stage.emit(FightEndEvent::FIGHT_COMPLETE, FightEndEvent());
    REQUIRE(d.free());
    talk();
    // The conversation has to be gone 0.7 seconds after the departure, whether or not the new zone
    // has already come; its arrival is awaited separately below.
    d.stage.emit(TamlingsWorldEvent::ZONE_OUT_TO, TamlingsWorldEvent{.id = 100});
    d.run(0.7);
    CHECK_FALSE(ConversationManager::currentNPC());
    d.until([&] { return d.zone() == 100; });
}

// The number of visible pixels of the player.
static int seenOfPlayer(InWorld& d) {
    // Draws the view once without and once with the avatar and counts the pixels that differ, so
    // whatever is hidden behind a house does not count. Rendering with a time step of 0 keeps
    // everything else the same in both pictures.
    const auto look = [&](bool there) {
        d.world().avatar->renderable = there;
        d.view().render(0);
        return d.view().getCanvas();
    };
    // The order matters: the initializers run from left to right, so look(true) comes last and
    // leaves the avatar visible for the rest of the case. The count relies on the two canvases
    // being separate pictures.
    const auto without = look(false), with = look(true);
    int seen = 0;
    for (int y = 0; y < with->height(); ++y)
        for (int x = 0; x < with->width(); ++x) seen += with->pixel(x, y).argb != without->pixel(x, y).argb;
    return seen;
}

TEST_CASE("world: a gift is shown at the end of the conversation") {
    Sandbox box;
    InWorld d(box);
    // Starts the conversation from a trigger made by hand, holding just the id and the name. No
    // entity is passed, so the player does not have to walk up to anybody.
    const EntityTrigger rosa(Value().set("actionData", Value().set("id", 11).set("name", "Rosa")));
    d.world().actions["startConversation"](nullptr, rosa);
    d.click("You shouldn't have!");
    REQUIRE(d.until([&] { return d.shows("Mostly strawberry."); }));
    // The gift has been announced in the conversation but the last answer is not yet given; the
    // popup may come only after the click below.
    CHECK_FALSE(core::PopupWindowManager::isOnScreen());
    d.click("Mostly strawberry.");
    CHECK(d.until([&] { return d.shows("A present from Rosa"); }));
}

TEST_CASE("world: nobody uses things from behind a house") {
    Sandbox box;
    InWorld d(box);
    AvatarEntity& player = *d.world().avatar;
    // Measured where the player arrives, before being moved, as the reference for a player in
    // plain sight.
    const int whole = seenOfPlayer(d);
    // Empties all actions, so that using a thing just walks up to it. Otherwise a conversation or
    // window would open and get in the way of the next row.
    for (auto& action : d.world().actions) action.second = [](const auto&, const auto&) {};
    for (const auto& [name, from] :
         {std::pair("Relics and magic", Cell{155, 84}), {"Mara", {165, 84}}, {"Healer", {147, 70}}}) {
        player.put(middle(from));
        d.run(0.1);
        d.use(d.thing(name));
        d.until([&] { return !player.walking(); });
        d.run(0.5);
        // A third is enough, since a fence or a counter may cover the legs: if 900 pixels are seen
        // in the open, more than 300 must remain.
        CHECK(seenOfPlayer(d) > whole / 3);
    }
}

TEST_CASE("world: while a zone is opened the player sees it, and cannot click") {
    Sandbox box;
    box.misbehave("/game/assets/world/maps/", {.delay = 1.5});
    // Start is used here instead of InWorld, because the case has to look at the time before the
    // zone is there.
    Start d(box);
    d.click("New Game");
    const auto waits = [&] { return treeText(*TamlingsMain::instance()->mainLayer, 9).find("Carousel"); };
    // Gives null as long as the first child of the main layer is something other than the world,
    // so it can be polled from the click on.
    const auto world = [] {
        return dynamic_cast<TamlingsWorldMain*>(TamlingsMain::instance()->mainLayer->at(0).get());
    };
    REQUIRE(d.until([&] { return world() != nullptr; }));
    CHECK(world()->world->held(World::Input));
    // The carousel need not be there at once, so it is awaited. The zone must still be missing
    // when it shows, which proves that it covers the loading itself.
    CHECK(d.until([&] { return waits() != std::string::npos; }));
    CHECK_FALSE(world()->world->zone());
    CHECK(d.until([&] { return !world()->world->held(World::Input); }));
    CHECK(waits() == std::string::npos);
}

TEST_CASE("world: to the next zone and back") {
    Sandbox box;
    InWorld d(box);
    CHECK(d.zone() == 3);
    for (int id : {100, 3}) {
        d.stage.emit(TamlingsWorldEvent::ZONE_OUT_TO, TamlingsWorldEvent{.id = id});
        d.run(0.1);
        // Input must be held soon after the departure, before the map has been entered, so that no
        // click can act on the zone being left.
        CHECK(d.world().held(World::Input));
        d.until([&] { return d.zone() == id; });
        CHECK(d.free());
        d.shot("world-zone-" + std::to_string(id));
    }
}

TEST_CASE("world: through a gate on foot, and out of it on the other side") {
    Sandbox box;
    InWorld d(box);
    AvatarEntity& player = *d.world().avatar;
    // The second gate lies in the zone behind the first one, so the rows depend on their order.
    // The pathfinder is fetched anew in each round, as it belongs to the zone.
    for (const auto& [gate, zone] : {std::pair(Cell{156, 66}, 2), std::pair(Cell{84, 227}, 3)}) {
        const auto way = d.world().zone()->pathfinder.findPath(player.cell(), middle(gate), 0);
        REQUIRE(way.result == PathfinderData::Found);
        player.travelPath(way.path);
        d.until([&] { return d.zone() == zone; });
        CHECK(d.free());
        const Cell entry = player.cell();
        // An entrance is named after the zone the player comes from: in zone 2 it is "from_3", in
        // zone 3 it is "from_2". Arriving at the default entrance would fail here.
        CHECK(entry == d.world().zone()->zonesIn[zone == 2 ? "from_3" : "from_2"].cell);
    }
}

TEST_CASE("world: a player whose first map does not come can ask for it again") {
    Sandbox box;
    Start d(box);
    box.misbehave("/game/assets/world/maps", {.cut = true});
    d.click("New Game");
    // In the first round the map is still cut off, so asking again must bring the same message
    // once more. In the second round the server recovers before the click, and that request
    // succeeds.
    for (const bool comes : {false, true}) {
        REQUIRE(d.until([&] { return d.shows("Map Load Error"); }));
        if (comes) box.behave();
        d.click("Okay");
        // Gives the closed message time to disappear; otherwise the next round could find the old
        // one and take it for a new error.
        d.run(0.6);
    }
    CHECK(d.until([&] { return d.shows("Daily Spin"); }));  // greets whoever arrives
}

// After any failure the player sees the world and can act in the old zone.
TEST_CASE("world: a failed journey leads back") {
    Sandbox box;
    InWorld d(box);
    struct Row {
        const char* path;
        sandbox::Mood mood;
    };
    // The rows cover each stage of a journey: no usable answer, an answer that is no list of
    // messages, a refusal with a reason, a map address on another host, no address at all, a map
    // file that is cut off or no map, and a visit that fails.
    const Row rows[] = {
        {"/map/loadmap", {.refuse = true}},
        {"/map/loadmap", {.drop = true}},
        {"/map/loadmap", {.cut = true}},
        {"/map/loadmap", {.reply = "[]"}},
        {"/map/loadmap", {.reply = "<h1>Oops"}},
        {"/map/loadmap", {.reply = R"([["MAP", false, {"msg": "The gate is locked."}]])"}},
        {"/map/loadmap", {.reply = R"([["MAP", true, {"url": "//evil.example/a"}], ["RESULT", true, {}]])"}},
        {"/map/loadmap", {.reply = R"([["MAP", true, {}], ["RESULT", true, {}]])"}},
        {"/game/assets/world/maps", {.cut = true}},
        {"/game/assets/world/maps", {.reply = "no map"}},
        {"/neighbors/visit", {.reply = R"({"success": false, "msg": "Nobody is at home."})"}},
        {"/neighbors/visit", {.drop = true}}};
    for (const Row& r : rows) {
        CAPTURE(r.path);
        CAPTURE(r.mood.reply);
        // Clears the mood of the row before, so that each row is tested with its own trouble
        // alone.
        box.behave();
        box.misbehave(r.path, r.mood);
        if (std::string_view(r.path).starts_with("/neighbors"))
            d.stage.emit(TamlingsWorldEvent::VISIT_NEIGHBOR, TamlingsWorldEvent{.pid = 201});
        else
            d.stage.emit(TamlingsWorldEvent::ZONE_OUT_TO, TamlingsWorldEvent{.id = 100});
        d.click("Okay");
        d.closed();
        CHECK(d.free());
        CHECK(d.zone() == 3);
        CHECK_FALSE(d.world().host);
        // Service must be back before the wait below. The server may already have moved the player
        // when just its answer or the map file was lost, and what the game sends to set this right
        // may take the very path that was spoiled.
        box.behave();
        CHECK(d.until([&] { return box.player()["zone"].toInt() == 3; }));  // or every command would fail
    }
    // A journey without trouble at the end shows that the failures have left nothing that blocks
    // the next one.
    d.travel(100);
    CHECK(d.free());
}

TEST_CASE("world: the player stays where they are, also for the server, if a map that it sends is lost") {
    Sandbox box;
    InWorld d(box);
    // Asked for behind the game's back: the server now has the player in zone 100, while the game
    // still shows zone 3. The answer is kept and handed to the game below, as if the server had
    // sent the player there.
    const Value shore = box.ask("/map/loadmap/100?PHPSESSID=" + G::phpSessionID);
    box.misbehave("/game/assets/world/maps", {.cut = true});
    core::WebCommandManager::processMessages(shore);
    d.click("Okay");
    d.closed();
    CHECK(d.free());
    CHECK(d.zone() == 3);
    CHECK(d.until([&] { return box.player()["zone"].toInt() == 3; }));
}

// What the lost answers would have changed: balances, team and quests.
TEST_CASE("world: after an outage the player's state agrees with the server") {
    Sandbox box;
    InWorld d(box);
    // Changes the balance on the server alone, so the game's own number is out of date from here
    // on.
    box.set(Value().set("minor_currency", 777));
    box.misbehave("/", {.refuse = true});
    core::Hold scene = d.world().hold(World::Notices);  // news waits until this is released
    bool lost = false;
    // This request has nothing to do with the balance. Its failure alone has to make the game
    // doubt what it knows and read the player anew.
    ask(d.main, "/agency/zones", {.failed = [&](const Value&) { lost = true; }});
    d.until([&] { return lost; });
    d.run(3);
    d.until([] { return !pendingJobs(); });
    // The jobs have ended but the server is still out of reach, so the old balance must still
    // stand. This makes sure that the later check sees a repeated attempt.
    CHECK(G::player->balance(Currency::Gold) != 777);
    box.behave();
    // Dropping the hold releases the notices. It comes after behave, so that news is let in when
    // the server can answer again.
    scene = nullptr;
    CHECK(d.until([] { return G::player->balance(Currency::Gold) == 777; }, 12));
}

TEST_CASE("world: changes to the zone during an outage appear after it") {
    // "[]" is a proper answer that says nothing about the zone. It has to be treated like a
    // refusal and asked for again.
    for (const sandbox::Mood& outage : {sandbox::Mood{.refuse = true}, {.reply = "[]"}}) {
        CAPTURE(outage.reply);
        Sandbox box;
        InWorld d(box);
        const auto tree = d.thing("AppleTree 161/94");
        box.ask("/map/harvest/3/161/94?PHPSESSID=" + G::phpSessionID);  // it is empty now
        box.misbehave("/map/decorations/", outage);
        d.stage.emit(TamlingsUIEvent::MAKE_A_WISH, TamlingsUIEvent());
        d.run(1);
        d.until([] { return !pendingJobs(); });
        d.run(1);
        // The server has emptied the tree, but the game could not learn of it: the tree must still
        // look usable here, or the wait below would prove nothing.
        CHECK(tree->interactable);
        box.behave();
        CHECK(d.until([&] { return !tree->interactable; }, 12));
    }
}

TEST_CASE("world: searching a spot, with any answer of the server") {
    Sandbox box;
    InWorld d(box);
    const auto spot = d.thing("AppleTree 161/94");
    REQUIRE(spot);
    // Puts the player next to the tree, so that the search begins without a long walk and the
    // times below fit.
    d.world().avatar->put(spot->anchor() + Point{-20, 30});
    const int32_t gold = G::player->balance(Currency::Gold);

    box.answer("/map/harvest",
               parseJson(R"([["RESULT", true, {"harvest": "normal", "minor_currency": 25}]])").value);
    d.use(spot);
    d.until([&] { return d.shows("searching"); });
    d.run(0.7);
    d.shot("world-search");
    const Rect fill = dynamic_cast<Container&>(*d.find("searching")).children().back()->bounds();
    CHECK((fill.w > 30 && fill.w < 70 && fill.h > 10));  // about half full
    // Input is held here and must be free in the next line with no run in between: free itself
    // lets the game go on until the player can act.
    CHECK(d.world().held(World::Input));
    REQUIRE(d.free());
    CHECK_FALSE(spot->interactable);
    CHECK(d.thing("empty 161/94")->sprite->loaded());  // there is no gap before the bare tree appears

    d.run(2);  // wait until it has landed
    d.shot("world-loot");
    // Required and not just checked, because back() on an empty container is undefined. The loot
    // that was added last is the one to collect.
    REQUIRE(!d.view().additionalUnsortedItems.empty());
    const Ref<WorldEntity> loot = d.view().additionalUnsortedItems.back();
    CHECK(loot->tooltip == "Click to collect");
    d.click(d.view().worldToStage(loot->place()) - Point{0, 12});
    // The 25 gold count once the loot is clicked, on top of the balance taken before the search.
    d.until([&] { return G::player->balance(Currency::Gold) == gold + 25; });

    for (const sandbox::Mood& mood :
         {sandbox::Mood{.refuse = true},
          {.drop = true},
          {.cut = true},
          {.reply = "[]"},
          {.reply = "{}"},
          {.reply = R"([["RESULT", true, {"harvest": 7}]])"},
          {.reply = R"([["RESULT", false, {"alert": {"text": "Something ran away!"}}]])"}}) {
        CAPTURE(mood.reply);
        box.behave();
        box.misbehave("/map/harvest", mood);
        // A search switches the spot off, as checked above. It is switched on again by hand so
        // that each mood gets a real request.
        spot->interactable = true;
        d.use(spot);
        d.run(0.2);
        CHECK(d.free());
        CHECK_FALSE(d.shows("searching"));
    }

    d.run(15);  // after the lost answers it has read the player anew
    // The long wait above must come first: a late reading of the player, caused by the lost
    // answers, could otherwise fetch the 777 and the check would pass without this search.
    box.set(Value().set("minor_currency", 777));
    box.misbehave("/map/harvest", {.reply = R"([["RESULT", true, {}]])"});  // does not say what was found
    spot->interactable = true;
    d.use(spot);
    CHECK(d.until([] { return G::player->balance(Currency::Gold) == 777; }));
}

// Follows the answers that a character offers.
static void askFor(InWorld& d, std::string_view who, std::string_view choice) {
    // The wait below ends at once if somebody is already talking, so a caller must have no other
    // conversation open.
    d.use(d.thing(who));
    d.until([] { return ConversationManager::currentNPC() != nullptr; });
    d.click(choice);
}

TEST_CASE("world: a healer heals, with a tune and sparkles") {
    Sandbox box;
    InWorld d(box);
    const auto hurt = G::player->tamlingsNew.active().at(0);
    // Takes away half of the health in the game, so that the healing has something to restore.
    hurt->changeHealth(-hurt->maxHealth() / 2);
    askFor(d, "Rosa", "Heal them, please.");
    d.run(3);
    d.shot("world-heal");
    CHECK(d.world().held(World::Input));
    // The sparkles are drawn as extra items of the view, so their number shows that the effect is
    // running.
    CHECK(d.view().additionalUnsortedItems.size() > 5);
    d.click("Okay");
    CHECK(hurt->currentHealth == hurt->maxHealth());
    CHECK(d.free());

    for (const char* command : {"/player_flash/heal", "/player_flash/heal_platinum"})
        for (const sandbox::Mood& mood :
             {sandbox::Mood{.refuse = true}, {.drop = true}, {.reply = "[]"}, {.delay = 1, .reply = "?"}}) {
            CAPTURE(mood.reply);
            box.behave();
            box.misbehave(command, mood);
            box.misbehave("/player_flash/info", {.refuse = true});  // the team seems never to have been hurt
            // The damage exists in the game but not on the server. With the player's data refused
            // above, no fresh reading can repair it, so the check below shows whether the failed
            // healing itself changed anything.
            hurt->changeHealth(-5);
            // The command decides which event asks for it: the path ending in "platinum" belongs
            // to CREDITS_HEAL_PLAYER, the plain one to HEAL_PLAYER.
            const bool paid = std::string_view(command).ends_with("platinum");
            d.stage.emit(paid ? TamlingsUIEvent::CREDITS_HEAL_PLAYER : TamlingsUIEvent::HEAL_PLAYER,
                         TamlingsUIEvent());
            d.click("Okay");
            CHECK(hurt->currentHealth == hurt->maxHealth() - 5);
            // Gives the 5 points back, so that each of the eight rounds starts from full health.
            hurt->changeHealth(5);
            d.closed();
            CHECK(d.free());
        }
}

TEST_CASE("world: a wish is granted") {
    Sandbox box;
    InWorld d(box);
    askFor(d, "Wishing well", "Make a wish.");
    d.until([&] { return d.shows("The Wishing Well has granted you a reward!"); });
    d.run(0.6);
    d.shot("world-wish");
    // The reward opens a window of its own. It is closed before the minimap is toggled, so that
    // the picture shows the map alone.
    d.until([] { return bool(core::PopupWindowManager::top()); });
    core::PopupWindowManager::forceCloseTopPopup();
    d.run(1);
    d.stage.emit(TamlingsUIEvent::TOGGLE_MINIMAP_UI, TamlingsUIEvent());
    d.run(0.5);
    d.shot("world-minimap");
}

TEST_CASE("world: the cave opens for a player who asks twice, and can be entered") {
    Sandbox box;
    InWorld d(box);
    // Both sides must forget the unlocks, the server here and the game in the next line. This has
    // to happen before the journey, because the zone is set up from them on arrival.
    box.set(Value().set("unlocks", Value::list()).set("facts", Value::object()));
    G::player->unlocks.clear();
    d.travel(2);
    CHECK(d.free());
    CHECK(d.thing("boulder")->layer);
    CHECK_FALSE(d.thing("Hollowstone")->interactable);
    askFor(d, "Gruff", "Do you have the key to Hollowstone?");
    d.until([&] { return d.shows("There's no key."); });
    // The same question a second time: the first answer was that there is no key, and the way to
    // the open cave appears after asking again.
    d.click("Do you have the key to Hollowstone?");
    d.click("Next");
    d.click("You're nicer than you look.");
    // The boulder is removed while the screen is dark. Held input marks the start of the fade, 0.4
    // seconds later the boulder is still there, and when the player is free it has lost its layer.
    d.until([&] { return d.world().held(World::Input); });
    d.run(0.4);
    CHECK(d.thing("boulder")->layer);  // until it is dark
    CHECK(d.free());
    CHECK_FALSE(d.thing("boulder")->layer);
    d.shot("world-cave-open");
    d.use(d.thing("Hollowstone"));
    d.until([&] { return d.zone() == 44; });
    CHECK(d.free());
}

TEST_CASE("world: a visitor can help once in each house") {
    Sandbox box;
    InWorld d(box);
    // Travels to the house of the given player and returns the entity there that offers the
    // healing. If several match, the last one is taken; if none does, the case stops.
    const auto visit = [&](int pid) {
        d.stage.emit(TamlingsWorldEvent::VISIT_NEIGHBOR, TamlingsWorldEvent{.pid = pid});
        d.until([&] { return d.world().host && d.world().host->pid == pid; });
        CHECK(d.free());
        Ref<WorldEntity> patient;
        for (const auto& somebody : d.world().zone()->addedEntities)
            if (somebody->trigger && somebody->trigger->actionType == "healNeighborTamling")
                patient = somebody;
        REQUIRE(patient);
        CHECK(patient->sprite == SpriteManager::getSpecial("healIcon"));  // or the Tamling below it
        return patient;
    };
    d.use(d.thing("Healer"));
    d.until([] { return ConversationManager::currentNPC() != nullptr; });
    // Thanks that come too late belong to the last house.
    box.misbehave("/player_flash/heal_neighbor_tamling", {.delay = 2, .times = 1});
    // Heals in the first house and leaves for the second while the answer is still two seconds
    // away. The mood applies once, so later requests are not delayed.
    d.use(visit(202));
    CHECK_FALSE(ConversationManager::currentNPC());  // she is in the last zone
    const Ref<WorldEntity> patient = visit(201);
    // Waits until the late answer has come in. The patient of the second house must still have its
    // trigger, as the thanks were meant for the first.
    d.until([] { return pendingJobs() == 0; });
    REQUIRE(patient->trigger);
    d.run(0.5);
    d.shot("world-visit");
    CHECK(patient->tooltip.starts_with("Heal "));
    box.misbehave("/player_flash/heal_neighbor_tamling", {.reply = "[]", .times = 1});
    d.use(patient);
    d.run(3);
    CHECK(patient->trigger);  // the answer was lost: the player can try again
    d.use(patient);
    // The trigger goes away when the server has confirmed the healing, and this is what stops a
    // second healing in the same house.
    d.until([&] { return !patient->trigger; });
    CHECK_FALSE(patient->tooltip.starts_with("Heal "));
    d.run(1);
    d.shot("world-visit-heal");
    notice("You have a good heart.");
    d.run(2);
    CHECK(std::ranges::any_of(d.view().additionalUnsortedItems, [](const auto& thing) {
        return dynamic_cast<LootDropEntity*>(thing.get());  // the thanks do not wait for the player to read
    }));
    d.closeAll();
    d.stage.emit(TamlingsWorldEvent::LEAVE_NEIGHBOR, TamlingsWorldEvent());
    d.until([&] { return !d.world().host; });
    CHECK(d.free());
    CHECK(d.zone() == 3);
}

TEST_CASE("world: a player who leaves for another zone does not search the spot that they were walking to") {
    Sandbox box;
    InWorld d(box);
    const auto spot = d.thing("AppleTree 161/94");
    // Far enough from the tree that the player is still walking when the journey begins. The map
    // takes two seconds, which leaves time to arrive and start a search if the walk were not given
    // up.
    d.world().avatar->put(spot->anchor() + Point{-170, 30});
    box.misbehave("/map/loadmap", {.delay = 2});
    d.use(spot);
    CHECK(d.world().avatar->walking());
    d.stage.emit(TamlingsWorldEvent::ZONE_OUT_TO, TamlingsWorldEvent{.id = 100});
    // The search bar is shown for a short time, so a single look at the end could miss it. The
    // flag collects what was seen in every poll until the new zone is there.
    bool searched = false;
    d.until([&] {
        searched |= d.shows("searching");
        return d.zone() == 100;
    });
    CHECK_FALSE(searched);
}

TEST_CASE("world: a map that arrives while the last one is being uncovered is entered, too") {
    Sandbox box;
    InWorld d(box);
    // One answer is fetched and replayed in each round, so the map is at hand at exactly the
    // chosen moment.
    const Value shore = box.ask("/map/loadmap/100?PHPSESSID=" + G::phpSessionID);
    // The delays count from the moment the zone is complete, and place the message at the start of
    // the uncovering and at two later points of it.
    for (const double later : {0., 0.4, 0.75}) {
        CAPTURE(later);
        d.stage.emit(TamlingsWorldEvent::ZONE_OUT_TO, TamlingsWorldEvent{.id = 2});
        d.until([&] { return d.zone() == 2 && d.view().complete(); });
        d.run(later);
        core::WebCommandManager::processMessages(shore);
        CHECK(d.until([&] { return d.zone() == 100; }));
        CHECK(d.free());
    }
}

TEST_CASE("world: a zone is shown with all that is in view, also when its pictures come slowly") {
    Sandbox box;
    InWorld d(box);
    box.misbehave("/game/assets/world/", {.delay = 3.5});
    d.stage.emit(TamlingsWorldEvent::ZONE_OUT_TO, TamlingsWorldEvent{.id = 100});
    // With 3.5 seconds for each answer the default wait could be too short, hence the limit of 60.
    // The check right after it runs at the moment the cover is gone, so nothing in view may still
    // be loading.
    CHECK(d.until([&] { return d.zone() == 100 && !d.covered(); }, 60));
    CHECK(d.view().complete());
    d.run(2);
    CHECK(d.shows(d.world().zone()->mapName));  // not gone before it can be read
}

TEST_CASE("world: the signs that tell of a slow network need not come over it, also on a large screen") {
    Sandbox box;
    InWorld d(box, 1920, 1080);
    // Asks whether the signs are already loaded and does not request them. The size "huge" is
    // written out to match the large stage above; if the choice of size changes, it has to change
    // here too.
    for (int element = 1; element <= 6; ++element)
        CHECK(core::AssetRetriever::loaded(contentPath(elementSign(element, "huge"))));
}

TEST_CASE("world: a duel that begins during a journey waits for the new zone, and has its own music") {
    // Made before the sandbox and the game, and therefore destroyed after them, so that the sound
    // manager exists for as long as anything may play.
    const auto sounds = make<core::SoundManager>();
    Sandbox box;
    InWorld d(box);
    box.misbehave("/map/loadmap", {.delay = 1});
    d.stage.emit(TamlingsWorldEvent::ZONE_OUT_TO, TamlingsWorldEvent{.id = 100});
    // 0.3 seconds into a journey whose answer takes at least one, so the duel is sure to begin on
    // the way.
    d.run(0.3);
    TamlingsFightEvent duel;
    duel.fightData.musicPath = "/game/assets/music/battle_arena.mp3";
    d.stage.emit(TamlingsFightEvent::START_BATTLE_ARENA_FIGHT, duel);
    d.until([&] { return d.zone() == 100; });
    // On arrival the zone must be seen first. The fight hides the view afterwards, which is what
    // the next line waits for.
    CHECK(d.view().visible);
    d.until([&] { return !d.view().visible; });
    d.run(1);
    CHECK(core::SoundManager::currentMusic()->mp3Loader->url.ends_with("battle/intro.mp3"));
    d.stage.emit(FightEndEvent::FIGHT_COMPLETE, FightEndEvent());
    CHECK(d.free());
}

TEST_CASE("world: the music of a zone that the server opens waits for other music to end") {
    const auto sounds = make<core::SoundManager>();
    Sandbox box;
    InWorld d(box);
    // Compares the end of the address, and counts as not singing when there is no music at all.
    const auto sings = [](const std::string& what) {
        const auto music = core::SoundManager::currentMusic();
        return music && music->mp3Loader->url.ends_with(what);
    };
    struct Row {
        const char* who;
        Fn<void()> begin, end;
    };
    // Three things that bring music of their own, each with the step that ends it: a fight, a
    // window and a healing.
    const Row rows[] = {
        {"a fight", [&] { d.stage.emit(TamlingsFightEvent::START_BATTLE_ARENA_FIGHT, TamlingsFightEvent()); },
         [&] { d.stage.emit(FightEndEvent::FIGHT_COMPLETE, FightEndEvent()); }},
        {"the dojo", [&] { d.stage.emit(TamlingsUIEvent::LOAD_TRAINING_UI, {}); },
         [&] { core::PopupWindowManager::top()->close(); }},
        {"a healer", [&] { d.stage.emit(TamlingsUIEvent::CREDITS_HEAL_PLAYER, TamlingsUIEvent()); },
         [&] { d.click("Okay"); }}};
    // The game starts in zone 3, so the first row opens zone 2. Below, 5 - zone turns 2 into 3 and
    // 3 into 2, so that each row opens a zone other than the current one.
    int zone = 2;
    for (const Row& r : rows) {
        CAPTURE(r.who);
        r.begin();
        d.run(2);
        core::WebCommandManager::processMessages(
            box.ask("/map/loadmap/" + std::to_string(zone) + "?PHPSESSID=" + G::phpSessionID));
        d.until([&] { return d.zone() == zone; });
        // A reference into the current zone, so it holds good as long as no other zone is entered
        // in this round.
        const std::string& own = d.world().zone()->defaultMusic;
        d.run(1);
        // The zone has been entered, but the other music has not ended: its own music may start
        // only after end has run.
        CHECK_FALSE(sings(own));
        r.end();
        CHECK(d.until([&] { return !core::PopupWindowManager::isOnScreen() && d.free(); }));
        CHECK(d.until([&] { return sings(own); }));
        zone = 5 - zone;
    }
}

TEST_CASE("world: people stay the same when the game asks the server whether a zone has changed") {
    Sandbox box;
    InWorld d(box);
    const Ref<WorldZone> zone = d.world().zone();
    const Value smith = Value().set("name", "Smith").set("x", 5).set("y", 5);
    const Value comes =
        Value()
            .set("type", "addEntity")
            .set("data", Value().set("entity", smith).set("layerName", zone->layers[0]->name));
    const Value land = Value().set("map_id", zone->mapId).set("decorations", Value::list({comes}));
    // This answer stays in place for both questions below, so the server says the same twice: one
    // added person on the first layer.
    box.answer("/map/decorations/", Value().set("success", true).set("data", land));
    G::player->signalDoubted.emit();
    d.until([&] { return !zone->addedEntities.empty(); });
    // A copy of the list as it is after the first answer. Had the second answer built the smith
    // again, the list would hold a new object and the comparison would fail.
    const auto before = zone->addedEntities;
    G::player->signalDoubted.emit();
    d.run(2);
    CHECK(zone->addedEntities == before);
}

TEST_CASE("world: a healer who refuses does not begin the tune") {
    const auto sounds = make<core::SoundManager>();
    Sandbox box;
    InWorld d(box);
    for (const bool refuses : {true, false}) {
        CAPTURE(refuses);
        // The path is a prefix and so also covers heal_platinum, the command behind
        // CREDITS_HEAL_PLAYER. In the second round refuse is false, which lifts the refusal of the
        // first.
        box.misbehave("/player_flash/heal", {.refuse = refuses});
        d.stage.emit(TamlingsUIEvent::CREDITS_HEAL_PLAYER, TamlingsUIEvent());
        bool begins = false;
        d.until([&] {
            const auto music = core::SoundManager::currentMusic();
            // The tune is looked for in every poll until the popup shows, because it may have
            // ended by then.
            begins = begins || (music && music->mp3Loader->url.ends_with("heal.mp3"));
            return core::PopupWindowManager::isOnScreen();
        });
        CHECK(begins != refuses);
        d.click("Okay");
        d.closed();
    }
}

TEST_CASE("world: the music goes on where the next zone has the same") {
    const auto sounds = make<core::SoundManager>();
    Sandbox box;
    InWorld d(box);
    d.travel(200);
    CHECK(d.free());
    // Holds the voice that is playing now. A restart of the same file would be a new voice, so the
    // last check tells music that went on from music that began again.
    const Ref<Voice> music = core::SoundManager::musicChannel();
    auto& places = *d.world().zone()->worldTriggerManager;
    const auto way =
        std::ranges::find_if(places.worldTriggers, [](auto& p) { return p->name == "toJungle"; });
    REQUIRE(way != places.worldTriggers.end());
    // Acts as if the player had stepped into the trigger, without walking there.
    places.entered.emit(*way);
    d.until([&] { return d.zone() == 300; });
    CHECK(d.free());
    CHECK(music->playing());
    CHECK(core::SoundManager::musicChannel() == music);
}

TEST_CASE("world: by boat to the other edition and back, or not at all") {
    Sandbox box;
    InWorld d(box);
    CHECK(G::game == "brindle");
    // A refused crossing must change nothing: neither the edition nor the zone may have switched
    // when the message is closed.
    box.misbehave("/map/loadmap", {.refuse = true});
    d.stage.emit(TamlingsWorldEvent::SWITCH_APP, TamlingsWorldEvent());
    d.click("Okay");
    d.closed();
    CHECK(d.free());
    CHECK(G::game == "brindle");
    CHECK(d.zone() == 3);
    box.behave();
    // The landing cells also stand among the scenes of "rookmere" and "village" in the case on
    // reachable places, so a moved pier has to be changed in both.
    for (const auto& [edition, zone, landing] :
         {std::tuple("rk", 200, Cell{135, 152}), std::tuple("brindle", 3, Cell{171, 83})}) {
        d.stage.emit(TamlingsWorldEvent::SWITCH_APP, TamlingsWorldEvent());
        d.until([&] { return d.zone() == zone; });
        CHECK(d.free());
        CHECK(G::game == edition);
        CHECK(d.world().avatar->cell() == landing);
        d.shot(std::string("world-boat-") + edition);
    }
}

TEST_CASE("world: into a fight and back") {
    const auto sounds = make<core::SoundManager>();
    Sandbox box;
    InWorld d(box);
    const auto music = [] { return core::SoundManager::currentMusic()->mp3Loader->url; };
    const std::string before = music();
    FightEndEvent lost, won, wind;
    lost.kind = won.kind = wind.kind = FightEndEvent::Boss;
    lost.bossID = won.bossID = "fire";
    wind.bossID = "wind";  // his music plays until the next fight
    won.victory = wind.victory = true;
    box.misbehave("/map/decorations", {.delay = 50});  // he has left, but the answer is late
    // The order matters: after "wind" the boss's music stays, and the plain end that follows must
    // bring the zone's own music back. Then a lost and a won fight against another boss are tried.
    for (const FightEndEvent& end : {wind, FightEndEvent{}, lost, won}) {
        TamlingsFightEvent fight;
        fight.fightData.defeatedPath = "/game/assets/music/rk/radivo/radivo_victory.mp3";
        d.stage.emit(TamlingsFightEvent::START_BATTLE_ARENA_FIGHT, fight);
        d.run(0.5);
        CHECK_FALSE(d.view().visible);
        d.stage.emit(TamlingsFightEvent::START_BATTLE_ARENA_FIGHT, fight);  // a second start is ignored
        d.run(0.5);
        CHECK(music() != before);
        FightEndEvent over = end;
        d.stage.emit(FightEndEvent::FIGHT_COMPLETE, over);
        d.until([&] { return !d.world().held(World::Sound); });
        CHECK(d.world().held(World::Input));  // the zone is heard while it fades in
        CHECK(d.free());
        CHECK(d.view().visible);
        // For "wind" the right side is false, so the music must differ from the zone's. For the
        // other three it is true, and the zone's music must be back.
        CHECK((music() == before) == (end.bossID != "wind"));
        d.run(0.1);
        CHECK(core::PopupWindowManager::isOnScreen() == end.victory);  // the beaten boss says goodbye
        if (end.victory) core::PopupWindowManager::top()->close();
    }
}

TEST_CASE("world: when a Tamling faints for the first time, nothing interrupts the guard") {
    Sandbox box;
    InWorld d(box);
    box.set(Value().set("tamlings",
                        Value().set("1", Value().set("tamling_id", 1).set("order", 0).set("hurt", 1))));
    const auto fight = [&] {
        // Resets the mark, so that every fight counts as the first in which a Tamling faints.
        G::player->stats.sawTamlingDie = 0;
        d.stage.emit(TamlingsFightEvent::START_BATTLE_ARENA_FIGHT, TamlingsFightEvent());
        d.run(1);
    };
    fight();
    // Arrives during the fight, so two things wait for its end: the guard and the achievement. The
    // guard comes first, and the achievement shows after his conversation is closed.
    core::WebCommandManager::processMessages(
        parseJson(R"([["ACHIEVEMENTS", true, [{"name": "Brave"}]]])").value);
    d.stage.emit(FightEndEvent::FIGHT_COMPLETE, FightEndEvent());
    d.until([&] { return d.shows("Forest Guard"); });
    d.run(1);
    CHECK_FALSE(core::PopupWindowManager::isOnScreen());
    ConversationManager::forceClose();
    CHECK(d.until([&] { return d.shows("Brave"); }));
    d.closeAll();

    // The team's state now comes 0.3 seconds late, so the player is free again and can set off for
    // the tree before the guard appears.
    box.misbehave("/player_flash/team", {.delay = 0.3});
    fight();
    d.stage.emit(FightEndEvent::FIGHT_COMPLETE, FightEndEvent());
    d.run(0.1);
    CHECK(d.free());
    d.use(d.thing("AppleTree 161/94"));
    CHECK(d.world().avatar->walking());
    d.until([&] { return d.shows("Forest Guard"); });
    CHECK_FALSE(d.world().avatar->walking());  // a search could lead into the next fight
    ConversationManager::forceClose();
    d.run(1);

    fight();
    d.stage.emit(FightEndEvent::FIGHT_COMPLETE, FightEndEvent());
    notice("Once more?");  // an arena's lobby
    d.run(2);
    core::PopupWindowManager::forceCloseTopPopup();
    // The guard was kept back by the popup, and the next fight begins before he could speak. He
    // must stay silent during it and come after it.
    fight();
    CHECK_FALSE(d.shows("Forest Guard"));
    d.stage.emit(FightEndEvent::FIGHT_COMPLETE, FightEndEvent());
    CHECK(d.until([&] { return d.shows("Forest Guard"); }));
}

// Each command of the world is refused, lost, cut off, delayed, and answered with nonsense.
TEST_CASE("world: the player can go on after any answer of the server") {
    Sandbox box;
    InWorld d(box);
    using UI = TamlingsUIEvent;
    // Makes a function that emits the event when called. The event is copied into it, and mutable
    // lets emit have it as a changeable object; the type is held by reference and must outlive the
    // function.
    const auto raise = [&](const auto& type, auto event) {
        return [&d, &type, event]() mutable { d.stage.emit(type, event); };
    };
    const std::pair<const char*, Fn<void()>> commands[] = {
        {"/player_flash/wish", raise(UI::MAKE_A_WISH, UI())},
        {"/player_flash/chest", raise(UI::OPEN_PLATINUM_CHEST, UI())},
        {"/collector/claim", raise(UI::CLAIM_QUEST_REWARD, UI())},
        {"/map/spawn_miniboss", raise(TamlingsFightEvent::START_MINIBOSS_FIGHT, TamlingsFightEvent())},
        {"/map/spawn_zir", raise(TamlingsWorldEvent::START_ZIR_BATTLE, TamlingsWorldEvent())}};
    const sandbox::Mood moods[] = {{.refuse = true},
                                   {.drop = true},
                                   {.cut = true},
                                   {.delay = 1, .reply = "<h1>Oops"},
                                   {.reply = "[]"},
                                   {.reply = "{}"},
                                   {.reply = R"([["RESULT", false, {"msg": "Not today."}]])"}};
    // Five commands with seven moods make 35 rounds in one running game, so anything that a round
    // leaves behind would show in the next.
    for (const auto& [path, press] : commands)
        for (const sandbox::Mood& mood : moods) {
            CAPTURE(path);
            CAPTURE(mood.reply);
            box.behave();
            box.misbehave(path, mood);
            press();
            // Longer than the delay of one second among the moods, so the late nonsense has
            // arrived before the windows are closed.
            d.run(2);
            d.closeAll();
            CHECK(d.free());
            CHECK(d.view().visible);
        }
    // The quest may have taken the first Tamling.
    G::player->tamlingsNew.updateFromArray(
        Value::list({Value().set("player_tamling_id", 77).set("order", -1)}));
    // Tamling 77 was added in the game alone. If the claim is cut off, it can disappear only when
    // the game reads the team anew and drops what the server does not know.
    box.misbehave("/collector/claim", {.cut = true});
    d.stage.emit(UI::CLAIM_QUEST_REWARD, UI());
    CHECK(d.until([] { return !G::player->tamlingsNew.tamlingByPMID(77); }));
}

TEST_CASE("world: the player can go on, whatever becomes of an advert") {
    // Does nothing on request, so the case itself decides when the service reports back.
    struct Service : AdvertService {
        void request() override {}
    };
    Sandbox box;
    InWorld d(box);
    const auto service = make<Service>();
    AdvertService::ofDevice = service;
    G::useAppNext = true;
    G::player->purchaseCount = 0;
    for (const bool comes : {true, false}) {
        bool goesOn = false;
        const auto waiting = make<Container>();
        advert().start(waiting.get(), [&goesOn] { goesOn = true; });
        CHECK_FALSE(goesOn);
        // A broken service must not keep the player waiting: the callback has to run during this
        // very signal.
        service->broken.emit();
        CHECK(goesOn);
        // The advert or its failure comes after the game has already gone on. This late signal
        // must do no harm, and the waiting container still exists to receive it.
        comes ? service->loaded.emit(make<Box>(300.f, 250.f, Color(0xffffffff))) : service->failed.emit();
    }
    // The service is shared by the whole program, so it is taken out again before other cases run.
    AdvertService::ofDevice = nullptr;
}

TEST_CASE("world: the picture of the world breaks into tiles before a wild fight") {
    Sandbox box;
    InWorld d(box);
    const auto spot = d.thing("AppleTree 161/94");
    d.world().avatar->put(spot->anchor() + Point{-20, 30});
    box.answer("/map/harvest", parseJson(R"([["RESULT", true, {"harvest": "fight"}],
                                             ["ACHIEVEMENTS", true, [{"name": "Searcher"}]]])")
                                   .value);
    // Rests the pointer on the card of a Tamling. Its hint proves that the card would show, which
    // gives the check during the shattering its meaning.
    d.move({568 - 378 + 84, 36});
    d.run(0.5);
    CHECK(d.shows("Click to Train Admiral"));
    d.use(spot);
    d.until([&] {
        // Checked in every poll, not once at the end, so that a popup that shows just briefly is
        // noticed as well.
        CHECK_FALSE(core::PopupWindowManager::isOnScreen());  // the quest is announced after the fight
        return d.shows("shatter");
    });
    d.run(0.45);
    d.shot("world-shatter");
    CHECK_FALSE(first<battle::BattleMain>(d.stage));  // nobody would see it begin
    CHECK_FALSE(d.shows("card"));  // the card of a Tamling, although the pointer rests on it
    d.until([&] { return !d.find("shatter"); });
    d.stage.emit(FightEndEvent::FIGHT_COMPLETE, FightEndEvent());
    CHECK(d.free());
    CHECK(d.until([&] { return d.shows("Searcher"); }));
}

TEST_CASE("world: one activation is enough after two deactivations") {
    Sandbox box;
    {
        Start d(box);
        // There is no world yet to be held. The state has to be remembered, so that the world is
        // silent as soon as it is made.
        d.app->deactivated.emit();  // during the login
        d.click("New Game");
        REQUIRE(d.playing());
        const auto& world = dynamic_cast<World&>(*d.find("world"));
        CHECK(world.held(World::Sound));
        d.app->activated.emit();
        CHECK_FALSE(world.held(World::Sound));
    }
    // The block above has ended the first game before this one starts on the same sandbox.
    InWorld d(box);
    // Two deactivations must count as one hold. If they were added up, the single activation below
    // would leave the picture held.
    for (int i = 0; i < 2; ++i) d.app->deactivated.emit();
    CHECK(d.world().held(World::Picture));
    d.app->activated.emit();
    CHECK_FALSE(d.world().held(World::Picture));
    // The popup holds the picture for a reason of its own. Leaving and returning must give back
    // just the hold of the deactivation.
    notice("Hello");
    d.run(0.5);
    d.app->deactivated.emit();
    d.app->activated.emit();
    CHECK(d.world().held(World::Picture));  // for the popup, which is still open
}

TEST_CASE("world: a region's music returns with the player, even while a window is open") {
    Sandbox box;
    InWorld d(box);
    const std::string music = "/game/assets/music/world/village.mp3";
    // A decoration as the server would send it, which gives the region where the player stands its
    // own music.
    const Value data = Value()
                           .set("regionName", d.view().currentZoneRegion().name)
                           .set("propertyName", "musicWorld")
                           .set("value", music);
    d.world().zone()->decorateMap(Value::list({Value().set("type", "setRegionProperty").set("data", data)}));
    std::vector<int16_t> heard;
    // The recorder writes into this local vector, so it has to be switched off before the case
    // ends, as the last line does.
    recordSounds(&heard);
    // Lets the given time pass, throws away what was heard in it, and returns the highest sample
    // of the following second. That second must yield samples, as the maximum of an empty range is
    // undefined.
    const auto loudness = [&](double seconds) {
        d.run(seconds);
        heard.clear();
        d.run(1);
        return std::ranges::max(heard);
    };
    const int before = loudness(8);
    notice("Hello");
    d.run(0.5);
    d.app->deactivated.emit();
    CHECK(loudness(1) == 0);
    d.app->activated.emit();
    // Half is enough, as the piece need not be at an equally loud passage: with 8000 before, more
    // than 4000 must be heard. The popup is still open at this point.
    CHECK(loudness(8) > before / 2);
    recordSounds(nullptr);
}

TEST_CASE("world: many journeys leave nothing behind") {
    Sandbox box;
    InWorld d(box);
    int alive = 0;
    for (int i = 0; i < 24; ++i) {
        const int id = i % 2 ? 3 : 100;
        d.travel(id);
        REQUIRE(d.free());
        d.run(0.5);
        // The count is taken after the fourth journey, when both zones have been visited twice and
        // what is kept on purpose is there. It is zone 3, like the end of the last journey, so the
        // two counts can be compared.
        if (i == 3) alive = Object::alive();
    }
    INFO(Object::census());
    // Twenty journeys follow the first count. The margin allows for small variations, but two
    // objects left behind by each would make 40 and fail; the census above then tells which kinds
    // they are.
    CHECK(Object::alive() <= alive + 20);
}
