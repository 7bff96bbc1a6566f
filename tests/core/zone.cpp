#include <array>
#include "core/data/GameGlobals.h"
#include "core/display/StageProxy.h"
#include "core/engine/Viewport.h"
#include "driver.h"
#include "gallery/world.h"
#include "platform/sound-ears.h"
#include "sandbox.h"
#include "test.h"

using namespace core::engine;

namespace {

// The content server, with a sample zone on the stage.
struct Sample {
    Sandbox box;
    Driver d{1136, 640};
    Ref<Container> world;
    Viewport* viewport = nullptr;
    explicit Sample(const std::string& zone) {
        core::GameGlobals::cdnURL = box.url;
        world = d.stage.add(gallery::world(zone));
        viewport = static_cast<Viewport*>(world->at(0).get());
        d.until([&] { return bool(viewport->currentWorldZone()); });
        arrive();
    }
    ~Sample() { core::GameGlobals::cdnURL.clear(); }
    void arrive() {  // waits for all visible pictures
        do d.run(0.2);
        while (pendingJobs() > 0 && d.until([] { return pendingJobs() == 0; }));
    }
    WorldZone& zone() { return *viewport->currentWorldZone(); }
    Ref<WorldEntity> walker() { return zone().additionalRenderItems[1]; }
};

// Draws a map by the simplest rules: everything, however far away, layer by layer from back to front.
Ref<Bitmap> painted(const Value& map, Point camera, int width, int height) {
    std::map<std::string, Ref<Bitmap>> pictures;
    auto canvas = make<Bitmap>(width, height, 0xff000000);
    std::vector<Value> layers = map["layers_object"].items();
    std::stable_sort(layers.begin(), layers.end(),
                     [](auto& a, auto& b) { return a["depth"].toInt() > b["depth"].toInt(); });
    for (const Value& layer : layers) {
        struct Thing {
            std::array<int, 6> order;
            Ref<Bitmap> picture;
            int x, y;
        };
        std::vector<Thing> things;
        for (const Value& i : map["items_object"].at(layer["name"].text()).items()) {
            if (i.has("renderable") && !i["renderable"].toBool()) continue;
            const Value& sprite = map["sprites"].at(i["gsid"].toText());
            const bool flip = i["hflip"].toBool();
            const std::string path = "build/content/game/assets/" + sprite["relative_path"].toText();
            Ref<Bitmap>& b = pictures[path + (flip ? "<" : "")];
            if (!b) {
                const std::string bytes = fileText(path);
                b = decodePicture(bytes);
                if (flip) b->flip(Bitmap::Flip::LeftRight);
            }
            const double x = i["wx"].toDouble(i["x"].toInt() * 38), y = i["wy"].toDouble(i["y"].toInt() * 38),
                         z = i["z"].toInt();
            const int cx = int(x / 38), cy = int(y / 38);
            const double sx = x - y, sy = (x + y) / 2;
            const auto whole = [](double v) { return int(std::floor(v + 0.28)); };
            things.push_back({{whole(sy + sprite["reg_y"].toInt()), whole(sx), int(z), cx + cy, cx - cy,
                               -int(things.size())},
                              b,
                              whole(sx) - b->width() / 2 - int(camera.x) + width / 2,
                              whole(sy - z) - int(camera.y) + height / 2});
        }
        std::sort(things.begin(), things.end(), [](auto& a, auto& b) { return a.order < b.order; });
        for (const Thing& t : things) canvas->put(*t.picture, t.x, t.y);
    }
    return canvas;
}

}  // namespace

