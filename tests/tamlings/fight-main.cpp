/*
 * Plays whole fights against a pretended server. A test sends lines of the fight protocol through
 * Duel, clicks as the player would, and checks what the screen shows, which messages came back and
 * which end events were raised. The shared texts follow the order of a normal fight: the players,
 * then after GAME_PLAYER_READY the creatures that enter, then a turn; replaced changes a detail of
 * them for a special case. Driver moves the time on, so long waits are stepped through.
 */
#include "core/remote/WebCommandManager.h"
#include "fight-server.h"
#include "press.h"
#include "tamlings/ui/UITutorialArrowManager.h"

using namespace tamlings::battle;

namespace {

// The player has creatures 501 and 502, the wild one is 900.
const std::string players =
    R"(GAME_PLAYERS "config": {"tutorial": "0", "not_obtained": [12], "return": {"arena": "daily"}}, "player1": {"pid": 7, "name": "Ann", "inventory": [{"item_id": 3, "name": "Potion", "category": "potion", "item_count": 1}], "tamlings": [{"player_tamling_id": 501, "pid": 7, "order": 0, "name": "Moss", "level": 5, "current_health": 40, "max_health": 40, "xp": {"xp": 10, "xp_needed": 100}, "abilities": [{"slot": 0, "ability_id": 11, "name": "Bash", "element_id": 7, "attack_swf": "impact_bash.swf", "attack_class": "Bash", "max_charges": 2}]}, {"player_tamling_id": 502, "pid": 7, "order": 1, "name": "Fern", "current_health": 30, "max_health": 30}]}, "player2": {"pid": -1, "name": "Wild", "npc": true, "tamlings": [{"player_tamling_id": 900, "tamling_id": 12, "order": 0, "name": "Grub", "evolution_name": "Grub", "current_health": 50, "max_health": 50}]}
)";
const std::string enter = R"(GAME_ENTER_TAMLING "pid": -1, "player_tamling_id": 900
GAME_ENTER_TAMLING "pid": 7, "player_tamling_id": 501
)";
const std::string turn = "GAME_TURN_START \"pid\": 7, \"seconds\": 30, \"capture_chance\": 37\n",
                  ended = "GAME_TURN_ENDED \"pid\": 7\n";
// Moss has 10 xp in the players text and 45 here, which the result screen shows as "+35xp". The
// PLAYER message travels inside GAME_RESULT and has to be handled however the fight ends.
const std::string result = R"(GAME_OVER
GAME_RESULT "winner_pid": 7, "messages": [["RESULT", true, {"code": "c5", "xp": {"501": {"xp": 45}}, "rewards": [{"type": "gold", "count": 25}]}], ["PLAYER", true, {"minor_currency": 125}]]
)";
// Builds an ACTION_RESULT with one Bash. The text in more is placed inside the detail after a
// comma, so it must hold at least one JSON member, such as "hp": -18.
std::string hits(int from, int to, const std::string& more) {
    return "ACTION_RESULT \"pid\": " + std::to_string(from) +
           R"(, "type": "ability", "details": [{"from_pid": )" + std::to_string(from) +
           R"(, "target_pid": )" + std::to_string(to) +
           R"(, "hit": true, "ability": {"name": "Bash", "element_id": 7, "attack_swf": "impact_bash.swf", "attack_class": "Bash"}, )" +
           more + "}]\n";
}

std::string replaced(std::string text, std::string_view piece, std::string_view by) {
    // Replaces the first match only; a piece that is not in the text makes replace throw, so a
    // changed text cannot go unnoticed.
    return text.replace(text.find(piece), piece.size(), by);
}

// Waits for GAME_PLAYER_READY before the creatures enter, then until the turn is shown. Tests that
// need other lines between these steps send them on their own.
void reachFirstTurn(Duel& duel, const std::string& who = players) {
    duel.say(who);
    duel.d.until([&] { return duel.heard("GAME_PLAYER_READY"); });
    duel.say(enter + turn);
    duel.d.until([&] { return duel.d.shows("It's your turn!"); });
}

}  // namespace

