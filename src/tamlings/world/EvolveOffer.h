// The server's offer to evolve one of the player's Tamlings at once, and the evolution if the player accepts.
#pragma once
#include "tamlings/data/Tamling.h"
#include "tamlings/world/World.h"

namespace tamlings {

class EvolveOffer : public Object {
public:
    explicit EvolveOffer(World& world);
    void askForOne();  // for the Tamling of the highest level that can still evolve

private:
    void evolved(const std::string& order);  // after the payment
    void finish();
    World& world_;
    Ref<Tamling> tamling_;
    bool ordered_ = false;  // the order has been looked up, or is being
    core::Hold quiet_;      // until the player has seen the evolution
    Value news_;            // the server's messages about it; their popups come first
};

}  // namespace tamlings
