// A sound as the mixer reads it. It is decoded while it plays: all sounds of a fight take 14 MB as MP3 data,
// and would take 225 MB decoded. Only a sound at another rate is decoded before.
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
    std::shared_ptr<const Mp3Data> mp3;  // what is decoded while it plays; none if `decoded` holds the sound

    // Any thread. None, and why, if it cannot be played.
    static std::shared_ptr<const Clip> make(std::shared_ptr<const Mp3Data> data, std::string& why);
};

}  // namespace platform
