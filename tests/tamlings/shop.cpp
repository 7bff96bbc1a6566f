/*
 * Plays the shop and the inventory as a user would, by pressing the labels on the screen, while a
 * sandbox server answers. The server's record of the player is the measure: counts of items are
 * read from it, and the balances of the game are compared with it. A test usually opens a screen
 * through an event, waits until the loading is over, presses, and checks both sides. Before a
 * press the sandbox can be told to refuse, delay, lose or replace its answers, which shows what
 * the game makes of a failure.
 */
#include "game.h"
#include "tamlings/events/AppEvents.h"
#include "tamlings/ui/Purchaser.h"
#include "tamlings/ui/buttons/Stepper.h"
#include "tamlings/ui/inventory/UIInventory.h"
#include "tamlings/ui/screens/ElementsCarousel.h"
#include "world.h"

namespace {

struct Shopping : InWorld {
    Sandbox& box;
    explicit Shopping(Sandbox& b) : InWorld(b), box(b) {}
    // Raises a ready-made request on the stage; the other overload emits a shop event with the tab
    // to begin with. Both return only after settling, so a test that wants to look at the loading
    // itself must emit the event directly.
    void open(const Request& screen) {
        screen.raise(stage);
        settle();
    }
    void open(const EventType<TamlingsUIEvent::Shop>& shop, const char* tab) {
        stage.emit(shop, {.tab = tab});
        settle();
    }
    // One answer can start further jobs, so a single wait for an empty queue could end too early.
    // Each of the three rounds first gives new jobs 0.4 seconds to begin. A wait that runs out of
    // time is not reported here, but shows in the checks that follow.
    void settle() {
        for (int i = 0; i < 3; ++i) {  // answers may need pictures, which are loaded next
            run(0.4);
            until([] { return pendingJobs() == 0; });
        }
    }
    void press(const char* what) {
        click(what);
        settle();
    }
    // Sets the number directly on the stepper of the topmost popup, so the popup that asks for an
    // amount must already be open.
    void choose(int many) { first<Stepper>(*core::PopupWindowManager::top())->set(many); }
    // Reads the server's record and not the game's, so it also tells whether a purchase counted
    // whose answer never came.
    int carried(const char* id) { return box.player()["items"].at(id).toInt(); }
};

}  // namespace

TEST_CASE("shop: potions are bought, used and sold, and the gold agrees with the server") {
    Sandbox box;
    Shopping d(box);
    const int before = d.carried("101");
    d.open(request<TamlingsUIEvent::LOAD_ITEM_SHOP_UI>);
    d.shot("shop-items");
    d.press("30");
    d.choose(3);
    d.shot("shop-amount");
    // Three ways to fail: an error, no answer, and an answer without a result. Each must give the
    // same message and leave the balances alone. The popup for the amount stays open behind the
    // message, so the next round can press "Buy" at once.
    for (const sandbox::Mood& mood : {sandbox::Mood{.refuse = true}, {.drop = true}, {.reply = "[]"}}) {
        box.misbehave("/shop/purchase", mood);
        d.press("Buy");
        REQUIRE(d.shows("An error occurred when attempting to make this purchase."));
        CHECK(d.balancesAgree(box));
        d.press("Okay");
    }
    box.behave();
    d.press("Buy");
    CHECK(d.shows("3 Small Potions have been added to your inventory."));
    // Exactly three more: none of the failed attempts has counted, and the amount chosen before
    // them is still set.
    CHECK(d.carried("101") == before + 3);
    CHECK(d.balancesAgree(box));
    d.press("Okay");

    d.press("Sell Items");
    d.press("15");
    d.press("Sell");
    // Three were bought and one is sold, which leaves two more than at the beginning.
    CHECK(d.carried("101") == before + 2);
    d.press("23");  // half of 45
    d.press("Sell");
    CHECK(d.balancesAgree(box));
    d.closeAll();

    d.open(request<TamlingsUIEvent::OPEN_INVENTORY>);
    d.shot("inventory");
    CHECK(d.shows(std::to_string(before + 2)));
    d.press("USE");
    if (d.shows("Okay")) d.press("Okay");  // no Tamling is hurt
    // The comparison allows for both outcomes of "USE": the potion may have been used, or kept
    // because nobody needed it. The game must not show fewer than the server has.
    CHECK(G::player->inventoryNew->filtered("potion").at(0)->itemCount() >= d.carried("101"));
    d.closeAll();
}

