// What screens, panels and the server's actions ask of the world and of each other.
//
//   a button, however deep:  emit(TamlingsUIEvent::LOAD_CURRENCY_SHOP_UI, {.tab = "gold"});
//   the world:               stage()->on(TamlingsUIEvent::LOAD_TRAINING_UI, this, [this] { train(); });
//
// They bubble up to the stage, where the world listens. Objects that are not in the display tree emit them on
// the stage itself.
#pragma once
#include "tamlings/data/FightData.h"
#include "tamlings/data/InventoryItem.h"
#include "tamlings/data/Tamling.h"
#include "tamlings/data/TamlingAbility.h"
#include "tamlings/data/TamlingsAccount.h"
#include "tamlings/data/TamlingsFriends.h"

namespace tamlings {

// Screens to open and things to buy. Most tell nothing but that they are wanted; the others say with what.
struct TamlingsUIEvent : Event {
    using Type = EventType<TamlingsUIEvent>;
    struct Shop : Event {
        std::string tab;  // where to open; none: at the beginning
    };
    struct Dojo : Event {
        int tamling = 0;      // who is to be trained; 0: nobody yet
        bool points = false;  // with training points
    };
    struct Book : Event {
        bool feats = false;  // open there
    };
    struct Profile : Event {
        int page = 3;  // its traits
    };
    struct PicturePopup : Event {
        std::string image, label, actions;  // from the server
        bool close = true;                  // it has a cross
    };
    struct ZoneOffer : Event {
        int zone = 0;
    };
    struct Flashing : Event {
        float seconds = 0;  // 0: until the inventory is opened
    };

    // Screens.
    static constexpr EventType<Dojo> LOAD_TRAINING_UI{"loadTrainingUI"};
    static constexpr Type LOAD_TRAINERS_UI{"loadTrainersUI"};
    static constexpr Type LOAD_CHANGE_TEAM_UI{"loadChangeTeamUI"};
    static constexpr Type LOAD_HOUSE_UI{"loadHouseUI"};
    static constexpr EventType<Profile> LOAD_PLAYER_UI{"loadPlayerUI"};
    static constexpr EventType<Book> LOAD_LORE_BOOK_UI{"loadLoreBookUI"};
    static constexpr Type OPEN_INVENTORY{"openInventory"};
    static constexpr EventType<Shop> LOAD_ITEM_SHOP_UI{"loadItemShopUI"};
    static constexpr EventType<Shop> LOAD_GIFT_SHOP_UI{"loadGiftShopUI"};
    static constexpr Type LOAD_SPECIAL_SHOP_UI{"loadSpecialShopUI"};  // nothing opens the magic shop
    static constexpr EventType<Shop> LOAD_RELIC_SHOP_UI{"loadRelicShopUI"};
    static constexpr EventType<Shop> LOAD_CURRENCY_SHOP_UI{"loadCurrencyShopUI"};
    static constexpr Type LOAD_BATTLE_ARENA_UI{"loadBattleArenaUI"};
    static constexpr Type LOAD_VALOR_ARENA_UI{"loadValorArenaUI"};
    static constexpr Type LOAD_DAILY_ARENA_UI{"loadDailyArenaUI"};
    static constexpr Type LOAD_TRAVEL_AGENCY_UI{"loadTravelAgencyUI"};
    static constexpr Type LOAD_DAILY_SPIN_UI{"loadDailySpinUI"};
    static constexpr Type LOAD_ACCEPT_GIFTS_UI{"loadAcceptGiftsUI"};
    static constexpr Type LOAD_NEWS_POPUP{"loadNewsPopup"};
    static constexpr EventType<PicturePopup> OPEN_GENERIC_POPUP{"openGenericPopup"};

    // Things to get.
    static constexpr EventType<ZoneOffer> CREDITS_PURCHASE_ZONE{"creditsPurchaseZone"};
    static constexpr Type CREDITS_PURCHASE_TP{"creditsPurchaseTP"};
    static constexpr Type CREDITS_HEAL_PLAYER{"creditsHealPlayer"};
    static constexpr Type HEAL_PLAYER{"healPlayer"};
    static constexpr Type MAKE_A_WISH{"makeAWish"};
    static constexpr Type OPEN_PLATINUM_CHEST{"openPlatinumChest"};
    static constexpr Type OPEN_ACCEPT_TAMLING{"openAcceptTamling"};
    static constexpr Type CLAIM_QUEST_REWARD{"claimQuestReward"};

