#include "core/sound/SoundManager.h"
#include "core/data/GameGlobals.h"
#include "core/engine/WorldAudio.h"
#include "peer.h"
#include "platform/data/json.h"
#include "platform/sound-ears.h"
#include <algorithm>

using core::SoundManager;

namespace {

// Serves any number of tracks: /whistle... and /hum..., but nothing below /none.
struct Band : Ears {
    std::atomic<int> open{0}, most{0};
    std::atomic<bool> hold{false}, broken{false};
    Peer peer{[this](const Peer::Line& l) {
        const std::string ask = l.read();
        most = std::max<int>(most, ++open);
        while (hold) l.pause(1);
        --open;
        if (ask.find("/none") != ask.npos)
            return l.write("HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\n\r\n");
        if (broken) return;
        const std::string mp3 = recording(ask.find("/hum") != ask.npos ? "hum.mp3" : "whistle.mp3");
        l.write("HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(mp3.size()) + "\r\n\r\n" + mp3);
    }};
    Ref<SoundManager> manager = make<SoundManager>();
    ~Band() { hold = false; }

    std::string load(const char* path) {  // returns its address when it is loaded
        const std::string url = peer.url(path);
        SoundManager::playMusic(url);
        const Ref<Sound> sound = SoundManager::currentMusic()->mp3Loader;
        REQUIRE(until([&] { return sound->state() == Sound::Completed; }));
        SoundManager::stopMusic();
        run(0.04);
        all.clear();
        return url;
    }
    // The volume at a time, measured over a twentieth of a second.
    double level(double time) const {
        double sum = 0;
        for (size_t i = size_t(time * 44100) * 2, end = i + 4410; i < end; i += 2)
            sum += double(all[i]) * all[i];
        return std::sqrt(sum / 2205 * 2) / (0.4 * 32768);
    }
    bool high(double time) const {  // the hum in its first second
        int crossings = 0;
        for (size_t i = size_t(time * 44100) * 2, end = i + 4410; i < end; i += 2)
            crossings += all[i] < 0 && all[i + 2] >= 0;
        return crossings > 33;
    }
};

std::string playing() {
    const auto music = SoundManager::currentMusic();
    return music ? music->mp3Loader->url : "";
}

}  // namespace

TEST_CASE("sound manager: each sound is downloaded once, two at a time, and urgent ones at once") {
    Band band;
    band.hold = true;
    for (const char* path :
         {"/whistle1.mp3", "/none.mp3", "/whistle2.mp3", "/whistle3.mp3", "/whistle1.mp3", "/whistle.ogg"})
        SoundManager::addSound(band.peer.url(path));
    core::GameGlobals::cdnURL = band.peer.url("");
    SoundManager::addSound("/whistle2.mp3");  // the same sound, by its path on the content server
    CHECK(band.until([&] { return band.open == 2; }));
    SoundManager::addSound(band.peer.url("/whistle4.mp3"), 0, true);
    CHECK(SoundManager::playSFX(band.peer.url("/whistle5.mp3")));
    CHECK(band.until([&] { return band.open == 4; }));
    band.hold = false;
    CHECK(band.until([&] { return band.peer.visits == 6 && band.open == 0; }));
    band.run(0.2);
    CHECK(band.peer.visits == 6);
    CHECK(band.most <= 4);
    for (int visit = 0; visit < 2; ++visit) {
        core::engine::WorldAudioManager zone;  // with a brook that is heard from two places
        for (const char* id : {"spring", "mouth"})
            zone.addWorldSound(Value().set("id", id).set("type", "ambient").set("path", "/whistle6.mp3"));
        band.run(0.6);  // what is still heard comes to its end
        band.all.clear();
        CHECK(band.until([&] {
            zone.update(0.04f, {}, "/");
            band.run(0.04);
            return std::any_of(band.all.begin(), band.all.end(), [](int16_t sample) { return sample != 0; });
        }));
        CHECK(band.until([] { return pendingJobs() == 0; }));  // heard before all of it has come
    }
    CHECK(band.peer.visits == 7);
    SoundManager::playMusic(band.peer.url("/hum.mp3"));
    core::Hold scene = SoundManager::interruptMusic(band.peer.url("/whistle7.mp3"), 0);
    SoundManager::playMusic(band.peer.url("/hum2.mp3"));  // comes after the scene
    const Weak<Sound> music(SoundManager::currentMusic()->mp3Loader);
    CHECK(band.until([&] { return music.get()->state() == Sound::Completed; }));
    CHECK(band.peer.visits == 9);
    SoundManager::forgetMusic(band.peer.url("/whistle7.mp3"));
    CHECK(music);
    scene = nullptr;
    CHECK(band.until([&] { return band.peer.visits == 10; }));
    CHECK_FALSE(music);  // with it a download would have ended
    CHECK(band.until([&] { return !SoundManager::playSFX(band.peer.url("/none.mp3")); }));
    CHECK_FALSE(SoundManager::playSFX(band.peer.url("/whistle.ogg")));
}

TEST_CASE("sound manager: loop offsets belong to the path, on every host") {
    Band band;
    SoundManager::addSound("http://127.0.0.1:1/a/early.mp3");
    SoundManager::addLoopOffsets(Value::object({{"/a/b.mp3", 100}, {"/a/early.mp3", 7}}));
    SoundManager::addLoopOffsets(Value::object({{"/a/c.mp3", 200}}));
    SoundManager::addSound("http://127.0.0.1:1/a/c.mp3", 300);
    const struct {
        const char* url;
        int offset;
    } table[] = {{"http://127.0.0.1:1/a/b.mp3", 100},   {"http://localhost:1/a/b.mp3?rev=3", 100},
                 {"http://127.0.0.1:1/a/c.mp3", 300},   {"http://127.0.0.1:1/b.mp3", 0},
                 {"http://127.0.0.1:1/a/early.mp3", 0}, {"a/b.mp3", 0}};
    for (const auto& row : table) {
        CAPTURE(row.url);
        SoundManager::playMusic(row.url);
        REQUIRE(SoundManager::currentMusic());
        CHECK(SoundManager::currentMusic()->loopOffset == row.offset);
    }
}

TEST_CASE("sound manager: the game's own loop offsets are inside their tracks") {
    Band band;
    const Parsed offsets = parseJson(embeddedFile("loops.json"));
    REQUIRE(offsets);
    SoundManager::addLoopOffsets(offsets.value);
    CHECK(offsets.value.size() == 6);
    for (const auto& [name, hash, offset] : offsets.value.members()) {
        const std::string path = name;
        CAPTURE(path);
        const auto track = Sound::fromMp3(fileText("assets/sound" + path.substr(12)));
        CHECK(band.until([&] { return track->state() != Sound::Loading; }));
        CHECK(offset.toInt() > 0);
        CHECK(offset.toInt() < track->length());
    }
}

TEST_CASE("sound: a move is heard when its picture strikes") {
    Ears ears;
    const auto heard = [&](const std::string& path) {
        const auto sound = Sound::fromMp3(fileText(path));
        REQUIRE(ears.until([&] { return sound->state() == Sound::Completed; }));
        play(ears.owner.get(), sound);
        ears.run(2);
        return ears.take();
    };
    const auto bite = heard("assets/sound/sfx/effects/library/bite.mp3"),
               claw = heard("build/content/game/assets/sfx/effects/snappingclaw.mp3");
    constexpr size_t silence = 36 * 1152;  // 0.94 seconds, in whole MP3 frames
    for (size_t i = 0; i < 15000; ++i) REQUIRE(claw[silence + i] == bite[i]);
    CHECK(*std::max_element(claw.begin(), claw.begin() + silence) < 10);
}

TEST_CASE("sound manager: effects") {
    Band band;
    const std::string hum = band.load("/hum.mp3");
    SoundManager::playSFX(hum, 2000, 1, 0.8f);
    band.run(0.2);
    SoundManager::enableSFX(false);
    band.run(0.2);
    CHECK(SoundManager::hasSFX(hum));
    SoundManager::enableSFX(true);
    band.run(0.2);
    SoundManager::stopSFX(hum, true);
    band.run(0.4);
    CHECK(SoundManager::hasSFX(hum));
    band.run(0.2);
    CHECK_FALSE(SoundManager::hasSFX(hum));
    CHECK(band.level(0.1) == doctest::Approx(0.8).epsilon(0.02));
    CHECK(band.level(0.3) == 0);
    CHECK(band.level(0.5) == doctest::Approx(0.3).epsilon(0.02));  // the usual volume
    CHECK(band.level(0.85) == doctest::Approx(0.15).epsilon(0.2));
    CHECK(band.level(1.15) == 0);

    SoundManager::enableSFX(false);
    CHECK(SoundManager::playSFX(hum)->volume == 0);
    SoundManager::stopSFX(hum);
    CHECK_FALSE(SoundManager::hasSFX(hum));
}

TEST_CASE("sound manager: the same effect several times at once is as loud as one") {
    Band band;
    const std::string hum = band.load("/hum.mp3");
    for (int i = 0; i < 3; ++i) SoundManager::playSFX(hum, 2000);
    band.run(0.2);
    CHECK(band.level(0.1) == doctest::Approx(0.3).epsilon(0.02));
    SoundManager::stopSFX(hum);
    band.run(0.2);
    CHECK(band.level(0.3) == 0);

    // One that replaces another is heard.
    SoundManager::playSFX(hum, 2000);
    SoundManager::stopSFX(hum);
    SoundManager::playSFX(hum, 2000);
    band.run(0.2);
    CHECK(band.level(0.5) == doctest::Approx(0.3).epsilon(0.02));
}

TEST_CASE("sound manager: a track played once flows into the queued one, which loops from its offset") {
    Band band;
    SoundManager::addLoopOffsets(Value::object({{"/hum.mp3", 2000}}));
    const std::string hum = band.load("/hum.mp3"), whistle = band.load("/whistle.mp3");
    SoundManager::playMusic(whistle, 0, true);
    SoundManager::queueUpMusic(hum);
    SoundManager::queueUpMusic(whistle);  // one waits already
    band.run(0.5 + 12 + 10 + 1);
    CHECK(SoundManager::currentMusic()->mp3Loader->url == hum);
    CHECK(SoundManager::musicChannel()->position() == doctest::Approx(3000).epsilon(0.02));
    CHECK(band.high(0.501));
    for (double t : {1.6, 12.45, 12.5, 13., 22.45, 22.5}) CHECK_FALSE(band.high(t));
    SoundManager::stopMusic();
    band.run(0.04);
    const auto whole = band.take();
    SoundManager::playMusic(hum);
    band.run(1);
    const auto alone = band.take();
    for (size_t i = 0; i < 20000; ++i) REQUIRE(whole[22050 + i] == alone[i]);  // no gap of even one sample

    SoundManager::playMusic(whistle, 0, true);
    band.run(0.6);
    CHECK_FALSE(SoundManager::currentMusic());
}

TEST_CASE("sound manager: music is interrupted and comes back") {
    Band band;
    const std::string hum = band.load("/hum.mp3"), other = band.load("/hum2.mp3");
    SoundManager::playMusic(hum, 2000);
    band.run(0.2);
    band.all.clear();
    core::Hold something = SoundManager::interruptMusic(other, 1);
    band.run(2);
    something = nullptr;
    band.run(1);
    for (double t = 0.1; t < 0.95; t += 0.05)
        CHECK(std::abs(band.level(t) - 0.3 * (1.04 + 0.02 - t - 0.045)) < 0.015);
    CHECK_FALSE(band.high(0.8));
    CHECK(band.high(1.1));
    CHECK(band.high(1.9));
    CHECK(band.level(1.2) == doctest::Approx(0.3).epsilon(0.02));
    CHECK(playing() == hum);
    CHECK(SoundManager::musicChannel()->position() == doctest::Approx(1000).epsilon(0.05));
}

TEST_CASE("sound manager: the latest interruption is heard, then the one before it") {
    Band band;
    const std::string zone = band.load("/hum.mp3"), next = band.load("/hum2.mp3"),
                      dojo = band.load("/hum3.mp3"), fight = band.load("/hum4.mp3");
    const auto heard = [&](double after = 0.1) {
        band.run(after);
        return playing();
    };
    SoundManager::playMusic(zone);
    core::Hold below = SoundManager::interruptMusic(dojo, 0);
    core::Hold above = SoundManager::interruptMusic(fight, 0);
    SoundManager::playMusic(next);  // the server opens another zone
    CHECK(heard() == fight);
    SUBCASE("in their order") {
        above = nullptr;
        CHECK(heard() == dojo);
        below = nullptr;
        CHECK(heard() == next);
    }
    SUBCASE("or the lower one first") {
        below = nullptr;
        CHECK(heard() == fight);
        above = nullptr;
        CHECK(heard() == next);
    }
    SUBCASE("silence is something, too, and fades") {
        above = SoundManager::interruptMusic("", 1);
        CHECK(heard(0.5) == fight);
        CHECK(heard(0.6) == "");
        SoundManager::stopMusic();
        above = below = nullptr;
        CHECK(heard() == "");
    }
    SUBCASE("what comes at once is not preceded by what lies below") {
        above = nullptr;
        above = SoundManager::interruptMusic(zone, 0);
        SoundManager::queueUpMusic(next);
        CHECK(heard() == zone);
    }
}

TEST_CASE("sound manager: music that failed to load starts when the network is back") {
    Band band;
    const std::string hum = band.peer.url("/hum.mp3"), whistle = band.peer.url("/whistle.mp3");
    const auto lose = [&](const std::string& music) {
        band.broken = true;
        SoundManager::playMusic(music);
        REQUIRE(band.until([] { return SoundManager::currentMusic()->mp3Loader->state() == Sound::Failed; }));
        band.broken = false;
    };
    const auto heard = [&] {
        band.run(2);
        band.until([] { return SoundManager::currentMusic()->mp3Loader->state() == Sound::Completed; });
        band.run(0.1);
        return SoundManager::musicChannel()->position() > 0;
    };
    lose(hum);
    SoundManager::stopMusic();  // no longer wanted
    band.run(9);
    CHECK_FALSE(SoundManager::currentMusic());
    lose(whistle);
    CHECK(heard());

    // Even after a scene that has begun meanwhile.
    lose(hum);
    core::Hold scene = SoundManager::interruptMusic(whistle);
    band.run(1);
    scene = nullptr;
    band.run(0.1);
    CHECK(SoundManager::currentMusic()->mp3Loader->url == hum);
    CHECK(heard());
}

TEST_CASE("sound manager: a fade continues over the end of the track") {
    Band band;
    const std::string hum = band.load("/hum.mp3"), whistle = band.load("/whistle.mp3");
    SoundManager::playMusic(hum, 11000);
    SoundManager::setLoopOffset(3000);
    const core::Hold next = SoundManager::interruptMusic(whistle, 2);
    band.run(2.2);
    for (double t = 0.1; t < 1.95; t += 0.05)
        CHECK(std::abs(band.level(t) - 0.3 * (1 - (t - 0.015) / 2)) < 0.01);
    CHECK(SoundManager::currentMusic()->mp3Loader->url == whistle);
}

TEST_CASE("sound manager: the volume of music") {
    Band band;
    const std::string hum = band.load("/hum.mp3");
    const auto now = [&] {
        band.run(0.08);
        band.all.clear();
        band.run(0.08);
        return band.level(0);
    };
    SoundManager::playMusic(hum, 2000);
    CHECK(now() == doctest::Approx(0.3).epsilon(0.02));
    SoundManager::fadeOutMusic(1);
    band.run(0.5);
    SoundManager::enableMusic(false);  // this also silences what is fading
    CHECK(now() == 0);
    SoundManager::enableMusic(true);
    SoundManager::playMusic(hum);  // the same track goes on, as loud as before
    CHECK(now() == doctest::Approx(0.3).epsilon(0.02));
    CHECK(SoundManager::musicChannel()->position() > 2500);
    SoundManager::setMusicVolume(0.9f);
    CHECK(now() == doctest::Approx(0.9).epsilon(0.02));
    SoundManager::playMusic(hum, 9000, false, false);  // jumps to another position
    CHECK(SoundManager::setLoopOffset(99999));
    CHECK(SoundManager::currentMusic()->loopOffset == 12000);
    CHECK(now() == doctest::Approx(0.9).epsilon(0.02));
    SoundManager::stopMusic();
    CHECK_FALSE(SoundManager::setLoopOffset(1));
}
