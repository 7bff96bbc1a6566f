#include "gallery/gallery.h"
#include "driver.h"
#include "test.h"

TEST_CASE("gallery: every page opens, moves and closes") {
    Driver d;
    gallery::open(*d.app);
    for (const char* title : {"Pictures", "Frames", "Shapes", "Drawing", "Text", "Motion"}) {
        d.click(title);
        d.run(0.5f);
        d.shot(std::string("gallery-") + title);
    }
}
