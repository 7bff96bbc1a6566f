/*
 * Keeps a register of sounds by address, loads them in the background, and plays effects and one
 * line of music. The static methods work through the one manager and do nothing without it. For
 * music, wanted() names the track that should be heard, change() decides how to get there, begin()
 * swaps the voices, and plan() settles whether the track loops or hands over to a queued one.
 * Whatever alters the track, the queue, the fade or the loop point must lead to plan().
 */
#include "core/sound/SoundManager.h"
#include <algorithm>
#include "core/data/GameGlobals.h"

namespace core {

static SoundManager* manager = nullptr;

SoundManager::SoundManager() { manager = this; }
SoundManager::~SoundManager() { manager = nullptr; }

// ---- the register ------------------------------------------------------------------------------

// The part of an address that is the same on every host.
static std::string pathOf(const std::string& url) {
    const size_t scheme = url.find("://"), start = url.find('/', scheme == url.npos ? 0 : scheme + 3);
    return start == url.npos ? "" : url.substr(start, url.find_first_of("?#", start) - start);
}

Ref<SoundItem> SoundManager::registered(const std::string& path) {
    const std::string url = GameGlobals::addressOf(path);
    // Callers must be ready for null: anything without ".mp3" in its address gets no entry.
    if (url.find(".mp3") == url.npos) return nullptr;
    Ref<SoundItem>& item = sounds_[url];
    if (!item) {
        item = make<SoundItem>(url);
        // Read once, when the item is made.
        item->loopOffset = loopOffsets_.at(pathOf(url)).toInt();
    }
    return item;
}
void SoundManager::addSound(const std::string& path, int loopOffset, bool forceLoad) {
    const Ref<SoundItem> item = manager ? manager->registered(path) : nullptr;
    if (!item) return;
    // 0 leaves the offset from the table in place.
    if (loopOffset) item->loopOffset = loopOffset;
    if (forceLoad)
        item->mp3Loader->load();
    else
        manager->downloadQueue_.push_back(item);
    manager->checkDownloadQueue();
}
void SoundManager::checkDownloadQueue() {
    // At most two downloads from the queue run at once; sounds loaded directly are not counted.
    while (downloads_ < 2 && !downloadQueue_.empty()) {
        const Ref<Sound> sound = downloadQueue_.front()->mp3Loader;
        downloadQueue_.pop_front();
        if (sound->state() != Sound::Unloaded) continue;  // somebody wanted to hear it at once
        ++downloads_;
        // Connected before load(), so that the signal cannot be missed.
        sound->loaded.once(this, [this] {
            --downloads_;
            checkDownloadQueue();
        });
        sound->load();
    }
    // A queued track may have left the Unloaded state by now, and plan() can then line it up.
    plan();
}
// Must come before a sound is first registered, since registered() does not look again for an item
// it already has.
void SoundManager::addLoopOffsets(const Value& offsets) {
    if (!manager) return;
    for (auto& offset : offsets.members()) manager->loopOffsets_.set(offset.name, offset.value);
}

// ---- effects -----------------------------------------------------------------------------------

Ref<Voice> SoundManager::playSFX(const std::string& url, int startOffset, int loops, float volume) {
    const Ref<SoundItem> item = manager ? manager->registered(url) : nullptr;
    if (!item || item->mp3Loader->state() == Sound::Failed) return nullptr;
    // Six creatures that are ready at the same moment are heard as one: in step, they would be six times as loud.
    Effect& last = manager->sfxChannels_[item->mp3Loader->url];
    // At volume 0.5 a second call in the same moment with 0.3 shares the voice, while one with 0.8
    // starts its own.
    if (last.voice && last.voice->playing() && last.began == gameTime() && last.volume >= volume)
        return last.voice;
    // An effect that comes a second late belongs to nothing on the screen any more.
    const auto voice = play(
        manager, item->mp3Loader,
        {.start = startOffset, .loops = loops, .volume = manager->sfxMuted_ ? 0 : volume, .patience = 1000});
    // Keeps the volume asked for, not the 0 of muting, so the comparison above works while muted
    // too. An older voice of this sound is no longer reached by stopSFX().
    last = {voice, volume, gameTime()};
    return voice;
}
bool SoundManager::hasSFX(const std::string& url) {
    if (!manager) return false;
    // find() adds no entry, which matters because the voice of an entry is used here and in
    // enableSFX() without a test.
    const auto effect = manager->sfxChannels_.find(GameGlobals::addressOf(url));
    return effect != manager->sfxChannels_.end() && effect->second.voice->playing();
}
void SoundManager::stopSFX(const std::string& url, bool fade) {
    if (!hasSFX(url)) return;
    Voice* voice = manager->sfxChannels_[GameGlobals::addressOf(url)].voice.get();
    if (fade)
        tween(voice, 0.5, {{&voice->volume, 0}}, {.ease = Ease::Linear})->then(voice, [voice] {
            voice->stop();
        });
    else
        voice->stop();
}
void SoundManager::enableSFX(bool on) {
    if (!manager) return;
    manager->sfxMuted_ = !on;
    // Muting stops nothing: effects run on unheard, and those still running are heard again at
    // VOLUME_SFX.
    for (auto& [url, effect] : manager->sfxChannels_) effect.voice->volume = on ? VOLUME_SFX : 0;
}
bool SoundManager::sfxMuted() { return manager && manager->sfxMuted_; }

// ---- music -------------------------------------------------------------------------------------

struct SoundManager::Interruption : Object {
    // Null stands for silence while the interruption lasts.
    Ref<SoundItem> music;
    explicit Interruption(Ref<SoundItem> track) : music(std::move(track)) {
        manager->interruptions_.push_back(this);
    }
    ~Interruption() override {
        // The holder may outlive the manager.
        if (!manager) return;
        // Must be read before the erase. When an interruption that lies below another one ends,
        // nothing changes for the ear.
        const bool heard = !manager->interruptions_.empty() && manager->interruptions_.back() == this;
        std::erase(manager->interruptions_, this);
        // After this call, since the next screen may want other music at once.
        if (heard) manager->resuming_ = after(manager, 0, [] { manager->change(manager->wanted()); });
    }
};
// Returns a reference because queueUpMusic() also writes through it.
Ref<SoundItem>& SoundManager::wanted() {
    return interruptions_.empty() ? usualMusic_ : interruptions_.back()->music;
}

void SoundManager::playMusic(const std::string& url, int startOffset, bool playOnce, bool ignoreIfSame) {
    if (!manager || url.empty()) return;
    const Ref<SoundItem> item = manager->registered(url);
    if (item) item->playOnce = playOnce;
    // Noted even during an interruption, so that this is the track to come back to.
    manager->usualMusic_ = item;
    // Behind an interruption it is not even loaded: on a slow line that would delay what is heard.
    if (!manager->interruptions_.empty()) return;
    // With currentMusic_ cleared, change() does not take the same track for one already playing,
    // and it starts again.
    if (!ignoreIfSame) manager->begin(nullptr);
    manager->change(item, 0, startOffset);
}
void SoundManager::stopMusic() { fadeOutMusic(0); }
void SoundManager::fadeOutMusic(float seconds) {
    if (!manager) return;
    manager->usualMusic_ = nullptr;
    if (manager->interruptions_.empty()) manager->change(nullptr, seconds);
}
// The interruption lasts as long as the returned Hold; a caller who lets go of it at once gets the
// former music back.
Hold SoundManager::interruptMusic(const std::string& url, float fadeTime, bool playOnce) {
    if (!manager) return nullptr;
    const Ref<SoundItem> item = manager->registered(url);
    if (item) {
        item->playOnce = playOnce;
        item->mp3Loader->load();  // during the fade
    }
    Hold hold = make<Interruption>(item);
    manager->change(item, fadeTime);
    return hold;
}
void SoundManager::queueUpMusic(const std::string& url) {
    const Ref<SoundItem> item = manager ? manager->registered(url) : nullptr;
    // One place in the queue: while a track waits there, further ones are ignored.
    if (!item || manager->nextMusic_) return;
    item->mp3Loader->load();
    // It also becomes the wanted track, so a later return from an interruption leads to it and not
    // to its predecessor.
    manager->nextMusic_ = manager->wanted() = item;
    manager->plan();
}
void SoundManager::forgetMusic(const std::string& url) {
    // A track that is playing or wanted lives on through its other references; the next request by
    // address makes a new item.
    if (manager) manager->sounds_.erase(GameGlobals::addressOf(url));
}

// To another track, or to silence.
void SoundManager::change(const Ref<SoundItem>& to, float fadeTime, int startOffset) {
    // A newer decision replaces the return that an ended interruption has scheduled.
    cancel(resuming_);
    nextMusic_ = nullptr;
    if (fade_ && to == fadeTo_) return;
    // Asked for A while A fades towards B, this gives up the fade and brings A back to full
    // volume.
    if (to && to == currentMusic_) return endFade();
    fadeTo_ = to;
    if (fadeTime <= 0 || !musicChannel_) return doneFading(startOffset);
    const auto fade = [this](float level) {
        fadeLevel_ = level;
        applyVolume();
    };
    // Starts from the present level, so a fade that has got down to 0.4 and is given a new target
    // does not jump back to 1.
    fade_ = tween(this, fadeTime, fadeLevel_, 0, fade, {.ease = Ease::Linear});
    fade_->then(this, [this] { doneFading(); });
    // Since nextMusic_ is empty now, this also stops a voice that was lined up to follow.
    plan();
}
void SoundManager::doneFading(int startOffset) {
    // Copied because endFade() clears fadeTo_. The old voice is stopped before endFade() sets the
    // level back to 1, else it would be heard loud for a moment.
    const Ref<SoundItem> to = fadeTo_;
    begin(nullptr);
    endFade();
    begin(to, startOffset);
}
void SoundManager::endFade() {
    // fade_ is emptied before stop(), so code reached from there finds no fade; the local
    // reference keeps the tween alive meanwhile.
    const Ref<Tween> fade = std::exchange(fade_, nullptr);
    if (fade) fade->stop();
    fadeTo_ = nullptr;
    fadeLevel_ = 1;
    applyVolume();
    plan();
}
// Replaces whatever plays. A voice passed as channel is already lined up or running and is taken
// over; it must have been removed from nextChannel_ before, or the loop below would stop it.
void SoundManager::begin(const Ref<SoundItem>& item, int startOffset, Ref<Voice> channel) {
    currentMusic_ = nullptr;
    for (Ref<Voice>* old : {&musicChannel_, &nextChannel_}) {
        if (*old) (*old)->stop();
        *old = nullptr;
    }
    if (!item) return;
    if (!channel)
        channel = play(this, item->mp3Loader,
                       {.start = startOffset, .volume = musicVolume_, .endless = !item->playOnce});
    // Connected when a voice becomes the current one, so a voice still waiting in nextChannel_
    // does not report here.
    channel->ended.add(this, [this] { onMusicEnd(); });
    musicChannel_ = channel;
    currentMusic_ = item;
    plan();
}
// Settles what comes at the end of the track, long before: there must be no gap.
void SoundManager::plan() {
    // begin() sets and clears musicChannel_ and currentMusic_ together, so this one test covers
    // both.
    if (!musicChannel_) return;
    // While it fades, a queued track waits for the fade's end.
    const bool loops = !currentMusic_->playOnce && (!nextMusic_ || fade_);
    musicChannel_->endless = loops;
    musicChannel_->loopFrom = currentMusic_->loopOffset;
    const Ref<Sound> next = loops || !nextMusic_ ? nullptr : nextMusic_->mp3Loader;
    const bool follows = next && next->state() != Sound::Unloaded;  // else it waits for its download
    // Started once and tied to the end of the current voice, however often plan() runs.
    if (follows && !nextChannel_)
        nextChannel_ = play(this, next, {.volume = musicVolume_, .after = musicChannel_});
    // The queue was emptied or a fade has begun, so the current track must not run into the next
    // one.
    if (!follows && nextChannel_) {
        nextChannel_->stop();
        nextChannel_ = nullptr;
    }
}
void SoundManager::onMusicEnd() {
    // The track ran out before its fade did: go to the fade's target now.
    if (fade_) return doneFading();
    const Ref<SoundItem> ended = currentMusic_, next = std::exchange(nextMusic_, nullptr);
    // Taken out of nextChannel_ so that begin() does not stop the voice that is just taking over.
    const Ref<Voice> playing = std::exchange(nextChannel_, nullptr);
    // A looping track should not end by itself; if its sound has failed, it is begun again unless
    // another one is queued.
    const bool brokenOff = ended->mp3Loader->state() == Sound::Failed && !ended->playOnce;
    // Without a next track this passes null, which means silence. Without a voice lined up,
    // begin() opens one.
    begin(!next && brokenOff ? ended : next, 0, playing);
}
void SoundManager::applyVolume() {
    // The fade applies to the current voice alone; the one lined up behind it keeps the plain
    // music volume.
    if (musicChannel_) musicChannel_->volume = musicVolume_ * fadeLevel_;
    if (nextChannel_) nextChannel_->volume = musicVolume_;
}

void SoundManager::enableMusic(bool on) {
    if (!manager) return;
    manager->musicMuted_ = !on;
    // The music runs on at volume 0 and is heard again from wherever it has got to.
    setMusicVolume(on ? VOLUME_MUSIC : 0);
}
bool SoundManager::musicMuted() { return manager && manager->musicMuted_; }
void SoundManager::setMusicVolume(float volume) {
    if (!manager) return;
    manager->musicVolume_ = volume;
    manager->applyVolume();
}
bool SoundManager::setLoopOffset(int loopOffset) {
    if (!manager || !manager->currentMusic_) return false;
    // Kept within the track: with a length of 60000, an offset of 70000 becomes 60000. plan() then
    // hands it to the running voice.
    manager->currentMusic_->loopOffset = std::clamp(loopOffset, 0, manager->currentMusic_->length());
    manager->plan();
    return true;
}
Ref<SoundItem> SoundManager::currentMusic() { return manager ? manager->currentMusic_ : nullptr; }
Ref<Voice> SoundManager::musicChannel() { return manager ? manager->musicChannel_ : nullptr; }

}  // namespace core
