/*
 * Listens for three reward messages and handles them alike, with a table that gives each its place
 * in the queue and its words. A reward becomes a popup, which hands it to the player as soon as it
 * is made. The arena results in the same message go to the player directly.
 */
#include "tamlings/ui/popups/WeeklyRewardManager.h"
#include "core/remote/WebCommandManager.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/remote/TamlingsWebResponseType.h"
#include "tamlings/ui/popups/NoticeQueue.h"
#include "tamlings/ui/popups/RewardPopupNew.h"

namespace tamlings {

using namespace TamlingsWebResponseType;

// Static, because each listener keeps a reference to its row after init() has returned.
static constexpr struct {
    const char* message;
    NoticeQueue::Kind kind;
    const char* words;
} rows[] = {{WEEKLY_REWARD, NoticeQueue::Week, "Congratulations! You have received a weekly reward."},
            {VALOR_STREAK_REWARD, NoticeQueue::Week, "Congratulations! You have received a weekly reward."},
            {DAILY_REWARD, NoticeQueue::Day, "Congratulations! You have received a daily reward."}};

void WeeklyRewardManager::init(Object* owner) {
    for (const auto& row : rows)
        core::WebCommandManager::listen(row.message, owner, [&row](const core::WebCommandEvent& e) {
            if (!e.success) return;
            if (e.data.has("reward"))
                NoticeQueue::add(row.kind, make<RewardPopupNew>(TamlingsReward(e.data["reward"]), row.words));
            // Not tied to the reward: a message may bring either, both or neither.
            if (e.data.has("weekly"))  // how the player has done in the arena
                TamlingsGlobals::player->update(Value().set("weekly", e.data["weekly"]));
        });
}

}  // namespace tamlings
