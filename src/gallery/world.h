// A walk in one of the sample zones: what the world engine does, in a window of its own.
#pragma once
#include "platform/device/app.h"

namespace gallery {

// "village", "forest" or "ruins", from the content server. Drag to look around, click to walk; D tells about
// what is under the pointer, O shows where nobody can go.
platform::Ref<platform::Container> world(const std::string& zone, int width = 0, int height = 0);
// On the whole stage. Where no content server has been named it starts the sandbox.
void openZone(platform::App& app, const std::string& zone);

}  // namespace gallery
