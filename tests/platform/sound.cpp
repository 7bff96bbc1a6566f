#include "platform/sound-ears.h"
#include "platform/sound/mixer.h"
#include "peer.h"

namespace {

int difference(const std::vector<int>& a, size_t from, const std::vector<int>& b, size_t at, size_t count) {
    REQUIRE(a.size() >= from + count);
    REQUIRE(b.size() >= at + count);
    int most = 0;
    for (size_t i = 0; i < count; ++i) most = std::max(most, std::abs(a[from + i] - b[at + i]));
    return most;
}

}  // namespace

TEST_CASE("sound: a start offset of 50 ms is skipped exactly, in every loop") {
    Ears ears;
    auto whistle = ears.load("whistle.mp3");
    CHECK(whistle->length() == 500);
    auto v = play(ears.owner.get(), whistle);
    ears.run(0.6);
    CHECK_FALSE(v->playing());
    const auto whole = ears.take();
    play(ears.owner.get(), whistle, {.start = 50, .loops = 2});
    ears.run(1);
    const auto late = ears.take();
    constexpr size_t skipped = 2205, round = 22050 - skipped;
    CHECK(difference(late, 0, whole, skipped, round) == 0);
    CHECK(difference(late, round, whole, skipped, round) == 0);
    CHECK(late[2 * round] == 0);
    CHECK(difference(late, 0, whole, skipped + 1, round - 1) > 1000);
}

TEST_CASE("sound: music loops from its offset without a seam") {
    Ears ears;
    auto hum = ears.load("hum.mp3");
    auto v = play(ears.owner.get(), hum);
    v->endless = true;
    v->loopFrom = 2000;
    ears.run(35);  // 12 s, then 10 s for each loop
    CHECK(v->position() == 5000);
    const auto x = ears.take();
    // From the second period on, each equals the last one, even across the seams. An error of one sample
    // gives 820.
    const auto jump = [&](size_t from, size_t to) { return difference(x, from, x, from - 100, to - from); };
    const size_t second = 44100, usual = size_t(jump(second + 300, 11 * second));
    CHECK(usual < 300);
    CHECK(jump(11 * second, 13 * second) <= int(usual));
    CHECK(jump(21 * second, 23 * second) <= int(usual));
    CHECK(jump(second - 200, second + 200) > 5000);  // the high tone is not repeated

    v->endless = false;
    ears.run(6.9);
    CHECK(v->playing());
    ears.run(0.2);
    CHECK_FALSE(v->playing());
}

TEST_CASE("sound: a fade is linear in time, and a stop makes no click") {
    Ears ears;
    auto v = play(ears.owner.get(), ears.load("hum.mp3"), {.start = 1000, .volume = 0.8f});
    ears.run(1);
    tween(v, 2, {{&v->volume, 0.2f}}, {.ease = Ease::Linear});
    ears.run(3);
    const auto x = ears.take();
    const auto loud = [&](double time) {  // over one period
        double sum = 0;
        for (size_t i = size_t(time * 44100), end = i + 100; i < end; ++i) sum += x[i] * x[i] / 50.;
        return std::sqrt(sum) / (0.4 * 32768);
    };
    CHECK(loud(0) == doctest::Approx(0.8).epsilon(0.01));
    for (double t = 0; t < 2; t += 0.013)  // heard a frame after it was written
        CHECK(std::abs(loud(1.04 + t) - (0.8 - 0.3 * t)) < 0.008);
    CHECK(loud(3.1) == doctest::Approx(0.2).epsilon(0.01));

    v->stop();
    ears.run(0.1);
    const auto end = ears.take();
    int jump = 0;
    for (size_t i = 1; i < end.size(); ++i) jump = std::max(jump, std::abs(end[i] - end[i - 1]));
    CHECK(jump < 200);
    CHECK(end[221] == 0);
}

TEST_CASE("sound: other sample rates sound the same") {
    Ears ears;
    play(ears.owner.get(), ears.load("whistle.mp3"));
    ears.run(0.6);
    const auto x = ears.take();
    const auto half = ears.load("whistle_22khz.mp3");
    CHECK(half->length() == 500);
    play(ears.owner.get(), half);
    ears.run(0.6);
    CHECK(difference(ears.take(), 500, x, 500, 21000) < 1000);
}

