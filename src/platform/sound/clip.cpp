#include "platform/sound/clip.h"
#include <SDL.h>

namespace platform {

static constexpr int64_t longest = 600;  // seconds of a sound at another rate, which is decoded as a whole

static void resample(std::vector<int16_t>& sound, int channels, int rate) {
    const size_t length = sound.size() / size_t(channels) * soundRate / size_t(rate) * size_t(channels);
    sound.resize(sound.size() + 8192);  // silence, since the stream keeps back the last that it gets
    SDL_AudioStream* stream =
        SDL_NewAudioStream(AUDIO_S16SYS, Uint8(channels), rate, AUDIO_S16SYS, Uint8(channels), soundRate);
    SDL_AudioStreamPut(stream, sound.data(), int(sound.size() * 2));
    sound.assign(length, 0);
    SDL_AudioStreamGet(stream, sound.data(), int(length * 2));
    SDL_FreeAudioStream(stream);
}

std::shared_ptr<const Clip> Clip::make(std::shared_ptr<const Mp3Data> data, std::string& why) {
    const auto mp3 = Mp3::open(data, why);
    if (!mp3) return nullptr;
    auto clip = std::make_shared<Clip>();
    clip->channels = mp3->channels();
    clip->length = mp3->length();
    if (clip->length == 0) why = "there is no sound in it";
    const bool foreign = mp3->rate() != soundRate;
    if (mp3->waiting() && (foreign || !mp3->certain())) return nullptr;
    if (!foreign) {
        clip->mp3 = std::move(data);
    } else if (clip->length > longest * mp3->rate()) {
        why = "so long a sound needs a rate of 44.1 kHz";
    } else {
        clip->decoded.resize(size_t(clip->length * clip->channels));
        clip->decoded.resize(size_t(mp3->read(0, clip->decoded.data(), clip->length) * clip->channels));
        resample(clip->decoded, clip->channels, mp3->rate());
        clip->length = int64_t(clip->decoded.size()) / clip->channels;
    }
    return why.empty() ? clip : nullptr;
}

}  // namespace platform
