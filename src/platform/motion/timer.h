// Delayed calls on the game's clock. Every one ends with its owner, or sooner by cancel().
#pragma once
#include "platform/base/clock.h"
#include "platform/base/object.h"

namespace platform {

int after(Object* owner, double seconds, Fn<void()> call);
int afterFrames(Object* owner, int frames, Fn<void()> call);
int every(Object* owner, double seconds, Fn<void()> call);
void repeatEvery(int timer, double seconds);  // from its last call on; also from inside it
void cancel(int timer);

void stepTimers();  // the frame loop calls it

}  // namespace platform
