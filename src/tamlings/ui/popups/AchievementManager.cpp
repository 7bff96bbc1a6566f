#include "tamlings/ui/popups/AchievementManager.h"
#include "core/console/Console.h"
#include "core/remote/WebCommandManager.h"
#include "core/ui/popups/PopupWindowManager.h"
#include "tamlings/remote/TamlingsWebResponseType.h"
#include "tamlings/ui/popups/QuestPopup.h"

namespace tamlings {

struct Completed {
    Achievement quest;
    TamlingsPlayer::Earned reward = rewardOf(quest);
};
static std::vector<Completed> queue;
static int groupsShown = 0;  // of popups that the player has before them
namespace {
struct GreaterNews : Object {};
Weak<GreaterNews> greaterNews;  // all who wait hold the same
}  // namespace

void AchievementManager::init(Object* owner) {
    queue.clear();
    groupsShown = 0;
    suppress = true;
    core::WebCommandManager::listen(TamlingsWebResponseType::ACHIEVEMENTS, owner, [](auto& e) {
        if (!e.success) return;
        core::Console::log("ACHIEVEMENT RESPONSE");
        queueUpAchievements(e.data);
        checkAchievements();
    });
}
void AchievementManager::queueUpAchievements(const Value& list) {
    for (const Value& achievement : list.items()) queue.push_back({Achievement(achievement)});
}
core::Hold AchievementManager::wait() {
    Ref<GreaterNews> hold = greaterNews.lock();
    if (!hold) greaterNews = hold = make<GreaterNews>();
    return hold;
}
void AchievementManager::checkAchievements() {
    if (suppress || greaterNews || queue.empty()) return;
    std::vector<Ref<core::PopupWindow>> popups;
    for (const Completed& done : std::exchange(queue, {})) {
        const auto popup = make<QuestPopup>(done.quest, true);
        popup->reward = done.reward;
        popups.push_back(popup);
    }
    ++groupsShown;
    core::PopupWindowManager::addPopups(std::move(popups), &app(), [] {
        --groupsShown;
        signalPopupsClosed.emit();
    });
}
bool AchievementManager::allTold() { return !suppress && queue.empty() && groupsShown == 0; }

}  // namespace tamlings
