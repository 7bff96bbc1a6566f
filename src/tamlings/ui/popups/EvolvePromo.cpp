/*
 * Builds an offer from the server's data, with the current form on the left, the evolved one on
 * the right and a button that names the price. A click passes the purchase to JavaScript and
 * closes the window straight away.
 */
#include "tamlings/ui/popups/EvolvePromo.h"
#include "core/managers/AssetRetriever.h"
#include "platform/text/letters.h"
#include "tamlings/ui/Purchaser.h"
#include "tamlings/remote/paths.h"
#include "tamlings/ui/buttons/PurchaseButton.h"

namespace tamlings {

static Ref<core::UIBitmapButton> buyButton(double credits) {
    const auto button = make<core::UIBitmapButton>("EvolvePromoButtonBG", 300, 86);
    button->face->text("EVOLVE TO MAX", 150, 31, 24, White);
    button->face->text("Click to Buy for $" + priceText(credits, Currency::Credits), 150, 57, 16, White);
    return button;
}

constexpr float promoWide = 749, promoHigh = 418;

EvolvePromo::EvolvePromo(const Value& offer)
    : ScreenWindow("MAKE " + upperCase(offer["name"].toText()) + " MORE POWERFUL!", promoWide, promoHigh,
                   {.body = nullptr, .tabWidth = 561}) {
    // The id is copied into the function, because `offer` is only a reference and may be gone by
    // the time of the click.
    hang(buyButton(offer["credits"].toDouble()), 224, promoHigh - 14)
        ->on(Click, this, [this, id = offer["player_tamling_id"].toText()] {
            Purchaser::callJavascript("PurchasePromoEvolve", {id});
            close();
        });
    icon("EvolvePromoBG", 0, 40, core::Corner);

    // Both forms stand on the same line at 395 and share the height limit of 326, but the evolved
    // one may be wider, 350 against 278.
    const auto show = [this](const Value& path, float x, float maxWidth, bool mirrored) {
        const core::RemotePicture::Fit fit{
            .at = core::Foot, .maxWidth = maxWidth, .maxHeight = 326, .mirrored = mirrored};
        put(make<core::RemotePicture>(fit), x, 395)->load(contentPath(path.toText()));
    };
    show(offer["current_back"], 155, 278, true);  // so that the two face each other
    show(offer["evolved_back"], 559, 350, false);
    icon("EvolvePromoSeal", 610, 62, core::Corner);
}

}  // namespace tamlings
