// Delayed calls on the game's clock. Every one ends with its owner, or sooner by cancel().
#pragma once
#include "platform/base/clock.h"
#include "platform/base/object.h"

namespace platform {

int after(Object* owner, double seconds, Fn<void()> f);
int afterFrames(Object* owner, int frames, Fn<void()> f);
int every(Object* owner, double seconds, Fn<void()> f);
void setPeriod(int timer, double seconds);  // of every(); also from inside its own call
void cancel(int timer);

void stepTimers();  // the frame loop calls it
void dropTimers();

}  // namespace platform
