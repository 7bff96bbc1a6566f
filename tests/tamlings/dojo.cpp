// The dojo with a real server, played with the pointer.
#include "tamlings/events/AppEvents.h"
#include <algorithm>
#include <cmath>
#include <functional>
#include <set>
#include "core/display/StageProxy.h"
#include "core/log.h"
#include "tamlings/data/GameConfig.h"
#include "tamlings/data/PurchasePrices.h"
#include "tamlings/ui/training/UITraining.h"
#include "world.h"

namespace {

using UI = TamlingsUIEvent;
using core::PopupWindowManager;

// An answer is a list of messages, each with a type, a success flag and a body. The body of the
// first match is returned whatever its flag says; without a match the result is an empty Value.
Value messageOf(const Value& answer, std::string_view type) {
    for (const Value& message : answer.items())
        if (message.at(0).text() == type) return message.at(2);
    return {};
}

// A std::set keeps the IDs sorted, which std::includes needs when two of these sets are compared.
std::set<int> movesOf(const Tamling& who) {
    std::set<int> ids;
    for (const auto& move : who.abilitiesCollection.sorted()) ids.insert(move->abilityID);
    return ids;
}

struct InDojo : InWorld {
    Sandbox& box;
    // The base of the popup stack for news(), which closes whatever lies above it. Cases that do
    // not call open() have to set it themselves before they use news().
    core::PopupWindow* dojo = nullptr;
    explicit InDojo(Sandbox& box, int width = 1136, int height = 640)
        : InWorld(box, width, height), box(box) {}
    void open() {
        stage.emit(UI::LOAD_TRAINING_UI, {});
        // Waiting for the pending jobs too keeps late answers from changing the creatures in the
        // middle of a case. Cases about late answers therefore emit the event themselves, since
        // this wait would outlast their delay.
        REQUIRE(until([this] { return shows("TRAIN NOW") && pendingJobs() == 0; }));
        dojo = PopupWindowManager::top();
        run(0.6);
    }
    // Selects the first relic of the inventory for a slot, but does not equip it yet.
    Ref<TamlingsRelic> chooseRelic(Point place) {
        REQUIRE(until([] { return !G::player->relics.sorted().empty(); }));
        const auto relic = G::player->relics.sorted()[0];
        click(place);
        run(0.6);
        shot("dojo-relics");
        click(relic->name);
        return relic;
    }
    void purse(int platinum, int gold) {
        // Server and game must hold the same balance, since the game shows its own and the server
        // charges the other.
        box.set(Value().set("valor", platinum).set("minor_currency", gold));
        G::player->setBalance(Currency::Platinum, platinum);
        G::player->setBalance(Currency::Gold, gold);
    }
    // For things that act on the second click; the first only selects them.
    void twice(std::string_view button) {
        click(button);
        click(button);
    }
    // Closes all popups one by one, and returns their contents.
    std::string news() {
        std::string all;
        REQUIRE(until([this] { return PopupWindowManager::top() != dojo; }));
        for (int i = 0; PopupWindowManager::top() != dojo; ++i) {
            REQUIRE(i < 12);
            run(0.5);
            // The titles end with a space to separate them in the result, so it is cut off before
            // the search. A popup that is still open on the next pass is not recorded twice,
            // because the text already ends with its title.
            for (const std::string title : {"Level Up! ", "New Ability! ", "New Abilities! ", "Evolved! "})
                if (shows(title.substr(0, title.size() - 1)) && !all.ends_with(title)) all += title;
            click(shows("Okay") ? "Okay" : "Continue");
            run(0.5);
        }
        return all;
    }
    // What the server knows about a creature.
    Value known(const Ref<Tamling>& who) {
        const std::string id = std::to_string(who->playerTamlingID);
        // This asks the server directly, past the game's own records, so that the two can be
        // compared.
        return messageOf(box.ask("/training/info/" + id + "?PHPSESSID=" + G::phpSessionID),
                         "TRAININGINFO")["tamling"];
    }
};

}  // namespace

