/*
 * Turns a request to pay into a stage event, a call of the device's store or a call of the web
 * page, and takes in the page's reports of finished purchases. callJavascript() first picks out
 * the names that the game handles itself. Reports arrive in called(), which looks up what
 * addCallback() stored under that name. The hooks store, page and inviteFriends may be empty, and
 * then the request is dropped silently.
 */
#include "tamlings/ui/Purchaser.h"
#include <algorithm>
#include <map>
#include "core/console/Console.h"
#include "core/remote/WebCommandManager.h"
#include "core/remote/guarded.h"
#include "platform/text/letters.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/events/AppEvents.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/remote/paths.h"
#include "tamlings/ui/ask.h"

namespace tamlings {

void Purchaser::openShop(Currency c) {
    static constexpr struct {
        Currency currency;
        const char *tab, *page;
    } shops[] = {{Currency::Gold, "gold", nullptr},
                 {Currency::Platinum, "valor", nullptr},
                 {Currency::TamlingGems, "tamling_gems", nullptr},
                 {Currency::Virtue, "virtue", nullptr},
                 {Currency::Gems, nullptr, "PopupGemsPurchase"},
                 {Currency::Credits, nullptr, "PurchaseMoreCredits"},
                 {Currency::TrainingPoints, nullptr, "PopupTrainingPurchase"}};
    // A row has either a tab of the game's own shop or a window of the page. A currency without a
    // row opens nothing.
    for (const auto& shop : shops) {
        if (shop.currency != c) continue;
        if (shop.page) return callJavascript(shop.page);
        app().stage->emit(TamlingsUIEvent::LOAD_CURRENCY_SHOP_UI, {.tab = shop.tab});
    }
}
void Purchaser::purchaseValor(bool requestAd) {
    openShop(Currency::Platinum);
    if (requestAd) app().stage->emit(TamlingsUIEvent::REQUEST_AD, TamlingsUIEvent());
}

void Purchaser::inAppPurchase(const std::string& productId, Object* owner, Fn<void()> onComplete) {
    core::Console::log("Attempting inAppPurchase " + escapeHtml(productId));
    if (store.buy) store.buy(productId, owner, std::move(onComplete));
}
void Purchaser::restorePurchases() {
    if (store.restore) store.restore();
}

// ---- the web page around the game

void Purchaser::callJavascript(std::string_view function, const std::vector<std::string>& parameters) {
    constexpr std::string_view promo = "PurchasePromo";
    // The parameter is unsigned because std::isalnum is undefined for negative values, which a
    // plain char can have.
    const auto isWord = [](unsigned char c) { return std::isalnum(c) || c == '_'; };
    // The product is the run of letters, digits and underscores after the word, in lower case:
    // "PurchasePromoSpring1()" leaves "Spring1()", stops at the bracket and buys "promo_spring1".
    // If no such character follows, the call goes on to the page like any other.
    if (const size_t at = function.find(promo); at != function.npos) {
        const auto name = function.substr(at + promo.size());
        const auto end = std::find_if_not(name.begin(), name.end(), isWord);
        if (end != name.begin()) return inAppPurchase("promo_" + lowerCase({name.begin(), end}));
    }
    if (function == "InviteFriends") {
        if (inviteFriends) inviteFriends();
    } else if (page) {
        app().setFullscreen(false);
        page(function, parameters);
    }
}

static std::map<std::string, Purchaser::Callback> callbacks;

void Purchaser::addCallback(const std::string& name, Object* owner, Callback f) {
    // Nothing is stored without a page, so `page` must be set before callbacks are added.
    if (page) callbacks[name] = core::guarded(owner, name, std::move(f));
}
void Purchaser::called(const std::string& name, const Value& arguments) {
    const auto f = callbacks.find(name);
    // Runs a copy, since the callback may itself add another under the same name and so replace
    // the function that is still running. Unknown names are ignored.
    if (f != callbacks.end()) Callback(f->second)(arguments);
}

// Asks the server to confirm an order from the web page. The answer may bring news about it.
static void confirmOrder(const Value& order) {
    // -1 stands for "no order", so a report without a usable number sends nothing.
    if (order.toInt(-1) != -1)
        core::WebCommandManager::sendCommand(commandPath("/purchase/order", {order.toInt()}));
}
static constexpr struct {
    const char* name;
    void (*run)(TamlingsPlayer& player, const Value& arguments);
} common[] = {
    {"trainingPointsPurchased",
     [](auto& player, auto& a) { player.change(Currency::TrainingPoints, a.at(0).toInt()); }},
    {"goldPurchased", [](auto& player, auto& a) { player.change(Currency::Gold, a.at(0).toInt()); }},
    {"creditsPurchased", [](auto& player, auto&) { player.refreshCredits(); }},
    {"gemsPurchased", [](auto& player, auto& a) { player.addPurchasedGems(a.at(0).toInt()); }},
    {"valorPurchased",
     [](auto& player, auto& a) {
         player.change(Currency::Platinum, a.at(0).toInt());
         confirmOrder(a.at(1));
     }},
    {"tamlingGemsPurchased",
     [](auto& player, auto& a) {
         player.change(Currency::TamlingGems, a.at(0).toInt());
         confirmOrder(a.at(1));
     }},
    {"virtuePurchased",
     [](auto&, auto& a) {
         // This only tells the player; the balance is not changed here, unlike in the entries for
         // gold or platinum.
         notice("Transaction Complete\n\n" + std::to_string(a.at(0).toInt()) +
                    " Virtue has been added to your inventory.",
                "Purchased");
     }},
    {"purchaseIAPComplete", [](auto&, auto& a) { confirmOrder(a.at(0)); }},
    {"tamlingPackPurchased", [](auto&, auto&) { app().stage->emit(TamlingsUIEvent::FLASH_INVENTORY, {}); }},
};
void Purchaser::addCommonCallbacks() {
    // Capturing c by reference is fine because the table is static. The player is looked up when a
    // report arrives, so there must be one by then, but not yet at registration.
    for (const auto& c : common)
        addCallback(c.name, &app(),
                    [&c](const Value& arguments) { c.run(*TamlingsGlobals::player, arguments); });
}

}  // namespace tamlings
