/*
 * Builds small maps from JSON, draws them on a simulated stage and checks pixels, entities and
 * reported events. Land holds the zone and the viewport, and land.look() draws a frame, after the
 * given time if there is one; most changes to things, layers or the camera are checked only after
 * such a call. A cell is 38 units wide on the ground, and a step along x moves 38 pixels right and
 * 19 down on the stage. device() and StageProxy are shared by the program, so the test that
 * changes them has to restore them.
 */
#include "absurd.h"
#include "core/display/StageProxy.h"
#include "core/engine/MapDecorator.h"
#include "core/engine/movingEntities.h"
#include "land.h"
#include "platform/device/device.h"

TEST_CASE("engine: an item sets the place and the look of a thing") {
    Land land;
    struct Row {
        const char* item;
        Fn<bool(const WorldEntity&)> fits;
    };
    // Cell 3, 4 begins at 3 * 38 = 114 and 4 * 38 = 152. wx and wy give the place directly and win
    // over x and y, so 100 falls into cell 100 / 38, that is 2. A wy of -10 still counts as cell
    // 0, and -38 as cell -1: negative places are not simply rounded down.
    const std::vector<Row> rows{
        {R"({"x":3,"y":4})",
         [](auto& e) {
             return e.x == 114 && e.y == 152 && e.cell() == Cell{3, 4};
         }},
        {R"({"x":3,"y":4,"wx":100})",
         [](auto& e) {
             return e.x == 100 && e.cell() == Cell{2, 4};
         }},
        {R"({"wx":37.9,"wy":-10})",  // still in the first cell
         [](auto& e) {
             return e.cell() == Cell{0, 0};
         }},
        {R"({"wx":38,"wy":-38})",
         [](auto& e) {
             return e.cell() == Cell{1, -1};
         }},
        {R"({"intr":-1})", [](auto& e) { return !e.interactable; }},
        {R"({"intr":"2","tt":"Well"})", [](auto& e) { return e.interactable && e.tooltip == "Well"; }},
        {R"({"gsid":3,"hflip":1,"vflip":true,"reg_x":4})",
         [](auto& e) { return e.flipH && e.flipV && e.regX == 4 && e.regY == e.sprite->frameHeight - 60; }},
        {R"({"gsid":4,"anim_frames":"2, 1"})",
         [](auto& e) {
             return e.animFrames == std::vector{2, 1};
         }},
        {R"({"gsid":99,"special":"none"})", [](auto& e) { return !e.sprite; }},
        {R"({"trigger":{}})",
         [](auto& e) {
             // Even an empty trigger gets a condition, a radius of one.
             return e.trigger->conditionType == "radius" && e.trigger->conditionData["radius"].toInt() == 1;
         }},
    };
    for (const Row& r : rows) {
        CAPTURE(std::string(r.item));
        CHECK(r.fits(*makeEntity(json(r.item))));
    }
}

TEST_CASE("engine: a long thing stands where the view's middle meets its line of points") {
    Land land(R"({"items":[{"gsid":5,"x":10,"y":10,"name":"wall"}]})",
              json(R"({"sprites":{"5":{"path":"wall","data":{"mrp":[{"x":180,"y":20},{"x":20,"y":60}]}}}})"));
    const auto wall = land.zone->getEntityByName("wall");
    wall->sprite->setSheet(make<Bitmap>(200, 60, 0xff0000ff));
    struct Row {
        float view, x, y;
    };
    // The line of points runs from 180, 20 to 20, 60 in the picture, so 40 further right is 10
    // higher up: y goes from 190 to 180 while x stays in the middle of the stage, at 200. At 300
    // the view is beyond the end of the line, and the thing stands at that end, 80 right of its
    // own middle: 200 + 80 - 300 = -20.
    for (const auto& [view, x, y] :
         std::vector<Row>{{0, 200, 190}, {40, 200, 180}, {-40, 200, 200}, {300, -20, 170}}) {
        land.viewport->camera->lookAt({view, 380});
        land.look();
        const Point foot = land.viewport->worldToStage(wall->anchor());
        CHECK(foot.x == x);
        CHECK(foot.y == y);
    }
}