TEST_CASE("dojo: a creature grows from its first level to its last evolution, with all news in order") {
    Sandbox box;
    InDojo d(box);
    const int id = G::player->tamlingsNew.active()[0]->playerTamlingID;
    Value all = box.player()["tamlings"];
    const Value young = Value(all.at(std::to_string(id))).set("level", 1).set("relics", Value::object());
    box.set(Value().set("tamlings", all.set(std::to_string(id), young)));
    // The game must forget its creatures so that the dojo loads the changed one. A record fetched
    // before this would be out of date, hence the lookup by ID after open().
    G::player->tamlingsNew.clearAllTamlings();
    d.purse(5000, 0);
    d.open();
    const auto who = G::player->tamlingsNew.tamlingByPMID(id);
    REQUIRE(who->level == 1);
    while (who->level < G::config->tamlingLastEvoLevel) {
        const int level = who->level + 1, platinum = G::player->balance(Currency::Platinum);
        // Read before training, because the new level brings a new price. A creature that is ready
        // trains for nothing.
        const int price = who->readyToLevel ? 0 : who->valorToLevel;
        const std::set<int> moves = movesOf(*who);
        CAPTURE(level);
        d.twice("Train Now");
        const std::string news = d.news();
        REQUIRE(who->level == level);
        const std::set<int> after = movesOf(*who);
        // True if an ID is new: going from {1, 2} to {1, 2, 5} counts as learned, while merely
        // losing a move does not.
        const bool learned = !std::includes(moves.begin(), moves.end(), after.begin(), after.end());
        // Each tenth level is an evolution: level 9 brings no such news, level 10 adds "Evolved! "
        // at the end. Comparing the whole string also checks the order.
        CHECK(news ==
              std::string("Level Up! ") + (learned ? "New Ability! " : "") + (level % 10 ? "" : "Evolved! "));
        if (level % 10) CHECK(G::player->balance(Currency::Platinum) == platinum - price);
    }
    const Value known = d.known(who);
    CHECK(who->evolution == known["evolution"].toInt());
    CHECK(who->evolutionName == known["evolution_name"].toText());
    for (int stat = 0; stat < Stat::Count; ++stat) CHECK(who->stat(stat) == known[STATS[stat].key].toInt());
    CHECK(!d.shows("EVOLVE NOW"));
    d.shot("dojo-grown");
}