TEST_CASE("fight: a turn, a failed capture, a bought one, a name, the result") {
    Duel duel;
    Driver& d = duel.d;
    reachFirstTurn(duel);
    CHECK(d.shows("37%"));

    d.click("BASH");
    d.run(0.5);
    CHECK(duel.neverHeard("GAME_USE_ABILITY"));  // it takes a second click
    d.click("BASH");
    d.until([&] { return duel.heard(R"("ability_id":11)"); });
    CHECK(d.shows("Moss uses Bash."));
    // The answer comes in one go: the turn ends, Bash takes 18 of 50 and leaves 32, the opponent
    // poisons, and the next turn begins. The messages have to be shown one after another although
    // all have arrived.
    duel.say(ended + hits(7, -1, R"("hp": -18, "elemental_bonus": true, "elemental_positive": true)") +
             hits(-1, 7, R"("status_effect": {"type": "poison"})") + turn);
    d.until([&] { return d.shows("32/50"); });
    d.until([&] { return d.shows("Bash does extra elemental damage!"); });
    d.until([&] { return d.shows("critical"); });
    d.run(0.6);  // the opponent begins at once, but this must stay readable
    CHECK(d.shows("Bash does extra elemental damage!"));
    d.until([&] { return d.shows("It's your turn!"); });

    // One free attempt, then an offer.
    TamlingsGlobals::player->setBalance(Currency::Platinum, 12);
    duel.game.answer = Value::object();
    const Point capture{568, 105};
    d.click(capture);
    d.until([&] { return duel.heard("GAME_CAPTURE_TAMLING"); });
    duel.say(ended + "TAMLING_NOT_CAPTURED\n" + turn);
    d.until([&] { return d.shows("It's your turn!"); });
    d.run(8);
    // The second attempt in the fight is not free but offered for 10 Platinum, so 2 of the 12
    // remain.
    d.click(capture);
    d.click("Capture now for 10");
    d.until([&] { return duel.heard("GAME_CAPTURE_TAMLING_PURCHASED"); });
    CHECK(TamlingsGlobals::player->balance(Currency::Platinum) == 2);

    duel.say(ended + "TAMLING_CAPTURED\n" + result);  // all messages wait for the name
    d.click("Rename");
    // The spaces around the name and the # are dropped before it is sent.
    d.type("  Old #Tim ");
    CHECK_FALSE(d.shows("You Won!"));
    d.key(Key::Enter);
    d.until([&] { return duel.heard(R"("name":"Old Tim","player_tamling_id":900)"); });
    d.until([&] { return d.shows("+35xp"); });
    d.click("Continue");
    d.until([&] { return !duel.ends.empty(); });
    // Runs on for a while, since a second end event could still come later.
    d.run(5);
    REQUIRE(duel.ends.size() == 1);
    CHECK((duel.ends[0].victory && duel.ends[0].code == "c5" && duel.ends[0].bossName == "Old Tim"));
}

TEST_CASE("fight: a turn that ends while effects play does not come back") {
    Duel duel;
    Driver& d = duel.d;
    duel.say(players);
    d.until([&] { return duel.heard("GAME_PLAYER_READY"); });
    // The turn begins and ends in the same batch, so by the time the hit brings 40 down to 35
    // there is no turn left to show.
    duel.say(enter + turn + ended + hits(-1, 7, "\"hp\": -5"));
    d.until([&] { return d.shows("35/40"); });
    d.run(1);
    CHECK_FALSE(d.shows("It's your turn!"));
    // Two clicks are what an ability takes and one is enough for a capture attempt; outside a turn
    // neither may be sent.
    d.click(Point{330, 580});
    d.click(Point{330, 580});
    d.click(Point{568, 105});
    d.run(0.5);
    CHECK(duel.neverHeard("GAME_USE_ABILITY"));
    CHECK(duel.neverHeard("GAME_CAPTURE"));

    duel.say(turn);  // the next turn is real
    d.until([&] { return d.shows("It's your turn!"); });
    d.click("Tamlings");
    d.click("Fern");
    d.until([&] { return d.shows("Switch?"); });
    // The time runs out while the question is open: it must close by itself and send nothing.
    duel.say("GAME_TURN_EXPIRED \"pid\": 7\n");
    d.until([&] { return !d.shows("Switch?"); });
    CHECK(duel.neverHeard("GAME_PLAYER_SWITCH_TAMLING"));
    CHECK_FALSE(d.shows("It's your turn!"));

    duel.say(turn);  // now the answer is a moment too late
    d.until([&] { return d.shows("It's your turn!"); });
    d.click("Fern");
    d.click("Yes");
    d.until([&] { return duel.heard("GAME_PLAYER_SWITCH_TAMLING"); });
    // This time the switch was sent, but the turn expired before the server took it. The first
    // creature in the queue must therefore still be the active one.
    duel.say("GAME_TURN_EXPIRED \"pid\": 7\n" + turn);
    d.until([&] { return d.shows("It's your turn!"); });
    CHECK(first<FightHud>(*duel.fight)->player.queue->lineUp()[0]->isActive);
}

