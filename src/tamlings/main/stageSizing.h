// How large the game is shown, by the size of the screen. The window is the screen.
#pragma once
#include "tamlings/tamlings.h"

namespace tamlings {

struct StageSizing {
    float width, height;      // of the stage, in the units that screens are laid out in
    float scale = 1;          // of everything on it
    float viewportScale = 1;  // of the world's picture within: a tiny screen shows it in its own pixels
    bool condensed = false;   // screens use their low forms
};
StageSizing stageSizing(float width, float height, bool phone);

void prepareAndScaleStageForDevice(float width, float height);
void reportUnknownScreen(float width, float height);  // logs it if a phone has an unusual height

}  // namespace tamlings
