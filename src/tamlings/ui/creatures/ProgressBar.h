// A bar that fills from the left, in two flat halves, with a sign before it and words on it: the base of the
// creatures' bars. It is as wide as it is told and made for a scale, since its lines would be blurred by one.
#pragma once
#include "core/display/Panel.h"
#include "tamlings/tamlings.h"

namespace tamlings {

class ProgressBar : public core::Panel {
public:
    float totalWidth;  // with its sign
    const int uiScale;

protected:
    struct Fill {
        Color light, dark;
    };
    ProgressBar(float width, int scale, float signWidth, float height);
    void setSign(std::string_view name);  // "": none
    // What is filled, one after the other.
    struct Part {
        ...
    };
};

}  // namespace tamlings
