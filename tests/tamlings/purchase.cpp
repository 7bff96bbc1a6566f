/*
 * Follows purchases from the buy call through the store and the server's verification to the
 * player's balance. TestDevice plays the store and notes what it is told, while Sandbox plays the
 * server and can be made to drop, delay or replace its answers. The checks compare what the server
 * has credited, what the game shows and what the store heard. Box and device outlive a Program, so
 * ending one and building another is a restart with the purchase still open.
 */
#include "core/log.h"
#include "services.h"
#include "start.h"
#include "tamlings/ui/Purchaser.h"

using Mood = sandbox::Mood;

namespace {
constexpr const char* verify = "/playstore/verify_receipt";
// The balance on the server's side; run.platinum() is the one the game knows. They differ while an
// answer is lost.
int credited(Sandbox& box) { return box.player()["valor"].toInt(); }
}  // namespace

TEST_CASE("purchase: one whose answer was lost is credited once, at the next start") {
    struct Row {
        const char* what;
        Mood mood;
        bool known;  // the server has credited it, but its answer is lost
    };
    for (const Row& r : {Row{"no way to the server", {.drop = true}, false},
                         Row{"the server is ill", {.refuse = true}, false},
                         Row{"somebody else answers", {.reply = "<h1>Log in to our network"}, false},
                         Row{"the session is over", {.reply = R"([["SESSION_EXPIRED",true,{}]])"}, false},
                         Row{"the program ends before the answer", {.delay = 60}, true}}) {
        CAPTURE(r.what);
        Sandbox box;
        const TestDevice device;
        int done = 0;
        {
            Program run(box, device);
            box.misbehave(verify, r.mood);
            Purchaser::inAppPurchase("platinum_100", &run.stage, [&] { ++done; });
            // The delayed answer keeps its job pending, so that row waits for the server's own
            // figure, 46 + 100 = 146. In the other rows nothing gets credited and settling is
            // enough.
            r.known ? (void)run.until([&] { return credited(box) == 146; }) : run.settle();
            run.run(0.5);
            CHECK(run.shows("Sorry!") == !r.known);  // the player must not wonder whether to pay again
            CHECK(run.platinum() == 46);
            // A "use" or "keep" here would mean the purchase was finished without a valid answer,
            // and the next start could not find it.
            CHECK(device.store->heard() == "buy platinum_100 ");  // the store still has the purchase
        }
        box.behave();
        // The first restart finishes the purchase, so the store hears "use". The second finds
        // nothing open and must leave the balance as it is.
        for (const bool first : {true, false}) {
            Program run(box, device);
            run.services->playing();
            run.settle();
            CHECK(run.platinum() == 146);
            CHECK(credited(box) == 146);
            // Each Program counts its rewards from 0. One arrives only where this start brings the
            // credit; if the server had credited it before, the balance is 146 without a reward.
            CHECK(run.rewards == (first && !r.known));
            CHECK(device.store->heard() == (first ? "use platinum_100 " : ""));
        }
        CHECK(done == 0);  // its owner no longer exists
    }
}

// The game is started by clicks here, and the test never calls services->playing() itself, so the
// open purchase has to be picked up by the game's own start.
TEST_CASE("purchase: the game finishes open ones at its start") {
    Sandbox box;
    const TestDevice device;
    {
        Start game(box, {}, 1136, 640, device);
        game.click("New Game");
        REQUIRE(game.playing());
        game.until([] { return bool(G::accounts->activeAccount->avatar); });
        box.misbehave(verify, {.drop = true});
        Purchaser::inAppPurchase("platinum_100");
        game.until([] { return pendingJobs() == 0; });
        CHECK(credited(box) == 46);
    }
    box.behave();
    Start game(box, {}, 1136, 640, device);
    game.click("Robin Alder");
    CHECK(game.until([&] { return credited(box) == 146; }));
}

