#include "tamlings/ui/popups/NoticeQueue.h"
#include <algorithm>
#include "core/ui/popups/PopupWindowManager.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/ui/popups/AchievementManager.h"
#include "tamlings/ui/popups/Confirmation.h"
#include "tamlings/ui/popups/RankUpManager.h"
#include "tamlings/ui/popups/WeeklyRewardManager.h"

namespace tamlings {

using core::PopupWindow, core::PopupWindowManager;

static Weak<NoticeQueue> queue;

NoticeQueue::NoticeQueue() {
    queue = this;
    holds_.changed().add(this, [this] { lookSoon(); });
    AchievementManager::init(this);
    RankUpManager::init(this);
    WeeklyRewardManager::init(this);
}
core::Hold NoticeQueue::hold() { return queue ? queue.get()->holds_.hold() : nullptr; }

void NoticeQueue::add(Kind kind, const Ref<PopupWindow>& notice) {
    if (!queue) return;
    queue.get()->waiting_.emplace_back(kind, notice);
    queue.get()->lookSoon();
}
std::vector<Ref<PopupWindow>> NoticeQueue::take(Kind kind) {
    std::vector<Ref<PopupWindow>> taken;
    if (!queue) return taken;
    std::erase_if(queue.get()->waiting_, [&](const auto& notice) {
        if (notice.first == kind) taken.push_back(notice.second);
        return notice.first == kind;
    });
    return taken;
}

// What has just ended may be followed by something else at once.
void NoticeQueue::lookSoon() {
    cancel(looking_);
    looking_ = after(this, 0, [this] { look(); });
}
void NoticeQueue::look() {
    if (waiting_.empty() || holds_.held()) return;
    if (auto* const message = dynamic_cast<Confirmation*>(PopupWindowManager::top()))
        return message->signalClosed.once(this, [this] { lookSoon(); });
    std::ranges::stable_sort(waiting_, {}, [](const auto& notice) { return notice.first; });
    std::vector<Ref<PopupWindow>> all;
    bool ranks = false;
    for (const auto& [kind, notice] : std::exchange(waiting_, {})) {
        all.push_back(notice);
        ranks |= kind == Rank;
    }
    if (ranks) RankUpManager::signalRankShown.emit(TamlingsGlobals::player->level);
    telling_ = holds_.hold();
    PopupWindowManager::addPopups(std::move(all), this, [this] { telling_ = nullptr; });
}

}  // namespace tamlings
