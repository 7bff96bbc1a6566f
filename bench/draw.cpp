// Drawing, against pixman doing the same copies in the same run.
#include "bench.h"
#include "platform/draw/render.h"
#include <cmath>
#include <memory>
#include <pixman.h>

namespace {

struct Canvas {  // a bitmap as pixman sees it
    Ref<const Bitmap> bitmap;
    pixman_image_t* image;
    explicit Canvas(Ref<const Bitmap> b)
        : bitmap(b),
          image(pixman_image_create_bits(PIXMAN_a8r8g8b8, b->width(), b->height(),
                                         const_cast<uint32_t*>(b->pixels()), b->stride() * 4)) {}
    Canvas(const Canvas&) = delete;
    ~Canvas() { pixman_image_unref(image); }
};

// An isometric land: ground of diamonds in rows, and things standing on it.
struct World {
    Ref<Stage> stage = make<Stage>(1280, 720);
    Ref<Container> land = stage->add(make<Container>());
    World() {
        static const char* ground[] = {"ASSET_WORLD_FOREST_GRASS1", "ASSET_WORLD_FOREST_GRASS1B",
                                       "ASSET_WORLD_FOREST_GRASS1C", "ASSET_WORLD_BEACH_WATER1"};
        static const char* things[] = {"ASSET_WORLD_RK_HOUSE_DOCK", "ASSET_WORLD_BEACH_BOAT",
                                       "ASSET_WORLD_RK_BOATGUIDE", "ASSET_WORLD_RK_MOUNT_CUBE_2"};
        Random r(3);
        for (int i = 0; i < 1658; ++i)
            put(ground[i % 4], i % 18 * 76 + (i / 18 & 1 ? 0 : -38), i / 18 % 40 * 19 - 19);
        for (int i = 0; i < 140; ++i) put(things[i % 4], r.whole(0, 1130), r.whole(0, 520));
    }
    void put(const char* name, int x, int y) {
        auto p = land->add(make<Picture>(picture(name)));
        p->x = float(x);
        p->y = float(y);
    }
};

}  // namespace

BUDGET("world frame 1280 x 720, all of it moving", 0.7, "of pixman's time") {
    World w;
    std::vector<std::unique_ptr<Canvas>> pictures;
    for (auto& c : w.land->children())
        pictures.push_back(std::make_unique<Canvas>(static_cast<Picture&>(*c).bitmap));
    auto target = make<Bitmap>(1280, 720);
    Canvas to(target);
    auto scroll = [&] {
        w.land->x = 1 - w.land->x;
        w.stage->render();
    };
    scroll();
    scroll();
    if (getenv("VERBOSE"))
        w.stage->screen().savePng("/tmp/canvas/world.png"), printf("%f ms\n", median(100, scroll));
    return ratio(101, scroll, [&] {
        target->clear(0xff000000);
        for (int i = 0; i < w.land->count(); ++i) {
            auto& c = *w.land->at(i);
            pixman_image_composite32(PIXMAN_OP_OVER, pictures[size_t(i)]->image, nullptr, to.image, 0, 0, 0,
                                     0, int(c.x), int(c.y), pictures[size_t(i)]->bitmap->width(),
                                     pictures[size_t(i)]->bitmap->height());
        }
    });
}

BUDGET("paused world", 0.1, "ms") {
    World w;
    w.stage->render();
    w.stage->render();
    return median(501, [&] { w.stage->render(); });
}