TEST_CASE("sound: every end is reported in its own frame, if the owner still lives") {
    Ears ears;
    auto whistle = ears.load("whistle.mp3");
    const struct {
        PlayOptions how;
        double end;
    } table[] = {{{}, 0.5},
                 {{.loops = 3}, 1.5},
                 {{.start = 100, .loops = 2}, 0.8},
                 {{.start = 900}, 0},
                 {{.volume = 0}, 0.5}};
    for (const auto& row : table) {
        CAPTURE(row.end);
        const double start = gameTime();
        double end = -1;
        auto v = play(ears.owner.get(), whistle, row.how);
        v->ended.add(ears.owner.get(), [&] { end = gameTime() - start; });
        ears.run(2, 0.02);
        CHECK(end == doctest::Approx(std::max(0.02, row.end)));
    }
    int ends = 0;
    auto count = [&](const Ref<Voice>& v) { v->ended.add(whistle.get(), [&] { ++ends; }); };
    auto stopped = play(ears.owner.get(), whistle);
    count(stopped);
    stopped->stop();
    Ref<Object> other = make<Container>();
    auto orphan = play(other.get(), whistle);
    count(orphan);
    other = nullptr;
    ears.run(1);
    CHECK_FALSE(orphan->playing());
    CHECK(ends == 0);
}

TEST_CASE("sound: a queued one starts right after the last sample of the other") {
    Ears ears;
    auto whistle = ears.load("whistle.mp3");
    auto first = play(ears.owner.get(), whistle, {.start = 217});
    play(ears.owner.get(), whistle, {.after = first});
    ears.run(1);
    const auto x = ears.take();
    constexpr size_t skipped = 217 * 441 / 10, joint = 22050 - skipped;
    CHECK(difference(x, 0, x, joint + skipped, joint) == 0);
    CHECK(x[joint + 22050] == 0);
}

TEST_CASE("sound: can be panned") {
    Ears ears;
    auto hum = ears.load("hum.mp3");
    const struct { float pan, left, right; } table[] = {{0, 1, 1}, {-1, 1, 0}, {0.5f, 0.5f, 1}, {7, 0, 1}};
    for (const auto& row : table) {
        CAPTURE(row.pan);
        auto v = play(ears.owner.get(), hum, {.volume = 0.5f, .pan = row.pan});
        ears.run(0.1);
        v->stop();
        ears.run(0.04);
        int most[2] = {};
        for (size_t i = 0; i < 4410 * 2; ++i) most[i % 2] = std::max(most[i % 2], std::abs(ears.all[i]));
        ears.all.clear();
        CHECK(most[0] == doctest::Approx(6550 * row.left).epsilon(0.03));
        CHECK(most[1] == doctest::Approx(6550 * row.right).epsilon(0.03));
    }
}

TEST_CASE("sound: a broken file fails with one line in the log, and its end is still reported") {
    Ears ears;
    int lines = 0, ends = 0, works = 0;
    onLogLine(ears.owner.get(), [&] { ++lines; });
    std::vector<std::string> bad = {"", "<html><body>Not found</body></html>", std::string(70000, 'x'),
                                    recording("hum.mp3").substr(0, 300), "ID3" + std::string(200, '\xff')};
    for (const std::string& b : bad) {
        CAPTURE(b.size());
        lines = ends = 0;
        auto s = Sound::fromMp3(b);
        play(ears.owner.get(), s)->ended.add(ears.owner.get(), [&] { ++ends; });
        CHECK(ears.until([&] { return ends > 0; }));
        CHECK(s->state() == Sound::Failed);
        CHECK(lines == 1);
    }
    Random chance(5);  // damaged files may play, but must do no harm
    for (int i = 0; i < 300; ++i) {
        std::string b = recording("whistle.mp3");
        for (int n = chance.whole(1, 40); n > 0; --n)
            b[size_t(chance.whole(0, int(b.size()) - 1))] = char(chance.next());
        if (i % 3 == 0) b.resize(size_t(chance.whole(0, int(b.size()))));
        auto s = Sound::fromMp3(std::move(b));
        CHECK(ears.until([&] { return s->state() != Sound::Loading; }));
        works += s->state() == Sound::Completed;
        play(ears.owner.get(), s, {.start = 20});
        ears.run(0.2);
    }
    CHECK(works > 100);
}

TEST_CASE("sound: a long one starts to play while it is being decoded") {
    Ears ears;
    std::atomic<bool> more = false;
    const std::string mp3 = recording("hum.mp3");
    Peer peer([&](const Peer::Line& l) {
        l.read();
        l.write("HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(mp3.size()) + "\r\n\r\n" +
                mp3.substr(0, 50000));
        while (!more) l.pause(1);
        l.write(mp3.substr(50000));
    });
    auto hum = make<Sound>(peer.url("/hum.mp3"));
    auto v = play(ears.owner.get(), hum);
    CHECK(ears.until([&] { return hum->length() > 0 && hum->bytesLoaded() == 50000; }));
    CHECK(hum->state() == Sound::Loading);
    CHECK(hum->length() == 12000);
    CHECK(hum->bytesTotal() == mp3.size());
    ears.run(6);  // longer than the sound
    const int there = v->position();
    CHECK((there > 3000 && there < 5500));
    more = true;
    CHECK(ears.until([&] { return hum->state() == Sound::Completed; }));
    ears.run(12.2 - there / 1000.);
    CHECK_FALSE(v->playing());
    auto heard = ears.take();
    const size_t gap = size_t(there * 44.1) - 50, silence = size_t(6 * 44100) - size_t(there * 44.1);
    heard.erase(heard.begin() + long(gap), heard.begin() + long(gap + silence));

    play(ears.owner.get(), hum);
    ears.run(12);
    CHECK(difference(heard, 0, ears.take(), 0, gap) <= 1);
}

