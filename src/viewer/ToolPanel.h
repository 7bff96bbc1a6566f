// What can be done in the viewer, at the lower edge of its window. Its origin is the middle of that edge.
#pragma once
#include "viewer/controls.h"

namespace viewer {

class ToolPanel : public Panel {
public:
    ToolPanel();
    // What may not be used while a creature is on its way or an effect plays.
    void enableButtons(bool enable);

    Ref<DropList> effectList, backgroundList, playerTamlingList, enemyTamlingList;
    Ref<UIBitmapButton> castPlayer, selfCastPlayer, castEnemy, selfCastEnemy;
    Ref<UIBitmapButton> randomCast, setViewed, fullscreenToggle;
    Ref<CheckBox> useCachedToggle;  // off: an effect's pictures are loaded anew each time
    Ref<Stepper> offsetXStepper, offsetYStepper, enemyOffsetXStepper, enemyOffsetYStepper;
};

}  // namespace viewer
