// One creature: the player's own, a wild one or an opponent's.
#pragma once
#include <array>
#include "tamlings/data/Element.h"
#include "tamlings/data/Stat.h"
#include "tamlings/data/TamlingAbility.h"
#include "tamlings/data/TamlingsRelic.h"
#include "tamlings/data/BattleTamlingEvent.h"

namespace tamlings {

class Tamling : public Object {
public:
    explicit Tamling(const Value& data = {}) { update(data); }
    void update(const Value& data);  // long and short names; changes only what the object holds

    // Who it is.
    int32_t playerTamlingID = 0;  // its id with its owner
    int32_t tamlingID = 0;        // its species
    int32_t pid = 0;              // its owner
    std::string game;             // the edition it belongs to; "": to every one
    std::string name = "n/a", evolutionName = "n/a", nextEvolutionName = "n/a";
    int32_t evolution = 0, tier = 0;
    int32_t order = 0;  // its place in the team, -1: not in the team
    Element element;
    bool isCaptured = false;

    // Pictures on the content server.
    std::string spriteAvatar = "/noURL";  // the portrait of tiles and lists
    std::string spriteBack = "/noURL";    // in battle
    std::string spriteHouse = "/noURL";   // in the team screen, and of some bosses
    std::string nextEvolutionAvatar = "/noURL";
    int32_t battleOffsetX = 0, battleOffsetY = 0;
    static constexpr int frameDelay = 100;  // ms, of their animation

    // Growing.
    int32_t level = 0, startingLevel = 0;
    int32_t xp = 0, xpNeeded = 123;  // in this level
    bool readyToLevel = false;
    int32_t numAdvancedTrains = 0;
    int32_t trainingPointsNeeded = 0, valorToLevel = 0, valorToEvolve = 0;  // prices

    // Health.
    int32_t currentHealth = 0, calculatedMaxHealth = 0;
    int32_t maxHealth() const { return stats_[Stat::MaxHealth]; }
    bool isDead = false;
    void changeHealth(int32_t by);
    void healMe();

    // Stats, by their number: tamling->stat(Stat::Speed). A change is the difference from the base when the
    // stat was last set; health has none.
    int32_t stat(int i) const { return stats_[size_t(i)]; }
    int32_t change(int i) const { return changes_[size_t(i)]; }
    void setStat(int i, int32_t value);  // at least 1, but for health
    std::array<int32_t, Stat::Count> base{};
    double accuracy() const { return accuracy_; }  // 1 is normal; to one decimal
    double accuracyChange() const { return accuracyChange_; }
    void setAccuracy(double value);
    double baseAccuracy = 1;
    Value statBonuses;  // what "relics", "talents" and "trainer" add, by stat key; part of the stats already

    // Moves and relics.
    TamlingAbilityCollection abilitiesCollection;
    std::array<Ref<TamlingsRelic>, 4> relics;
    int32_t spellSlots = 0, relicSlots = 0;  // how many it may use
    bool hasRelic(int32_t relicID) const;

    // In battle.
    bool isActive = false;  // fights now
    bool isCapturedInBattle = false;
    bool elementNegated = false;
    struct Rounds {  // left of each status
        int32_t sleep = 0, confuse = 0, poison = 0, disease = 0, hot = 0, dot = 0;
        int32_t sleepImmune = 0, confuseImmune = 0;
    } rounds;
    void updateStatusEffects(const Value& list, bool expired = false);
    void killMe();  // these four are called by the effects that show them
    void exitMe();
    void captureMe();
    void flee();

    Signal<> signalUpdated, signalStatusEffectUpdate;
    Signal<BattleTamlingEvent> signalBattle;

private:
    void leaveFight(BattleTamlingEvent how);
    std::array<int32_t, Stat::Count> stats_{}, changes_{};
    double accuracy_ = 1, accuracyChange_ = 0;
};

}  // namespace tamlings
