// A zone's sounds: ambient ones that get louder and pan as the view passes them, and the music of its
// regions.
#pragma once
#include <map>
#include "core/engine/iso.h"

namespace core::engine {

class AudioNode;

class WorldAudioManager : public Object {
public:
    WorldAudioManager();
    ~WorldAudioManager() override;
    static inline bool sfxEnabled = true, musicEnabled = true;  // off: they go on in silence

    // README.md tells what a record holds. One with a known id is another place of that sound.
    void addWorldSound(const Value& record);
    void removeWorldSound(const std::string& id);
    // regionMusic: a path on the content server; "/" is none.
    void update(float seconds, Point listener, const std::string& regionMusic);
    void pause();
    void resume() { paused_ = false; }  // with the next update they are heard again

private:
    std::map<std::string, Ref<AudioNode>> sounds_, regionMusic_;  // by id; by path
    bool paused_ = false;
    double ticks_ = 0;  // thirtieths of a second, in which all of it is counted
};

}  // namespace core::engine
