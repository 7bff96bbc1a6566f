/*
 * Gives the world engine its ready pictures and its breathing creature. registerWorldSprites hands
 * over single finished sprites for fixed names, a factory for one sprite type, and a table of
 * pictures under the paths that maps use. A TamlingSprite works in two steps: its constructor
 * prepares the rhythm of the breath, and arrived later turns the loaded picture into a sheet with
 * one frame. Both steps share the factor tallest, so that the picture has room for the stretching.
 */
#include "tamlings/world/worldSprites.h"
#include <algorithm>

namespace tamlings {
using core::engine::SpriteManager;
using core::engine::WorldSprite;

// ---- Tamlings

namespace world {

// It breathes: narrower and taller, and back again.
TamlingSprite::TamlingSprite(const Value& record, int highest) : WorldSprite(record), highest_(highest) {
    constexpr int breath = 30;  // frames to breathe in, and again to breathe out
    // The two end positions occur once in a cycle, so the breath does not halt there. With 30
    // steps this makes 58 entries: in runs from 0 to 29, then from 28 down to 1, and the next
    // cycle begins at 0. At 29 the part is 1, which gives a width of 0.92 and a height of 1.08.
    for (int k = 0; k < 2 * breath - 2; ++k) {
        const int in = k < breath ? k : 2 * breath - 2 - k;
        const float part = ease(Ease::SineInOut, float(in) / float(breath - 1));
        stretches.push_back({1 - 0.08f * part, 1 + (tallest - 1) * part});
    }
    // The movement lies in the stretches alone: all 58 frames show picture 0. At 30 frames a
    // second one breath takes a little under two seconds.
    frames.assign(stretches.size(), 0);
    animDelay = 1 / 30.f;
}
void TamlingSprite::arrived(const Ref<const Bitmap>& picture) {
    if (!picture) return;  // no Tamling
    // Shrinks but does not enlarge: with a limit of 1000, a picture 2000 pixels high gets 0.5, and
    // one of 400 keeps its size.
    const float size = std::min(1.f, float(highest_) / float(picture->height()));
    const float width = size * float(picture->width()), height = size * float(picture->height());
    const auto still = make<Bitmap>(int(width), int(tallest * height));
    still->refine();
    // The bitmap is higher than the picture by the factor tallest. The shift puts the picture on
    // the lower edge and leaves the spare room above it: a height of 1000 gives a bitmap of 1080
    // and a shift of 80.
    still->draw(*picture, {.matrix = {size, 0, 0, size, 0, float(still->height()) - height}});
    frameWidth = still->width();
    frameHeight = still->height();
    setSheet(still);
}

}  // namespace world

// ---- embedded pictures

static constexpr struct {
    const char *path, *picture;  // below /game/assets/world/; name of the embedded picture
} embedded[] = {
    {"town_new/interiors/house floor.png", "BRINDLE_HOUSE_FLOOR"},
    {"tamlian_forest_new/tiles/grass/grass1.png", "FOREST_GRASS1"},
    {"tamlian_forest_new/tiles/grass/grass1b.png", "FOREST_GRASS1B"},
    {"tamlian_forest_new/tiles/grass/grass1c.png", "FOREST_GRASS1C"},
    {"gemma/ground/dirt1a.png", "GEMMA_DIRT1A"},
    {"gemma/mountgemma/gemma_twl1.png", "GEMMA_TWL1"},
    {"gemma/mountgemma/gemma_tc3.png", "GEMMA_TC3"},
    {"beach/beach_tiles/water_transition/wte.png", "BEACH_WTE"},
    {"beach/beach_tiles/water_transition/wtk.png", "BEACH_WTK"},
    {"beach/beach_tiles/water_transition/wtn.png", "BEACH_WTN"},
    {"beach/beach_tiles/water_transition/wto.png", "BEACH_WTO"},
    {"beach/beach_tiles/water_transition/wtc.png", "BEACH_WTC"},
    {"rookmere/town/house_dock.png", "RK_HOUSE_DOCK"},
    {"rookmere/town/dock.png", "RK_TOWN_DOCK"},
    {"beach/items/beach_boat.png", "BEACH_BOAT"},
    {"beach/items/dock_planks.png", "BEACH_DOCK_PLANKS"},
    {"beach/items/beach_boat_guide.png", "BEACH_BOAT_GUIDE"},
    {"rookmere/town/wave-decal-1-ani.png", "RK_WAVE_DECAL1"},
    {"rookmere/town/wave-decal-2-ani.png", "RK_WAVE_DECAL2"},
    {"beach/beach_tiles/water_3.png", "BEACH_WATER3"},
    {"beach/beach_tiles/water_1.png", "BEACH_WATER1"},
    {"beach/beach_tiles/water_transition/dark_w_b.png", "BEACH_DARK_W_B"},
    {"rookmere/npc/boatguide.png", "RK_BOATGUIDE"},
    {"misc/jungle_grass_4.png", "JUNGLE_GRASS4"},
    {"misc/jungle_grass_1.png", "JUNGLE_GRASS1"},
    {"misc/rk_mnt_cube_w.png", "RK_MOUNT_CUBE_W"},
    {"misc/rk_mnt_cube_2.png", "RK_MOUNT_CUBE_2"},
    {"rookmere/npc/rainforestguard.png", "RK_RAINFORESTGUARD"},
};

static Ref<WorldSprite> healIcon() {
    // The icon is drawn into a clone, so the background picture itself stays as it is.
    const auto sign = picture("VisitingHealBG")->clone();
    sign->put(*picture("VisitingHealIcon"), 0, 0);
    return make<WorldSprite>(Ref<const Bitmap>(sign));
}
static Ref<WorldSprite> healSparkle() {
    constexpr int side = 17;
    const auto large = picture("HealSparkleSheet");
    // Fits the three frames into 51 pixels: a sheet 102 wide is halved. Height uses the same
    // factor, and what then lies below 17 pixels is cut off.
    const float scale = side * 3 / float(large->width());
    const auto sheet = make<Bitmap>(side * 3, side);
    sheet->draw(*large, {.matrix = {scale, 0, 0, scale, 0, 0}, .smooth = true});
    sheet->colorTransform({0, 0, side * 3, side}, {1, 1, 1, 0.9f});
    const auto sprite = make<WorldSprite>(
        Value().set("frames", "0,1,2").set("frame_width", side).set("sheet_dir", 1).set("anim_frequency", 1));
    sprite->setSheet(sheet);
    return sprite;
}

void registerWorldSprites() {
    SpriteManager::setSpecial("healIcon", healIcon());
    SpriteManager::setSpecial("virtueIcon", make<WorldSprite>(picture("VisitingVirtueIcon")));
    SpriteManager::setSpecial("healSparkle", healSparkle());
    // Unlike the special sprites above, which are made once here, this function makes a new sprite
    // from the record it is given.
    SpriteManager::addSpriteType("houseTamling", [](const Value& record) -> Ref<WorldSprite> {
        return make<world::TamlingSprite>(record);
    });
    // Both halves of a row are short forms. "misc/jungle_grass_4.png" is entered as
    // "/game/assets/world/misc/jungle_grass_4.png", with the picture ASSET_WORLD_JUNGLE_GRASS4.
    for (const auto& known : embedded)
        SpriteManager::setPreload("/game/assets/world/" + std::string(known.path),
                                  picture("ASSET_WORLD_" + std::string(known.picture)));
}

}  // namespace tamlings