TEST_CASE("sound: one that is stopped does not wait for the rest of its download") {
    Ears ears;
    const std::string mp3 = recording("hum.mp3");
    Peer peer([&](const Peer::Line& l) {
        l.read();
        l.write("HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(mp3.size()) + "\r\n\r\n" +
                mp3.substr(0, 50000));
        l.read();
    });
    auto hum = make<Sound>(peer.url("/hum.mp3"));
    auto v = play(ears.owner.get(), hum);
    CHECK(ears.until([&] { return hum->length() > 0; }));
    ears.run(7);  // longer than what has come
    v->stop();
    ears.run(0.08);
    CHECK(mixer().channels.empty());
}

TEST_CASE("sound: one whose download breaks off ends without a click") {
    Ears ears;
    std::atomic<bool> broken = false;
    const std::string mp3 = recording("hum.mp3");
    Peer peer([&](const Peer::Line& l) {
        l.read();
        l.write("HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(mp3.size()) + "\r\n\r\n" +
                mp3.substr(0, 50000));
        while (!broken) l.pause(1);
    });
    auto hum = make<Sound>(peer.url("/hum.mp3"));
    play(ears.owner.get(), hum);
    CHECK(ears.until([&] { return hum->length() > 0; }));
    ears.run(1.04);  // to the crest of a wave
    broken = true;
    CHECK(ears.until([&] { return hum->state() == Sound::Failed; }));
    ears.run(0.08);
    const auto heard = ears.take();
    CHECK(difference(heard, 0, heard, 1, heard.size() - 1) < 3000);
    CHECK(heard.back() == 0);
}

TEST_CASE("sound: ignores an absurd length in a file") {
    Ears ears;
    Peer peer([&](const Peer::Line& l) {
        l.read();
        l.write("HTTP/1.1 200 OK\r\nContent-Length: 4000000000000000\r\n\r\n" +
                recording("hum.mp3").substr(0, 50000));
        l.pause(100);
    });
    auto hum = make<Sound>(peer.url("/hum.mp3"));
    play(ears.owner.get(), hum);
    CHECK(ears.until([&] { return hum->state() == Sound::Failed; }));
}

TEST_CASE("sound: an address without a sound fails") {
    Ears ears;
    Peer peer([](const Peer::Line& l) {
        l.read();
        l.write("HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\n\r\n");
    });
    for (const std::string& url : {peer.url("/none.mp3"), std::string("file:///etc/passwd.mp3"),
                                   std::string("http://127.0.0.1:1/a.mp3")}) {
        CAPTURE(url);
        auto s = make<Sound>(url);
        int told = 0;
        s->loaded.add(ears.owner.get(), [&] { ++told; });
        s->load();
        CHECK(ears.until([&] { return s->state() == Sound::Failed; }));
        CHECK(told == 1);
    }
    auto late = make<Sound>(peer.url("/late.mp3"));
    auto v = play(ears.owner.get(), late, {.patience = 100});
    late = nullptr;
    ears.run(0.2, 0.05);
    CHECK_FALSE(v->playing());
}

TEST_CASE("sound: a failed download is tried again, but not at once") {
    Ears ears;
    std::atomic<int> asked = 0;
    Peer peer([&](const Peer::Line& l) {
        l.read();
        const std::string mp3 = recording("whistle.mp3");
        if (++asked == 1) return;  // hangs up the first time
        l.write("HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(mp3.size()) + "\r\n\r\n" + mp3);
        l.pause(100);
    });
    auto whistle = make<Sound>(peer.url("/whistle.mp3"));
    play(ears.owner.get(), whistle);
    CHECK(ears.until([&] { return whistle->state() == Sound::Failed; }));
    play(ears.owner.get(), whistle);
    CHECK(whistle->state() == Sound::Failed);
    ears.run(6);
    CHECK(asked == 1);
    play(ears.owner.get(), whistle);
    CHECK(ears.until([&] { return whistle->state() == Sound::Completed; }));
}
