/*
 * Shows a map that a figure can walk on. World fetches the map by HTTP, and until it has arrived
 * its frame handler returns at once. After that each frame moves the view if the ground is being
 * dragged, lets the Walker go on, draws, and then places the mark and the text at the mouse. A
 * click only hands the Walker a path, which it uses up over the following frames. World builds the
 * map's address from cdnURL in its constructor, so openZone fills that in first, starting the
 * sandbox if need be.
 */
#include "gallery/world.h"
#include <filesystem>
#include "core/data/GameGlobals.h"
#include "core/display/StageProxy.h"
#include "core/display/palette.h"
#include "core/engine/Viewport.h"
#include "core/sound/SoundManager.h"
#include "gallery/gallery.h"
#include "platform/platform.h"

namespace gallery {
using namespace platform;
using namespace core::palette;
using namespace core::engine;

namespace {

// Places a picture so that its foot stands on the entity's place.
void look(WorldEntity& entity, const char* picture, int foot) {
    entity.sprite = make<WorldSprite>(Value().set("path", std::string("/game/assets/world/") + picture));
    // foot is counted from the top of the picture: the explorer's 93 shifts the drawing up by 93.
    entity.regY = foot;
    entity.drawOffsetY = -float(foot);
}

// A figure that walks from point to point.
class Walker : public WorldEntity {
public:
    Walker() {
        name = "walker";
        look(*this, "people/WorldExplorer.png", 93);
        look(*shadow, "things/WorldShadow.png", 11);
    }
    // Declared below the constructor, yet built before its body runs, which already gives it a
    // picture. It is an entity of its own so that it can stay on the ground while the figure bobs.
    const Ref<WorldEntity> shadow = make<WorldEntity>();
    // The cells still ahead, nearest first. A new click replaces the whole path.
    std::vector<Cell> path;
    void step(float seconds) {  // before each drawing
        float left = 180 * seconds;
        steps_ = path.empty() ? 0 : steps_ + seconds;
        // One frame may pass several cells. With 9 units left and the next cell 6 away, the figure
        // reaches it, drops it from the path and spends the other 3 on the one after. The 0.01
        // avoids a division by zero when it already stands in the middle of the cell.
        while (!path.empty() && left > 0) {
            const Point way = middle(path[0]) - place();
            const float far = std::hypot(way.x, way.y), part = std::min(1.f, left / std::max(far, 0.01f));
            // When both parts are equal there is no side to turn to, and the figure keeps facing
            // as before.
            if (way.x != way.y) flipH = way.x < way.y;
            put(place() + Point{way.x * part, way.y * part});
            left -= far;
            if (part == 1) path.erase(path.begin());
        }
        // Height swings between 0 and 5 while walking. At rest steps_ is 0, so the figure stands
        // on the ground.
        z = 5 * std::abs(std::sin(steps_ * 12));
        shadow->put(place() + toLand({5, 0}));
    }

private:
    float steps_ = 0;
};

class World : public Container {
public:
    World(const std::string& zone, int width, int height) : viewport_(add(make<Viewport>(width, height))) {
        name = "world";
        if (!width) core::StageProxy::init(*app().stage);
        httpGet(this, core::GameGlobals::cdnURL + "/game/assets/world/maps/" + zone + ".map",
                [this](HttpReply& reply) {
                    // A failed download is put into the same form as an unreadable map, so one
                    // branch below reports both.
                    const Parsed map = reply.ok() ? readMap(reply.body) : Parsed{{}, reply.error};
                    if (map)
                        enter(make<WorldZone>(map.value));
                    else
                        caption(*this, 20, 20, "There is a problem with the map: " + map.error);
                });
        mark_ = add(make<Shape>());
        mark_->fill(0x40ffffff).line(2, 0xffffffff).path({{0, -18}, {36, 0}, {0, 18}, {-36, 0}}, true);
        // The mark lies over the viewport and must not catch the presses meant for it.
        mark_->pointer = false;
        tells_ = add(make<Label>("", lettering(15, Gold)));

        // last_ starts at the press too, so a drag begins without a jump.
        viewport_->on(Press, this, [this] { pressed_ = last_ = viewport_->mouse(); });
        viewport_->objectClicked.add(
            this, [this](const Ref<WorldEntity>& entity) { walk(entity->anchor(), cellSize); });
        viewport_->tileClicked.add(this, [this](Cell cell) {
            const Point way = viewport_->mouse() - pressed_;
            // Tells a click from a drag: a mouse moved by 3 and 4 has gone 5 and still counts as a
            // click, 6 and 8 make 10 and do not.
            if (std::hypot(way.x, way.y) < 6) walk(middle(cell), 0);
        });
        app().frame.add(this, [this](float seconds) { step(seconds); });
        on(AddedToStage, this, [this] {
            stage()->on(KeyDown, this, [this](KeyEvent& event) {
                if (event.key == 'd') viewport_->debug = !viewport_->debug;
                if (event.key == 'o') viewport_->showObstructions = !viewport_->showObstructions;
            });
        });
    }

private:
    void enter(const Ref<WorldZone>& zone) {
        viewport_->setWorldZone(zone);
        walker_->put(middle(zone->zonesIn["default"].cell));
        // The shadow comes before the walker, so that the figure is drawn over it.
        zone->additionalRenderItems = {walker_->shadow, walker_};
        core::SoundManager::playMusic(zone->defaultMusic);
        viewport_->camera->follow(walker_.get());
    }
    void walk(Point to, float radius) {
        const auto& zone = viewport_->currentWorldZone();
        // Dragging lets go of the walker, so each new walk fastens the camera to it again.
        viewport_->camera->follow(walker_.get());
        walker_->path = zone->pathfinder.findPath(walker_->cell(), to, radius).path;
    }
    void step(float seconds) {
        const auto& zone = viewport_->currentWorldZone();
        if (!zone) return;
        const Point mouse = viewport_->mouse(), way = mouse - last_;
        if (viewport_->mouseDown && !viewport_->mouseDownOnObject && (way.x != 0 || way.y != 0)) {
            viewport_->camera->follow(nullptr);
            // The camera moves against the mouse, so the ground seems to stick to the pointer.
            viewport_->camera->put(viewport_->camera->place() - toLand(way));
        }
        last_ = mouse;
        // The step comes before the drawing, so the figure appears at its new place in this very
        // frame. The mark is placed after it, when the camera has moved as well.
        walker_->step(seconds);
        viewport_->render(seconds);

        const Cell cell = viewport_->stageToTile(mouse);
        const Point at = viewport_->worldToStage(middle(cell));
        const auto thing = viewport_->entityAt(mouse);
        mark_->x = at.x;
        mark_->y = at.y;
        mark_->visible = zone->grid().has(cell) && !thing;
        mark_->alpha = zone->pathfinder.getBlocked(cell) ? 0.3f : 1;
        tells_->visible = !viewport_->mouseDown;
        tells_->text = thing ? thing->tooltip : std::to_string(cell.x) + ", " + std::to_string(cell.y);
        tells_->x = mouse.x + 16;
        tells_->y = mouse.y - 24;
    }

