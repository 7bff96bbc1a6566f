// The addresses of the two servers, from which all others are made. Set at the start and with each edition.
#pragma once
#include <string>

namespace core {

struct GameGlobals {
    static inline std::string cdnURL;      // pictures, sounds and maps: this and a path
    static inline std::string commandURL;  // for WebCommandManager::init

    // The whole address of a path on the content server ("/game/..."). Whole addresses stay as they are.
    static std::string addressOf(std::string_view path) {
        return (path.starts_with('/') ? cdnURL : "") + std::string(path);
    }
    // Whether there is a file at all: servers write "", "/" or "/noURL" where there is none.
    static bool namesFile(std::string_view path) {
        return path.size() > 1 && path.find("/noURL") == path.npos;
    }
};

}  // namespace core
