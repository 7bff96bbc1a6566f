// The party bar: the player's rank, the first four of the team, and buttons for the team and the dojo. A card
// opens over the Tamling under the pointer, with buttons to heal or train it.
#pragma once
#include "core/ui/Holds.h"
#include "tamlings/data/Tamling.h"
#include "tamlings/ui/buttons/UILabelButtonNew.h"
#include "tamlings/ui/creatures/AvatarTile.h"
#include "tamlings/ui/world/WorldUI.h"

namespace tamlings {

// A member of the team, 44 x 43.
class UIWorldTamlingsAvatar : public AvatarTile {
public:
    UIWorldTamlingsAvatar();
    void init(const Ref<Tamling>& creature);  // null: an empty place
    const Ref<Tamling>& tamling() const { return tamling_; }

private:
    void show() override;
    const Ref<LevelBadge> level_;
    Ref<Tamling> tamling_;
};

class TrainButton : public core::UIBitmapButton {
public:
    TrainButton();
};

class UIWorldTamlingsBar : public WorldUI {
public:
    UIWorldTamlingsBar();

private:
    void fill();
    void train(int32_t tamling);  // from its card
    void follow();                // marks Tamlings that are ready to train, and a trait to choose
    const Ref<core::Panel> bar_;  // darker while a card is open
    Ref<core::UIBitmapButton> rank_, train_;
    Ref<UIWorldTamlingsAvatar> places_[4];
    bool clicked_ = false;  // once, on a card
    core::Hold rankCalls_, trainCalls_, placeCalls_[4];
};

}  // namespace tamlings
