// The player's options on this device.
#pragma once
#include <optional>
#include "platform/data/store.h"
#include "tamlings/tamlings.h"

namespace tamlings {

class TamlingsSettings : public Object {
public:
    enum Option { Quality, Sound, Music, Footsteps };
    void init();                        // reads them; a player still in the tutorial starts with the defaults
    bool enabled(Option option) const;  // before init() all are off
    void enable(Option option, bool on);
    Signal<> signalUpdated;

private:
    std::optional<Store> store_;
};

}  // namespace tamlings
