/*
 * Checks how a screen sends a command and what it gets back: one outcome per request, a lock that
 * is always lifted, and silence once the owner is gone. The answers are set with misbehave(),
 * often with a delay, so that a test can look at the screen or close it while the request is under
 * way. Callbacks write into a string or a counter, which is compared when the answer is in or no
 * job is pending. The other tests cover spending and the making of paths.
 */
#include "tamlings/ui/ask.h"
#include "popup.h"
#include "platform/text/input.h"
#include "tamlings/events/AppEvents.h"
#include "tamlings/remote/paths.h"

using core::PopupWindow;

namespace {

// A window with one button that sends a command. Each callback adds its word to "told", so the
// string shows which ones ran and in what order.
struct Screen : PopupWindow {
    std::string told;
    // Read at the click, so a test can choose another container to lock after the screen has been
    // made.
    Container* lock = this;
    Screen() {
        auto send = put(make<UILabelButtonNew>(UILabelButtonNew::LIGHT_GREEN, 200, 60, "Send"), -300, 200);
        send->on(Click, this, [this] {
            ask(this, "/test/send",
                {.lock = lock,
                 .failText = "It did not work.",
                 .ok = [this](const Value& data) { told += "ok " + data["n"].toText() + " "; },
                 .failed = [this] { told += "failed "; },
                 .done = [this] { told += "done "; }});
        });
    }
};

}  // namespace

TEST_CASE("ask: every answer, and none, has one outcome and unlocks the screen") {
    Play play;
    const auto screen = make<Screen>();
    play.open(screen);
    struct Row {
        const char *reply, *told, *notice;
    };
    // A list that can be read ends with "done", even an empty one or one that refuses. A page that
    // is no JSON and a dropped connection give "failed" alone. A notice uses the server's msg if
    // there is one, and failText otherwise.
    for (const Row& r :
         {Row{R"([["RESULT",true,{"n":5}],["NEWS",true,[]]])", "ok 5 done ", ""},
          Row{R"([["RESULT",false,{"msg":"Not now."}]])", "failed done ", "Not now."},
          Row{R"([["RESULT",false,{}]])", "failed done ", "It did not work."},
          Row{R"([["NEWS",true,[]]])", "failed done ", "It did not work."},
          Row{R"([])", "failed done ", "It did not work."}, Row{"<html>", "failed ", "It did not work."},
          Row{"", "failed ", "It did not work."}}) {
        CAPTURE(r.reply);
        // An empty reply stands for no answer at all: the connection is dropped. The short delay
        // keeps the request open while the lock is checked.
        play.box.misbehave("/test/send", {.drop = !*r.reply, .delay = 0.05, .reply = r.reply});
        play.click("Send");
        CHECK_FALSE(screen->pointerChildren);
        play.until([&] { return !screen->told.empty(); });
        // Takes the record and empties it, so the next row starts without the words of this one.
        CHECK(std::exchange(screen->told, "") == r.told);
        CHECK(screen->pointerChildren);
        if (*r.notice) {
            CHECK(play.shows(r.notice));
            play.click("Okay");
        }
        // The notice must be gone before the next row, or it would lie over the Send button.
        play.until([&] { return Play::top() == screen.get(); });
    }
}

TEST_CASE("ask: a screen that closes meanwhile gets no answer, and leaves nothing locked") {
    for (const bool atOnce : {false, true}) {
        Play play;
        Ref<Screen> screen = make<Screen>();
        // The stage outlives the screen, so a lock that was never lifted would still be seen on
        // it.
        screen->lock = &play.stage;
        play.open(screen);
        play.box.misbehave("/test/send",
                           {.delay = 0.1, .reply = R"([["RESULT",false,{"msg":"Too late."}]])"});
        play.click("Send");
        CHECK_FALSE(play.stage.pointerChildren);
        atOnce ? screen->forceClose() : screen->close();
        // Gives up the test's own reference, so that the screen can be destroyed while the answer
        // is under way. After close() it is kept, to check that nothing was told.
        if (atOnce) screen = nullptr;
        play.until([&] { return pendingJobs() == 0; });
        CHECK(play.stage.pointerChildren);
        CHECK_FALSE(play.shows("Too late."));
        if (screen) CHECK(screen->told == "");
    }
}

TEST_CASE("ask: a destroyed owner gets no answer, whichever message brings it") {
    Play play;
    for (const char* answer : {"RESULT", "SPIN"}) {
        CAPTURE(answer);
        int told = 0;
        auto owner = make<Container>();
        play.box.misbehave("/spin/free", {.delay = 0.1, .reply = R"([["SPIN",true,{}],["RESULT",true,{}]])"});
        // The reply holds both messages, and "answer" chooses the one that counts. Both callbacks
        // raise the same counter, so a call to either would be noticed.
        ask(owner.get(), "/spin/free",
            {.ok = [&told] { ++told; }, .failed = [&told] { ++told; }, .answer = answer});
        // Drops the test's reference before the delayed reply arrives.
        owner = nullptr;
        play.until([&] { return pendingJobs() == 0; });
        CHECK(told == 0);
    }
}

