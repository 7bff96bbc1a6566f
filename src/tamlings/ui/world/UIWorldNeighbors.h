// The player's friends, six at a time, along the lower edge. A card opens over each of them.
#pragma once
#include "tamlings/data/TamlingsFriends.h"
#include "tamlings/display/ContentPicture.h"
#include "tamlings/ui/buttons/UINavigationButton.h"
#include "tamlings/ui/world/WorldUI.h"

namespace tamlings {

class UIWorldNeighborButton : public core::UIBitmapButton {
public:
    UIWorldNeighborButton();
    void init(const Ref<TamlingsFriend>& person);  // null: a place for somebody new

private:
    bool invites() const;  // a click asks somebody to become a neighbour
    void look(State s) override;
    Ref<DisplayObject> openCard();
    Ref<TamlingsFriend> friend_;
    Ref<core::Panel> online_;
    Ref<Picture> light_, dark_, nobody_;
    Ref<ContentPicture> portrait_;
    Ref<core::Panel> neighbour_, other_;  // the words for each of both
};

class UIWorldNeighbors : public WorldUI {
public:
    explicit UIWorldNeighbors(const Ref<TamlingsFriends>& friends);

private:
    void fill();
    const Ref<TamlingsFriends> friends_;
    Ref<UIWorldNeighborButton> cards_[6];
    Ref<UINavigationButtonLarge> back_, on_;
    int curTopIndex_ = 0;  // who is on the first card
};

class UIWorldInviteNeighbors : public WorldUI {  // "Get Tamlings"
public:
    UIWorldInviteNeighbors();
};

}  // namespace tamlings
