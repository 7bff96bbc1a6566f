// Refuses, delays or loses the answer to each command of the game. The player must always read or see what
// happens, be able to go on, and end up with the server's state. A normal run tries a few commands. To try
// all of them, or only some:
//     OUTCOMES=/ build/release/tests/test_player --test-case="outcomes*"
//     OUTCOMES=/training/ ...
#include <algorithm>
#include <cstdlib>
#include "Player.h"
#include "core/log.h"
#include "core/remote/WebCommandManager.h"
#include "core/ui/popups/PopupWindowManager.h"
#include "tamlings/events/AppEvents.h"
#include "tamlings/ui/ConversationManager.h"
#include "tamlings/ui/conversation/ConversationFlashHandler.h"
#include "tamlings/ui/party/UIDailySpin.h"
#include "tamlings/ui/screens/ElementsCarousel.h"

namespace {

using core::PopupWindowManager, core::WebCommandManager;

enum Seen : uint8_t { All, Waiting, Nothing };

struct Command {
    const char* path;  // beginning of the command, or name of a line server
    // The player's actions, for Someone::does(). The last one sends the command.
    std::vector<std::string> way;
    std::string state = "{}";  // the player's state, in addition to a full purse
    Seen seen = All;           // what must be visible: the waiting, the outcome
};
const std::string hurt = R"({"tamlings": {"1001001": {"hurt": 0.5}}})";  // the first Tamling of the team
const std::string ready = R"({"tamlings": {"1001001": {"xp": 90000}}})";
const std::string grown = R"({"tamlings": {"1001001": {"level": 35}, "1001002": {"level": 35},
                                           "1001003": {"level": 35}, "1001004": {"level": 35}}})";
const std::string doubles =
    R"({"tamlings": {"11": {"tamling_id": 11, "level": 1, "order": -1}, "12": {"tamling_id": 12, "level": 1, "order": -1},
                     "13": {"tamling_id": 13, "level": 1, "order": -1}}})";
// Gruff rolls the boulder aside.
const std::string opens = R"({"facts": {"topic.34.key": 1, "zone.44": 0}, "unlocks": ["zone.2", "zone.3"]})";
const std::string met = R"({"facts": {"talk.13": 5}})";  // Master Ono

