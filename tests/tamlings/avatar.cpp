/*
 * Checks the pictures of players and their creatures by drawing them into bitmaps and comparing
 * hashes or single pixels. Since pictures load in the background, a test changes a look, waits
 * until the figure is ready or no job is pending, and only then draws. The tests also change the
 * data behind a tile while it is shown, and click places that hold nothing.
 */
#include "popup.h"
#include "tamlings/ui/creatures/AvatarTile.h"
#include "tamlings/ui/creatures/TamlingCard.h"
#include "tamlings/ui/creatures/UIPlayerAvatarPreview.h"

namespace {

const std::string people = "/game/assets/avatars/sprites/male/";
// Uses "people" and so must stay below it: globals of one file are initialised in the order they
// are written.
const AvatarLook ranger{"male", 0xffe2a971, people + "body/ranger.png", people + "hair/tousled.png"};

// The order of the bytes matters, not just their sum, because the hash is multiplied before each
// byte is added. Overflow simply wraps around, as unsigned numbers do.
uint64_t print(const Bitmap& b) {  // a hash of the pixels
    uint64_t h = 0;
    for (unsigned char c : b.straight()) h = h * 1099511628211u + c;
    return h;
}

}  // namespace

TEST_CASE("avatar: a figure has every part of its latest look") {
    Play play;
    auto a = make<UIPlayerAvatarPreview>();
    Count updated(a->signalUpdated);
    std::vector<uint64_t> looks;
    // Adds one hash per look: 0 is empty, 1 the ranger, 2 another skin, 3 other hair and 4 another
    // outfit. Later lines use these places.
    const auto take = [&](const AvatarLook& look) {
        a->init(look);
        play.until([&] { return a->ready(); });
        looks.push_back(print(*a->getAccountPortrait(0, 85, 85)));
    };
    take({});
    CHECK(updated.n == 1);  // at once, because nothing must be loaded
    take(ranger);
    AvatarLook other = ranger;
    other.skinColor = 0xff8a5a3a;
    take(other);
    other.headPath = people + "hair/spiky.png";
    take(other);
    other.outfitPath = people + "body/knight.png";
    take(other);
    // Compares all 10 pairs of the five looks; two equal hashes would mean that a changed part did
    // not reach the portrait.
    for (size_t i = 0; i < looks.size(); ++i)
        for (size_t j = 0; j < i; ++j) CHECK(looks[i] != looks[j]);

    a->init({"male", 0xff8a5a3a, people + "body/captain.png", "/"});
    a->init(ranger);  // another look while the clothes are loading
    play.until([] { return pendingJobs() == 0; });
    play.run(0.1);
    // Five looks were taken above, and these two calls of init() add only one signal: the
    // captain's look was replaced before it was complete and is not announced.
    CHECK(updated.n == 6);
    CHECK(print(*a->getAccountPortrait(0, 85, 85)) == looks[1]);

    other = ranger;  // missing clothes are left out
    other.outfitPath = people + "body/nothing.png";
    a->init(other);
    play.until([&] { return a->ready(); });
    // A picture that cannot be loaded must not hold the figure back: it still becomes ready and
    // sends its signal.
    CHECK(updated.n == 7);
}

TEST_CASE("avatar: it blinks on the stage, but never in a portrait") {
    Play play;
    auto a = play.stage.add(make<UIPlayerAvatarPreview>());
    a->init(ranger);
    play.until([&] { return a->ready(); });
    const auto now = [&] {
        auto b = make<Bitmap>(200, 300);
        b->draw(*a);
        return print(*b);
    };
    const uint64_t open = now(), portrait = print(*a->getAccountPortrait());
    int shut = 0;
    // 600 steps of a thirtieth of a second are 20 seconds. A frame that differs from the open eyes
    // counts as shut, and 6 to 89 of them are accepted.
    for (int i = 0; i < 600; ++i) {
        play.run(1. / 30);
        if (now() == open) continue;
        ++shut;
        // Every second shut frame, beginning with the first, also takes a portrait, which must
        // look the same as before.
        if (shut % 2) CHECK(print(*a->getAccountPortrait()) == portrait);
    }
    CHECK(shut > 5);
    CHECK(shut < 90);
    a->reset();
    CHECK_FALSE(a->ready());
    CHECK(a->count() == 0);
    // Runs on after the reset, so that a blink still planned would meet the emptied figure here.
    play.run(5);
}

