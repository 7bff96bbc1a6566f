/*
 * Lays out the viewer's controls and keeps them as public members; what they do is connected by
 * their owner. The player's controls are on the left, effect and background in the middle, the
 * enemy's on the right. enableButtons is the one switch for those that would disturb a running
 * effect.
 */
#include "viewer/ToolPanel.h"
#include "core/console/Stats.h"

namespace viewer {

// Upper edges of the three rows, 34 apart. They are negative because the origin is at the bottom.
static constexpr float line1 = -104, line2 = -70, line3 = -36;

ToolPanel::ToolPanel() {
    frame("ContentBGDarker", -540, -115, 1080, 120);

    playerTamlingList = put(make<DropList>(210), -530, line1);
    castPlayer = button(*this, -530, line2, 100, "Hit by enemy", "ButtonBGOrange");
    selfCastPlayer = button(*this, -424, line2, 104, "By itself", "ButtonBGOrange");
    offsetXStepper = put(make<Stepper>("X"), -530, line3);
    offsetYStepper = put(make<Stepper>("Y"), -424, line3);

    effectList = put(make<DropList>(290), -304, line1);
    backgroundList = put(make<DropList>(290), -304, line2);
    randomCast = button(*this, -304, line3, 76, "Any", "ButtonBGLightGreen");
    randomCast->faded = 0.5f;
    setViewed = button(*this, -222, line3, 100, "All viewed");
    useCachedToggle = put(make<CheckBox>("Cached", true), -112, line3);

    enemyTamlingList = put(make<DropList>(210), 2, line1);
    castEnemy = button(*this, 2, line2, 100, "Hit by player", "ButtonBGOrange");
    selfCastEnemy = button(*this, 108, line2, 104, "By itself", "ButtonBGOrange");
    enemyOffsetXStepper = put(make<Stepper>("X"), 2, line3);
    enemyOffsetYStepper = put(make<Stepper>("Y"), 108, line3);

    put(make<Stats>(), 258, -110);
    fullscreenToggle = button(*this, 350, line1, 110, "Full screen");
    // Nothing is listed yet, so nothing can be marked as viewed.
    setViewed->setDisabled(true);
}
void ToolPanel::enableButtons(bool enable) {
    // The effect and background lists stay usable, so the next choice can be made during an
    // effect.
    for (auto& button : {castPlayer, selfCastPlayer, castEnemy, selfCastEnemy, randomCast})
        button->setDisabled(!enable);
    for (auto& list : {playerTamlingList, enemyTamlingList}) list->setDisabled(!enable);
    // Steppers have no disabled state here; they stop receiving the pointer, their buttons
    // included.
    for (auto& stepper : {offsetXStepper, offsetYStepper, enemyOffsetXStepper, enemyOffsetYStepper})
        stepper->pointer = stepper->pointerChildren = enable;
}

}  // namespace viewer