const Command commands[] = {
    // Shops and inventory.
    {"/shop/load/item", {"flash_item_buy"}},
    {"/shop/load/gift", {"flash_gift_buy"}},
    {"/shop/load/relic", {"flash_relic_buy"}},
    {"/shop/load_currency", {"flash_platinum"}},
    {"/shop/purchase", {"flash_item_buy", "30", "Buy"}},
    {"/shop/purchase", {"flash_relic_buy", "250", "Yes"}},
    {"/shop/purchase", {"flash_gift_buy", "Buy Packs", "(50 Gems)", "Buy"}},
    {"/shop/sell", {"flash_item_sell", "15", "Sell"}},
    {"/inventory/main", {"openInventory"}},
    {"/inventory/consume", {"openInventory", "USE"}, hurt},
    {"/inventory/consume", {"openInventory", "Boxes", "OPEN"}, R"({"items": {"59": 2}})"},
    {"/playmoney/price", {"flash_platinum", "$0.99"}},
    {"/playmoney/pay", {"flash_platinum", "$0.99", "Pay"}},
    {"/playstore/verify_receipt", {"flash_platinum", "$0.99", "Pay"}},
    {"/playmoney/finish", {"flash_platinum", "$0.99", "Pay"}, "{}", Nothing},
    // The dojo and the team.
    {"/training/paged", {"flash_train"}},
    {"/training/relics", {"flash_train"}, "{}", Nothing},
    {"/training/info", {"flash_train"}, "{}", Nothing},
    {"/training/train/", {"flash_train", "Train Now", "Train Now"}, ready},
    {"/training/train_valor", {"flash_train", "Train Now", "Train Now"}},
    {"/training/train_tp", {"TRAIN", "Train Now", "Train Now"}},
    {"/training/evolve_valor", {"flash_train", "Evolve Now", "Evolve Now"}},
    {"/training/advanced_train_valor", {"flash_train", "Train Now", "Train Now", "Add 1 Bonus Stat for 3"}},
    {"/training/enchant", {"flash_train", "FIN SLOSH", "FIN SLOSH", "@-71,69"}},
    {"/player_flash/purchase_enchant", {"flash_train", "FIN SLOSH", "FIN SLOSH", "@71,69"}},
    {"/training/equip_relic", {"flash_train", "@686,179", "Amulet of Second Breakfast", "Equip"}},
    {"/training/manage_party/1/0", {"My Tamlings"}},
    {"/training/manage_party/0/1", {"My Tamlings", "@766,440"}, "{}", Nothing},
    {"/player_tamling/setorder", {"My Tamlings", "@103,240 459,240", "Save Order"}},
    {"/trainers/assigned", {"flash_trainers"}},
    {"/training/manage_party/1/0", {"flash_trainers", "Assign"}},
    {"/trainers/assign/", {"flash_trainers", "Assign", "Admiral", "Speed"}},
    {"/trainers/remove", {"flash_trainers", "Assign", "Admiral", "Speed", "Okay", "Remove", "Yes"}},
    // The player's pages, news and prizes.
    {"/talents/get", {"flash_open_traits"}},
    {"/player_flash/talents", {"flash_open_traits", "Wayfinder", "Wayfinder", "Yes"}, R"({"level": 12})"},
    {"/player_flash/avatars", {"flash_open_traits", "@-297,-93"}},
    {"/player_flash/setavatar", {"flash_open_traits", "@-297,-93", "Random", "Save Changes"}},
    {"/player_flash/obtained", {"flash_open_traits", "@-297,-39"}},
    {"/book/tamlings", {"loadLoreBookUI"}},
    {"/book/achievements", {"loadLoreBookUI", "Feats"}},
    {"/spin/free", {"flash_daily_spin", "Spin"}},
    {"/spin/paid", {"flash_daily_spin", "Spin", "Spin Again! 5"}},
    {"/gift/counts", {"flash_welcome"}, R"({"away": 8})"},
    // Arenas and duels.
    {"/battle_arena/player", {"flash_battlearena"}},
    {"/battle_arena/player/valor", {"flash_valorarena"}},
    {"/battle_arena/player/daily", {"flash_dailyarena"}},
    {"/battle_arena/leaderboard", {"flash_battlearena"}, "{}", Nothing},
    {"/battle_arena/stats", {"flash_battlearena"}, "{}", Nothing},
    {"/battle_arena/server", {"flash_battlearena", "Join a Battle Now!"}},
    {"arena", {"flash_battlearena", "Join a Battle Now!"}},
    {"arena", {"flash_dailyarena", "Join a Daily Arena Battle!"}},
    {"arena", {"flash_valorarena", "Join a Platinum Battle Now!"}, grown},
    {"/duel/request", {">Maren", "Duel"}},
    {"/duel/cancel", {">Maren", "Duel", "Cancel"}, "{}", Nothing},
    {"duel", {">Maren", "Duel"}},
    {"/player_flash/friendinfo", {">Maren"}, "{}", Nothing},
    // The world.
    {"/agency/zones", {"flash_travel_agency"}},
    {"/map/loadmap/2", {"flash_zone,2,true"}},
    {"/map/afterload", {"flash_zone,2,true"}, "{}", Nothing},
    {"/map/decorations", {"flash_wish"}, "{}", Nothing},
    {"/neighbors/visit", {">Maren", "Visit House"}},
    {"/player_flash/heal_neighbor", {">Maren", "Visit House", "~Heal"}, R"({"virtue": 10})"},
    {"/player_flash/give_neighbor", {">Maren", "Visit House", "~Virtue"}, R"({"virtue": 10})"},
    {"/map/harvest", {"~AppleTree 161/94"}},
    {"/npc/talk", {"~Grandma Ida"}, "{}", Waiting},
    {"/npc/talk", {"flash_zone,2,true", "~Gruff"}, opens, Waiting},
    {"/player_flash/wish", {"flash_wish"}},
    {"/player_flash/chest", {"flash_chest"}},
    {"/collector/claim", {"flash_quest_reward"}, doubles},
    {"/player_flash/heal_platinum", {"flash_credits_heal"}, hurt},
    {"/player_flash/heal_platinum", {"flash_battlearena", "Instant Heal"}, hurt},
    {"/player_flash/heal", {"HEAL NOW", "Yes"}, R"({"virtue": 10})"},
    {"/player_flash/heal", {"flash_heal"}, R"({"virtue": 10})"},
    {"/player_flash/heal_tamling", {">13", "Heal for"}},
    {"/map/spawn_miniboss", {"~Master Ono", "Would you fight me?"}, met},
    {"/map/spawn_boss", {"flash_zone,44,true", "~The gate of the echo"}},
    {"fight", {"~Master Ono", "Would you fight me?"}, met},
    {"fight", {"~Master Ono", "Would you fight me?", "FIN SLOSH", "FIN SLOSH"}, met},
};

enum Deed : uint8_t { Answers, Refuses, RefusesWithoutReason, EndsSession, AnswersClosedScreen, IsGone };

