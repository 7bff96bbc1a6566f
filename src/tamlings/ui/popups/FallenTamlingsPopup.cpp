/*
 * Tells of the fallen team and offers to heal it for Platinum. healTeam() goes through spend()
 * first, then asks the server, and changes the creatures and the Platinum only when the answer
 * arrives. Its last step is `healed`, with which the popup closes itself.
 */
#include "tamlings/ui/popups/FallenTamlingsPopup.h"
#include "tamlings/data/PurchasePrices.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/events/AppEvents.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/ui/ask.h"
#include "tamlings/ui/buttons/UIPurchaseButton.h"
#include "tamlings/ui/creatures/AvatarTile.h"

namespace tamlings {

using G = TamlingsGlobals;

void healTeam(Container& screen, std::string tooLittle, Fn<void()> healed) {
    spend(Currency::Platinum, G::purchasePrices->completeHeal, std::move(tooLittle), [&screen, healed] {
        // Owned by the player, not by the screen: a paid healing counts even if the screen closes.
        ask(G::player.get(), "/player_flash/heal_platinum",
            {.lock = &screen,
             .failText = "An unknown error occurred when attemping to heal your Tamlings.",
             .ok = [open = Weak<Container>(&screen), healed](const Value& data) {
                 G::player->healMe();
                 // The amount reported by the server counts, with the known price as the default.
                 // It is negated because change() takes a difference: 50 spent becomes -50.
                 G::player->change(Currency::Platinum,
                                   -data["spent_platinum"].toInt(G::purchasePrices->completeHeal));
                 if (open && healed) healed();
             }});
    });
}

FallenTamlingsPopup::FallenTamlingsPopup()
    : ScreenWindow("Fallen Tamlings", 420, 200, {.body = nullptr, .tabWidth = 200, .tabLeft = 6}) {
    home.y -= 4;
    hang(make<UILabelButtonNew>(UILabelButtonNew::DARK_LIGHT_BLUE, 110, 46, "Continue"), 295, 191)
        ->on(Click, this, [this] { leave(); });
    const auto now =
        hang(make<UIPurchaseButton>("Heal Now", G::purchasePrices->completeHeal, Currency::Platinum), 0, 191);
    // Placed by its right edge, since its width depends on label and price: a width of 120 gives
    // 165. It ends at 285, which leaves 10 before "Continue" at 295.
    now->x = 285 - now->width();
    now->on(Click, this, [this] {
        healTeam(*this, "You do not have enough Platinum to heal all your Tamlings.", [this] { close(); });
    });

    put(make<Box>(405.f, 124.f, Color(0xff677a90)), 8, 56);
    frame("TrainingAbilityFrame", 0, 40, 420, 160);
    text("Visit the Tamling Healer to heal your Tamlings!", 210, 60, 13, White);
    frame("ButtonBGDarkLightBlue", 13, 87, 394, 85);
    put(make<core::Text>("Tip: Visit your house to change your party",
                         TextStyle{.size = 12, .color = 0xff597891, .align = Align::Center}),
        210, 186);
    // Each creature takes 93, so the first four start at 40, 133, 226 and 319.
    float x = 40;
    for (const auto& fallen : G::player->tamlingsNew.active()) {
        put(make<TamlingAvatar>(), x, 99)->init(fallen);
        x += 93;
    }
}

// Only leaving without healing asks for an ad; a paid healing calls close() directly and skips
// this.
void FallenTamlingsPopup::leave() {
    emit(TamlingsUIEvent::REQUEST_AD, TamlingsUIEvent());
    close();
}

}  // namespace tamlings
