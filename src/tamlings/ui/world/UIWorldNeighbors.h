// The player's friends along the lower edge, six at a time. A card opens over the one under the pointer.
#pragma once
#include "core/ui/buttons/UIBitmapButton.h"
#include "tamlings/data/TamlingsFriends.h"
#include "tamlings/display/ContentPicture.h"
#include "tamlings/ui/screens/PagedView.h"
#include "tamlings/ui/world/WorldUI.h"

namespace tamlings {

class UIWorldNeighborButton : public core::UIBitmapButton {
public:
    UIWorldNeighborButton();
    void init(const Ref<TamlingsFriend>& person);  // null: an empty place, to invite somebody

private:
    void look(State state) override;
    Ref<TamlingsFriend> friend_;
    Ref<core::Panel> online_;
    Ref<Picture> light_, dark_, nobody_;
    Ref<ContentPicture> portrait_;
    Ref<core::Panel> neighbour_, other_;  // texts for neighbours and for everybody else
    Ref<Box> bridge_;                     // to the open card: the pointer may rest on its way there
};

class UIWorldNeighbors : public WorldUI {
public:
    explicit UIWorldNeighbors(const Ref<TamlingsFriends>& friends);

private:
    void show();
    const Ref<TamlingsFriends> friends_;
    Ref<PagedView<UIWorldNeighborButton>> row_;
    int waiting_ = 0;
};

class UIWorldInviteNeighbors : public WorldUI {  // "Get Tamlings"
public:
    UIWorldInviteNeighbors();
};

}  // namespace tamlings
