// Small buttons around the world: training points, inventory, map, an offer.
#pragma once
#include "core/ui/buttons/UIBitmapButton.h"
#include "core/ui/Holds.h"
#include "tamlings/ui/world/WorldUI.h"

namespace tamlings {

class PictureButton : public core::UIBitmapButton {  // its picture lies on its face, and is brightened there
protected:
    void look(State state) override;
};

class UIWorldTP : public WorldUI {  // only in Brindle, while the player has training points
public:
    UIWorldTP();

private:
    void paint(Recorder& recorder) override;
    Ref<core::UIBitmapButton> button_;
};

class UIWorldInventory : public WorldUI {
public:
    UIWorldInventory();

private:
    Ref<core::UIBitmapButton> button_;
    core::Hold flashing_;  // while it has new items
};

class UIWorldMinimap : public WorldUI {
public:
    UIWorldMinimap();
    void setDisabled(bool yes) { button_->setDisabled(yes); }  // the zone has no map

private:
    Ref<core::UIBitmapButton> button_;
};

class UIEarlyReleaseButton : public WorldUI {  // a promotion below the balances
public:
    explicit UIEarlyReleaseButton(const std::string& image);
};

}  // namespace tamlings