TEST_CASE("engine: enlarged pictures that meet inside a cell leave no gap") {
    Land land;
    device().screenHeight = 1080;
    land.d.step(0);
    const auto brink = make<Bitmap>(76, 96);
    // Supplies the same picture in double size, for a stage that is enlarged.
    brink->setFiner([] { return make<Bitmap>(152, 192); });
    brink->fill({0, 0, 38, 96}, 0xff0000ff);  // also in double size
    // Neighbours along x are 38 pixels apart, just as wide as the filled half of each picture.
    // Each blue half must therefore meet the next one exactly, or the background shows between
    // them.
    for (int x = 8; x < 12; ++x) {
        const auto part = make<WorldEntity>();
        part->sprite = make<WorldSprite>(Ref<const Bitmap>(brink));
        part->put(corner({x, 10}));
        land.zone->additionalRenderItems.push_back(part);
    }
    // At most of these scales the edges fall between pixels, as with 38 * 1.25 = 47.5, and a gap
    // would appear if neighbours were rounded differently.
    for (const float scale : {1.25f, 1.5f, 1.75f, 2.f}) {
        CAPTURE(scale);
        // Dividing by the scale keeps the screen at 400 by 300 real pixels.
        core::StageProxy::resize(400 / scale, 300 / scale, scale);
        land.viewport->scaleX = land.viewport->scaleY = scale;
        land.viewport->camera->put(corner({15, 13}));
        land.look();
        // The left edge of the first picture, which is 76 wide and centred on its corner.
        const Point first = land.viewport->worldToStage(corner({8, 10})) - Point{38, 0};
        int gaps = 0;
        // Half a pixel at a time, so that no column is missed. Two units are left out at either
        // end, because the outer edges are no seams.
        for (float x = 2; x < 4 * 38 - 2; x += 0.5f / scale) {  // along the middle of the pictures, downwards
            const Point at{(first.x + x) * scale, (first.y + x / 2 + 60) * scale};
            gaps += !(land.d.stage.screen().pixel(int(at.x), int(at.y)) == Color(0xff0000ff));
        }
        CHECK(gaps == 0);
    }
    // Both settings outlast this Land, and later tests would run with an enlarged stage.
    device().screenHeight = 0;
    core::StageProxy::init(land.d.stage);
}

TEST_CASE("engine: things further in front cover the others, layer by layer") {
    // The blue one is drawn 60 pixels lower, so it is in front of the green cell and of the red one.
    Land land(R"({"ground":[{"gsid":1,"x":10,"y":10},{"gsid":2,"x":10,"y":10}],
        "items":[{"gsid":3,"x":10,"y":10,"drawOffsetY":-22,"name":"post"},{"gsid":2,"x":10,"y":10}],
        "top":[{"gsid":1,"x":10,"y":10}]})");
    // As the checks show, gsid 1 is red, 2 green and 3 blue. The layer "top" stays out of sight
    // until it is made visible below.
    const Point at = middle({10, 10});
    CHECK(land.color(at) == 0x0000ff);
    const auto post = land.zone->removeEntityByName("post");
    land.look();
    CHECK(land.color(at) == 0x00ff00);
    // A second removal finds nothing and returns null.
    CHECK(!land.zone->removeEntityByName("post"));

    land.zone->additionalRenderItems.push_back(post);  // it moves, and is sorted by its present place
    land.look();
    CHECK(land.color(at) == 0x0000ff);
    post->z = -1000;
    land.look();
    CHECK(land.color(at) == 0x00ff00);
    post->z = 0;
    // The offset counts when things are sorted: -22 has left the post in front, and -70 puts it
    // behind.
    post->drawOffsetY = -70;  // now it is behind
    land.look();
    CHECK(land.color(at) == 0x00ff00);

    land.zone->layerByName("top")->visible = true;
    land.look();
    CHECK(land.color(at) == 0xff0000);
    land.zone->layerByName("top")->visible = land.zone->layerByName("items")->visible = false;
    land.look();
    CHECK(land.color(at) == 0xff0000);  // on one cell the older one is on top
}

