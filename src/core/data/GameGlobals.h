// The two addresses from which every other one is made. The start and each change of edition set them.
#pragma once
#include <string>

namespace core {

struct GameGlobals {
    static inline std::string cdnURL;      // pictures, sounds and maps: this and a path
    static inline std::string commandURL;  // for WebCommandManager::init
};

}  // namespace core
