/*
 * Walks through the creature gallery as a user would, clicking on labels or points and waiting for
 * text to appear, while a sandbox plays the server. One test takes pictures at three screen sizes;
 * the other scripts the server's answers for the shelter screen. There an answer has to be set
 * before the click that asks for it, and the gold and the listed creatures carry over from one
 * step to the next.
 */
#include "core/data/GameGlobals.h"
#include "core/remote/WebCommandManager.h"
#include "core/ui/popups/PopupWindowManager.h"
#include "driver.h"
#include "gallery/gallery.h"
#include "sandbox.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/main/channel.h"
#include "test.h"

namespace {

struct Gallery : Driver {
    Sandbox box;
    Gallery(int width, int height) : Driver(width, height) {
        // Set before the gallery opens, so that its pictures are requested from the sandbox.
        core::GameGlobals::cdnURL = box.url;
        gallery::open(*app);
    }
    // The first run gives requests time to start; without it the count of jobs could be 0 because
    // nothing has begun yet. The last run lets the results reach the screen.
    void loaded() {
        run(0.1);
        until([] { return pendingJobs() == 0; });
        run(0.1);
    }
};

}  // namespace

TEST_CASE("creature gallery: works on every size of screen") {
    for (auto [w, h] : {std::pair{960, 600}, {1136, 640}, {1920, 1080}}) {
        Gallery d(w, h);
        for (const char* page : {"Creatures", "Moves"}) {
            d.click(page);
            d.loaded();
            d.run(1);
            d.shot(page + std::to_string(w));
        }
        d.click("A screen");
        d.click("Open the shelter");
        d.until([&] { return d.shows("Cinderam"); });
        d.loaded();
        d.shot("Shelter" + std::to_string(w));
    }
}

// The gallery's sample screen, with a real server.
TEST_CASE("creature gallery: a screen recovers from every answer of the server") {
    Gallery d(1136, 640);
    d.click("A screen");
    core::WebCommandManager::init(d.box.url);
    tamlings::openChannel();
    // Makes a successful answer with the creatures from..to, both included. With from above to, as
    // in (1, 0, 0), the page is empty. The full stop in the name keeps "Ram 1." from being a part
    // of "Ram 12.".
    const auto creatures = [](int from, int to, int element) {
        Value list = Value::list();
        for (int i = from; i <= to; ++i)
            list.add(
                Value::object({{"p", i}, {"name", "Ram " + std::to_string(i) + "."}, {"element", element}}));
        return Value::list({Value::list({"RESULT", true, Value::object({{"page", list}})})});
    };
    const auto refused = [](const char* why) {
        return Value::list({Value::list({"RESULT", false, Value::object({{"msg", why}})})});
    };
    const auto top = [] { return core::PopupWindowManager::top(); };
    d.box.answer("/shelter/open", creatures(1, 12, 2));
    d.box.answer("/shelter/page/1/all", creatures(13, 15, 1));
    d.box.answer("/shelter/page/0/1", creatures(14, 16, 1));
    d.click("Open the shelter");
    d.until([&] { return d.shows("Ram 12."); });
    const auto screen = Ref(top());

    d.click(Point{582, 482});  // on to the next page
    d.until([&] { return d.shows("Ram 15."); });
    CHECK_FALSE(d.shows("Ram 12."));
    d.click(Point{327, 530});  // only water; one of them is new
    d.until([&] { return d.shows("Ram 16."); });
    // Ram 13. is not in the filtered answer (14 to 16). It came with the page before, has the same
    // element and must stay listed.
    CHECK(d.shows("Ram 13."));

    // Returns once the question is closed and the shelter is on top again, which can be before the
    // server has answered. The callers wait for the message themselves.
    const auto buy = [&](const char* who) {
        d.click(who);
        d.click("Yes");
        d.until([&] { return top() == screen.get(); });
    };
    const auto gold = [] { return tamlings::TamlingsGlobals::player->balance(tamlings::Currency::Gold); };
    d.box.answer("/shelter/adopt", refused("It has gone for a walk."));
    buy("Ram 13.");
    d.until([&] { return d.shows("It has gone for a walk."); });
    d.click("Okay");
    d.box.misbehave("/shelter/adopt", {.drop = true});  // the answer is lost
    buy("Ram 13.");
    d.until([&] { return d.shows("Something went wrong. Please try again."); });
    d.click("Okay");
    // Neither the refusal nor the lost answer may cost anything.
    CHECK(gold() == 500);
    d.box.answer("/shelter/adopt/13", creatures(1, 0, 0));
    buy("Ram 13.");
    d.until([&] { return d.shows("Ram 13. is yours!"); });
    d.click("Okay");
    // The purchase cost 200. At the same price Ram 14. leaves 100, too little for a third.
    CHECK(gold() == 300);
    CHECK_FALSE(d.shows("Ram 13."));
    d.box.answer("/shelter/adopt/14", creatures(1, 0, 0));
    buy("Ram 14.");
    d.click("Okay");
    d.click("Ram 15.");
    // Two full stops: one belongs to the name, one ends the sentence.
    d.until([&] { return d.shows("You do not have enough Gold for Ram 15.."); });
    d.click("Continue");
    d.until([&] { return top() == screen.get(); });

    // The screen closes while its creatures are loading.
    screen->close();
    d.until([] { return !core::PopupWindowManager::isOnScreen(); });
    // The delay keeps the request open long enough for the screen to be closed in the middle of
    // it.
    d.box.misbehave("/shelter/open", {.delay = 0.5});
    d.click("Open the shelter");
    d.until([] { return pendingJobs() > 0; });
    top()->close();
    d.until([] { return !core::PopupWindowManager::isOnScreen(); });
    d.loaded();
    // The late answer finds its screen gone, and the stage must still pass clicks on to its
    // children, as the next click needs.
    CHECK(d.stage.pointerChildren);
    d.click("Moves");
    CHECK(d.shows("EMBER DANCE"));
}
