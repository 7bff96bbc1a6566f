/*
 * Checks the game's popups from opening to closing: which callbacks run, when rewards and payments
 * count, and what happens if pictures or answers fail to come. Popups are queued in
 * PopupWindowManager; tests press their buttons by label and wait with closed() until the screen
 * is free. Many checks stand between a click and that wait on purpose, because the moment of an
 * effect matters as much as the effect. The last case opens everything in the gallery and measures
 * it.
 */
#include "popup.h"
#include "core/managers/AssetRetriever.h"
#include "core/sound/SoundManager.h"
#include "gallery/gallery.h"
#include "peer.h"
#include "tamlings/battle/hud/UIFightResults.h"
#include "tamlings/data/PurchasePrices.h"
#include "tamlings/events/AppEvents.h"
#include "tamlings/ui/ConversationManager.h"
#include "tamlings/ui/UITutorialArrowManager.h"
#include "tamlings/ui/ask.h"
#include "tamlings/ui/popups/FallenTamlingsPopup.h"
#include "tamlings/ui/popups/GenericPopup.h"
#include "tamlings/ui/popups/NoticeQueue.h"
#include "tamlings/ui/popups/QuestPopup.h"
#include "tamlings/ui/popups/RewardPopupNew.h"
#include "tamlings/ui/inventory/TamlingPackOpenPopup.h"

using core::PopupWindowManager;

TEST_CASE("popup: which callback a confirmation runs, and when") {
    Play p;
    std::string told;
    auto owner = make<Container>();
    // Opens a confirmation whose callbacks write into told, so the text shows both what ran and in
    // which order.
    const auto ask = [&](bool instant, bool sticky = false) {
        const Confirmation::Choice choice{.title = "Sell?",
                                          .confirm = "Yes",
                                          .cancel = "No",
                                          .confirmed = [&] { told += "confirmed "; },
                                          .canceled = [&] { told += "canceled "; },
                                          .instant = instant};
        Ref<core::PopupWindow> c = make<Confirmation>("Really?", owner.get(), choice);
        if (sticky) c = make<StickyConfirmation>("Really?", owner.get(), choice);
        // Listens on behalf of the app, not of owner, so that the closing is still heard in the
        // last step, where owner is gone.
        c->signalClosed.add(p.app.get(), [&] { told += "closed "; });
        p.open(c);
    };
    // Waits for the popup to go, then hands over the log and empties it for the next step.
    const auto heard = [&] {
        p.closed();
        return std::exchange(told, "");
    };
    // Without instant the callback waits for the closing, so nothing has been told right after the
    // click. With instant it runs during the click.
    ask(false);
    p.click("Yes");
    CHECK(told == "");
    CHECK(heard() == "confirmed closed ");
    ask(true);
    p.click("Yes");
    CHECK(told == "confirmed ");
    CHECK(heard() == "confirmed closed ");
    ask(true);
    p.click("No");
    CHECK(heard() == "canceled closed ");
    ask(false);
    p.click(Point{720, 280});  // the cross
    CHECK(heard() == "canceled closed ");
    ask(false);
    // A forced close is no answer: neither callback runs.
    PopupWindowManager::forceCloseTopPopup();
    CHECK(heard() == "closed ");

    // A sticky popup stays after "Yes", so each press confirms again until "No" closes it.
    ask(true, true);
    p.click("Yes");
    p.run(1);
    p.click("Yes");
    CHECK(told == "confirmed confirmed ");
    CHECK(p.shows("Really?"));
    p.click("No");
    CHECK(heard() == "confirmed confirmed canceled closed ");
    // Without instant, "Yes" is only remembered. It runs when the popup closes, and the later "No"
    // does not turn it into a cancel.
    ask(false, true);
    p.click("Yes");
    p.click("No");
    CHECK(heard() == "confirmed closed ");

    ask(false);
    // Once the owner is gone the answer has nobody to serve, so the popup closes without running a
    // callback.
    owner = nullptr;
    p.click("Yes");
    CHECK(heard() == "closed ");
}

