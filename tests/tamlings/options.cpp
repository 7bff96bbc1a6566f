/*
 * Drives the sliding options panel and the world panels it can hide, with clicks at fixed
 * positions on a stage that starts at 1136 by 640. Hud supplies the stage, popups and settings
 * without starting the whole game; its options method adds a panel and slides it open. The
 * expected positions follow from the screen size, so several tests resize the stage in
 * mid-movement. The last test adds a server and a network for linking accounts.
 */
#include "core/display/StageProxy.h"
#include "core/facebook/FacebookAuth.h"
#include "core/remote/WebCommandManager.h"
#include "core/ui/popups/PopupWindowManager.h"
#include "core/log.h"
#include "services.h"
#include "tamlings/data/TamlingsSettings.h"
#include "tamlings/data/LocalAccountManager.h"
#include "tamlings/ui/world/WorldUI.h"
#include "tamlings/ui/world/options/UIWorldOptionsNew.h"

using core::StageProxy;

namespace {

struct Hud {
    Driver d;
    Game game;
    Hud() {
        StageProxy::init(d.stage);
        core::PopupWindowManager::init(d.stage);
        G::settings->init();
    }
    Ref<UIWorldOptionsNew> options(const std::vector<Option>& all) {
        auto o = d.stage.add(make<UIWorldOptionsNew>(all));
        // The strip that stays visible when the panel is closed. The half second afterwards lets
        // the slide finish, so callers can click the options at their final places.
        d.click({o->x + 24, 155});
        d.run(0.5);
        return o;
    }
};

}  // namespace

TEST_CASE("options: the panel slides out to its full width, even if the screen changes meanwhile") {
    Hud h;
    struct Row {
        int options;
        float open;
    };
    // The open width starts at 51 and grows in steps of 50: 4 and 6 options need one step and give
    // 101, while 7 and 11 need two and give 151.
    for (auto [options, open] : {Row{0, 51}, {4, 101}, {6, 101}, {7, 151}, {11, 151}}) {
        const int n = options;
        CAPTURE(n);
        std::vector<Option> all;
        for (int i = 0; i < n; ++i) all.push_back(Option(i));
        auto panel = h.d.stage.add(make<UIWorldOptionsNew>(all));
        CHECK(panel->x == 1136 - 49);
        // The fade and the slide run on the same object at the same time, and neither may stop the
        // other: both x and alpha are checked at the end.
        tweenFrom(panel, 0.4, {.alpha = 0.2f});  // a fight fades it in
        h.d.click(Point{1110, 155});
        h.d.run(0.1);
        // The slide is under way, so its target must move with the screen's edge, from 1136 - open
        // to 1000 - open.
        h.d.stage.resize(1000, 600);
        h.d.run(0.4);
        CHECK(panel->x == 1000 - open);
        CHECK(panel->alpha == 1);
        h.d.click(Point{panel->x + 24, 155});
        h.d.stage.resize(1136, 640);
        h.d.run(0.5);
        CHECK(panel->x == 1136 - 49);
        panel->removeFromParent();
    }
}

TEST_CASE("options: a click counts at once, on all panels, and after a restart") {
    Hud h;
    const std::vector all{Option::Quality, Option::Sound, Option::Music, Option::FrameRate,
                          Option::Footsteps};
    auto panel = h.options(all);
    // Rows are 48 high and begin at 120, and 23 more leads to the middle of one. Row 2, for
    // example, is clicked at 120 + 96 + 23 = 239.
    const auto click = [&](int row) { h.d.click(Point{panel->x + 74, 120 + 48 * float(row) + 23}); };
    const auto pixels = [&] {
        // Moves the pointer off the panel first, so that highlighting under it cannot change the
        // picture, and waits for animations to end. The area covers five rows of 48, which is 240.
        h.d.move({100, 600});
        h.d.run(0.5);
        return h.d.stage.screen().clone({int(panel->x) + 50, 120, 48, 240})->straight();
    };
    const auto before = pixels();
    for (int row = 0; row < 5; ++row) click(row);
    const auto after = pixels();
    CHECK(before != after);
    CHECK(!G::settings->enabled(TamlingsSettings::Quality));
    CHECK(!G::settings->enabled(TamlingsSettings::Sound));
    CHECK(!G::settings->enabled(TamlingsSettings::Music));
    CHECK(G::settings->enabled(TamlingsSettings::Footsteps));
    CHECK(h.d.app->framesPerSecond == 60);

    // A new settings object has to get the choices from storage, as after a restart. The panel
    // that is already open must agree with it, and so must a new one.
    G::settings = make<TamlingsSettings>();
    G::settings->init();
    CHECK(pixels() == after);
    panel->removeFromParent();
    panel = h.options(all);
    CHECK(pixels() == after);
    for (int row = 0; row < 5; ++row) click(row);
    CHECK(pixels() == before);
}