TEST_CASE("zone: the viewport shows the same as a simple painter") {
    Sandbox box;
    core::GameGlobals::cdnURL = box.url;
    for (const std::string name : {"village", "forest", "ruins", "shore", "rookmere", "jungle", "chamber"}) {
        CAPTURE(name);
        // Without the sky, which moves, and with waves that stand still.
        Value map = parseJson(fileText("build/drawn/world/zones/" + name + ".json")).value,
              sprites = map["sprites"];
        for (const auto& s : map["sprites"].members())
            sprites.set(s.name, Value(s.value).set("frames", nullptr));
        map.set("items_object", Value(map["items_object"]).set("sky", Value::list())).set("sprites", sprites);

        Driver d;
        const auto viewport = d.stage.add(make<Viewport>(1136, 640));
        viewport->setWorldZone(make<WorldZone>(map));
        const Cell start = readCell(map["zones_in"]["default"]);
        for (Cell c : {Cell{0, 0}, {-8, -8}, {8, -12}, {-9, 4}, {9, 5}}) {  // from these places
            viewport->camera->put(middle({start.x + c.x, start.y + c.y}));
            viewport->render(0);
            d.until([] { return pendingJobs() == 0; });
            viewport->render(0);
            d.stage.render();
            const auto expected = painted(map, viewport->camera->screen(), 1136, 640);
            int wrong = 0;
            for (int y = 0; y < 640; ++y)
                for (int x = 0; x < 1136; ++x)
                    wrong += !(expected->pixel(x, y) == d.stage.screen().pixel(x, y));
            CHECK(wrong == 0);
            if (wrong) expected->savePng((d.shot("zone-wrong") + ".expected.png").c_str());
        }
    }
    core::GameGlobals::cdnURL.clear();
}

TEST_CASE("zone: pictures of the samples") {
    for (const char* name :
         {"village", "forest", "ruins", "shore", "rookmere", "jungle", "chamber", "garden"}) {
        Sample s(name);
        s.d.shot(name);
        const Bitmap& b = s.d.stage.screen();
        int black = 0;
        for (int y = 0; y < b.height(); y += 8)
            for (int x = 0; x < b.width(); x += 8) black += b.pixel(x, y).argb == 0xff000000;
        CHECK(black == 0);  // the sky fills everything behind the ground
    }
}

// The number of pixels of `a` that differ from those of `b` at this offset.
static int different(const Bitmap& a, const Bitmap& b, int right = 0, int down = 0) {
    const auto far = [](Color p, Color q) {
        int most = 0;
        for (int part = 0; part < 32; part += 8)
            most = std::max(most, std::abs(int(p.argb >> part & 255) - int(q.argb >> part & 255)));
        return most > 1;  // blended colours may be rounded differently
    };
    int n = 0;
    for (int y = 0; y < a.height() - down; ++y)
        for (int x = 0; x < a.width() - right; ++x) n += far(a.pixel(x, y), b.pixel(x + right, y + down));
    return n;
}

TEST_CASE("zone: enlarged ground has no gaps, and nothing trembles while the camera moves") {
    Sample s("village");
    s.world->at(1)->visible = false;  // it shows the player's position
    s.viewport->camera->follow(nullptr);
    const Point middle = s.viewport->camera->place();
    const auto seen = [&](Point way, Color behind) {
        s.zone().bgColor = behind;
        s.viewport->camera->put(middle + toLand(way));
        s.viewport->render(0);
        s.d.stage.render();
        return s.d.stage.screen().clone();
    };
    for (const float scale : {1.25f, 1.5f, 2.f}) {
        CAPTURE(scale);
        s.world->scaleX = s.world->scaleY = scale;
        core::StageProxy::resize(1136 / scale, 640 / scale, scale);
        const auto before = seen({0, 0}, 0xff000000);
        CHECK(different(*before, *seen({0, 0}, 0xffffffff)) == 0);
        CHECK(different(*seen({4, 8}, 0xff000000), *before, int(4 * scale), int(8 * scale)) == 0);
    }
    core::StageProxy::init(s.d.stage);
}