TEST_CASE("engine: a large picture is visible as long as one of its cells is, and drawn once") {
    Land land(
        R"({"items":[{"gsid":2,"x":1,"y":1,"name":"large","proxyTiles":[{"x":10,"y":10},{"x":11,"y":10}]}]})");
    // Its own cell 1, 1 is far from the view. It can be found only through the two cells listed as
    // proxyTiles.
    const auto large = land.zone->getEntityByName("large");
    struct Counter : WorldEntity {
        int updates = 0;
        void update(const RenderState&) override { ++updates; }
    };
    // Stands on one of these cells, and counts how often it is drawn by its updates.
    const auto counter = make<Counter>();
    counter->put(corner({10, 10}));
    land.zone->addEntity(counter, "items");
    land.look();
    CHECK(counter->updates == 1);
    // Equal marks show that the large one was reached in the same frame as the counter, which is
    // surely in view.
    CHECK(large->seen == counter->seen);
    CHECK(land.zone->entitiesAt({11, 10}) == std::vector{large});
    land.zone->removeEntity(*large);
    // Removal has to clear the extra cells too, or the map would go on finding a thing that is
    // gone.
    CHECK(land.zone->entitiesAt({11, 10}).empty());

    counter->dead = true;  // removes itself at its first end
    land.look();
    land.look();
    // Two frames, but one more update: it has left the map by the end of the first.
    CHECK(counter->updates == 2);
    CHECK(land.zone->entitiesAt({10, 10}).empty());
}

TEST_CASE("engine: things move by themselves, equally fast at any frame rate") {
    Land land;
    const auto heights = [&](const char* item, int frames, float seconds) {
        const auto e = makeEntity(json(item));
        e->put(corner({10, 10}));
        land.zone->addEntity(e, "items");
        std::vector<int> z;
        for (int i = 0; i < frames; ++i) {
            // Noted before the frame is drawn, so the first height is that at the start.
            z.push_back(int(e->z));
            land.look(seconds);
        }
        return z;
    };
    const char* hover = R"({"gsid":1,"float":{}})";
    CHECK(heights(hover, 16, 1 / 30.f) == std::vector{0, 0, 0, 1, 1, 1, 2, 3, 4, 4, 5, 6, 7, 8, 9, 10});
    const auto slow = heights(hover, 60, 1 / 30.f), fast = heights(hover, 120, 1 / 60.f);
    // Both runs last two seconds, so frame i of the slow one belongs to frame 2 * i of the fast
    // one. Cutting to whole numbers can make a difference of one.
    for (size_t i = 0; i < slow.size(); ++i) REQUIRE(std::abs(slow[i] - fast[2 * i]) <= 1);
    // Up for about a second and down for another: 20 at the top, and back at the ground by frame
    // 59.
    CHECK(slow[29] == 20);
    CHECK(slow[59] == 0);
    const char* jump = R"({"gsid":1,"float":{"type":"simpleJump","data":{"endZ":10,"time":3,"delay":2}}})";
    CHECK(heights(jump, 8, 1 / 30.f) == std::vector{0, 7, 10, 7, 0, 0, 0, 0});

    // Counts the frames until the entity has taken itself off the list. The limit ends the loop if
    // it does not.
    const auto life = [&](const Ref<WorldEntity>& e) {
        e->put(corner({10, 10}));
        land.viewport->additionalUnsortedItems = {e};
        int frames = 0;
        while (!land.viewport->additionalUnsortedItems.empty() && frames < 1000)
            ++frames, land.look(1 / 30.f);
        return frames;
    };
    // 120 frames at 30 a second are four seconds; the 51 below are 1.7.
    CHECK(life(make<FloatingTextEntity>("+25 Gold")) == 120);
    CHECK(life(make<FloatingTextEntity>("+1 Gem", FloatingText{50, 100, 25, 2, 5, 0.8f})) == 51);
    CHECK(life(make<VanishingEntity>(json(R"({"gsid":1})"))) == 51);
}

