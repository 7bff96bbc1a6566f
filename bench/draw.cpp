// Drawing. For limits "of pixman's time", pixman draws the same pictures in the same run.
#include "pixman.h"
#include "platform/draw/render.h"
#include <cmath>
#include <memory>

namespace {

// An isometric world: two layers of diamonds, with things on them.
struct World {
    Ref<Stage> stage = make<Stage>(1280, 720);
    Ref<Container> land = stage->add(make<Container>());
    World() {
        static const char* ground[] = {"ASSET_WORLD_FOREST_GRASS1", "ASSET_WORLD_FOREST_GRASS1B",
                                       "ASSET_WORLD_FOREST_GRASS1C", "ASSET_WORLD_BEACH_WATER1"};
        static const char* things[] = {"ASSET_WORLD_RK_HOUSE_DOCK", "ASSET_WORLD_BEACH_BOAT",
                                       "ASSET_WORLD_RK_BOATGUIDE", "ASSET_WORLD_RK_MOUNT_CUBE_2"};
        Random random(3);
        for (int i = 0; i < 1658; ++i)
            put(ground[i % 4], i % 18 * 76 + (i / 18 & 1 ? 0 : -38), i / 18 % 40 * 19 - 19);
        for (int i = 0; i < 140; ++i) put(things[i % 4], random.whole(0, 1130), random.whole(0, 520));
    }
    void put(const char* name, int x, int y) {
        auto part = land->add(make<Picture>(picture(name)));
        part->x = float(x);
        part->y = float(y);
    }
};

}  // namespace

BUDGET("world frame 1280 x 720, all of it moving", 0.7, "of pixman's time") {
    World w;
    std::vector<std::unique_ptr<Image>> pictures;
    for (auto& c : w.land->children())
        pictures.push_back(std::make_unique<Image>(static_cast<Picture&>(*c).bitmap));
    auto target = make<Bitmap>(1280, 720);
    Image to(target);
    return ratio(
        101,
        [&] {
            w.land->x = 1 - w.land->x;
            w.stage->render();
        },
        [&] {
            target->clear(0xff000000);
            for (int i = 0; i < w.land->count(); ++i) {
                const Image& p = *pictures[size_t(i)];
                pixman_image_composite32(PIXMAN_OP_OVER, p.image, nullptr, to.image, 0, 0, 0, 0,
                                         int(w.land->at(i)->x), int(w.land->at(i)->y), p.bitmap->width(),
                                         p.bitmap->height());
            }
        });
}

BUDGET("battle particles: turned, scaled, half transparent", 0.25, "of pixman's time") {
    auto stage = make<Stage>(1280, 720);
    auto spark = make<Bitmap>(256, 256);
    Shape glow;
    glow.fill(Gradient::around({128, 128}, 120, {{0, 0xffffffff}, {0.4f, 0xd0ff8020}, {1, 0x00ff8020}}))
        .circle(128, 128, 120);
    spark->draw(glow);
    for (int i = 0; i < 24; ++i) {
        auto layer = stage->add(make<Container>());
        layer->x = 640 + float(i % 5 - 2) * 60;
        layer->y = 360;
        layer->scaleX = layer->scaleY = (200 + 280 * float(i) / 23) / 256;
        layer->alpha = 0.5f;
        auto p = layer->add(make<Picture>(spark));
        p->x = p->y = -128;
    }
    auto target = make<Bitmap>(1280, 720);
    Image from(spark), to(target);
    const pixman_color_t half{0, 0, 0, 0x8000};
    auto* mask = pixman_image_create_solid_fill(&half);
    const double r = ratio(
        31,
        [&] {
            for (auto& c : stage->children()) c->rotation += 3;
            stage->render();
        },
        [&] {
            target->clear(0xff000000);
            for (auto& layer : stage->children()) {
                const Matrix place = layer->matrix() * Matrix::shift(-128, -128), back = place.inverse();
                const Rect box = place * Rect{0, 0, 256, 256};
                const int x = std::max(0, int(box.x)), y = std::max(0, int(box.y));
                from.turn(back);
                pixman_image_composite32(PIXMAN_OP_OVER, from.image, mask, to.image, x, y, 0, 0, x, y,
                                         std::min(1280, int(box.right()) + 1) - x,
                                         std::min(720, int(box.bottom()) + 1) - y);
            }
        });
    pixman_image_unref(mask);
    return r;
}
