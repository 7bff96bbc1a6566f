/*
 * Collects weekly and daily rewards from three message types in two queues, and shows them as
 * popups when checkRewards is called. init registers the listeners once for each program;
 * checkRewards empties both queues, so a reward is shown once. Weekly rewards come before daily
 * ones.
 */
#include "tamlings/managers/WeeklyRewardManager.h"
#include "core/ui/popups/PopupWindowManager.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/main/TamlingsGlobals.h"
#include "tamlings/managers/notices.h"
#include "tamlings/remote/TamlingsWebResponseType.h"
#include "tamlings/ui/popups/RewardPopupNew.h"

namespace tamlings {

using namespace TamlingsWebResponseType;

static struct {
    const char* message;
    std::vector<TamlingsReward> waiting;
} weekly{"Congratulations! You have received a weekly reward."},
    daily{"Congratulations! You have received a daily reward."};

void WeeklyRewardManager::init() {
    const auto won = [](const Value& data) {
        if (data.has("reward")) weekly.waiting.emplace_back(data["reward"]);
    };
    // This one answer stands for all three types, as they are registered together. A new program
    // starts with empty queues.
    if (!collectNotices(WEEKLY_REWARD, won)) return;
    weekly.waiting.clear();
    daily.waiting.clear();
    // A streak reward joins the weekly queue. Its "weekly" data, if present, go to the player at
    // once, even when there is no reward to show.
    collectNotices(VALOR_STREAK_REWARD, [won](const Value& data) {
        won(data);
        if (data.has("weekly")) TamlingsGlobals::player->update(Value().set("weekly", data["weekly"]));
    });
    collectNotices(DAILY_REWARD, [](const Value& data) {
        if (data.has("reward")) daily.waiting.emplace_back(data["reward"]);
    });
}

void WeeklyRewardManager::checkRewards() {
    std::vector<Ref<core::PopupWindow>> popups;
    for (auto* queue : {&weekly, &daily})
        for (const TamlingsReward& reward : std::exchange(queue->waiting, {}))
            popups.push_back(make<RewardPopupNew>(reward, queue->message));
    core::PopupWindowManager::addPopups(std::move(popups));
}

}  // namespace tamlings
