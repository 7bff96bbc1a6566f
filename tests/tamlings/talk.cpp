/*
 * Tests conversations with the characters of the game, the actions that their answers trigger, and
 * two helpers on the screen, the tutorial's arrow and large texts. The conversation manager is
 * static: a test starts a conversation, clicks answers, and follows it through the signals for
 * printed, chosen and closed. Actions are tested without a conversation, by listening for the
 * events, page calls and purchases that their text leads to.
 */
#include "popup.h"
#include "services.h"
#include "tamlings/events/AppEvents.h"
#include "tamlings/ui/ConversationManager.h"
#include "tamlings/ui/Purchaser.h"
#include "tamlings/ui/UITutorialArrowManager.h"
#include "tamlings/ui/conversation/ConversationFlashHandler.h"
#include "tamlings/ui/popups/RPGAlert.h"

namespace {

const TamlingsNPC rosa(11, "Rosa");

// Writes down the signals of the manager in the order in which they come, so that one comparison
// checks both their number and their order.
struct Talk : Play {
    std::string told;
    Talk() {
        box.set(Value().set("facts", Value::object()));  // has never talked to anybody
        ConversationManager::init(stage, false);
        ConversationManager::signalDialogPrinted.add(app.get(), [this] { told += "printed "; });
        ConversationManager::signalChoiceSelected.add(app.get(), [this] { told += "chosen "; });
        ConversationManager::signalClosed.add(app.get(), [this] { told += "closed "; });
    }
    // Returns the record and empties it, so each check covers only what has happened since the
    // last one.
    std::string heard() { return std::exchange(told, ""); }
    // Both arguments are pieces of JSON, a list of pages and a list of choices, and are put into
    // the server's reply unchanged.
    void answer(const char* pages, const char* choices) {
        box.misbehave("/npc/talk/",
                      {.reply = std::string(R"([["RESULT",true,{"response":{"response_texts":)") + pages +
                                R"(,"choices":)" + choices + "}}]]"});
    }
};

}  // namespace

TEST_CASE("talk: pages, answers, and the end") {
    Talk t;
    ConversationManager::startConversation(rosa);
    ConversationManager::startConversation(TamlingsNPC(12, "Bram"));  // ignored
    t.click("Next");
    // "Next" counts as a choice like any answer, so turning a page is reported as chosen, too.
    CHECK(t.heard() == "printed chosen ");
    t.click("Who are you?");
    CHECK(t.heard() == "printed chosen ");
    CHECK(ConversationManager::currentNPC()->id == 11);
    t.click("Goodbye!");
    t.run(0.1);
    // Asked for while the bubble closes, 0.1 seconds after the goodbye. It must be ignored: the
    // record below has only one "printed", and no bubble is left.
    ConversationManager::startConversation(rosa);  // the last bubble is still closing
    t.until([&] { return !ConversationManager::currentNPC(); });
    CHECK(t.heard() == "printed chosen closed ");
    CHECK_FALSE(t.find("bubble"));
}

TEST_CASE("talk: after any failure the next conversation can begin") {
    Talk t;
    for (const char* reply :
         {"", R"([["RESULT",false,{"msg":"No."}]])", R"([["RESULT",true,{}]])", "[]", "<html>",
          R"([["RESULT",true,{"response":{"response_texts":[],"choices":[]}}]])"}) {
        CAPTURE(reply);
        // !*reply is true only for a text without characters. Such a row loses the answer
        // altogether instead of delivering an empty one.
        t.box.misbehave("/npc/talk/", {.drop = !*reply, .reply = reply});
        ConversationManager::startConversation(rosa);
        t.until([&] { return !t.told.empty(); });
        // Nothing was printed, yet the end is reported, because whoever waits for the conversation
        // has to go on. It is reported once, and no popup remains.
        CHECK(t.heard() == "closed ");
        CHECK_FALSE(Play::top());
    }
    // The moments lie in different phases, from the wait for the answer to the finished text. At
    // 0.1 seconds, for instance, the bubble may still be opening.
    for (const double when : {0.1, 0.3, 0.8, 1.5, 6.}) {  // closed in each of its states
        CAPTURE(when);
        t.answer(R"(["One page of some length"])", R"([{"response_name":"a","text":"An answer"}])");
        ConversationManager::startConversation(rosa);
        t.run(when);
        ConversationManager::forceClose();
        // A second call while the first is still taking effect must not report the end twice.
        ConversationManager::forceClose();
        // Drops what was said before the closing, such as "printed" in the later rounds. The
        // signal for the end comes only afterwards and is checked alone.
        t.heard();
        // An answer that is still on its way must not open the bubble again after the end.
        t.until([] { return pendingJobs() == 0; });
        t.run(0.5);
        CHECK(t.heard() == "closed ");
    }
    t.box.behave();
    ConversationManager::startConversation(rosa);
    t.click("Next");
    CHECK(t.until([&] { return t.shows("Not today."); }));
}

