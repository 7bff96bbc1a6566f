// The weekly arena: who has won most this week, what can be won, and the way into a fight.
#pragma once
#include "tamlings/ui/battlearena/ArenaLobby.h"
#include "tamlings/ui/battlearena/UIBattleArenaRewardPanel.h"
#include "tamlings/ui/creatures/PersonRow.h"
#include "tamlings/ui/screens/PagedView.h"

namespace tamlings {

class TamlingsFriend;

class UIBattleArena : public ArenaLobby {
public:
    UIBattleArena();

private:
    void onEnter() override;
    void take(const Value& data) override;
    void buildCard(), buildPeople();
    void showPeople();
    void select(const Ref<TamlingsFriend>& person);

    Ref<ContentPicture> portrait_;
    Ref<PagedView<PersonRow>> list_;
    bool ranked_ = false;                     // the server has told who has won how often
    std::vector<Ref<TamlingsFriend>> order_;  // by their wins
    Ref<TamlingsFriend> selected_;            // whose card is shown
    Ref<UIBattleArenaRewardPanel> rewards_;
};

}  // namespace tamlings
