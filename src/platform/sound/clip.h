// A sound as the mixer reads it: decoded while it plays, since all that a fight can sound like takes 225 MB,
// and 14 as it comes. Only one at another rate is decoded before.
#pragma once
#include <vector>
#include "platform/sound/mp3.h"

namespace platform {

inline constexpr int soundRate = 44100;  // of all that is mixed
inline int64_t samples(int64_t milliseconds) { return milliseconds * soundRate / 1000; }

struct Clip {
    int64_t length = 0;  // in samples of each channel
    int channels = 2;
    std::vector<int16_t> decoded;
    std::shared_ptr<const Mp3Data> mp3;  // or else this

    // Any thread. None, and why, if it cannot be played.
    static std::shared_ptr<const Clip> make(std::shared_ptr<const Mp3Data> data, std::string& why);
};

}  // namespace platform
