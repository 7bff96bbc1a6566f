// Adverts between two fights, where the device has them.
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

// Goes on as soon as there is an advert to be seen, or when there will be none. It closes itself.
Wait<> advert();

}  // namespace tamlings
