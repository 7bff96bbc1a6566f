/*
 * Collects popups and shows them together when nothing else is in the way. The constructor stores
 * the instance in `queue`, through which the static methods reach it, and listens to the messages
 * listed in `news`. Their handlers call add(), which schedules look(). That waits while something
 * holds the queue or a Confirmation is on top, then sorts the popups and hands them over.
 */
#include "tamlings/ui/popups/NoticeQueue.h"
#include <algorithm>
#include "core/console/Console.h"
#include "core/remote/WebCommandManager.h"
#include "core/ui/popups/PopupWindowManager.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/remote/TamlingsWebResponseType.h"
#include "tamlings/ui/popups/Confirmation.h"
#include "tamlings/ui/popups/QuestPopup.h"
#include "tamlings/ui/popups/RankUp.h"
#include "tamlings/ui/popups/RewardPopupNew.h"

namespace tamlings {

using core::PopupWindow, core::PopupWindowManager;

// Weak, so that hold(), add() and take() can tell when there is no queue; they then return nothing
// or drop the notice.
static Weak<NoticeQueue> queue;

// ---- messages of the server

static void onRank(const Value& data) {
    NoticeQueue::add(NoticeQueue::Rank, make<RankUp>(TamlingsPlayerRankUp(data)));
}
static void onQuests(const Value& data) {
    core::Console::log("ACHIEVEMENT RESPONSE");
    for (const Value& quest : data.items())
        NoticeQueue::add(NoticeQueue::Quest, make<QuestPopup>(Achievement(quest), true));
}
// A template, so that each kind yields a plain function that fits the table below. The two parts
// are independent: an answer may carry a reward, arena results, both or neither.
template <NoticeQueue::Kind kind>
static void onReward(const Value& data) {
    const std::string period = kind == NoticeQueue::Day ? "daily" : "weekly";
    if (data.has("reward"))
        NoticeQueue::add(kind,
                         make<RewardPopupNew>(TamlingsReward(data["reward"]),
                                              "Congratulations! You have received a " + period + " reward."));
    if (data.has("weekly"))  // the player's results in the arena
        TamlingsGlobals::player->update(Value().set("weekly", data["weekly"]));
}
static constexpr struct {
    const char* message;
    void (*take)(const Value& data);
} news[] = {{TamlingsWebResponseType::RANK, onRank},
            {TamlingsWebResponseType::ACHIEVEMENTS, onQuests},
            {TamlingsWebResponseType::WEEKLY_REWARD, onReward<NoticeQueue::Week>},
            {TamlingsWebResponseType::VALOR_STREAK_REWARD, onReward<NoticeQueue::Week>},
            {TamlingsWebResponseType::DAILY_REWARD, onReward<NoticeQueue::Day>}};

NoticeQueue::NoticeQueue() {
    queue = this;
    holds_.changed().add(this, [this] { lookSoon(); });
    // The reference to `row` stays valid in the listener, because `news` is static.
    for (const auto& row : news)
        core::WebCommandManager::listen(row.message, this, [&row](const core::WebCommandEvent& event) {
            if (event.success) row.take(event.data);
        });
}

// ---- showing them

core::Hold NoticeQueue::hold() { return queue ? queue.get()->holds_.hold() : nullptr; }

void NoticeQueue::add(Kind kind, const Ref<PopupWindow>& notice) {
    if (!queue) return;
    queue.get()->waiting_.emplace_back(kind, notice);
    queue.get()->lookSoon();
}
// Removes the notices of one kind from the queue and hands them to the caller, so look() will not
// show them as well.
std::vector<Ref<PopupWindow>> NoticeQueue::take(Kind kind) {
    std::vector<Ref<PopupWindow>> taken;
    if (!queue) return taken;
    std::erase_if(queue.get()->waiting_, [&](const auto& notice) {
        if (notice.first == kind) taken.push_back(notice.second);
        return notice.first == kind;
    });
    return taken;
}

// Waits a moment, because the next scene or screen may follow at once.
void NoticeQueue::lookSoon() {
    // Drops the look that is still pending, so several notices in a row lead to a single one.
    cancel(looking_);
    looking_ = after(this, 0, [this] { look(); });
}
void NoticeQueue::look() {
    if (waiting_.empty() || holds_.held()) return;
    // Tries again after the message has closed, and the notices stay in waiting_ until then.
    if (auto* const message = dynamic_cast<Confirmation*>(PopupWindowManager::top()))
        return message->signalClosed.once(this, [this] { lookSoon(); });
    // Sorts by the order of Kind; being stable, it keeps notices of the same kind in their order
    // of arrival.
    std::ranges::stable_sort(waiting_, {}, [](const auto& notice) { return notice.first; });
    std::vector<Ref<PopupWindow>> all;
    bool ranks = false;
    for (const auto& [kind, notice] : waiting_) {
        all.push_back(notice);
        ranks |= kind == Rank;
    }
    waiting_.clear();
    if (ranks) signalRankShown.emit(TamlingsGlobals::player->level);
    // The queue holds itself while its popups are open, so notices that arrive meanwhile wait for
    // the next batch. Clearing telling_ gives the hold back, and the listener on holds_ then looks
    // again.
    telling_ = holds_.hold();
    PopupWindowManager::addPopups(std::move(all), this, [this] { telling_ = nullptr; });
}

}  // namespace tamlings
