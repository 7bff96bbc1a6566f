#include "tamlings/ui/popups/RankUpManager.h"
#include "core/remote/WebCommandManager.h"
#include "core/ui/popups/PopupWindowManager.h"
#include "tamlings/remote/TamlingsWebResponseType.h"

namespace tamlings {

static std::vector<TamlingsPlayerRankUp> queue;

void RankUpManager::init(Object* owner) {
    queue.clear();
    core::WebCommandManager::listen(TamlingsWebResponseType::RANK, owner, [](auto& e) {
        if (e.success) queue.emplace_back(e.data);
    });
}
std::vector<Ref<core::PopupWindow>> RankUpManager::getQueueAsArray() {
    std::vector<Ref<core::PopupWindow>> popups;
    for (const auto& notice : std::exchange(queue, {})) popups.push_back(make<RankUp>(notice));
    return popups;
}
void RankUpManager::checkForRankUp() {
    if (queue.empty()) return;
    const int32_t newest = queue.back().rank;
    core::PopupWindowManager::addPopups(getQueueAsArray());
    signalRankShown.emit(newest);
}

}  // namespace tamlings
