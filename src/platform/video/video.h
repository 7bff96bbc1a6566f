// Shows the films of a server, each in step with its sound.
//
//     auto player = add(make<VideoPlayer>("https://.../films.json"));
//     player->ready.add(this, [player = player.get()] { player->load("intro"); });
//
// That file tells which ones there are, and which files beside it they are made of:
//     {"intro": {"pictures": "intro.ivf", "sound": "intro.mp3"}}
#pragma once
#include <deque>
#include "platform/data/value.h"
#include "platform/draw/display.h"
#include "platform/sound/sound.h"
#include "platform/video/film.h"

namespace platform {

class VideoPlayer : public Container {
public:
    explicit VideoPlayer(std::string films);
    float w = 640, h = 360;  // the film is as large as fits, with black around it
    float volume = 1;

    Signal<> ready;  // it knows its films
    Signal<> error;  // it does not, or cannot show one; the log tells why
    enum State : uint8_t { Stopped, Playing, Paused, Ended };
    Signal<State> stateChanged;
    State state() const { return state_; }

    void load(std::string_view film);  // it plays as soon as all of it is there and the window can be seen
    void pause();                      // so do a click on it, and a window that is put away
    void stop();                       // and lets go of the film

protected:
    void paint(Recorder& recorder) override;

private:
    void step(float seconds);
    void readAhead();
    void become(State state);
    void fail(const std::string& why);
    const std::string films_;
    Value list_;
    const Ref<Box> back_;
    const Ref<Picture> picture_;
    State state_ = Stopped;
    int request_ = 0;
    std::shared_ptr<Film> film_;
    bool reading_ = false;           // in the background
    std::deque<Film::Frame> ahead_;  // read, and not yet shown
    double time_ = 0;                // in the film
    Ref<Sound> sound_;
    Ref<Voice> voice_;
};

}  // namespace platform
