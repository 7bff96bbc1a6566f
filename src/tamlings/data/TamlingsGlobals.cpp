/*
 * Defines the shared records and ties their life to one TamlingsGlobals object. The constructor
 * resets the plain values and then makes the records, and the destructor drops them in reverse.
 * There must be one such object at a time, as a second would replace the records and set them to
 * null when it ends.
 */
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/PurchasePrices.h"
#include "tamlings/data/TamlianNews.h"
#include "tamlings/data/TamlingsNPC.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/data/Trainers.h"
#include "tamlings/data/GameConfig.h"
#include "tamlings/data/TamlingsSettings.h"
#include "tamlings/data/LocalAccountManager.h"

namespace tamlings {

// Defined here and not inline in the header, which only declares these types; the optionals need
// them complete.
Ref<GameConfig> TamlingsGlobals::config;
Ref<TamlingsPlayer> TamlingsGlobals::player;
Ref<TamlingsFriends> TamlingsGlobals::friends;
Ref<Trainers> TamlingsGlobals::trainers;
Ref<PurchasePrices> TamlingsGlobals::purchasePrices;
Ref<TamlianNewsNew> TamlingsGlobals::tamlianNews;
Ref<TamlingsSettings> TamlingsGlobals::settings;
Ref<LocalAccountManager> TamlingsGlobals::accounts;
std::optional<NewsButtonInfo> TamlingsGlobals::newsButtonInfo;
std::optional<TamlingsNPC> TamlingsGlobals::tutorialGuardNPC;
// During the tutorial the id is 128 in both places; afterwards it is 108 in Brindle and 107
// elsewhere.
void TamlingsGlobals::chooseTutorialGuard(bool inBrindle) {
    const int later = inBrindle ? 108 : 107;
    tutorialGuardNPC = TamlingsNPC::guard(completedTutorial ? later : 128, inBrindle);
}
// game is set before the signal, as listeners such as TamlingsFriends read it at once. Naming the
// current edition again signals nothing.
void TamlingsGlobals::setGame(const std::string& edition) {
    if (game == edition) return;
    game = edition;
    gameChanged.emit();
}

// The values are static and outlive the object, so they are set again here for the next one.
TamlingsGlobals::TamlingsGlobals() {
    game = GAME_BRINDLE;
    dev = onaboat = false;
    developmentPlayer.reset();
    completedTutorial = true;
    appID = effectsBaseURL = earlyRelease = iTunesURL = googlePlayStoreURL = "";
    request_ids_csv = signed_request = "";
    swfRevisionAbilities = std::to_string(wallTime());

    phpSessionID = facebookUid = facebookAccessToken = "";
    playerGameCenterId = playerGameCenterAlias = playerGooglePlayId = "";
    deviceId = "other";
    isQuillfen = showConsole = adminFeaturesAuthorized = false;

    emailRewardObject = {};

    viewportContainerScale = 1;
    testStageSizing = condenseVerticalUI = useSimpleFightTransition = animateTamlings = useFootsteps = false;
    enableClassicStageBehavior = true;
    dialogSpeed = 6;

    useAppNext = false;
    recentFightServer = "n/a";

    // Each knows those before it.
    config = make<GameConfig>();
    player = make<TamlingsPlayer>();
    friends = make<TamlingsFriends>();
    trainers = make<Trainers>();
    purchasePrices = make<PurchasePrices>();
    tamlianNews = make<TamlianNewsNew>();
    settings = make<TamlingsSettings>();
    accounts = make<LocalAccountManager>();
}

// Statics would otherwise keep the records until the program ends. Reverse order lets a record go
// before those it knows.
TamlingsGlobals::~TamlingsGlobals() {
    runOnEnterFrame.removeAll();
    newsButtonInfo.reset();
    tutorialGuardNPC.reset();
    accounts = nullptr;
    settings = nullptr;
    tamlianNews = nullptr;
    purchasePrices = nullptr;
    trainers = nullptr;
    friends = nullptr;
    player = nullptr;
    config = nullptr;
}

}  // namespace tamlings
