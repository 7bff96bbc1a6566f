// A picture of the world that falls apart in tiles, and shows what lies behind.
#pragma once
#include "tamlings/tamlings.h"

namespace tamlings {

class Shatter : public Container {
public:
    explicit Shatter(const Ref<const Bitmap>& picture);
    static constexpr double length = 1;  // seconds until nothing is left
};

}  // namespace tamlings