TEST_CASE("talk: typed six letters at a time, and never cut inside a letter") {
    Talk t;
    // The first six letters end with 小. Counted in UTF-8 bytes that is nine, so a step of six
    // bytes would stop before it.
    t.answer(R"(["Añb c小雨"])", "[]");  // eight
    ConversationManager::startConversation(rosa);
    // Keeps each stage of the text once, although it stays on the screen for several frames.
    std::vector<std::string> seen;
    t.until([&] {
        for (const char* part : {"Añb c小", "Añb c小雨"})
            if (t.shows(part) && (seen.empty() || seen.back() != part)) seen.emplace_back(part);
        return !t.told.empty();
    });
    CHECK(seen == std::vector<std::string>{"Añb c小", "Añb c小雨"});
    t.run(3);
    CHECK(ConversationManager::currentNPC());  // without answers it stays until somebody closes it
    // A click beside the bubble does not close it as long as nobody waits for the end. The same
    // click does so below, after a listener for the end has been added.
    t.click(Point{900, 500});
    CHECK(ConversationManager::currentNPC());
    // A scene that waits for its end lets the player go on.
    bool over = false;
    ConversationManager::ended().start(t.app.get(), [&] { over = true; });
    t.click(Point{900, 500});
    CHECK(t.until([&] { return over; }));
}

TEST_CASE("talk: the action of an answer runs before the bubble closes, and knows the speaker") {
    Talk t;
    int boss = 0;
    // The handler closes the conversation from within its own action. The manager has to bear
    // that, and must still report the end only once.
    t.stage.on(TamlingsFightEvent::START_MINIBOSS_FIGHT, t.app.get(), [&](TamlingsFightEvent& event) {
        boss = event.id;
        CHECK(ConversationManager::currentNPC());
        ConversationManager::forceClose();
    });
    ConversationManager::startConversation(TamlingsNPC(33, "Oba"));
    t.click("May I have the honour?");
    t.until([&] { return !ConversationManager::currentNPC(); });
    // The id of the fight is that of the character who was spoken to.
    CHECK(boss == 33);
    CHECK(t.heard() == "printed chosen closed ");
}