TEST_CASE("popup: a missing picture does not leave the player with a dark screen") {
    Play p;
    std::string shop;
    p.stage.on(TamlingsUIEvent::LOAD_CURRENCY_SHOP_UI, p.app.get(),
               [&](TamlingsUIEvent::Shop& e) { shop += e.tab; });
    const auto open = [&](const std::string& image) {
        PopupWindowManager::addPopups(make<GenericPopup>(image, "<b>Go</b> &amp; win", "flash_platinum"));
    };
    // Three kinds of failure: a dropped connection, a reply that is no picture, and one that takes
    // 30 seconds.
    p.box.misbehave("/drop", {.drop = true});
    p.box.misbehave("/nonsense", {.reply = "no picture"});
    p.box.misbehave("/never", {.delay = 30});
    for (const char* image : {"", "/", "/noURL", "https://127.0.0.1:1/x.png", "/../x.png", "/missing.png",
                              "/drop.png", "/nonsense.png", "/never.png"}) {
        CAPTURE(image);
        open(image);
        CHECK(PopupWindowManager::isOnScreen());
        // The first check runs at every poll, so a button that appears for just a moment fails the
        // test too. The popup has to close by itself without having been shown.
        const auto closed = [&] {
            CHECK_FALSE(p.shows("Go & win"));
            return !PopupWindowManager::isOnScreen();
        };
        p.until(closed, 30);
    }
    CHECK(shop == "");
    open("/game/assets/popups/mobile_support.png");
    // The click only chooses the shop; it opens after the popup has closed. The last argument,
    // "flash_platinum", leads to the tab "valor".
    p.click("Go & win");
    CHECK(shop == "");
    p.closed();
    CHECK(shop == "valor");
    open("/game/assets/popups/mobile_support.png");  // loaded already
    p.until([&] { return p.shows("Go & win"); });
    // The forced close must not open the shop, or the text would be "valorvalor".
    PopupWindowManager::forceCloseTopPopup();
    p.closed();
    CHECK(shop == "valor");
}

TEST_CASE("popup: a picture on a slow line is waited for as long as something comes") {
    // Holds back the reply until the test allows it, which separates the wait for the first byte
    // from the wait after it.
    std::atomic<bool> begin = false;
    const Peer slow([&](const Peer::Line& line) {
        line.request();
        while (!begin) line.pause(1);
        line.write("HTTP/1.1 200 OK\r\nContent-Length: 1000\r\n\r\n" + std::string(500, ' '));
        line.read();  // waits until the game hangs up
    });
    // There is no Play here, so the globals, the stage and the popup manager are set up by hand
    // before the first popup is added.
    G globals;
    Driver d;
    core::StageProxy::init(d.stage);
    PopupWindowManager::init(d.stage);
    core::GameGlobals::cdnURL = slow.url("");
    PopupWindowManager::addPopups(make<GenericPopup>("/half.png", "Go", ""));
    d.run(10);
    begin = true;
    CHECK(d.until([] { return core::AssetRetriever::arriving() > 0; }));
    // By now 30 seconds have passed in all, but only 20 since the last bytes. The popup is still
    // there because the wait is measured from what arrived last.
    d.run(20);
    CHECK(PopupWindowManager::isOnScreen());
}

TEST_CASE("popup: rewards are credited once, at the right moment") {
    Play p;
    const auto has = [](Currency c) { return G::player->balance(c); };
    const auto reward = [](const char* type, bool process) {
        // The popup is only constructed, never opened: with process set, the constructor itself
        // credits the gold.
        return make<RewardPopupNew>(TamlingsReward(Value().set("type", type).set("count", 50)), "", process);
    };
    const int gold = has(Currency::Gold);
    reward("gold", true);
    CHECK(has(Currency::Gold) == gold + 50);
    // None of these types adds to the gold, and "virtue" leaves the virtue at 0 as well.
    for (const char* type : {"item", "relic", "virtue", "tamling"}) reward(type, true);
    reward("gold", false);
    CHECK(has(Currency::Gold) == gold + 50);
    CHECK(has(Currency::Virtue) == 0);

    const auto quest = [](const char* type) {
        return Achievement(Value().set("reward_type", type).set("reward_count", 250).set("progress_max", 0));
    };
    for (const bool done : {true, false}) {
        const int before = has(Currency::Gold), gems = has(Currency::TamlingGems);
        // Two in a row, gold first. Its 250 count when "Okay" is pressed, not on opening, and the
        // second popup must not credit them again. The gem quest leaves the balance of gems as it
        // was, and an unfinished quest, which offers "Continue", brings nothing.
        PopupWindowManager::addPopups(
            {make<QuestPopup>(quest("gold"), done), make<QuestPopup>(quest("tamling_gems"), done)});
        CHECK(has(Currency::Gold) == before);
        p.click(done ? "Okay" : "Continue");
        CHECK(has(Currency::Gold) == before + (done ? 250 : 0));
        p.run(0.5);
        p.click(done ? "Okay" : "Continue");
        p.closed();
        CHECK(has(Currency::Gold) == before + (done ? 250 : 0));
        CHECK(has(Currency::TamlingGems) == gems);
    }
}