TEST_CASE("fight: an item counts as used when the server accepts it") {
    Duel duel;
    Driver& d = duel.d;
    reachFirstTurn(duel);
    d.click("Items");
    d.click("Potion");
    d.click("Potion");
    d.until([&] { return duel.heard("GAME_USE_ITEM"); });
    // A new turn without GAME_TURN_ENDED before it means that the item was refused. It is not used
    // up, but marked as not needed until a turn has really ended.
    duel.say(turn);  // the server refuses it, and begins the turn again
    d.until([&] { return d.shows("Potion would do nothing now."); });
    CHECK(d.shows("Not needed now"));
    d.until([&] { return d.shows("It's your turn!"); });
    duel.say(ended + turn);
    d.until([&] { return !d.shows("Not needed now"); });
    d.click("Potion");
    d.click("Potion");
    d.until([&] { return d.shows("Moss uses Potion."); });
    // GAME_TURN_ENDED is the acceptance: the single potion is counted down now and not when it was
    // clicked.
    duel.say(ended);
    d.until([&] { return d.shows("Used up"); });
}

TEST_CASE("fight: a move that comes too late keeps its uses") {
    Duel duel;
    Driver& d = duel.d;
    reachFirstTurn(duel);
    for (int i = 0; i < 2; ++i) {  // as often as it can be used
        d.click("BASH");
        d.click("BASH");
        d.until([&] { return d.shows("Moss uses Bash."); });
        duel.say("GAME_TURN_EXPIRED \"pid\": 7\n" + turn);
        d.until([&] { return d.shows("It's your turn!"); });
    }
    // Bash has 2 charges, so if an expired turn cost one, this third try would have none left.
    d.click("BASH");
    d.click("BASH");
    d.until([&] { return d.shows("Moss uses Bash."); });
}

TEST_CASE("fight: magic that comes too late can still be used") {
    // The scroll goes in front of the potion, which is why the inserted text ends in a comma.
    // player1 comes first in the text, so it is that inventory which changes.
    const std::string armed = replaced(
        players, R"("inventory": [)",
        R"("inventory": [{"item_id": 5, "name": "Scroll", "category": "special", "item_count": 1}, )");
    Duel duel;
    Driver& d = duel.d;
    reachFirstTurn(duel, armed);
    d.click("Magic");
    d.click("Scroll");
    d.click("Scroll");
    d.until([&] { return duel.heard("GAME_USE_ITEM"); });
    duel.say("GAME_TURN_EXPIRED \"pid\": 7\n" + turn);
    d.until([&] { return d.shows("It's your turn!"); });
    // GAME_TURN_EXPIRED gives the magic back, while GAME_TURN_ENDED further down uses up the one
    // spell of the fight.
    CHECK_FALSE(d.shows("Once per fight"));
    d.click("Scroll");
    d.click("Scroll");
    d.until([&] { return d.shows("Moss uses Scroll."); });
    duel.say(ended);
    d.until([&] { return d.shows("Once per fight"); });
}

TEST_CASE("fight: a message explains damage from confusion, but not from poison") {
    Duel duel;
    Driver& d = duel.d;
    duel.say(players);
    d.until([&] { return duel.heard("GAME_PLAYER_READY"); });
    // The same line of damage to itself comes after both effects, so it is the last status that
    // decides whether confusion is named: 40 to 35 after poison is silent, 35 to 30 after
    // confusion is explained.
    const std::string hurts = "DAMAGE_RESULT \"from_pid\": 7, \"target_pid\": 7, \"hp\": -5\n";
    duel.say(enter + hits(-1, 7, R"("status_effect": {"type": "poison", "rounds": 3})") + hurts + turn);
    d.until([&] { return d.shows("35/40"); });
    CHECK_FALSE(d.shows("Moss is completely confused."));
    duel.say(ended + hits(-1, 7, R"("status_effect": {"type": "confuse", "rounds": 3})") + hurts + turn);
    d.until([&] { return d.shows("30/40"); });
    CHECK(d.shows("Moss is completely confused."));
}

