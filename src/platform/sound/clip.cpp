#include "platform/sound/clip.h"
#include <SDL.h>

namespace platform {

static constexpr int64_t longest = 600;  // seconds at another rate

static void resample(std::vector<int16_t>& sound, int channels, int rate) {
    const size_t length = sound.size() / size_t(channels) * soundRate / size_t(rate) * size_t(channels);
    sound.resize(sound.size() + 8192);  // the stream keeps the last of what it gets to itself
    SDL_AudioStream* s =
        SDL_NewAudioStream(AUDIO_S16SYS, Uint8(channels), rate, AUDIO_S16SYS, Uint8(channels), soundRate);
    SDL_AudioStreamPut(s, sound.data(), int(sound.size() * 2));
    sound.assign(length, 0);
    SDL_AudioStreamGet(s, sound.data(), int(length * 2));
    SDL_FreeAudioStream(s);
}

std::shared_ptr<const Clip> Clip::make(std::shared_ptr<const Mp3Data> data, std::string& why) {
    const auto mp3 = Mp3::open(data, why);
    if (!mp3) return nullptr;
    auto c = std::make_shared<Clip>();
    c->channels = mp3->channels();
    c->length = mp3->length();
    if (c->length == 0) why = "there is no sound in it";
    const bool foreign = mp3->rate() != soundRate;
    if (mp3->waiting() && (foreign || !mp3->certain())) return nullptr;
    if (!foreign) {
        c->mp3 = std::move(data);
    } else if (c->length > longest * mp3->rate()) {
        why = "so long a sound needs a rate of 44.1 kHz";
    } else {
        c->decoded.resize(size_t(c->length * c->channels));
        c->decoded.resize(size_t(mp3->read(0, c->decoded.data(), c->length) * c->channels));
        resample(c->decoded, c->channels, mp3->rate());
        c->length = int64_t(c->decoded.size()) / c->channels;
    }
    return why.empty() ? c : nullptr;
}

}  // namespace platform
