/*
 * Checks the paged grid, its arrows and wheel, the loading of roster pages, sliding panes and
 * buttons that need two clicks. Most grid tests go through View, which fills the grid with the
 * numbers from 1 and turns cells and arrows into a short text, so one string shows the page and
 * the ways to leave it. The other tests work on a stage or with a prepared server answer, and let
 * time pass by hand.
 */
#include "game.h"
#include "driver.h"
#include "tamlings/ui/buttons/UINavigationButton.h"
#include "tamlings/ui/screens/PagedView.h"
#include "tamlings/ui/screens/RosterPages.h"
#include "tamlings/ui/screens/SlidingPane.h"
#include "tamlings/ui/screens/pressTwice.h"

namespace {

// A cell that just remembers its number, so that seen can tell which entry the grid has put where.
struct Plate : Container {
    int shows = 0;  // 0: nothing
    void init(int n) { shows = n; }
};
struct View {
    using Arrow = UINavigationButton;
    const Ref<PagedView<Plate>> grid;
    const Ref<Arrow> back = make<Arrow>(Arrow::PREV_ITEM), on = make<Arrow>(Arrow::NEXT_ITEM);
    std::string pages;
    View(int columns, int rows) : grid(make<PagedView<Plate>>(columns, rows, 10.f, 10.f)) {
        grid->addArrows(back, on);
        grid->signalLoadPage.add(grid.get(), [this](int page) { pages += std::to_string(page) + " "; });
    }
    void show(int n) {
        std::vector<int> list(size_t(n), 0);
        for (int i = 0; i < n; ++i) list[size_t(i)] = i + 1;
        grid->show(list);
    }
    void press(Arrow& a) {
        // A hidden or disabled arrow fails the test here, so a press also proves that the way was
        // open.
        REQUIRE(a.visible);
        REQUIRE_FALSE(a.disabled());
        a.emit(Click, PointerEvent{});
    }
    // The visible state, "4 5 . <-": cells, with a dot for a hidden one, then the enabled arrows. "none":
    // they are hidden.
    std::string seen() const {
        std::string s;
        for (auto& c : grid->cells) s += (!c->visible ? "." : std::to_string(c->shows)) + " ";
        if (!on->visible) return s + "none";
        return s + (back->disabled() ? "" : "<") + "-" + (on->disabled() ? "" : ">");
    }
};

}  // namespace

TEST_CASE("paged: cells and arrows at both ends of a list") {
    View v(3, 1);
    struct Row {
        int n, forward;
        const char *seen, *mayHaveMore;
    };
    // The expected text without and with mayHaveMore. With three cells, 3 entries fill the page,
    // so the forward arrow appears if more may exist. With 5 entries the second page has a gap,
    // which proves the end of the list, and the arrow stays disabled in both cases.
    for (const Row& r : {Row{0, 0, ". . . none", ". . . none"}, Row{2, 0, "1 2 . none", "1 2 . none"},
                         Row{3, 0, "1 2 3 none", "1 2 3 ->"}, Row{5, 0, "1 2 3 ->", "1 2 3 ->"},
                         Row{5, 1, "4 5 . <-", "4 5 . <-"}, Row{6, 1, "4 5 6 <-", "4 5 6 <->"}})
        for (const bool more : {false, true}) {
            CAPTURE(r.n);
            v.grid->mayHaveMore = more;
            v.show(r.n);
            // The same view serves all rows and would otherwise start on the page that the last
            // row left.
            v.grid->goTo(0);
            for (int i = 0; i < r.forward; ++i) v.press(*v.on);
            CHECK(v.seen() == (more ? r.mayHaveMore : r.seen));
        }
}

