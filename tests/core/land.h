// A small zone of coloured rectangles, with a viewport.
#pragma once
#include "core/engine/Viewport.h"
#include "driver.h"
#include "platform/data/amf3.h"
#include "platform/data/deflate.h"
#include "test.h"

using namespace core::engine;

inline std::string mapFile(const Value& map) { return deflate(toAmf3(map)); }

// Sprites: 1 is red and 2 is green, both as large as a cell. 3 is blue, 20 x 60, and stands on its lower
// edge. 4 has three frames.
struct Land {
    static constexpr const char* map =
        R"({"id":7,"gridBounds":{"width":20,"height":20},"sprite_base_path":"/",
        "sprites":{"1":{"path":"red"},"2":{"path":"green"},"3":{"path":"blue","reg_x":10,"reg_y":60},
            "4":{"path":"film","frames":"0,1,2","anim_frequency":3,"sheet_dir":1,"frame_width":10}},
        "layers_object":[{"name":"ground","depth":5},{"name":"items","depth":1,"sort_before_render":1},
            {"name":"top","depth":0,"visible":false}],
        "items_object":{"items":[]}})";
    Driver d{400, 300};
    Ref<Viewport> viewport = make<Viewport>(400, 300);
    Ref<WorldZone> zone;

    explicit Land(const std::string& items = "{}", const Value& more = {}) {
        const auto film = make<Bitmap>(30, 10, 0xffff0000);
        film->fill({10, 0, 10, 10}, 0xff00ff00);
        film->fill({20, 0, 10, 10}, 0xff0000ff);
        SpriteManager::setPreload("/red", make<Bitmap>(76, 38, 0xffff0000));
        SpriteManager::setPreload("/green", make<Bitmap>(76, 38, 0xff00ff00));
        SpriteManager::setPreload("/blue", make<Bitmap>(20, 60, 0xff0000ff));
        SpriteManager::setPreload("/film", film);
        d.stage.add(viewport);
        Value m = json(map).set("items_object", json(items));
        for (const auto& key : more.members()) m.set(key.name, key.value);
        const Parsed p = readMap(mapFile(m));
        REQUIRE(p.error == "");
        zone = make<WorldZone>(p.value);
        viewport->setWorldZone(zone);
        viewport->camera->put(corner({10, 10}));
        look();
        look();  // new pictures are loaded now, and shown the next time
    }
    void look(float seconds = 0) {
        viewport->render(seconds);
        d.stage.render();
    }
    uint32_t color(Point place) {  // at a place in the world
        const Point p = viewport->worldToStage(place);
        return d.stage.screen().pixel(int(p.x), int(p.y)).argb & 0xffffff;
    }
};
