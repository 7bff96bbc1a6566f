#include "platform/sound/sound.h"
#include <algorithm>
#include <cmath>
#include "platform/base/clock.h"
#include "platform/base/jobs.h"
#include "platform/base/log.h"
#include "platform/motion/timer.h"
#include "platform/net/http.h"
#include "platform/sound/mixer.h"

namespace platform {

// ---- where they come from ----------------------------------------------------------------------

Sound::Sound(std::string address) : url(std::move(address)) {}
Ref<Sound> Sound::fromMp3(std::string bytes) {
    auto sound = make<Sound>("");
    sound->state_ = Loading;
    sound->decode(std::move(bytes));
    return sound;
}

void Sound::load() {
    if (state_ != Unloaded) return;
    state_ = Loading;
    // Not packed: it would hardly be smaller, and readEarly() could not know its length.
    const HttpRequest ask{.url = url, .headers = {{"Accept-Encoding", "identity"}}, .keep = true};
    request_ = http(this, ask, [this](HttpReply& reply) {
        request_ = 0;
        if (reply.ok()) return decode(std::move(reply.body));
        fail(reply.error, reply.refused());
    });
}
void Sound::decode(std::string bytes) {
    size_ = bytes.size();
    if (data_ && data_->bytes.size() == size_) {  // its beginning may be playing already
        const size_t from = data_->arrived;
        bytes.copy(data_->bytes.data() + from, size_ - from, from);
    } else {
        if (data_) data_->arrived = data_->bytes.size();
        data_ = std::make_shared<Mp3Data>();
        data_->bytes = std::move(bytes);
    }
    data_->arrived = size_;
    struct Result {
        std::shared_ptr<const Clip> clip;
        std::string why;
    };
    inBackground(
        this,
        [data = std::exchange(data_, nullptr)] {
            Result result;
            result.clip = Clip::make(data, result.why);
            return result;
        },
        [this](Result result) {
            if (!result.clip) {
                forgetKept(url);
                return fail(result.why, true);
            }
            clip_ = result.clip;
            failures_ = 0;
            state_ = Completed;
            loaded.emit();
        });
}
// After a pause it may be loaded again.
void Sound::fail(const std::string& why, bool refused) {
    state_ = Failed;
    if (!url.empty())
        after(this, pauseBeforeNextTry(++failures_, refused), [this] {
            state_ = Unloaded;
            early_ = true;
            data_ = nullptr;
            clip_ = nullptr;
        });
    logLine("This sound cannot be played: " + url + (url.empty() ? "" : ": ") + why);
    loaded.emit();
}
// Makes a clip of what has arrived so far, so that a long sound can begin before it is there as a whole.
void Sound::readEarly() {
    constexpr size_t enough = 32768;
    if (!request_ || !early_) return;
    if (!data_) {
        const HttpProgress progress = httpProgress(request_);
        if (progress.got < enough || progress.total == 0 || progress.total > HttpRequest{}.limit) return;
        data_ = std::make_shared<Mp3Data>();
        data_->bytes.resize(progress.total);
    }
    const size_t from = data_->arrived;
    data_->arrived += httpRead(request_, from, data_->bytes.data() + from, data_->bytes.size() - from);
    if (clip_) return;
    std::string why;
    clip_ = Clip::make(data_, why);
    early_ = bool(clip_);
}
size_t Sound::bytesLoaded() const { return request_ ? httpProgress(request_).got : size_; }
size_t Sound::bytesTotal() const { return request_ ? httpProgress(request_).total : size_; }
int Sound::length() const { return clip_ ? int(clip_->length * 1000 / soundRate) : 0; }

// ---- what plays --------------------------------------------------------------------------------

static std::vector<Ref<Voice>> voices;
static std::vector<int16_t>* record = nullptr;
void recordSounds(std::vector<int16_t>* to) { record = to; }

Ref<Voice> play(Object* owner, const Ref<Sound>& sound, const PlayOptions& how) {
    sound->load();
    auto voice = make<Voice>(owner, sound);
    voice->volume = how.volume;
    voice->pan = how.pan;
    voice->endless = how.endless;
    voice->loopFrom = voice->position_ = how.start;
    voice->latest_ = gameTime() + how.patience / 1000.;
    auto channel = std::make_unique<Channel>();
    voice->channel_ = channel.get();
    channel->at = samples(std::max(0, how.start));
    channel->rounds = how.loops;
    if (how.after) channel->after = how.after->channel_;
    voice->prepare();
    voice->handOver(0);
    std::lock_guard lock(mixer().lock);
    mixer().channels.push_back(std::move(channel));
    voices.push_back(voice);
    return voice;
}
// Gives the channel its clip as soon as that has arrived.
void Voice::prepare() {
    if (sound_->state() == Sound::Loading) sound_->readEarly();
    const auto& clip = sound_->clip_;
    const bool lost = sound_->state() == Sound::Failed || sound_->state() == Sound::Unloaded;
    if (lost && endless && !prepared_) return sound_->load();
    const bool begins = !prepared_ && clip;
    const bool never = lost || (!clip && gameTime() > latest_);
    if (!begins && !never) return;
    std::string why;
    auto mp3 = begins && clip->mp3 ? Mp3::open(clip->mp3, why) : nullptr;

    std::lock_guard lock(mixer().lock);
    if (never) channel_->stop();  // it may be playing what has come so far
    if (!begins) return;
    prepared_ = true;
    channel_->clip = clip;
    channel_->mp3 = std::move(mp3);
}
void Voice::handOver(int time) {
    const float loud = std::max(0.f, volume), side = std::clamp(pan, -1.f, 1.f);
    channel_->volume(loud * std::min(1.f, 1 - side), loud * std::min(1.f, 1 + side), time);
    channel_->endless = endless;
    channel_->loopFrom = samples(std::max(0, loopFrom));
}
void Voice::stop() {
    ended.removeAll();  // also when it has just ended, and is stopped by another one's listener
    if (!channel_) return;
    const Ref<Voice> self(this);
    std::erase(voices, self);
    std::lock_guard lock(mixer().lock);
    std::exchange(channel_, nullptr)->stop();
}

void deliverSounds() {
    static int64_t last = 0;
    const int64_t now = std::llround(gameTime() * soundRate);
    if (now < last) last = 0;  // the clock has been started anew
    const int passed = int(std::min<int64_t>(now - last, 10 * soundRate));
    last = now;

    for (auto& voice : voices) voice->prepare();
    std::vector<Ref<Voice>> over;
    std::string news;
    {
        Mixer& all = mixer();
        std::lock_guard lock(all.lock);
        for (auto& voice : voices) voice->handOver(passed);
        all.unasked += passed;
        if (all.unasked > soundRate / 2) {
            const size_t heard = record ? record->size() : 0;
            if (record) record->resize(heard + size_t(passed) * 2);
            all.mix(record ? record->data() + heard : nullptr, passed);
        }
        for (auto& voice : voices) {
            voice->position_ = int(voice->channel_->at * 1000 / soundRate);
            if (!voice->channel_->over) continue;
            voice->channel_ = nullptr;
            over.push_back(voice);
        }
        all.sweep();
        news.swap(all.news);
    }
    std::erase_if(voices, [&](auto& voice) { return !voice->channel_; });
    if (!news.empty()) logLine(news);
    for (auto& voice : over) voice->ended.emit();
}

}  // namespace platform
