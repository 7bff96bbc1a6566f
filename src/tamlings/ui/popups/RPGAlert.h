// Large text above the middle of the world, which appears and vanishes by itself.
//   RPGAlert::alert("Heal up first!");
//   RPGAlert::alert(zone->name, 3, {.delay = 0.5f});
#pragma once
#include "tamlings/tamlings.h"

namespace tamlings {

struct RPGAlertVars {
    float fade = 1.5f;  // seconds to appear, and to vanish
    float delay = 0;
    Color color = 0xffffffff;
};

class RPGAlert : public Container {
public:
    RPGAlert();  // made once, by the world
    // time: seconds from the beginning until it starts to vanish. A new text replaces the old one at once.
    static void alert(Markup text, float time = 3, const RPGAlertVars& vars = {});
    static void remove();

private:
    void place();
    static constexpr float VOFFSET = -200;
};

}  // namespace tamlings
