// Adverts between fights, on devices that have them.
#pragma once
#include "tamlings/tamlings.h"

namespace tamlings {

// The device's service for adverts, which the program sets as `ofDevice`.
struct AdvertService : Object {
    virtual void request() = 0;  // ends with exactly one of these two signals
    Signal<Ref<DisplayObject>> loaded;
    Signal<> failed;
    Signal<> broken;  // an error of the advert's own, at any time
    static inline Ref<AdvertService> ofDevice;
};

// Waits until an advert is shown, has failed to come or is broken. The advert closes itself.
Wait<> advert();

}  // namespace tamlings
