// Sound effects and one music track, both from MP3 data.
#pragma once
#include "platform/base/object.h"

namespace platform {

class Sound : public Object {  // decoded; may be made off the main thread
public:
    static Ref<Sound> fromMp3(const void* data, size_t size);
    float length() const { return float(pcm.size()) / 2 / 44100; }
    std::vector<int16_t> pcm;  // stereo, 44.1 kHz
};
struct PlayOptions {
    float start = 0, volume = 1, pan = 0;
    int loops = 0;
};  // seconds; pan -1..1
int play(const Ref<Sound>& s, const PlayOptions& o = {}, Object* owner = nullptr, Fn<void()> ended = {});
void setVoice(int voice, float volume, float pan = 0);
void stopVoice(int voice);

struct MusicOptions {
    float loopFrom = 0, volume = 1, fadeIn = 0;
    bool loop = true;
};
void playMusic(std::vector<unsigned char> mp3, const MusicOptions& o = {});
void fadeMusic(float volume, float seconds);  // to 0: it stops there

bool openAudio();  // starts the device; without it mix() can be called by hand
void mixAudio(int16_t* stereo, int frames);
void deliverSounds();  // the frame loop calls it: end notices

}  // namespace platform
