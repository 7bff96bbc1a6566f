#include "tamlings/main/TamlingsMain.h"
#include "core/console/Console.h"
#include "core/console/ConsoleWindow.h"
#include "core/data/GameGlobals.h"
#include "core/display/StageProxy.h"
#include "core/engine/WorldAudio.h"
#include "core/input/QFKeyboard.h"
#include "core/remote/WebCommandHandler.h"
#include "core/managers/GoogleAnalyticsManager.h"
#include "core/remote/WebCommandManager.h"
#include "core/sound/SoundManager.h"
#include "core/ui/popups/PopupWindowManager.h"
#include "platform/data/json.h"
#include "platform/text/markup.h"
#include "tamlings/data/TamlingsFriends.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/data/GameConfig.h"
#include "tamlings/data/TamlingsAssetPaths.h"
#include "tamlings/data/TamlingsSettings.h"
#include "tamlings/main/stageSizing.h"
#include "tamlings/main/AccountSelectionManager.h"
#include "tamlings/ui/ConversationManager.h"
#include "tamlings/main/GameEnvironmentManager.h"
#include "tamlings/data/LocalAccountManager.h"
#include "tamlings/ui/UITutorialArrowManager.h"
#include "tamlings/remote/TamlingsWebResponseType.h"
#include "tamlings/remote/paths.h"
#include "tamlings/main/channel.h"
#include "tamlings/ui/screens/ElementsCarousel.h"
#include "tamlings/ui/screens/busy.h"
#include "tamlings/ui/ask.h"
#include "tamlings/ui/popups/Confirmation.h"
#include "tamlings/ui/popups/NoticeQueue.h"
#include "tamlings/world/TamlingsWorldMain.h"
#include "tamlings/world/zones.h"

