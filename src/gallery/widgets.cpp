// Buttons in all their states, and a shop with live records behind it: try to buy more than there is gold
// for.
#include "gallery/gallery.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsSettings.h"
#include "tamlings/ui/ask.h"
#include "tamlings/ui/buttons/OneOf.h"
#include "tamlings/ui/buttons/UIBasicButton.h"
#include "tamlings/ui/buttons/UINavigationButton.h"
#include "tamlings/ui/buttons/UIPurchaseButton.h"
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
using core::Panel;

void buttons(Container& page) {
    auto all = page.add(make<Panel>());
    const char* texts[] = {"Invite", "Travel", "Use",     "Random", "Continue", "Share",
                           "Okay",   "Cancel", "Save it", "Wait",   "Connect"};
    // The eleven types are taken from the numbers 0 to 10, so texts has to follow the order of the
    // enum. Each type appears large, small, and small but disabled. For i = 7 the group stands at
    // x = 150, y = 100.
    for (int i = 0; i < 11; ++i) {
        const auto type = UILabelButtonNew::Type(i);
        const float x = 150 * float(i % 6), y = 100 * float(i / 6);
        all->put(make<UILabelButtonNew>(type, 140, 44, texts[i], 18), x, y);
        all->put(make<UILabelButtonNew>(type, 66, 30, texts[i], 14), x, y + 50);
        all->put(make<UILabelButtonNew>(type, 66, 30, texts[i], 14), x + 74, y + 50)->setDisabled(true);
    }
    // Goes into the twelfth place, which the eleven types leave free: column 5 of the second row.
    all->put(make<UILabelButtonNew>(UILabelButtonNew::LIGHT_BLUE, 140, 44, "Far too much for one button", 18),
             750, 100);

    float x = 0;
    // The width of such a button depends on its text and amount, so each one starts where the last
    // one ended, plus 15.
    const auto price = [&](const char* text, double amount, Currency currency, float size, int height) {
        x += all->put(make<UIPurchaseButton>(text, amount, currency, size, height), x, 210)->width() + 15;
    };
    price("Heal Now", 5, Currency::Platinum, 16, 46);
    price("Spin Again!", 12, Currency::TamlingGems, 16, 46);
    price("Train for $", 25, Currency::Credits, 16, 46);
    price("Purchase for $", 2.99, Currency::Dollars, 22, 54);

    for (int i = 0; i < 4; ++i) {
        all->put(make<UINavigationButton>(UINavigationButton::Type(i)), 50 * float(i), 290);
        all->put(make<UINavigationButton>(UINavigationButton::Type(i)), 50 * float(i), 325)
            ->setDisabled(true);
    }
    all->put(make<UINavigationButtonLarge>(UINavigationButton::PREV_ITEM), 210, 280);
    all->put(make<UINavigationButtonLarge>(UINavigationButton::NEXT_ITEM), 260, 280);
    for (int i = 0; i < 3; ++i)
        all->put(make<UICloseButton>(UICloseButton::Type(i)), 345 + 50 * float(i), 320);

    auto book = all->put(make<UIBasicButton>(), 490, 280);
    book->face->icon("WorldTamlipediaBook", 0, 0, Corner);
    book->pressShift = 1;
    std::vector<Ref<core::UIBitmapButton>> tabs;
    for (const char* name : {"Tamlipedia", "Feats"}) {
        // The position is worked out before push_back adds the button, so size() still counts the
        // earlier tabs: 590 for the first, 730 for the second.
        tabs.push_back(all->put(make<core::UIBitmapButton>("ButtonBGDarkLightBlue", 130, 36),
                                590 + 140 * float(tabs.size()), 300));
        // Stretched to the same 130 by 36 as the normal picture, so a tab keeps its size when it
        // is chosen.
        tabs.back()->chosenPicture = stretched("ButtonBGLightBlue", 130, 36);
        tabs.back()->face->text(name, 65, 16, 15, White);
    }
    // Made last, because the group needs the complete list of tabs.
    make<OneOf>(tabs);
}

