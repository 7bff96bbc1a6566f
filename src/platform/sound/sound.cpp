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
    auto s = make<Sound>("");
    s->state_ = Loading;
    s->decode(std::move(bytes));
    return s;
}

void Sound::load() {
    if (state_ != Ready) return;
    state_ = Loading;
    request_ = httpGet(this, url, [this](HttpReply& r) {
        request_ = 0;
        if (r.ok()) return decode(std::move(r.body));
        fail(r.error.empty() ? "status " + std::to_string(r.status) : r.error, r.refused());
    });
}
void Sound::decode(std::string bytes) {
    size_ = bytes.size();
    if (data_ && data_->bytes.size() == size_) {  // somebody may be hearing it already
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
            Result r;
            r.clip = Clip::make(data, r.why);
            return r;
        },
        [this](Result r) {
            if (!r.clip) return fail(r.why, true);
            clip_ = r.clip;
            failures_ = 0;
            state_ = Completed;
            loaded.emit();
        });
}
// Whoever plays it after a while asks for it again.
void Sound::fail(const std::string& why, bool refused) {
    state_ = Failed;
    if (!url.empty())
        after(this, pauseBeforeNextTry(++failures_, refused), [this] {
            state_ = Ready;
            early_ = true;
            data_ = nullptr;
            clip_ = nullptr;
        });
    logLine("This sound cannot be played: " + url + (url.empty() ? "" : ": ") + why);
    loaded.emit();
}
// The beginning of a long one is enough to begin with.
void Sound::readEarly() {
    constexpr size_t enough = 32768;
    if (!request_ || !early_) return;
    if (!data_) {
        const HttpProgress p = httpProgress(request_);
        if (p.got < enough || p.total == 0 || p.total > HttpRequest{}.limit) return;
        data_ = std::make_shared<Mp3Data>();
        data_->bytes.resize(p.total);
    }
    const size_t from = data_->arrived;
    data_->arrived += httpRead(request_, from, data_->bytes.data() + from, data_->bytes.size() - from);
    if (std::string why; !clip_) early_ = bool(clip_ = Clip::make(data_, why));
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
    auto v = make<Voice>(owner, sound);
    v->volume = how.volume;
    v->pan = how.pan;
    v->endless = how.endless;
    v->loopFrom = v->position_ = how.start;
    v->latest_ = gameTime() + how.patience / 1000.;
    auto c = std::make_unique<Channel>();
    v->channel_ = c.get();
    c->at = samples(std::max(0, how.start));
    c->rounds = how.loops;
    if (how.after) c->after = how.after->channel_;
    v->prepare();
    v->handOver(0);
    std::lock_guard l(mixer().lock);
    mixer().channels.push_back(std::move(c));
    voices.push_back(v);
    return v;
}
// Gives the channel what it plays as soon as that is there.
void Voice::prepare() {
    if (sound_->state() == Sound::Loading) sound_->readEarly();
    const auto& clip = sound_->clip_;
    const bool lost = sound_->state() == Sound::Failed || sound_->state() == Sound::Ready;
    if (lost && endless && !prepared_) return sound_->load();
    const bool begins = !prepared_ && clip, never = lost || (!clip && gameTime() > latest_);
    if (!begins && !never) return;
    std::string why;
    auto mp3 = begins && clip->mp3 ? Mp3::open(clip->mp3, why) : nullptr;

    std::lock_guard l(mixer().lock);
    channel_->over = channel_->over || never;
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
    ended.removeAll();  // also if it has just ended, and others hear of it before
    if (!channel_) return;
    const Ref<Voice> self(this);
    std::erase(voices, self);
    std::lock_guard l(mixer().lock);
    std::exchange(channel_, nullptr)->stop();
}

void deliverSounds() {
    static int64_t last = 0;
    const int64_t now = std::llround(gameTime() * soundRate);
    if (now < last) last = 0;  // the clock has been started anew
    const int passed = int(std::min<int64_t>(now - std::exchange(last, now), 10 * soundRate));

    for (auto& v : voices) v->prepare();
    std::vector<Ref<Voice>> over;
    std::string news;
    {
        Mixer& m = mixer();
        std::lock_guard l(m.lock);
        for (auto& v : voices) v->handOver(passed);
        m.unasked += passed;
        if (m.unasked > soundRate / 2) {
            const size_t heard = record ? record->size() : 0;
            if (record) record->resize(heard + size_t(passed) * 2);
            m.mix(record ? record->data() + heard : nullptr, passed);
        }
        for (auto& v : voices) {
            v->position_ = int(v->channel_->at * 1000 / soundRate);
            if (!v->channel_->over) continue;
            v->channel_ = nullptr;
            over.push_back(v);
        }
        m.sweep();
        news.swap(m.news);
    }
    std::erase_if(voices, [&](auto& v) { return !v->channel_; });
    if (!news.empty()) logLine(news);
    for (auto& v : over) v->ended.emit();
}

}  // namespace platform
