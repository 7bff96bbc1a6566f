// Rewards for fights, harvests, quests, ranks and weeks in the arena.
#pragma once
#include <optional>
#include "tamlings/data/InventoryItem.h"

namespace tamlings {

struct LevelReward {  // a level gained
    explicit LevelReward(const Value& data);
    int32_t level = 0, trainingCurrency = 0;
};

struct TamlingsReward {
    explicit TamlingsReward(const Value& data);
    std::string type;  // a currency (see currencyOf), "item", "relic", "tamling"
    int32_t count = 0;
    int32_t id = -1;
    std::string name, message;
    std::string smallImage = "/", largeImage = "/", streamImage = "/";
    int32_t xp = 0;
    std::optional<LevelReward> level;
    int32_t streak = 0;     // of wins in the arena that it takes
    bool purchase = false;  // bought: it is confirmed, not celebrated
};

struct PlayerReward {  // of a harvest
    explicit PlayerReward(const Value& data = {});
    std::string harvest;  // "fight", "normal"; all else has failed
    int32_t minorCurrency = 0, xp = 0, bonusXP = 0;
    Ref<InventoryItem> item;
    std::optional<LevelReward> level;
};

struct BattleArenaInfo {  // what the arena gives this week
    explicit BattleArenaInfo(const Value& data = {});
    int32_t time = 0;  // seconds left
    std::vector<TamlingsReward> rewards;
    const TamlingsReward* maxReward() const;  // for the longest streak; none if no reward asks for one
};

struct TamlingsPlayerRankUp {
    explicit TamlingsPlayerRankUp(const Value& data);
    int32_t rank = 0, platinum = 0;
    bool trait = false;  // the rank brings a new talent to choose
    std::string reason, code;
};

}  // namespace tamlings