struct Outcome {
    const char* name;
    Deed server = Answers;
    sandbox::Mood mood{};
    std::vector<std::string> usual{};  // commands for a normal run
};
const Outcome outcomes[] = {
    {"well"},
    {"refused with a reason", Refuses, {}, {"/collector/claim"}},
    {"refused without one", RefusesWithoutReason, {}, {"/map/spawn_miniboss"}},
    {"after ten seconds", Answers, {.delay = 10}, {"/player_flash/wish"}},
    {"lost after a minute", Answers, {.cut = true, .delay = 60}, {"/player_flash/give_neighbor"}},
    {"lost at once", Answers, {.cut = true}, {"/training/advanced_train_valor"}},
    {"hung up", Answers, {.drop = true}, {"fight"}},
    {"after the screen has closed", AnswersClosedScreen, {.delay = 2}, {"/training/train_valor"}},
    {"twice", Answers, {.twice = true}, {"/training/enchant"}},
    {"the session has ended", EndsSession, {}, {"/gift/counts"}},
    {"nobody answers for a minute and a half", IsGone, {.refuse = true}, {"/agency/zones"}},
    {"lost, as all answers for a minute and a half", IsGone, {.cut = true}, {"/npc/talk"}},
};

struct Someone : Player {
    static inline Watch watch{1};
    static inline Random luck{1};
    explicit Someone(Sandbox& box) : Player(box, watch, luck, 1136, 640, Determined) {
        watch.leave();
        Driver::click("New Game");
        waitFor([] { return PopupWindowManager::top(); }, 30);  // greetings
        REQUIRE(findsWayOn());
    }
    // Changes the player on the server, and tells the game.
    void becomes(const std::string& state) {
        Value now = box.player();
        merge(now, parseJson(state).value);
        box.set(now);
        for (const char* record : {"/player_flash/info/1", "/player_flash/team"})
            WebCommandManager::sendCommand(record);
        settle();
    }
    static void merge(Value& into, const Value& changes) {
        for (const auto& [name, hash, value] : changes.members()) {
            Value whole = into.at(name);
            if (value.isObject())
                merge(whole, value);
            else
                whole = value;
            into.set(name, whole);
        }
    }
    void settle() {
        for (int i = 0; i < 3; ++i) {
            pass(0.4);
            until([] { return pendingJobs() == 0; });
        }
    }

    // "Buy" clicks what has this name; ">Maren" points at it; "@71,69" clicks that point of the screen, and
    // "@0,0 50,0" drags; "~Rosa" uses a thing in the world. Actions of conversations and maps work, too:
    // "flash_wish", "openInventory".
    void does(const std::string& deed) {
        const std::string what = deed.substr(1);
        if (deed[0] == '>') return move(middle(*find(what)));
        if (deed[0] == '~') return useThing(what);
        if (deed.starts_with("flash_")) return ConversationFlashHandler::initiateFlash(deed);
        if (const Request* screen = requestOfMap(deed)) return screen->raise(stage);
        if (deed[0] != '@') return Driver::click(deed);
        const size_t second = what.find(' ');
        second == what.npos ? click(place(what)) : drag(place(what), place(what.substr(second)));
    }
    Point place(const std::string& numbers) {
        const double x = std::atof(numbers.c_str()), y = std::atof(numbers.c_str() + numbers.find(',') + 1);
        return PopupWindowManager::top()->toStage({float(x), float(y)});
    }
    void useThing(const std::string& name) {
        Ref<core::engine::WorldEntity> thing = world()->zone()->getEntityByName(name);
        for (const auto& other : world()->zone()->addedEntities)  // a tooltip marks people who need help
            if (!thing && other->trigger && other->tooltip.find(name) != name.npos) thing = other;
        REQUIRE(thing);
        world()->avatar->put(thing->anchor() + Point{-20, 30});
        view().objectClicked.emit(thing);
    }

    // Closes everything by its own buttons until the world or the account chooser is back. News may come a
    // moment later.
    bool findsWayOn() {
        int quiet = 0;
        for (const double end = gameTime() + 90; gameTime() < end; pass(0.3)) {
            const Scene now = scene();
            if (now == Chooser) return true;
            quiet = now == Land && !PopupWindowManager::isOnScreen() ? quiet + 1 : 0;
            if (quiet == 4) return true;
            if (now == Popup) leavePopup();
            if (now == Talk) ConversationManager::forceClose();
            if (now == Fight) click(Point{214, 495});  // runs away
        }
        return false;
    }
    void leavePopup() {
        DisplayObject* way = nullptr;
        for (const char* says : {"Okay", "No", "Cancel", "Continue", "Close", "I'm Done", "Done"})
            if (!way) way = button(says);
        for (DisplayObject* thing : pressable())
            if (!way && thing->className() == "UICloseButton") way = thing;
        click(way ? middle(*way) : Point{568, 320});  // a box opens with a click anywhere
    }

