/*
 * Builds reward records from server objects, wholly in their constructors. A TamlingsReward or
 * PlayerReward may carry a LevelReward, and BattleArenaInfo holds the list of rewards from which
 * maxReward() picks. Optional parts stay empty unless the object has their key.
 */
#include "tamlings/data/TamlingsReward.h"

namespace tamlings {

LevelReward::LevelReward(const Value& data) {
    data.read("level", level);
    data["reward"].read("training_currency", trainingCurrency);
}

TamlingsReward::TamlingsReward(const Value& data) {
    data.read("type", type);
    data.read("count", count);
    data.read("id", id);
    data.read("name", name);
    data.read("message", message);
    data.readFilled("small_image", smallImage);
    data.readFilled("large_image", largeImage);
    data.readFilled("stream_image", streamImage);
    data.read("xp", xp);
    if (data.has("level")) level.emplace(data["level"]);
    data.read("streak", streak);
    data.read("purchase", purchase);

    // Of a creature the server names the picture in the world; its portrait is shown.
    if (type != "tamling") return;
    // Changes the first match only and leaves a path without one as it is. With both calls
    // "/a/world-processed/7/house.png" becomes "/a/7/avatar.png".
    const auto replace = [this](std::string_view what, const char* with) {
        if (const size_t at = smallImage.find(what); at != std::string::npos)
            smallImage.replace(at, what.size(), with);
    };
    replace("house.png", "avatar.png");
    replace("/world-processed", "");
}

PlayerReward::PlayerReward(const Value& data) {
    data.read("harvest", harvest);
    data.read("minor_currency", minorCurrency);
    data.read("xp", xp);
    data.read("bonus_xp", bonusXP);
    if (data.has("item")) item = make<InventoryItem>(data["item"]);
    if (data.has("level")) level.emplace(data["level"]);
}

BattleArenaInfo::BattleArenaInfo(const Value& data) {
    data.read("time", time);
    for (const Value& reward : data["rewards"].items()) rewards.emplace_back(reward);
}
// Points into rewards, so the result holds only while that list stays unchanged. A streak must
// beat the best so far, starting from 0: of 0, 5, 10, 10 the third wins, the first of the equal
// ones.
const TamlingsReward* BattleArenaInfo::maxReward() const {
    const TamlingsReward* best = nullptr;
    for (const TamlingsReward& reward : rewards)
        if (reward.streak > (best ? best->streak : 0)) best = &reward;
    return best;
}

TamlingsPlayerRankUp::TamlingsPlayerRankUp(const Value& data) {
    data.read("level", rank);
    data.read("valor", platinum);
    data.read("talent", trait);
    data.read("reason", reason);
    data.read("code", code);
}

}  // namespace tamlings
