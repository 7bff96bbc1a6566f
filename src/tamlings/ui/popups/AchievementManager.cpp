/*
 * Turns each successful ACHIEVEMENTS answer into popups, one QuestPopup for each item, and leaves
 * it to NoticeQueue when they appear; a failed answer is ignored and an empty list adds nothing.
 */
#include "tamlings/ui/popups/AchievementManager.h"
#include "core/console/Console.h"
#include "core/remote/WebCommandManager.h"
#include "tamlings/remote/TamlingsWebResponseType.h"
#include "tamlings/ui/popups/NoticeQueue.h"
#include "tamlings/ui/popups/QuestPopup.h"

namespace tamlings {

void AchievementManager::init(Object* owner) {
    core::WebCommandManager::listen(TamlingsWebResponseType::ACHIEVEMENTS, owner, [](auto& e) {
        if (!e.success) return;
        core::Console::log("ACHIEVEMENT RESPONSE");
        for (const Value& quest : e.data.items())
            NoticeQueue::add(NoticeQueue::Quest, make<QuestPopup>(Achievement(quest), true));
    });
}

}  // namespace tamlings