TEST_CASE("world panel: leaves and comes back, and keeps its place") {
    Hud h;
    // The points are a share of the screen, the offset when shown and the offset when hidden. So
    // top stands at x = 568 - 6 = 562 and moves between y = 2 and y = -80. The false makes corner
    // start hidden, so one click shows it and hides top.
    auto top = h.d.stage.add(make<WorldUI>(Point{0.5f, 0}, Point{-6, 2}, Point{-6, -80}));
    auto corner = h.d.stage.add(make<WorldUI>(Point{1, 1}, Point{-70, -60}, Point{-70, 10}, false));
    auto fixed = h.d.stage.add(make<WorldUI>(Point{0, 0.5f}, Point{4, 0}, Point{-90, 0}));
    fixed->canToggle = false;
    h.options({Option::Interface});
    const auto toggle = [&](double seconds) {
        h.d.click(Point{1136 - 101 + 74, 143});
        h.d.run(seconds);
    };
    CHECK(top->x == 562);
    CHECK(!corner->visible);
    toggle(0.5);
    CHECK(!top->visible);
    CHECK(top->y == -80);
    CHECK(corner->visible);
    CHECK(corner->y == 580);
    CHECK(fixed->visible);
    CHECK(fixed->x == 4);

    toggle(0.1);  // back again halfway
    const float turned = top->y;
    CHECK(turned > -80);
    CHECK(turned < 2);
    // Resizing during the way back must change the target as well. The middle of 1001 is 500.5,
    // less 6 is 494.5, hence 495; the hidden corner goes to 500 + 10 = 510.
    h.d.stage.resize(1001, 500);
    h.d.run(0.4);
    CHECK(top->x == 495);  // rounded up
    CHECK(top->y == 2);
    CHECK(!corner->visible);
    CHECK(corner->y == 510);
    CHECK(fixed->y == 250);
}

TEST_CASE("options: linking an account always ends with one message") {
    Log log;
    Hud h;
    Sandbox box;
    core::WebCommandManager::init(box.url);
    core::FacebookAuth::useNetwork(make<TestNetwork>());
    constexpr const char* path = "/auth/link_mobile_account_to_fb";

    auto panel = h.options({Option::Facebook});
    const auto press = [&] { h.d.click(Point{1136 - 101 + 74, 143}); };
    press();  // without an account
    G::accounts->loadAccounts();
    // A reference to the manager's own pointer: assigning to it below sets the active account, and
    // the exchange near the end clears it.
    auto& account = G::accounts->activeAccount;
    account = G::accounts->storeNewAccount(json(R"({"uid": "5", "password": "secret"})"));
    h.d.run(0.1);

    struct Row {
        const char *reply, *title, *message;
        bool links = false;
    };
    // The order matters. The network's user is 77, so an answer with 78 or without an ID is a
    // mismatch. Of two error flags, already_associated wins. The account stays unlinked up to the
    // row with "77", and the last row relies on that link.
    const Row rows[] = {
        {R"([["RESULT", true, {"fbuid": 78}]])", "Error",
         "Something went seriously wrong. FBID mismatch: 77 78"},
        {R"([["RESULT", false]])", "Error", "Something went seriously wrong. FBID mismatch: 77 "},
        {R"([["AUTH_ERROR", true, {"already_associated": 1, "fb_api_error": 1}]])", "Alert",
         "You already have an account connected to Facebook"},
        {R"([["AUTH_ERROR", true, {"fb_api_error": 1}]])", "Alert",
         "We had trouble communicating with Facebook. Please try again later."},
        {R"([["AUTH_ERROR", true, {"msg": "a < b"}]])", "Alert", "There was a problem logging you in: a < b"},
        {"[]", "Alert", "We were unable to connect your account. Please try again later."},
        {"<html>", "Alert",
         "There is no answer from the game's server. Please check your connection and try again."},
        {R"([["RESULT", true, {"fbuid": "77"}]])", "Success", "Your account is now linked to Facebook.",
         true},
        {"", "Alert", "The active Facebook account is already being played on this device.", true},
    };
    const auto laterError = [] {  // by another login
        core::WebCommandManager::processMessages(json(R"([["AUTH_ERROR", false, {}]])"));
    };
    for (const Row& r : rows) {
        CAPTURE(r.message);
        box.misbehave(path, {.reply = r.reply});
        press();
        REQUIRE(h.d.until([&] { return h.d.shows(r.message); }));
        CHECK(h.d.shows(r.title));
        CHECK(account->facebookUid == (r.links ? "77" : ""));
        h.d.click("Okay");
        laterError();
        h.d.until([] { return !core::PopupWindowManager::isOnScreen(); });
    }
    G::accounts->loadAccounts();
    CHECK(G::accounts->accounts.at(0)->facebookUid == "77");

    // A result that comes after the panel's end is ignored.
    G::accounts->resetAccounts();
    box.misbehave(path, {.delay = 0.1, .reply = rows[2].reply});
    press();
    h.d.run(0.05);
    // With the active account cleared, what still holds the object is the request in progress. The
    // weak pointer turns null when its answer has been handled, which gives the test something to
    // wait for.
    const Weak<TamlingsAccount> waiting = std::exchange(account, nullptr);
    panel->removeFromParent();
    panel = nullptr;
    laterError();
    h.d.until([&] { return !waiting; });  // until the answer has come
    CHECK(!core::PopupWindowManager::isOnScreen());
    core::FacebookAuth::useNetwork(nullptr);
    CHECK(log.has("Setting active account facebook uid to 77"));
    CHECK(!log.has("t0ken"));
    CHECK(!log.has("secret"));
}
