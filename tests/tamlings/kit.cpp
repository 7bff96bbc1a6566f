/*
 * Tries the common parts of the interface one at a time on a small stage: windows, waiting signs,
 * highlights, tooltips, lists, steppers, dragging, hover cards and countdowns. Several of them
 * hand out a Hold, whose effect lasts as long as the object is kept and ends when nullptr is
 * assigned. The tests act through pointer positions and let time run in short pieces, so that a
 * state can be checked just before and just after it should change.
 */
#include "core/ui/interfaceSound.h"
#include "core/utils/Countdown.h"
#include "popup.h"
#include "tamlings/ui/ask.h"
#include "tamlings/ui/buttons/OneOf.h"
#include "tamlings/ui/buttons/PurchaseButton.h"
#include "tamlings/ui/buttons/Stepper.h"
#include "tamlings/ui/screens/PagedView.h"
#include "tamlings/ui/screens/ScreenWindow.h"
#include "tamlings/ui/screens/busy.h"
#include "tamlings/ui/screens/drag.h"
#include "tamlings/ui/screens/pressTwice.h"
#include "tamlings/ui/tooltip/TooltipManager.h"
#include "tamlings/ui/tooltip/hoverCard.h"

using core::Hold, core::UIBitmapButton;

TEST_CASE("kit: a window takes clicks when it has arrived, and nothing holds them any more") {
    Play p;
    struct Shop : ScreenWindow {
        Shop() : ScreenWindow("Shop", 400, 300) {}
    };
    const auto shop = make<Shop>();
    // Two holds on the same window count separately. Both are released during the slide, and
    // clicks must still wait until the window has arrived.
    Hold first = busy(shop.get()), second = busy(shop.get());
    core::PopupWindowManager::addPopups(shop);
    p.run(0.5);
    second = nullptr;  // while the window still slides
    first = nullptr;
    CHECK_FALSE(shop->pointerChildren);
    p.run(0.6);
    CHECK(shop->pointerChildren);

    first = busy(shop.get());
    // Holds of different kinds add up as well: releasing the busy one leaves this one in force.
    second = core::holdClicks(shop.get());
    first = nullptr;
    CHECK_FALSE(shop->pointerChildren);
    second = nullptr;
    CHECK(shop->pointerChildren);

    const auto button = shop->put(make<core::UIBitmapButton>("ButtonBGBlue", 100, 40), 100, 100);
    int pressed = 0;
    button->on(Click, button.get(), [&] { ++pressed; });
    const Point middle = button->toStage({50, 20});
    first = core::holdClicks(button.get());
    p.click(middle);
    CHECK(pressed == 0);
    first = nullptr;
    p.click(middle);
    CHECK(pressed == 1);
}

TEST_CASE("kit: a sign appears if the game waits for long") {
    Play p;
    const auto list = p.stage.add(make<core::Panel>());
    list->frame("ContentBGDark", 100, 100, 400, 300);
    Hold waiting = busy(list.get());
    p.run(0.3);
    // Only the frame so far; short waits must not make a sign flicker.
    CHECK(list->count() == 1);
    p.run(0.3);
    REQUIRE(list->count() == 2);
    // The sign is in the middle of the frame: 100 + 400 / 2 = 300 across and 100 + 300 / 2 = 250
    // down.
    CHECK(list->at(1)->x == 300);
    CHECK(list->at(1)->y == 250);
    waiting = nullptr;
    CHECK(list->count() == 1);
}

TEST_CASE("kit: two highlights at a time leave the brightness unchanged") {
    Driver d;
    const auto part = d.stage.add(make<Box>(20.f, 20.f, White));
    const auto button = d.stage.add(make<UIBitmapButton>("ButtonBGBlue", 100, 40));
    flash(*part);
    Hold calls = flashing(*button);
    d.run(0.2);
    CHECK(part->color.r > 1);
    CHECK(button->body->color.r > 1);
    flash(*part);
    // The new highlight starts before the assignment releases the old one, so the end of the old
    // one must neither stop it nor leave its brightness behind.
    calls = flashing(*button);
    d.run(0.7);
    CHECK(button->body->color.r > 1);  // the second one goes on when the first ends
    calls = nullptr;
    d.run(1);
    CHECK(part->color == ColorTransform{});
    CHECK(button->body->color == ColorTransform{});
}