TEST_CASE("shop: one press too many uses nothing else") {
    Sandbox box;
    Shopping d(box);
    box.set(Value().set("items", Value().set("101", 1).set("102", 3)));
    // A fixed answer that reports success for every use, so the counts checked below are those
    // that the game keeps itself.
    box.answer("/inventory/consume", json(R"([["RESULT", true, {}]])"));
    d.open(request<TamlingsUIEvent::OPEN_INVENTORY>);
    // The place is remembered instead of the button, because the list moves up when an item is
    // used up. Later clicks then hit whatever lies there, as an impatient finger would.
    const Point use = Driver::middle(*first<UILabelButtonNew>(*first<InventoryPanel>(d.stage)));
    // The first click uses the only item 101. The other two come 0.25 seconds apart and land on
    // item 102, which must keep its count of 3.
    for (int i = 0; i < 3; ++i) {
        d.click(use);
        d.run(0.25);
    }
    const Ref<InventoryItem> next = G::player->inventoryNew->filtered("potion").at(0);
    CHECK(next->itemID == 102);  // it has moved to the place of the one that is used up
    CHECK(next->itemCount() == 3);
    // After a pause the same place works again, and one click takes item 102 from 3 to 2.
    d.run(1.2);
    d.click(use);
    d.run(0.25);
    CHECK(next->itemCount() == 2);
    d.closeAll();
}

TEST_CASE("shop: messages about purchases read naturally") {
    Sandbox box;
    Shopping d(box);
    // Each row has the amount, the title in the shop, and the start of the expected message. The
    // plural belongs to the main word, so "Scroll of Splashing" becomes "Scrolls of Splashing",
    // while "Berries" is plural already and stays as it is.
    for (const auto& [many, title, told] : {std::tuple{1, "Meadow Box", "1 Meadow Box has"},
                                            {2, "Meadow Box", "2 Meadow Boxes have"},
                                            {5, "Apple", "5 Apples have"},
                                            {2, "Berries", "2 Berries have"},
                                            {3, "Compass", "3 Compasses have"},
                                            {2, "Scroll of Splashing", "2 Scrolls of Splashing have"}}) {
        // The text stops inside the title's quotation marks; the title and the closing brackets
        // are added below. The price of 7 is the label that is pressed to choose the offer.
        const std::string offer =
            R"({"shop_item_id": 101, "id": 101, "type": "item", "minor_currency": 7, "title": ")";
        box.answer("/shop/load", json(R"([["RESULT", true, {"items": [)" + offer + title + "\"}]}]]"));
        // The answer carries no name and no amount, so the game has to form the message from the
        // offer and the chosen number.
        box.answer("/shop/purchase", json(R"([["RESULT", true]])"));
        d.open(request<TamlingsUIEvent::LOAD_ITEM_SHOP_UI>);
        d.press("7");
        d.choose(many);
        d.press("Buy");
        CHECK(d.shows(std::string(told) + " been added to your inventory."));
        d.closeAll();
    }
}

TEST_CASE("shop: after an outage the shop and the inventory can be opened again") {
    Sandbox box;
    Shopping d(box);
    for (const auto& [screen, why] :
         {std::pair{request<TamlingsUIEvent::LOAD_ITEM_SHOP_UI>, "The shop does not answer."},
          {request<TamlingsUIEvent::OPEN_INVENTORY>,
           "An error occurred when attempting to load your inventory."}}) {
        // Both paths are refused in both rounds, whichever screen is being opened.
        for (const char* path : {"/shop/load", "/inventory/main"}) box.misbehave(path, {.refuse = true});
        d.open(screen);
        REQUIRE(d.shows(why));
        d.press("Okay");
        box.behave();
        // Loads again within the open screen. The button must go once the goods are there.
        d.press("Try Again");
        CHECK(d.shows("Small Potion"));
        CHECK(!d.shows("Try Again"));
        d.closeAll();
    }
}

TEST_CASE("shop: every tab shows that it is loading or empty") {
    Sandbox box;
    Shopping d(box);
    box.misbehave("/shop/load", {.delay = 2, .reply = R"([["RESULT",true,{"items":{}}]])"});
    // Emitted directly, because open() would wait for the answer and the loading would be over.
    // After 1.5 of the 2 seconds it is still under way, and for the same reason the tabs are
    // clicked without settling.
    d.stage.emit(TamlingsUIEvent::LOAD_CURRENCY_SHOP_UI, {});
    d.run(1.5);
    for (const char* tab : {"Gold", "Virtue"}) {
        d.click(tab);
        CHECK(first<ElementsCarousel>(*core::PopupWindowManager::top()));
    }
    CHECK(d.until([&] { return d.shows("Nothing for sale today."); }));
}

