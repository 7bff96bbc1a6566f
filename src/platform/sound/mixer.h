// Adds up what plays. The speakers' thread asks for it; without speakers the frame loop does.
#pragma once
#include <mutex>
#include "platform/sound/clip.h"

namespace platform {

struct Channel {
    std::shared_ptr<const Clip> clip;  // none yet: it waits
    std::unique_ptr<Mp3> mp3;          // reads a clip that is not decoded
    Channel* after = nullptr;          // begins where this other channel ends
    int64_t at = 0, loopFrom = 0;
    int rounds = 1;
    bool endless = false, over = false;

    // Gets there within so many samples, since a jump would click.
    void volume(float left, float right, int time);
    void stop();

private:
    friend struct Mixer;
    void mix(float* to, int count, std::vector<int16_t>& read);
    int add(float* to, int count, std::vector<int16_t>& read);
    float gain_[2] = {}, goal_[2] = {}, step_[2] = {};
    int ramp_ = 0;  // samples until the goal is reached
    bool stopping_ = false;
    int overAt_ = 0;  // where it ended in the block mixed last
};

struct Mixer {
    std::mutex lock;  // held by all that touches a channel or mixes
    std::vector<std::unique_ptr<Channel>> channels;
    int64_t unasked = soundRate;  // samples since the speakers last asked for sound
    std::string news;             // from the speakers' thread, for the log

    void mix(int16_t* to, int count);  // in stereo; without `to` only time goes by
    void sweep();                      // lets go of channels that are over

private:
    std::vector<float> sum_;
    std::vector<int16_t> read_;
};
Mixer& mixer();

}  // namespace platform
