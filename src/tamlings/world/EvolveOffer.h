// The server's offer to evolve one of the player's Tamlings at once, and the evolution if the player accepts.
#pragma once
#include "tamlings/data/Tamling.h"
#include "tamlings/world/World.h"

namespace tamlings {

class EvolveOffer : public Object {
public:
    explicit EvolveOffer(World& world);
    void askForOne();  // for the highest of the team that can still evolve

private:
    void evolved(const std::string& order);  // paid
    void finish();
    World& world_;
    Ref<Tamling> tamling_;
    bool ordered_ = false;  // the order is being looked up, or told
    core::Hold quiet_;      // until the evolution has been told
    Value news_;            // what the server tells of it; its popups come first
};

}  // namespace tamlings
