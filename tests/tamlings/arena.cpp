#include "contest.h"

namespace {

struct InArena : Contest {
    explicit InArena(Sandbox& box, const TamlingsUIEvent::Type& arena = TamlingsUIEvent::LOAD_BATTLE_ARENA_UI)
        : Contest(box) {
        stage.emit(arena, TamlingsUIEvent());
    }
};

}  // namespace

TEST_CASE("arena: join, be matched, fight, and come back to the lobby, which has counted it") {
    Sandbox box;
    InArena d(box);
    CHECK(d.until([&] { return d.shows("Lifetime: 12-8"); }));  // the player's own card
    d.click("Join a Battle Now!");
    d.until([&] { return d.shows("SEARCHING"); });
    CHECK(G::arenaSearching);
    d.run(1);
    d.shot("arena-searching");
    const auto played = [&] {
        const Value row = box.player()["weekly"]["brindle"];
        return row["wins"].toInt() + row["losses"].toInt();
    };
    const int before = played();
    d.fight();
    CHECK(played() == before + 1);
    d.until([&] { return d.shows("Fallen Tamlings") || d.shows("Join a Battle Now!"); });
    if (G::player->allTamlingsDead()) d.click("Continue");
    CHECK(d.until([&] { return d.shows("Join a Battle Now!"); }));
    CHECK_FALSE(G::arenaSearching);
    CHECK(G::player->weeklyStats.brindleWins == box.player()["weekly"]["brindle"]["wins"].toInt());
    d.run(2);
    d.shot("arena-weekly");
}

TEST_CASE("arena: cancelled at any moment, a search starts nothing") {
    Sandbox box;
    InArena d(box);
    const auto cancelled = [&](const char* when) {
        CAPTURE(when);
        d.click("Cancel");
        REQUIRE(d.until([&] { return !d.shows("SEARCHING"); }));
        CHECK_FALSE(G::arenaSearching);
        d.run(9);  // alone, one would have met somebody by now
        d.until([end = gameTime() + 1] { return gameTime() > end; });
        CHECK_FALSE(d.fighting());
    };
    box.misbehave("/battle_arena/server/", {.delay = 0.3, .times = 1});
    d.click("Join a Battle Now!");
    cancelled("before the web server has answered");
    box.misbehave("arena", {.refuse = true});
    d.click("Join a Battle Now!");
    d.run(2);
    cancelled("while nobody can connect");
    box.behave();
    d.click("Join a Battle Now!");
    d.run(1);
    cancelled("while others are sought");
    d.click("Join a Battle Now!");
    CHECK(d.until([&] { return d.fighting(); }));
}

TEST_CASE("arena: whatever the server answers, the player learns it and has a way on") {
    using UI = TamlingsUIEvent;
    Sandbox box;
    InWorld d(box);
    const struct {
        const UI::Type& open;
        const char *path, *lost;
    } arenas[] = {{UI::LOAD_BATTLE_ARENA_UI, "/battle_arena/player",
                   "An error occurred when attempting to retrieve battle arena info."},
                  {UI::LOAD_VALOR_ARENA_UI, "/battle_arena/player/valor",
                   "An error occurred when attempting to retrieve the Platinum Arena information."},
                  {UI::LOAD_DAILY_ARENA_UI, "/battle_arena/player/daily",
                   "An error occurred when attempting to retrieve the Daily Arena information."}};
    const sandbox::Mood moods[] = {
        {.refuse = true}, {.reply = "[]"}, {.reply = R"([["RESULT", false, {"msg": "Not today."}]])"}};
    for (const auto& arena : arenas)
        for (const sandbox::Mood& mood : moods) {
            CAPTURE(arena.path);
            CAPTURE(mood.reply);
            box.misbehave(arena.path, mood);
            d.stage.emit(arena.open, UI());
            const char* words = mood.reply.find("Not today") == std::string::npos ? arena.lost : "Not today.";
            CHECK(d.until([&] { return d.shows(words); }));
            d.click("Okay");
            d.run(1);
            core::PopupWindowManager::forceCloseTopPopup();
            box.behave();
            CHECK(d.free());
        }
}

TEST_CASE("arena: who may not join is told why") {
    using UI = TamlingsUIEvent;
    Sandbox box;
    InArena d(box, UI::LOAD_VALOR_ARENA_UI);
    d.click("Join a Platinum Battle Now!");
    CHECK(d.until([&] {
        return d.shows(
            "All the Tamlings in your current team must be level 35 to fight in the Platinum Arena.");
    }));
    d.click("Okay");
    d.run(1);
    auto& team = G::player->tamlingsNew;
    team.setTeam({team.active()[0]->playerTamlingID});
    d.click("Join a Platinum Battle Now!");
    CHECK(d.until([&] {
        return d.shows(
            "You must have a complete team consisting of 4 Tamlings to participate in the Platinum "
            "Arena.");
    }));
}

TEST_CASE("arena: a new week begins without wins") {
    Sandbox box;
    InArena d(box);
    CHECK(d.until([&] { return d.shows("Instant Heal"); }));  // the server has told all
    CHECK(G::player->weeklyStats.brindleWins == 5);
    core::PopupWindowManager::forceCloseTopPopup();
    box.pass(8 * 86'400);
    d.stage.emit(TamlingsUIEvent::LOAD_BATTLE_ARENA_UI, TamlingsUIEvent());
    CHECK(d.until([&] { return G::player->weeklyStats.brindleWins == 0; }));
    CHECK(d.until([&] { return d.shows("0 Wins"); }));
}
