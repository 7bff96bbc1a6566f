// Shows a creature after its evolution.
#pragma once
#include "core/ui/popups/PopupWindow.h"
#include "tamlings/data/TrainingResultsNew.h"
#include "tamlings/ui/training/TamlingScene.h"

namespace tamlings {

class Evolved : public core::PopupWindow {
public:
    Evolved(const Ref<Tamling>& creature, const TrainingResultsNew& results);

private:
    void onAdded() override, onEnter() override;
    const Ref<Tamling> tamling_;
    const TrainingResultsNew results_;
    const int evolution_;
    Ref<TamlingScene> scene_;
    Ref<DisplayObject> rays_;
    Ref<core::Panel> slot_;
};

}  // namespace tamlings
