#include "tamlings/ui/popups/WeeklyRewardManager.h"
#include "core/remote/WebCommandManager.h"
#include "core/ui/popups/PopupWindowManager.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/remote/TamlingsWebResponseType.h"
#include "tamlings/ui/popups/RewardPopupNew.h"

namespace tamlings {

using namespace TamlingsWebResponseType;

static struct Queue {
    const char* message;
    std::vector<TamlingsReward> waiting{};
} weekly{"Congratulations! You have received a weekly reward."},
    daily{"Congratulations! You have received a daily reward."};

void WeeklyRewardManager::init(Object* owner) {
    static constexpr std::pair<const char*, Queue*> messages[] = {
        {WEEKLY_REWARD, &weekly}, {VALOR_STREAK_REWARD, &weekly}, {DAILY_REWARD, &daily}};
    for (const auto& [type, queue] : messages) {
        queue->waiting.clear();
        core::WebCommandManager::listen(type, owner, [queue = queue](const core::WebCommandEvent& e) {
            if (!e.success) return;
            if (e.data.has("reward")) queue->waiting.emplace_back(e.data["reward"]);
            if (e.data.has("weekly"))  // how the player has done in the arena
                TamlingsGlobals::player->update(Value().set("weekly", e.data["weekly"]));
        });
    }
}

void WeeklyRewardManager::checkRewards() {
    std::vector<Ref<core::PopupWindow>> popups;
    for (auto* queue : {&weekly, &daily})
        for (const TamlingsReward& reward : std::exchange(queue->waiting, {}))
            popups.push_back(make<RewardPopupNew>(reward, queue->message));
    core::PopupWindowManager::addPopups(std::move(popups));
}

}  // namespace tamlings