TEST_CASE("popup: new ranks count at once, and are shown in order") {
    Play p;
    const auto notices = make<NoticeQueue>();
    UITutorialArrowManager::init(p.stage);
    G::completedTutorial = false;
    G::player->setBalance(Currency::Platinum, 20);
    // The level and the platinum change at once, before a popup is answered: 20 + 5 + 5 is 30. The
    // message marked false is ignored, otherwise the level would be 99.
    core::WebCommandManager::processMessages(
        json(R"([["RANK",true,{"level":12,"valor":5}],["RANK",false,{"level":99}],
        ["RANK",true,{"level":13,"valor":5,"talent":true}]])"));
    CHECK(G::player->level == 13);
    CHECK(G::player->balance(Currency::Platinum) == 30);
    // The popups come one after the other, each with its own arrow, which has to vanish with the
    // click and not only after the closing.
    for (const char* rank : {"12", "13"}) {
        p.until([&] { return p.shows("tutorial arrow"); });
        CHECK(p.shows(rank));
        // The std::string makes this a comparison of text; two char pointers would compare
        // addresses.
        CHECK(p.shows("You unlocked a new Player Trait!") == (rank == std::string("13")));
        p.click("Okay");
        CHECK_FALSE(p.shows("tutorial arrow"));
    }
    p.closed();
}

TEST_CASE("popup: the first fight's results take their arrow along if the guard cannot be heard") {
    Play p;
    UITutorialArrowManager::init(p.stage);
    ConversationManager::init(p.stage, false);
    G::chooseTutorialGuard(true);
    // The guard's speech cannot be loaded, so the arrow has to be removed without it.
    p.box.misbehave("/npc/talk/", {.refuse = true});
    battle::FightConfig first;
    first.tutorial = true;
    p.open(make<battle::UIFightResults>(*G::player, *G::player, true, battle::FightResult(), first));
    p.closed();
    CHECK_FALSE(p.shows("tutorial arrow"));
}

TEST_CASE("popup: a fainted team is healed only when the server agrees") {
    Play p;
    int ads = 0;
    p.stage.on(TamlingsUIEvent::REQUEST_AD, p.app.get(), [&] { ++ads; });
    core::WebCommandManager::sendCommand("/player_flash/initial_info");
    p.until([] { return G::player->tamlingsNew.active().size() == 4; });
    // Only the game's copy is changed; the server still has a healthy team.
    for (auto& t : G::player->tamlingsNew.active()) t->isDead = true;
    const auto platinum = [] { return G::player->balance(Currency::Platinum); };
    const int before = platinum();
    const auto popup = make<FallenTamlingsPopup>();
    p.open(popup);

    // After a lost answer the game asks for the player's state. On this server nobody has fainted.
    p.box.misbehave("/player_flash/info", {.refuse = true});
    struct Row {
        const char *reply, *notice;
    };
    // The server's own message is shown if there is one. A refusal without a message and a lost
    // answer share the general text.
    for (const Row& r :
         {Row{R"([["RESULT",false,{"msg":"Too poor."}]])", "Too poor."},
          Row{R"([["RESULT",false,{}]])", "An unknown error occurred when attemping to heal your Tamlings."},
          Row{"", "An unknown error occurred when attemping to heal your Tamlings."}}) {
        CAPTURE(std::string(r.reply));
        // drop follows from the row: a reply without a first character means that the connection
        // breaks off. The delay leaves time to look at the popup while the answer is pending.
        p.box.misbehave("/player_flash/heal_platinum", {.drop = !*r.reply, .delay = 0.1, .reply = r.reply});
        p.click("Heal Now 5");
        // The popup takes no clicks while it waits, so an impatient player cannot pay twice. Until
        // the server agrees, the team stays fainted.
        CHECK_FALSE(popup->pointerChildren);
        CHECK(G::player->allTamlingsDead());
        p.until([&] { return p.shows(r.notice); });
        p.click("Okay");
        CHECK(G::player->allTamlingsDead());
        CHECK(platinum() == before);
    }
    p.box.behave();
    // The same popup still works after three failures, and the successful attempt costs 5 once.
    p.click("Heal Now 5");
    p.closed();
    CHECK_FALSE(G::player->isTamlingDead());
    CHECK(platinum() == before - 5);
    CHECK(ads == 0);

    // One less than the price of 5. The button can still be pressed, but a notice explains the
    // refusal, and the popup below it remains.
    G::player->setBalance(Currency::Platinum, 4);
    p.open(make<FallenTamlingsPopup>());
    p.click("Heal Now 5");
    p.until([&] { return p.shows("You do not have enough Platinum to heal all your Tamlings."); });
    PopupWindowManager::forceCloseTopPopup();
    p.run(0.5);
    // Leaving without healing asks for an ad; healing did not.
    p.click("Continue");
    p.closed();
    CHECK(ads == 1);
}