namespace tamlings {
using core::Console;
using core::PopupWindowManager;
using core::SoundManager;
using core::StageProxy;
using core::WebCommandManager;
using G = TamlingsGlobals;

static Weak<TamlingsMain> running;
TamlingsMain* TamlingsMain::instance() { return running.get(); }

TamlingsMain::TamlingsMain(const Value& parameters, const DeviceServices& offered)
    : mainLayer(add(make<Container>())), parameters_(parameters), offered_(offered) {
    running = this;
    on(AddedToStage, this, [this] {
        prepare();
        startServices();
        G::developmentPlayer ? playInWorldOnly() : play();
    });
}
TamlingsMain::~TamlingsMain() {  // while the game's state is still there
    mainLayer->removeAll();
    removeAll();
}

// ---- the ground that everything stands on

void TamlingsMain::prepare() {
    Stage& stage = *this->stage();
    GameEnvironmentManager::initializeStateFromObject(parameters_);
    G::animateTamlings = true;
    G::gameChanged.add(this, [] { GameEnvironmentManager::initGameGlobals(G::game, G::dev); });

    StageProxy::init(stage);
    StageProxy::resized.add(this, [this] { mainLayer->scaleX = mainLayer->scaleY = StageProxy::scale(); });
    const auto size = [&stage] {
        if (G::enableClassicStageBehavior)
            prepareAndScaleStageForDevice(float(stage.width()), float(stage.height()));
    };
    stage.resized.add(this, size);
    size();

    PopupWindowManager::init(stage);
    ConversationManager::init(stage, false);
    UITutorialArrowManager::init(stage);
    core::QFKeyboard::init(stage);
    auto top = stage.add(make<core::AlwaysOnTopLayer>());
    stats_->visible = false;
    top->add(stats_);
    top->add(make<core::ConsoleWindow>());
    Console::log("Main init");

    SoundManager::addLoopOffsets(parseJson(embeddedFile("loops.json")).value);
    G::settings->init();
    for (Signal<>* news : {&G::settings->signalUpdated, &app().activated, &app().deactivated})
        news->add(this, [this] { applySettings(); });
    applySettings();

    openChannel(this);
    GameEnvironmentManager::keepFirstMessages(this);
    WebCommandManager::listen(TamlingsWebResponseType::SESSION_EXPIRED, this,
                              [this](const core::WebCommandEvent& event) {
                                  Console::logError("onSessionExpired: " + escapeHtml(toJson(event.data)));
                                  sessionExpired(event.data["msg"].toText());
                              });
    G::accounts->loadAccounts(G::dev);
}
void TamlingsMain::applySettings() {
    using S = TamlingsSettings;
    const bool sounds = !app().isAway() && G::settings->enabled(S::Sound);
    const bool music = !app().isAway() && G::settings->enabled(S::Music);
    SoundManager::enableSFX(sounds);
    SoundManager::enableMusic(music && !G::developmentPlayer);
    core::engine::WorldAudioManager::sfxEnabled = sounds;
    core::engine::WorldAudioManager::musicEnabled = music;
    G::useFootsteps = G::settings->enabled(S::Footsteps);
    stage()->rough = !G::settings->enabled(S::Quality);
}
void TamlingsMain::toggleStats() { stats_->visible = !stats_->visible; }

// ---- services begin here: those that collect news or speak with the device

void TamlingsMain::startServices() {
    notices_ = make<NoticeQueue>();
    services_ = make<Services>(offered_);
    devtools = make<DevtoolsManager>();
    devtools->initDevFeatures();
    services_->gameService->signalPlayer.add(
        this, [this](const GameService::Player& p) { gameServicePlayer(p.id, p.alias); });
}
// Called when the server has told who is playing.
void TamlingsMain::playerKnown() {
    if (G::config->enableRollbar) GameEnvironmentManager::initRollbar();
    Console::log("Initializing google analytics");
    if (G::config->enableGoogleAnalytics)
        core::GoogleAnalyticsManager::init(GameEnvironmentManager::analyticsAccount);
    G::friends->init(G::player);
    services_->playing();
    devtools->initDevFeatures();
}

void TamlingsMain::gameServicePlayer(const std::string& id, const std::string& alias) {
    if (device().android())
        G::playerGooglePlayId = id;
    else {
        G::playerGameCenterId = id;
        G::playerGameCenterAlias = alias;
    }
    if (const auto chooser = chooser_.lock(); chooser && !id.empty()) chooser->loadLinkedAccounts();
}

// ---- from the account chooser to the world

// Whether the server has told who is playing. If not, the player learns why, and can choose somebody else.
Wait<bool> TamlingsMain::initialInfo() {
    return {[this](Object* owner, Fn<void(bool)> go) {
        refusal_.clear();
        const core::Hold waiting = busy(mainLayer.get());
        WebCommandManager::sendCommand(owner, "/player_flash/initial_info",
                                       {.onResult =
                                            [this](const core::WebCommandEvent& event) {
                                                if (!event.success) refusal_ = event.data["msg"].toText();
                                            },
                                        .onComplete = [go, waiting] { go(G::player->pid > 0); },
                                        .onFail = [go] { go(false); }});
    }};
}
Wait<> TamlingsMain::tryAgain() {
    return {[this](Object* owner, Fn<void()> go) {
        const std::string lost = "We were unable to load your game. Please check your connection.";
        PopupWindowManager::addPopups(
            make<Confirmation>(refusal_.empty() ? Markup(lost) : markup(refusal_), owner,
                               Confirmation::Choice{.title = "Sorry",
                                                    .confirm = "Try Again",
                                                    .cancel = G::developmentPlayer ? "" : "Other Account",
                                                    .confirmed = go,
                                                    .canceled = [this] { backToChooser(); },
                                                    .cross = false}));
    }};
}

// A reply may say so as a whole, or by a message of its own. Before the login there is nothing to leave.
void TamlingsMain::sessionExpired(const std::string& why) {
    if (G::phpSessionID.empty()) return;
    backToChooser(why.empty() ? "Your session has ended. Please choose your account again." : why);
}
void TamlingsMain::backToChooser(const std::string& why) {
    if (std::exchange(leaving_, true)) return;
    parameters_.remove("session");
    // This object must be destroyed before the next one is made: each owns the shared state.
    after(&app(), 0, [parameters = parameters_, offered = offered_, why] {
        Stage& stage = *app().stage;
        stage.removeAll();
        stage.add(make<TamlingsMain>(parameters, offered));
        if (!why.empty()) notice(markup(why), "Alert");
    });
}

Script TamlingsMain::play() {
    const auto later = NoticeQueue::hold();  // until there is a world
    Console::log("Showing account selector");
    chooser_ = mainLayer->add(make<AccountSelectionManager>());
    G::config->signalUpdated.once(this, [this] {
        ElementsCarousel::load();  // the configuration tells in which size
        offerUpdate();
        reportUnknownScreen(float(stage()->width()), float(stage()->height()));
    });
    WebCommandManager::sendCommand(this, "/api/config", {.logResponse = true});
    services_->gameService->signIn();  // the chooser offers the accounts of whoever it knows
    co_await chooser_.get()->signalFinished;
    forgetPictures();  // its large ones are not needed again
    core::WebCommandHandler::onSessionExpired(this, [this] { sessionExpired(); });

    GameEnvironmentManager::initializeTutorial();
    while (!co_await initialInfo()) co_await tryAgain();
    Console::log("Initial info received");
    playerKnown();

    enterWorld();
    SoundManager::forgetMusic(TamlingsAssetPaths::MUSIC_TUTORIAL);  // the chooser's
}
void TamlingsMain::enterWorld() {
    // Below the chooser, which leaves by itself. The world listens from now on, so it can have the messages
    // that came before.
    mainLayer->addAt(make<TamlingsWorldMain>(), 0);
    WebCommandManager::processMessages(GameEnvironmentManager::takeFirstMessages(this));
}

// For developers: ./play --world=1001. A server for development acts for that player without a login.
Script TamlingsMain::playInWorldOnly() {
    const auto later = NoticeQueue::hold();
    WebCommandManager::init(
        core::GameGlobals::commandURL,
        {"cb=" + std::to_string(wallTime()), "force_pid=" + encodeSegment(*G::developmentPlayer),
         "PHPSESSID=" + encodeSegment(G::phpSessionID)});
    stats_->y = 150;
    stats_->visible = true;
    GameEnvironmentManager::initializeTutorial();
    while (!co_await initialInfo()) co_await tryAgain();
    G::friends->init(G::player);
    co_await woods();
    enterWorld();
}
// Their map takes the place of the one where the player was. Who cannot go there learns why, and stays.
Wait<> TamlingsMain::woods() {
    return {[](Object* owner, Fn<void()> go) {
        const auto tell = [](const core::WebCommandEvent& event) {
            if (!event.success) notice(markup(event.data["msg"].toText()), "Map Load Error");
        };
        WebCommandManager::sendCommand(owner,
                                       commandPath("/map/loadmap", {TamlingsZones::MAP_ID_TAMLIAN_FOREST}),
                                       {.onResult = tell, .onComplete = go, .onFail = go});
    }};
}

void TamlingsMain::offerUpdate() {
    const bool android = device().android();
    const GameConfig& config = *G::config;
    const auto below = [](const std::string& wanted) {
        return !GameConfig::meetsVersionRequirement(version(), wanted);
    };
    Confirmation::Choice choice{
        .confirm = "Open App Store",
        .confirmed = [android] { openAddress(android ? G::googlePlayStoreURL : G::iTunesURL); },
        .instant = true,
        .cross = false};
    if (below(android ? config.forceClientVersionAndroid : config.forceClientVersioniOS)) {
        choice.title = "Update Required";
        PopupWindowManager::addPopups(make<StickyConfirmation>(
            "A new version of Tamlings is available! Please download it now.", this, choice));
    } else if (below(android ? config.currentClientVersionAndroid : config.currentClientVersioniOS)) {
        choice.title = "Update Recommended";
        choice.cancel = "Later";
        PopupWindowManager::addPopups(
            make<Confirmation>("A new version of Tamlings is available!", this, choice));
    }
}

}  // namespace tamlings
