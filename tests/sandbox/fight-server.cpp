/*
 * Plays fights, duels and arena matches against the sandbox's line servers with scripted clients,
 * and checks what each of them hears. A request to the sandbox, or a Guest's search at a match
 * server, yields a place in a game; a Player made from that place joins the fight and answers its
 * turns through its replaceable turn function. Nothing is awaited in the constructors: the tests
 * run the Driver until a client has heard a given message, and move the sandbox's clock with
 * box.pass where a time limit matters. Sandbox and Driver are made anew for each test, so sessions
 * and players do not carry over.
 */
#include "fighter.h"

namespace {

// The session joins an existing query with an ampersand, or else starts one:
// "/sandbox/fight?zone=3" gets "&PHPSESSID=...", "/duel/request/5" gets "?PHPSESSID=...". The
// result is the third element of the first message in the answer, which is where its content is.
Value found(Sandbox& box, const std::string& command, const std::string& session) {
    return box.ask(command + (command.find('?') == command.npos ? "?" : "&") + "PHPSESSID=" + session)
        .at(0)
        .at(2);
}
int pidOf(Sandbox& box, const std::string& session) {
    return box.ask("/sandbox/player?PHPSESSID=" + session)["pid"].toInt();
}
// Two players have asked each other for a duel. Returns what the match server has told each of them.
std::pair<Value, Value> match(Driver& d, Sandbox& box) {
    const std::string a = box.enter("advanced", "a"), b = box.enter("advanced", "b");
    const int first = pidOf(box, a), second = pidOf(box, b);
    // The request must exist before b looks for it: the check further down expects b to be told
    // the pid of a.
    found(box, "/duel/request/" + std::to_string(second), a);
    const auto seek = [&](const std::string& session, int pid, int rival) {
        return make<Guest>(
            box.lines["duel"], "FIND",
            std::vector<Value::Member>{
                {"session", session}, {"pid", pid}, {"friend_pid", rival}, {"game", "brindle"}});
    };
    // a searches before b has agreed, and b only after saying yes, so the match server has to keep
    // the first search open until its counterpart comes.
    const auto one = seek(a, first, second);
    CHECK(box.ask("/duel/check_duel/?PHPSESSID=" + b).at(1).at(2)["friend"]["pid"].toInt() == first);
    CHECK(found(box, "/duel/respond/" + std::to_string(first) + "/yes", b).has("host"));
    const auto other = seek(b, second, first);
    d.until([&] { return one->has("MATCH_FOUND") && other->has("MATCH_FOUND"); });
    // MATCH_FOUND gets the pid of its receiver added, because the Player constructor with two
    // arguments reads the pid from the place it is given.
    return {one->last["MATCH_FOUND"].set("pid", first), other->last["MATCH_FOUND"].set("pid", second)};
}
// Then both join the fight.
std::pair<Ref<Player>, Ref<Player>> duel(Driver& d, Sandbox& box) {
    const auto [one, other] = match(d, box);
    return {make<Player>(box, one), make<Player>(box, other)};
}

}  // namespace

TEST_CASE("fight server: a wild fight from its first message to its result") {
    Driver d;
    Sandbox box;
    const std::string session = box.enter();
    const Value before = box.player();
    const auto me = make<Player>(box, found(box, "/sandbox/fight?zone=3", session));
    d.until([&] { return me->has("GAME_RESULT"); });
    // heard holds the command names in order, each followed by a space, so this fixes the exact
    // first four messages. GAME_ENTER_TAMLING comes twice, once for each side.
    CHECK(me->heard.starts_with("GAME_PLAYERS GAME_ENTER_TAMLING GAME_ENTER_TAMLING GAME_TURN_START "));
    CHECK(me->heard.ends_with("TAMLING_DIED GAME_OVER GAME_RESULT "));
    // Both are references into me->last, so they would change if another GAME_RESULT came. A
    // message is a list with its type at 0 and its content at 2.
    const Value &result = me->last["GAME_RESULT"], &said = result["messages"].at(0);
    CHECK(result["winner_pid"].toInt() == me->pid);  // level 14 against 6 at most
    CHECK(said.at(0) == Value("RESULT"));
    CHECK(said.at(2)["xp"].size() == 4);
    // Experience gained by one team member: the total in the result minus the total announced when
    // the fight began. The result is keyed by the Tamling's id as text, the team by position, so
    // the id is taken from the team first.
    const auto learned = [&](size_t i) {
        const Value& t = me->last["GAME_PLAYERS"]["player1"]["tamlings"].at(i);
        return said.at(2)["xp"].at(t["player_tamling_id"].toText())["xp"].toInt() - t["xp"]["xp"].toInt();
    };
    CHECK(learned(2) == learned(3));  // neither has fought; the first had too much for its level
    const Value player = box.player();
    CHECK(player["minor_currency"].toInt() > before["minor_currency"].toInt());
    CHECK(player["facts"]["win.wild"].toInt() == before["facts"]["win.wild"].toInt() + 1);
    // Asking again after the result must open a new fight, not lead back to the finished one.
    CHECK(found(box, "/sandbox/fight", session)["game_id"] != me->last["GAME_PLAYERS"]["game_id"]);
}

