// The dojo, played by hand against a real server.
#include "tamlings/events/AppEvents.h"
#include <algorithm>
#include <set>
#include "tamlings/data/GameConfig.h"
#include "world.h"

namespace {

using UI = TamlingsUIEvent;
using core::PopupWindowManager;

Value result(const Value& answer, std::string_view type) {
    for (const Value& message : answer.items())
        if (message.at(0).text() == type) return message.at(2);
    return {};
}

std::set<int> movesOf(const Tamling& who) {
    std::set<int> ids;
    for (const auto& move : who.abilitiesCollection.sorted()) ids.insert(move->abilityID);
    return ids;
}

struct InDojo : InWorld {
    Sandbox& box;
    core::PopupWindow* dojo = nullptr;
    explicit InDojo(Sandbox& box, int width = 1136, int height = 640)
        : InWorld(box, width, height), box(box) {}
    void open() {
        stage.emit(UI::LOAD_TRAINING_UI, UI());
        REQUIRE(until([this] { return shows("TRAIN NOW"); }));
        dojo = PopupWindowManager::top();
        run(0.6);
    }
    void purse(int platinum, int gold) {
        box.set(Value().set("valor", platinum).set("minor_currency", gold));
        G::player->setBalance(Currency::Platinum, platinum);
        G::player->setBalance(Currency::Gold, gold);
    }
    void twice(std::string_view button) {
        click(button);
        click(button);
    }
    bool back() {
        return until([this] { return PopupWindowManager::top() == dojo; });
    }
    // Reads all that came up, one after the other, and tells what it was.
    std::string news() {
        std::string all;
        REQUIRE(until([this] { return PopupWindowManager::top() != dojo; }));
        for (int i = 0; PopupWindowManager::top() != dojo; ++i) {
            REQUIRE(i < 12);
            run(0.5);
            for (const std::string title : {"Level Up! ", "New Ability! ", "New Abilities! ", "Evolved! "})
                if (shows(title.substr(0, title.size() - 1)) && !all.ends_with(title)) all += title;
            click(shows("Okay") ? "Okay" : "Continue");
            run(0.5);
        }
        return all;
    }
    // What the server knows of a creature.
    Value known(const Ref<Tamling>& who) {
        const std::string id = std::to_string(who->playerTamlingID);
        return result(box.ask("/training/info/" + id + "?PHPSESSID=" + G::phpSessionID),
                      "TRAININGINFO")["tamling"];
    }
};

}  // namespace

TEST_CASE("dojo: a creature grows from its first level to its last shape, and all of it is told in order") {
    Sandbox box;
    InDojo d(box);
    const int id = G::player->tamlingsNew.active()[0]->playerTamlingID;
    Value all = box.player()["tamlings"];
    const Value young = Value(all.at(std::to_string(id))).set("level", 1).set("relics", Value::object());
    box.set(Value().set("tamlings", all.set(std::to_string(id), young)));
    G::player->tamlingsNew.clearAllTamlings();
    d.purse(5000, 0);
    d.open();
    const auto who = G::player->tamlingsNew.tamlingByPMID(id);
    REQUIRE(who->level == 1);
    while (who->level < G::config->tamlingLastEvoLevel) {
        const int level = who->level + 1, platinum = G::player->balance(Currency::Platinum);
        const int price = who->readyToLevel ? 0 : who->valorToLevel;
        const std::set<int> moves = movesOf(*who);
        CAPTURE(level);
        d.twice("Train Now");
        const std::string news = d.news();
        REQUIRE(who->level == level);
        const std::set<int> after = movesOf(*who);
        const bool learned = !std::includes(moves.begin(), moves.end(), after.begin(), after.end());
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
