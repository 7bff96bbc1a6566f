// Shown at a neighbour's house: the owner's name, the way back, and whether anybody there needs help.
#pragma once
#include "tamlings/data/TamlingsFriends.h"
#include "tamlings/ui/world/WorldUI.h"

namespace tamlings {

class UIWorldVisiting : public WorldUI {
public:
    UIWorldVisiting();
    void init(const Ref<TamlingsFriend>& host);  // null: no visit

private:
    Ref<core::Panel> strip_;
    Ref<TamlingsFriend> host_;  // stays until the strip has faded
};

}  // namespace tamlings