    // Panels, sound, adverts.
    static constexpr EventType<Flashing> FLASH_INVENTORY{"flashInventory"};
    static constexpr Type TOGGLE_WORLD_UI{"toggleWorldUI"};
    static constexpr Type TOGGLE_MINIMAP_UI{"toggleMinimapUI"};
    static constexpr Type PAUSE_WORLD_AUDIO{"pauseWorldAudio"};
    static constexpr Type RESUME_WORLD_AUDIO{"resumeWorldAudio"};
    static constexpr Type REQUEST_AD{"requestAd"};
};

// For tables of events of several kinds: {"flash_wish", request<TamlingsUIEvent::MAKE_A_WISH>}
struct Request {
    const char* name;             // the event's
    void (*raise)(Stage& stage);  // with nothing more to tell
};
template <const auto& event>
inline constexpr Request request{event.name, [](Stage& stage) { stage.emit(event, {}); }};

// What the trigger of a map may ask for, by the event's name. None: it may not.
const Request* requestOfMap(std::string_view name);

// The account chooser's own.
struct TamlingsAccountEvent : Event {
    using Type = EventType<TamlingsAccountEvent>;
    Ref<TamlingsAccount> account;
    std::string game;  // of a new one
    int slot = 0;

    static constexpr Type LOAD_ACCOUNT{"loadAccount"};
    static constexpr Type CREATE_NEW_ACOUNT{"createNewAcount"};
    static constexpr Type DELETE_ACCOUNT{"deleteAccount"};
    static constexpr Type CONNECT_ACCOUNT_TO_FB{"connectAccountToFb"};
    static constexpr Type IMPORT_EXISTING_ACCOUNT{"importExistingAccount"};
};

struct TamlingsWorldEvent : Event {
    using Type = EventType<TamlingsWorldEvent>;
    int id = 0;         // of the zone
    bool warp = false;  // to a zone by magic: not where the player is already
    int pid = 0;        // of the neighbour
    float seconds = 2;  // of heal sparkles

    static constexpr Type ZONE_OUT_TO{"zoneOutTo"};
    static constexpr Type ZONE_PURCHASED{"zonePurchased"};
    static constexpr Type VISIT_NEIGHBOR{"visitNeighbor"};
    static constexpr Type LEAVE_NEIGHBOR{"leaveNeighbor"};
    static constexpr Type SEND_NEIGHBOR_REQUEST{"sendNeighborRequest"};
    static constexpr Type ADD_HEAL_SPARKLES{"addHealSparkles"};
    static constexpr Type DISAPPEAR_TRIGGER_ENTITY{"disappearEntity"};
    static constexpr Type START_ZIR_BATTLE{"startZirBattle"};
    static constexpr Type SWITCH_APP{"switchApp"};
};

// A fight to start.
struct TamlingsFightEvent : Event {
    using Type = EventType<TamlingsFightEvent>;
    FightData fightData;
    int id = 0;  // of the character that is the mini-boss

    static constexpr Type START_BATTLE_ARENA_FIGHT{"startBattleArenaFight"};
    static constexpr Type START_MINIBOSS_FIGHT{"startMinibossFight"};
    static constexpr Type BATTLE_ARENA_MATCH_CANCELED{"battleArenaMatchCanceled"};
};

// A fight that has ended.
struct FightEndEvent : Event {
    using Type = EventType<FightEndEvent>;
    bool victory = false;
    enum Kind { Other, Boss, Zir, Duel } kind = Other;
    std::string bossID, bossName, code;
    bool rematch = false;  // the player wants another duel
    Ref<TamlingsFriend> opponent;
    std::string arena;  // it was one of the arena: "valor", "daily", "normal"

    static constexpr Type FIGHT_COMPLETE{"fightComplete"};
    static constexpr Type FIGHT_TUTORIAL_COMPLETE{"fightTutorialComplete"};
};

struct TamlingsDuelEvent : Event {
    using Type = EventType<TamlingsDuelEvent>;
    Ref<TamlingsFriend> opponent;

    static constexpr Type SEND_REQUEST{"sendRequest"};
    static constexpr Type ACCEPT_REQUEST{"acceptRequest"};
};

// In battle.
struct AbilitySelectedEvent : Event {
    using Type = EventType<AbilitySelectedEvent>;
    Ref<TamlingAbility> ability;

    static constexpr Type ABILITY_SELECTED{"abilitySelected"};
};
struct ItemSelectedEvent : Event {
    using Type = EventType<ItemSelectedEvent>;
    Ref<InventoryItem> item;

    static constexpr Type ITEM_SELECTED{"itemSelected"};
    static constexpr Type SPECIAL_ATTACK_SELECTED{"specialAttackSelected"};  // a magic
};
struct TamlingSelectedEvent : Event {
    using Type = EventType<TamlingSelectedEvent>;
    Ref<Tamling> tamling;

    static constexpr Type TAMLING_SELECTED{"tamlingSelected"};
};
inline constexpr EventType<Event> CAPTURE_TAMLING{"captureTamling"};  // the button was pressed

}  // namespace tamlings
