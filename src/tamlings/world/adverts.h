// Adverts between fights, on devices that have them.
#pragma once
#include "tamlings/tamlings.h"

namespace tamlings {

// What the device offers for it. Whoever starts the program connects it.
struct AdvertService : Object {
    virtual void request() = 0;  // tells one of these, once
    Signal<Ref<DisplayObject>> loaded;
    Signal<> failed;
    static inline Ref<AdvertService> ofDevice;
};

// Waits until an advert is shown, or until it is clear that there is none. The advert closes itself.
Wait<> advert();

}  // namespace tamlings
