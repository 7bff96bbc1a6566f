/*
 * Cuts off requests while the game is in its world and checks that it recovers without being asked
 * again. The first test requests one thing of each kind during the outage, lists what has loaded
 * with here, and then repeats that list once the server is back. The second loses answers to
 * commands and expects their effects to show all the same.
 */
#include "core/engine/Parallax.h"
#include "core/sound/SoundManager.h"
#include "platform/device/device.h"
#include "tamlings/display/AnimatedTamlingSprite.h"
#include "tamlings/display/ContentPicture.h"
#include "tamlings/remote/send.h"
#include "tamlings/ui/screens/RosterPages.h"
#include "tamlings/world/AvatarEntity.h"
#include "tamlings/world/TamlingsMiniMap.h"
#include "world.h"

// Pictures, sounds and lists are asked for during an outage. They must load by themselves afterwards, as must
// pictures in double size when the window moves to a large screen.
TEST_CASE("outage: whatever failed to load appears some seconds after it") {
    const auto sounds = make<core::SoundManager>();
    Sandbox box;
    InWorld d(box);
    const std::string assets = "/game/assets/";
    box.misbehave(assets, {.drop = true});
    box.misbehave("/training/manage_party/0", {.drop = true});

    const auto portrait = d.stage.add(make<ContentPicture>());
    portrait->path = assets + "tamlings/acornick_avatar.png";
    const auto creature = d.stage.add(make<AnimatedTamlingSprite>());
    creature->init(make<Tamling>(Value().set("sprite_back", assets + "tamlings/acornick_back.png")));
    const auto figure = make<AvatarEntity>(Value());
    const std::string people = assets + "avatars/sprites/male/";
    figure->init({"male", 0xffe2a971, people + "body/knight.png", people + "hair/spiky.png"});
    const auto thing = make<WorldSprite>(Value().set("path", assets + "world/things/WorldCampfire.png"));
    thing->startLoading();
    const auto sky = make<ParallaxLayerNew>(Value().set("imagePath", assets + "world/sky/ParallaxCave.png"));
    const auto map =
        d.stage.add(make<TamlingsMiniMap>(Value().set("path", assets + "world/maps/MinimapForest.png")));
    core::SoundManager::playMusic(assets + "music/battle_arena.mp3");
    RosterPages pages;
    int lists = 0;
    pages.load(d.app.get(), 0, 1, [&] { ++lists; });

    // Names what has really loaded, in a fixed order, so one string comparison covers everything.
    // Being there is not enough, as some objects show a substitute while they wait: the creature
    // has a default picture, and the thing a frame 100 wide.
    const auto here = [&] {
        std::string all;
        const auto note = [&all](const char* what, bool yes) {
            if (yes) all += std::string(what) + " ";
        };
        const Ref<Sound> music = core::SoundManager::currentMusic()->mp3Loader;
        note("portrait", bool(portrait->bitmap()));
        note("creature", creature->mainSprite() && creature->mainSprite() != picture("DefaultTamlingBack"));
        note("figure", figure->sprite && figure->regY > 0);
        note("thing", thing->frame(0) && thing->frame(0)->width() != 100);
        note("sky", bool(sky->picture()));
        note("map", map->width() > 100);
        note("music",
             music->state() == Sound::Completed && core::SoundManager::musicChannel()->position() > 0);
        // Exactly one, so the callback must not run again for the repeated attempts.
        note("list", lists == 1);
        return all;
    };
    d.run(30);
    CHECK(here() == "figure ");  // without clothes
    // Kept for comparison: after the outage the figure must get a new sprite, not just keep the
    // bare one.
    const auto naked = figure->sprite;
    box.behave();
    // Nothing is requested anew here, so whatever appears in these ten seconds comes from attempts
    // that the game repeats by itself.
    d.run(10);
    CHECK(here() == "portrait creature figure thing sky map music list ");
    CHECK(figure->sprite != naked);

    const auto fine = [&] {
        return std::string(portrait->bitmap()->finer() ? "portrait " : "") +
               (creature->bitmap->bitmap->finer() ? "creature " : "") +
               (figure->frame()->finer() ? "figure " : "") + (thing->frame(0)->finer() ? "thing " : "") +
               (sky->picture()->finer() ? "sky" : "");
    };
    CHECK(fine() == "");
    // Stands for a move to a large screen. The pictures are already loaded and must get their
    // finer versions within a second.
    device().screenHeight = 1080;
    d.run(1);
    CHECK(fine() == "portrait creature figure thing sky");
    // The device is shared with other tests, so the value must not stay behind.
    device().screenHeight = 0;
}

TEST_CASE("outage: what the player has chosen counts, though the server's answer was lost") {
    Sandbox box;
    InWorld d(box);
    const auto before = d.world().avatar->sheet();
    box.misbehave("/player_flash/setavatar", {.cut = true});
    send(d.app.get(), {.path = "/player_flash/setavatar/male/113/153/E0AC83"});
    CHECK(d.until([&] { return d.world().avatar->sheet() != before; }));

    // Makes sure that a talent which is available later comes from the reset and was not there
    // before.
    REQUIRE_FALSE(G::player->talentAvailable());
    box.misbehave("/talents/reset", {.cut = true});
    send(d.app.get(), {.path = "/talents/reset"});
    CHECK(d.until([] { return G::player->talentAvailable(); }));
}
