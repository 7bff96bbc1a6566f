// The collection book: every kind of creature, one of them closely, and the player's feats.
#pragma once
#include "core/ui/popups/PopupWindow.h"
#include "tamlings/data/TamlingsSpecies.h"
#include "tamlings/ui/buttons/OneOf.h"

namespace tamlings {

class UILoreBookPopupMain : public core::PopupWindow {
public:
    explicit UILoreBookPopupMain(bool feats = false);  // true: opens at the feats

private:
    void onEnter() override;
    void load();
    void openTamlipedia();
    void openMyFeats();
    void openSpeciesPage(int index);
    void step(int by);  // to the next kind that has been seen
    void turnTo(const Ref<core::Panel>& page);
    Rect whole() const override { return {0, -38, 840, 604}; }

    std::vector<Ref<TamlingsSpecies>> species_;
    bool loaded_ = false;
    int shown_ = 0;  // the kind whose page is open
    Ref<core::Panel> page_;
    Ref<OneOf> tabs_;
};

}  // namespace tamlings
