/*
 * Plays whole visits to the arenas: the lobby, the search, the fight and the way back. The tests
 * prepare a sandbox server, open a lobby by emitting an event on the stage, click as a player
 * would, and compare the screen with what the server has stored. Where an opponent is needed at
 * once, a second player joins through connections of its own. Since a lobby asks the server as it
 * opens, refusals and prepared answers must be in place before the event is emitted.
 */
#include <ctime>
#include "contest.h"
#include "core/remote/CommandHandler.h"
#include "core/remote/WebCommandManager.h"
#include "core/sound/SoundManager.h"
#include "platform/data/json.h"

namespace {

using UI = TamlingsUIEvent;

// The lobby opens in the constructor's body, after Contest has been built, because the event needs
// the stage. What the lobby should find on the server must be set before this object is made.
struct InArena : Contest {
    explicit InArena(Sandbox& box, const UI::Type& arena = UI::LOAD_BATTLE_ARENA_UI) : Contest(box) {
        stage.emit(arena, UI());
    }
};

// An opponent who gives up in their first turn.
struct Quitter : Object {
    // Set by enter() before the constructor's body runs, so the session "anna" has been entered by
    // the time the seeker uses it.
    const int pid;
    bool loads = true;  // false: the fight never begins
    // The seeker looks for a match; the second connection is made only once a match is found.
    Ref<core::CommandHandler> seeker, fight;
    Quitter(Sandbox& box, const char* arena) : pid(enter(box)) {
        seeker = make<core::CommandHandler>("127.0.0.1", box.lines["arena"]);
        // The listeners are added before tryConnect() below, so neither the opening nor an early
        // message can be missed.
        seeker->opened.add(this, [this, arena] {
            seeker->send("FIND", {{"session", "anna"}, {"arena", arena}, {"game", "brindle"}});
        });
        // Keeps a reference to the sandbox until a match arrives, so the sandbox must outlive this
        // object. The tests declare it first for that reason.
        seeker->listen("MATCH_FOUND", this, [this, &box](const Value& match) {
            fight = make<core::CommandHandler>("127.0.0.1", box.lines["fight"]);
            // The id is taken out as text now, because the connection opens later, when the match
            // passed to this callback may be gone.
            fight->opened.add(this, [this, id = match["game_id"].toText()] {
                fight->send("JOIN", {{"game_id", id}, {"pid", pid}});
            });
            fight->listen("GAME_PLAYERS", this, [this](const Value&) {
                // Without these two messages the other side keeps waiting on its loading screen,
                // which gives a test time to cancel there.
                if (!loads) return;
                fight->send("PLAYER_LOADED", {{"percent", 100}});
                fight->send("GAME_PLAYER_READY");
            });
            fight->listen("GAME_TURN_START", this, [this](const Value& turn) {
                // The turn of either player is announced here, so the pid is compared first;
                // fleeing happens only in this player's own turn.
                if (turn["pid"].toInt() == pid) fight->send("GAME_FLEE");
            });
            fight->tryConnect();
        });
        seeker->tryConnect();
    }
    static int enter(Sandbox& box) {
        box.enter("advanced", "anna");
        return box.ask("/sandbox/player?PHPSESSID=anna")["pid"].toInt();
    }
};

}  // namespace

TEST_CASE("arena: join, get a match, lose, and return to a lobby with the new score") {
    Sandbox box;
    InArena d(box);
    Value team = box.player()["tamlings"];
    for (const auto& member : Value(team).members())
        team.set(member.name, Value(member.value).set("hurt", 0.95));
    // The whole team is stored with hurt at 0.95 before the search begins, since the test goes on
    // to expect a loss.
    box.set(Value().set("tamlings", team));
    CHECK(d.until([&] { return d.shows("Lifetime: 12-8"); }));  // the player's own card
    d.click("Join a Battle Now!");
    d.until([&] { return d.shows("SEARCHING"); });
    d.run(1);
    d.shot("arena-searching");
    // Asks the sandbox afresh on each call, so the comparison after the fight sees the stored
    // losses and not a number kept by the client.
    const auto lost = [&] { return box.player()["weekly"]["brindle"]["losses"].toInt(); };
    const int before = lost();
    d.fight("Continue");
    CHECK(lost() == before + 1);
    CHECK(d.until([&] { return d.shows("Fallen Tamlings"); }));
    d.click("Continue");
    CHECK(d.until([&] { return d.shows("Join a Battle Now!"); }));
    // The client's wins must match the server's once the lobby is back; a lobby that kept its old
    // numbers could differ here.
    CHECK(G::player->weeklyStats.brindleWins == box.player()["weekly"]["brindle"]["wins"].toInt());
    d.run(2);
    d.shot("arena-weekly");
}

