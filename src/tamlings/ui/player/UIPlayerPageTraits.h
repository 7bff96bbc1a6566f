// The player's traits. At certain ranks the player learns one of two for free; the other can be bought.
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