TEST_CASE("dojo: after a failed command the player reads why, loses nothing, and can try again") {
    Sandbox box;
    InDojo d(box);
    d.purse(500, 5000);
    d.open();
    const auto who = G::player->tamlingsNew.active()[0];
    const int level = who->level;
    const char* lost = "An error occurred when attempting to retrieve information regarding the last train.";
    // Runs one command through two failures, a refusal with a message and a broken connection, and
    // checks at the end that money and level are unchanged. The second round also shows that the
    // button works again after the first.
    const auto fails = [&](const char* command, const std::function<void()>& act, const char* text) {
        CAPTURE(command);
        const int platinum = G::player->balance(Currency::Platinum),
                  gold = G::player->balance(Currency::Gold);
        core::PopupWindow* const before = PopupWindowManager::top();
        for (const bool refused : {true, false}) {
            if (refused)
                box.answer(command, parseJson(R"([["RESULT", false, {"msg": "Not today."}]])").value);
            else
                box.misbehave(command, {.refuse = true, .delay = 0.3});
            act();
            REQUIRE(d.until([&] { return d.shows(refused ? "Not today." : text); }));
            d.click("Okay");
            REQUIRE(d.until([&] { return PopupWindowManager::top() == before; }));
            box.behave();
        }
        CHECK(G::player->balance(Currency::Platinum) == platinum);
        CHECK(G::player->balance(Currency::Gold) == gold);
        CHECK(who->level == level);
    };
    fails(
        "/training/train_valor/", [&] { d.twice("Train Now"); }, lost);
    fails(
        "/training/evolve_valor/", [&] { d.twice("Evolve Now"); }, lost);

    d.twice("FIN SLOSH");
    REQUIRE(d.until([&] { return d.shows("Enchant"); }));
    d.run(0.6);
    // The reference survives the enchantment because a slot keeps its record through updates, so
    // the new state can be read from it.
    const auto& move = *who->abilitiesCollection.sorted()[0];
    const std::string gold = std::to_string(move.enchant.minorCurrency);
    fails(
        "/training/enchant/", [&] { d.click(gold); },
        "An error occurred when attempting to enchant. Please try again.");
    d.click(gold);
    d.news();  // it completes a quest
    CHECK(d.until([&] { return move.enchanted; }));
    CHECK(move.descriptionLong.ends_with(" Enchanted: 10% stronger."));
    CHECK(G::player->balance(Currency::Gold) == 5000 - move.enchant.minorCurrency);

    d.twice("Train Now");
    REQUIRE(d.until([&] { return d.shows("Level Up!"); }));
    d.run(0.6);
    const int cost = G::purchasePrices->advancedTrain;
    const std::string bonus = "Add 1 Bonus Stat for " + std::to_string(cost);
    // Taken after the level has been paid for, so that the only difference below is the price of
    // the bonus.
    const int platinum = G::player->balance(Currency::Platinum);
    box.misbehave("/training/advanced_train_valor/", {.refuse = true});
    d.click(bonus);
    REQUIRE(d.until([&] { return d.shows("An unknown error has occurred."); }));
    // Okay closes just the error. The news of the level stays open, so the same bonus can be tried
    // again.
    d.click("Okay");
    box.behave();
    d.run(0.5);
    CHECK(G::player->balance(Currency::Platinum) == platinum);
    d.click(bonus);
    REQUIRE(d.until([&] { return G::player->balance(Currency::Platinum) == platinum - cost; }));
    d.news();
    const Value known = d.known(who);
    for (int stat = 0; stat < Stat::Count; ++stat) CHECK(who->stat(stat) == known[STATS[stat].key].toInt());
}

TEST_CASE("dojo: a relic is equipped") {
    Sandbox box;
    InDojo d(box);
    d.open();
    const auto who = G::player->tamlingsNew.active()[0];
    const auto relic = d.chooseRelic({860, 185});
    const int count = relic->count, id = relic->relicID;
    d.click("Equip");
    REQUIRE(d.until([&] { return who->relics[1] && who->relics[1]->relicID == id; }));
    // The record may be gone once the last piece is used, so a missing one counts as 0: from a
    // count of 1, that is 0 == 1 - 1.
    const auto left = G::player->relics.relicByID(id);
    CHECK((left ? left->count : 0) == count - 1);
    d.run(0.6);
    d.shot("dojo-equipped");
}

TEST_CASE("dojo: on a low screen the other creatures come in pages of four") {
    Sandbox box;
    InDojo d(box, 960, 540);
    core::StageProxy::resize(960, 540);
    G::condenseVerticalUI = true;
    d.open();
    d.shot("dojo-low");
    const auto others = G::player->tamlingsNew.inactive();
    const Log log;
    // The first four of the others fill the first page, so others[4] is the first on the second.
    d.click(d.dojo->toStage({149, 518}));  // the next page
    d.run(0.3);
    CHECK(log.has("/training/paged/0/1"));
    CHECK_FALSE(d.shows(others[3]->name));
    CHECK(d.shows(others[4]->name));
    d.closeAll();

    // The news of a level is higher than this screen, and made smaller: the lesson's arrow must follow.
    G::completedTutorial = false;
    G::player->tamlingsNew.active()[0]->update(Value().set("level", 1));
    d.purse(500, 0);
    d.open();
    d.click("Train Now");
    REQUIRE(d.until([&] { return d.shows("Level Up!"); }));
    d.run(1);
    const Point tip = d.find("tutorial arrow")->toStage({0, 0});
    const Rect button = core::UIBitmapButton::of(d.find("Add 1 Bonus Stat for 3"))->stageBounds();
    // The tip should meet the middle of the button's left edge. For a button at x 400, y 300 with
    // a height of 40 that is (400, 320), with a distance of less than 10 allowed.
    CHECK(std::hypot(tip.x - button.x, tip.y - button.y - button.h / 2) < 10);
}

