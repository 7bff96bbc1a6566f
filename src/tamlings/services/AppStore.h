// A store of the device, where the player pays with real money. This base class is for devices without one.
#pragma once
#include "tamlings/tamlings.h"

namespace tamlings {

class AppStore : public Object {
public:
    struct Purchase {
        std::string id;       // of this payment
        std::string product;  // "zone44"
        std::string receipt;  // proves it to the game's server
    };
    struct Failure {
        std::string product, why;
        bool cancelled = false;  // by the player
    };
    virtual bool isSupported() const { return false; }

    virtual void buy(const std::string& /*product*/, int /*quantity*/) {}
    Signal<const Purchase&> bought;  // paid; perhaps long ago, if nobody has heard of it yet
    Signal<const Failure&> failed;

    // The player has got what was paid. Used up, a product can be bought again.
    virtual void finish(const Purchase&, bool /*usedUp*/) {}
    // What has been paid and not been finished or used up.
    virtual void loadOpen(Fn<void(const std::vector<Purchase>&)>) {}

    virtual void restore() {}  // what this player has bought on other devices, or before a new installation
    Signal<const std::vector<Purchase>&> restored;
    Signal<> restoreFailed;
};

}  // namespace tamlings