TEST_CASE("engine: an animation keeps its pace, and a fading one leaves the others alone") {
    Land land(R"({"items":[{"gsid":4,"x":10,"y":10,"name":"film"},{"gsid":2,"x":8,"y":12,"name":"still"}]})");
    const auto film = land.zone->getEntityByName("film");
    // Sets a known start, so that the count of changes does not depend on it.
    film->curFrameIdx = 0;
    int changes = 0;
    for (int i = 0; i < 30; ++i) {
        land.look(1 / 30.f);
        changes += film->frameChanged;
    }
    CHECK(changes == 10);  // in every third frame
    CHECK(land.color(corner({10, 10}) + Point{2, 2}) == 0x00ff00);

    const auto ghost = make<VanishingEntity>(json(R"({"gsid":2,"x":10,"y":10})"));
    land.zone->addEntity(ghost, "items");
    // About half of the 51 frames that such an entity lives, so it should be about half
    // transparent.
    for (int i = 0; i < 25; ++i) land.look(1 / 30.f);
    const uint32_t half = land.color(middle({10, 10}));
    // The shift drops blue, and with no red only green is left, at about half of 255.
    CHECK((half >> 8) > 0x70);
    CHECK((half >> 8) < 0x90);
    // The other thing has the same gsid. Fading must not change a look that both of them share.
    CHECK(land.color(middle({8, 12})) == 0x00ff00);
}

TEST_CASE("engine: the camera follows, shakes and stops") {
    Land land;
    const auto cam = land.viewport->camera;
    const auto leader = make<WorldEntity>(json(R"({"x":3,"y":1})"));
    cam->follow(leader.get());
    // Following takes effect at once; later moves of the leader are taken over with the next
    // frame.
    CHECK(cam->place().x == 114);
    leader->x = 200;
    land.look();
    CHECK(cam->place().x == 200);
    const Point rest = cam->screen();
    // The shaking must be over within the 30 frames, one second, and leave the view exactly where
    // it was. It moves x from -4 to 3, and with a strength of 0 leaves y alone.
    cam->shake(500, 4, 0);
    float least = 0, most = 0;
    int moved = 0;
    for (int i = 0; i < 30; ++i) {
        const float before = cam->screen().x - rest.x;
        land.look(1 / 30.f);
        const float now = cam->screen().x - rest.x;
        least = std::min(least, now);
        most = std::max(most, now);
        moved += now != before;
        CHECK(cam->screen().y == rest.y);
    }
    CHECK(least >= -4);
    CHECK(most <= 3);
    // Without this a shake that does nothing would pass too.
    CHECK(moved > 4);
    CHECK(cam->screen().x == rest.x);
    leader->x = 0;  // the camera must survive its end
    // The only reference dies at the end of this statement, so the next frame finds nothing left
    // to follow.
    cam->follow(make<WorldEntity>().get());
    land.look();
    // Takes a point of the drawn map, while place() is on the ground: x 200 and y 100 are drawn at
    // 200 - 100 = 100 across and (200 + 100) / 2 = 150 down.
    cam->lookAt({100, 150});
    CHECK(cam->place().x == 200);
    CHECK(cam->place().y == 100);
}

