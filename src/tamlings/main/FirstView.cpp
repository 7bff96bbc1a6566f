/*
 * Lays out a still picture of the player: the avatar on the left, name, rank, three currencies and
 * the active tamlings on the right. Each update of the avatar also passes through keep(), which
 * stores portrait, name and level with the active account.
 */
#include "tamlings/main/FirstView.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/LocalAccountManager.h"
#include "tamlings/ui/creatures/TamlingCard.h"
#include "tamlings/ui/creatures/UIPlayerAvatarPreview.h"
#include "tamlings/ui/shop/UIShopCurrency.h"

namespace tamlings {
using G = TamlingsGlobals;

// The chooser shows them like this from the next start on.
static void keep(const Ref<Bitmap>& portrait) {
    const auto& account = G::accounts->activeAccount;
    if (!account) return;
    account->avatar = portrait;
    account->name = G::player->name;
    account->level = G::player->level;
    G::accounts->saveAccounts();
}

FirstView::FirstView() {
    const TamlingsPlayer& player = *G::player;
    pointerChildren = false;  // there is nowhere to go from here
    frame("ButtonBGDarkLightBlue3Corner", -286, -180, 572, 360);
    frame("ContentBGDark", -270, -164, 180, 328);
    auto figure = put(make<UIPlayerAvatarPreview>(), 0, 0);
    // Connected before init(), so an update during init() is heard too. The raw pointer avoids a
    // figure that holds itself alive through its own signal.
    figure->signalUpdated.add(this, [figure = figure.get()] {
        // Centred in the dark panel, whose middle is -270 + 180 / 2 = -180.
        figure->x = -180 - figure->width() / 2;
        figure->y = 150 - figure->height();
        keep(figure->getAccountPortrait(0, 85, 85));
    });
    figure->init(avatarLook(player));

    constexpr float left = -70;
    text(player.name, left, -140, 28, core::Gold, Align::Left)->maxWidth = 330;
    text("Rank " + std::to_string(player.level), left, -108, 18, core::Cream, Align::Left);
    float x = left;
    for (Currency c : {Currency::Gold, Currency::Platinum, Currency::TamlingGems}) {
        put(make<UIShopCurrency>(c, 104), x, -84);
        x += 114;
    }
    int i = 0;
    for (const auto& creature : player.tamlingsNew.active()) {
        // Two columns, filled row by row: card 3 lands at x 102, y 54.
        auto card = put(make<TamlingCard>(), left + 172 * float(i % 2), -30 + 84 * float(i / 2));
        card->init(creature);
        ++i;
    }
}

}  // namespace tamlings
