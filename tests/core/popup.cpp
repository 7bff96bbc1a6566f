/*
 * Opens and closes dialogs through PopupWindowManager on a Driver's stage, and checks the order of
 * what happens. Dialogs and the manager's two signals write their events into one shared text,
 * which heard returns and empties, so each check covers the time since the one before. Time passes
 * only as the tests run the Driver, and many checks depend on whether a slide or the fading of the
 * cover is still under way. Screen sets up the stage first and then the manager, and shows the
 * stacking order as text.
 */
#include "core/display/StageProxy.h"
#include "core/ui/popups/PopupWindowManager.h"
#include "driver.h"
#include "test.h"

using namespace core;

namespace {

std::string told;  // events in order
void tell(const std::string& what) { told += what + " "; }
std::string heard() { return std::exchange(told, {}); }

struct Dialog : PopupWindow {
    std::string id;
    Fn<void()> chosen;
    explicit Dialog(std::string id, float height = 200) : id(std::move(id)) {
        name = this->id;
        auto b = add(make<Box>(300.f, height, Color(0xff2a7aa0)));
        // Centres the box on the dialog's own origin: it reaches from -150 to 150, and its height
        // is split in the same way.
        b->x = -150;
        b->y = -height / 2;
        auto okay = add(make<Box>(80.f, 30.f, Color(0xff60c040)));
        okay->name = "okay " + this->id;
        okay->on(Click, this, [this] { close(); });
    }
    // Runs when the last reference goes, so this event shows that the manager has let go of the
    // dialog as well.
    ~Dialog() override { tell(id + " ends."); }
    void onEnter() override {
        PopupWindow::onEnter();
        tell(id + " is in.");
    }
    void onClosed() override {
        tell(id + " is out.");
        // Runs before PopupWindow::onClosed, so a popup that it adds is there before the base
        // class deals with the closing.
        if (chosen) chosen();
        PopupWindow::onClosed();
    }
};

struct Screen : Driver {
    Screen() {
        StageProxy::init(stage);
        PopupWindowManager::init(stage);
        PopupWindowManager::signalPopupOn.add(app.get(), [] { tell("on"); });
        PopupWindowManager::signalPopupOff.add(app.get(), [] { tell("off"); });
        // told outlives each test, so what an earlier one left in it is dropped here.
        heard();
    }
    // The windows behind the cover, the cover as "|", and those in front of it.
    std::string order() {
        std::string s;
        // The cover is recognised by its empty name, so a popup without a name would be taken for
        // it.
        for (auto& o : static_cast<Container*>(find("popups"))->children())
            s += o->name.empty() ? "| " : o->name + " ";
        return s;
    }
};

}  // namespace

TEST_CASE("popup: one group after another, the latest first") {
    Screen s;
    // The callback belongs to the group: it is heard once, after b, the last of the two, is out.
    PopupWindowManager::addPopups({make<Dialog>("a"), make<Dialog>("b")}, s.app.get(),
                                  [] { tell("a and b are done."); });
    CHECK(PopupWindowManager::isOnScreen());
    s.run(0.32);
    CHECK(heard() == "on ");
    s.run(0.42);
    CHECK(heard() == "a is in. ");

    Ref<Dialog> c = make<Dialog>("c");
    PopupWindowManager::addPopups(c);
    s.run(0.45);
    CHECK(s.order() == "a | c ");
    // Asks what lies at the place of a's button. With the cover in front, it must not be the
    // button.
    Object* const behind = s.stage.under(s.find("okay a")->toStage({10, 10}));
    CHECK(behind != s.find("okay a"));

    // answer is added while c closes, and so comes in before a returns.
    c->chosen = [] { PopupWindowManager::addPopups(make<Dialog>("answer")); };
    // Gives up the test's own reference; with it, "c ends." would not be heard.
    c = nullptr;
    s.click("okay c");
    s.run(0.9);
    CHECK(heard() == "c is in. c is out. c ends. answer is in. ");
    s.click("okay answer");
    s.run(0.4);
    CHECK(s.order() == "| a ");
    s.click("okay a");
    s.run(0.9);
    // a does not report "is in." a second time, because it had only waited behind the cover.
    CHECK(heard() == "answer is out. answer ends. a is out. a ends. b is in. ");
    s.click("okay b");
    s.run(0.35);
    CHECK(heard() == "b is out. a and b are done. b ends. ");
    // The last dialog is gone, but the manager counts as on screen until the off signal has come.
    CHECK(PopupWindowManager::isOnScreen());
    s.run(0.4);
    CHECK(heard() == "off ");
    CHECK(!PopupWindowManager::isOnScreen());
}

TEST_CASE("popup: can be closed while it slides") {
    Screen s;
    auto begin = [&](const char* id) {
        PopupWindowManager::addPopups(make<Dialog>(id));
        PopupWindow* p = PopupWindowManager::top();
        // Stops in the middle of the slide, with x between -900 and 0. The plain pointer does not
        // keep the popup alive, so it is good only while something else holds it.
        s.until([p] { return p->x < 0 && p->x > -900; });
        return p;
    };
    PopupWindow* a = begin("a");
    a->close();
    a->close();
    s.run(0.2);
    CHECK(a->x > -50);  // it drops out from its place, and not at the edge of the screen
    s.run(0.15);
    CHECK(heard() == "on a is out. a ends. ");

    PopupWindow* b = begin("b");  // no new signal while the cover still fades
    // Unlike close, this needs no time to pass: both events are heard at once.
    b->forceClose();
    CHECK(heard() == "b is out. b ends. ");
    PopupWindow* c = begin("c");
    c->close();
    s.run(0.05);
    // Cuts short a closing that is under way. The second call must not report c again.
    PopupWindowManager::forceCloseTopPopup();
    PopupWindowManager::forceCloseTopPopup();
    s.run(1);
    CHECK(heard() == "c is out. c ends. off ");

    const Ref<Dialog> kept = make<Dialog>("kept");  // a reference remains, but it does nothing any more
    PopupWindowManager::addPopups(kept);
    s.run(0.5);
    kept->forceClose();
    CHECK(!tweening(kept));
    s.run(1);
    CHECK(heard() == "on kept is out. off ");
    CHECK(!kept->pointerChildren);
}

