// What the server tells at any moment, as of ranks, quests and rewards, waits here until the player is free to
// read. Then all of it is told, one after the other:
//   const auto later = NoticeQueue::hold();  // not now: a fight, a scene, the wheel turns
//   NoticeQueue::add(NoticeQueue::Quest, make<QuestPopup>(quest, true));
#pragma once
#include "core/ui/popups/PopupWindow.h"
#include "tamlings/tamlings.h"

namespace tamlings {

class NoticeQueue : public Object {
public:
    NoticeQueue();  // the game has one from its start on

    enum Kind : uint8_t { Message, Story, Login, Rank, Quest, Week, Day };  // they are told in this order
    static void add(Kind kind, const Ref<core::PopupWindow>& notice);
    static std::vector<Ref<core::PopupWindow>> take(Kind kind);  // for the caller to show
    [[nodiscard]] static core::Hold hold();
    static inline Signal<int32_t> signalRankShown;  // the newest: for the device's leaderboard

private:
    void lookSoon();
    void look();
    std::vector<std::pair<Kind, Ref<core::PopupWindow>>> waiting_;
    core::Holds holds_;
    core::Hold telling_;  // the next ones wait until these have been read
    int looking_ = 0;
};

}  // namespace tamlings