TEST_CASE("arena: a winner gets the prize, and returns to the same arena") {
    // The state in "before" lies just short of a reward, so a single win brings it: 2 weekly wins
    // become "3 Wins", and 2 daily wins become "3/3".
    const struct {
        const UI::Type& open;
        const char *arena, *before, *join, *prize, *after;
    } arenas[] = {
        {UI::LOAD_BATTLE_ARENA_UI, "normal", R"({"weekly": {"brindle": {"wins": 2}}})", "Join a Battle Now!",
         "Congratulations! You have received a weekly reward.", "3 Wins"},
        {UI::LOAD_VALOR_ARENA_UI, "valor", R"({"weekly": {"valor": {"current_streak": 4}}})",
         "Join a Platinum Battle Now!", "Congratulations! You have received a weekly reward.", "3/100"},
        {UI::LOAD_DAILY_ARENA_UI, "daily", R"({"daily": {"wins": 2}})", "Join a Daily Arena Battle!",
         "Congratulations! You have received a daily reward.", "3/3"}};
    for (const auto& a : arenas) {
        CAPTURE(a.arena);
        Sandbox box;
        Contest d(box);
        Value team = box.player()["tamlings"];
        for (const auto& member : Value(team).members())
            team.set(member.name, Value(member.value).set("level", 35));
        box.set(parseJson(a.before).value.set("tamlings", team));
        const auto rival = make<Quitter>(box, a.arena);
        // The rival must be connected before the player joins, so that there is someone to be
        // matched with.
        d.until([&] { return rival->seeker->connected(); });
        d.stage.emit(a.open, UI());
        d.click(a.join);
        d.fight("Continue");
        CHECK(d.until([&] { return d.shows(a.prize); }));
        // The prize lies over the lobby's return, so it is closed before the join button and the
        // new score are looked for.
        core::PopupWindowManager::forceCloseTopPopup();
        CHECK(d.until([&] { return d.shows(a.join) && d.shows(a.after); }));
        d.run(2);
        d.shot("arena-won-" + std::string(a.arena));
    }
}

TEST_CASE("arena: the fight has music of its own, and its ground does not flash before it is darkened") {
    const auto sounds = make<core::SoundManager>();
    Sandbox box;
    InArena d(box);
    const auto plays = [](const char* file) {
        // There may be no music at the moment; the null check lets the caller keep polling until
        // some starts.
        const Ref<core::SoundItem> music = core::SoundManager::currentMusic();
        return music && music->mp3Loader->url.ends_with(file);
    };
    d.click("Join a Battle Now!");
    CHECK(d.until([&] { return plays("battle/intro.mp3"); }));
    uint32_t ground = 0, brightest = 0;  // below the panels that show both sides
    // Watches the blue part of one pixel for a second of game time; "end" is computed once, when
    // the lambda is made. With values of 200 and then 60, brightest stays 200 while ground ends at
    // 60, and the comparison below fails.
    d.until([&, end = gameTime() + 1] {
        ground = d.stage.screen().pixel(100, 600).argb & 0xff;
        brightest = std::max(brightest, ground);
        return gameTime() > end;
    });
    // A black pixel would pass the comparison below without proving anything, so the ground must
    // be visible at all.
    CHECK(ground > 0);
    CHECK(brightest == ground);
    CHECK(d.until([&] { return plays("battle_arena.mp3"); }));
}

