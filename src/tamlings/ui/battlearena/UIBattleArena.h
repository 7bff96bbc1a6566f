// The weekly arena: a ranking by this week's wins, the rewards, and the way into a fight.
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
    void load() override;
    void buildCard(), buildPeople();
    void showPeople();
    void select(const Ref<TamlingsFriend>& person);
    void selectOwn();  // unless somebody is selected

    Ref<ContentPicture> portrait_;
    Ref<PagedView<PersonRow>> list_;
    bool ranked_ = false;                     // the server has sent everybody's wins
    std::vector<Ref<TamlingsFriend>> order_;  // most wins first
    Ref<TamlingsFriend> selected_;            // the friend whose card is shown
    Ref<UIBattleArenaRewardPanel> rewards_;
};

}  // namespace tamlings
