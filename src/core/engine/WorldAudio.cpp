/*
 * Plays a zone's sounds in steps of a thirtieth of a second. The manager turns frame time into
 * steps and passes the listener's place to a node for each sound id; region music has nodes of its
 * own, which are only faded. A node works out its volume first, from distance for ambient sounds
 * and by fading for music, and then hands over to sound(), which starts, loops and ends the voice.
 * Delays and fades are counted in steps, so they do not depend on the frame rate.
 */
#include "core/engine/WorldAudio.h"
#include <algorithm>
#include "core/data/GameGlobals.h"

namespace core::engine {

// A brook sounds from many places, but is downloaded once.
static Ref<Sound> clipFrom(const std::string& url) {
    // Weak, so the map keeps no clip alive: when the last node that uses one is gone, the next
    // request makes it again.
    static std::map<std::string, Weak<Sound>> all;
    Ref<Sound> clip = all[url].lock();
    if (!clip) all[url] = clip = make<Sound>(url);
    return clip;
}

// One sound with all its places, its clips and at most one voice. However many places are in
// range, it is heard once.
class AudioNode : public Object {
public:
    AudioNode(const Value& record, float loudest) : music_(record["type"].text() == "music") {
        record.read("treat_as_sfx", effect_);
        record.read("loop_start_pos", loopStart_);
        record.read("loop_end_pos", loopEnd_);
        record["delayRange"].read("min", delayFrom_);
        record["delayRange"].read("max", delayTo_);
        // Has to come after both delays are read, as loudest_ below has to come after addPlace(),
        // which fills places_[0].
        pickDelay();
        addPlace(record);
        loudest_ = loudest * places_[0].volume;
        std::vector<std::string> paths;
        // A path that cannot be read as a list is taken as a single text.
        if (!record.read("path", paths)) paths.push_back(record["path"].toText());
        for (const std::string& path : paths)
            if (GameGlobals::namesFile(path)) clips_.push_back(clipFrom(GameGlobals::cdnURL + path));
    }
    // Positions and radii come in cells and are kept in units of the land. The outer radius is at
    // least one unit beyond the inner one, because approach() divides by their difference.
    void addPlace(const Value& record) {
        Place place;
        place.area = CellArea(record);
        place.at = Point{float(record["x"].toDouble()), float(record["y"].toDouble())};
        place.at = {place.at.x * cellSize, place.at.y * cellSize};
        record.read("innerRadius", place.inner);
        record.read("outerRadius", place.outer);
        record.read("volume", place.volume);
        place.inner *= cellSize;
        place.outer = std::max(place.outer * cellSize, place.inner + 1);
        places_.push_back(place);
    }

