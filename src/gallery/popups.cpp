// Every message and popup of the game, with live records. The balances change with what they give.
#include "core/data/GameGlobals.h"
#include "core/remote/WebCommandManager.h"
#include "core/ui/popups/PopupWindowManager.h"
#include "gallery/gallery.h"
#include "platform/text/letters.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/events/AppEvents.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/ui/ConversationManager.h"
#include "tamlings/remote/send.h"
#include "tamlings/main/channel.h"
#include "tamlings/ui/ask.h"
#include "tamlings/ui/popups/BossDefeated.h"
#include "tamlings/ui/popups/EvolvePromo.h"
#include "tamlings/ui/popups/FallenTamlingsPopup.h"
#include "tamlings/ui/popups/GenericPopup.h"
#include "tamlings/ui/popups/QuestPopup.h"
#include "tamlings/ui/popups/RankUp.h"
#include "tamlings/ui/popups/RewardPopupNew.h"
#include "tamlings/ui/inventory/TamlingPackOpenPopup.h"
#include "tamlings/ui/shop/UIShopCurrency.h"

namespace gallery {
using namespace tamlings;
using core::PopupWindowManager;

namespace {

// Builds the record as the server would send it. The number and its text both come from progress,
// so quest(2) reads "2 of 3 fights". Nothing limits the argument; callers keep it between 0 and 3.
Value quest(int progress) {
    return Value()
        .set("name", "A Friend in Need")
        .set("text",
             "Grandma Ida has lost her glasses. Win three fights in the forest and look for them there.")
        .set("tip", "The forest lies west of the village.")
        .set("reward_type", "gold")
        .set("reward_count", 2500)
        .set("progress", progress)
        .set("progress_max", 3)
        .set("progress_text", std::to_string(progress) + " of 3 fights")
        .set("sprite_small", "/game/assets/achievements/small/story.png");
}

// The player's own records, from the server that also has the pictures.
struct GameFromServer : Container {
    // As a member it is built before the constructor body sends its first command, and it is
    // destroyed only after the destructor body has run.
    TamlingsGlobals globals;
    GameFromServer() {
        ConversationManager::init(*app().stage, false);
        // The address is handed over here, so cdnURL has to be filled in before this object is
        // made. The call also has to come before the first sendCommand below.
        core::WebCommandManager::init(core::GameGlobals::cdnURL, {"PHPSESSID=gallery"});
        openChannel(this);
        // The second command leaves only from the first one's onComplete. Sent side by side, the
        // question for the player's records could reach the server before the entry has been dealt
        // with.
        core::WebCommandManager::sendCommand(
            this, "/sandbox/enter",
            {.onComplete = [] { core::WebCommandManager::sendCommand("/player_flash/initial_info"); }});
        app().stage->on(TamlingsUIEvent::OPEN_GENERIC_POPUP, this, [](TamlingsUIEvent::PicturePopup& event) {
            PopupWindowManager::addPopups(
                make<GenericPopup>(event.image, event.label, event.actions, event.close));
        });
    }
    // Commands must not be carried on behalf of an object that is going away, so the carrier is
    // taken out first.
    ~GameFromServer() override { carryCommands(nullptr); }
};

// Makes two structures that belong together: a list of reward messages, and the creatures under
// their ids as text. For i = 2 the message holds id 2 and "Rare", and key "2" leads to Mossnout
// with tier 3 and the picture mossnout_back.png. An id without its key would leave a reward with
// no creature to show.
Value pack() {
    Value messages = Value::list(), tamlings = Value::object();
    const char* names[] = {"Cinderam", "Narlet", "Mossnout", "Breezle", "Grubble"};
    const char* tiers[] = {"Common", "Uncommon", "Rare", "Epic", "Legendary"};
    for (int i = 0; i < 5; ++i) {
        const Value reward = Value().set("type", "tamling").set("id", i).set("tier_name", tiers[i]);
        messages.add(Value::list({"REWARD", true, Value().set("reward", reward)}));
        tamlings.set(std::to_string(i),
                     Value()
                         .set("evo1_name", names[i])
                         .set("evo1_sprite", "/game/assets/tamlings/" + lowerCase(names[i]) + "_back.png")
                         .set("tier", i + 1));
    }
    return Value()
        .set("box_sheet", "/game/assets/packs/tamling_pack_box_sheet.png")
        .set("popup_bg", "/game/assets/packs/tamling_pack_popup_bg.png")
        .set("messages", messages)
        .set("tamlings", tamlings);
}

}  // namespace

void popups(Container& page) {
    // Added ahead of the widgets, because it holds the globals, and handlers further down read
    // TamlingsGlobals::player.
    page.add(make<GameFromServer>());
    auto all = page.add(make<core::Panel>());
    float x = 0, y = 0;
    for (const Currency c : {Currency::Gold, Currency::Platinum, Currency::Gems, Currency::TamlingGems}) {
        all->put(make<UIShopCurrency>(c), x, y);
        x += 140;
    }
    x = 0;
    y = 50;
    // Places a button and moves on to the next spot. Columns start at 0, 180 and so on up to 900;
    // after the sixth, x is 1080 and a new row begins 50 lower. The references to x, y and all are
    // used only while the page is being built, and the click handler has its own copy of run.
    const auto open = [&](const char* label, Fn<void()> run) {
        all->put(make<UILabelButtonNew>(UILabelButtonNew::LIGHT_BLUE, 170, 40, label), x, y)
            ->on(Click, &page, [run] { run(); });
        x += 180;
        if (x < 1000) return;
        x = 0;
        y += 50;
    };
    // It captures nothing, so the handlers can take a copy and use it long after this function has
    // returned.
    const auto show = [](auto popup) { PopupWindowManager::addPopups(popup); };
    open("Notice", [] { notice("You do not have any Tamlings that can be trained.", "Sorry"); });
    // The page may be captured by reference because it outlives this function. The local variables
    // here do not, which is why other handlers copy what they need.
    open("Question", [&page] {
        question(&page, "Are you sure you want to switch Tamlings?", "Switch?",
                 [] { notice("They have changed places.", "Success"); });
    });
    // The last argument does nothing, so a player who does have 500 Platinum loses none of it
    // here. Elsewhere it is this callback that takes the money.
    open("Too dear",
         [] { spend(Currency::Platinum, 500, "You do not have enough Platinum to do this.", [] {}); });
    // The sentence has 59 characters with its space, so the window has to cope with 1475 of them,
    // besides a title that is too long.
    open("Long message", [] {
        std::string words;
        for (int i = 0; i < 25; ++i) words += "This is a long story that somebody has to read to its end. ";
        notice(words, "A title that is far too long");
    });
    open("Picture", [=] { show(make<GenericPopup>("/game/assets/popups/mobile_support.png", "Close", "")); });
    open("Reward", [=] {
        show(
            make<RewardPopupNew>(TamlingsReward(Value()
                                                    .set("type", "valor")
                                                    .set("count", 5)
                                                    .set("name", "5 Platinum")
                                                    .set("small_image", "/game/assets/rewards/Platinum.png")),
                                 "Congratulations! You have received a weekly reward."));
    });
    open("Quest", [=] { show(make<QuestPopup>(Achievement(quest(2)))); });
    // Full progress, 3 of 3, goes together with the flag; the button before it shows the same
    // quest at 2 of 3 without it.
    open("Quest Completed", [=] { show(make<QuestPopup>(Achievement(quest(3)), true)); });
    // One loop makes both buttons, and each handler keeps its own copy of trait.
    for (const bool trait : {false, true})
        open(trait ? "Rank Up with a trait" : "Rank Up", [=] {
            show(make<RankUp>(TamlingsPlayerRankUp(Value()
                                                       .set("level", TamlingsGlobals::player->level + 1)
                                                       .set("valor", 5)
                                                       .set("talent", trait)
                                                       .set("reason", "You won 10 fights!"))));
        });
    open("Boss", [=] { show(make<BossDefeated>("Fire Elementum", "fire")); });
    open("Last boss", [=] { show(make<BossDefeated>("Verava Zad", "zir")); });
    open("Fallen team", [=] {
        // Changes the live records, and does so before the popup is made, which gets no arguments
        // and so cannot be told who has fallen. The creatures remain dead afterwards; nothing on
        // this page revives them.
        for (auto& t : TamlingsGlobals::player->tamlingsNew.active()) t->isDead = true;
        show(make<FallenTamlingsPopup>());
    });
    open("A pack", [=] { show(make<TamlingPackOpenPopup>(pack())); });
    open("Evolve offer", [=] {
        show(make<EvolvePromo>(Value()
                                   .set("name", "Cinderam")
                                   .set("credits", 499)
                                   .set("current_back", "/game/assets/tamlings/cinderam_back.png")
                                   .set("evolved_back", "/game/assets/tamlings/mossnout_back.png")
                                   .set("player_tamling_id", 1001)));
    });
    // Fifteen buttons stand above: two rows of six, and three in a row at y = 150. The people
    // therefore start at y = 210, at the left edge again.
    x = 0;
    y += 60;
    const std::pair<const char*, const char*> people[] = {
        {"Rosa", "Healer"}, {"Grandma Ida", "Grandma"}, {"Tilo", "Herald"}, {"Master Ono", "DojoMaster"}};
    for (int i = 0; i < 4; ++i)
        open(people[i].first, [=, id = std::array{11, 16, 15, 13}[size_t(i)]] {
            TamlingsNPC npc(id, people[i].first);
            // The picture follows the second word of the pair, not the name shown: Master Ono uses
            // DojoMaster.png.
            npc.headPath = std::string("/game/assets/npc/") + people[i].second + ".png";
            ConversationManager::startConversation(npc, "", {{0.5f, 0}, {0, 300}});
        });
}

}  // namespace gallery