TEST_CASE("arena: a player who leaves the lobby or a loading fight is not called back") {
    Sandbox box;
    InArena d(box);
    d.click("Join a Battle Now!");
    d.until([&] { return d.shows("SEARCHING"); });
    // The first call closes the search, the second the lobby beneath it.
    core::PopupWindowManager::forceCloseTopPopup();
    core::PopupWindowManager::forceCloseTopPopup();
    d.run(1);
    CHECK_FALSE(d.shows("SEARCHING"));
    // Together with the next line this leaves ten seconds in which a match could still call back
    // into the closed windows.
    d.run(9);
    d.until([end = gameTime() + 1] { return gameTime() > end; });
    CHECK_FALSE(d.fighting());

    const auto rival = make<Quitter>(box, "daily");
    // Keeps the fight at its loading screen, where CANCEL can be clicked.
    rival->loads = false;
    d.until([&] { return rival->seeker->connected(); });
    d.stage.emit(UI::LOAD_DAILY_ARENA_UI, UI());
    d.click("Join a Daily Arena Battle!");
    d.until([&] { return d.fighting(); });
    d.click("CANCEL");
    int ground = 0, fall = 0;  // how red it is, and by how much at most that fell in a frame
    d.until([&] {
        // Only drops count: a step from 200 to 185 gives 15 and passes, a cut from 200 to 0 gives
        // 200. A rise gives a negative number, which max() ignores.
        const int before = ground;
        ground = int(d.stage.screen().pixel(100, 600).argb >> 16 & 0xff);
        fall = std::max(fall, before - ground);
        return !d.fighting();
    });
    CHECK(fall < 20);  // it fades
    CHECK(d.until([&] { return d.shows("Join a Daily Arena Battle!"); }));
    CHECK_FALSE(d.fighting());

    // Breaks a single connection to the fight, so the player meets a closed connection after the
    // fight has come up.
    box.misbehave("fight", {.drop = true, .times = 1});
    d.click("Join a Daily Arena Battle!");
    d.until([&] { return d.fighting(); });
    d.click("Okay");  // the connection was closed
    CHECK(d.until([&] { return d.shows("Join a Daily Arena Battle!"); }));
}

TEST_CASE("arena: a cancelled search never starts a fight") {
    Sandbox box;
    InArena d(box);
    // Expects a search to be on the screen and leaves the lobby open for the next one. REQUIRE
    // ends the test if the window stays, because the later clicks would then hit the wrong screen.
    const auto cancelled = [&](const char* when) {
        CAPTURE(when);
        d.click("Cancel");
        REQUIRE(d.until([&] { return !d.shows("SEARCHING"); }));
        d.run(9);  // long enough for an opponent to be found
        d.until([end = gameTime() + 1] { return gameTime() > end; });
        CHECK_FALSE(d.fighting());
    };
    // The answer takes 0.3 seconds, so the click on Cancel comes while the request is still under
    // way.
    box.misbehave("/battle_arena/server/", {.delay = 0.3, .times = 1});
    d.click("Join a Battle Now!");
    cancelled("before the web server has answered");
    box.misbehave("arena", {.refuse = true});
    d.click("Join a Battle Now!");
    d.run(2);
    cancelled("while nobody can connect");
    // Lifts the refusal; otherwise the third search would again fail to connect instead of looking
    // for opponents.
    box.behave();
    d.click("Join a Battle Now!");
    d.run(1);
    cancelled("while others are sought");
    // A search that is left alone must still lead to a fight. This shows that the fights above
    // were missing because of the cancelling and not because none could start.
    d.click("Join a Battle Now!");
    CHECK(d.until([&] { return d.fighting(); }));
}

