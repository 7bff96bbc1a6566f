// The two buttons beside the action bar: to catch the wild creature, and to run away.
#pragma once
#include "core/ui/Holds.h"
#include "core/ui/buttons/UIBitmapButton.h"
#include "tamlings/tamlings.h"

namespace tamlings::battle {

class UIFightCaptureButton : public core::UIBitmapButton {  // emits CAPTURE_TAMLING
public:
    UIFightCaptureButton();
    void setCaptureChance(const std::string& percent, bool isNew);  // stays visible from then on
    void startFlashing();
    void stopFlashing() { calls_ = nullptr; }

private:
    core::Hold calls_;
    const Ref<core::Text> chance_;
};

class UIFightFleeButton : public core::UIBitmapButton {
public:
    UIFightFleeButton();
};

}  // namespace tamlings::battle
