#include "tamlings/main/GameEnvironmentManager.h"
#include "core/console/Console.h"
#include "core/data/GameGlobals.h"
#include "core/remote/WebCommandManager.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/remote/TamlingsWebResponseType.h"
#include "tamlings/services/Services.h"

namespace tamlings {
using core::GameGlobals;
using G = TamlingsGlobals;
using namespace TamlingsWebResponseType;

// Whoever runs the game fills this in. An address has no slash at its end.
static constexpr struct Environment {
    std::string_view game;
    bool dev;
    const char *url, *socialApp;
} environments[] = {{"brindle", false, "https://brindle.tamlings.example", ""},
                    {"brindle", true, "https://brindle-dev.tamlings.example", ""},
                    {"rk", false, "https://rookmere.tamlings.example", ""},
                    {"rk", true, "https://rookmere-dev.tamlings.example", ""}};
static constexpr const char* contentURL = "https://content.tamlings.example";  // of both editions, to play on
static constexpr const char *appleStore = "https://apps.tamlings.example/ios",
                            *googleStore = "https://apps.tamlings.example/android";
static constexpr const char* errorReportsToken = "";

static Value launch;  // what was given at the start

static void readFlag(const Value::Key& name, bool& to) {
    if (launch.has(name)) to = launch[name].toInt() != 0;
}
void GameEnvironmentManager::initializeStateFromObject(const Value& parameters) {
    launch = parameters;
    if (launch.has("game")) G::setGame(launch["game"].toText());
    launch.read("session", G::phpSessionID);
    launch.read("fbid", G::facebookUid);
    launch.read("swf_rev_abilities", G::swfRevisionAbilities);
    launch.read("request_ids_csv", G::request_ids_csv);
    launch.read("signed_request", G::signed_request);
    launch.read("early_release", G::earlyRelease);
    readFlag("completed_tutorial", G::completedTutorial);
    readFlag("dev", G::dev);
    readFlag("is_quillfen", G::isQuillfen);
    readFlag("show_console", G::showConsole);
    readFlag("onaboat", G::onaboat);
    readFlag("use_app_next", G::useAppNext);
    readFlag("test_stage_sizing", G::testStageSizing);
    if (launch.has("world")) {
        core::Console::logErrorTrace("LOCAL DEVELOPMENT MODE");
        G::developmentPlayer = launch["world"].toText();
        G::dev = G::isQuillfen = true;
    }
    G::deviceId = device().android() ? "android" : "other";
    G::iTunesURL = appleStore;
    G::googlePlayStoreURL = googleStore;
    initGameGlobals(G::game, G::dev);
}

void GameEnvironmentManager::initGameGlobals(std::string_view game, bool dev) {
    for (const Environment& environment : environments) {
        if (environment.game != game || environment.dev != dev) continue;
        G::appID = environment.socialApp;
        launch.read("app_id", G::appID);
        GameGlobals::commandURL = GameGlobals::cdnURL = environment.url;
        if (!dev) GameGlobals::cdnURL = contentURL;
        launch.read("base_url", GameGlobals::commandURL);
        launch.read("cdn_url", GameGlobals::cdnURL);
    }
    G::effectsBaseURL = GameGlobals::cdnURL;
}

// ---- the first messages

static struct {
    Type type;
    Value last{};
} first[] = {{MAP}, {PLAYER_QUEST_LINE}, {TELEPORT}};

void GameEnvironmentManager::keepFirstMessages(Object* owner) {
    for (auto& message : first) {
        message.last = {};
        core::WebCommandManager::listen(message.type, owner, [&message](const core::WebCommandEvent& event) {
            message.last = Value::list({event.type, event.success, event.data});
        });
    }
}
Value GameEnvironmentManager::takeFirstMessages(const Object* owner) {
    Value messages = Value::list();
    for (auto& kept : first) {
        core::WebCommandManager::unlisten(kept.type, owner);
        messages.add(kept.last);
        kept.last = {};
    }
    core::WebCommandManager::unlisten(GAME_CONFIG, owner);
    return messages;
}

void GameEnvironmentManager::initializeTutorial() { G::chooseTutorialGuard(G::game == G::GAME_BRINDLE); }

// ---- error reports

void GameEnvironmentManager::initRollbar() {
    const auto revision = [](const Value& given) {
        return "?rev=" + (G::dev ? std::to_string(wallTime()) : given.toText("1"));
    };
    // Reports never hold the session or anything else that tells who is playing.
    Services::instance()->errors->start(
        launch["error_reports"].toText(GameGlobals::commandURL + "/api/errors"),
        Value()
            .set("access_token", errorReportsToken)
            .set("environment", G::dev ? "dev" : "production")
            .set("person", Value::object())
            .set("custom", Value()
                               .set("qf", int(G::isQuillfen))
                               .set("game", G::game)
                               .set("swfRevMain", revision(launch["swf_rev_main"]))
                               .set("swfRevWorld", revision(launch["swf_rev_world"]))
                               .set("swfRevAbilities", G::swfRevisionAbilities)
                               .set("completedTutorial", int(G::completedTutorial))
                               .set("fps", launch["fps"].toInt(1))));
}

}  // namespace tamlings