TEST_CASE("dojo: a relic that was equipped is not offered again, even if the answer was lost") {
    Sandbox box;
    InDojo d(box);
    box.set(Value().set("relics", Value().set("201", 1)));
    d.open();
    d.chooseRelic({860, 185});
    // The server equips the relic but its answer is cut off, so the game has to find out in
    // another way that the relic is used up.
    box.misbehave("/training/equip_relic/", {.cut = true});
    d.click("Equip");
    REQUIRE(d.until([&] { return d.shows("Okay"); }));
    d.click("Okay");
    CHECK(d.until([] { return G::player->relics.sorted().empty(); }));
}

TEST_CASE("dojo: a relic can be chosen when the list arrives after it was opened") {
    Sandbox box;
    InDojo d(box);
    box.misbehave("/training/relics/", {.delay = 4});
    d.stage.emit(UI::LOAD_TRAINING_UI, {});
    // After 2 the dojo is open, but the list, delayed by 4, is not there. The first click
    // therefore opens an empty choice, and chooseRelic() clicks the same slot again once the list
    // has come.
    d.run(2);
    const Point slot{860, 185};
    d.click(slot);
    d.run(0.6);
    d.chooseRelic(slot);
    CHECK(d.until([&] { return d.shows("Equip"); }));
}

TEST_CASE("dojo: a relic is replaced only if the player agrees to lose the old one") {
    Sandbox box;
    InDojo d(box);
    d.open();
    const auto who = G::player->tamlingsNew.active()[0];
    const int worn = who->relics[0]->relicID;
    const auto relic = d.chooseRelic({860, 105});
    REQUIRE(d.until([&] {
        return d.shows("Are you sure you want to equip this relic? This will destroy your current relic.");
    }));
    CHECK(who->relics[0]->relicID == worn);
    d.click("Equip");
    CHECK(d.until([&] { return who->relics[0] && who->relics[0]->relicID == relic->relicID; }));
}

TEST_CASE("dojo: levels for training points") {
    Sandbox box;
    InDojo d(box);
    PopupWindowManager::addPopups(make<UITraining>(nullptr, true));
    REQUIRE(d.until([&] { return d.shows("TRAIN NOW"); }));
    d.dojo = PopupWindowManager::top();
    d.run(0.6);
    CHECK(!d.shows("EVOLVE NOW"));
    const auto who = G::player->tamlingsNew.active()[0];
    const int price = who->trainingPointsNeeded, level = who->level;
    // A ready creature would train for free, and the balances below would mean nothing.
    REQUIRE(!who->readyToLevel);
    const auto give = [&](int points) {
        box.set(Value().set("training_currency", points));
        G::player->setBalance(Currency::TrainingPoints, points);
    };
    // One point short is refused; with price + 2 the level is paid and exactly 2 remain.
    give(price - 1);
    d.twice("Train Now");
    REQUIRE(d.until(
        [&] { return d.shows("You do not have enough Training Points to train " + who->name + "."); }));
    d.click("Continue");
    REQUIRE(d.until([&] { return PopupWindowManager::top() == d.dojo; }));
    CHECK(who->level == level);
    give(price + 2);
    d.twice("Train Now");
    CHECK(d.news().starts_with("Level Up! "));
    CHECK(who->level == level + 1);
    CHECK(G::player->balance(Currency::TrainingPoints) == 2);
}