TEST_CASE("fight: a miss and a failed flight are told above the creature") {
    Duel duel;
    reachFirstTurn(duel);
    const std::string miss = replaced(hits(7, -1, "\"hp\": 0"), R"("hit": true)", R"("hit": false)");
    duel.say(ended + miss + "GAME_FLEE \"success\": false\n");
    CHECK(duel.d.until([&] { return duel.d.shows("miss"); }));
    CHECK(duel.d.until([&] { return duel.d.shows("Couldn't run away!"); }));
}

TEST_CASE("fight: a side that sleeps through its turn shows it") {
    Duel duel;
    Driver& d = duel.d;
    duel.say(players);
    d.until([&] { return duel.heard("GAME_PLAYER_READY"); });
    const std::string passed = "GAME_TURN_EXPIRED \"pid\": 7\n";
    // An expired turn alone is no sleep: the text must be absent here and appear once a sleeping
    // creature lets a turn pass.
    duel.say(enter + passed + turn);
    d.until([&] { return d.shows("It's your turn!"); });
    CHECK_FALSE(d.shows("Sleep"));
    duel.say(ended + hits(-1, 7, R"("status_effect": {"type": "sleep", "rounds": 3})"));
    d.until([&] { return d.shows("Sleep"); });
    // Waits until the first notice has gone, or the check after the passed turn would find the old
    // one.
    d.until([&] { return !d.shows("Sleep"); });
    duel.say(passed);
    d.until([&] { return d.shows("Sleep"); });
}

TEST_CASE("fight: a turn begins only for a side with a creature") {
    Duel duel;
    duel.say(players);
    duel.d.until([&] { return duel.heard("GAME_PLAYER_READY"); });
    // This turn comes before a creature has entered. Two clicks on the potion try to act in it;
    // afterwards the proper turn must still begin.
    duel.say(turn);
    duel.d.click("Items");
    duel.d.run(0.1);
    const Point potion = Driver::middle(*duel.d.find("Potion"));
    for (int press = 0; press < 2; ++press) duel.d.click(potion);
    duel.say(enter + turn);
    CHECK(duel.d.until([&] { return duel.d.shows("It's your turn!"); }));
}

TEST_CASE("fight: it ends once, whatever the server does") {
    struct Row {
        const char* what;
        std::string lines;   // the line "-" closes the connection
        const char* button;  // the button that the player must click; null: it ends by itself
        bool victory = false;
        const char* says = "";
    };
    const std::string ready = players + enter + turn;
    // The rows close the connection, kill the fight or flee at different stages, from nothing
    // received to a complete result. A result that follows a KILL or a flight brings no victory,
    // but its PLAYER message still counts.
    const Row rows[] = {
        {"nobody is there", "-", "Okay"},
        {"gone while loading", players + "-", "Okay"},
        {"gone in the middle", ready + hits(7, -1, "\"hp\": -5") + "-", "Okay"},
        {"no result ever comes", ready + "GAME_OVER\n-", "Okay"},
        {"a result, and gone at once", ready + result + "-", "Continue", true},
        {"a result without any", ready + "GAME_OVER\nGAME_RESULT \"winner_pid\": -1, \"messages\": []\n",
         "Continue"},
        {"killed while loading", players + "KILL \"message\": \"We <b>close</b>.\"\n", "Okay", false,
         "We <b>close</b>."},
        {"killed in the fight",
         ready + "KILL \"message\": \"We close.\"\nKILL \"message\": \"Really.\"\n" + result, "Okay"},
        {"fled", ready + "GAME_FLEE \"success\": true\nKILL \"message\": \"Bye\"\n" + result, nullptr},
        {"fled, with nobody on the stage", players + "GAME_FLEE \"success\": true\n", nullptr},
        {"fled, and the next creature never came",
         ready + "TAMLING_DIED \"pid\": 7\nGAME_FLEE \"success\": true\n", nullptr},
        {"strangers and nonsense",
         players +
             "GAME_ENTER_TAMLING \"pid\": 7, \"player_tamling_id\": 4\nTAMLING_CAPTURED\n"
             "TAMLING_DIED \"pid\": 3\nGAME_TAMLING_STATE \"players\": [{}, 5]\nACTION_RESULT \"details\": "
             "[{}]\n"
             "GAME_STATUS_EFFECT_EXPIRATION\nDAMAGE_RESULT\nGAME_EXIT_TAMLING\nNOBODY\n" +
             result + players,
         "Continue", true},
    };
    for (const Row& row : rows) {
        CAPTURE(std::string(row.what));
        Duel duel;
        int news = 0;  // messages after the fight, which count however it ends
        core::WebCommandManager::listen("PLAYER", duel.fight.get(), [&] { ++news; });
        std::string lines = row.lines;
        // The closing "-" is cut off, the lines before it are sent, and then an empty text closes
        // the connection. With "-" alone there is nothing to send first.
        const bool leaves = lines.ends_with("-");
        if (leaves) lines.pop_back();
        if (!lines.empty()) duel.say(lines);
        if (leaves) duel.server.say("");
        duel.d.until([&] { return duel.d.shows(row.says); });
        if (row.button) duel.d.click(row.button);
        duel.d.until([&] { return !duel.ends.empty(); });
        duel.d.run(5);
        REQUIRE(duel.ends.size() == 1);
        // The search becomes 1 or 0 in this comparison: a row whose lines hold a PLAYER message
        // must deliver it exactly once, the others not at all.
        CHECK(news == (row.lines.find("PLAYER\"") != std::string::npos));
        CHECK(duel.ends[0].victory == row.victory);
        CHECK_FALSE(core::PopupWindowManager::isOnScreen());
    }
}

