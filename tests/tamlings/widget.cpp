/*
 * Puts single widgets on an empty stage, works them with clicks, drags and timed presses, and
 * reads back their texts, positions and signals. Driver supplies the stage and the time; only the
 * balances also need a Game, because they follow its player. Many clicks go to fixed points on the
 * stage, so a change to a widget's size or layout has to be followed here.
 */
#include "driver.h"
#include "game.h"
#include "tamlings/events/AppEvents.h"
#include "tamlings/ui/buttons/UIPurchaseButton.h"
#include "tamlings/ui/creatures/UIPartyFilterPanel.h"
#include "tamlings/ui/scrollbar/UIScrollbar.h"
#include "tamlings/ui/shop/UIShopCategoryTabs.h"
#include "tamlings/ui/shop/UIShopCurrency.h"

using core::UIBitmapButton;

TEST_CASE("widget: a price has its currency's format, and its button the right width") {
    struct Row {
        const char* label;
        double amount;
        Currency currency;
        const char* text;
    };
    // Dollars are shown as given, after a space. Credits are converted first, 25 to 3.00, and
    // follow the "$" directly.
    const Row rows[] = {{"Heal Now", 5, Currency::Platinum, "Heal Now 5"},
                        {"Purchase for $", 2.99, Currency::Dollars, "Purchase for $ 2.99"},
                        {"Train for $", 25, Currency::Credits, "Train for $3.00"},
                        {"Spin Again!", 120, Currency::TamlingGems, "Spin Again! 120"}};
    Driver d;
    auto b = d.stage.add(make<UIPurchaseButton>("", 0, Currency::Gold));
    for (const Row& r : rows) {
        CAPTURE(r.text);
        b->init(r.label, r.amount, r.currency);
        b->init(r.label, r.amount, r.currency);  // a second call changes nothing
        CHECK(b->label->text == r.text);
        const Rect face = b->face->bounds();  // text and coin
        CHECK(face.x >= 8);
        CHECK(face.right() <= b->width() - 8);
        // The margins on both sides must be nearly equal. The tolerance grows with them: at a
        // margin of 10 it is about 2.
        CHECK(face.x == doctest::Approx(b->width() - face.right()).epsilon(0.2));
    }
}

TEST_CASE("widget: tabs fill their row, and one of them is chosen") {
    Driver d;
    auto tabs =
        d.stage.add(make<UIShopCategoryTabs>(std::vector<UIShopCategoryTabs::Tab>{{"Potions", "potion"},
                                                                                  {"Magic", "magic"},
                                                                                  {"Relics", "relic"},
                                                                                  {"Packs", "pack"},
                                                                                  {"Other things", "other"}},
                                             UIShopCategoryTabs::Look{.totalWidth = 704}));
    std::string places;
    for (auto& t : tabs->children()) places += std::to_string(int(t->x)) + " ";
    // The last start, 571, is four steps of 142.75. Each start is rounded by itself, 285.5 to 286;
    // adding up rounded steps of 143 would end at 572.
    CHECK(places == "0 143 286 428 571 ");
    CHECK(tabs->width() == 704);

    std::string chosen;
    tabs->signalTabSelected.add(tabs.get(), [&](auto& filter) { chosen += filter + " "; });
    d.click("Magic");
    d.click("Other things");
    tabs->selectTabByFilter("other");
    tabs->selectTabByFilter("nothing");
    d.click(Point{600, 20});  // chosen already
    // Choosing a tab by its filter is announced even if it is chosen already; a click on it is
    // not. An unknown filter is ignored.
    CHECK(chosen == "magic other other ");
    tabs->removeFromParent();
    d.stage.add(tabs);
    d.click(Point{600, 20});
    CHECK(chosen == "magic other other ");
}

TEST_CASE("widget: a filter can be chosen before its sign has come") {
    Driver d;
    auto filters = d.stage.add(make<UIPartyFilterPanel>());
    // The click follows directly, with no wait for the pictures of the panel.
    d.click(Point{110, 22});
    CHECK(filters->selected() == 1);
}

