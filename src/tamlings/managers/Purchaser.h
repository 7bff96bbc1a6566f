// Where the player gets money: the game's currency shop, the device's store, or the page around the game.
#pragma once
#include "tamlings/data/Currency.h"

namespace tamlings {

class Purchaser {
public:
    // Opens the currency shop where this one is sold; nothing happens for those that are not.
    static void openShop(Currency c);
    static void purchaseValor(bool requestAd = false);  // the shop for platinum, and perhaps an advert

    static void inAppPurchase(const std::string& productId, Object* owner = nullptr,
                              Fn<void()> onComplete = {});
    // "PurchasePromoX" buys the product "promo_x", "InviteFriends" opens the game service's view. All other
    // functions are those of the page around the game.
    static void callJavascript(std::string_view function, const std::vector<std::string>& parameters = {});

    // Whoever starts the program connects what the device has. What is missing does nothing.
    static inline Fn<void(const std::string& productId, Object* owner, Fn<void()> onComplete)> store;
    static inline Fn<void()> friendRequests;
    static inline Fn<void()> restorePurchases;  // of the store, after a new installation
    static inline Fn<void(std::string_view function, const std::vector<std::string>& parameters)> page;
};

}  // namespace tamlings
