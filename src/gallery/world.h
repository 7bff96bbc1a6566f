// A walk in a sample zone: the world engine in a window of its own.
#pragma once
#include "platform/device/app.h"

namespace gallery {

// zone: "village", "forest" or "ruins", from the content server. Drag to look around, click to walk. D
// describes what is under the pointer, O shows where nobody can walk.
platform::Ref<platform::Container> world(const std::string& zone, int width = 0, int height = 0);
// Fills the whole stage. Starts the sandbox if no content server has been named.
void openZone(platform::App& app, const std::string& zone);

}  // namespace gallery