TEST_CASE("widget: a scrollbar scrolls by its arrows and its thumb") {
    Driver d;
    auto list = d.stage.add(make<core::Panel>());
    list->add(make<Box>(300.f, 424.f, Color(0xff808080)));
    auto bar = d.stage.add(make<UIScrollbar>(212));
    bar->x = 310;
    const auto offset = [&] { return list->scroll.y; };
    const auto hold = [&](Point p, double seconds) {
        d.stage.pointerMove(p);
        d.stage.pointerDown(p);
        d.run(seconds);
        d.stage.pointerUp(p);
    };
    const Point up{316, 6}, down{316, 212 + 23}, thumb{316, 30};

    // The whole list fits into 424, so the bar is not needed and nothing is clipped. With a view
    // of 212, there are 424 - 212 = 212 to scroll.
    bar->linkContent(list, 300, 424);
    CHECK(!bar->needed());
    CHECK(!list->clipped);
    bar->linkContent(list, 300, 212);
    CHECK(bar->needed());

    hold(up, 1);
    CHECK(offset() == 0);
    // A press scrolls by 20 at once. Holding it for 0.4 seconds is still a single step; repeating
    // starts later, and it stops at the end of the list.
    hold(down, 0.1);
    CHECK(offset() == 20);
    hold(down, 0.4);
    CHECK(offset() == 40);
    d.run(1);
    CHECK(offset() == 40);
    hold(down, 3);
    CHECK(offset() == 212);

    // Linking again starts from the top.
    bar->linkContent(list, 300, 212);
    CHECK(offset() == 0);
    d.drag(thumb, {316, 30 + 52.5f});  // half of its way
    CHECK(offset() == doctest::Approx(106).epsilon(0.02));
    d.move({316, 30});
    CHECK(offset() == doctest::Approx(106).epsilon(0.02));
    // The drag starts where the thumb lies now. It goes on when the pointer leaves the bar, and
    // the offset stops at 212.
    d.drag({316, 30 + 52.5f}, {700, 900});
    CHECK(offset() == 212);

    // During a drag other objects neither light up nor show tooltips; afterwards they do again.
    d.stage.pointerMove({316, 100});
    d.stage.pointerDown({316, 100});
    CHECK(!list->pointerChildren);
    // Letting go away from the bar must end the drag too, or the list would stay closed to the
    // pointer.
    d.stage.pointerUp({700, 900});
    CHECK(list->pointerChildren);

    // The bar adapts to a list that gets shorter, and keeps the position.
    static_cast<Box&>(*list->at(0)).h = 300;
    d.run(0.1);
    // Only 300 - 212 = 88 are left to scroll, so the old offset of 212 is cut to that.
    CHECK(offset() == 88);

    bar->linkContent(nullptr);
    CHECK(!bar->needed());
    CHECK(!list->clipped);

    // A list so long that the thumb would vanish, and a track that is shorter than a thumb.
    auto low = d.stage.add(make<UIScrollbar>(10));
    low->linkContent(list, 300, 1);
    d.click(Point{6, 6});
    CHECK(offset() == 0);
}

TEST_CASE("widget: a balance follows the player, and leads to the shop") {
    Driver d;
    Game game;
    auto gold = d.stage.add(make<UIShopCurrency>(Currency::Gold));
    auto virtue = d.stage.add(make<UIShopCurrency>(Currency::Virtue));
    auto gems = d.stage.add(make<UIShopCurrency>(Currency::Gems));
    virtue->y = 40;
    gems->y = 80;
    std::string opened;
    d.stage.on(TamlingsUIEvent::LOAD_CURRENCY_SHOP_UI, gold.get(), [&](auto& e) { opened += e.tab + " "; });
    G::player->update(json(R"({"minor_currency": 1234567, "alt_currency": 999})"));
    // The widgets take over a new balance as time passes, not within the call that changes it.
    d.run(0.03);
    CHECK(d.shows("1,234,567"));
    CHECK(d.shows("999"));
    G::player->change(Currency::Gold, -567);
    d.run(0.03);
    CHECK(d.shows("1,234,000"));
    G::player->updateVirtue(json(R"({"virtue": 8})"));
    d.run(0.03);
    CHECK(d.shows("8"));
    d.click("1,234,000");
    d.click(Point{107, 55});  // the plus sign of the second balance
    d.click("999");
    // The click on the gems has opened nothing: only gold and virtue lead to the shop.
    CHECK(opened == "gold virtue ");
}