TEST_CASE("fight: when it is over before it begins, the player no longer waits for the other side") {
    const char* const waits = "Looking for the other side...";
    // The notice is shown after a short wait: not yet at 0 seconds, but by 2. The end of the fight
    // must remove it in the second case and keep it from appearing in the first.
    for (const int late : {0, 2}) {
        CAPTURE(late);
        Duel duel;
        duel.d.run(late);
        CHECK(duel.d.shows(waits) == (late > 0));
        duel.say("KILL \"message\": \"This fight is over.\"\n");
        duel.d.until([&] { return duel.d.shows("This fight is over."); });
        duel.d.run(2);
        CHECK_FALSE(duel.d.shows(waits));
    }
    // Here the players are known already, so the loading screen is up when the fight is stopped.
    Duel duel;
    duel.say(players + "KILL \"message\": \"This fight is over.\"\n");
    duel.d.until([&] { return duel.d.shows("This fight is over."); });
    duel.d.run(2);
    CHECK(first<TamlingsLoadScreen>(*duel.fight));  // stands still behind the message
}

TEST_CASE("fight: the arrow of the first fight does not outlast it") {
    Duel duel;
    // The players text has the tutorial at "0"; here it becomes "1", and the arrow manager is tied
    // to this stage before the fight gets that far.
    UITutorialArrowManager::init(duel.d.stage);
    reachFirstTurn(duel, replaced(players, R"("tutorial": "0")", R"("tutorial": "1")"));
    duel.d.until([&] { return duel.d.shows("tutorial arrow"); });
    duel.server.say("");
    duel.d.click("Okay");
    CHECK_FALSE(duel.d.shows("tutorial arrow"));
}

TEST_CASE("fight: the final boss's stage is in its place, even if the screen grows meanwhile") {
    Duel duel;
    duel.say(replaced(players, R"("config": {)", R"("config": {"boss": true, "boss_element": "zir", )"));
    duel.d.until([&] { return first<FightHud>(*duel.fight); });
    duel.d.run(2);
    // The screen grows after the panels exist but before the player is reported ready. The layer's
    // origin must then lie on the new lower edge, 800.
    core::StageProxy::resize(1400, 800, 1);
    duel.d.until([&] { return duel.heard("GAME_PLAYER_READY"); });
    CHECK(first<FightLayer>(*duel.fight)->tamlingLayer->toStage({0, 0}).y == 800);
}

