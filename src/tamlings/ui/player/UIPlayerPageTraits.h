// What the player can do better than others: at certain ranks one of two traits can be learned, the other one
// only be bought.
#pragma once
#include "tamlings/data/TamlingsPlayerTalents.h"
#include "tamlings/ui/player/UIPlayerPage.h"

namespace tamlings {

class UIPlayerPageTraits : public UIPlayerPage {
public:
    UIPlayerPageTraits();

private:
    void load() override;
    void fill();
    void addTrait(core::Panel& row, const Ref<TalentPair>& pair, int which);
    void addReset(float y);
    void press(const Ref<TalentPair>& pair, int which);
    void reset();
    const Ref<core::Panel> list_;
};

}  // namespace tamlings
