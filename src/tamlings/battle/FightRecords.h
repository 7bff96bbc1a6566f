// The fight server's messages as structs: the kind of fight, what an action did, and the results.
#pragma once
#include "tamlings/data/Tamling.h"
#include "tamlings/data/TamlingsReward.h"

namespace tamlings::battle {

struct FightConfig {
    explicit FightConfig(const Value& data = {});
    bool battleArena = false;
    bool duel = false;        // with a friend
    bool boss = false;        // of an element, or with an ID
    std::string bossElement;  // "zir" is the final boss
    std::string bossID;
    bool magicite = false;
    bool fakeNPC = false;  // the opponent is a computer, but is shown as a player
    bool tutorial = false;
    std::vector<int32_t> notObtained;  // species that the player has yet to capture
    Value returned;                    // goes back to the world unchanged

    bool isZir() const { return boss && bossElement == "zir"; }
    bool isElementBoss() const { return boss && !bossElement.empty() && bossElement != "zir"; }
    // Whether the badges of both players are shown beside the teams.
    bool hasSummaries() const { return battleArena || (boss && bossElement.empty() && !magicite); }
    bool isUnknown(int32_t tamlingID) const;
};

struct StatusEffect {
    explicit StatusEffect(const Value& data);
    std::string type;  // "sleep", "confuse", "poison", "hot", "dot", "buff"
    int32_t rounds = 3;
    Value attributes;  // of a buff: what it changes
};

struct ActionResult {
    struct Details {  // one hit
        explicit Details(const Value& data);
        int32_t fromPID = -1, targetPID = -1;
        bool hit = false;
        int32_t hitPoints = 0;  // negative: damage
        Ref<TamlingAbility> ability;
        bool elementalBonus = false, elementalPositive = false;  // the element changed the damage; raised it
        std::optional<StatusEffect> statusEffect;
        std::string message = "miss";
        bool hasMessage() const { return !message.empty() && message != "miss"; }  // instead of the damage
    };
    explicit ActionResult(const Value& data);
    int32_t pid = 1;      // the player who acted
    std::string item;     // name of the item; "" if it was a move
    int32_t charges = 0;  // that the item restores to every limited move
    std::vector<Details> details;
};

struct FightResult {
    explicit FightResult(const Value& data = {});
    std::string code;  // for sharing the result
    std::vector<TamlingsReward> rewards;
    int32_t xpGained(const Tamling& tamling) const;

private:
    Value xp_;
};

}  // namespace tamlings::battle