    void step(Point listener) {
        for (const auto& clip : clips_) clip->load();  // also of what is still too far away to be heard
        if (!music_) return approach(listener);
        const Cell cell = cellAt(listener);
        fade(std::any_of(places_.begin(), places_.end(),
                         [cell](const Place& place) { return place.area.has(cell); }));
    }
    // The steps are shares of loudest_, so every track takes equally long: 200 steps, nearly 7
    // seconds, to rise and 100 to fall. At a loudest of 0.4 that is 0.002 up and 0.004 down.
    void fade(bool wanted) {
        if (!enabled()) volume_ = 0;  // switched on again, it fades in
        volume_ = std::clamp(volume_ + (wanted ? 0.005f : -0.01f) * loudest_, 0.f, loudest_);
        sound(volume_ > 0);
    }
    bool silent() const { return volume_ <= 0; }
    void kill() {
        if (voice_) voice_->stop();
        voice_ = nullptr;
        volume_ = 0;
    }

private:
    bool enabled() const {
        // Music marked treat_as_sfx obeys the switch for effects.
        return music_ && !effect_ ? WorldAudioManager::musicEnabled : WorldAudioManager::sfxEnabled;
    }
    struct Place {
        Point at;
        float inner = 1, outer = 10, volume = 1;
        CellArea area;  // of music
    };
    // The loudest place sets the volume, while the pan is the average of all places in range. With
    // radii of 1 and 10 cells and a volume of 1, a listener 5.5 cells away hears 0.5.
    void approach(Point listener) {
        float pans = 0;
        int near = 0;
        volume_ = 0;
        for (const Place& place : places_) {
            const float dx = listener.x - place.at.x, dy = listener.y - place.at.y,
                        distance = std::hypot(dx, dy);
            if (distance > place.outer) continue;
            volume_ =
                std::max(volume_, (place.outer - distance) / (place.outer - place.inner) * place.volume);
            // How far it lies to the side on the screen. A unit along an axis of the land is a pixel across
            // and half a pixel down there, so sqrt(1.25) long: the factor makes units of it again.
            pans += (dy - dx) * 0.8944272f / place.outer;
            ++near;
        }
        const float pan = near ? std::clamp(pans / float(near), -1.f, 1.f) : pan_;
        // A sounding voice moves only 3.5 % of the way to its new side at each step, so it does
        // not jump when a place comes into range; a voice yet to start takes the side at once.
        pan_ = voice_ ? pan_ + (pan - pan_) * 0.035f : pan;
        sound(near);
    }
    // Needs volume_ and pan_ to be set for this step. The delay runs only while the sound is in
    // range.
    void sound(bool inRange) {
        if (voice_ && !voice_->playing()) {  // it has come to its end
            voice_ = nullptr;
            pickDelay();
        }
        if (!inRange) {
            if (voice_) kill();
            return;
        }
        // The jump back keeps the clip and waits for no delay.
        if (voice_ && loopEnd_ >= 0 && voice_->position() >= loopEnd_) {
            voice_->stop();
            start(loopStart_);
        } else if (!voice_ && --delay_ < 0) {
            // Adds at least 1 and less than the count: of three clips, after number 1 come 2 or 0.
            if (clips_.size() > 1)  // never the same one twice in a row
                clip_ = (clip_ + size_t(dice().whole(1, int(clips_.size()) - 1))) % clips_.size();
            start(0);
        }
        // After a failed clip there is no voice and the delay is still below zero, so the next
        // step tries again.
        if (!voice_) return;
        voice_->volume = enabled() ? volume_ : 0;
        voice_->pan = pan_;
    }
    void start(int from) {
        voice_ = nullptr;
        if (clips_.empty() || clips_[clip_]->state() == Sound::Failed) return;
        voice_ = play(this, clips_[clip_], {.start = from, .volume = 0});
        // Only a single clip with neither a delay nor a loop end may repeat by itself; otherwise
        // sound() has to see the end or the position.
        voice_->endless = clips_.size() == 1 && delayTo_ <= 0 && loopEnd_ < 0;  // without a seam
    }
    // In steps: 2 to 4 seconds give 60 to 120. If the upper limit is missing or below the lower
    // one, the lower one holds.
    void pickDelay() { delay_ = int(dice().real(delayFrom_, std::max(delayFrom_, delayTo_)) * 30); }

    const bool music_;
    bool effect_ = false;
    int loopStart_ = 0, loopEnd_ = -1;   // ms
    float delayFrom_ = 0, delayTo_ = 0;  // seconds between one play and the next
    int delay_ = 0;
    std::vector<Place> places_;
    std::vector<Ref<Sound>> clips_;
    size_t clip_ = 0;
    Ref<Voice> voice_;
    float volume_ = 0, pan_ = 0, loudest_ = 1;
};

WorldAudioManager::WorldAudioManager() = default;
WorldAudioManager::~WorldAudioManager() = default;

// A record without an id or of another type is ignored. For a known id only the place is used;
// clips, loop and delays stay those of the first record.
void WorldAudioManager::addWorldSound(const Value& record) {
    const std::string id = record["id"].toText(), type = record["type"].toText();
    if (id.empty() || (type != "ambient" && type != "music")) return;
    Ref<AudioNode>& node = sounds_[id];
    if (node)
        node->addPlace(record);
    else
        node = make<AudioNode>(record, 1.f);
}
void WorldAudioManager::removeWorldSound(const std::string& id) { sounds_.erase(id); }

void WorldAudioManager::update(float seconds, Point listener, const std::string& regionMusic) {
    if (paused_) return;
    // Leaves out both the empty path and "/". A track that is still fading out is found again
    // below and rises from where it is.
    const bool music = regionMusic.size() > 1;
    if (music && !regionMusic_.count(regionMusic))
        regionMusic_[regionMusic] =
            make<AudioNode>(Value().set("type", "music").set("path", regionMusic), 0.4f);
    // A long pause between frames counts as one second at most, so it is not followed by a burst
    // of steps. The limit just below 1 allows for rounding: at 60 frames a second two halves make
    // a step.
    ticks_ += std::min(seconds, 1.f) * 30.;
    for (; ticks_ > 0.999; --ticks_) {
        for (auto& sound : sounds_) sound.second->step(listener);
        for (auto track = regionMusic_.begin(); track != regionMusic_.end();) {
            track->second->fade(track->first == regionMusic);
            // A new track has already risen above zero in the line before, so only those that have
            // faded out are erased. Old and new overlap until then.
            track = track->second->silent() ? regionMusic_.erase(track) : std::next(track);
        }
    }
}
void WorldAudioManager::pause() {
    paused_ = true;
    // kill() draws no new delay, so a sound that was playing starts anew with its first step in
    // range. Region tracks are dropped and made again by update().
    for (auto& sound : sounds_) sound.second->kill();
    regionMusic_.clear();
}

}  // namespace core::engine