    // All visible text without numbers, which change by themselves.
    std::set<std::string> words() {
        std::set<std::string> all;
        read(stage, all);
        return all;
    }
    static void read(const DisplayObject& o, std::set<std::string>& words) {
        if (!o.visible || o.alpha <= 0) return;
        const std::string text(o.shownText());
        if (std::ranges::none_of(text, [](char c) { return c >= '0' && c <= '9'; })) words.insert(text);
        if (auto* const all = dynamic_cast<const Container*>(&o))
            for (const auto& child : all->children()) read(*child, words);
    }
    bool seesWaiting() {
        const auto* signs = first<ElementsCarousel>(stage);
        return (signs && signs->stageBounds().w > 40) || shows("Looking for the other side...") ||
               shows("Waiting for the fight server...") || first<UIDailySpin>(stage);  // with lights that hop
    }
};

const char* const reason = "Not now.";
std::string refusal(const std::string& path, Deed deed) {
    static const std::set<std::string> older{"/player_tamling/setorder", "/neighbors/visit", "/gift/counts",
                                             "/collector/claim", "/map/decorations"};
    Value data = Value::object();
    if (deed == Refuses) data.set("msg", reason).set("alert", Value().set("text", reason));
    if (older.contains(path)) return toJson(Value().set("success", false).set("data", data));
    return toJson(Value::list({Value::list({"RESULT", false, data})}));
}

void play(const Command& command, const Outcome& outcome) {
    const std::string path = command.path, cell = path + " " + command.way.back() + ": " + outcome.name;
    CAPTURE(cell);
    const Deed server = outcome.server;
    const bool line = path[0] != '/', refuses = server == Refuses || server == RefusesWithoutReason;
    if (line && server != Answers && server != AnswersClosedScreen) return;
    Sandbox box;
    box.dice(3);
    Someone player(box);
    player.becomes(
        R"({"valor": 900, "tamling_gems": 900, "minor_currency": 9000, "training_currency": 500})");
    player.becomes(command.state);
    for (size_t i = 0; i + 1 < command.way.size(); ++i) {
        player.does(command.way[i]);
        player.settle();
    }

    sandbox::Mood mood = outcome.mood;
    if (refuses) mood.reply = refusal(path, server);
    if (server == EndsSession) box.ask("/sandbox/expire");
    box.misbehave(server == IsGone ? "/" : path, mood);
    const std::set<std::string> before = player.words();
    Log log;
    const auto sent = [&] { return log.count("[WEB COMMAND] \""); };
    player.does(command.way.back());
    const double begun = gameTime();
    player.pass(1);
    if (server == AnswersClosedScreen && PopupWindowManager::top()) PopupWindowManager::top()->close();
    if (mood.delay >= 10) {
        const bool slow = mood.delay > 15;  // a fight server may take ten seconds
        player.pass(slow ? 14 : 8);
        CHECK((player.seesWaiting() || command.seen == Nothing || (line && !slow)));
    }
    player.pass(std::max(1., begun + mood.delay + 1 - gameTime()));
    // After a lost answer the game reads the player's records anew, and the same delay may hold them up, too.
    player.until([] { return pendingJobs() == 0; }, 20 + mood.delay);

    if (!line && server != IsGone && server != EndsSession) CHECK(log.has(path));
    std::string told;
    for (const std::string& words : player.words())
        if (!before.contains(words)) told += words + "|";
    std::printf("%s | %s\n", cell.c_str(), told.substr(0, 150).c_str());
    if (server == Refuses && command.seen == All) CHECK(player.shows(reason));
    const bool lost = server == RefusesWithoutReason || mood.cut || mood.drop || mood.refuse;
    if (lost && !line && command.seen == All) CHECK(told != "");
    if (server == IsGone) player.pass(90);
    CHECK(sent() < 60);
    box.behave();

    for (int i = 0; i < 5 && player.button("Okay"); ++i) {
        player.leavePopup();
        player.pass(1);
    }
    if (DisplayObject* const again = player.button("Try Again")) {
        player.click(Someone::middle(*again));
        player.settle();
        CHECK_FALSE(player.button("Try Again"));
    }
    CHECK(player.findsWayOn());
    if (server == EndsSession) CHECK((player.scene() == Player::Chooser || command.seen == Nothing));
    if (player.scene() == Player::Chooser) return;
    player.pass(15);  // enough to load everything again
    CHECK(player.findsWayOn());
    player.until([] { return pendingJobs() == 0; });
    for (const auto& [what, words] : differences(player.stage, player.onServer()))
        FAIL_CHECK(what, ": ", words);
    const int asked = sent();
    player.pass(30);
    CHECK(sent() < asked + 8);
}

}  // namespace

TEST_CASE("outcomes: after any answer the player knows the result, and goes on with what the server has") {
    const char* const chosen = std::getenv("OUTCOMES");
    for (const Outcome& outcome : outcomes)
        for (const Command& command : commands) {
            const std::string path = command.path;
            const bool usual = std::ranges::find(outcome.usual, path) != outcome.usual.end();
            if (chosen ? path.find(chosen) != path.npos : usual) play(command, outcome);
        }
}
