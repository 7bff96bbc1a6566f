/*
 * Turns each successful RANK message into a RankUp window and queues it; the rank counts at once,
 * because the window's constructor applies it.
 */
#include "tamlings/ui/popups/RankUpManager.h"
#include "core/remote/WebCommandManager.h"
#include "tamlings/remote/TamlingsWebResponseType.h"
#include "tamlings/ui/popups/NoticeQueue.h"
#include "tamlings/ui/popups/RankUp.h"

namespace tamlings {

void RankUpManager::init(Object* owner) {
    core::WebCommandManager::listen(TamlingsWebResponseType::RANK, owner, [](auto& e) {
        if (e.success) NoticeQueue::add(NoticeQueue::Rank, make<RankUp>(TamlingsPlayerRankUp(e.data)));
    });
}

}  // namespace tamlings