TEST_CASE("dojo: a friend becomes a creature's trainer, and the dojo shows the benefit") {
    Sandbox box;
    InDojo d(box);
    d.open();
    const auto who = G::player->tamlingsNew.active()[0];
    const int speed = who->stat(Stat::Speed);
    const auto choose = [&](std::string_view words) {
        d.run(0.6);
        d.stage.pointerMove({469, 90});
        REQUIRE(d.until([&] { return d.shows(words); }));
        d.run(0.3);
        d.click(words);
        REQUIRE(d.until([&] { return d.shows("Available Trainers:"); }));
        d.run(0.6);
    };
    choose("Choose a Trainer");
    d.click("Assign");
    REQUIRE(d.until([&] { return d.shows("Elemental Attack"); }));
    d.run(0.6);
    d.click("Speed");
    REQUIRE(d.until([&] { return d.shows("Assigned"); }));
    d.click("Okay");
    REQUIRE(d.until([&] { return PopupWindowManager::top() == d.dojo; }));
    CHECK(d.until([&] { return who->stat(Stat::Speed) > speed; }));

    // This empties the list in the game only. The server still has the trainer, which is why the
    // click on "Assign" must lead nowhere.
    G::trainers->refill(Value::object());  // as if the dojo had never heard of them
    choose("Choose a Trainer");
    d.click(Point{745, 166});  // "Assign" does nothing: a creature can have only one trainer
    d.run(0.6);
    CHECK(!d.shows("Elemental Attack"));
    // The trainer is removed on the server but the answer is lost. Assigning must work again
    // afterwards, which shows that the game noticed the removal.
    box.misbehave("/trainers/remove/", {.cut = true});
    for (const char* button : {"Remove", "Yes", "Okay"}) d.click(button);
    d.run(1);
    d.click(Point{745, 166});
    CHECK(d.until([&] { return d.shows("Elemental Attack"); }));
}

TEST_CASE("dojo: a lesson that cannot be done does not lock the player in") {
    Sandbox box;
    InDojo d(box);
    G::player->runMiniTutorial = true;
    d.open();
    // More than four moves are needed for a second page; otherwise the lesson could be done and
    // the case would test nothing.
    REQUIRE(G::player->tamlingsNew.active()[0]->abilitiesCollection.sorted().size() >
            4);  // it is on the second page
    d.click(Point{912, 30});
    CHECK(d.closed());
}

TEST_CASE("dojo: can be closed while the creatures are loading") {
    Sandbox box;
    InDojo d(box);
    // The delay is far longer than the case runs, so the dojo is closed before the answer comes.
    box.misbehave("/training/paged", {.delay = 60});
    d.stage.emit(UI::LOAD_TRAINING_UI, {});
    d.run(1);
    d.click(Point{912, 30});
    CHECK(d.closed());
}

TEST_CASE("dojo: leads to the relic shop and back, with a new relic") {
    Sandbox box;
    InDojo d(box);
    d.open();
    d.click(Point{860, 185});
    d.run(0.6);
    d.click("Get more Relics");
    REQUIRE(d.until([&] { return d.shows("Relic Shop") && d.shows("600"); }));
    d.run(0.6);
    const size_t before = G::player->relics.sorted().size();
    d.click("600");
    d.run(0.6);
    d.click("Yes");
    REQUIRE(d.until([&] { return d.shows("Okay"); }));
    d.run(0.6);
    // Closing the top two popups uncovers the relic choice again, and its list must have grown
    // without a new visit to the dojo.
    PopupWindowManager::forceCloseTopPopup();
    PopupWindowManager::forceCloseTopPopup();
    CHECK(d.until([&] { return G::player->relics.sorted().size() == before + 1; }));
    CHECK(d.shows("Choose a Relic to Equip:"));
    d.click("Get more Relics");
    d.click(Point{912, 30});  // the player leaves before it comes
    CHECK(d.until([&] { return d.shows("Relic Shop") && PopupWindowManager::top() != d.dojo; }));
}