TEST_CASE("fight server: a capture, its name, the free try, and the bought one that never fails") {
    Driver d;
    Sandbox box;
    const std::string session = box.enter();
    const size_t before = box.player()["tamlings"].size();
    box.dice(1);
    const auto me = make<Player>(box, found(box, "/sandbox/fight?zone=3", session));
    // With this the player tries a capture in each turn and never attacks, so the opponent is not
    // worn down by moves.
    me->turn = [&] { me->line->send("GAME_CAPTURE_TAMLING"); };
    d.until([&] { return me->has("TAMLING_NOT_CAPTURED"); });
    // A second free try is refused, and the player's turn goes on.
    d.until([&] { return me->has("GAME_TURN_START GAME_TURN_START GAME_TURN_START "); });
    CHECK_FALSE(me->has("TAMLING_CAPTURED"));
    me->turn = [&] { me->line->send("GAME_CAPTURE_TAMLING_PURCHASED"); };
    d.run(0.2);
    CHECK_FALSE(me->has("TAMLING_CAPTURED"));  // nothing was bought
    // The turn function is still in place and sends the purchased capture at each turn start, so
    // the test need not send anything itself once the purchase is there.
    box.set(Value().set("captures_bought", 1));
    d.until([&] { return me->has("TAMLING_CAPTURED"); });
    // The capture alone does not end the fight; the server first waits for the name sent below.
    CHECK_FALSE(me->has("GAME_OVER"));
    me->line->send("GAME_NAME_TAMLING", {{"name", " Sir <b>Tom</b> 2"}, {"player_tamling_id", 900}});
    d.until([&] { return me->has("GAME_OVER GAME_RESULT "); });
    const Value tamlings = box.player()["tamlings"];
    REQUIRE(tamlings.size() == before + 1);
    // The angle brackets and slashes go, and so does the leading space: " Sir <b>Tom</b> 2"
    // becomes "Sir bTomb 2". The letters of the tags stay, as does the space before the 2. The new
    // Tamling is expected as the last member.
    CHECK(tamlings.members().back().value["name"] == Value("Sir bTomb 2"));
    CHECK(me->last["GAME_RESULT"]["messages"].at(1).at(2)["tamlings"].size() == 1);
}

TEST_CASE("fight server: used items leave the inventory, and items bought meanwhile stay") {
    Driver d;
    Sandbox box;
    const std::string session = box.enter();
    box.set(Value().set("items", Value().set("107", 1).set("102", 1)));
    box.dice(1);  // with this seed the opponent leaves no loot
    const auto me = make<Player>(box, found(box, "/sandbox/fight?zone=3", session));
    bool used = false;
    me->turn = [&] {
        // std::exchange returns the old value, so the first turn goes on to use the item, and
        // later turns play the first move.
        if (std::exchange(used, true)) return me->useMove(0);
        // Stands for a purchase during the fight: item 102 rises from 1 to 4 while 107 is still
        // there once.
        box.set(Value().set("items", Value().set("107", 1).set("102", 4)));
        me->line->send("GAME_USE_ITEM", {{"item_id", 107}});
    };
    d.until([&] { return me->has("GAME_RESULT"); });
    // The fight may only take away what was used. Writing back the inventory from its start would
    // leave 102 at 1 and lose three. Item 107, used up, must be gone from the object and not stay
    // with a count of 0.
    CHECK(box.player()["items"] == Value().set("102", 4));
}