TEST_CASE("popup: others may close or open meanwhile") {
    Screen s;
    // The test holds both, so neither reports its end.
    const Ref<Dialog> waiting = make<Dialog>("waiting"), below = make<Dialog>("below");
    PopupWindowManager::addPopups({below, waiting});
    s.run(0.8);
    PopupWindowManager::addPopups(make<Dialog>("above"));
    waiting->close();  // before it was shown
    below->close();    // while another one is in front
    s.run(0.8);
    CHECK(heard() == "on below is in. waiting is out. below is out. above is in. ");
    CHECK(s.order() == "| above ");
    // A group without popups is done at once, and its callback still runs.
    PopupWindowManager::addPopups(std::vector<Ref<PopupWindow>>{}, s.app.get(),
                                  [] { tell("Nothing to show."); });
    CHECK(heard() == "Nothing to show. ");
    // This has no effect: the popup closed on the next line is above, as the events below show.
    PopupWindowManager::addPopups(waiting);  // closed long ago
    PopupWindowManager::top()->close();
    s.run(0.5);  // the cover fades
    PopupWindowManager::addPopups(make<Dialog>("late"));
    s.run(0.1);
    CHECK(s.order() == "| late ");
    s.run(1);
    CHECK(heard() == "above is out. above ends. late is in. ");
    CHECK(PopupWindowManager::isOnScreen());
}

TEST_CASE("popup: takes its place on the stage") {
    Screen s;
    const Ref<Container> top = s.stage.add(make<AlwaysOnTopLayer>());
    PopupWindowManager::addPopups(make<Dialog>("tall", 700));
    s.run(1);
    CHECK(s.find("tall")->stageBounds().y == 0);
    CHECK(s.stage.at(s.stage.count() - 1) == top);
    s.stage.add(make<Container>());
    CHECK(s.stage.at(s.stage.count() - 1) == top);

    StageProxy::resize(533, 300, 2);
    const Rect cover = static_cast<Container*>(s.find("popups"))->at(0)->stageBounds();
    CHECK(cover.x == 0);
    // The cover spans the stage, 533 * 2 = 1066 wide. The stage is 300 * 2 = 600 high, so the
    // dialog of 700 has to shrink to fit.
    CHECK(cover.w == 1066);
    s.run(0.1);
    CHECK(s.find("tall")->stageBounds().y == 0);
    CHECK(s.find("tall")->stageBounds().bottom() == doctest::Approx(600));
}

TEST_CASE("popup: takes the keyboard from the fields that it covers, but from no others") {
    Screen s;
    auto behind = s.stage.add(make<InputField>(100.f));
    auto above = s.stage.add(make<AlwaysOnTopLayer>())->add(make<InputField>(100.f));
    for (auto& field : {behind, above}) {
        // Removes the dialog of the round before; in the first round there is none.
        PopupWindowManager::forceCloseTopPopup();
        field->focus();
        PopupWindowManager::addPopups(make<Dialog>("a"));
        s.run(1);
        CHECK(field->focused() == (field == above));
    }
}

TEST_CASE("popup: an open one over a still screen needs no drawing") {
    Screen s;
    for (int i = 0; i < 300; ++i) {
        // Index 0 puts the boxes behind the popups. They form 25 columns and 12 rows: the last
        // one, i = 299, stands at x = 24 * 44 = 1056 and y = 11 * 50 = 550.
        auto b = s.stage.addAt(make<Box>(40.f, 30.f, Color(0xff306040)), 0);
        b->x = float(i % 25) * 44;
        b->y = float(i / 25) * 50;
    }
    PopupWindowManager::addPopups(make<Dialog>("a"));
    s.run(1);
    CHECK(s.stage.render().empty());
}

TEST_CASE("popup: held ones come back, and later ones are shown meanwhile") {
    Screen s;
    PopupWindowManager::addPopups(make<Dialog>("old"));
    s.run(1);
    core::Hold fight = PopupWindowManager::keepAway();
    s.run(1);
    CHECK_FALSE(PopupWindowManager::top());
    CHECK_FALSE(PopupWindowManager::isOnScreen());
    CHECK_FALSE(s.shows("old"));
    PopupWindowManager::addPopups(make<Dialog>("new"));
    s.run(1);
    s.click("okay new");
    s.run(1);
    CHECK_FALSE(PopupWindowManager::isOnScreen());
    // Letting go of the hold brings old back, with its button working.
    fight = nullptr;
    s.run(1);
    s.click("okay old");
    s.run(1);
    CHECK_FALSE(PopupWindowManager::isOnScreen());
    CHECK_FALSE(PopupWindowManager::top());
}

TEST_CASE("popup: the game may end while some are held") {
    struct Fight : Container {
        // The stage holds the Fight, so this hold is released only while the Screen is being
        // destroyed.
        const Hold away = PopupWindowManager::keepAway();
    };
    {
        Screen s;
        s.stage.add(make<Fight>());
        PopupWindowManager::addPopups(make<Dialog>("a"));
        s.run(1);
    }
    // Neither "is out." nor "off" is heard, because a is destroyed without having been closed.
    CHECK(heard() == "on a is in. a ends. ");
}
