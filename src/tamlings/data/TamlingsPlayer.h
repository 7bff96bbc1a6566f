// A player as the servers describe one: ours, and for the time of a fight both sides of it.
#pragma once
#include "core/remote/WebCommandHandler.h"
#include "tamlings/data/Currency.h"
#include "tamlings/data/InventoryItem.h"
#include "tamlings/data/TamlingsChecklist.h"
#include "tamlings/data/TamlingsPlayerStats.h"
#include "tamlings/data/TamlingsPlayerTalents.h"
#include "tamlings/data/TamlingsPlayerTamlings.h"

namespace tamlings {

class TamlingsPlayer : public Object {
public:
    explicit TamlingsPlayer(const Value& data = {});
    void update(const Value& data);        // any part of a player; ends with signalUpdated
    void updateVirtue(const Value& data);  // likewise
    void updateAvatar(const Value& data);  // signalAvatarUpdated
    Signal<> signalUpdated, signalAvatarUpdated;

    // Who it is.
    int32_t pid = -1;
    std::string fbid = "123456789";  // with the social network
    std::string name = "Dorran Kessly", firstName = "Dorran", lastName = "Kessly";
    std::string avatar = "/noURL";  // a picture's address
    bool isNPC = false;
    int32_t level = 1, xp = 0, xpNeeded = 4, xpPreviousLevel = 0;  // the player's rank

    // Balances: player->balance(Currency::Platinum). The server decides them. When it gives or takes
    // something without sending the new balance, call change() once, as its answer comes:
    //   player->change(Currency::Platinum, -price);
    //   loot_ = player->change(Currency::Gold, 25);  // balance() includes it only once loot_ has gone
    // signalUpdated follows when balance() changes. Gems that are won stop at gemCap; those that are bought,
    // or sent by the server, do not.
    int32_t balance(Currency currency) const { return held(currency) - purses_[size_t(currency)].hidden; }
    int32_t held(Currency currency) const { return purses_[size_t(currency)].held; }  // with such loot
    Ref<Object> change(Currency currency, int32_t by);
    void setBalance(Currency currency, int32_t amount) { change(currency, amount - balance(currency)); }
    void addPurchasedGems(int32_t amount);
    void refreshCredits();  // asks the server
    // Balances may be wrong, because an answer was lost or came out of order: the player's record must be
    // read again.
    Signal<> signalDoubted;
    int32_t gemCap = 500;
    Value valorCaps;       // platinum that the arena has brought this week, by edition
    int32_t valorCap = 0;  // that it can bring; with or without the talent for more:
    static constexpr int valorBaseCap = 100, valorMaxCap = 125;
    int32_t purchaseCount = 0;  // in the store
    bool gifted = false;

    // Countdowns in ms. The world runs the first two, and xpBonus.timeLeft, down.
    int64_t timeUntilHeal = 0, timeUntilNextVirtue = 360'000;
    int64_t timeUntilWell = 0, timeUntilTraitReset = 604'800'000;
    static constexpr int SECONDS_BETWEEN_HEALS = 3600;
    int32_t duelCheckInterval = 30'000;         // ms, too
    int32_t virtueRegen = 1, virtueTime = 360;  // how much virtue comes, and every how many seconds
    int32_t virtueLimit = 10;                   // no more comes above this balance

    // Creatures.
    TamlingsPlayerTamlings tamlingsNew;
    Ref<Tamling> currentTamling;  // fights now
    int32_t totalTamlings = 0, captureCharges = 4;
    static constexpr int teamSlots = 4;
    void healMe(bool resetTimer = true);
    bool isTamlingDead() const;    // any of the team
    bool allTamlingsDead() const;  // also when there is no team; likewise the next two
    bool allTamlingsMaxed() const;
    bool allTamlingsUnique() const;
    bool activeTeamInjured() const;

    // Things.
    std::vector<Ref<InventoryItem>> inventory;  // what a fight offers
    const Ref<TamlingsPlayerInventory> inventoryNew = make<TamlingsPlayerInventory>();
    TamlingsRelicCollection relics;

    // Figure.
    std::string gender = "male", skinColor = "FFFFFF";
    int32_t hairID = 0, bodyID = 0, faceID = 0;
    std::string hairSprite = "/", bodySprite = "/", faceSprite = "/";  // "/": none
    bool avatarSet = true;

    // Progress.
    std::vector<std::string> unlocks;  // "zone.44", "cutscene.666", "seen.prophecy"
    bool hasUnlocked(std::string_view key) const;
    void unlock(const std::string& key);
    std::vector<std::string> knownTalents;  // learned; the pairs below only tell what is offered
    bool knowsTalent(std::string_view identifier) const;
    void addTalent(const std::string& identifier);
    void resetTalents();
    bool talentAvailable() const;  // one can be chosen
    Signal<const std::string&> signalTalentAdded;
    Signal<> signalTalentsReset;
    TamlingsPlayerTalents talents;
    TamlingsChecklist checklist;
    TamlingsPlayerStats stats;
    WeeklyStats weeklyStats;
    DailyStats dailyStats;
    XPBonus xpBonus;
    bool runMiniTutorial = false;

    // The wheel of the day.
    int32_t spinCost = 0;      // platinum
    bool spinEnabled = false;  // a free one waits
    Value spinRewards;
    void updateSpin(const Value& data);

    int32_t currentZoneID = 0;
    int32_t lastActivity = 0;
    std::string lastLogin, lastHealed, lastWell, virtueLastAwarded;  // in the server's words
    std::string banned, banReason;
    std::vector<std::string> appleDeviceTokens;  // that push notifications know already

private:
    struct Hidden;
    struct Purse {
        int32_t held = 0, hidden = 0;
        core::LastWord told;
    };
    bool believe(Currency currency);
    void readBalance(const Value& data, const Value::Key& key, Currency currency);
    std::array<Purse, size_t(Currency::None) + 1> purses_{};
};

}  // namespace tamlings