TEST_CASE("dojo: an answer about one creature is not shown for the next") {
    Sandbox box;
    InDojo d(box);
    d.open();
    const auto& team = G::player->tamlingsNew.active();
    const std::string second = std::to_string(team[1]->playerTamlingID);
    box.misbehave("/training/info/" + std::to_string(team[0]->playerTamlingID), {.delay = 1});
    box.misbehave("/training/info/" + second,
                  {.delay = 0.3,
                   .reply = R"([["TRAININGINFO",true,{"tamling":{"player_tamling_id":)" + second +
                            R"(},"benefits":{"level":{"valor_arena":true}}}]])"});
    // The second creature is clicked first, then the first one. The second's answer comes after
    // 0.3, when it is no longer selected, and the first's after 1. The check after 0.5 lies
    // between the two, so a benefit shown then would be the wrong creature's.
    for (const float row : {75.f, 25.f}) d.click(d.dojo->toStage({100, 64 + row}));
    const Rect button = d.find("Train Now")->stageBounds();
    d.move({button.x + 20, button.y + 20});
    d.run(0.5);
    CHECK(d.shows("Train now and ..."));
    CHECK_FALSE(d.shows("Enter Platinum Arena"));
    CHECK(d.until([&] { return d.shows("Gain a level"); }));
}

TEST_CASE("dojo: prices that come late do not replace those of the next level") {
    Sandbox box;
    InDojo d(box);
    d.purse(900, 0);
    // Only the first request is slow. Its answer, with the prices from before the training,
    // arrives after the new level and must not overwrite it.
    box.misbehave("/training/info/", {.delay = 6, .times = 1});
    d.stage.emit(UI::LOAD_TRAINING_UI, {});
    d.run(1);
    d.dojo = PopupWindowManager::top();
    d.twice("Train Now");
    d.news();
    d.run(6);
    const auto who = G::player->tamlingsNew.active()[0];
    const Value known = d.known(who);
    CHECK(who->level == known["level"].toInt());
    CHECK(who->valorToLevel == known["valor_to_level"].toInt());
}

TEST_CASE("dojo: a click on a free training does not count for one that has got a price") {
    Sandbox box;
    InDojo d(box);
    const auto who = G::player->tamlingsNew.active()[0];
    const std::string id = std::to_string(who->playerTamlingID);
    Value all = box.player()["tamlings"];
    const Value ready = Value(all.at(id)).set("xp", 900);
    box.set(Value().set("tamlings", all.set(id, ready)));
    d.purse(900, 0);
    d.open();
    REQUIRE(who->readyToLevel);
    // The server trains the creature but its answer is cut off, and the fresh player data comes 3
    // late. Until then the game still takes the training for free.
    box.misbehave("/training/train/", {.cut = true, .times = 1});
    box.misbehave("/player_flash/info/", {.delay = 3, .times = 1});
    d.twice("Train Now");
    d.click("Okay");
    // This click is made on the free training, and the one after the wait on the priced one. They
    // must not add up to a purchase, so the server still holds 900 at the end.
    d.click("Train Now");
    REQUIRE(d.until([&] { return !who->readyToLevel; }));
    d.click("Train Now");
    d.run(1);
    CHECK(box.player()["valor"] == Value(900));
}

TEST_CASE("dojo: a click on one move does not count for the one that the wheel brings there") {
    Sandbox box;
    InDojo d(box);
    d.open();
    const Rect move = d.find("FIN SLOSH")->stageBounds();
    // A fixed point, so that the clicks after the wheel hit whatever move has come under it.
    const Point on{move.x + 10, move.y + 5};
    d.click(on);
    d.stage.pointerWheel(on, -1);
    d.run(0.3);
    for (const char* name : {"FIN SLOSH", "Fin Slosh"}) CHECK_FALSE(d.shows(name));  // its card is gone, too
    // The first click on the new move only selects it; the second opens its popup.
    d.click(on);
    d.run(0.5);
    CHECK(PopupWindowManager::top() == d.dojo);
    d.click(on);
    d.run(0.5);
    CHECK(PopupWindowManager::top() != d.dojo);
}
