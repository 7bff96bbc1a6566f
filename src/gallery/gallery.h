// Pages that show what the platform can do, with the game's own art. Look here first when something seems
// wrong.
#pragma once
#include "platform/device/app.h"
#include "platform/text/text.h"

namespace gallery {

// Fills the stage at the game's own size, and has buttons to turn its pages.
void open(platform::App& app, int page = 0);
void pictures(platform::Container& page);  // pictures.cpp
void shapes(platform::Container& page);
void windows(platform::Container& page);  // windows.cpp
void buttons(platform::Container& page);  // widgets.cpp
void panels(platform::Container& page);
void popups(platform::Container& page);     // popups.cpp
void creatures(platform::Container& page);  // creatures.cpp
void moves(platform::Container& page);
void kit(platform::Container& page);        // kit.cpp
void screens(platform::Container& page);    // shelter.cpp
void zones(platform::Container& page);      // world.cpp
void beginning(platform::Container& page);  // beginning.cpp

// Adds a line of text to a page.
platform::Ref<platform::Label> caption(platform::Container& page, float x, float y, std::string text,
                                       float size = 14);

}  // namespace gallery