TEST_CASE("talk: actions become events") {
    Driver d;
    std::string told;
    const auto owner = make<Container>();
    // Finds the class of the event from its type, and records the name followed by the details
    // that the given function picks out. Each event replaces the record, so what remains is the
    // last one.
    const auto ui = [&]<class E>(const EventType<E>& type, auto show) {
        d.stage.on(type, owner.get(), [&told, &type, show](E& e) { told = type.name + show(e); });
    };
    const auto nothing = [](auto&) { return std::string(); };
    ui(TamlingsUIEvent::LOAD_TRAINING_UI, nothing);
    ui(TamlingsUIEvent::LOAD_NEWS_POPUP, nothing);
    ui(TamlingsUIEvent::LOAD_ITEM_SHOP_UI, [](auto& e) { return " " + e.tab; });
    ui(TamlingsUIEvent::LOAD_CURRENCY_SHOP_UI, [](auto& e) { return " " + e.tab; });
    ui(TamlingsUIEvent::CREDITS_PURCHASE_ZONE, [](auto& e) { return " " + std::to_string(e.zone); });
    // Image, label, an x if the popup can be closed, and the actions of its button, separated by
    // bars.
    ui(TamlingsUIEvent::OPEN_GENERIC_POPUP,
       [](auto& e) { return " " + e.image + "|" + e.label + (e.close ? "|x|" : "||") + e.actions; });
    d.stage.on(TamlingsWorldEvent::ZONE_OUT_TO, owner.get(), [&](TamlingsWorldEvent& event) {
        told = "zone " + std::to_string(event.id) + (event.warp ? " warp" : "");
    });
    d.stage.on(TamlingsWorldEvent::SWITCH_APP, owner.get(), [&] { told = "switch"; });
    Purchaser::page = [&](std::string_view f, auto& words) {
        told = std::string(f);
        for (auto& w : words) told += " " + w;
    };
    const G globals;
    const TestDevice device;
    // Lets the purchase be cancelled, since only the request to the store matters here.
    device.store->next = "cancel";
    const auto services = make<Services>(device);

    struct Row {
        const char *action, *said, *pressed;  // events from a conversation, and from a popup's button
    };
    // The rows also fix how the text is read. A blank in front of an action makes it unknown,
    // while blanks around the name after "flash_js_" are dropped. For a zone, " true" with a blank
    // does not count as true, but for a popup it does. A popup can be closed unless it says false,
    // and everything after that place is passed on whole, commas included, as the actions of its
    // button.
    for (const Row& r : {
             Row{"flash_train", "loadTrainingUI", "loadTrainingUI"},
             Row{" flash_train", "", ""},
             Row{"flash_item_sell", "loadItemShopUI sell", "loadItemShopUI sell"},
             Row{"flash_platinum", "loadCurrencyShopUI valor", "loadCurrencyShopUI valor"},
             Row{"flash_buy_cave", "creditsPurchaseZone 44", "creditsPurchaseZone 44"},
             Row{"flash_buy_zone_45", "creditsPurchaseZone 45", ""},
             Row{"flash_buy_zone_x", "", ""},
             Row{"flash_js_ SwitchApp ", "switch", ""},
             Row{"flash_js_SendGifts", "", ""},
             Row{"flash_zone,3,true", "zone 3 warp", "zone 3 warp"},
             Row{"flash_zone,3, true", "zone 3", "zone 3"},
             Row{"flash_zone", "", ""},
             Row{"flash_popup,/a.png,Go,false", "openGenericPopup /a.png|Go||",
                 "openGenericPopup /a.png|Go||"},
             Row{"flash_popup,/a.png,Go, true ,link,http://x", "openGenericPopup /a.png|Go|x|link,http://x",
                 "openGenericPopup /a.png|Go|x|link,http://x"},
             Row{"flash_popup,/a.png,Go,flash_zone,3", "openGenericPopup /a.png|Go|x|flash_zone,3",
                 "openGenericPopup /a.png|Go|x|flash_zone,3"},
             Row{"flash_popup", "openGenericPopup ||x|", "openGenericPopup ||x|"},
             Row{"flash_arena_tournaments", "PopupTournaments normal", "PopupTournaments normal"},
             Row{"flash_arena_tournaments, big ", "PopupTournaments big", "PopupTournaments big"},
             Row{"flash_invite", "friend requests ", "friend requests "},
             Row{"InviteFriends", "", "friend requests "},
             Row{"PurchasePromoPack_2;", "", "buy promo_pack_2 "},
             Row{"SendGifts,1,2", "", "SendGifts 1 2"},
             Row{"loadNewsPopup", "loadNewsPopup", "loadNewsPopup"},
             Row{"link,javascript:alert(1)", "", ""},
             Row{"link", "", ""},
             Row{"", "", ""},
         }) {
        CAPTURE(std::string(r.action));
        told = "";
        ConversationFlashHandler::initiateFlash(r.action);
        // The three records are joined, so an action that goes to the wrong receiver, or to two at
        // once, is noticed.
        CHECK(told + device.game->heard() + device.store->heard() == r.said);
        told = "";
        // The same text as if it came from a popup's button. Some actions work only in one of the
        // two places: "flash_buy_zone_45" needs a conversation, "InviteFriends" a popup.
        ConversationFlashHandler::handleActions(r.action);
        CHECK(told + device.game->heard() + device.store->heard() == r.pressed);
    }
    // The function refers to local variables of this test, so it must not outlive them.
    Purchaser::page = nullptr;
}