TEST_CASE("avatar: tiles follow their creature") {
    Play play;
    auto t =
        make<Tamling>(json(R"({"name": "<b>Ram</b>", "level": 14, "max_health": 100, "current_health": 100,
        "sprite_avatar": "/game/assets/tamlings/cinderam_avatar.png"})"));
    // The first wait lets the tile notice its changed creature and ask for a picture, the second
    // lets it load, and the third lets it appear.
    const auto picture = [&](DisplayObject& object) {
        play.run(0.1);
        play.until([] { return pendingJobs() == 0; });
        play.run(0.1);
        auto b = make<Bitmap>(65, 65);
        b->draw(object);
        return b;
    };
    // Judges one pixel by its red and blue: 120 and 115 differ by 5 and count as grey, 200 and 90
    // do not.
    const auto grey = [](const Bitmap& b) {
        const uint32_t c = b.pixel(22, 24).argb;
        return std::abs(int(c >> 16 & 255) - int(c & 255)) < 8;
    };
    auto tile = play.stage.add(make<TamlingAvatar>());
    const uint64_t empty = print(*picture(*tile));
    CHECK(tile->disabled());
    tile->init(t);
    CHECK_FALSE(grey(*picture(*tile)));
    CHECK(play.shows("14"));
    play.move({20, 20});
    play.run(1);
    CHECK(play.shows("<b>Ram</b>"));  // exactly as the player has typed it
    t->isDead = true;
    CHECK(grey(*picture(*tile)));
    ++t->level;
    t->spriteAvatar = "/game/assets/tamlings/narlet_avatar.png";
    t->isDead = false;
    const uint64_t narlet = print(*picture(*tile));
    CHECK(play.shows("15"));
    // A path with ".." is not to be loaded, and the tile must not go on showing the picture it had
    // before.
    t->spriteAvatar = "/../secret.png";
    CHECK(print(*picture(*tile)) != narlet);
    tile->init(nullptr);
    CHECK(print(*picture(*tile)) == empty);

    auto next = play.stage.add(make<UIFightResultsTamlingAvatar>());
    next->x = 100;
    next->useNextEvo = next->useEvoName = true;
    t->nextEvolutionName = "Flareram";
    next->init(t);
    play.move({120, 20});
    play.run(1);
    CHECK(play.shows("Flareram"));
    t->level = 31;  // after its last evolution
    play.run(0.1);
    // Leaves the tile and comes back, so that the tooltip is made again with the new level.
    play.move({300, 300});
    play.move({120, 20});
    play.run(1);
    CHECK(play.shows("??????"));
}

TEST_CASE("avatar: an empty place can be clicked without harm") {
    Play play;
    auto pane = play.stage.add(make<core::Panel>());
    const std::vector<Ref<core::UIBitmapButton>> places{
        pane->put(make<TamlingAvatar>(), 0, 0), pane->put(make<UIFightResultsTamlingAvatar>(), 100, 0),
        pane->put(make<FriendAvatar>(), 200, 0), pane->put(make<TamlingCard>(), 300, 0)};
    static_cast<TamlingCard*>(places[3].get())->init(nullptr);
    play.stage.remove(pane);  // removes it for a moment
    play.stage.add(pane);
    // The places are clicked first as they are, disabled, and then enabled by hand though they
    // still hold nothing.
    for (const bool enabled : {false, true})
        for (auto& place : places) {
            if (enabled) place->setDisabled(false);
            CHECK(place->disabled() == !enabled);
            play.click(Point{place->x + 20, 20});
            play.run(0.5);
            CHECK_FALSE(play.shows("tooltip"));
        }
}