TEST_CASE("kit: names of players are shown literally, texts of the server with their colours") {
    Play p;
    notice("<Bob> & Ann <3 has joined");
    p.until([&] { return p.shows("<Bob> & Ann <3 has joined"); });
    core::PopupWindowManager::forceCloseTopPopup();
    // The server's text is markup: the font tag becomes a colour and &amp; a plain sign, unlike
    // the player's name above, whose angle brackets must stay visible.
    p.box.misbehave("/test",
                    {.reply = R"([["RESULT",false,{"msg":"<font color='#ff0000'>No</font> &amp; no"}]])"});
    const auto owner = make<Container>();
    ask(owner.get(), "/test", {.failText = "It failed."});
    p.until([&] { return p.shows("No & no"); });
}

TEST_CASE("kit: a disabled button shows why, and takes no clicks") {
    Driver d;
    // Read again whenever it is needed: a reason disables the button and is its tooltip, an empty
    // text enables it and brings back "Equip".
    std::string why = "Needs level 12";
    int clicks = 0, behind = 0;
    const auto card = d.stage.add(make<Container>());
    const auto equip = card->add(make<UIBitmapButton>("ButtonBGLightGreen", 100, 40));
    equip->on(Click, equip.get(), [&] { ++clicks; });
    // Counts clicks that fall through to the card, since a disabled button must swallow them, not
    // pass them on.
    card->on(Click, card.get(), [&] { ++behind; });
    TooltipManager::offWhile(
        *equip, [&] { return why; }, "Equip");
    d.run(0.1);
    d.click(Point{50, 20});
    d.move({300, 300});
    d.move({50, 20});
    d.run(0.5);
    CHECK(d.shows("Needs level 12"));
    CHECK_FALSE(d.stage.hand());
    CHECK(clicks + behind == 0);
    why = "";
    d.move({300, 300});
    d.run(0.1);
    d.move({50, 20});
    d.run(0.5);
    CHECK(d.shows("Equip"));
    CHECK(d.stage.hand());
    d.click(Point{50, 20});
    CHECK(clicks == 1);
}

TEST_CASE("kit: a list reports a click on a record, but not one on a button in its cell") {
    Driver d;
    struct Cell : UIBitmapButton {
        Ref<PurchaseButton> buy = face->put(make<PurchaseButton>(Currency::Gold), 10, 50);
        Cell() : UIBitmapButton("ButtonBGLightBlue", 100, 90) {}
        void init(const std::string&) {}
    };
    const auto grid = d.stage.add(make<PagedView<Cell>>(2, 1, 100, 0));
    std::string chosen;
    grid->signalChosen.add(grid.get(), [&](const std::string& s) { chosen += s; });
    grid->show({"a", "b", "c"});
    d.click(Point{150, 20});
    CHECK(chosen == "b");
    // The second cell starts at 100 and its purchase button at a height of 50, so this point is on
    // the button, while the click at 20 was above it.
    d.click(Point{150, 66});
    CHECK(chosen == "b");
    grid->select("b");
    CHECK(grid->cells[1]->chosen);
    CHECK_FALSE(grid->cells[0]->chosen);
    // The cells are reused: the second one now shows another record than "b", so its mark must go
    // although "b" is still selected.
    grid->goTo(2);
    CHECK_FALSE(grid->cells[1]->chosen);
    grid->showFromStart({"x"});
    CHECK(grid->top() == 0);
}

TEST_CASE("kit: one of several buttons is chosen, without a reference to the group") {
    Driver d;
    std::vector<Ref<UIBitmapButton>> tabs;
    for (int i = 0; i < 3; ++i) {
        tabs.push_back(d.stage.add(make<UIBitmapButton>("ButtonBGLightBlue", 100, 40)));
        tabs.back()->x = 100 * float(i);
    }
    int chosen = -1;
    // The group is not kept here; the buttons alone must keep it working.
    make<OneOf>(tabs)->signalChosen.add(d.app.get(), [&](int which) { chosen = which; });
    int heard = 0;
    core::interfaceSoundPlayer = [&](const std::string&, int) { ++heard; };
    d.click(Point{50, 20});  // chosen already
    core::interfaceSoundPlayer = nullptr;
    CHECK(chosen == -1);
    CHECK(heard == 0);
    d.click(Point{250, 20});
    CHECK(chosen == 2);
    CHECK(tabs[2]->chosen);
    CHECK_FALSE(tabs[0]->chosen);
}

