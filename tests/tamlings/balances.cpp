// The balances that the player sees, whenever the server sends news.
#include "core/remote/WebCommandHandler.h"
#include "core/remote/WebCommandManager.h"
#include "tamlings/events/AppEvents.h"
#include "tamlings/remote/send.h"
#include "world.h"

namespace {

using UI = TamlingsUIEvent;

void press(InWorld& d, const char* button) {
    d.click(button);
    d.closed();
}
// The tree is made interactable by hand, so the test does not depend on what the zone says of it.
// The avatar is put down beside it first, because a long walk would eat up the seconds that the
// reads below are timed by.
void search(InWorld& d) {
    const auto tree = d.thing("AppleTree 161/94");
    tree->interactable = true;
    d.world().avatar->put(tree->anchor() + Point{-20, 30});
    d.use(tree);
}
void spin(InWorld& d) {
    d.stage.emit(UI::LOAD_DAILY_SPIN_UI, UI());
    d.click("Spin");
}
void command(InWorld&) { core::WebCommandManager::sendCommand("/give"); }

// One way in which a balance changes. The command that begin sends must match path, or the
// prepared answer is never given. The answer must be worth exactly amount, since both are written
// down separately: 25 gold in the answer needs 25 here.
struct Change {
    const char* what;
    Currency currency;
    const char* purse;  // the server's name for it
    // Signed: a payment is negative, so the sum afterwards is always the old one plus this.
    int amount;
    const char *path, *answer;
    void (*begin)(InWorld&);  // sends the command
    void (*tell)(InWorld&);   // goes on until the player has the news
};
const Change changes[] = {
    {"loot that is picked up", Currency::Gold, "minor_currency", 25, "/map/harvest",
     R"([["RESULT",true,{"harvest":"normal","minor_currency":25}]])", search,
     [](InWorld& d) {
         // The loot appears some time after the answer, so the row waits for it and takes the
         // newest item, the last of the list.
         d.until([&] { return !d.view().additionalUnsortedItems.empty(); });
         d.run(1);
         d.use(d.view().additionalUnsortedItems.back());
     }},
    {"loot that is left to lie", Currency::Gold, "minor_currency", 25, "/map/harvest",
     R"([["RESULT",true,{"harvest":"normal","minor_currency":25}]])", search, [](InWorld& d) { d.run(12); }},
    {"a prize of the wheel", Currency::Gold, "minor_currency", 100, "/spin/free",
     R"([["SPIN",true,{"index":0}]])", spin, [](InWorld& d) { press(d, "I'm Done"); }},
    {"a purchase", Currency::Platinum, "valor", 100, "/give",
     R"([["REWARD",true,{"reward":{"type":"valor","count":100,"name":"100 Platinum","purchase":true}}]])",
     command, [](InWorld& d) { press(d, "Okay"); }},
    {"a quest", Currency::Gold, "minor_currency", 60, "/give",
     R"([["ACHIEVEMENTS",true,[{"name":"One","reward_type":"gold","reward_count":60}]]])", command,
     [](InWorld& d) { press(d, "Okay"); }},
    {"a rank", Currency::Platinum, "valor", 5, "/give", R"([["RANK",true,{"level":9,"valor":5}]])", command,
     [](InWorld& d) { press(d, "Okay"); }},
    {"what is paid", Currency::Platinum, "valor", -3, "/player_flash/heal_platinum",
     R"([["RESULT",true,{"spent_platinum":3}]])",
     [](InWorld& d) { d.stage.emit(UI::CREDITS_HEAL_PLAYER, UI()); }, [](InWorld& d) { press(d, "Okay"); }},
};

// The values index the texts below, so both must keep the same order.
enum Read { Never, Meanwhile, Overtaken, Untold };
constexpr const char* reads[] = {"never", "while the command is under way",
                                 "before it, and answered after it", "before the player is told"};

}  // namespace

