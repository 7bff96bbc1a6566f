#include "driver.h"
#include <chrono>
#include <filesystem>
#include "test.h"

Driver::Driver(int width, int height)
    : app(make<App>(AppOptions{.width = width, .height = height, .headless = true})), stage(*app->stage) {}

void Driver::run(float seconds) {
    const float frame = 1.f / float(app->framesPerSecond);
    for (float t = 0; t < seconds - 1e-4f; t += frame) app->step(frame);
}
bool Driver::until(const Fn<bool()>& condition, double patience) {
    using clock = std::chrono::steady_clock;
    const auto end = clock::now() + std::chrono::duration<double>(patience);
    while (!condition()) {
        if (clock::now() > end) {
            fail("waited in vain");
            return false;
        }
        awaitJob(0.001);
        run(1.f / float(app->framesPerSecond));
    }
    return true;
}

static DisplayObject* search(DisplayObject& o, std::string_view what) {
    if (!o.visible || o.alpha <= 0) return nullptr;
    if (auto* c = dynamic_cast<Container*>(&o))
        for (int i = c->count(); i-- > 0;)
            if (auto* f = search(*c->at(i), what)) return f;
    return o.name == what || o.shownText() == what ? &o : nullptr;
}
DisplayObject* Driver::find(std::string_view what) { return search(stage, what); }

void Driver::click(std::string_view what) {
    if (!until([&] { return find(what); })) return;
    const Rect r = find(what)->localBounds();
    click(find(what)->toStage({r.x + r.w / 2, r.y + r.h / 2}));
}
void Driver::click(Point at) {
    stage.pointerMove(at);
    stage.pointerDown(at);
    run(0.04f);
    stage.pointerUp(at);
    run(0.04f);
}
void Driver::drag(Point from, Point to) {
    stage.pointerMove(from);
    stage.pointerDown(from);
    for (int i = 1; i <= 8; ++i) {
        const float k = float(i) / 8;
        stage.pointerMove({from.x + (to.x - from.x) * k, from.y + (to.y - from.y) * k});
        run(0.04f);
    }
    stage.pointerUp(to);
    run(0.04f);
}
void Driver::move(Point at) {
    stage.pointerMove(at);
    run(0.04f);
}
void Driver::type(std::string_view text) {
    stage.text(text);
    run(0.04f);
}
void Driver::key(int key, bool ctrl, bool shift) {
    KeyEvent e;
    e.key = key;
    e.ctrl = ctrl;
    e.shift = shift;
    stage.key(true, e);
    stage.key(false, e);
    run(0.04f);
}

void Driver::shot(std::string_view name) {
    std::filesystem::create_directories("/tmp/shots");
    stage.render();
    stage.screen().savePng(("/tmp/shots/" + std::string(name) + ".png").c_str());
}
void Driver::fail(const std::string& why) {
    shot("failed");
    FAIL_CHECK(why << "; /tmp/shots/failed.png shows:\n" << treeText(stage));
}