TEST_CASE("talk: the tutorial's arrow points at its target on every stage") {
    Play p;
    using Arrows = UITutorialArrowManager;
    // Before init there is no stage to put the arrow on. Adding and removing it must then simply
    // have no effect.
    Arrows::addArrow(Arrows::UP, {});  // without a place
    Arrows::removeArrow();
    CHECK_FALSE(p.find("tutorial arrow"));
    Arrows::init(p.stage);
    struct Row {
        Arrows::Direction points;
        float left, top;  // of the picture, relative to its tip
    };
    // The arrow is 84 long and 66 wide, and its tip lies in the middle of one end. Pointing down,
    // the picture therefore starts 84 above the tip and 33 to the left of it.
    for (const Row& r : {Row{Arrows::UP, -33, 0}, Row{Arrows::RIGHT, -84, -33}, Row{Arrows::DOWN, -33, -84},
                         Row{Arrows::LEFT, 0, -33}}) {
        CAPTURE(int(r.points));
        core::StageProxy::resize(760, 500, 1);
        // Half of the stage's width plus no offset gives 380, and the top edge plus 150 gives 150.
        // The arrow pointing right thus starts at 380 - 84 = 296.
        Arrows::addArrow(r.points, {{0.5f, 0}, {0, 150}});
        const auto at = [&] { return p.stage.children().back()->stageBounds(); };
        CHECK(at().x == doctest::Approx(380 + r.left));
        CHECK(at().y == doctest::Approx(150 + r.top));
        // The arrow is not added again. It has to follow the new scale by itself: the tip moves to
        // 760 and 300, and the picture doubles in size.
        core::StageProxy::resize(760, 500, 2);
        CHECK(at().x == doctest::Approx(760 + 2 * r.left));
        CHECK(at().y == doctest::Approx(300 + 2 * r.top));
    }
    p.run(0.5);
    CHECK(p.find("tutorial arrow"));
    Arrows::removeArrow();
    CHECK_FALSE(p.find("tutorial arrow"));
}

TEST_CASE("talk: large texts appear and vanish") {
    Play p;
    // Called before any display for such texts is on the stage, which must do no harm.
    RPGAlert::alert("Too early");
    p.stage.add(make<RPGAlert>());
    const auto alpha = [&](const char* text) {
        const auto* o = p.find(text);
        return o ? o->parent()->alpha : 0;
    };
    RPGAlert::alert("Tamlian Forest", 3, {.delay = 0.5f});
    // Added up, the checks come after 0.4, 1.25, 2.1, 3.4, 4.25 and 5.1 seconds. That fits a text
    // which waits 0.5 seconds, appears within 1.5, starts to vanish at 0.5 + 3 = 3.5 and is gone
    // at 5.
    const std::pair<double, float> times[] = {{0.4, 0}, {0.85, 0.5f}, {0.85, 1},
                                              {1.3, 1}, {0.85, 0.5f}, {0.85, 0}};
    for (const auto& [seconds, shown] : times) {
        p.run(seconds);
        CHECK(alpha("Tamlian Forest") == doctest::Approx(shown).epsilon(0.08));
    }
    RPGAlert::alert("One");
    p.run(2);
    // A new text takes the place of the one before it: two seconds later only "Two" can be seen.
    RPGAlert::alert("Two");
    p.run(2);
    CHECK(alpha("One") == 0);
    CHECK(alpha("Two") == 1);
    RPGAlert::remove();
    CHECK(alpha("Two") == 0);
}
