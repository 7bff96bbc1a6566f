// Makes a friend a trainer: first the player chooses the creature, then the stat.
#pragma once
#include "core/ui/popups/PopupWindow.h"
#include "tamlings/data/Tamling.h"
#include "tamlings/data/TamlingsFriends.h"
#include "tamlings/ui/creatures/TamlingCard.h"
#include "tamlings/ui/creatures/UIPartyFilterPanel.h"
#include "tamlings/ui/screens/PagedView.h"
#include "tamlings/ui/screens/RosterPages.h"

namespace tamlings {

// Pages of creatures that have been loaded while the trainers' screen is open.
struct TrainerPages : Object {
    RosterPages pages;
    bool begun = false;
    Signal<> signalLoaded;  // another page
};

class UIAssignTrainer : public core::PopupWindow {
public:
    UIAssignTrainer(const Ref<TamlingsFriend>& person, const Ref<TrainerPages>& pages);

private:
    void onEnter() override;
    void paint(Recorder& recorder) override;
    void loadPage(int page);
    void show();
    const Ref<TamlingsFriend> friend_;
    const Ref<TrainerPages> pages_;
    Ref<UIPartyFilterPanel> filters_;
    Ref<PagedView<TamlingCard>> grid_;
};

class UIChooseTrainerBuff : public core::PopupWindow {
public:
    // Once a stat has been chosen, `opener` closes after this window.
    UIChooseTrainerBuff(const Ref<TamlingsFriend>& person, const Ref<Tamling>& creature,
                        core::PopupWindow* opener = nullptr);

private:
    void onClosed() override;
    void choose(int stat);
    void assigned(int stat);
    const Ref<TamlingsFriend> friend_;
    const Ref<Tamling> tamling_;
    const Weak<core::PopupWindow> opener_;
    bool done_ = false;
};

}  // namespace tamlings
