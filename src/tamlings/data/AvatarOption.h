// A hair or an outfit that the player can choose from.
#pragma once
#include "tamlings/tamlings.h"

namespace tamlings {

struct AvatarOption {
    explicit AvatarOption(const Value& data);
    int32_t avatarID = 0, order = 0;
    std::string type, sex;       // "hair" or "body", "male" or "female"
    std::string name, filename;  // of the tooltip
    std::string preview, maker;  // pictures: small, and for the avatar maker
    std::string sprite;          // the path by which the player wears it
    bool unlocked = false, unlockable = false, random = false;
};

}  // namespace tamlings
