// Adverts between fights, on devices that have them.
#pragma once
#include "tamlings/tamlings.h"

namespace tamlings {

// The device's service for adverts, which the program sets as `ofDevice`.
struct AdvertService : Object {
    virtual void request() = 0;  // ends with exactly one of these signals
    Signal<Ref<DisplayObject>> loaded;
    Signal<> failed;
    static inline Ref<AdvertService> ofDevice;
};

// Waits until an advert is shown, or has failed to come. The advert closes itself.
Wait<> advert();

}  // namespace tamlings
