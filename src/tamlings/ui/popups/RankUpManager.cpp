#include "tamlings/ui/popups/RankUpManager.h"
#include "core/remote/WebCommandManager.h"
#include "core/ui/popups/PopupWindowManager.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/remote/TamlingsWebResponseType.h"

namespace tamlings {

struct Reached {
    TamlingsPlayerRankUp notice;
    TamlingsPlayer::Earned platinum;
};
static std::vector<Reached> queue;

void RankUpManager::init(Object* owner) {
    queue.clear();
    core::WebCommandManager::listen(TamlingsWebResponseType::RANK, owner, [](auto& e) {
        if (!e.success) return;
        const TamlingsPlayerRankUp notice(e.data);
        queue.push_back({notice, TamlingsGlobals::player->earned(Currency::Platinum, notice.platinum)});
    });
}
std::vector<Ref<core::PopupWindow>> RankUpManager::getQueueAsArray() {
    std::vector<Ref<core::PopupWindow>> popups;
    for (const Reached& rank : std::exchange(queue, {})) {
        TamlingsGlobals::player->credit(rank.platinum);
        popups.push_back(make<RankUp>(rank.notice));
    }
    return popups;
}
void RankUpManager::checkForRankUp() {
    if (queue.empty()) return;
    const int32_t newest = queue.back().notice.rank;
    core::PopupWindowManager::addPopups(getQueueAsArray());
    signalRankShown.emit(newest);
}

}  // namespace tamlings