TEST_CASE("fight server: both sides of a duel hear the same") {
    Driver d;
    Sandbox box;
    const auto [a, b] = duel(d, box);
    // The comma operator moves the sandbox's clock by one second at each check of the condition,
    // and then gives the condition its value.
    d.until([&] { return box.pass(1), a->has("GAME_RESULT") && b->has("GAME_RESULT"); }, 60);
    // This compares names and order but not contents, so the winner is compared separately.
    CHECK(a->heard == b->heard);
    CHECK(a->last["GAME_RESULT"]["winner_pid"] == b->last["GAME_RESULT"]["winner_pid"]);
    const Value& config = a->last["GAME_PLAYERS"]["config"];
    CHECK(config["duel"].toBool());
    CHECK(config["battle_arena"].toBool());
    for (const Value& t : box.player()["tamlings"].values()) CHECK(t["hurt"].toDouble() <= 0.4);
}

TEST_CASE("fight server: nobody can take the other player's seat") {
    Driver d;
    Sandbox box;
    const auto [one, other] = match(d, box);
    // The place belongs to the first player, but the pid is that of the second, who has not joined
    // yet.
    const auto thief = make<Player>(box, one, other["pid"].toInt());
    d.until([&] { return !thief->heard.empty(); });
    // Exactly one message: the thief gets no look at GAME_PLAYERS before the refusal.
    CHECK(thief->heard == "KILL ");
    // The refused attempt must not use up the seat, so its owner can still join.
    const auto owner = make<Player>(box, other);
    d.until([&] { return !owner->heard.empty(); });
    CHECK(owner->has("GAME_PLAYERS"));
}

TEST_CASE("fight server: a player who leaves loses, and a sleeping one misses the turn") {
    Driver d;
    Sandbox box;
    const auto [a, b] = duel(d, box);
    // An empty function leaves the turn unanswered, so the clock moved below runs it out.
    a->turn = [] {};
    d.until([&] { return box.pass(1), a->has("GAME_TURN_EXPIRED"); });
    box.set(Value().set("xp", 1437));  // even a defeat brings the latest player, b, the next rank
    // Nothing more is sent for b; closing the line has to be enough to give a the victory.
    b->line->close();
    d.until([&] { return a->has("GAME_RESULT"); });
    CHECK(a->last["GAME_RESULT"]["winner_pid"].toInt() == a->pid);
    const std::string later = toJson(box.ask("/player_flash/credits?PHPSESSID=b"));
    CHECK(later.find("\"RANK\"") != later.npos);  // it is told when the player is back
}

TEST_CASE("fight server: refused choices do not make a turn in a duel longer") {
    Driver d;
    Sandbox box;
    const auto [a, b] = duel(d, box);
    // The function is stored in the player itself, so it takes a plain pointer; a Ref in there
    // would make the player hold itself. Each turn start brings another refused item, and if a
    // refusal began the time anew, the expiry awaited below would never come.
    a->turn = [a = a.get()] { a->line->send("GAME_USE_ITEM", {{"item_id", 0}}); };
    d.until([&] { return box.pass(1), a->has("GAME_TURN_EXPIRED"); });
}

TEST_CASE("fight server: the computer waits for slow pictures, another player does not") {
    Driver d;
    Sandbox box;
    const auto me = make<Player>(box, found(box, "/sandbox/fight?zone=3", box.enter()));
    // Must be set before the driver runs, and match below already runs it. Otherwise hear would
    // answer GAME_PLAYERS with GAME_PLAYER_READY.
    me->ready = false;
    const auto places = match(d, box);
    const auto a = make<Player>(box, places.first), b = make<Player>(box, places.second);
    b->ready = false;
    d.until([&] { return me->has("GAME_PLAYERS") && a->has("GAME_PLAYERS") && b->has("GAME_PLAYERS"); });
    // One jump of the clock for both fights. The duel, in which just b is not ready, ends with
    // KILL for both sides, while the wild fight has to outlast it.
    box.pass(200);
    d.until([&] { return a->has("KILL") && b->has("KILL"); });
    // Sent by hand, because hear has already passed over GAME_PLAYERS while ready was false.
    me->line->send("GAME_PLAYER_READY");
    d.until([&] { return me->has("GAME_TURN_START"); });
}

