// Large words above the middle of the world, which come and go by themselves.
//   RPGAlert::alert("Heal up first!");
//   RPGAlert::alert(zone->name, 3, {.delay = 0.5f});
#pragma once
#include "tamlings/tamlings.h"

namespace tamlings {

struct RPGAlertVars {
    float fade = 1.5f;  // seconds that it takes to come, and to go
    float delay = 0;
    Color color = 0xffffffff;
};

class RPGAlert : public Container {
public:
    RPGAlert();  // the world has one
    // Begins to go that many seconds after it began to come. Another one takes its place at once.
    static void alert(std::string text, float time = 3, const RPGAlertVars& vars = {});
    static void remove();

private:
    void place();
    static constexpr float VOFFSET = -200;
};

}  // namespace tamlings