TEST_CASE("arena: the player reads about every failure, and can go on") {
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
    // Three kinds of failure: no connection, an answer without a RESULT, and a RESULT that refuses
    // with words of its own.
    const sandbox::Mood moods[] = {
        {.refuse = true}, {.reply = "[]"}, {.reply = R"([["RESULT", false, {"msg": "Not today."}]])"}};
    for (const auto& arena : arenas)
        for (const sandbox::Mood& mood : moods) {
            CAPTURE(arena.path);
            CAPTURE(mood.reply);
            box.misbehave(arena.path, mood);
            d.stage.emit(arena.open, UI());
            // Only the third mood brings a text for the player, and that text wins. The first two
            // have none, so the arena's own sentence is expected.
            const char* words = mood.reply.find("Not today") == std::string::npos ? arena.lost : "Not today.";
            CHECK(d.until([&] { return d.shows(words); }));
            d.click("Okay");
            // Must come before "Try Again", or the repeated request would fail in the same way.
            box.behave();
            d.click("Try Again");
            CHECK(d.until([&] { return d.shows("Instant Heal"); }));
            core::PopupWindowManager::forceCloseTopPopup();
            CHECK(d.free());
        }
}

TEST_CASE("arena: players see their own record even if the ranking is missing") {
    Sandbox box;
    // Set before InArena is made, since its constructor already opens the lobby and so starts the
    // requests.
    box.misbehave("/battle_arena/leaderboard", {.refuse = true});
    InArena d(box);
    CHECK(d.until([&] { return d.shows("Lifetime: 12-8"); }));
    box.behave();
    d.click("Try Again");
    CHECK(d.until([&] { return d.shows("Oskar Lind"); }));
}

TEST_CASE("arena: the ranking is shown even if the player may not fight") {
    Sandbox box;
    InWorld d(box);
    box.misbehave("/battle_arena/player", {.refuse = true});
    d.stage.emit(UI::LOAD_BATTLE_ARENA_UI, UI());
    // The record and the ranking must both appear although the request for the player's arena data
    // is refused, so neither may wait for it.
    CHECK(d.until([&] { return d.shows("Lifetime: 12-8") && d.shows("Oskar Lind"); }));
}

TEST_CASE("arena: says why a team may not join") {
    Sandbox box;
    InArena d(box, UI::LOAD_VALOR_ARENA_UI);
    d.until([&] { return d.shows("0/100"); });
    d.run(2);
    // The sentence about earned Platinum appears only while the pointer rests on the bar.
    d.move({488, 139});  // the bar
    CHECK(
        d.until([&] { return d.shows("You have earned 0 of 100 Platinum in Brindle Kingdom this week."); }));
    d.click("Join a Platinum Battle Now!");
    CHECK(d.until([&] {
        return d.shows(
            "All the Tamlings in your current team must be level 35 to fight in the Platinum Arena.");
    }));
    d.click("Okay");
    d.run(1);
    auto& team = G::player->tamlingsNew;
    // Cuts the team of the running client, not the one stored in the sandbox, down to one member.
    // The refusal then names the size of the team instead of its levels.
    team.setTeam({team.active()[0]->playerTamlingID});
    d.click("Join a Platinum Battle Now!");
    CHECK(d.until([&] {
        return d.shows(
            "You must have a complete team consisting of 4 Tamlings to participate in the Platinum "
            "Arena.");
    }));
}

TEST_CASE("arena: a quest completed in a fight is announced before the next fight") {
    Sandbox box;
    InWorld d(box);
    d.stage.emit(TamlingsFightEvent::START_BATTLE_ARENA_FIGHT, TamlingsFightEvent());
    d.run(1);
    // Hands the client a server message directly, while it is in the fight. The notice has to wait
    // for the end of the fight and still come before the lobby.
    core::WebCommandManager::processMessages(
        parseJson(R"([["ACHIEVEMENTS", true, [{"name": "Gladiator"}]]])").value);
    FightEndEvent end;
    // Decides which lobby follows: "normal" leads back to the one with "Join a Battle Now!".
    end.arena = "normal";
    d.stage.emit(FightEndEvent::FIGHT_COMPLETE, end);
    CHECK(d.until([&] { return d.shows("Gladiator"); }));
    d.click("Okay");
    CHECK(d.until([&] { return d.shows("Join a Battle Now!"); }));
}