TEST_CASE("ask: other types of answers, and the old form") {
    Play play;
    const auto owner = make<Container>();
    struct Row {
        const char *answer, *reply, *told;
    };
    // The message of the chosen type is used even if a RESULT stands beside it. A refusing RESULT
    // still gives its reason, while a successful RESULT alone counts as a failure without words.
    // In the old form, an object with "success", the reason may stand in "msg" or within "data".
    for (const Row& r : {Row{"SPIN", R"([["SPIN",true,{"msg":"3"}],["RESULT",true,{"msg":"r"}]])", "ok 3"},
                         Row{"SPIN", R"([["SPIN",false,{"msg":"No."}]])", "failed No."},
                         Row{"SPIN", R"([["RESULT",false,{"msg":"Not today."}]])", "failed Not today."},
                         Row{"SPIN", R"([["RESULT",true,{"msg":"r"}]])", "failed "},
                         Row{"old", R"({"success":true,"data":{"msg":"4"}})", "ok 4"},
                         Row{"old", R"({"success":false,"msg":"Full."})", "failed Full."},
                         Row{"old", R"({"success":0,"data":{"msg":"Broken."}})", "failed Broken."}}) {
        CAPTURE(r.reply);
        std::string told;
        play.box.misbehave("/spin/free", {.reply = r.reply});
        // Makes a callback that writes its prefix and the msg it was given; with no msg only the
        // prefix remains, as in "failed ".
        const auto tell = [&told](const char* what) {
            return [&told, what](const Value& data) { told += what + data["msg"].toText(); };
        };
        const bool old = r.answer == std::string("old");
        ask(owner.get(), "/spin/free",
            {.ok = tell("ok "), .failed = tell("failed "), .answer = old ? "RESULT" : r.answer, .old = old});
        play.until([&] { return !told.empty(); });
        CHECK(told == r.told);
    }
}

TEST_CASE("ask: a price that is too high leads to the shop") {
    Play play;
    std::string tab;
    int ads = 0, bought = 0;
    play.stage.on(TamlingsUIEvent::LOAD_CURRENCY_SHOP_UI, play.app.get(),
                  [&](TamlingsUIEvent::Shop& e) { tab += e.tab + " "; });
    play.stage.on(TamlingsUIEvent::REQUEST_AD, play.app.get(), [&] { ++ads; });
    G::player->setBalance(Currency::Platinum, 5);
    const auto buy = [&](Currency currency, int price, const char* text) {
        spend(currency, price, text, [&] { ++bought; });
    };
    // A price equal to the balance can be paid: 5 of 5 buys, while 6 below is refused.
    buy(Currency::Platinum, 5, "");
    CHECK(bought == 1);
    buy(Currency::Platinum, 6, "You do not have enough Platinum to play.");
    play.click("Continue");
    play.closed();
    buy(Currency::Platinum, 6, "");  // at once, without an advert
    buy(Currency::TamlingGems, 1'000'000, "");
    buy(Currency::TrainingPoints, 1'000'000, "You do not have enough Training Points.");
    play.click("Continue");
    play.closed();
    // Four refusals, but three visits to the shop: two for Platinum and one for gems. Training
    // Points open no tab.
    CHECK(tab == "valor valor tamling_gems ");
    CHECK(ads == 1);
    CHECK(bought == 1);
}

TEST_CASE("ask: outside texts cannot change the path of a command") {
    // Within an argument a slash, question mark, equals sign or ampersand is escaped, so it stays
    // part of that argument. Two dots would climb a level even without a slash and become two
    // underscores.
    CHECK(commandPath("/npc/talk", {7, "tell me/../more?a=1&b"}) ==
          "/npc/talk/7/tell%20me%2F..%2Fmore%3Fa%3D1%26b");
    CHECK(commandPath("/npc/talk", {7, ""}) == "/npc/talk/7/");
    CHECK(commandPath("/npc/talk", {"..", "."}) == "/npc/talk/__/_");
    CHECK(contentPath("/game/assets/a b.png") == "/game/assets/a b.png");
    // Put straight after a host name, a leading dot would lengthen that name and a leading @ would
    // turn it into a user name. Such paths, and those with "..", become "/noURL".
    for (const char* bad :
         {"", "http://elsewhere/x.png", ".elsewhere.com/x.png", "@elsewhere/x.png", "/game/../secret"})
        CHECK(contentPath(bad) == "/noURL");
}

TEST_CASE("ask: Enter does not send a locked screen's command again") {
    Play play;
    const auto screen = make<PopupWindow>();
    const auto field = screen->put(make<InputField>(200.f), -100, 0);
    int sent = 0;
    field->on(Submitted, screen.get(), [&] {
        ++sent;
        ask(screen.get(), "/test/send", {.lock = screen.get(), .failText = "Once more, please."});
    });
    play.open(screen);
    play.box.misbehave("/test/send", {.delay = 1});  // or its notice would take the focus
    field->focus();
    // The first Enter locks the screen, though the field still has the focus. The second must
    // therefore not submit again.
    for (int i = 0; i < 2; ++i) play.key(Key::Enter);
    CHECK(sent == 1);
}
