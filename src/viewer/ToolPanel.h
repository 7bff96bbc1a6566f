// The viewer's controls at the lower edge of its window. The origin is the middle of that edge.
#pragma once
#include "viewer/controls.h"

namespace viewer {

class ToolPanel : public Panel {
public:
    ToolPanel();
    // Switches the controls that must not be used while a creature enters or an effect plays.
    void enableButtons(bool enable);

    Ref<DropList> effectList, backgroundList, playerTamlingList, enemyTamlingList;
    Ref<UIBitmapButton> castPlayer, selfCastPlayer, castEnemy, selfCastEnemy;
    Ref<UIBitmapButton> randomCast, setViewed, fullscreenToggle;
    Ref<CheckBox> useCachedToggle;  // off: always downloads an effect's pictures again
    Ref<Stepper> offsetXStepper, offsetYStepper, enemyOffsetXStepper, enemyOffsetYStepper;
};

}  // namespace viewer