TEST_CASE("kit: a number changes faster while its arrow is held, up to its limit") {
    Driver d;
    const auto amount = d.stage.add(make<Stepper>(1, 99));
    int last = 0;
    amount->signalChanged.add(amount.get(), [&](int n) { last = n; });
    d.run(0.1);
    d.stage.pointerDown({30, 14});
    CHECK(amount->value() == 2);
    // One press counts at once, 1 to 2, and repeating starts only after a pause. After a second in
    // all the value is between 11 and 17, and then it runs up to 99 and stops.
    d.run(0.45);
    CHECK(amount->value() == 2);
    d.run(0.55);
    CHECK(last > 10);
    CHECK(last < 18);
    d.run(2.5);
    CHECK(last == 99);
    d.stage.pointerUp({30, 14});
    d.click(Point{30, 107});
    // Time to show that the released arrow does not go on: one step down, 99 to 98.
    d.run(1);
    CHECK(last == 98);
}

TEST_CASE("kit: a dragged object returns to its parent, and the drag ends with it") {
    Driver d;
    const auto home = d.stage.add(make<Container>()), above = d.stage.add(make<Container>());
    home->x = 10;
    const auto tile = home->add(make<Box>(50.f, 50.f, Color(0xffffffff)));
    int moved = 0, dropped = 0;
    draggable(
        *tile, *above, home.get(), [&] { ++moved; }, [&] { ++dropped; });
    d.drag({20, 20}, {220, 120});
    CHECK(moved > 0);
    CHECK(dropped == 1);
    CHECK(tile->parent() == home);
    // The drag covers 200 by 100. The parent's offset of 10 must not end up in the position,
    // although the tile was moved to another container meanwhile.
    CHECK(tile->x == 200);
    CHECK(tile->y == 100);

    d.stage.pointerDown({220, 120});
    // Taken away in the middle of a drag. The moves and the release that follow must neither drop
    // it nor change its place.
    tile->removeFromParent();
    const float left = tile->x;
    d.stage.pointerMove({400, 400});
    d.stage.pointerUp({400, 400});
    CHECK(dropped == 1);
    CHECK(tile->x == left);
}

TEST_CASE("kit: a card stays open while the pointer goes into it") {
    Driver d;
    const auto tile = d.stage.add(make<Box>(50.f, 50.f, Color(0xffffffff)));
    hoverCard(*tile, {25, 60}, [] {  // with a gap between them
        auto card = make<core::Panel>();
        card->name = "friend";
        card->frame("ContentBGDark", 0, 0, 100, 100);
        return card;
    });
    d.move({25, 25});
    d.run(0.3);
    REQUIRE(d.shows("friend"));
    // The tile ends at 50 and the card starts at 60, so this point is on neither. The card must
    // outlast the short way across the gap.
    d.move({30, 55});
    d.run(0.1);
    d.move({60, 100});
    d.run(1);
    CHECK(d.shows("friend"));
    d.move({400, 400});
    d.run(0.6);
    CHECK_FALSE(d.shows("friend"));

    // Also if it opens over its object, and a finger was there only for a moment.
    const auto other = d.stage.add(make<Box>(50.f, 50.f, Color(0xffffffff)));
    other->x = 200;
    hoverCard(*other, {0, 0}, [] {
        auto card = make<core::Panel>();
        card->name = "team";
        card->frame("ContentBGDark", 0, 0, 100, 100);
        return card;
    });
    d.stage.pointerMove({225, 25});
    d.stage.pointerDown({225, 25});
    d.stage.pointerUp({225, 25});
    d.stage.fingerLifted();
    d.run(1);
    CHECK(d.shows("team"));
}

TEST_CASE("kit: a countdown uses real time") {
    Driver d;
    // Seconds are rounded up: 90.5 shows 91, and after a minute of sleep 30.5 shows 31. A second
    // minute passes the end.
    const core::Countdown left(90.5);
    const auto words =
        d.stage.add(make<core::Panel>())->text([&] { return std::to_string(left.left()); }, 50, 50, 14);
    CHECK(words->text == "91");
    setWallTime(wallTime() + 60'000);  // the machine has slept
    d.run(0.1);
    CHECK(words->text == "31");
    setWallTime(wallTime() + 60'000);
    CHECK(left.over());
}
