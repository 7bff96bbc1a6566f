// Delayed calls on the game's clock. Every one ends with its owner.
#pragma once
#include "platform/base/object.h"

namespace platform {

int after(Object* owner, float seconds, Fn<void()> f);  // cancel(id) ends it sooner
int every(Object* owner, float seconds, Fn<void()> f);
int afterFrames(Object* owner, int frames, Fn<void()> f);
void cancel(int timer);

double gameTime();               // seconds since the start; moved by the frame loop only
void stepTimers(float seconds);  // the frame loop calls it

}  // namespace platform
