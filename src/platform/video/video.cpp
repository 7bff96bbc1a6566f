/*
 * Fetches the list of films, then on load() a film's files, and plays them from the app's frame
 * signal. readAhead() has pictures decoded in the background into ahead_, and step() takes them
 * out when time_ reaches them. A Film bears one user at a time, so while reading_ is set this
 * class keeps its hands off film_'s state. Jobs share ownership of the film, and their result is
 * dropped if film_ has changed meanwhile.
 */
#include "platform/video/video.h"
#include <algorithm>
#include "platform/base/jobs.h"
#include "platform/base/log.h"
#include "platform/data/json.h"
#include "platform/device/app.h"
#include "platform/net/http.h"

namespace platform {

VideoPlayer::VideoPlayer(std::string films)
    : films_(std::move(films)),
      back_(add(make<Box>(w, h, Color(0xff000000)))),
      picture_(add(make<Picture>())) {
    httpGet(this, films_, [this](HttpReply& reply) {
        if (!reply.ok()) return fail(reply.error);
        const Parsed list = parseJson(reply.body);
        if (!list) return fail(list.error);
        list_ = list.value;
        ready.emit();
    });
    on(Click, this, [this] { pause(); });
    app().deactivated.add(this, [this] { pause(); });
    app().frame.add(this, [this](float seconds) { step(seconds); });
}

void VideoPlayer::load(std::string_view film) {
    stop();
    const Value files = list_[Value::Key(film)];
    // Without a slash, npos + 1 wraps to 0 and the folder is empty.
    const std::string folder = films_.substr(0, films_.rfind('/') + 1);
    if (files.has("sound")) {
        sound_ = make<Sound>(folder + files["sound"].toText());
        sound_->load();
    }
    request_ = httpGet(this, folder + files["pictures"].toText(), [this](HttpReply& reply) {
        // Cleared first, so that a stop(), also the one in fail(), does not cancel a request that
        // is already answered.
        request_ = 0;
        if (!reply.ok()) return fail(reply.error);
        film_ = std::make_shared<Film>(std::move(reply.body));
        readAhead();
    });
}
void VideoPlayer::pause() {
    if (state_ != Playing) return;
    if (voice_) voice_->stop();
    become(Paused);
}
void VideoPlayer::stop() {
    cancelHttp(std::exchange(request_, 0));
    if (voice_) voice_->stop();
    voice_ = nullptr;
    sound_ = nullptr;
    film_ = nullptr;
    reading_ = false;
    ahead_.clear();
    picture_->bitmap = nullptr;
    time_ = 0;
    // Last, because a listener may call load() at once and must find the fields reset.
    if (state_ != Stopped) become(Stopped);
}
void VideoPlayer::become(State state) {
    state_ = state;
    stateChanged.emit(state);
}
void VideoPlayer::fail(const std::string& why) {
    // Logged before stop(), because why may be a reference to film_->broken, which goes away with
    // the film.
    logLine("This film cannot be shown: " + films_ + ": " + why);
    // Listeners may let go of the player while stop() and error are still at work here.
    const Ref<Object> self(this);
    stop();
    error.emit();
}

// A few pictures wait for their time, never more: they are large.
void VideoPlayer::readAhead() {
    // At the largest frame size, 2560 x 1440 with 4 bytes a pixel, six pictures take about 88 MB.
    constexpr size_t enough = 6;
    // reading_ has to be tested before over(), which reads what the job changes.
    if (reading_ || film_->over() || ahead_.size() == enough) return;
    reading_ = true;
    inBackground(
        this,
        [film = film_, from = time_, count = enough - ahead_.size()] { return film->read(from, count); },
        [this, film = film_](std::vector<Film::Frame> frames) {
            // reading_ stays as it is then, for it may already belong to the next film's job.
            if (film != film_) return;  // it has been stopped
            reading_ = false;
            std::move(frames.begin(), frames.end(), std::back_inserter(ahead_));
        });
}

void VideoPlayer::step(float seconds) {
    if (!film_ || state_ == Paused || state_ == Ended) return;
    if (!reading_ && !film_->broken.empty()) return fail(film_->broken);
    // Stopped with a film means loaded but not begun. The first job started with the film, so no
    // pictures and no job means that it yielded none.
    if (state_ == Stopped) {
        if (ahead_.empty() && !reading_) return fail("there is no picture in it");
        if (ahead_.empty() || (sound_ && sound_->state() == Sound::Loading) || app().isAway()) return;
        if (sound_) voice_ = play(this, sound_, {.volume = volume});
        become(Playing);
        // A listener to the change of state may have stopped the film.
        if (!film_) return;
    } else
        time_ += seconds;
    if (voice_ && voice_->playing()) {
        // The ear notices a jump, the eye does not: the pictures follow the sound. Small differences come
        // from the speakers, which take their sound in pieces.
        const double late = voice_->position() / 1000. - time_;
        // Being 0.3 s behind is made up at once, 0.05 s by 0.005 s in each step.
        time_ += std::abs(late) > 0.1 ? late : late / 10;
        voice_->volume = volume;
    }
    // Overdue pictures are skipped: at 0.09, those for 0.04 and 0.08 are taken out and the latter
    // stays on show.
    while (!ahead_.empty() && ahead_.front().time <= time_) {
        picture_->bitmap = ahead_.front().picture;
        ahead_.pop_front();
    }
    // Returns at once, since a listener may have stopped the film and readAhead() needs one.
    if (ahead_.empty() && !reading_ && film_->over()) return become(Ended);
    readAhead();
}

void VideoPlayer::paint(Recorder& recorder) {
    back_->w = w;
    back_->h = h;
    if (const auto& bitmap = picture_->bitmap) {
        // A film of 1280 x 960 in 640 x 360 gets min(0.5, 0.375), becomes 480 wide and starts at x
        // = 80.
        const float scale = std::min(w / float(bitmap->width()), h / float(bitmap->height()));
        picture_->scaleX = picture_->scaleY = scale;
        picture_->x = (w - float(bitmap->width()) * scale) / 2;
        picture_->y = (h - float(bitmap->height()) * scale) / 2;
    }
    Container::paint(recorder);
}

}  // namespace platform
