// At a neighbour's: whose house it is, the way back, and whether there is still somebody to help.
#pragma once
#include "tamlings/data/TamlingsFriends.h"
#include "tamlings/ui/world/WorldUI.h"

namespace tamlings {

class UIWorldVisiting : public WorldUI {
public:
    UIWorldVisiting();
    void init(const Ref<TamlingsFriend>& host);  // null: the player is not visiting anybody

private:
    Ref<core::Panel> strip_;
    Ref<TamlingsFriend> host_;  // the last one, while the strip fades
};

}  // namespace tamlings
