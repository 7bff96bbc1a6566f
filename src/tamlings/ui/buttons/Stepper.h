// A number that the player sets: it stands between an arrow up and an arrow down, which go on while they are
// held.
//   auto amount = put(make<Stepper>(1, 99), 180, 102);
//   amount->signalChanged.add(this, [this](int n) { showTotal(n); });
#pragma once
#include "core/ui/buttons/UIBitmapButton.h"
#include "tamlings/tamlings.h"

namespace tamlings {

class Stepper : public core::Panel {  // 60 x 150
public:
    Stepper(int least, int most);
    int value() const { return value_; }
    void set(int value);  // within the limits; emits no signal
    Signal<int> signalChanged;

private:
    void step(int by);
    const int least_, most_;
    int value_;
};

// Runs f on the press; if the button stays down, again after half a second, and then 25 times a second.
// `repeats` counts from 0.
void holdToRepeat(core::UIBitmapButton& button, Object* owner, Fn<void(int repeats)> run);

}  // namespace tamlings
