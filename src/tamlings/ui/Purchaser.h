// The ways to pay with real money, or to get more of a currency: the game's shop, the device's store, or the
// web page around the game.
#pragma once
#include "tamlings/data/Currency.h"

namespace tamlings {

class Purchaser {
public:
    // Opens the shop for this currency, or a window of the web page.
    static void openShop(Currency currency);
    static void purchaseValor(bool requestAd = false);  // the platinum shop, and perhaps an advert

    // Buys with real money. onComplete runs when the server has credited the purchase, if the owner still
    // lives.
    static void inAppPurchase(const std::string& productId, Object* owner = nullptr,
                              Fn<void()> onComplete = {});
    static void restorePurchases();  // after a reinstallation

    // The device's services register here.
    struct Store {
        Fn<void(const std::string& product, Object* owner, Fn<void()> onComplete)> buy;
        Fn<void()> restore;
    };
    static inline Store store;
    static inline Fn<void()> inviteFriends;

    // "PurchasePromoX" buys the product "promo_x", "InviteFriends" opens the game service's view. All other
    // functions belong to the web page around the game.
    static void callJavascript(std::string_view function, const std::vector<std::string>& parameters = {});

    // The web page around the game, when it runs in a browser. The program sets `page` and calls called();
    // without a page the functions do nothing.
    static inline Fn<void(std::string_view function, const std::vector<std::string>& parameters)> page;
    using Callback = Fn<void(const Value& arguments)>;                            // arguments: a list
    static void addCallback(const std::string& name, Object* owner, Callback f);  // replaces an earlier one
    static void addCommonCallbacks();                                             // for purchases on the page
    static void called(const std::string& name, const Value& arguments);          // by the page
};

}  // namespace tamlings
