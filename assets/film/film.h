// The opening film is played by the game itself. A scene is a part of the display tree: it is created, loads
// its pictures, and begins. film.cpp has the order of the scenes, and the camera.
#pragma once
#include "tamlings/ui/creatures/UIPlayerAvatarPreview.h"

namespace film {
using namespace tamlings;

inline constexpr double beat = 0.5;  // of the music, in seconds; four are a bar
inline Wait<> beats(double n) { return seconds(n * beat); }

// The part of the stage that the picture shows.
struct Lens {
    float zoom = 1, x = 0.5f, y = 0.5f;  // x, y: the middle of the picture, as shares of the stage
};
inline Lens lens;

class Scene : public Container {
public:
    virtual bool ready() = 0;  // all its pictures are loaded
    virtual void begin() = 0;
};
Ref<Scene> isle(), choir(), wood();  // land.cpp
Ref<Scene> theft(), showdown();      // hall.cpp
struct Move {
    const char *name, *land, *who, *against;
    float late = 0;  // delay in seconds, so that it strikes on a beat
};
Ref<Scene> fight(const Move& move);  // fight.cpp
Ref<Scene> title();                  // title.cpp

// ---- shared by several scenes

// A Tamling of each element, in the order of their notes.
struct Singer {
    const char* name;
    uint32_t color;
};
inline constexpr Singer singers[] = {{"cinderam", 0xfff6683a}, {"fizzlet", 0xffffd234},
                                     {"mossnout", 0xff7fc944}, {"breezle", 0xffa6ebdb},
                                     {"narlet", 0xff3aa5ee},   {"grubble", 0xffb98550}};
Ref<Shape> note(Color color);
std::string portrait(const std::string& name);  // address of a Tamling's picture on the content server
AvatarLook hero();
void show(const Ref<Picture>& on, const std::string& path);  // once it is loaded
void hear(const std::string& path, int start = 0);

}  // namespace film