TEST_CASE("paged: a list that changes keeps its page if that still exists") {
    View v(3, 1);
    v.show(8);
    v.press(*v.on);
    v.press(*v.on);
    CHECK(v.seen() == "7 8 . <-");
    CHECK(v.pages == "1 2 ");
    // Page 2 starts at entry 7, so it survives a list of 7. With 5 entries it would be empty, and
    // the grid goes back to page 1.
    v.show(7);
    CHECK(v.seen() == "7 . . <-");
    v.show(5);  // the last page that is not empty
    CHECK(v.seen() == "4 5 . <-");

    v.grid->mayHaveMore = true;  // after a full last page there may be more
    v.show(6);
    // Six entries fill two pages, so the third may be opened though it is empty. It stays open
    // until the seventh entry arrives and fills its first cell.
    v.press(*v.on);
    CHECK(v.seen() == ". . . <-");
    v.show(7);  // the server had another one
    CHECK(v.seen() == "7 . . <-");
}

TEST_CASE("paged: single steps, arrows that stay, and empty places") {
    View v(4, 1);
    v.grid->step = 1;
    v.grid->showsArrows = v.grid->showsEmpty = true;
    v.show(5);
    v.press(*v.on);
    // Forward by one entry, not by a page of four; the last entry is now visible, so this is the
    // end.
    CHECK(v.seen() == "2 3 4 5 <-");
    v.show(2);
    v.grid->goTo(0);
    CHECK(v.seen() == "1 2 0 0 -");
}

TEST_CASE("paged: each page of creatures is loaded once, and again after a failure") {
    Driver d;
    Game game;
    game.answer = json(R"({"page": [{"p": 7}]})");
    RosterPages pages;
    const auto owner = make<Container>();
    int got = 0;
    // Six calls, but three requests: page 0 without a filter is not asked for, and the repeated
    // pairs are not asked for again. Filter 9 goes by the name "dual". Each of the three answers
    // has one entry, so got is 3, which also shows that repeated calls do not run the callback
    // again.
    for (auto [filter, page] : {std::pair{0, 0}, {0, 1}, {0, 1}, {3, 0}, {9, 0}, {9, 0}})
        pages.load(owner.get(), filter, page, [&](const Value& list) { got += int(list.size()); });
    const std::string path = "/training/manage_party/0/";
    CHECK(game.asked == std::vector{path + "1/all", path + "0/3", path + "0/dual"});
    CHECK(got == 3);
    game.answer = {};
    // Both calls fail while there is no answer. Once there is one, the page loads by itself, and
    // got rises by one and not by two, even though the page is empty.
    for (int i = 0; i < 2; ++i) pages.load(owner.get(), 1, 0, [&] { ++got; });
    d.run(5);
    CHECK(got == 3);
    game.answer = json("{}");
    d.run(5);
    CHECK(got == 4);
}

TEST_CASE("paged: panes slide on from where they are") {
    auto pane = make<SlidingPane>(100, 50);
    auto inside = pane->add(make<Box>(100.f, 50.f, Color(0xffffffff)));
    Count opened(pane->signalOpened), closed(pane->signalClosed);
    const auto bitmap = make<Bitmap>(100, 50);
    // Draws the pane into a bitmap and counts the pixels that are not transparent along the middle
    // row, so it measures what can be seen and not what the pane says.
    const auto wide = [&] {  // its visible width
        bitmap->clear();
        auto around = make<Container>();
        around->add(pane);
        bitmap->draw(*around);
        int n = 0;
        for (int x = 0; x < 100; ++x) n += bitmap->pixel(x, 25).argb != 0;
        return n;
    };
    CHECK(wide() == 0);
    pane->open();
    pass(0.1);
    const int half = wide();
    CHECK(half > 10);
    CHECK(half < 100);
    CHECK_FALSE(pane->pointerChildren);
    pane->close();
    // Turning round must not jump: directly after close the same width is visible, and the
    // movement starts from there.
    CHECK(wide() == half);
    pane->open();
    pass(0.3);
    CHECK(wide() == 100);
    CHECK(pane->pointerChildren);
    pane->close();
    pass(0.3);
    CHECK_FALSE(pane->visible);
    // The first opening and the first closing were interrupted, so neither counts as finished.
    CHECK(opened.n == 1);
    CHECK(closed.n == 1);
}

