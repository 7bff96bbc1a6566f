// The game's sounds and its music, by their MP3 files: paths on the content server, or whole addresses.
//   SoundManager::playSFX("/game/assets/sfx/interface/button_click.mp3", 50);
// main() makes the only instance, or a test of sounds. Without it every call does nothing. All offsets are in
// milliseconds.
#pragma once
#include <deque>
#include <map>
#include "core/ui/Holds.h"

namespace core {

struct SoundItem : Object {
    explicit SoundItem(const std::string& url) : mp3Loader(make<Sound>(url)) {}
    Ref<Sound> mp3Loader;
    int loopOffset = 0;  // where the music goes on after its end
    bool playOnce = false;
    int length() const { return mp3Loader->length(); }
};

class SoundManager : public Object {
public:
    SoundManager();
    ~SoundManager() override;

    // A sound is registered and downloaded once. Those not needed at once are downloaded two at a time.
    static void addSound(const std::string& url, int loopOffset = 0, bool forceLoad = false);
    // {"/game/assets/music/battle/results.mp3": 100, ...}, for sounds that are registered later without one.
    static void addLoopOffsets(const Value& offsets);

    // ---- effects
    static constexpr float VOLUME_SFX = 0.3f;
    // Null if there is no such sound. One that has yet to be loaded is heard a little later.
    static Ref<Voice> playSFX(const std::string& url, int startOffset = 0, int loops = 1,
                              float volume = VOLUME_SFX);
    static bool hasSFX(const std::string& url);  // the one started last still plays
    static void stopSFX(const std::string& url, bool fade = false);
    static void enableSFX(bool on);  // what still plays then goes on at the usual volume
    static bool sfxMuted();

    // ---- music: one track, that loops until something else is asked for
    static constexpr float VOLUME_MUSIC = 0.3f;
    static void playMusic(const std::string& url, int startOffset = 0, bool playOnce = false,
                          bool ignoreIfSame = true);
    static void stopMusic();
    static void fadeOutMusic(float seconds);
    // Something else, or silence, as long as the Hold lasts. The newest interruption is heard; when it ends,
    // what lies below begins anew, or what playMusic has asked for meanwhile.
    //   music_ = SoundManager::interruptMusic("/game/assets/music/training_dojo.mp3");
    [[nodiscard]] static Hold interruptMusic(const std::string& url = "", float fadeTime = 0.5f,
                                             bool playOnce = false);
    // Follows at the end of what was asked for last, without a gap. Only one track waits: the first.
    static void queueUpMusic(const std::string& url);
    // The track is not needed again: if it ends before all of it has come, the rest is not loaded.
    static void forgetMusic(const std::string& url);

    static void enableMusic(bool on);
    static bool musicMuted();
    static void setMusicVolume(float volume);   // until the next enableMusic
    static bool setLoopOffset(int loopOffset);  // of the current track; false if there is none
    static Ref<SoundItem> currentMusic();
    static Ref<Voice> musicChannel();

private:
    Ref<SoundItem> registered(const std::string& url);
    void checkDownloadQueue();

    struct Interruption;
    Ref<SoundItem>& wanted();  // the track of the newest interruption, or else that of playMusic
    void change(const Ref<SoundItem>& to, float fadeTime = 0, int startOffset = 0);
    void begin(const Ref<SoundItem>& item, int startOffset = 0, Ref<Voice> channel = {});
    void plan();
    void onMusicEnd();
    void doneFading(int startOffset = 0);
    void endFade();
    void applyVolume();

    std::map<std::string, Ref<SoundItem>> sounds_;
    std::deque<Ref<SoundItem>> downloadQueue_;
    int downloads_ = 0;  // of the queue
    Value loopOffsets_;

    struct Effect {
        Ref<Voice> voice;
        float volume = VOLUME_SFX;  // as it was started
        double began = 0;
    };
    std::map<std::string, Effect> sfxChannels_;  // the last one of each sound
    bool sfxMuted_ = false;

    std::vector<Interruption*> interruptions_;  // the newest last
    Ref<SoundItem> usualMusic_;                 // what is heard without them
    Ref<SoundItem> currentMusic_, nextMusic_;
    Ref<Voice> musicChannel_, nextChannel_;
    Ref<Tween> fade_;
    Ref<SoundItem> fadeTo_;  // begins when it has ended
    float musicVolume_ = VOLUME_MUSIC, fadeLevel_ = 1;
    bool musicMuted_ = false;
    int resuming_ = 0;  // the timer
};

}  // namespace core
