// Fights on the real server, played by a program that clicks anything.
//     FIGHTS=1-1000 tests/run build/release "many fights"
#include <cstdlib>
#include "core/console/Console.h"
#include "core/data/GameGlobals.h"
#include "core/display/StageProxy.h"
#include "core/remote/WebCommandManager.h"
#include "core/ui/popups/PopupWindowManager.h"
#include "driver.h"
#include "press.h"
#include "platform/text/markup.h"
#include "sandbox.h"
#include "tamlings/battle/BattleMain.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/main/channel.h"
#include "test.h"

using namespace tamlings;
using core::PopupWindowManager;
using core::WebCommandManager;

namespace {

struct Fights : Object {
    Driver d{64, 64};  // a small stage, to save drawing
    Sandbox box;
    TamlingsGlobals globals;
    Ref<battle::BattleMain> fight;
    int over = 0, won = 0, compared = 0;
    std::string bossName;       // of the last fight
    std::map<int, int> health;  // of both fighters, as the server told it last

    Fights() {
        TamlingsGlobals::game = TamlingsGlobals::GAME_BRINDLE;
        core::GameGlobals::commandURL = core::GameGlobals::cdnURL = TamlingsGlobals::effectsBaseURL = box.url;
        WebCommandManager::init(box.url, {"PHPSESSID=" + box.enter()});
        openChannel(this);
        core::StageProxy::init(d.stage);
        PopupWindowManager::init(d.stage);
        d.stage.on(FightEndEvent::FIGHT_COMPLETE, this, [this](FightEndEvent& event) {
            ++over;
            won += event.victory;
            bossName = event.bossName;
            d.stage.remove(fight);
        });
        core::Console::attach(this, [this](int buffer, const std::string& line) {
            if (buffer == core::Console::BUFFER_MESSAGES) hear(markup(line).text);
        });
    }
    ~Fights() override {
        core::Console::detach();
        fight = nullptr;
        battle::EffectManager::manifest = {};
    }
    void hear(const std::string& line) {
        const size_t at = line.find('{');
        const Value command = at == line.npos ? Value() : parseJson(line.substr(at)).value;
        if (command["command"] == "GAME_ENTER_TAMLING") health.erase(command["pid"].toInt());
        if (command["command"] == "GAME_TAMLING_STATE")
            for (const Value& state : command["players"].items())
                health[state["pid"].toInt()] = state["tamling"]["current_health"].toInt();
    }
    // In the player's turn the screen must show all that the server has told.
    void compare() {
        auto* hud = first<battle::FightHud>(*fight);
        if (!hud || !hud->enabled()) return;
        for (auto* side : {&hud->player, &hud->enemy}) {
            const Ref<Tamling>& fighter = side->queue->lineUp()[0];
            const auto told = health.find(fighter->pid);
            if (told == health.end()) continue;
            ++compared;
            CHECK(fighter->currentHealth == told->second);
        }
    }
    void begin(int seed) {
        const std::string session = box.enter("advanced", "player" + std::to_string(seed));
        WebCommandManager::init(box.url, {"PHPSESSID=" + session});
        box.dice(seed);
        dice() = Random(uint64_t(seed));
        health.clear();
        static constexpr const char* against[] = {"zone=2", "npc=32", "boss=earth", "boss=zir"};
        const Value place =
            box.ask("/sandbox/fight?PHPSESSID=" + session + "&" + against[seed % 4]).at(0).at(2);
        REQUIRE(place.has("game_id"));
        fight = d.stage.add(make<battle::BattleMain>(FightData(place)));
    }
    void play(int seed) {
        begin(seed);
        const int before = over;
        for (const double end = gameTime() + 1800; over == before && gameTime() < end; d.run(1. / 3)) {
            compare();
            pressAny(*fight);
        }
        INFO((over == before ? treeText(d.stage, 8) : ""));
        CHECK(over == before + 1);
        d.run(5);  // sounds and popups end
    }
};

}  // namespace

TEST_CASE("fight: the pictures of moves do not hold up those that it begins with") {
    const auto fights = make<Fights>();
    int asked = 0;  // pictures of moves: each is refused
    onLogLine(fights.get(), [&asked](std::string_view line) {
        asked += line.starts_with("Failed to load an effect's picture: ");
    });
    fights->box.misbehave(TamlingsGlobals::effectBasePath, {.status = 404});
    fights->box.misbehave("/game/assets/backgrounds/", {.delay = 2});
    fights->begin(0);
    fights->d.run(1.5);
    CHECK(asked == 0);
    CHECK(fights->d.until([&] { return asked > 0; }));
}

TEST_CASE("fight: the moves of the two that begin get their pictures before all others") {
    const auto fights = make<Fights>();
    Driver& d = fights->d;
    std::vector<std::string> asked;  // files, in their order: each is refused
    onLogLine(fights.get(), [&asked](std::string_view line) {
        constexpr std::string_view refusal = "Failed to load an effect's picture: ";
        if (line.starts_with(refusal)) asked.emplace_back(line.substr(refusal.size()));
    });
    fights->box.misbehave(TamlingsGlobals::effectBasePath, {.delay = 0.5, .status = 404});
    fights->begin(0);
    d.until([&] { return !asked.empty(); });
    CHECK(asked.size() < 10);  // that have come together; others would hold them up on a slow line
    d.until([&] { return first<battle::FightHud>(*fights->fight); });
    d.run(10);

    auto* hud = first<battle::FightHud>(*fights->fight);
    std::vector<std::string> moves;  // the files of their moves
    for (auto* side : {&hud->player, &hud->enemy})
        for (auto& move : side->queue->lineUp()[0]->abilitiesCollection.sorted())
            for (const Value& file :
                 battle::EffectManager::manifest.at(battle::EffectManager::packageOf(*move))["images"]
                     .items())
                moves.push_back(file.toText());
    REQUIRE(!moves.empty());
    size_t latest = 0;
    for (const std::string& file : moves)
        latest = std::max(latest, size_t(std::ranges::find(asked, file) - asked.begin()));
    CHECK(latest < moves.size() + 15);  // beside them only those of their casts, and of a capture
    CHECK(asked.size() > 2 * moves.size());
}

TEST_CASE("fight: who has won against a boss reads its name, whoever fought before it") {
    const auto fights = make<Fights>();
    const Value strong = Value().set("tamling_id", 1).set("level", 35).set("order", 0);
    for (int seed = 2; !fights->won && seed < 40; seed += 4) {  // Boulder Grump, and a Jaradder before it
        fights->box.enter("advanced", "player" + std::to_string(seed));
        fights->box.set(Value().set("tamlings", Value().set("1", strong)));
        fights->play(seed);
    }
    REQUIRE(fights->won == 1);
    CHECK(fights->bossName == "Boulder Grump");
}

TEST_CASE("fight: many fights with different seeds all come to their end") {
    const char* const asked = std::getenv("FIGHTS");
    int from = 1, to = 4;  // seeds
    if (asked) std::sscanf(asked, "%d-%d", &from, &to);
    const auto fights = make<Fights>();
    int alive = 0;
    for (int seed = from; seed <= to; ++seed) {
        CAPTURE(seed);
        fights->play(seed);
        if (seed == from + 1) alive = Object::alive();
    }
    const int count = to - from + 1;
    CHECK(fights->over == count);
    CHECK(fights->compared > 0);
    MESSAGE(fights->won << " of " << count << " won, " << fights->compared << " times compared, "
                        << Object::alive() - alive << " objects more than after two fights");
}