TEST_CASE("popup: a pack shows its creatures, and passes on other news") {
    Play p;
    const auto sounds = make<core::SoundManager>();
    int news = 0;
    core::WebCommandManager::listen("REWARD", p.app.get(), [&] { ++news; });
    // Makes the server's answer for a pack: details of creature 3 only, a box picture that doesn't
    // exist, and the given messages.
    const auto pack = [](const char* messages) {
        return json(R"({"popup_bg":"/game/assets/packs/tamling_pack_popup_bg.png","box_sheet":"/missing.png",
            "tamlings":{"3":{"evo1_name":"Narlet","evo1_sprite":"/game/assets/tamlings/narlet_back.png","tier":7}}})")
            .set("messages", json(messages));
    };
    // The popup keeps the two creatures for itself and passes on the other two messages, the
    // failed one and the gold, while it is being constructed. Creature 4 is not described in the
    // pack, so its name has to come from the message.
    const auto open = make<TamlingPackOpenPopup>(pack(R"([
        ["REWARD",true,{"reward":{"type":"tamling","id":3,"tier_name":"Rare"}}],
        ["REWARD",true,{"reward":{"type":"tamling","id":4,"name":"Stranger","tier_name":"Odd"}}],
        ["REWARD",false,{"reward":{"type":"tamling","id":3}}], ["REWARD",true,{"reward":{"type":"gold"}}]])"));
    CHECK(news == 2);
    p.open(open);
    // The picture is loaded before the clock starts, so the download cannot distort the times
    // below.
    CHECK(
        p.until([] { return bool(core::AssetRetriever::loaded("/game/assets/tamlings/narlet_back.png")); }));
    const Point box{568, 320};
    // The second click must neither restart the opening nor disturb its times.
    p.click(box);
    p.click(box);
    const double start = gameTime();
    for (const auto& [text, when] : std::initializer_list<std::pair<const char*, double>>{
             {"Narlet", 0.9},
             {"Stranger", 1.7},
             {"These Tamlings have been added to your inventory!", 2.5}}) {
        const std::string what = text;
        CAPTURE(what);
        p.until([&] { return p.shows(what); });
        // The tolerance is relative and grows with the value: doctest multiplies 0.15 by one plus
        // the larger number, so it allows about 0.29 at 0.9 and 0.53 at 2.5.
        CHECK(gameTime() - start == doctest::Approx(when).epsilon(0.15));
    }
    CHECK(core::SoundManager::hasSFX("/game/assets/music/arena_achievement.mp3"));
    p.click("Close");
    p.closed();
    // With no creatures to show, the box must still open and offer "Close".
    p.open(make<TamlingPackOpenPopup>(pack("[]")));  // an empty pack
    p.click(box);
    p.click("Close");
    p.closed();
}

TEST_CASE("popup: each of them fits the smallest screen, with all of its text") {
    Sandbox box;
    core::GameGlobals::cdnURL = box.url;
    Driver d(960, 600);
    gallery::open(*d.app);
    d.click("Popups");
    std::vector<std::string> buttons;
    // Walks the stage and stops at each labeled button. The names are gathered before anything is
    // opened, because popups bring buttons of their own.
    const Fn<void(DisplayObject&)> collect = [&](DisplayObject& object) {
        if (auto* b = dynamic_cast<UILabelButtonNew*>(&object)) return buttons.push_back(b->label->text);
        if (auto* c = dynamic_cast<Container*>(&object))
            for (auto& child : c->children()) collect(*child);
    };
    collect(d.stage);
    // Guards against a gallery that did not open: with an empty list the loop would pass without
    // checking anything.
    CHECK(buttons.size() > 12);
    for (const std::string& name : buttons) {
        CAPTURE(name);
        d.click(name);
        // Some buttons start a conversation instead of a popup. Those get 4 seconds rather than
        // 0.5 before measuring, and the speech bubble is measured in place of the top popup.
        const auto talks = [] { return ConversationManager::currentNPC(); };
        d.until([&] { return talks() || Play::ready(); });
        d.run(talks() ? 4 : 0.5);
        DisplayObject* const shown = talks() ? d.find("bubble") : Play::top();
        const Rect r = shown->stageBounds();
        CHECK(r.x >= 0);
        CHECK(r.y >= 0);
        CHECK(r.right() <= 960);
        CHECK(r.bottom() <= 600);
        // Both are closed whichever was open, and the wait makes sure the next button is not
        // pressed behind a leftover.
        ConversationManager::forceClose();
        PopupWindowManager::forceCloseTopPopup();
        d.until([&] { return !talks() && !PopupWindowManager::isOnScreen(); });
    }
}