TEST_CASE("engine: backgrounds repeat, each at its own pace") {
    const auto stripes = make<Bitmap>(384, 384, 0xff000080);
    // One white column in each repeat shows how far the background has moved.
    stripes->fill({0, 0, 1, 384}, 0xffffffff);
    Land land(R"({"ground":[{"gsid":1,"x":10,"y":10}]})");
    SpriteManager::setPreload("/red", stripes);
    Layer& ground = *land.zone->layerByName("ground");
    ground.parallax = make<ParallaxLayerGroup>();
    ground.parallax->layers = {
        make<ParallaxLayerNew>(json(R"({"xVel":30,"xRatio":0.5,"yRatio":0})"), Ref<const Bitmap>(stripes))};
    const auto stripe = [&] {
        for (int x = 0; x < 384; ++x)
            if (land.d.stage.screen().pixel(x, 100).argb == 0xffffffff) return x;
        return -1;
    };
    land.viewport->camera->put({0, 0});
    // A background is drawn only while something of its layer is near, and the camera has just
    // moved away from the cell at 10, 10.
    land.zone->addEntity(makeEntity(json(R"({"gsid":1,"x":1,"y":1})")), "ground");
    land.look();
    const int start = stripe();
    land.look(0.5f);
    // 30 pixels a second for half a second. Adding 384 before the remainder keeps it positive if
    // the stripe has wrapped round.
    CHECK((stripe() - start + 384) % 384 == 15);
    land.viewport->camera->put({20, 0});
    land.look();
    // The camera moved 20 across, and a ratio of 0.5 moves the background 10 the other way: 15 -
    // 10 = 5.
    CHECK((stripe() - start + 384) % 384 == 5);
    land.viewport->camera->put(corner({-100, -100}));  // nothing of its layer is near
    land.look();
    CHECK(stripe() == -1);
    // Lifts the rule that something of the layer has to be near.
    ground.parallax->alwaysVisible = true;
    land.look();
    CHECK(stripe() >= 0);

    // Single pixels must fill the sky as fast as large pictures do.
    const auto pixel = make<Bitmap>(1, 1, 0xff123456);
    // Drawn one by one, these would be 400 * 300 pictures for each of eight layers, nearly a
    // million.
    ground.parallax->layers.assign(8, make<ParallaxLayerNew>(Value(), pixel));
    const double begun = processorTime();
    land.look();
    CHECK(processorTime() - begun < 0.5);
    CHECK(land.d.stage.screen().pixel(399, 299).argb == 0xff123456);
}

TEST_CASE("engine: the player clicks things and the ground") {
    Land land(R"({"items":[{"gsid":3,"x":10,"y":10,"name":"post","intr":1,"tt":"Post","trigger":{}},
        {"gsid":2,"x":12,"y":8,"name":"gate","intr":1,"trigger":{}},{"gsid":2,"x":8,"y":12,"name":"stone"}]})");
    Viewport& v = *land.viewport;
    // Collects the events in order: a plain name is a press, and an exclamation mark stands for a
    // click.
    std::string said;
    v.tilePressed.add(&v, [&] { said += "ground "; });
    v.objectPressed.add(&v, [&](const Ref<WorldEntity>& e) { said += e->name + " "; });
    v.tileClicked.add(&v, [&](Cell c) { said += std::to_string(c.x) + "," + std::to_string(c.y) + "! "; });
    v.objectClicked.add(&v, [&](const Ref<WorldEntity>& e) { said += e->name + "! "; });
    const auto at = [&](Cell c) { return v.worldToStage(middle(c)); };
    // Presses on one cell, releases on another and returns what was reported, with a frame after
    // the press and after the move.
    const auto drag = [&](Cell from, Cell to) {
        said.clear();
        land.d.stage.pointerDown(at(from));
        land.look(0.1f);
        land.d.stage.pointerMove(at(to));
        land.look(0.1f);
        land.d.stage.pointerUp(at(to));
        return said;
    };
    CHECK(drag({10, 10}, {10, 10}) == "post post! ");
    CHECK(v.lastInteractedWith->name == "post");
    CHECK(drag({10, 10}, {9, 9}) == "post ");  // released elsewhere
    // A press on the ground and a release on the post click the cell, not the post: a thing has to
    // be under both.
    CHECK(drag({9, 9}, {10, 10}) == "ground 10,10! ");
    CHECK(!v.lastInteractedWith);
    CHECK(drag({8, 12}, {8, 12}) == "ground 8,12! ");  // only scenery
    {
        const Point post = at({10, 10}), eye = v.camera->place();
        said.clear();
        land.d.stage.pointerDown(post);
        // The map moves away under the pointer while the button is held. It still counts as a
        // click on the post, because the pointer itself has moved only 5 pixels, from 4 across and
        // 3 down.
        v.camera->put(eye + Point{200, 0});  // as while the player walks
        land.look(0.1f);
        land.d.stage.pointerUp(post + Point{4, 3});
        CHECK(said == "post post! ");
        v.camera->put(eye);
        land.look();

        const auto entity = land.zone->getEntityByName("post");
        said.clear();
        land.d.stage.pointerDown(post);
        entity->renderable = false;  // it vanishes under the pointer
        land.look(0.1f);
        land.d.stage.pointerUp(post);
        // The press was reported, but a thing that is no longer drawn gets no click.
        CHECK(said == "post ");
        entity->renderable = true;
        land.look();
    }
    // While a name is set here, only that thing reacts; the post then counts as ground.
    v.tutorialEntityName = "gate";
    CHECK(drag({10, 10}, {10, 10}) == "ground 10,10! ");
    CHECK(drag({12, 8}, {12, 8}) == "gate gate! ");
    v.tutorialEntityName.clear();
    // Now the gate is clicked as soon as the pointer comes onto it. In the first drag that is
    // before the release, in the second before the press, and the release gives no second click.
    land.zone->getEntityByName("gate")->rolloverTrigger = true;
    CHECK(drag({9, 9}, {12, 8}) == "ground gate! 12,8! ");
    CHECK(drag({12, 8}, {12, 8}) == "gate! gate ");

    land.d.stage.pointerDown(at({10, 10}));
    land.look();
    CHECK(v.newTooltip->message == "Post");
    // The blue 0x0000ff with 10 more in red and green; blue is already at its limit.
    CHECK(land.color(middle({10, 10})) == 0x0a0aff);  // highlighted
    land.d.shot("tooltip");
    said.clear();
    // Ends the press in progress as well: neither the release below nor a new press may report
    // anything.
    v.enableMouseInteraction(false);
    CHECK(v.newTooltip->message == "");  // even with the button still held
    land.d.stage.pointerMove(at({12, 8}));
    land.look();  // nothing reacts to it
    land.d.stage.pointerUp(at({10, 10}));
    CHECK(drag({10, 10}, {10, 10}) == "");
}

