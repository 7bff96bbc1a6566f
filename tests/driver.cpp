#include "driver.h"
#include <chrono>
#include <cmath>
#include <ctime>
#include <filesystem>
#include "platform/text/letters.h"
#include "sandbox.h"
#include "test.h"

static double realTime() {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

Driver::Driver(int width, int height)
    : app(make<App>(AppOptions{.width = width, .height = height})), stage(*app->stage) {
    dice() = Random(1);
    moveClock(3600);  // the game has run for a while: the clock's first minute hides faults
    setWallTime(Sandbox::begins * 1000);
}
Driver::~Driver() { setWallTime(0); }

void Driver::run(double seconds) {
    const double frame = 1. / app->framesPerSecond;
    for (int left = int(std::ceil(seconds / frame - 1e-6)); left > 0; --left) step(frame);
}
// Moves the sandboxes' clocks, and waits until all that the game has asked for is there.
static void settle(double seconds) {
    if (!Sandbox::runs()) return;
    int delayed = Sandbox::passAll(seconds);  // answers that the server delays to a later frame
    // If these take all connections, other requests must wait for that frame, too.
    while (delayed < connectionsToServer && !awaitJobs(0.005, delayed)) delayed = Sandbox::passAll(0);
}
void Driver::step(double seconds) {
    settle(0);  // what a click has started would come in this frame or in the next
    app->step(seconds);
    settle(seconds);
}
// How long the other threads of this program have worked: jobs, the network, the test's own servers.
static double othersWorked() {
    timespec own{};
    ::clock_gettime(CLOCK_THREAD_CPUTIME_ID, &own);
    return processorTime() - double(own.tv_sec) - double(own.tv_nsec) * 1e-9;
}
// Gives jobs and real-time servers as much time as the frame lasts. Returns false if there are none.
static bool awaitOthers(double frame) {
    if (Sandbox::runs()) return false;
    if (pendingJobs() == 0) return awaitSockets(0.001);
    awaitJob(frame);
    return true;
}
bool Driver::until(const Fn<bool()>& condition, double patience, Line line) {
    return wait(condition, patience, "this", line);
}
// Collects the names and texts of everything that a test can click or wait for.
static void read(const DisplayObject& object, std::string& words) {
    if (!object.visible || object.alpha <= 0) return;
    const std::string_view text = object.shownText().empty() ? object.name : object.shownText();
    const std::string own = '"' + std::string(text) + "\" ";
    if (own.size() > 3 && !words.ends_with(own)) words += own;
    if (auto* const all = dynamic_cast<const Container*>(&object))
        for (const auto& child : all->children()) read(*child, words);
}
bool Driver::wait(const Fn<bool()>& condition, double patience, const std::string& what, Line line) {
    const double frame = 1. / app->framesPerSecond, end = gameTime() + patience;
    double worked = othersWorked(), since = realTime();
    while (!condition()) {
        const bool others = awaitOthers(frame);
        if (othersWorked() > worked + 0.05) {  // the time limit starts anew while anything still works
            worked = othersWorked();
            since = realTime();
        }
        if (gameTime() > end && (!others || realTime() > since + 20)) {
            std::string words;
            read(stage, words);
            ADD_FAIL_CHECK_AT(line.file_name(), int(line.line()),
                              "waited in vain for " << what << "; " << shot("failed") << " shows " << words);
            return false;
        }
        step(frame);
    }
    return true;
}

// ---- finding objects ---------------------------------------------------------------------------

template <class F>
static DisplayObject* search(DisplayObject& object, std::string_view what, F fits) {
    if (!object.visible || object.alpha <= 0) return nullptr;
    if (auto* container = dynamic_cast<Container*>(&object))
        for (int i = container->count(); i-- > 0;)
            if (auto* found = search(*container->at(i), what, fits)) return found;
    return (object.name == what || object.shownText() == what) && fits(object) ? &object : nullptr;
}
DisplayObject* Driver::find(std::string_view what) {
    return search(stage, what, [](DisplayObject&) { return true; });
}

// ---- the player's actions ----------------------------------------------------------------------

Point Driver::middle(const DisplayObject& part) {
    const Rect seen = part.stageBounds();
    return {seen.x + seen.w / 2, seen.y + seen.h / 2};
}
bool Driver::within(const DisplayObject* object, const DisplayObject* outer) {
    while (object && object != outer) object = object->parent();
    return object;
}
void Driver::click(std::string_view what, Line line) {
    DisplayObject* target = nullptr;
    // The pointer may hit the object, a part of it, or the button behind it.
    const auto reached = [&](DisplayObject& object) {
        const DisplayObject* hit = stage.under(middle(object));
        return within(hit, &object) || (hit->hand && within(&object, hit));
    };
    const auto there = [&] {
        target = search(stage, what, reached);
        return target != nullptr;
    };
    if (wait(there, 20, '"' + std::string(what) + '"', line)) click(middle(*target));
}
void Driver::click(Point at) {
    stage.pointerMove(at);
    stage.pointerDown(at);
    run(0.03);
    stage.pointerUp(at);
    run(0.03);
}
void Driver::drag(Point from, Point to) {
    stage.pointerMove(from);
    stage.pointerDown(from);
    for (int i = 1; i <= 8; ++i) {
        const float way = float(i) / 8;
        stage.pointerMove({from.x + (to.x - from.x) * way, from.y + (to.y - from.y) * way});
        run(0.03);
    }
    stage.pointerUp(to);
    run(0.03);
}
void Driver::move(Point at) {
    stage.pointerMove(at);
    run(0.03);
}
void Driver::type(std::string_view text) {
    if (!typing(stage))
        text = {};  // like the window, which passes letters on only while a field has the focus
    for (size_t at = 0, next; at < text.size(); at = next) {
        next = nextLetter(text, at);
        stage.text(text.substr(at, next - at));
    }
    run(0.03);
}
void Driver::key(int key, bool ctrl, bool shift) {
    KeyEvent event;
    event.key = key;
    event.ctrl = ctrl;
    event.shift = shift;
    stage.key(true, event);
    stage.key(false, event);
    run(0.03);
}

// ---- reading the screen ------------------------------------------------------------------------

std::string Driver::shot(std::string_view name) {
    const auto folder = std::filesystem::current_path() / "build/shots";
    std::filesystem::create_directories(folder);
    const std::string file = (folder / name).string() + ".png";
    stage.render();
    stage.screen().savePng(file.c_str());
    return file;
}
