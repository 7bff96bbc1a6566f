// Buttons and panels of the game in all their states, with live records behind them.
#include "gallery/gallery.h"
#include "tamlings/ui/buttons/UIBasicButton.h"
#include "tamlings/ui/buttons/UINavigationButton.h"
#include "tamlings/ui/buttons/UIPurchaseButton.h"
#include "core/display/StageProxy.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/main/TamlingsGlobals.h"
#include "tamlings/main/TamlingsSettings.h"
#include "tamlings/ui/scrollbar/UIScrollbar.h"
#include "tamlings/ui/shop/UIShopCategoryTabs.h"
#include "tamlings/ui/shop/UIShopCurrency.h"
#include "tamlings/ui/tooltip/TooltipCurrencyBalance.h"
#include "tamlings/ui/tooltip/TooltipManager.h"
#include "tamlings/ui/world/WorldUI.h"
#include "tamlings/ui/world/options/UIWorldOptionsNew.h"

namespace gallery {
using namespace tamlings;
using core::Corner;

void buttons(Container& page) {
    auto all = page.add(make<core::Panel>());
    const char* texts[] = {"Invite", "Travel", "Use",     "Random", "Continue", "Share",
                           "Okay",   "Cancel", "Save it", "Wait",   "Connect"};
    for (int i = 0; i < 11; ++i) {
        const auto type = UILabelButtonNew::Type(i);
        const float x = 180 * float(i % 6), y = 100 * float(i / 6);
        all->put(make<UILabelButtonNew>(type, 170, 44, texts[i], 18), x, y);
        all->put(make<UILabelButtonNew>(type, 80, 30, texts[i], 14), x, y + 50);
        all->put(make<UILabelButtonNew>(type, 80, 30, "Not now, thank you", 14), x + 90, y + 50)
            ->setDisabled(true);
    }
    float x = 0;
    const auto next = [&](auto button, float width) {
        auto b = all->put(button, x, 210);
        x += width;
        return b;
    };
    next(make<UIPurchaseButton>("Heal Now", 5, Currency::Platinum), 170);
    next(make<UIPurchaseButton>("Spin Again!", 12, Currency::TamlingGems), 190);
    next(make<UIPurchaseButton>("Purchase for $", 2.99, Currency::Dollars, 22, 54), 260);
    next(make<UIPurchaseButton>("Train for $", 25, Currency::Credits), 170);
    x = 0;
    for (int i = 0; i < 4; ++i)
        all->put(make<UINavigationButton>(UINavigationButton::Type(i)), 50 * float(i), 280);
    all->put(make<UINavigationButton>(UINavigationButton::NEXT_PAGE), 200, 280)->setDisabled(true);
    all->put(make<UINavigationButtonLarge>(UINavigationButton::PREV_ITEM), 260, 270);
    all->put(make<UINavigationButtonLarge>(UINavigationButton::NEXT_ITEM), 310, 270);
    for (int i = 0; i < 3; ++i)
        all->put(make<UICloseButton>(UICloseButton::Type(i)), 390 + 50 * float(i), 300);

    auto book = all->put(make<UIBasicButton>(), 540, 270);
    book->face->icon("WorldTamlipediaBook", 0, 0, Corner);
    book->pressShift = 1;
    std::vector<Ref<UIToggleButton>> tabs;
    for (const char* name : {"Tamlipedia", "My Feats", "Completed"}) {
        auto tab = tabs.emplace_back(all->put(make<UIToggleButton>(), 640 + 130 * float(tabs.size()), 290));
        tab->useOnForOver = true;
        tab->onState->frame("ButtonBGLightBlue", 0, 0, 120, 36);
        tab->offState->frame("ButtonBGDarkLightBlue", 0, 0, 120, 36);
        tab->face->text(name, 60, 16, 15, core::White);
    }
    struct Keep : Container {
        Ref<UIToggleGroup> group;
    };
    all->add(make<Keep>())->group = make<UIToggleGroup>(tabs);
}

void panels(Container& page) {
    struct Records : Container {
        TamlingsGlobals globals;
    };
    page.add(make<Records>());
    TamlingsGlobals::settings->init();
    core::StageProxy::init(*app().stage);
    TamlingsPlayer& player = *TamlingsGlobals::player;
    player.setBalance(Currency::Gold, 12480);
    player.setBalance(Currency::Platinum, 365);
    player.setBalance(Currency::TamlingGems, 18);
    auto all = page.add(make<core::Panel>());
    all->frame("ButtonBGDarkLightBlue3Corner", 0, 20, 735, 480);
    float x = 310;
    for (Currency c : {Currency::Gold, Currency::Platinum, Currency::TamlingGems}) {
        all->put(make<UIShopCurrency>(c), x, 31);
        x += 131;
    }
    auto tabs = all->put(make<UIShopCategoryTabs>(std::vector<UIShopCategoryTabs::Tab>{
                             {"Buy Items", "buy"}, {"Sell Items", "sell"}, {"Magic", "magic"}}),
                         16, 71);
    all->frame("ContentBGDark", 9, 115, 717, 374);
    auto list = all->put(make<core::Panel>(), 20, 130);
    auto bar = all->put(make<UIScrollbar>(310), 700, 130);
    tabs->signalTabSelected.add(all.get(), [list = list.get(), bar = bar.get()](const std::string& filter) {
        list->removeAll();
        const int rows = filter == "buy" ? 12 : filter == "sell" ? 6 : 3;
        for (int i = 0; i < rows; ++i) {
            auto row = list->put(make<core::Panel>(), 0, 78 * float(i));
            row->frame("ButtonBGLightBlue", 0, 0, 660, 74);
            row->text("Number " + std::to_string(i + 1), 20, 34, 18, core::White, Align::Left);
            auto buy =
                row->put(make<UILabelButtonNew>(UILabelButtonNew::LIGHT_GREEN, 120, 40, "Buy"), 520, 15);
            const int price = 120 * (i + 1);
            TooltipManager::addSpecialTooltip(
                buy.get(), [price] { return make<TooltipCurrencyBalance>(Currency::Gold, price); });
            buy->on(Click, buy.get(), [price] { TamlingsGlobals::player->change(Currency::Gold, -price); });
        }
        bar->linkContent(list, 680, 340);
    });
    tabs->selectTabByFilter("buy");
    auto hud = all->put(make<core::Panel>(), -20, -56);  // the page's place on the stage
    hud->add(make<UIWorldTamlipedia>(300.f));
    hud->add(
        make<UIWorldOptionsNew>(std::vector{Option::Quality, Option::Sound, Option::Music, Option::Interface,
                                            Option::Facebook, Option::RestorePurchases, Option::Help}));
}

}  // namespace gallery
