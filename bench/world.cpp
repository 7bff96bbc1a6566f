// The isometric engine: a large world under a moving camera, and paths through it.
#include <memory>
#include "core/engine/Viewport.h"
#include "pixman.h"

using namespace core::engine;

namespace {

// side x side cells: two of three have ground, and every second one a thing.
struct Land {
    Ref<App> program = make<App>(AppOptions{1280, 720});
    Ref<Viewport> viewport = program->stage->add(make<Viewport>(1280, 720));
    Ref<WorldZone> zone;
    explicit Land(int side) {
        static const char* names[] = {"FOREST_GRASS1", "FOREST_GRASS1B", "FOREST_GRASS1C",
                                      "BEACH_WATER1",  "RK_BOATGUIDE",   "RK_RAINFORESTGUARD",
                                      "BEACH_BOAT",    "RK_MOUNT_CUBE_2"};
        Value sprites, ground = Value::list(), items = Value::list();
        for (int i = 0; i < 8; ++i) {
            const std::string path = names[i];
            SpriteManager::setPreload("/" + path, picture("ASSET_WORLD_" + path));
            sprites.set(std::to_string(i + 1), Value().set("path", path).set("reg_y", i < 4 ? 0 : 60));
        }
        Random random(3);
        for (int x = 0; x < side; ++x)
            for (int y = 0; y < side; ++y) {
                const auto item = [&](int first) {
                    return Value().set("gsid", random.whole(first, first + 3)).set("x", x).set("y", y);
                };
                if ((x + y) % 3) ground.add(item(1));
                if (random.whole(0, 11) == 0) items.add(item(5));
            }
        const Value layers = Value::list({Value().set("name", "ground").set("depth", 2),
                                          Value().set("name", "items").set("sort_before_render", 1)});
        zone = make<WorldZone>(Value()
                                   .set("gridBounds", Value().set("width", side).set("height", side))
                                   .set("sprite_base_path", "/")
                                   .set("sprites", sprites)
                                   .set("layers_object", layers)
                                   .set("items_object", Value().set("ground", ground).set("items", items)));
        viewport->setWorldZone(zone);
        viewport->camera->put(corner({side / 2, side / 2}));
        frame();
        frame();
    }
    void frame() {
        viewport->camera->x += 9;  // as fast as the player walks
        viewport->camera->y -= 3;
        viewport->render(1 / 30.f);
        program->stage->render();
    }
};

struct Copy {
    std::unique_ptr<Image> of;
    int x, y;
};

}  // namespace

BUDGET("world: a frame of 20,000 things on 200 x 200 cells, the camera moves", 1, "of pixman's time") {
    Land land(200);
    std::vector<Copy> copies;
    const Point corner = land.viewport->worldToStage({});
    land.zone->grid().each({-corner.x - 304, -corner.y - 456, 1888, 1206},
                           [&](const Ref<WorldEntity>& entity) {
                               const Ref<const Bitmap> picture = entity->frame();
                               const Point at = corner + entity->corner(*picture);
                               copies.push_back({std::make_unique<Image>(picture), int(at.x), int(at.y)});
                           });
    const auto target = make<Bitmap>(1280, 720);
    const Image to(target);
    return ratio(
        101, [&] { land.frame(); },
        [&] {
            target->clear(0xff000000);
            for (const Copy& one : copies)
                pixman_image_composite32(PIXMAN_OP_OVER, one.of->image, nullptr, to.image, 0, 0, 0, 0, one.x,
                                         one.y, one.of->bitmap->width(), one.of->bitmap->height());
        });
}

BUDGET("world: the same on ten times as many cells", 1.15, "times as long") {
    Land small(200), large(632);
    return ratio(
        101, [&] { large.frame(); }, [&] { small.frame(); });
}

BUDGET("world: a way through a maze of 200 x 200 cells, or none", 4, "ms") {
    Pathfinder open(200, 200);
    for (int wall = 10; wall < 200; wall += 10)
        for (int y = 0; y < 200; ++y) open.setBlocked({wall, y}, y != (wall / 10 % 2 ? 199 : 0));
    Pathfinder closed = open;
    for (int y = 0; y < 200; ++y) closed.setBlocked({190, y});
    const auto search = [](Pathfinder& finder) {
        return steady(9, [&] { finder.findPath({0, 0}, {199, 199}, Pathfinder::Astar); });
    };
    return std::max(search(open), search(closed));
}