TEST_CASE("fight: a player who has thought for a long time still gets an answer") {
    Duel duel;
    Driver& d = duel.d;
    reachFirstTurn(duel);
    duel.say(ended + "GAME_TURN_START \"pid\": -1, \"seconds\": 100\n");
    d.until([&] { return !d.shows("It's your turn!"); });
    // Neither this wait nor the 200 seconds of thinking below may count as silence of the server.
    // The time runs from the player's request: 3 seconds after it there is no complaint, within 90
    // more there is.
    d.run(110);  // the longest time that an opponent has
    duel.say(turn);
    d.until([&] { return d.shows("It's your turn!"); });
    d.run(200);
    d.click(Point{568, 105});  // a capture attempt: nothing plays before the server's answer
    d.until([&] { return duel.heard("GAME_CAPTURE_TAMLING"); });
    d.run(3);
    CHECK_FALSE(d.shows("The fight server does not answer."));
    d.until([&] { return d.shows("The fight server does not answer."); }, 90);  // after a long silence
    CHECK(d.until([&] { return !first<UIFightTamlingsQueue>(*duel.fight); }));  // the panels leave
}

TEST_CASE("fight: after ten seconds without the server the player is told, and can leave") {
    const char* const waits = "Waiting for the fight server...";
    constexpr Point runAway{214, 495};
    const std::string arena = replaced(players, R"("config": {)", R"("config": {"battle_arena": true, )");
    for (const std::string& who : {players, arena}) {
        Duel duel;
        Driver& d = duel.d;
        reachFirstTurn(duel, who);
        for (int i = 0; i < 2; ++i) d.click("BASH");
        d.run(8);
        CHECK_FALSE(d.shows(waits));
        d.click(runAway);
        CHECK(duel.neverHeard("GAME_FLEE"));
        // About 8 seconds have passed, so the notice due after ten must come within the 6 allowed
        // here.
        d.until([&] { return d.shows(waits); }, 6);
        d.shot("fight-waits");
        duel.say(ended + "GAME_TURN_START \"pid\": -1, \"seconds\": 30\n");  // the server was only slow
        d.until([&] { return !d.shows(waits); });
        // The opponent's own time does not count as waiting, so 35 seconds after a turn of 30
        // began there is still no notice; it comes later, when the silence has lasted longer.
        d.run(35);
        CHECK_FALSE(d.shows(waits));  // the opponent is thinking
        d.click(runAway);
        CHECK(duel.neverHeard("GAME_FLEE"));
        d.until([&] { return d.shows(waits); });
        bool doubted = false;
        TamlingsGlobals::player->signalDoubted.add(&d.stage, [&] { doubted = true; });
        d.click(runAway);
        duel.say(ended);  // it was slow again, and may yet count the flight as a defeat
        d.until([&] { return !duel.ends.empty(); });
        CHECK(doubted);
        CHECK(duel.heard("GAME_FLEE"));
        CHECK_FALSE(core::PopupWindowManager::isOnScreen());
    }

    // No line is sent at all here: 12 seconds are past the limit, and the player is then offered a
    // way out.
    Duel silent;
    silent.d.run(12);
    silent.d.shot("fight-does-not-begin");
    silent.d.click("Run Away");
    CHECK(silent.d.until([&] { return !silent.ends.empty(); }));
}

