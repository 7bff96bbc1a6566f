#include "core/data/GameGlobals.h"
#include "driver.h"
#include "gallery/gallery.h"
#include "sandbox.h"
#include "test.h"

TEST_CASE("creatures: the gallery shows them on every size of screen") {
    Sandbox box;
    core::GameGlobals::cdnURL = box.url;
    for (auto [w, h] : {std::pair{960, 600}, {1136, 640}, {1920, 1080}}) {
        Driver d(w, h);
        gallery::open(*d.app);
        for (const char* page : {"Creatures", "Moves"}) {
            d.click(page);
            d.run(0.1);
            d.until([] { return pendingJobs() == 0; });
            d.run(1);
            d.shot(page + std::to_string(w));
        }
        d.click("A screen");
        d.click("Open the shelter");
        d.run(2);
        d.until([] { return pendingJobs() == 0; });
        d.run(1);
        d.shot("Shelter" + std::to_string(w));
    }
}
