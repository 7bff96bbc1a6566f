// Quests, and the feats of the Tamlipedia.
#pragma once
#include <optional>
#include "tamlings/data/TamlingsReward.h"

namespace tamlings {

struct Achievement {
    explicit Achievement(const Value& data = {}) { update(data); }
    void update(const Value& data);
    int32_t aid = 0;  // -1: the fixed entry that sends gifts
    std::string name, text, tip, questGroup;
    std::string rewardType;  // as in TamlingsReward
    int32_t rewardID = 0, rewardCount = 0;
    int32_t progress = 0, progressMax = 0;
    std::string progressText;
    int32_t completed = 0, pid = 0;
    std::string completedDate, code;
    std::string spriteSmall = "/", spriteLarge = "/", spriteBook = "/";
};

struct TamlingsFeat {
    explicit TamlingsFeat(const Value& data);
    std::string name = "n/a", description = "n/a", progressText = "n/a";
    double progressPercentage = 0;  // 1 is all
    std::string spriteBook = "/";
    std::optional<TamlingsReward> reward;
};

}  // namespace tamlings