TEST_CASE("fight: both sides of an arena wait for each other, and the player can leave") {
    // Making the opponent no npc turns this into a fight between two people, in which loading has
    // to finish on both sides.
    const std::string arena =
        replaced(replaced(players, R"("config": {)", R"("config": {"battle_arena": true, )"),
                 R"("npc": true)", R"("npc": false)");
    for (const bool leaves : {false, true}) {
        Duel duel;
        Driver& d = duel.d;
        duel.say(arena);
        d.until([&] { return duel.heard(R"("PLAYER_LOADED","percent":100)"); });
        CHECK((d.shows("???????") && !d.shows("Wild")));  // the opponent is still hidden
        // The other side stands at 60, so being ready must wait although this side is at 100.
        duel.say("GAME_PERCENT_LOADED \"percent\": 60\n");
        d.run(3);
        CHECK(duel.neverHeard("GAME_PLAYER_READY"));
        if (leaves) {
            d.click("CANCEL");
            d.until([&] { return !duel.ends.empty(); });
            CHECK(duel.heard("PLAYER_CANCEL"));
            CHECK((duel.ends[0].arena == "daily" && !duel.ends[0].victory));
            continue;
        }
        // The 100 arrives twice, and the repeated message must do no harm.
        duel.say("GAME_PERCENT_LOADED \"percent\": 100\nGAME_PERCENT_LOADED \"percent\": 100\n");
        d.until([&] { return duel.heard("GAME_PLAYER_READY"); });
        duel.say(enter + turn);
        d.until([&] { return d.shows("It's your turn!"); });
        // Moves the wall clock on by 20 of the turn's 30 seconds. Ten remain, so ":05" must appear
        // after about five more, well inside the limit of 10.
        setWallTime(wallTime() + 20'000);             // the machine sleeps, but the turn goes on
        d.until([&] { return d.shows(":05"); }, 10);  // its clock
        duel.say("GAME_TURN_EXPIRED \"pid\": 7\nGAME_TURN_START \"pid\": -1, \"seconds\": 9\n");
        d.until([&] { return d.shows("Wild is deciding what to do."); });
    }
}

TEST_CASE("fight: after a duel the player can ask for a rematch") {
    const std::string friendly =
        replaced(players, R"("config": {)", R"("config": {"battle_arena": true, "duel": true, )");
    for (const char* answer : {"Rematch", "Done"}) {
        Duel duel;
        duel.say(friendly);
        duel.d.until([&] { return duel.heard("GAME_PLAYER_READY"); });
        duel.say(enter + result);
        duel.d.click(answer);
        duel.d.until([&] { return !duel.ends.empty(); });
        const FightEndEvent& end = duel.ends[0];
        CHECK((end.kind == FightEndEvent::Duel && end.rematch == (answer[0] == 'R')));
        CHECK((end.opponent->pid == -1 && end.opponent->name == "Wild"));
    }
}

TEST_CASE("fight: a result that came while the machine slept is old, so the player is read anew") {
    // The run without sleep is the control: the same result must then leave the player undoubted.
    for (const int slept : {0, 60'000}) {
        Duel duel;
        reachFirstTurn(duel);
        bool doubted = false;
        TamlingsGlobals::player->signalDoubted.add(&duel.d.stage, [&] { doubted = true; });
        setWallTime(wallTime() + slept);
        duel.say(result);
        duel.d.click("Continue");
        duel.d.until([&] { return !duel.ends.empty(); });
        CHECK(doubted == (slept > 0));
    }
}

TEST_CASE("fight: every message at once, with lines cut anywhere") {
    const std::string all =
        players + "GAME_PERCENT_LOADED \"percent\": 100\nSYSTEM_MESSAGE\n" + enter + turn + ended +
        hits(7, -1, R"("status_effect": {"type": "buff", "ability": {"attributes": {"speed": -2}}})") +
        hits(-1, 7, R"("hp": 0)") + hits(-1, 7, R"("message": "It yawns.")") +
        R"(DAMAGE_RESULT "from_pid": 7, "target_pid": -1, "hp": -7
GAME_TAMLING_STATE "players": [{"pid": -1, "tamling": {"current_health": 43}, "status_effects": [{"type": "poison", "rounds": 2}]}, {"pid": 7, "tamling": {"current_health": 40}}]
GAME_STATUS_EFFECT_EXPIRATION "pid": -1, "status_effects": [{"type": "poison"}]
TAMLING_NOT_CAPTURED
GAME_FLEE "success": false
GAME_EXIT_TAMLING "pid": -1
GAME_ENTER_TAMLING "pid": -1, "player_tamling_id": 900
GAME_TURN_EXPIRED "pid": -1
TAMLING_DIED "pid": -1, "player_tamling_id": 900
)" + result;
    for (int seed = 1; seed <= 3; ++seed) {
        CAPTURE(seed);
        Duel duel;
        Random cuts{uint64_t(seed)};
        // The text is turned into lines first and cut afterwards, so a cut may fall inside a word
        // or a message and the receiver has to join the pieces.
        const std::string lines = Duel::toLines(all);
        for (size_t at = 0, length; at < lines.size(); at += length) {
            length = size_t(cuts.whole(1, 900));
            duel.server.say(lines.substr(at, length));
            // In about one case of three time passes between pieces, so they arrive both bunched
            // and apart.
            if (cuts.whole(0, 2) == 0) duel.d.run(0.04);
        }
        // DAMAGE_RESULT takes 7 from 50; the 43 has to be seen although the death may already have
        // arrived.
        duel.d.until([&] { return duel.d.shows("43/50"); }, 60);  // visible before it dies
        duel.d.until([&] { return duel.d.shows("You Won!"); }, 60);
        duel.d.click("Continue");
        duel.d.until([&] { return !duel.ends.empty(); });
        duel.d.run(3);
        CHECK((duel.ends.size() == 1 && duel.ends[0].victory));
    }
}