TEST_CASE("arena: a new week begins without wins") {
    Sandbox box;
    InArena d(box);
    CHECK(d.until([&] { return d.shows("Instant Heal"); }));  // the server's answers are there
    CHECK(G::player->weeklyStats.brindleWins == 5);
    core::PopupWindowManager::forceCloseTopPopup();
    // Eight days, 691200 seconds, are longer than a week, so a new week has begun whatever day the
    // sandbox starts on. The lobby is closed first and opened again, so that it asks the server
    // anew.
    box.pass(8 * 86'400);
    d.stage.emit(UI::LOAD_BATTLE_ARENA_UI, UI());
    CHECK(d.until([&] { return G::player->weeklyStats.brindleWins == 0; }));
    CHECK(d.until([&] { return d.shows("0 Wins"); }));
}

TEST_CASE("arena: hides what the server does not send, and still lets the player fight") {
    // Wraps the data in a successful answer: an empty RESULT followed by the named message. With
    // "{}" this gives [["RESULT",true,{}],["BATTLE_ARENA_REWARDS",true,{}]].
    const auto messages = [](const char* name, const char* told) {
        return Value::list({Value::list({Value("RESULT"), Value(true), Value::object()}),
                            Value::list({Value(name), Value(true), parseJson(told).value})});
    };
    // The answers tell a little more each time: nothing, a time with no rewards, then a reward.
    // None of them holds the player's wins.
    const char* const weekly[] = {
        "{}", R"({"time": 9, "rewards": []})",
        R"({"time": 9, "rewards": [{"type": "gold", "name": "Gold", "streak": 0}]})"};
    const char* const daily[] = {"{}", R"({"time": 9, "rewards": [{"type": "gold", "name": "Gold"}]})",
                                 R"({"time": 9, "rewards": [], "last_rewards": [{}]})"};
    Sandbox box;
    InWorld d(box);
    for (int i : {0, 1, 2}) {
        CAPTURE(i);
        box.answer("/battle_arena/player", messages("BATTLE_ARENA_REWARDS", weekly[i]));
        box.answer("/battle_arena/leaderboard", messages("BATTLE_ARENA_LEADERBOARD", "{}"));
        d.stage.emit(UI::LOAD_BATTLE_ARENA_UI, UI());
        d.run(2);
        d.click("Join a Battle Now!");
        CHECK(d.until([&] { return d.shows("SEARCHING"); }));
        d.click("Cancel");
        d.run(1);
        // A time that was not told must not be shown as one that has run out.
        CHECK_FALSE(d.shows("Time Left: 0 Days, 0 Hours, 0 Minutes"));
        d.shot("arena-weekly-untold" + std::to_string(i));
        core::PopupWindowManager::forceCloseTopPopup();

        box.answer("/battle_arena/player/daily", messages("BATTLE_ARENA_REWARDS_DAILY", daily[i]));
        d.stage.emit(UI::LOAD_DAILY_ARENA_UI, UI());
        d.run(2);
        // Dashes stand for a count the server has not sent; a zero would claim that the player has
        // no wins.
        CHECK(d.until([&] { return d.shows("--/--"); }));
        CHECK_FALSE(d.shows("0 Wins"));
        d.shot("arena-daily-untold" + std::to_string(i));
        core::PopupWindowManager::forceCloseTopPopup();
        d.run(1);
    }
}

TEST_CASE("arena: a day that ends while the lobby is open begins anew there") {
    // The day ends in two ways: while the game runs on, or in one leap of the clocks during which
    // no frame is played.
    for (const bool asleep : {false, true}) {
        CAPTURE(asleep);
        Sandbox box;
        InWorld d(box);
        // Moves the sandbox to 30 seconds before midnight. If it began 80000 seconds into a day,
        // 6400 would be left and 6370 would be passed.
        box.pass(double(86'400 - Sandbox::begins % 86'400) - 30);
        d.stage.emit(UI::LOAD_DAILY_ARENA_UI, UI());
        CHECK(d.until([&] { return d.shows("1/3"); }));
        if (asleep) {
            box.pass(30);
            // The sandbox counts in seconds and the wall clock in milliseconds, so both leap by
            // the same half minute.
            setWallTime(wallTime() + 30'000);
        } else
            d.run(30);
        CHECK(d.until([&] { return d.shows("0/3"); }, 5));
    }
}