TEST_CASE("engine: a view is complete when its last picture is loaded") {
    Land land;
    CHECK(land.viewport->complete());
    const auto late = make<WorldEntity>();
    // This picture does not arrive during the test, so the view has to stay incomplete until
    // setSheet() supplies one.
    late->sprite = make<WorldSprite>(Value().set("path", "https://127.0.0.1:1/late.png"));
    late->put(corner({10, 10}));
    land.zone->additionalRenderItems.push_back(late);
    land.look();
    CHECK(!land.viewport->complete());
    late->sprite->setSheet(make<Bitmap>(10, 10));
    land.look();
    CHECK(land.viewport->complete());
    land.viewport->setWorldZone(land.zone);
    CHECK(!land.viewport->complete());  // nothing has been drawn yet
}

TEST_CASE("engine: far from everything the view is empty") {
    Land land(R"({"items":[{"gsid":1,"x":10,"y":10}]})");
    // The clouds also take their place from the camera, so they have to bear the same values.
    land.zone->decorateMap(
        json(R"([{"type":"addParallaxClouds","data":{"layerName":"ground","details":{}}}])"));
    // 8.1e10 / 38 is about 2.13 billion, a cell number that just fits into an int, so counting on
    // from it soon overflows. The others are beyond any int or not finite.
    for (float v : {8.1e10f, -8.1e10f, 1e30f, -1e30f, INFINITY, NAN}) {
        CAPTURE(v);
        land.viewport->camera->put({v, 0});
        land.look(0.1f);
        CHECK(!land.viewport->entityAt({200, 150}, true));
    }
}

