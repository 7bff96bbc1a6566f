#include "platform/sound/sound.h"
#include <SDL.h>
#include <algorithm>
#include <cmath>
#include <cstring>
#include <mutex>
#include <mpg123.h>

namespace platform {
namespace {

struct Mp3 {  // an MP3 file in memory, read as 44.1 kHz stereo
    std::vector<unsigned char> own;
    const unsigned char* data = nullptr;
    size_t size = 0, at = 0;
    mpg123_handle* h = nullptr;
    bool open(const void* d, size_t n, bool native = false) {
        static std::once_flag once;
        std::call_once(once, [] { mpg123_init(); });
        data = static_cast<const unsigned char*>(d);
        size = n;
        at = 0;
        h = mpg123_new(nullptr, nullptr);
        mpg123_param(h, MPG123_ADD_FLAGS, MPG123_QUIET, 0);
        if (!native) mpg123_param(h, MPG123_FORCE_RATE, 44100, 0);
        mpg123_format_none(h);
        const long* rates;
        size_t count;
        mpg123_rates(&rates, &count);
        for (size_t i = 0; i < count; ++i)
            if (native || rates[i] == 44100) mpg123_format(h, rates[i], MPG123_STEREO, MPG123_ENC_SIGNED_16);
        mpg123_replace_reader_handle(
            h,
            [](void* p, void* b, size_t n) {
                auto* m = static_cast<Mp3*>(p);
                n = std::min(n, m->size - m->at);
                std::memcpy(b, m->data + m->at, n);
                m->at += n;
                return ssize_t(n);
            },
            [](void* p, off_t o, int w) {
                auto* m = static_cast<Mp3*>(p);
                off_t t = w == SEEK_SET ? o : w == SEEK_CUR ? off_t(m->at) + o : off_t(m->size) + o;
                if (t < 0 || t > off_t(m->size)) return off_t(-1);
                m->at = size_t(t);
                return t;
            },
            nullptr);
        return mpg123_open_handle(h, this) == MPG123_OK;
    }
    size_t read(int16_t* out, size_t frames) {
        size_t got = 0, n = 0;
        while (got < frames * 4) {
            int r = mpg123_read(h, reinterpret_cast<unsigned char*>(out) + got, frames * 4 - got, &n);
            got += n;
            if (r != MPG123_OK && r != MPG123_NEW_FORMAT) break;
        }
        return got / 4;
    }
    void seek(float s) { mpg123_seek(h, off_t(s * 44100), SEEK_SET); }
    ~Mp3() {
        if (h) {
            mpg123_close(h);
            mpg123_delete(h);
        }
    }
};

struct Voice {
    int id;
    Ref<Sound> sound;
    size_t at;
    float left, right;
    int loops;
    bool over;
    Weak<Object> owner;
    Fn<void()> ended;
};
struct Mixer {
    std::mutex m;
    std::vector<Voice> voices;
    int next = 0;
    SDL_AudioDeviceID device = 0;
    Mp3* music = nullptr;
    MusicOptions mo;
    float volume = 0, target = 0, slope = 0;
    std::vector<float> sum;
    std::vector<int16_t> part;
    void mix(int16_t* out, int frames) {
        std::lock_guard l(m);
        sum.assign(size_t(frames) * 2, 0);
        for (Voice& v : voices) {
            auto& p = v.sound->pcm;
            for (int i = 0; i < frames && !v.over; ++i) {
                if (v.at + 1 >= p.size()) {
                    if (v.loops == 0) {
                        v.over = true;
                        break;
                    }
                    if (v.loops > 0) --v.loops;
                    v.at = 0;
                    if (p.size() < 2) {
                        v.over = true;
                        break;
                    }
                }
                sum[size_t(i) * 2] += p[v.at] * v.left;
                sum[size_t(i) * 2 + 1] += p[v.at + 1] * v.right;
                v.at += 2;
            }
        }
        if (music) {
            part.resize(size_t(frames) * 2);
            size_t got = music->read(part.data(), size_t(frames));
            for (int tries = 0; got < size_t(frames) && mo.loop && tries < 4; ++tries) {
                music->seek(mo.loopFrom);
                got += music->read(part.data() + got * 2, size_t(frames) - got);
            }
            for (size_t i = 0; i < got; ++i) {
                if (volume != target) {
                    volume += slope;
                    if ((slope > 0) == (volume > target)) volume = target;
                }
                sum[i * 2] += part[i * 2] * volume;
                sum[i * 2 + 1] += part[i * 2 + 1] * volume;
            }
            if (got == 0 || (volume == 0 && target == 0)) {
                delete music;
                music = nullptr;
            }
        }
        for (size_t i = 0; i < sum.size(); ++i) out[i] = int16_t(std::clamp(sum[i], -32768.f, 32767.f));
    }
    ~Mixer() { delete music; }
} mixer;
void pan(Voice& v, float volume, float p) {
    v.left = volume * std::min(1.f, 1 - p);
    v.right = volume * std::min(1.f, 1 + p);
}

}  // namespace

Ref<Sound> Sound::fromMp3(const void* data, size_t size) {
    Mp3 f;
    if (!f.open(data, size, true))
        return {};  // at its own rate: only so libmpg123 cuts the encoder's padding
    auto s = make<Sound>();
    int16_t buf[8192];
    long rate = 44100;
    int c, e;
    if (mpg123_getformat(f.h, &rate, &c, &e)) return {};
    SDL_AudioStream* conv =
        rate == 44100 ? nullptr : SDL_NewAudioStream(AUDIO_S16SYS, 2, int(rate), AUDIO_S16SYS, 2, 44100);
    auto take = [&] {
        while (int n = SDL_AudioStreamGet(conv, buf, sizeof buf)) {
            if (n < 0) break;
            s->pcm.insert(s->pcm.end(), buf, buf + n / 2);
        }
    };
    while (size_t n = f.read(buf, 4096)) {
        if (conv) {
            SDL_AudioStreamPut(conv, buf, int(n * 4));
            take();
        } else
            s->pcm.insert(s->pcm.end(), buf, buf + n * 2);
    }
    if (conv) {
        SDL_AudioStreamFlush(conv);
        take();
        SDL_FreeAudioStream(conv);
    }
    return s;
}
int play(const Ref<Sound>& s, const PlayOptions& o, Object* owner, Fn<void()> ended) {
    if (!s) return 0;
    std::lock_guard l(mixer.m);
    Voice v{
        ++mixer.next,    s, std::min(s->pcm.size(), size_t(o.start * 44100) * 2), 0, 0, o.loops, false, owner,
        std::move(ended)};
    pan(v, o.volume, o.pan);
    mixer.voices.push_back(std::move(v));
    return mixer.next;
}
void setVoice(int id, float volume, float p) {
    std::lock_guard l(mixer.m);
    for (auto& v : mixer.voices)
        if (v.id == id) pan(v, volume, p);
}
void stopVoice(int id) {
    std::lock_guard l(mixer.m);
    std::erase_if(mixer.voices, [id](auto& v) { return v.id == id; });
}
void playMusic(std::vector<unsigned char> d, const MusicOptions& o) {
    auto* m = new Mp3;
    m->own = std::move(d);
    if (!m->open(m->own.data(), m->own.size())) {
        delete m;
        return;
    }
    std::lock_guard l(mixer.m);
    delete mixer.music;
    mixer.music = m;
    mixer.mo = o;
    mixer.target = o.volume;
    mixer.volume = o.fadeIn > 0 ? 1e-4f : o.volume;
    mixer.slope = o.fadeIn > 0 ? o.volume / (o.fadeIn * 44100) : 0;
}
void fadeMusic(float v, float s) {
    std::lock_guard l(mixer.m);
    mixer.target = v;
    mixer.slope = (v - mixer.volume) / (std::max(s, 0.01f) * 44100);
}
void mixAudio(int16_t* o, int n) { mixer.mix(o, n); }
void deliverSounds() {
    std::vector<Voice> over;
    {
        std::lock_guard l(mixer.m);
        if (mixer.voices.empty()) return;
        for (auto& v : mixer.voices)
            if (v.over) over.push_back(v);
        std::erase_if(mixer.voices, [](auto& v) { return v.over; });
    }
    for (auto& v : over)
        if (Ref<Object> keep = v.owner.lock(); keep && v.ended) v.ended();
}
bool openAudio() {
    if (SDL_InitSubSystem(SDL_INIT_AUDIO)) return false;
    SDL_AudioSpec want{}, got;
    want.freq = 44100;
    want.format = AUDIO_S16SYS;
    want.channels = 2;
    want.samples = 1024;
    want.callback = [](void*, Uint8* b, int n) { mixer.mix(reinterpret_cast<int16_t*>(b), n / 4); };
    mixer.device = SDL_OpenAudioDevice(nullptr, 0, &want, &got, 0);
    if (mixer.device) SDL_PauseAudioDevice(mixer.device, 0);
    return mixer.device;
}

}  // namespace platform
