// Where the player gets money: the game's currency shop, the device's store, or the page around the game.
#pragma once
#include "tamlings/data/Currency.h"

namespace tamlings {

class Purchaser {
public:
    // Opens the place where this one is sold: the currency shop, or a window of the page around the game.
    static void openShop(Currency currency);
    static void purchaseValor(bool requestAd = false);  // the shop for platinum, and perhaps an advert

    // For real money. onComplete runs when the server has credited it, as long as its owner is there.
    static void inAppPurchase(const std::string& productId, Object* owner = nullptr,
                              Fn<void()> onComplete = {});
    static void restorePurchases();  // after a new installation

    // The device's services put themselves here.
    struct Store {
        Fn<void(const std::string& product, Object* owner, Fn<void()> onComplete)> buy;
        Fn<void()> restore;
    };
    static inline Store store;
    static inline Fn<void()> inviteFriends;

    // "PurchasePromoX" buys the product "promo_x", "InviteFriends" opens the game service's view. All other
    // functions are those of the page around the game.
    static void callJavascript(std::string_view function, const std::vector<std::string>& parameters = {});

    // The page around the game, in a browser. Whoever starts the program there connects both directions;
    // elsewhere there is none, and its functions do nothing.
    static inline Fn<void(std::string_view function, const std::vector<std::string>& parameters)> page;
    using Callback = Fn<void(const Value& arguments)>;                            // a list
    static void addCallback(const std::string& name, Object* owner, Callback f);  // replaces an earlier one
    static void addCommonCallbacks();                                     // what has been bought there
    static void called(const std::string& name, const Value& arguments);  // by the page
};

}  // namespace tamlings