    const Ref<Viewport> viewport_;
    const Ref<Walker> walker_ = make<Walker>();
    Ref<Shape> mark_;
    Ref<Label> tells_;
    Point pressed_, last_;
};

}  // namespace

void openZone(App& app, const std::string& zone) {
    // A reference, so the assignment below fills the global itself, and a later call finds it set
    // and starts no second sandbox.
    std::string& url = core::GameGlobals::cdnURL;
    if (url.empty()) {  // the sandbox prints its address; it ends with this program
        const auto here = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "sandbox/sandbox";
        char line[16384] = "";
        // exec puts the sandbox in the place of the shell. fgets waits for its first line, which
        // holds up the program until the sandbox is ready to be asked. The pipe is left open on
        // purpose, since pclose would wait for the sandbox to end.
        if (FILE* output = ::popen(("exec '" + here.string() + "'").c_str(), "r"))
            (void)!std::fgets(line, sizeof line, output);
        const Value sandbox = parseJson(line).value;
        // Has to happen before world sends the first request over https.
        httpTrust(sandbox["authority"].toText());
        url = "https://127.0.0.1:" + sandbox["web"].toText();
    }
    app.stage->add(world(zone));
}
void zones(Container& page) { page.add(world("village", 1096, 520)); }
Ref<Container> world(const std::string& zone, int width, int height) {
    return make<World>(zone, width, height);
}

}  // namespace gallery
