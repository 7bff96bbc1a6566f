#include <SDL.h>
#include <condition_variable>
#include <thread>
#include "platform/sound/mixer.h"
#include "platform/sound/sound.h"

namespace platform {

namespace {
// For a thread of its own: a device takes its time to open, and it may go and come again.
struct Work {
    std::mutex mutex;
    std::condition_variable over;
    bool quit = false, closed = false;

    bool rest(int milliseconds) {  // false: it is time to go
        std::unique_lock lock(mutex);
        return !over.wait_for(lock, std::chrono::milliseconds(milliseconds), [this] { return quit; });
    }
    static SDL_AudioDeviceID open() {
        if (SDL_InitSubSystem(SDL_INIT_AUDIO) || SDL_GetNumAudioDevices(0) == 0) return 0;
        SDL_AudioSpec want{}, got;
        want.freq = soundRate;
        want.format = AUDIO_S16SYS;
        want.channels = 2;
        want.samples = 1024;
        want.callback = [](void*, Uint8* to, int bytes) {
            std::lock_guard lock(mixer().lock);
            mixer().unasked = 0;
            mixer().mix(reinterpret_cast<int16_t*>(to), bytes / 4);
        };
        return SDL_OpenAudioDevice(nullptr, 0, &want, &got, 0);
    }
    void run() {
        bool told = false;
        do {
            if (const SDL_AudioDeviceID device = open()) {
                SDL_PauseAudioDevice(device, 0);
                while (rest(500) && SDL_GetAudioDeviceStatus(device) == SDL_AUDIO_PLAYING) continue;
                SDL_CloseAudioDevice(device);
            } else if (!std::exchange(told, true)) {
                std::lock_guard lock(mixer().lock);
                mixer().news = std::string("There are no speakers. ") + SDL_GetError();
            }
            if (SDL_WasInit(SDL_INIT_AUDIO)) SDL_QuitSubSystem(SDL_INIT_AUDIO);
        } while (rest(3000));
        SDL_TLSCleanup();  // it does so by itself only for threads of its own
        std::lock_guard lock(mutex);
        closed = true;
        over.notify_all();
    }
};

}  // namespace

struct Speakers::Device {
    const std::shared_ptr<Work> work = std::make_shared<Work>();  // the thread's, too

    Device() {
        std::thread([work = work] { work->run(); }).detach();
    }
    ~Device() {
        std::unique_lock lock(work->mutex);
        work->quit = true;
        work->over.notify_all();
        // The system's sound may hang, for half a minute and more. The program does not wait for that.
        work->over.wait_for(lock, std::chrono::seconds(1), [this] { return work->closed; });
    }
};

Speakers::Speakers() : device_(std::make_unique<Device>()) {}
Speakers::~Speakers() = default;

}  // namespace platform