TEST_CASE("zone: a player walks round things, drags the view and reads names") {
    Sample s("village");
    const auto at = [&](Cell c) { return s.viewport->worldToStage(middle(c)); };
    const Cell start = s.walker()->cell();
    Cell goal = start;  // the farthest free ground in view to which no straight line leads
    for (int x = start.x - 13; x < start.x + 13; ++x)
        for (int y = start.y - 13; y < start.y + 13; ++y) {
            const Cell c{x, y};
            const bool inView = Rect{40, 40, 1056, 560}.has(at(c)) && !s.viewport->entityAt(at(c));
            const int far = std::abs(x - start.x) + std::abs(y - start.y),
                      before = std::abs(goal.x - start.x) + std::abs(goal.y - start.y);
            const auto way = [&](auto mode) { return s.zone().pathfinder.findPath(start, c, mode).result; };
            if (inView && far > before && way(Pathfinder::LineDraw) != PathfinderData::Found &&
                way(Pathfinder::Astar) == PathfinderData::Found)
                goal = c;
        }
    REQUIRE(!(goal == start));
    s.d.click(at(goal));
    bool free = true;
    s.d.until([&] {
        free &= !s.zone().pathfinder.getBlocked(s.walker()->cell());
        return s.walker()->cell() == goal;
    });
    CHECK(free);
    s.d.run(0.5);
    CHECK(s.walker()->place().x == middle(goal).x);
    const Point middleOfView = s.viewport->worldToStage(s.walker()->place());
    CHECK(std::abs(middleOfView.x - 568) <= 1);

    Point ground{400, 200};
    while (s.viewport->entityAt(ground)) ground.x += 10;
    s.d.move(ground);
    s.d.drag(ground, ground + Point{200, 60});  // dragging moves the view
    const Point moved = s.viewport->worldToStage(s.walker()->place()) - middleOfView;
    CHECK(std::abs(moved.x - 200) <= 2);
    CHECK(std::abs(moved.y - 60) <= 2);
    CHECK(s.walker()->cell() == goal);

    const auto well = s.zone().getEntityByName("Wishing well");
    s.viewport->camera->follow(well.get());
    s.d.run(0.1);
    s.arrive();
    s.d.move(s.viewport->worldToStage(well->anchor()) - Point{0, 30});
    CHECK(s.d.shows("Wishing well"));
    s.d.stage.pointerDown(s.d.stage.pointer());
    s.d.run(0.1);
    CHECK(s.viewport->newTooltip->message == "Wishing well");
    s.d.shot("zone-well");
}

TEST_CASE("zone: a sound comes from its direction, and fades with its distance") {
    Sandbox box;
    Ears ears;
    core::GameGlobals::cdnURL = box.url;
    const auto audio = make<WorldAudioManager>();
    audio->addWorldSound(
        parseJson(R"({"id":"waves","type":"ambient","path":"/game/assets/sfx/world/waves.mp3",
        "x":20,"y":20,"innerRadius":1,"outerRadius":9,"volume":1})")
            .value);
    std::string music = "/";
    const auto stand = [&](Cell c, double seconds) {  // volume on the left and on the right
        for (double t = 0; t < seconds; t += 0.04) {
            if (t < seconds - 1) ears.all.clear();
            audio->update(0.04f, corner(c), music);
            ears.run(0.04);
            if (pendingJobs()) ears.until([] { return pendingJobs() == 0; });
        }
        std::array<double, 2> sum{};
        for (size_t i = 0; i < ears.all.size(); ++i) sum[i % 2] += std::abs(ears.all[i]);
        return sum;
    };
    const auto far = stand({26, 14}, 3), near = stand({22, 18}, 3), other = stand({18, 22}, 3),
               gone = stand({35, 5}, 2);
    CHECK(far[0] > 2 * far[1]);  // the sea is on the left of the screen
    CHECK(near[0] > far[0] * 1.5);
    CHECK(near[0] > near[1] * 1.1);
    CHECK(other[1] > other[0] * 1.1);
    CHECK(gone[0] + gone[1] < 1);

    music = "/game/assets/music/world/village.mp3";  // a region's music fades in and out
    const double early = stand({35, 5}, 1.2)[0], full = stand({35, 5}, 5)[0];
    CHECK(full > 2 * early);
    CHECK(early > 0);
    WorldAudioManager::musicEnabled = false;
    CHECK(stand({35, 5}, 2)[0] < 1);
    WorldAudioManager::musicEnabled = true;
    CHECK(full > 2 * stand({35, 5}, 1.2)[0]);  // it fades in anew
    CHECK(stand({20, 20}, 2)[0] > 1);
    audio->pause();
    CHECK(stand({20, 20}, 2)[0] < 1);
    audio->resume();
    CHECK(stand({20, 20}, 2)[0] > 1);
    music = "/";
    CHECK(stand({35, 5}, 4)[0] < 1);
    core::GameGlobals::cdnURL.clear();
}
