// The collection book: all species, a page for each species, and the player's feats.
#pragma once
#include "core/ui/popups/PopupWindow.h"
#include "tamlings/data/TamlingsSpecies.h"
#include "tamlings/ui/buttons/OneOf.h"

namespace tamlings {

class UILoreBookPopupMain : public core::PopupWindow {
public:
    explicit UILoreBookPopupMain(bool feats = false);  // true: opens the feats

private:
    void onAdded() override;
    void load();
    void openTamlipedia();
    void openMyFeats();
    void openSpeciesPage(int index);
    void step(int by);  // to the next species that the player has seen
    void turnTo(const Ref<core::Panel>& page);
    Rect whole() const override { return {0, -38, 840, 604}; }

    std::vector<Ref<TamlingsSpecies>> species_;
    bool loaded_ = false;
    int shown_ = 0;  // index of the open species
    Ref<core::Panel> page_;
    Ref<OneOf> tabs_;
};

}  // namespace tamlings