TEST_CASE("fight server: a fight without a visible clock waits over lunch") {
    Driver d;
    Sandbox box;
    const auto me = make<Player>(box, found(box, "/sandbox/fight?zone=3", box.enter()));
    int turns = 0;
    // Counts the turn without answering it, so the fight stands still at the player's choice.
    me->turn = [&] { ++turns; };
    d.until([&] { return turns > 0; });
    const std::string before = me->heard;
    box.pass(2 * 3600);
    // Gives the server time to react to the jump of two hours; without it the comparison would
    // hold simply because nothing had been delivered yet.
    d.run(1);
    CHECK(me->heard == before);
    me->turn = [&] { me->useMove(0); };
    // The start of the waiting turn was heard long ago and is not repeated, so the new function
    // has to be called once by hand. Later turns call it through hear.
    me->turn();
    d.until([&] { return me->has("GAME_RESULT"); });
    const Value& player = me->last["GAME_RESULT"]["messages"].at(1).at(2);
    CHECK(player["virtue"]["virtue"] == player["virtue"]["limit"]);  // it has grown meanwhile
}

TEST_CASE("fight server: invalid commands harm neither the server nor the other side") {
    Driver d;
    Sandbox box;
    const auto [a, b] = duel(d, box);
    const auto stranger =
        make<Guest>(box.lines["fight"], "JOIN", std::vector<Value::Member>{{"game_id", "1"}, {"pid", 1}});
    const auto thief = make<Player>(box, a->last["GAME_PLAYERS"], a->pid);  // without the secret name
    // A fixed seed, so that a failure can be repeated with the same choices.
    Random luck(7);
    const char* names[] = {"JOIN",
                           "GAME_PLAYER_READY",
                           "GAME_USE_ABILITY",
                           "GAME_USE_ITEM",
                           "PLAYER_LOADED",
                           "GAME_PLAYER_SWITCH_TAMLING",
                           "GAME_CAPTURE_TAMLING",
                           "GAME_NAME_TAMLING",
                           "",
                           "NOBODY",
                           "GAME_CAPTURE_TAMLING_PURCHASED"};
    // Numbers below, at and beyond the ends of an int (2147483647 is the largest, 1e300 fits
    // none), and then wrong types: text, list, object, null and a truth value.
    const Value values[] = {-1,      0,     1,   2147483647, "x", Value::list({1}), Value::object(),
                            Value(), 1e300, true};
    const auto some = [&] { return values[luck.whole(0, int(std::size(values)) - 1)]; };
    // Every command carries all seven fields with values drawn separately, whether it uses them or
    // not, so each command meets wrong contents in whatever it reads.
    const auto babble = [&](const Ref<Player>& who) {
        who->line->send(names[luck.whole(0, int(std::size(names)) - 1)], {{"pid", some()},
                                                                          {"game_id", some()},
                                                                          {"ability_id", some()},
                                                                          {"item_id", some()},
                                                                          {"player_tamling_id", some()},
                                                                          {"percent", some()},
                                                                          {"name", some()}});
    };
    d.until(
        [&] {
            // The players keep their normal turn function, so valid moves are mixed with the
            // babble and the fight can reach its end. Moving the clock ends turns that the babble
            // has spoilt.
            box.pass(0.5);
            babble(a);
            babble(b);
            return a->has("GAME_RESULT") && b->has("GAME_RESULT");
        },
        60);
    CHECK(stranger->heard == "KILL ");
    CHECK(thief->heard == "KILL ");
    CHECK(a->last["GAME_RESULT"]["winner_pid"] == b->last["GAME_RESULT"]["winner_pid"]);
}