TEST_CASE("paged: the wheel does what the arrows do") {
    Driver d;
    View v(2, 1);
    auto ground = d.stage.add(make<core::Panel>());
    ground->add(make<Box>(400.f, 300.f, 0xff445566));
    for (int i = 0; i < 2; ++i) {
        v.grid->cells[size_t(i)]->add(make<Box>(50.f, 50.f, 0xffffffff));
        v.grid->cells[size_t(i)]->x = float(i) * 100;
    }
    ground->put(v.grid, 100, 100);
    v.show(5);
    // The cells span 100 to 150 and 200 to 250, so the second point lies in the gap between them
    // and the third beyond the last one. The gap belongs to the grid, the place beside it does
    // not.
    const Point cell{110, 110}, between{175, 110}, beside{300, 110};
    const auto wheel = [&](Point at, float amount) {
        d.stage.pointerWheel(at, amount);
        return v.seen();
    };
    CHECK(wheel(cell, 1) == "1 2 ->");
    CHECK(wheel(cell, -1) == "3 4 <->");
    CHECK(wheel(between, -1) == "5 . <-");
    CHECK(wheel(between, -1) == "5 . <-");
    CHECK(wheel(beside, 1) == "5 . <-");
    CHECK(wheel(cell, 0.4f) == "5 . <-");  // a touch pad sends fractions
    CHECK(wheel(cell, 0.4f) == "5 . <-");
    // Fractions add up: 0.4 and 0.8 are too little, and 1.2 makes one step back.
    CHECK(wheel(cell, 0.4f) == "3 4 <->");

    ground->pointerChildren = false;  // while it waits for an answer
    CHECK(wheel(cell, 1) == "3 4 <->");
    ground->pointerChildren = true;
    auto popup = d.stage.add(make<Box>(400.f, 300.f, 0xff000000));
    CHECK(wheel(cell, 1) == "3 4 <->");
    popup->removeFromParent();
    CHECK(wheel(cell, 1) == "1 2 ->");
    ground->remove(v.grid);
    CHECK(wheel(cell, -1) == "1 2 ->");

    // It also works if the arrows are added later.
    const auto later = ground->put(make<PagedView<Plate>>(1, 1, 50.f, 50.f), 100, 100);
    later->cells[0]->add(make<Box>(50.f, 50.f, 0xffffffff));
    later->addArrows(v.back, v.on);
    later->show({1, 2});
    wheel(cell, -1);
    CHECK(later->top() == 1);
}

TEST_CASE("paged: a button that must be clicked twice") {
    Driver d;
    auto b = d.stage.add(make<core::UIBitmapButton>("ButtonBGRed", 100, 40));
    int n = 0;
    // The first click arms the button and makes it flash, and the second one acts. Leaving it with
    // the pointer disarms it, so click, leave, click does nothing yet. After acting it starts
    // afresh, and a third click just arms it again.
    pressTwice(*b, b.get(), [&] { ++n; });
    const Point on{50, 20}, away{300, 300};
    d.click(on);
    d.run(0.1);
    CHECK(b->body->color.r > 1);  // it flashes
    d.move(away);
    CHECK(b->body->color == ColorTransform{});
    d.click(on);
    CHECK(n == 0);
    d.click(on);
    CHECK(n == 1);
    d.click(on);
    CHECK(n == 1);
    // The opponent's turn begins while the pointer is on the button.
    d.run(0.1);
    CHECK(b->body->color.r > 1);
    // When the stage stops taking clicks, the button must disarm though the pointer has not moved.
    // The click after that is a first one again, so n stays 1.
    d.stage.pointerChildren = false;
    d.run(0.1);
    CHECK(b->body->color == ColorTransform{});
    d.stage.pointerChildren = true;
    d.click(on);
    CHECK(n == 1);
    b->removeFromParent();
    CHECK(b->body->color == ColorTransform{});
}
