// Buys in the device's stores and has the server credit what was paid. Screens use Purchaser.
//
// Nothing paid is lost: a receipt stays on this device, and the payment open in the store, until the server
// has answered. What is still there at the next start goes to the server once more.
#pragma once
#include <set>
#include "platform/data/store.h"
#include "tamlings/services/AppStore.h"

namespace tamlings {

class AppStorePurchaser : public Object {
public:
    // Where purchases are made, and where earlier ones are restored.
    AppStorePurchaser(Ref<AppStore> inApp, Ref<AppStore> products);
    bool useAltPurchaser = true;  // the first one sells; else the second does that, too
    bool isSupported() const { return inApp_.store->isSupported() || products_.store->isSupported(); }

    // onComplete runs when the server has credited this very purchase.
    void makePurchase(const std::string& product, int quantity, Object* owner, Fn<void()> onComplete);
    void restorePurchases();
    void creditEarlier();  // of the player who is logged in

private:
    struct Shop {
        const char *name, *verify;
        bool listsLasting;  // lists what lasts among its open purchases, as long as the player has it
        Ref<AppStore> store;
    };
    struct Attempt {
        std::string product;
        Fn<void()> onComplete;
        bool awaited = false;  // by the player
        double begun = 0;
    };
    struct Answer;

    void listen(const Shop& shop);
    void failed(const Shop& shop, const AppStore::Failure& failure);
    void restored(const std::vector<AppStore::Purchase>& purchases);
    Attempt take(const std::string& product);
    void verify(const Shop& shop, const AppStore::Purchase& purchase, const Attempt& attempt);
    void verifyOpen(const Shop& shop, const Attempt& attempt);
    void post(const char* path, HttpRequest request, Fn<void(const Answer&)> answered);

    const Shop inApp_, products_;
    std::vector<Attempt> attempts_;
    Store receipts_{"purchases", Store::Secret};
    std::set<std::string> underWay_;  // names of receipts that the server has before it
};

}  // namespace tamlings
