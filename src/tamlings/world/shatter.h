// The picture of the world falls apart in tiles, with whatever comes now behind them.
#pragma once
#include "tamlings/tamlings.h"

namespace tamlings {

class Shatter : public Container {
public:
    explicit Shatter(const Ref<const Bitmap>& picture);
    static constexpr double length = 1;  // seconds until nothing is left
};

}  // namespace tamlings