TEST_CASE("purchase: each one ends by itself, and only a credited one counts") {
    Sandbox box;
    const TestDevice device;
    Program run(box, device);
    std::string done;
    // The store keeps its next outcome until it is changed, so the empty default also resets it to
    // paid. The callback copies product because it can run after the caller's temporary string is
    // gone.
    const auto buy = [&](const std::string& product, const char* next = "") {
        device.store->next = next;
        Purchaser::inAppPurchase(product, &run.stage, [&done, product] { done += product + " "; });
    };
    buy("zone44", "cancel");
    buy("zone45", "no credit");
    // With times = 1 only zone46 meets the refusal, and gems_5 is verified normally.
    box.misbehave(verify, {.reply = R"([["RESULT",false,{"msg":"The bank says no."}]])", .times = 1});
    buy("zone46");
    run.until([&] { return run.shows("The bank says no."); });
    run.click("Okay");
    buy("gems_5");
    run.settle();
    CHECK(done == "gems_5 ");
    CHECK_FALSE(G::player->hasUnlocked("zone.46"));
    buy("zone44");
    run.settle();
    CHECK(done == "gems_5 zone44 ");
    CHECK(G::player->hasUnlocked("zone.44"));
    // A clear no from the server finishes zone46 as well, whereas a lost answer would leave it
    // open. The cancelled zone44 and the failed zone45 have nothing to finish. Gems are used up
    // and can be bought again; zones are kept.
    CHECK(device.store->heard() ==
          "buy zone44 buy zone45 buy zone46 keep zone46 buy gems_5 use gems_5 buy zone44 keep zone44 ");

    // A forced reply replaces the sandbox's own crediting, so the balance is set by hand to the
    // 146 that the game must show in the end.
    box.set(Value().set("valor", 146));
    box.misbehave(verify, {.reply = R"([["RESULT",true,{}]])"});  // credited, but it does not say what
    buy("platinum_100");
    run.settle();
    run.settle();
    CHECK(run.platinum() == 146);
}

TEST_CASE("purchase: an impatient second click does not buy again") {
    Sandbox box;
    const TestDevice device;
    Program run(box, device);
    // "late" returns without reporting success or failure, so the purchase stays under way. The
    // second gems_5 is then held back, but zone44 is not, as the block is for each product.
    device.store->next = "late";
    for (const char* product : {"gems_5", "gems_5", "zone44"}) Purchaser::inAppPurchase(product);
    CHECK(device.store->heard() == "buy gems_5 buy zone44 ");
    run.run(3);
    Purchaser::inAppPurchase("gems_5");  // the store has forgotten the first one
    CHECK(device.store->heard() == "buy gems_5 ");
}

TEST_CASE("purchase: one that the game never heard of is credited") {
    Sandbox box;
    const TestDevice device;
    // Put straight into the store's open list, so the game finds them without ever having called
    // buy.
    for (const char* product : {"platinum_10", "zone50", "zone51"})
        device.store->open.push_back(device.store->paid(product));
    Program run(box, device);
    // This reaches the game as a failure that is not a cancel. As zone50 is among the open
    // purchases, it still has to unlock and call back.
    device.store->next = "already owned";
    bool open = false;
    Purchaser::inAppPurchase("zone50", &run.stage, [&] { open = true; });
    run.settle();
    CHECK(open);
    // 46 at the start and 10 from platinum_10.
    CHECK(run.platinum() == 56);
    CHECK(box.player()["receipts"].size() == 2);  // zone51 was credited long ago
}

TEST_CASE("purchase: the store may report one before the login") {
    Sandbox box;
    const TestDevice device;
    Program run(box, device);
    // Program has already logged in, so a pid of 0 puts the game back to the time before the
    // login.
    const int32_t pid = std::exchange(G::player->pid, 0);
    device.store->open.push_back(device.store->paid("platinum_100"));
    device.store->bought.emit(AppStore::Purchase(device.store->open.back()));
    run.settle();
    CHECK(credited(box) == 46);
    G::player->pid = pid;
    // The early report was not credited, but the purchase is still in the store's open list, and
    // playing() takes it up from there.
    run.services->playing();
    run.settle();
    CHECK(credited(box) == 146);
}

