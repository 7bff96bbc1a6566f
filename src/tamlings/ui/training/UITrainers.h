// The player's trainers: friends who train a creature, and those who are free to.
#pragma once
#include "tamlings/data/Tamling.h"
#include "tamlings/data/TamlingsFriends.h"
#include "tamlings/ui/screens/PagedView.h"
#include "tamlings/ui/screens/ScreenWindow.h"
#include "tamlings/ui/training/UIAssignTrainer.h"

namespace tamlings {

class UITrainersInactivePanel;
class UITrainersActivePanel;

class UITrainers : public ScreenWindow {
public:
    // creature: free friends can be chosen to train this one only. locked: they cannot be chosen until the
    // creature's present trainer has been removed.
    explicit UITrainers(Ref<Tamling> creature = nullptr, bool locked = false);
    void close() override;

private:
    void onEnter() override;
    void show();
    void assign(const Ref<TamlingsFriend>& person);
    void askToRemove(const Ref<Tamling>& creature);
    void remove(const Ref<Tamling>& creature, const std::string& trainer);
    const Ref<Tamling> tamling_;
    bool locked_;
    core::Hold still_;
    Ref<core::Panel> freeSide_;
    const Ref<TrainerPages> pages_ = make<TrainerPages>();
    Ref<PagedView<UITrainersInactivePanel, Ref<TamlingsFriend>>> free_;
    Ref<PagedView<UITrainersActivePanel, Ref<Tamling>>> assigned_;
};

}  // namespace tamlings
