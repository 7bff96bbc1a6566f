// The state that the whole game shares, reached by name: TamlingsGlobals::player->level. It exists while
// there is an object of this class: TamlingsMain has one, and so has a test.
#pragma once
#include <optional>
#include "tamlings/tamlings.h"

namespace tamlings {

class GameConfig;
class LocalAccountManager;
class PurchasePrices;
class TamlianNewsNew;
class TamlingsFriends;
class TamlingsPlayer;
class TamlingsSettings;
class Trainers;
struct NewsButtonInfo;
struct TamlingsNPC;

class TamlingsGlobals {
public:
    TamlingsGlobals();  // sets everything to its start value
    ~TamlingsGlobals();
    TamlingsGlobals(const TamlingsGlobals&) = delete;

    // The records that everybody watches; updated in place, never replaced.
    static Ref<GameConfig> config;
    static Ref<TamlingsPlayer> player;
    static Ref<TamlingsFriends> friends;
    static Ref<Trainers> trainers;
    static Ref<PurchasePrices> purchasePrices;
    static Ref<TamlianNewsNew> tamlianNews;
    static Ref<TamlingsSettings> settings;
    static Ref<LocalAccountManager> accounts;             // of this device
    static std::optional<NewsButtonInfo> newsButtonInfo;  // there: the world shows its news button
    static std::optional<TamlingsNPC> tutorialGuardNPC;
    static void chooseTutorialGuard(bool inBrindle);

    // Edition and environment.
    static constexpr const char *GAME_BRINDLE = "brindle", *GAME_ROOKMERE = "rk";
    static inline std::string game;  // the edition played now; the game changes it with
    static void setGame(const std::string& edition);
    static inline Signal<> gameChanged;  // rosters list other creatures now
    static inline bool dev;              // the development environment
    // The number of a player, if a developer has named one: then the world runs by itself, without login,
    // lessons, fights and music.
    static inline std::optional<std::string> developmentPlayer;
    static inline bool completedTutorial;
    static inline bool onaboat;                // on the way from one edition to the other
    static inline std::string appID;           // of the edition, with the social network
    static inline std::string effectsBaseURL;  // of the battle effects
    static constexpr const char* effectBasePath = "/game/assets/effects/";
    static constexpr const char* assetsJsonPath = "/game/assets/effects_manifest.json";
    static inline std::string swfRevisionAbilities;  // of the effects' pictures
    static inline std::string earlyRelease;          // an offer's picture; "": none
    static inline std::string iTunesURL, googlePlayStoreURL;
    static inline std::string request_ids_csv, signed_request;  // of the social network that started the game

    // Who is playing. The session's id is a secret: it stays out of logs and reports.
    static inline std::string phpSessionID, deviceId;
    static inline std::string facebookUid, facebookAccessToken;
    static inline std::string playerGameCenterId, playerGameCenterAlias, playerGooglePlayId;
    static inline bool isQuillfen, showConsole, adminFeaturesAuthorized;  // for developers

    // Waiting for the world.
    static inline Value emailRewardObject;  // "reward" and "text"

    // Screen.
    static inline bool testStageSizing;             // the stage is sized as on a phone, on any device
    static inline bool condenseVerticalUI;          // a low screen: screens use their short forms
    static inline bool enableClassicStageBehavior;  // the virtual stage follows the window
    static inline double viewportContainerScale;
    static inline bool useSimpleFightTransition, animateTamlings, useFootsteps;
    static inline int dialogSpeed;  // letters a step
    static constexpr const char* defaultCharacterName = "Enter your name...";

    static inline std::string recentFightServer;  // "address:port"
    static inline bool useAppNext;                // adverts between fights

    // The world's frames. A picture that moves with the world listens here, and rests when the world does.
    static inline Signal<> runOnEnterFrame;
};

}  // namespace tamlings