TEST_CASE("shop: purchases and sales count even if the answers to them were lost") {
    Sandbox box;
    Shopping d(box);
    const int before = d.carried("101");
    d.open(request<TamlingsUIEvent::LOAD_ITEM_SHOP_UI>);
    d.press("30");
    // The server carries out the purchase, but its answer is cut off. The count on the server
    // therefore rises although the game has to treat the purchase as failed.
    box.misbehave("/shop/purchase", {.cut = true});
    d.press("Buy");
    REQUIRE(d.carried("101") == before + 1);
    d.press("Okay");
    core::PopupWindowManager::forceCloseTopPopup();
    d.settle();
    d.press("Sell Items");
    // The list of things to sell must show the purchase whose answer was lost.
    CHECK(d.shows(std::to_string(before + 1)));
    d.press("15");
    // Only the first answer is cut. Both sales count on the server, so the number goes from one
    // above the start to one below it, and the screen must not remain at the number between them.
    box.misbehave("/shop/sell", {.cut = true, .times = 1});
    for (const char* button : {"Sell", "Okay", "Sell"}) d.press(button);
    REQUIRE(d.carried("101") == before - 1);
    CHECK_FALSE(d.shows(std::to_string(before)));

    d.press("28");  // the only one
    box.misbehave("/shop/sell", {.cut = true, .times = 1});
    for (const char* button : {"Sell", "Okay"}) d.press(button);
    // With the last one sold there is nothing to ask about, so the question has to close by itself
    // even though the answer was lost.
    CHECK(d.until([&] { return !d.shows("How many would you like to sell?"); }));
}

TEST_CASE("shop: a box is bought for gems and opened, and the player owns its Tamlings") {
    Sandbox box;
    Shopping d(box);
    box.set(Value().set("tamling_gems", 60));
    // The sandbox changes only the server's record, so the game is given the same balance by hand.
    // A box for 50 gems then leaves 10.
    G::player->setBalance(Currency::TamlingGems, 60);
    const auto count = [&] { return box.player()["tamlings"].size(); };
    const size_t before = count();
    d.open(TamlingsUIEvent::LOAD_GIFT_SHOP_UI, "tamling_packs");
    d.shot("shop-packs");
    // A weak reference expires when the offer is destroyed. If the shelf were built anew after the
    // purchase, the check of this reference below would fail.
    const Weak<DisplayObject> offer(d.find("(50 Gems)"));
    const Point price = Driver::middle(*offer.get());
    for (const float above : {0, 200}) d.move({price.x, price.y - above});
    d.run(0.5);
    CHECK(d.shows("Well travelled, slightly damp"));  // the advert, also after a look at the price
    d.press("(50 Gems)");
    // Depending on the configuration, the popup asks for a yes or for an amount.
    if (d.shows("Yes"))
        d.press("Yes");
    else
        d.press("Buy");
    CHECK(d.balancesAgree(box));
    CHECK(G::player->balance(Currency::TamlingGems) == 10);
    CHECK(offer);  // the shelf does not blink
    d.closeAll();
    d.open(request<TamlingsUIEvent::OPEN_INVENTORY>);
    d.press("Boxes");
    d.press("OPEN");
    CHECK(count() == before + 3);
    d.shot("pack-opening");
    d.closeAll();

    // The events are held by pointer, since the tuple would otherwise hold copies of them.
    for (const auto& [event, tab, name] :
         {std::tuple{&TamlingsUIEvent::LOAD_RELIC_SHOP_UI, "", "shop-relics"},
          {&TamlingsUIEvent::LOAD_GIFT_SHOP_UI, "tamlings", "shop-tamlings"},
          {&TamlingsUIEvent::LOAD_CURRENCY_SHOP_UI, "gold", "shop-currency"}}) {
        d.open(*event, tab);
        d.shot(name);
        CHECK(core::PopupWindowManager::isOnScreen());
        d.closeAll();
    }
}

