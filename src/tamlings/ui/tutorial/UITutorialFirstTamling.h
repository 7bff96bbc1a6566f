// Shows the player's first Tamling on a card, until it has a name.
#pragma once
#include "core/ui/popups/PopupWindow.h"
#include "platform/text/input.h"
#include "tamlings/data/Tamling.h"
#include "tamlings/ui/buttons/UILabelButtonNew.h"

namespace tamlings {

class UITutorialFirstTamling : public core::PopupWindow {
public:
    explicit UITutorialFirstTamling(const Ref<Tamling>& tamling);

protected:
    void onEnter() override;
    void onClosed() override;
    Rect whole() const override { return {-158, -186, 317, 393}; }

private:
    void rename();
    void save();
    const Ref<Tamling> tamling_;
    const Ref<InputField> nameField_;
    Ref<Container> figure_;
    Ref<core::UIBitmapButton> renameButton_;
};

}  // namespace tamlings
