// The two addresses from which every other one is made. The start and each change of edition set them.
#pragma once
#include <string>

namespace core {

struct GameGlobals {
    static inline std::string cdnURL;      // pictures, sounds and maps: this and a path
    static inline std::string commandURL;  // for WebCommandManager::init

    // "/game/...", a path on the content server, with that server before it. Whole addresses stay.
    static std::string addressOf(std::string_view path) {
        return (path.starts_with('/') ? cdnURL : "") + std::string(path);
    }
    // Whether there is a file at all: servers write "", "/" or "/noURL" where there is none.
    static bool namesFile(std::string_view path) {
        return path.size() > 1 && path.find("/noURL") == path.npos;
    }
};

}  // namespace core