static Ref<Panel> goods(int number) {
    // The price rises with the number, so the 2480 Gold set in panels pays for any one stone up to
    // number 6 (2400), while number 7 (2800) is already too dear.
    const int price = 400 * number;
    auto row = make<Panel>();
    row->frame("ButtonBGLightBlue", 0, 0, 660, 74);
    row->frame("ContentBGDarker", 6, 4, 60, 63);
    row->icon("IconCurrencyGems", 36, 35);
    row->put(make<core::Text>("Lucky stone no. " + std::to_string(number),
                              TextStyle{.size = 17, .color = 0xff213648}),
             80, 34);
    auto buy = row->put(make<UIPurchaseButton>("Buy for", price, Currency::Gold, 16, 40), 500, 15);
    // The price is captured by value, since goods has long returned when somebody clicks. The
    // balance changes only in the callback that spend runs, not at the click itself.
    buy->on(Click, buy.get(), [price] {
        spend(Currency::Gold, price, "You do not have enough Gold.",
              [price] { TamlingsGlobals::player->change(Currency::Gold, -price); });
    });
    TooltipManager::addSpecialTooltip(
        buy.get(), [price] { return make<TooltipCurrencyBalance>(Currency::Gold, price); });
    return row;
}

void panels(Container& page) {
    // Ties the globals to the page: they live as long as this child does. It is added first,
    // because settings and player are used right below.
    struct Game : Container {
        TamlingsGlobals globals;
    };
    page.add(make<Game>());
    TamlingsGlobals::settings->init();
    // Balances are set before the currency displays and the goods are made, so these find their
    // amounts from the start.
    TamlingsGlobals::player->setBalance(Currency::Gold, 2480);
    TamlingsGlobals::player->setBalance(Currency::Platinum, 365);

    auto shop = page.add(make<Panel>());
    shop->frame("ButtonBGDarkLightBlue3Corner", 0, 0, 735, 500);
    float x = 310;
    for (Currency currency : {Currency::Gold, Currency::Platinum, Currency::TamlingGems}) {
        shop->put(make<UIShopCurrency>(currency), x, 11);
        x += 131;
    }
    using Tab = UIShopCategoryTabs::Tab;
    auto tabs = shop->put(
        make<UIShopCategoryTabs>(std::vector{Tab{"Twelve", "12"}, Tab{"Six", "6"}, Tab{"Three", "3"}}), 16,
        51);
    shop->frame("ContentBGDark", 9, 95, 717, 390);
    auto list = shop->put(make<Panel>(), 20, 106);
    auto bar = shop->put(make<UIScrollbar>(334), 700, 106);
    // Empties the list, fills it and links the scrollbar again, since the height of the content
    // changes with each tab. Rows are 74 high and stand 78 apart: twelve reach down to 932, far
    // more than the 366 given to the bar, and three only to 230.
    tabs->signalTabSelected.add(bar.get(), [list = list.get(), bar = bar.get()](const std::string& filter) {
        list->removeAll();
        for (int i = 0; i < std::stoi(filter); ++i) list->put(goods(i + 1), 0, 78 * float(i));
        bar->linkContent(list, 670, 366);
    });
    // Chosen after the handler is connected, so the first filling takes the same path as a later
    // click.
    tabs->selectTabByFilter("12");

    auto hud = page.add(make<Panel>());  // at the stage's own position
    // The negative offset cancels the page's own. It is worked out once, so the page must already
    // be in its place and stay there.
    hud->x = -page.x;
    hud->y = -page.y;
    hud->add(make<UIWorldTamlipedia>(300.f));
    std::vector<Option> all;
    // Runs through the enum from 0 up to and including Help. An option declared after Help would
    // not appear here.
    for (int i = 0; i <= int(Option::Help); ++i) all.push_back(Option(i));
    hud->add(make<UIWorldOptionsNew>(all));
}

}  // namespace gallery