TEST_CASE("engine: triggers report when the player enters and leaves") {
    Land land("{}",
              json(R"({"worldTriggers":[{"name":"a","topLeft":{"x":2,"y":2},"bottomRight":{"x":4,"y":3}},
        {"name":"a","topLeft":{"x":4,"y":3},"bottomRight":{"x":9,"y":9}},{"name":"never"}]})"));
    auto& t = *land.zone->worldTriggerManager;
    std::string said;
    t.entered.add(&t, [&](const Ref<WorldTrigger>& w) { said += "+" + std::to_string(w->topLeft.x); });
    t.exited.add(&t, [&](const Ref<WorldTrigger>& w) { said += "-" + std::to_string(w->topLeft.x); });
    // Both corners belong to a trigger, so cell 4, 3 is in two at once: the second is entered
    // there, and the first is left one cell later. The trigger without corners has -1, -1 for
    // both, which is why the last cell enters it.
    for (Cell c : {Cell{1, 2}, {2, 2}, {3, 3}, {4, 3}, {5, 3}, {5, 2}, {-1, -1}}) t.update(c), said += " ";
    CHECK(said == " +2  +4 -2 -4 +-1 ");
    // Two triggers share this name, and the later one is found.
    CHECK(t.getWorldTriggerByName("a")->topLeft.x == 4);
}

