// The buttons "TRAIN NOW" and "EVOLVE NOW" with their prices, and a list of benefits for each.
#pragma once
#include "core/ui/Holds.h"
#include "core/ui/buttons/UIBitmapButton.h"
#include "tamlings/data/Tamling.h"

namespace tamlings {

enum class Growth : uint8_t { Train, Evolve };

class UITrainingTrainButtonNew : public core::UIBitmapButton {
public:
    explicit UITrainingTrainButtonNew(Growth kind, bool useTP = false);  // useTP: costs training points
    void init(const Ref<Tamling>& creature);                             // flashes while its training is free
    void stopFlashing() { calls_ = nullptr; }  // until the creature's record changes
    bool possible() const;                     // it can still grow in this way
    int32_t price() const;                     // 0: it is free

protected:
    void look(State state) override;

private:
    void call();
    bool free() const;
    const Growth kind_;
    const bool useTP_;
    Ref<core::Text> title_, price_;
    Ref<Picture> coin_;
    core::Hold calls_;
    Ref<Tamling> tamling_;
};

// Hangs below its button. The origin is the middle of its upper edge.
class UITrainingBenefitPanel : public core::Panel {
public:
    explicit UITrainingBenefitPanel(Growth kind);
    void init(const Value& benefits);  // from the server: {"level": 1, "heal": true}

private:
    const Growth kind_;
};

}  // namespace tamlings