TEST_CASE(
    "match server: an arena matches two players, finds a trainer for one, and forgets cancelled searches") {
    Driver d;
    Sandbox box;
    // Enters the session before searching with it, since the search names the session.
    const auto seek = [&](const std::string& session, const char* arena = "normal") {
        box.enter("advanced", session);
        return make<Guest>(
            box.lines["arena"], "FIND",
            std::vector<Value::Member>{{"session", session}, {"arena", arena}, {"game", "brindle"}});
    };
    const auto gone = seek("gone"), left = seek("left");
    d.until([&] { return gone->has("MATCH_FOUND") && left->has("MATCH_FOUND"); });
    // One of them leaves while the pictures load.
    const auto stays = make<Player>(box, gone->last["MATCH_FOUND"], pidOf(box, "gone"));
    const auto goes = make<Player>(box, left->last["MATCH_FOUND"], pidOf(box, "left"));
    // Neither side reports ready, which keeps the fight in its loading phase until one of them
    // leaves.
    stays->ready = goes->ready = false;
    d.until([&] { return stays->has("GAME_PLAYERS") && goes->has("GAME_PLAYERS"); });
    goes->line->send("PLAYER_LOADED", {{"percent", 30}});
    d.until([&] { return stays->has("GAME_PERCENT_LOADED"); });
    goes->line->send("PLAYER_CANCEL");
    d.until([&] { return stays->has("KILL"); });
    CHECK_FALSE(goes->has("KILL"));

    const auto cancelled = seek("cancelled");
    // there is set after FIND has been sent, so this wait keeps DISCONNECT from overtaking the
    // search it is to cancel.
    d.until([&] { return cancelled->there; });
    cancelled->line->send("DISCONNECT");
    // The cancelled search must be over before the next one starts, or the two could be matched
    // with each other.
    d.until([&] { return cancelled->has("closed"); });
    const auto alone = seek("alone");
    // Unlike the pair above, a lone player needs the clock to move before a trainer is found.
    d.until([&] { return box.pass(1), alone->has("MATCH_FOUND"); });
    const auto me = make<Player>(box, alone->last["MATCH_FOUND"], pidOf(box, "alone"));
    d.until([&] { return box.pass(1), me->has("GAME_RESULT"); }, 60);
    // An npc as the second player shows that the cancelled search was not used as the opponent.
    CHECK(me->last["GAME_PLAYERS"]["player2"]["npc"].toBool());
    CHECK(me->last["GAME_PLAYERS"]["config"]["return"]["arena"] == Value("normal"));

    const auto nowhere = seek("alone", "moon");
    d.until([&] { return nowhere->has("SERVER_MESSAGE"); });
    CHECK(nowhere->last["SERVER_MESSAGE"]["abort"].toBool());
}

TEST_CASE("match server: neighbours accept and decline duels by themselves") {
    Driver d;
    Sandbox box;
    const std::string me = box.enter();
    const int pid = pidOf(box, me);
    struct Row {
        int rival;
        const char* heard;
    };
    // One seeker for each possible end: 201 accepts, 202 declines, and a search for the player's
    // own pid finds nobody to answer and times out.
    for (const Row& r : {Row{201, "MATCH_FOUND "}, {202, "DECLINED "}, {pid, "TIMEOUT "}}) {
        CAPTURE(r.rival);
        const auto seeker =
            make<Guest>(box.lines["duel"], "FIND",
                        std::vector<Value::Member>{
                            {"session", me}, {"pid", pid}, {"friend_pid", r.rival}, {"game", "brindle"}});
        d.until([&] { return box.pass(1), !seeker->heard.empty(); }, 60);
        // The whole string is compared, so a second message beside the expected one would fail
        // too.
        CHECK(seeker->heard == r.heard);
    }
    // The two escapes are the UTF-8 bytes of an e with two dots. The space after them matters: a
    // hexadecimal digit there would be read as part of the escape.
    CHECK(found(box, "/duel/request/203", me)["msg"] == Value("Zo\xc3\xab is not here right now."));
}

