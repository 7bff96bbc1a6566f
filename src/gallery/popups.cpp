// Every message and popup of the game, with live records behind them. The balances show what they give.
#include "core/display/StageProxy.h"
#include "core/ui/popups/PopupWindowManager.h"
#include "gallery/gallery.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/main/TamlingsGlobals.h"
#include "tamlings/ui/ask.h"
#include "tamlings/ui/popups/BossDefeated.h"
#include "tamlings/ui/popups/EvolvePromo.h"
#include "tamlings/ui/popups/GenericPopup.h"
#include "tamlings/ui/popups/QuestPopup.h"
#include "tamlings/ui/popups/RankUp.h"
#include "tamlings/ui/popups/RewardPopupNew.h"
#include "tamlings/ui/shop/UIShopCurrency.h"

namespace gallery {
using namespace tamlings;
using core::PopupWindowManager;

static Value quest(int progress) {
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

void popups(Container& page) {
    struct Game : Container {
        TamlingsGlobals globals;
    };
    page.add(make<Game>());
    core::StageProxy::init(*app().stage);
    PopupWindowManager::init(*app().stage);

    auto all = page.add(make<core::Panel>());
    float x = 0, y = 0;
    for (const Currency c : {Currency::Gold, Currency::Platinum, Currency::Gems, Currency::TamlingGems}) {
        all->put(make<UIShopCurrency>(c), x, y);
        x += 140;
    }
    x = 0, y = 50;
    const auto open = [&](const char* label, Fn<void()> f) {
        all->put(make<UILabelButtonNew>(UILabelButtonNew::LIGHT_BLUE, 170, 40, label), x, y)
            ->on(Click, &page, [f] { f(); });
        if ((x += 180) > 1000) x = 0, y += 50;
    };
    const auto show = [](auto popup) { PopupWindowManager::addPopups(popup); };
    open("Notice", [] { notice("You do not have any Tamlings that can be trained.", "Sorry"); });
    open("Question", [&page] {
        question(&page, "Are you sure you want to switch Tamlings?", "Switch?",
                 [] { notice("They have changed places.", "Success"); });
    });
    open("Too dear",
         [] { spend(Currency::Platinum, 500, "You do not have enough Platinum to do this.", [] {}); });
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
    open("Quest Completed", [=] { show(make<QuestPopup>(Achievement(quest(3)), true)); });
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
    open("Evolve offer", [=] {
        show(make<EvolvePromo>(Value()
                                   .set("name", "Cinderam")
                                   .set("credits", 499)
                                   .set("current_back", "/game/assets/tamlings/cinderam_back.png")
                                   .set("evolved_back", "/game/assets/tamlings/mossnout_back.png")
                                   .set("player_tamling_id", 1001)));
    });
}

}  // namespace gallery
