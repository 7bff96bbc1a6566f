/*
 * Runs the whole program against a sandbox server and buys platinum there: plainly, canceled,
 * clicked twice, with a lost answer, and without enough money. Each step compares balances, and
 * the server's faults are set just before the step that needs them. The purchases add up, so the
 * later steps depend on the earlier ones.
 */
#include "core/remote/WebCommandManager.h"
#include "core/ui/buttons/UIBitmapButton.h"
#include "services.h"
#include "start.h"
#include "tamlings/ui/Purchaser.h"

TEST_CASE("play money: buys everything in the store, and every purchase arrives in the end") {
    Sandbox box;
    // The balance on the server; run.platinum() is what the game believes.
    const auto platinum = [&] { return box.player()["valor"].toInt(); };
    {
        Program run(box, playMoney());
        const auto buy = [&](const char* product, const char* press) {
            Purchaser::inAppPurchase(product);
            run.until([&] { return run.shows(press); });
            run.click(press);
        };
        const auto closed = [&] {
            run.until([] { return !core::PopupWindowManager::isOnScreen(); });
            run.settle();
        };
        Purchaser::inAppPurchase("platinum_100");
        run.until([&] { return run.shows("Pay"); });
        run.run(1);
        run.shot("play-money");
        // Holds back the purchase report, so the player's data arrives first with the new 146. If
        // the report were then added on top, the game would show 246.
        box.misbehave("/playstore", {.delay = 1});
        run.click("Pay");
        run.until([&] { return platinum() == 146; });
        core::WebCommandManager::sendCommand("/player_flash/info/1");  // loads the player first
        run.run(2);
        closed();
        CHECK(run.platinum() == 146);
        box.behave();
        buy("platinum_100", "Cancel");
        closed();
        CHECK(platinum() == 146);

        box.misbehave("/playmoney/price/", {.delay = 0.3});
        const auto offer = run.stage.add(make<core::UIBitmapButton>("ButtonBGFacebook", 100, 40));
        offer->on(Click, offer.get(), [] { Purchaser::inAppPurchase("platinum_100"); });
        // Both clicks land before the delayed price is there. They must lead to a single offer,
        // because only one Cancel follows.
        for (int i = 0; i < 2; ++i) run.Driver::click(Point{50, 20});  // an impatient double click
        offer->removeFromParent();
        run.until([&] { return run.shows("Cancel"); });
        run.settle();
        run.click("Cancel");
        closed();
        box.behave();

        box.misbehave("/playmoney/pay/", {.cut = true, .times = 1});  // paid, but the answer is lost
        buy("platinum_100", "Pay");
        run.click("Okay");
        CHECK(run.until([&] { return platinum() == 246; }));
        closed();

        for (int i = 0; i < 4; ++i) {
            buy("platinum_100", "Pay");
            closed();
        }
        // Six paid purchases have used up the pocket money by now, so the offer has just "Okay".
        const int before = platinum();
        buy("platinum_300", "Okay");  // not enough pocket money: no offer to pay
        CHECK(platinum() == before);
    }
    // A week later there is pocket money again, $25.00.
    box.pass(7 * 86'400);
    CHECK(box.ask("/playmoney/price/platinum_100?PHPSESSID=s%20e").at(0).at(2)["left"].text() == "$25.00");
}
