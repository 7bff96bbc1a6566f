// Delayed calls on the game's clock. Every one ends with its owner.
#pragma once
#include "platform/base/clock.h"
#include "platform/base/object.h"

namespace platform {

int after(Object* owner, float seconds, Fn<void()> f);  // cancel(id) ends it sooner
int every(Object* owner, float seconds, Fn<void()> f);
int afterFrames(Object* owner, int frames, Fn<void()> f);
void repeatEvery(int timer, float seconds);  // from its next time on; also from inside its own call
void cancel(int timer);

void stepTimers();  // the frame loop calls it
void dropTimers();

}  // namespace platform
