#include "platform/video/video.h"
#include "platform/sound/mixer.h"
#include "platform/sound-ears.h"
#include "peer.h"

namespace {

// Plays brighter.ivf: three seconds at ten pictures a second, each a little brighter than the last.
struct Cinema {
    const std::string film;
    Peer server{[this](const Peer::Line& line) {
        const std::string asked = line.request();
        std::string body = film;
        if (asked.starts_with("GET /films.json"))
            body = R"({"heard": {"pictures": "film", "sound": "hum"}, "silent": {"pictures": "film"}})";
        if (asked.starts_with("GET /hum")) body = recording("hum.mp3");
        line.write("HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body);
    }};
    Driver d{64, 48};
    Ref<VideoPlayer> player = d.stage.add(make<VideoPlayer>(server.url("/films.json")));
    std::string told;  // states, and "!" for an error

    explicit Cinema(const char* show, std::string film = recording("brighter.ivf")) : film(std::move(film)) {
        player->w = 64;
        player->h = 48;
        player->stateChanged.add(player.get(), [this](auto state) { told += std::to_string(state); });
        player->error.add(player.get(), [this] { told += "!"; });
        player->ready.add(player.get(), [this, show] { player->load(show); });
        d.until([&] { return !told.empty(); });
    }
    int shown() const {  // number of the picture
        const int light = int(d.stage.screen().pixel(32, 24).argb & 255);
        return int(std::lround(light * 219 / 255. / 7));
    }
    void run(double seconds) {  // gives the background all the time that it needs
        const double end = gameTime() + seconds - 1e-6;
        while (gameTime() < end) d.until([now = gameTime()] { return gameTime() > now && !pendingJobs(); });
    }
};

}  // namespace

TEST_CASE("video: keeps time, and follows its sound") {
    for (const std::string name : {"heard", "silent"}) {
        CAPTURE(name);
        Cinema c(name.c_str());
        for (int i = 0; i < 15; ++i, c.run(0.1)) CHECK(std::abs(c.shown() - i) <= 1);
        {  // the game's clock stops, the speakers do not
            std::lock_guard l(mixer().lock);
            mixer().mix(nullptr, int(samples(700)));
        }
        c.run(0.1);
        CHECK(std::abs(c.shown() - (name == "heard" ? 23 : 16)) <= 1);
        c.run(2);
        CHECK(c.told == "13");
        CHECK(c.shown() == 29);  // the last picture stays
    }
}

TEST_CASE("video: a film that is ready while the window is away waits for it") {
    Cinema c("silent");
    c.told = "";
    c.player->load("silent");
    c.d.app->deactivated.emit();
    c.run(1);
    CHECK(c.told == "0");
    c.d.app->activated.emit();
    c.run(0.2);
    CHECK(c.told == "01");
}

TEST_CASE("video: a broken film only reports an error") {
    const std::string whole = recording("brighter.ivf");
    const auto changed = [&](size_t at, const std::string& bytes) {
        return std::string(whole).replace(at, bytes.size(), bytes);
    };
    const struct {
        const char* what;
        std::string film, told;
    } table[] = {{"nothing", "", "!"},
                 {"no film", "<html>Not found</html>", "!"},
                 {"another kind", changed(8, "VP90"), "!"},
                 {"no clock", changed(16, std::string(8, '\0')), "!"},
                 {"its first picture is damaged", changed(44, std::string(30, '\xff')), "!"},
                 {"a picture without an end", changed(32, "\xff\xff\xff\xff"), "!"},
                 {"a day later", changed(41, "\x01"), "!"},
                 {"no picture", whole.substr(0, 32) + std::string("\2\0\0\0\0\0\0\0\0\0\0\0\x12\0", 14), "!"},
                 {"wider than any bitmap", recording("wide.ivf"), "13"},
                 {"cut in the middle", whole.substr(0, whole.size() / 2), "10!"}};
    for (const auto& row : table) {
        CAPTURE(row.what);
        Cinema c("silent", row.film);
        c.run(3.2);
        CHECK(c.told == row.told);
    }
}
