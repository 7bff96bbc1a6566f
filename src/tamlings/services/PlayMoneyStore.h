// A store for play money, kept by the sandbox: for devices that have none, and for trying all that can be
// bought.
#pragma once
#include "tamlings/services/AppStore.h"

namespace tamlings {

class PlayMoneyStore : public AppStore {
public:
    bool isSupported() const override { return true; }
    void buy(const std::string& product, int quantity) override;
    void finish(const Purchase& purchase, bool usedUp) override;
    void loadOpen(Fn<void(const std::vector<Purchase>&)> f) override;
    void restore() override;

private:
    void pay(const std::string& product);
    void askShop(const char* command, const std::string& product, Fn<void(const Value&)> ok);
};

}  // namespace tamlings
