// Sounds and music, from MP3 data.
//
//     bark = make<Sound>("https://.../bark.mp3");
//     auto voice = play(this, bark, {.start = 50, .volume = 0.3f});
//     voice->ended.add(this, [this] { wag(); });
//     tween(voice, 0.5, {{&voice->volume, 0}}, {.ease = Ease::Linear});
//
// Times are milliseconds. Without speakers everything goes the same way and ends in time; nobody hears it.
#pragma once
#include <memory>
#include <string>
#include "platform/base/bound.h"

namespace platform {

struct Clip;
struct Channel;
struct Mp3Data;

class Sound : public Object {
public:
    explicit Sound(std::string url);  // http or https; fetched by load(), at the latest when it is played
    static Ref<Sound> fromMp3(std::string bytes);

    void load();
    // Failed: the log says why. After a while it is Unloaded again, and can be tried anew.
    enum State : uint8_t { Unloaded, Loading, Completed, Failed };
    State state() const { return state_; }
    Signal<> loaded;  // completed or failed
    size_t bytesLoaded() const, bytesTotal() const;
    int length() const;  // 0 until it is known

    const std::string url;

private:
    friend class Voice;
    void decode(std::string bytes);
    void fail(const std::string& why, bool refused);
    void readEarly();
    State state_ = Unloaded;
    bool early_ = true;  // may be heard before all of it is there
    int request_ = 0;
    int failures_ = 0;  // in a row
    size_t size_ = 0;
    std::shared_ptr<Mp3Data> data_;
    std::shared_ptr<const Clip> clip_;
};

struct PlayOptions;

// A sound that plays. What is written into its fields is heard from the next frame on, without a click.
class Voice : public Object, private Bound {
public:
    Voice(Object* owner, Ref<Sound> sound) : Bound(owner), sound_(std::move(sound)) {}
    float volume = 1, pan = 0;  // pan: -1 left to 1 right
    // Instead of ending it goes on at loopFrom, without a seam. It also waits until the sound can be loaded.
    bool endless = false;
    int loopFrom = 0;
    int position() const { return position_; }  // in this frame
    bool playing() const { return channel_; }   // also while it waits for its turn
    void stop();
    Signal<> ended;  // it has played to its end, or will never play; not when it was stopped

private:
    friend Ref<Voice> play(Object*, const Ref<Sound>&, const PlayOptions&);
    friend void deliverSounds();
    void ownerGone() override { stop(); }
    void prepare();
    void handOver(int time);
    const Ref<Sound> sound_;
    Channel* channel_ = nullptr;
    bool prepared_ = false;
    int position_ = 0;
    double latest_ = 0;  // when its sound must have arrived
};
struct PlayOptions {
    int start = 0;
    int loops = 1;  // so many times in a row, each from the start given
    float volume = 1, pan = 0;
    bool endless = false;
    int patience = 1 << 30;  // a sound that takes longer to arrive is not heard any more
    Ref<Voice> after;        // it begins where that one ends, without a gap
};
// Ends with its owner. A sound that is still loading begins as soon as it can be heard.
Ref<Voice> play(Object* owner, const Ref<Sound>& sound, const PlayOptions& how = {});

// The program makes one when its window is open: as long as it lives, sounds are heard. Nobody waits while
// the device opens, and one that disappears is looked for again.
class Speakers {
public:
    Speakers();
    ~Speakers();

private:
    struct Device;
    std::unique_ptr<Device> device_;
};

void deliverSounds();  // the frame loop calls it
// For tests: what the speakers would play, in stereo, until it is called with null.
void recordSounds(std::vector<int16_t>* to);

}  // namespace platform
