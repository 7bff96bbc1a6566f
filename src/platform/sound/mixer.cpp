#include "platform/sound/mixer.h"
#include <algorithm>

namespace platform {

void Channel::volume(float left, float right, int time) {
    if (stopping_ || (left == goal_[0] && right == goal_[1])) return;
    goal_[0] = left;
    goal_[1] = right;
    ramp_ = time;
    for (int i : {0, 1})
        if (time > 0)
            step_[i] = (goal_[i] - gain_[i]) / float(time);
        else
            gain_[i] = goal_[i];
}

void Channel::stop() {
    volume(0, 0, soundRate / 200);
    stopping_ = true;
    over = over || !clip || after || ramp_ == 0;
}

int Channel::add(float* to, int count, std::vector<int16_t>& read) {
    const int16_t* from = mp3 ? nullptr : clip->decoded.data() + at * clip->channels;
    if (mp3) {
        read.assign(size_t(count * clip->channels), 0);
        const bool partly = mp3->waiting();  // asked first: the rest may arrive during the reading
        const int got = int(mp3->read(at, read.data(), count));
        if (partly) count = got;
        from = read.data();
    }
    const int width = clip->channels, right = width - 1;
    for (int i = 0; i < count; ++i) {
        to[i * 2] += float(from[i * width]) * (gain_[0] + step_[0] * float(i));
        to[i * 2 + 1] += float(from[i * width + right]) * (gain_[1] + step_[1] * float(i));
    }
    return count;
}

void Channel::mix(float* to, int count, std::vector<int16_t>& read) {
    int done = 0;
    if (after) {
        if (!after->over) return;
        done = after->overAt_;
        after = nullptr;
    }
    while (!over) {
        if (at >= clip->length) {
            if (!endless) --rounds;
            over = !endless && (rounds <= 0 || loopFrom >= clip->length);
            if (!over) at = loopFrom < clip->length ? loopFrom : 0;
        }
        if (over || done == count) break;
        int length = int(std::min<int64_t>(count - done, clip->length - at));
        if (ramp_ > 0) length = std::min(length, ramp_);
        if (to) length = add(to + done * 2, length, read);
        if (length == 0) {  // the rest has yet to arrive: one that is to stop does not wait for it
            over = stopping_;
            break;
        }
        at += length;
        done += length;
        if (ramp_ == 0) continue;
        ramp_ -= length;
        for (int i : {0, 1}) gain_[i] = ramp_ > 0 ? gain_[i] + step_[i] * float(length) : goal_[i];
        if (ramp_ == 0) {
            step_[0] = step_[1] = 0;
            over = over || stopping_;
        }
    }
    overAt_ = done;
}

void Mixer::mix(int16_t* to, int count) {
    const size_t size = size_t(count) * 2;
    if (to) sum_.assign(size, 0);
    for (auto& channel : channels)
        if (channel->over)
            channel->overAt_ = 0;
        else if (channel->clip)
            channel->mix(to ? sum_.data() : nullptr, count, read_);
    if (!to) return;
    for (size_t i = 0; i < size; ++i)  // rounds to the nearest, also below zero
        to[i] = int16_t(int(std::clamp(sum_[i], -32768.f, 32767.f) + 32768.5f) - 32768);
}
void Mixer::sweep() {
    for (auto& channel : channels)
        if (channel->after && channel->after->over) channel->after = nullptr;
    std::erase_if(channels, [](auto& channel) { return channel->over; });
}

// Never destroyed: when the program ends because the display has gone, the speakers' thread still asks for
// sound.
Mixer& mixer() {
    static Mixer& one = *new Mixer;
    return one;
}

}  // namespace platform
