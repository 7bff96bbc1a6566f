// A card that turns about its upright axis, x = 0, as seen in perspective.
#pragma once
#include "platform/draw/display.h"

namespace platform {

class Card : public Container {
public:
    float turn = 0;       // degrees; at 90 only the edge shows, at 180 all of it from behind
    float depth = 0;      // away from the eye
    float focus = 500;    // the eye's distance
    Point vanishing;      // what is far away shrinks towards it
    bool facing() const;  // its front shows

protected:
    void paint(Recorder&) override;
};

}  // namespace platform
