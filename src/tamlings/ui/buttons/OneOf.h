// Lets the player choose one of several buttons of any kind: tabs, filters, categories.
//   auto kinds = make<OneOf>(std::vector{outfits, hair, skin});   // the first is chosen
//   kinds->signalChosen.add(this, [this](int which) { show(which); });
// The chosen button takes no clicks, and is silent. It shows its `chosenPicture`, or reads `chosen` in its own
// look(). The OneOf lives as long as its buttons, so there is no need to keep a reference.
#pragma once
#include "core/ui/buttons/UIBitmapButton.h"
#include "tamlings/tamlings.h"

namespace tamlings {

class OneOf : public Object {
public:
    template <class Button>
    explicit OneOf(const std::vector<Ref<Button>>& buttons) {
        for (const Ref<Button>& b : buttons) add(*b);
        choose(0);
    }
    void choose(int which);  // emits no signal; -1: none
    int chosen() const { return chosen_; }
    Signal<int> signalChosen;  // by the player

private:
    void add(core::UIBitmapButton& button);
    std::vector<Weak<core::UIBitmapButton>> buttons_;
    int chosen_ = -1;
};

}  // namespace tamlings
