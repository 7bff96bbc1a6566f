/*
 * Fills quests and feats from the server's objects, one field per key. An Achievement can take
 * later data, since its constructor only calls update; a TamlingsFeat is read once, in its
 * constructor.
 */
#include "tamlings/data/Achievement.h"

namespace tamlings {

void Achievement::update(const Value& data) {
    data.read("aid", aid);
    data.read("name", name);
    data.read("text", text);
    data.read("tip", tip);
    data.read("quest_group", questGroup);
    data.read("reward_type", rewardType);
    data.read("reward_id", rewardID);
    data.read("reward_count", rewardCount);
    data.read("progress", progress);
    data.read("progress_max", progressMax);
    data.read("progress_text", progressText);
    data.read("completed", completed);
    data.read("completed_date", completedDate);
    data.read("pid", pid);
    data.read("code", code);
    data.readFilled("sprite_small", spriteSmall);
    data.readFilled("sprite_large", spriteLarge);
    data.readFilled("sprite_book", spriteBook);
}

TamlingsFeat::TamlingsFeat(const Value& data) {
    data.read("name", name);
    data.read("text", description);
    data.read("progress_text", progressText);
    data.read("progress_percentage", progressPercentage);
    // Comes from sprite_large, although Achievement fills its field of the same name from
    // sprite_book.
    data.read("sprite_large", spriteBook);
    // Without a reward in the data the optional stays empty, so test it before use.
    if (data.has("reward")) reward.emplace(data["reward"]);
}

}  // namespace tamlings
