/*
 * Sends the player's wish to pay to where it can be met. Currency shops and adverts are requested
 * by events on the stage, products go to the connected store, and calls by function name are
 * sorted between the store, the friend requests and the page. The hooks have to be connected
 * beforehand, since a call to an empty one is skipped.
 */
#include "tamlings/managers/Purchaser.h"
#include <algorithm>
#include "core/console/Console.h"
#include "platform/base/lettercase.h"
#include "tamlings/events/AppEvents.h"

namespace tamlings {

void Purchaser::openShop(Currency c) {
    const char* const tab = c == Currency::Gold          ? "gold"
                            : c == Currency::Platinum    ? "valor"
                            : c == Currency::TamlingGems ? "tamling_gems"
                            : c == Currency::Virtue      ? "virtue"
                                                         : nullptr;
    // A currency without a tab emits no event.
    if (!tab) return;
    TamlingsUIEvent e;
    e.tab = tab;
    app().stage->emit(TamlingsUIEvent::LOAD_CURRENCY_SHOP_UI, e);
}
void Purchaser::purchaseValor(bool requestAd) {
    openShop(Currency::Platinum);
    if (requestAd) app().stage->emit(TamlingsUIEvent::REQUEST_AD, TamlingsUIEvent());
}

void Purchaser::inAppPurchase(const std::string& productId, Object* owner, Fn<void()> onComplete) {
    core::Console::log("Attempting inAppPurchase " + escapeHtml(productId));
    if (store) store(productId, owner, std::move(onComplete));
}

void Purchaser::callJavascript(std::string_view function, const std::vector<std::string>& parameters) {
    constexpr std::string_view promo = "PurchasePromo";
    const auto isWord = [](unsigned char c) { return std::isalnum(c) || c == '_'; };
    // The marker may stand anywhere in the text, and the name after it ends at the first character
    // that is no letter, digit or underscore: "PurchasePromoSpring(1)" buys "promo_spring". With
    // no name after it, the call goes on to the checks below.
    if (const size_t at = function.find(promo); at != function.npos) {
        const auto name = function.substr(at + promo.size());
        const auto end = std::find_if_not(name.begin(), name.end(), isWord);
        if (end != name.begin()) return inAppPurchase("promo_" + lowerCase({name.begin(), end}));
    }
    if (function == "InviteFriends") {
        if (friendRequests) friendRequests();
    } else if (page)
        page(function, parameters);
}

}  // namespace tamlings