TEST_CASE("arena: wins are counted, and bring the right prizes") {
    struct Row {
        const char *arena, *before, *prize;
        int platinum;  // for the fight itself
    };
    // Each row gives the state before a win. With 2 weekly wins this is the third, which is
    // rewarded; with 3 it is the fourth, which is not. A streak of 4 becomes 5 and pays, unless
    // best_paid is already 5. With 98 valor earned the fight brings 2 instead of the 3 in the next
    // row, which fits a limit of 100.
    for (const Row& r :
         {Row{"normal", R"({"weekly":{"brindle":{"wins":2}}})", "WEEKLY_REWARD", 1},
          {"normal", R"({"weekly":{"brindle":{"wins":3}}})", "", 1},
          {"valor", R"({"valor_earned":{"brindle":98},"weekly":{"valor":{"current_streak":4}}})",
           "VALOR_STREAK_REWARD", 2},
          // This week's is paid.
          {"valor", R"({"weekly":{"valor":{"current_streak":4,"best_paid":5}}})", "", 3},
          {"daily", R"({"daily":{"wins":2}})", "DAILY_REWARD", 0}}) {
        CAPTURE(r.before);
        Driver d;
        Sandbox box;
        std::vector<Ref<Guest>> seekers;
        for (const std::string who : {"strong", "weak"}) {
            box.enter("advanced", who);
            // Level 35 against level 1 decides the winner beforehand, with both sides playing just
            // their first move.
            const int level = who == "strong" ? 35 : 1;
            const Value team =
                Value().set("1", Value().set("tamling_id", 1).set("level", level).set("order", 0));
            Value state = parseJson(r.before).value;
            // Both players get the same earlier wins, so a missing prize for the weak one comes
            // from the defeat and not from the state.
            box.ask("/sandbox/set?PHPSESSID=" + who,
                    "data=" + encodeSegment(toJson(state.set("tamlings", team))));
            seekers.push_back(make<Guest>(
                box.lines["arena"], "FIND",
                std::vector<Value::Member>{{"session", who}, {"arena", r.arena}, {"game", "brindle"}}));
        }
        d.until([&] { return seekers[0]->has("MATCH_FOUND") && seekers[1]->has("MATCH_FOUND"); });
        const auto strong = make<Player>(box, seekers[0]->last["MATCH_FOUND"], pidOf(box, "strong"));
        const auto weak = make<Player>(box, seekers[1]->last["MATCH_FOUND"], pidOf(box, "weak"));
        d.until([&] { return box.pass(1), strong->has("GAME_RESULT") && weak->has("GAME_RESULT"); });

        // Joins the types of the prize messages, so one comparison covers the right prize, a
        // surplus one and none at all.
        const auto told = [](const Ref<Player>& who) {
            std::string all;
            for (const Value& message : who->last["GAME_RESULT"]["messages"].items())
                if (message.at(0).text().ends_with("_REWARD")) all += message.at(0).text();
            return all;
        };
        CHECK(told(strong) == r.prize);
        CHECK(told(weak) == "");
        int platinum = 0;
        // Counts just the rewards inside the RESULT message, apart from what the prize messages
        // bring.
        for (const Value& reward : strong->last["GAME_RESULT"]["messages"].at(0).at(2)["rewards"].items())
            if (reward["type"] == Value("valor")) platinum += reward["count"].toInt();
        CHECK(platinum == r.platinum);
    }
}

TEST_CASE("arena: the leaderboard includes the players of the sandbox, and starts anew each week") {
    Driver d;
    Sandbox box;
    const std::string me = box.enter("advanced", "me");
    box.enter("advanced", "anna");
    const auto wins = [&] {
        // anna stays at -1 if no row carries her pid, which tells a missing row from one with 0
        // wins.
        int neighbours = 0, anna = -1;
        const Value all = box.ask("/battle_arena/leaderboard?PHPSESSID=" + me);
        for (const Value& message : all.items())
            for (const Value& row : message.at(2)["leaderboard"].items())
                if (row["pid"].toInt() == pidOf(box, "anna"))
                    anna = row["weekly_pvp_wins"].toInt();
                else
                    neighbours += row["weekly_pvp_wins"].toInt();
        return std::pair(neighbours, anna);
    };
    // The friends' list must agree, because the game shows the latest number.
    const Value told = box.ask("/player_flash/friends/?PHPSESSID=" + me);
    CHECK(toJson(told).find("Maren") != std::string::npos);
    CHECK(toJson(told).find("weekly_pvp_wins") == std::string::npos);
    constexpr int week = 7 * 86'400;
    // Moves the clock to one minute before the end of the week. If the sandbox began 100,000
    // seconds into a week of 604,800, this passes 504,740.
    box.pass(double(week - Sandbox::begins % week - 60));
    CHECK(wins().first > 12);
    CHECK(wins().second == 5);
    // 90 seconds from there lead 30 seconds into the new week.
    box.pass(90);
    // The 0 for anna also shows that she is still listed, as a missing row would give -1.
    CHECK(wins() == std::pair(0, 0));
}