TEST_CASE("purchase: reaches no other player, and is never sent in clear text") {
    Sandbox box;
    const TestDevice device;
    Log log;
    {
        Program run(box, device);
        box.misbehave(verify, {.drop = true});
        Purchaser::inAppPurchase("platinum_100");
        run.settle();
        box.behave();
        // The purchase belongs to the first pid, so playing() under another one must leave it
        // uncredited, and it must still be there when the first returns.
        const int32_t pid = std::exchange(G::player->pid, 78);  // another player logs in
        run.services->playing();
        run.settle();
        CHECK(credited(box) == 46);
        G::player->pid = pid;
        // Replaces the leading "https" by "http" and keeps the rest of the address. The credit
        // must arrive all the same.
        core::WebCommandManager::init("http" + box.url.substr(5));
        run.services->playing();
        run.settle();
        CHECK(credited(box) == 146);
    }
    // Program uses "s e" as its session id, which becomes s%20e when encoded. Neither form may be
    // in the log, nor the receipt, which TestStore builds as a&b=P-1.
    CHECK_FALSE(log.has("s e"));
    CHECK_FALSE(log.has("s%20e"));
    CHECK_FALSE(log.has("b=P-"));  // of the receipt
}

TEST_CASE("purchase: restored when the server says so") {
    const char* failed = "We were unable to resore your purchases. Please try again later.";
    struct Row {
        Mood mood;
        const char* said;
        bool finished;
    };
    // An answer from the server finishes the restored purchases, even a refusal. With a dropped or
    // unreadable one they stay unfinished, so that restoring can be tried again.
    for (const Row& r : {Row{{.delay = 0.3}, "Your purchases were restored.", true},
                         Row{{.reply = R"([["RESULT",false,{}]])"}, failed, true},
                         Row{{.drop = true}, failed}, Row{{.reply = "oops"}, failed}}) {
        Sandbox box;
        const TestDevice device;
        Program run(box, device);
        box.misbehave("/appstore/restore_purchase", r.mood);
        Purchaser::restorePurchases();
        CHECK(device.products->heard() == "restore ");
        device.products->restored.emit({{"1", "zone44", ""}, {"2", "trait_heal", ""}});
        run.run(0.2);
        // Only 0.2 seconds have passed, and this row's answer takes 0.3.
        if (r.mood.delay) CHECK_FALSE(core::PopupWindowManager::isOnScreen());  // not before the answer
        CHECK(run.until([&] { return run.shows(r.said); }));
        CHECK(device.products->heard() == (r.finished ? "keep zone44 keep trait_heal " : ""));
    }
}

TEST_CASE("purchase: a device without a store says so, and the game goes on") {
    Sandbox box;
    Program run(box, {});
    for (const bool restore : {false, true}) {
        restore ? Purchaser::restorePurchases() : Purchaser::inAppPurchase("zone44");
        run.until([&] { return run.shows("Purchases are not supported on this device."); });
        if (restore) run.shot("unsupported");
        run.click("Okay");
        // Otherwise the notice of the first round could still be there and satisfy the second.
        run.until([] { return !core::PopupWindowManager::isOnScreen(); });
    }
}

TEST_CASE("purchase: sales of the web page around the game") {
    Sandbox box;
    Program run(box, {});
    std::string told;
    Purchaser::page = [&](std::string_view f, auto&) { told += std::string(f) + " "; };
    Purchaser::addCommonCallbacks();
    Purchaser::openShop(Currency::Gems);
    Purchaser::openShop(Currency::TrainingPoints);
    CHECK(told == "PopupGemsPurchase PopupTrainingPurchase ");
    struct Row {
        const char* name;
        Value arguments;
        Currency currency;
        int now;
    };
    box.answer("/purchase/order/9", json(R"([["RANK",true,{"level":9,"valor":3}]])"));
    // The rows add up on one player: platinum goes from 46 to 146, then [1,9] adds 1 and the 3
    // from the answer for order 9, which makes 150. An unknown name changes nothing.
    for (const Row& r : {Row{"goldPurchased", json("[50]"), Currency::Gold, 2500},
                         Row{"gemsPurchased", json("[500]"), Currency::Gems, 538},
                         Row{"valorPurchased", json("[100]"), Currency::Platinum, 146},
                         Row{"valorPurchased", json("[1,9]"), Currency::Platinum, 150},
                         Row{"nonsense", {}, Currency::Platinum, 150}}) {
        CAPTURE(r.name);
        Purchaser::called(r.name, r.arguments);
        run.settle();
        CHECK(G::player->balance(r.currency) == r.now);
    }
    CHECK(run.until([&] { return run.shows("Rank Up!"); }));
    // The function refers to the local told and must not outlive it.
    Purchaser::page = nullptr;
}
