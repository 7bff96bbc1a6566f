// Keeps news of ranks, quests and rewards until the player is free to read it. Then it shows all of it, one
// window after another:
//   const auto later = NoticeQueue::hold();  // not now: a fight, a scene, a spinning wheel
//   NoticeQueue::add(NoticeQueue::Quest, make<QuestPopup>(quest, true));
#pragma once
#include "core/ui/popups/PopupWindow.h"
#include "tamlings/tamlings.h"

namespace tamlings {

class NoticeQueue : public Object {
public:
    NoticeQueue();  // made once, at the start of the game

    enum Kind : uint8_t { Message, Story, Login, Rank, Quest, Week, Day };  // in the order of showing
    static void add(Kind kind, const Ref<core::PopupWindow>& notice);
    static std::vector<Ref<core::PopupWindow>> take(Kind kind);  // removes them, for the caller to show
    [[nodiscard]] static core::Hold hold();
    static inline Signal<int32_t> signalRankShown;  // the latest rank, for the device's leaderboard

private:
    void lookSoon();
    void look();
    std::vector<std::pair<Kind, Ref<core::PopupWindow>>> waiting_;
    core::Holds holds_;
    core::Hold telling_;  // until the open ones have been read
    int looking_ = 0;
};

}  // namespace tamlings
