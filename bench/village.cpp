// The village with all its art, and people who walk about in it.
#include <cstring>
#include "bench.h"
#include "core/engine/Viewport.h"
#include "platform/data/file.h"
#include "platform/data/json.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/world/AvatarEntity.h"
#include "tamlings/world/worldSprites.h"

using namespace core::engine;
using tamlings::AvatarEntity;

namespace {

struct Village {
    Ref<App> program;
    tamlings::TamlingsGlobals globals;
    Ref<Viewport> view;
    Ref<WorldZone> zone;
    std::vector<Ref<AvatarEntity>> people;

    Village(int width, int height, int figures) : program(make<App>(AppOptions{width, height, 4})) {
        view = program->stage->add(make<Viewport>(width, height));
        tamlings::registerWorldSprites();
        std::string text;
        readFile("assets/world/zones/village.json", text);
        const Value map = parseJson(text).value;
        for (const auto& sprite : map["sprites"].members()) {
            const std::string path = "/game/assets/" + sprite.value["relative_path"].toText();
            std::string bytes;
            if (!SpriteManager::getPreload(path) && readFile(CONTENT + path, bytes))
                SpriteManager::setPreload(path, decodePicture(bytes.data(), bytes.size()));
        }
        zone = make<WorldZone>(map);
        const Cell middle = zone->zonesIn["default"].cell;
        for (int i = 0; i < figures; ++i) {
            const auto somebody = make<AvatarEntity>();
            somebody->init({i % 2 ? "male" : "female", i % 3 ? 0xffe2a971 : 0xff7f5027});
            somebody->put(core::engine::middle({middle.x + i % 9 - 4, middle.y + i / 9 - 3}));
            zone->additionalRenderItems.push_back(somebody);
            people.push_back(somebody);
        }
        view->setWorldZone(zone);
        if (!people.empty()) view->camera->follow(people[0].get());
        for (int i = 0; i < 60; ++i) frame();
    }
    void frame() {
        for (const auto& somebody : people) {
            if (!somebody->walking()) {
                const Cell c = somebody->cell();
                const Cell to{c.x + dice().whole(-6, 6), c.y + dice().whole(-6, 6)};
                somebody->travelPath(zone->pathfinder.findPath(c, middle(to), 0).path);
            }
            somebody->step(1 / 30.f);
        }
        view->render(1 / 30.f);
        program->stage->render();
    }
    // How long a frame takes, told in copies of the screen's pixels.
    double copies() {
        const Bitmap& screen = program->stage->screen();
        std::vector<char> copy(size_t(screen.stride() * screen.height()) * 4);
        const double frames = median(60, [&] { frame(); });
        return frames / median(60, [&] { std::memcpy(copy.data(), screen.pixels(), copy.size()); });
    }
};

}  // namespace

BUDGET("village, 60 figures walking, the camera moving, 1280 x 720", 8, "copies") {
    return Village(1280, 720, 60).copies();
}
BUDGET("village, 60 figures walking, the camera moving, 1920 x 1080", 10, "copies") {
    return Village(1920, 1080, 60).copies();
}