TEST_CASE("engine: the server changes a map, and changes it back") {
    Land land(
        R"({"items":[{"gsid":3,"x":10,"y":10,"name":"well","trigger":{}},{"gsid":1,"x":5,"y":5,"name":"bare"}]})",
        json(R"({"worldTriggers":[{"name":"way"}],"regions":[{"id":1,"name":"r"}]})"));
    WorldZone& z = *land.zone;
    const auto well = z.getEntityByName("well");
    struct Row {
        const char *type, *data;
        Fn<bool()> done;
    };
    // The rows run in this order on one zone, and some need what an earlier one did: the well has
    // to be at 11, 10 before it is sent off the map and brought back. Each check looks at the zone
    // right after its own record.
    const std::vector<Row> rows{
        {"setEntityProperty", R"({"entityName":"well","propertyName":"tooltip","value":"Deep"})",
         [&] { return well->tooltip == "Deep"; }},
        {"setEntityProperty", R"({"entityName":"well","propertyName":"dead","value":true})",
         [&] { return !well->dead; }},  // not to be set from outside
        {"setEntityProperty", R"({"entityName":"well","propertyName":"grid_x","value":11})",
         [&] {
             // A new grid_x must also move the thing in the lookup by cell, or clicks would still
             // find it at its old place.
             return z.entitiesAt({11, 10}).size() == 1 && z.entitiesAt({10, 10}).empty();
         }},
        {"setEntityProperty", R"({"entityName":"well","propertyName":"grid_x","value":-5})",
         [&] {
             // A cell outside the map must not be written to. The thing itself is kept, so the
             // next row can bring it back.
             return z.entitiesAt({11, 10}).empty();
         }},
        {"setEntityProperty", R"({"entityName":"well","propertyName":"grid_x","value":11})",  // and back
         [&] {
             return z.entitiesAt({11, 10}).size() == 1;
         }},
        {"setEntityPropertyInArea",
         R"({"topLeft":{"x":-9,"y":0},"bottomRight":{"x":99,"y":6},"propertyName":"interactable","value":1})",
         [&] { return z.getEntityByName("bare")->interactable && !well->interactable; }},
        {"setObstructionTile", R"({"x":3,"y":3,"blocked":1})",
         [&] {
             return z.pathfinder.getBlocked({3, 3});
         }},
        {"setObstructionArea", R"({"topLeft":{"x":2,"y":3},"bottomRight":{"x":3,"y":4},"blocked":false})",
         [&] {
             // The area includes the cell that the row before has blocked.
             return !z.pathfinder.getBlocked({3, 3});
         }},
        {"setObstructionTiles", R"({"tiles":[{"x":7,"y":7,"blocked":true},{"x":-1,"y":7,"blocked":true}]})",
         [&] {
             // The second tile lies outside the map and must not keep the first from being
             // blocked.
             return z.pathfinder.getBlocked({7, 7});
         }},
        {"addEntity", R"({"entity":{"gsid":2,"x":1,"y":1,"name":"new"},"layerName":"items"})",
         [&] {
             // Things added this way are on the map, but cannot be found by name.
             return z.entitiesAt({1, 1}).size() == 1 && !z.getEntityByName("new");
         }},
        {"addEntities", R"({"entities":[{"gsid":2,"x":2,"y":2},null],"layerName":"no such layer"})",
         [&] {
             // Without a layer of this name nothing may appear on the map, and the null in the
             // list must do no harm.
             return z.entitiesAt({2, 2}).empty();
         }},
        {"addSprite", R"({"sprite":{"sprite_id":50,"path":"red"}})",
         [&] { return SpriteManager::getSprite(50)->path == "/red"; }},
        {"setDefaultZoneIn", R"({"entityName":"bare"})",
         [&] {
             return z.zonesIn["default"].cell == Cell{5, 5};
         }},
        {"setEntityTriggerActionType", R"({"entityName":"well","type":"zone"})",
         [&] { return well->trigger->actionType == "zone"; }},
        {"setEntityTriggerActionType", R"({"entityName":"bare","type":"zone"})",
         [&] { return !z.getEntityByName("bare")->trigger; }},
        {"setEntityTrigger", R"({"entityName":"bare","triggerObj":{"actionType":"harvest"}})",
         [&] { return z.getEntityByName("bare")->trigger->actionType == "harvest"; }},
        {"setEntityTriggerActionDataProperty", R"({"entityName":"well","propertyName":"id","value":5})",
         [&] { return well->trigger->actionData["id"].toInt() == 5; }},
        {"setWorldTriggerAction", R"({"name":"way","action":{"type":"zone"}})",
         [&] { return z.worldTriggerManager->worldTriggers[0]->actions.size() == 1; }},
        {"setZoneName", R"({"name":"Grove","show":1})", [&] { return z.mapName == "Grove" && z.showName; }},
        {"setRegionProperty", R"({"regionName":"r","propertyName":"musicFight","value":"/x"})",
         [&] { return z.regions.byId.at(1).musicFight == "/x"; }},
        {"setZoneBGColor", R"({"bgColor":65280})", [&] { return z.bgColor == Color(0xff00ff00); }},
        {"addParallaxClouds", R"({"layerName":"top","details":{"seed":3,"density":9}})",
         [&] { return z.layerByName("top")->parallax->alwaysVisible; }},
        {"removeParallaxLayer", R"({"layerName":"top","index":-1})",
         [&] { return z.layerByName("top")->parallax->layers.size() == 1; }},
        {"clearParallax", R"({"layerName":"top"})", [&] { return !z.layerByName("top")->parallax; }},
        {"removeEntity", R"({"entityName":"bare"})",
         [&] {
             return z.entitiesAt({5, 5}).empty();
         }},
        {"setEntityTrigger", "null", [] { return true; }},
        {"no such type", "{}", [] { return true; }},
    };
    Value list = Value::list();
    for (const Row& r : rows) {
        const Value record = Value().set("type", r.type).set("data", json(r.data));
        z.decorateMap(Value::list({record}));
        CAPTURE(std::string(r.type) + r.data);
        CHECK(r.done());
        list.add(record);
    }
    // Each call first takes back the things that the call before has added. So the whole list,
    // applied after its single records, leaves two and not more, and an empty list leaves none.
    z.decorateMap(list);
    CHECK(z.addedEntities.size() == 2);
    z.decorateMap(Value::list());
    CHECK(z.addedEntities.empty());
    CHECK(z.entitiesAt({1, 1}).empty());

    // A type from outside the engine has to enter its things in addedEntities itself. That is how
    // the next call knows what to take away; without it the second guest below would join the
    // first.
    MapDecorator::addType("addGuest", [](WorldZone& zone, const Value& d) {
        zone.additionalRenderItems.push_back(makeEntity(d));
        zone.addedEntities.push_back(zone.additionalRenderItems.back());
    });
    z.decorateMap(json(R"([{"type":"addGuest","data":{"gsid":1}}])"));
    z.decorateMap(json(R"([{"type":"addGuest","data":{"gsid":1}}])"));
    CHECK(z.additionalRenderItems.size() == 1);  // not twice

    for (const Value& record : list.items())  // any record gives a zone that can be shown
        spoil(record, [&](const Value& r) { z.decorateMap(Value::list({r})); });
    // Draws what all the spoiled records have left behind, as damage may show only then.
    land.look(0.1f);
}
