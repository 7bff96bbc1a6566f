// Buttons and panels of the game in all their states, with live records behind them.
#include "gallery/gallery.h"
#include "tamlings/ui/buttons/UIBasicButton.h"
#include "tamlings/ui/buttons/UINavigationButton.h"
#include "tamlings/ui/buttons/UIPurchaseButton.h"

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

}  // namespace gallery