TEST_CASE("shop: the balance on the screen is the server's, whatever happens to a purchase") {
    Sandbox box;
    Shopping d(box);
    box.set(Value().set("valor", 900).set("tamling_gems", 900));
    // The server's "valor" is the currency that the game calls Platinum, so the two must be set as
    // a pair.
    G::player->setBalance(Currency::Platinum, 900);
    G::player->setBalance(Currency::TamlingGems, 900);
    struct Deed {
        std::string what;
        const EventType<TamlingsUIEvent::Shop>& shop;
        const char* tab;
        std::vector<const char*> presses;
    };
    using UI = TamlingsUIEvent;
    // The last press of each row is the one that sends the deal to the server; those before it
    // only lead there.
    const Deed deeds[] = {{"potions", UI::LOAD_ITEM_SHOP_UI, "", {"30", "Buy"}},
                          {"sold", UI::LOAD_ITEM_SHOP_UI, "", {"Sell Items", "15", "Sell"}},
                          {"relic", UI::LOAD_RELIC_SHOP_UI, "", {"250", "Yes"}},
                          {"pack", UI::LOAD_GIFT_SHOP_UI, "tamling_packs", {"(50 Gems)", "Buy"}}};
    struct Fate {
        std::string what;
        sandbox::Mood mood;
    };
    const Fate fates[] = {{"well", {}},
                          {"slow", {.delay = 1}},
                          {"refused", {.reply = R"([["RESULT",false,{"msg":"No."}]])"}},
                          {"the server is ill", {.refuse = true}},
                          {"no answer", {.drop = true}},
                          {"done, and the answer is cut", {.cut = true}}};
    // All 24 pairs share one player, and what succeeds in one round remains in the next. So no
    // fixed balance is expected, only that both sides agree. Six boxes cost at most 300 of the 900
    // gems.
    for (const Deed& deed : deeds)
        for (const Fate& fate : fates) {
            CAPTURE(deed.what);
            CAPTURE(fate.what);
            d.open(deed.shop, deed.tab);
            for (const char* what : deed.presses) {
                // The trouble begins just before the deciding press, as the shop itself must load
                // normally. Pointers are compared here, which is enough because no row repeats a
                // label.
                if (what == deed.presses.back()) box.misbehave("/shop/", fate.mood);
                d.press(what);
            }
            // The server recovers before the last wait, so that the game can ask it for the true
            // balance.
            box.behave();
            d.settle();
            CHECK(d.balancesAgree(box));
            d.closeAll();
        }
}

TEST_CASE("shop: while a box is bought, the player can go on shopping; a relic or a Tamling is waited for") {
    Sandbox box;
    Shopping d(box);
    box.set(Value().set("tamling_gems", 900));
    G::player->setBalance(Currency::TamlingGems, 900);
    G::config->tamlingPackMultiPurchase = false;  // asks "Yes" or "No", and not how many
    using UI = TamlingsUIEvent;
    struct Row {
        const EventType<UI::Shop>& shop;
        const char *tab, *price;
        // Whether the popup on top still takes clicks while the purchase is on its way.
        bool goesOn;
    };
    for (const Row& r : {Row{UI::LOAD_GIFT_SHOP_UI, "tamling_packs", "(50 Gems)", true},
                         Row{UI::LOAD_RELIC_SHOP_UI, "", "250", false},
                         Row{UI::LOAD_GIFT_SHOP_UI, "tamlings", "15", false}}) {
        CAPTURE(std::string(r.price));
        d.open(r.shop, r.tab);
        d.press(r.price);
        box.misbehave("/shop/purchase", {.delay = 3});
        // A plain click, since press() would wait for the answer, which takes 3 seconds. One
        // second later the job must still be pending, or the check of the popup would say nothing.
        d.click("Yes");
        d.run(1);
        CHECK(pendingJobs() > 0);
        CHECK(core::PopupWindowManager::top()->pointerChildren == r.goesOn);
        REQUIRE(d.until([&] { return d.shows("Success"); }));
        box.behave();
        d.closeAll();
    }
}

TEST_CASE("shop: the web page around the game opens shops, and reports its sales") {
    Sandbox box;
    // Takes the place of the web page and ignores what the game tells it. It is static, so it is
    // taken away again at the end of the test.
    Purchaser::page = [](std::string_view, auto&) {};
    Shopping d(box);
    const int gold = G::player->balance(Currency::Gold);
    const auto call = [&](const char* function, const char* argument) {
        Purchaser::called(function, Value::list({argument}));
        d.settle();
    };
    call("openCurrencyShop", "virtue");
    CHECK(d.shows("A Warm Hug"));
    d.closeAll();
    call("openTamlingShop", "tamling_packs");
    CHECK(d.shows("(50 Gems)"));
    d.closeAll();
    call("runFlashCommand", "flash_item_sell");
    CHECK(d.shows("15"));  // what the shop pays for a potion
    // The page passes its amounts as text: "50" must arrive as the number 50 and be added to the
    // gold.
    call("goldPurchased", "50");
    CHECK(G::player->balance(Currency::Gold) == gold + 50);
    call("zonePurchased", "44");
    CHECK(G::player->hasUnlocked("zone.44"));
    Purchaser::page = nullptr;
}
