#include "popup.h"
#include "tamlings/battle/PictureBatch.h"

TEST_CASE("fight: two creatures of a kind do not hold up the pictures") {
    Play play;
    const auto pictures = make<battle::PictureBatch>();
    for (const char* path : {"acornick_avatar", "acornick_back", "acornick_avatar", "acornick_back"})
        pictures->add("/game/assets/tamlings/" + std::string(path) + ".png", 1000);
    pictures->start();
    play.run(2);
    CHECK(pictures->done());
}
