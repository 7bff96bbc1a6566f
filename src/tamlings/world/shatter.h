// Breaks a picture of the world into tiles, which reveal what is behind it.
#pragma once
#include "tamlings/tamlings.h"

namespace tamlings {

class Shatter : public Container {
public:
    explicit Shatter(const Ref<const Bitmap>& picture);
    static constexpr double length = 1;  // in seconds
};

}  // namespace tamlings
