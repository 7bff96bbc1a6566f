#include "popup.h"
#include "gallery/gallery.h"
#include "tamlings/events/AppEvents.h"
#include "tamlings/managers/RankUpManager.h"
#include "tamlings/managers/UITutorialArrowManager.h"
#include "tamlings/ui/ask.h"
#include "tamlings/ui/popups/GenericPopup.h"
#include "tamlings/ui/popups/QuestPopup.h"
#include "tamlings/ui/popups/RewardPopupNew.h"

using core::PopupWindowManager;

TEST_CASE("popup: what a confirmation runs, and when") {
    Play p;
    std::string told;
    auto owner = make<Container>();
    const auto ask = [&](bool instant, bool sticky = false) {
        const Confirmation::Choice choice{.title = "Sell?",
                                          .confirm = "Yes",
                                          .cancel = "No",
                                          .confirmed = [&] { told += "confirmed "; },
                                          .canceled = [&] { told += "canceled "; },
                                          .instant = instant};
        Ref<core::PopupWindow> c = make<Confirmation>("Really?", owner.get(), choice);
        if (sticky) c = make<StickyConfirmation>("Really?", owner.get(), choice);
        c->signalClosed.add(p.app.get(), [&] { told += "closed "; });
        p.open(c);
    };
    const auto heard = [&] {
        p.closed();
        return std::exchange(told, "");
    };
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
    PopupWindowManager::forceCloseTopPopup();
    CHECK(heard() == "closed ");

    ask(true, true);
    p.click("Yes");
    p.run(1);
    p.click("Yes");
    CHECK(told == "confirmed confirmed ");
    CHECK(p.shows("Really?"));
    p.click("No");
    CHECK(heard() == "confirmed confirmed canceled closed ");
    ask(false, true);
    p.click("Yes");
    p.click("No");
    CHECK(heard() == "confirmed closed ");

    ask(false);
    owner = nullptr;
    p.click("Yes");
    CHECK(heard() == "closed ");
}

TEST_CASE("popup: a picture that does not come leaves nobody before a dark screen") {
    Play p;
    std::string shop;
    p.stage.on(TamlingsUIEvent::LOAD_CURRENCY_SHOP_UI, p.app.get(),
               [&](TamlingsUIEvent& e) { shop += e.tab; });
    const auto open = [&](const std::string& image) {
        PopupWindowManager::addPopups(make<GenericPopup>(image, "Go!", "flash_platinum"));
    };
    p.box.misbehave("/drop", {.drop = true});
    p.box.misbehave("/nonsense", {.reply = "no picture"});
    p.box.misbehave("/never", {.delay = 30});
    for (const char* image : {"", "/", "/noURL", "https://127.0.0.1:1/x.png", "/../x.png", "/missing.png",
                              "/drop.png", "/nonsense.png", "/never.png"}) {
        CAPTURE(image);
        open(image);
        CHECK(PopupWindowManager::isOnScreen());
        p.until([&] {
            CHECK_FALSE(p.shows("Go!"));
            return !PopupWindowManager::isOnScreen();
        });
    }
    CHECK(shop == "");
    open("/game/assets/popups/mobile_support.png");
    p.click("Go!");
    CHECK(shop == "");
    p.closed();
    CHECK(shop == "valor");
    open("/game/assets/popups/mobile_support.png");  // it is here already
    p.until([&] { return p.shows("Go!"); });
    PopupWindowManager::forceCloseTopPopup();
    p.closed();
    CHECK(shop == "valor");
}

TEST_CASE("popup: rewards arrive once, and when they should") {
    Play p;
    const auto has = [](Currency c) { return G::player->balance(c); };
    const auto reward = [](const char* type, bool process) {
        return make<RewardPopupNew>(TamlingsReward(Value().set("type", type).set("count", 50)), "", process);
    };
    const int gold = has(Currency::Gold);
    reward("gold", true);
    CHECK(has(Currency::Gold) == gold + 50);
    for (const char* type : {"item", "relic", "virtue", "tamling"}) reward(type, true);
    reward("gold", false);
    CHECK(has(Currency::Gold) == gold + 50);
    CHECK(has(Currency::Virtue) == 0);

    const auto quest = [](const char* type) {
        return Achievement(Value().set("reward_type", type).set("reward_count", 250).set("progress_max", 0));
    };
    for (const bool done : {true, false}) {
        const int before = has(Currency::Gold), gems = has(Currency::TamlingGems);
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

TEST_CASE("popup: new ranks wait for their moment and are shown in turn") {
    Play p;
    RankUpManager::init();
    UITutorialArrowManager::init(p.stage);
    G::completedTutorial = false;
    G::player->setBalance(Currency::Platinum, 20);
    int submitted = 0;
    RankUpManager::signalRankShown.add(p.app.get(),
                                       [&](int32_t rank) { submitted = submitted * 100 + rank; });
    core::WebCommandManager::processMessages(
        json(R"([["RANK",true,{"level":12,"valor":5}],["RANK",false,{"level":99}],
        ["RANK",true,{"level":13,"valor":5,"talent":true}]])"));
    p.run(0.1);
    CHECK_FALSE(Play::top());
    RankUpManager::checkForRankUp();
    RankUpManager::checkForRankUp();
    CHECK(G::player->level == 13);
    CHECK(G::player->balance(Currency::Platinum) == 30);
    CHECK(submitted == 13);
    for (const char* rank : {"12", "13"}) {
        p.until([&] { return p.shows("tutorial arrow"); });
        CHECK(p.shows(rank));
        CHECK(p.shows("You unlocked a new Player Trait!") == (rank == std::string("13")));
        p.click("Okay");
        CHECK_FALSE(p.shows("tutorial arrow"));
    }
    p.closed();
}

TEST_CASE("popup: each of them fits the smallest screen, with every word in its place") {
    Sandbox box;
    core::GameGlobals::cdnURL = box.url;
    Driver d(960, 600);
    gallery::open(*d.app);
    d.click("Popups");
    std::vector<std::string> buttons;
    const Fn<void(DisplayObject&)> collect = [&](DisplayObject& o) {
        if (auto* b = dynamic_cast<UILabelButtonNew*>(&o)) return buttons.push_back(b->label->text);
        if (auto* c = dynamic_cast<Container*>(&o))
            for (auto& child : c->children()) collect(*child);
    };
    collect(d.stage);
    CHECK(buttons.size() > 12);
    for (const std::string& name : buttons) {
        CAPTURE(name);
        d.click(name);
        d.until([] { return Play::top() && Play::top()->stage() && Play::top()->pointerChildren; });
        d.run(0.5);
        const Rect r = PopupWindowManager::top()->stageBounds();
        CHECK(r.x >= 0);
        CHECK(r.y >= 0);
        CHECK(r.right() <= 960);
        CHECK(r.bottom() <= 600);
        PopupWindowManager::forceCloseTopPopup();
        d.until([] { return !PopupWindowManager::isOnScreen(); });
    }
}