// Seven changes times four moments make 28 rounds in one and the same world. Each round starts
// from the balance that the one before has left, so a reward counted twice would also spoil the
// rounds after it.
TEST_CASE("balances: every reward counts once, whenever the player's record is read") {
    Sandbox box;
    InWorld d(box);
    for (const Change& change : changes)
        for (const Read read : {Never, Meanwhile, Overtaken, Untold}) {
            INFO(std::string(change.what), "; the record is read ", std::string(reads[read]));
            box.behave();
            const auto readRecord = [] { core::WebCommandManager::sendCommand("/player_flash/info/1"); };
            const auto balance = [&] { return G::player->balance(change.currency); };
            const int before = balance(), after = before + change.amount;
            // Player and server must agree at the start; otherwise the sum written into the
            // server's record below would itself look like an error.
            REQUIRE(box.player()[Value::Key(std::string_view(change.purse))].toInt() == before);
            std::string odd;  // other values that were visible
            // Owns the listener, which refers to variables of this round. It is made anew each
            // round and declared after the text it writes to, so it goes first.
            const auto eye = make<Container>();
            // Looks at every update, not just at the end. With 100 gold and loot of 25, only 100
            // and 125 may be seen; a reward that is counted twice for a moment leaves "150 "
            // behind, even if a later read corrects it.
            G::player->signalUpdated.add(eye.get(), [&] {
                if (balance() != before && balance() != after) odd += std::to_string(balance()) + " ";
            });
            if (read == Overtaken) {
                // This read leaves before the reward exists and is answered 2 seconds later. The
                // command, sent after 0.2 seconds, is answered without delay and so overtakes it.
                box.misbehave("/player_flash/info", {.delay = 2, .times = 1});
                readRecord();
                d.run(0.2);
            }
            // The server's record has the new sum before the command is even sent. From here on a
            // read can bring the reward before the player is told of it, and the telling must then
            // add nothing.
            box.set(Value().set(change.purse, after));
            // Just one kind of read needs a slow answer: with 3 seconds of delay, the read that is
            // sent after 2.5 falls between the command and its answer.
            box.misbehave(change.path,
                          {.delay = read == Meanwhile ? 3. : 0., .reply = change.answer, .times = 1});
            change.begin(d);
            if (read == Meanwhile) {
                d.run(2.5);
                readRecord();
            }
            if (read == Untold) {
                // By now the answer has come, but tell has not run, so the news still waits to be
                // picked up or closed.
                d.run(1.5);
                readRecord();
            }
            change.tell(d);
            // Long enough for a read that is still on its way to arrive and do its harm.
            d.run(3);
            CHECK(balance() == after);
            CHECK(odd == "");
        }
}

TEST_CASE("balances: a late answer brings back neither an older rank nor an older team") {
    Sandbox box;
    InWorld d(box);
    // A reference, because the lambdas below must see the team as it changes.
    auto& roster = G::player->tamlingsNew;
    const auto team = [&] {
        std::vector<int32_t> ids;
        for (const auto& tamling : roster.active()) ids.push_back(tamling->playerTamlingID);
        return ids;
    };
    // Writes the points into the server's record and returns the message that tells of them, so
    // that a later read agrees with the message. The form is that of the answers above: a list of
    // messages, each with name, success and data.
    const auto news = [&](int xp) {  // the server's, who has given rank points
        box.set(Value().set("xp", xp));
        return Value::list({Value::list({"PLAYER", true, Value().set("xp", xp)})});
    };

    box.misbehave("/player_flash/info", {.delay = 2, .times = 1});
    G::player->signalDoubted.emit();  // the record is on its way when a fight ends
    d.run(0.3);
    core::WebCommandManager::processMessages(news(1344));
    // Six seconds in steps of 0.1, well beyond the 2 seconds of the delayed record. Checking at
    // each step also catches an old value that shows for a moment only.
    for (int i = 0; i < 60; ++i) {
        REQUIRE(G::player->xp == 1344);
        d.run(0.1);
    }

    auto other = team();  // the team, when the player puts it in another order
    std::swap(other[0], other[1]);
    std::string order;
    // Each number brings its comma along, so the text starts with one that is cut off below: 7 and
    // 9 give ",7,9", sent as "7,9".
    for (const int32_t id : other) order += "," + std::to_string(id);
    box.misbehave("/player_flash/team", {.delay = 2, .times = 1});
    send(&d.world(), {.path = "/player_flash/team"});
    // The new order is set when the server agrees, while the older question for the team is still
    // open. Its answer, which comes later, must not undo the order.
    send(&d.world(), {.path = "/player_tamling/setorder/" + order.substr(1),
                      .ok = [&](const Value&) { roster.setTeam(other); },
                      .old = true});
    d.until([&] { return team() == other; });
    for (int i = 0; i < 60; ++i) {
        REQUIRE(team() == other);
        d.run(0.1);
    }

    // Two rewards, the second of which is told first.
    box.misbehave("/one", {.delay = 2, .reply = toJson(news(1350))});
    // Must be prepared after the first, because news also writes the record: so it ends with 1360,
    // like the message that was sent last but is answered first.
    box.misbehave("/two", {.reply = toJson(news(1360))});
    for (const char* path : {"/one", "/two"}) core::WebCommandManager::sendCommand(path);
    d.run(5);
    CHECK(G::player->xp == 1360);
}

// The doubts come every 0.2 seconds, but an answer takes 0.5, so several of them fall into a read
// that is under way. That read may have missed the latest sum; hence one more is needed after it.
TEST_CASE("balances: the record is read once more after the last doubt, however slowly it comes") {
    Sandbox box;
    InWorld d(box);
    box.misbehave("/player_flash/", {.delay = 0.5});
    const int64_t before = core::WebCommandHandler::sent();
    for (int platinum = 51; platinum <= 55; ++platinum) {
        box.set(Value().set("valor", platinum));
        G::player->signalDoubted.emit();
        d.run(0.2);
    }
    d.run(10);
    CHECK(G::player->balance(Currency::Platinum) == 55);
    // Compared with the count from before, as the counter runs on through all commands. Five
    // doubts must not pile up reads without end.
    CHECK(core::WebCommandHandler::sent() < before + 12);
}
