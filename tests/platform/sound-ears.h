// Records what the speakers would play, on a clock moved by hand. hum.mp3 lasts 12 s, the first at 882 Hz and
// the rest at 441 Hz, without silence at its ends; whistle.mp3 rises for half a second.
#pragma once
#include <cmath>
#include "driver.h"
#include "test.h"

inline std::string recording(const char* name) { return fileText("tests/platform/" + std::string(name)); }

struct Ears {
    std::vector<int16_t> all;
    Driver driver{16, 16};
    Ref<Object> owner = make<Container>();
    Ears() {
        run(0.04);  // lets sounds of the last test fade out
        recordSounds(&all);
    }
    ~Ears() { recordSounds(nullptr); }
    void run(double seconds, double frame = 0.04) {
        for (double t = 0; t < seconds - 1e-6; t += frame) driver.app->step(frame);
    }
    bool until(const Fn<bool()>& holds) {  // the game's clock stands still
        for (int i = 0; i < 60'000 && !holds(); ++i) {
            awaitJob(0.001);
            driver.app->step(0);
        }
        return holds();
    }
    Ref<Sound> load(const char* name) {
        auto s = Sound::fromMp3(recording(name));
        REQUIRE(until([&] { return s->state() == Sound::Completed; }));
        return s;
    }
    std::vector<int> take(int side = 0) {
        std::vector<int> one;
        for (size_t i = size_t(side); i < all.size(); i += 2) one.push_back(all[i]);
        all.clear();
        return one;
    }
};
