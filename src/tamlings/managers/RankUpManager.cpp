/*
 * Collects rank notices until checkForRankUp is called, then turns them into popups and signals
 * the newest rank. init has to run first, or nothing is collected.
 */
#include "tamlings/managers/RankUpManager.h"
#include "core/ui/popups/PopupWindowManager.h"
#include "tamlings/managers/notices.h"
#include "tamlings/remote/TamlingsWebResponseType.h"

namespace tamlings {

static std::vector<TamlingsPlayerRankUp> queue;

void RankUpManager::init() {
    // True means a new program has started, so notices left from an earlier one are dropped.
    if (collectNotices(TamlingsWebResponseType::RANK, [](const Value& data) { queue.emplace_back(data); }))
        queue.clear();
}
std::vector<Ref<core::PopupWindow>> RankUpManager::getQueueAsArray() {
    std::vector<Ref<core::PopupWindow>> popups;
    for (const auto& notice : std::exchange(queue, {})) popups.push_back(make<RankUp>(notice));
    return popups;
}
void RankUpManager::checkForRankUp() {
    if (queue.empty()) return;
    // Read this first: getQueueAsArray empties the queue.
    const int32_t newest = queue.back().rank;
    core::PopupWindowManager::addPopups(getQueueAsArray());
    signalRankShown.emit(newest);
}

}  // namespace tamlings
