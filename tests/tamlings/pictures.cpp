#include "core/managers/AssetRetriever.h"
#include "popup.h"
#include "tamlings/battle/PictureBatch.h"

TEST_CASE("fight: two creatures of the same species do not block the loading") {
    Play play;
    const auto pictures = make<battle::PictureBatch>();
    for (const char* path : {"acornick_avatar", "acornick_back", "acornick_avatar", "acornick_back"})
        pictures->add("/game/assets/tamlings/" + std::string(path) + ".png", 1000);
    pictures->start();
    play.run(2);
    CHECK(pictures->done());
}

TEST_CASE("fight: the background remains after the loading screen has gone") {
    Play play;
    const std::string background = "/game/assets/backgrounds/Forest_1.jpg";
    const auto pictures = make<battle::PictureBatch>();
    pictures->add(background, 1000);
    pictures->start();
    REQUIRE(play.until([&] { return pictures->done(); }));
    play.run(0.5);
    CHECK(core::AssetRetriever::loaded(background));
}
