// What words are written in around a fight, besides white, cream and gold.
#pragma once
#include "core/display/Text.h"

namespace tamlings::battle {

inline constexpr Color Pale = 0xffc9eef9,
                       Off = 0xff8fb9cc,  // second to something; nothing to be done with it
    Gained = 0xffc9f56e, Lowered = 0xffffb9a0;

}  // namespace tamlings::battle
