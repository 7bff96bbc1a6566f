// One of several buttons is chosen, whatever they look like: tabs, filters, categories.
//   auto kinds = make<OneOf>(std::vector{outfits, hair, skin});   // any buttons; the first is chosen
//   kinds->signalChosen.add(this, [this](int which) { show(which); });
// The chosen one takes no clicks. It shows its `chosenPicture`, or whatever its own look() makes of `chosen`.
// It lives as long as its buttons: nobody needs to keep it.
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
    void choose(int which);  // without a signal; -1: none
    int chosen() const { return chosen_; }
    Signal<int> signalChosen;  // by the player

private:
    void add(core::UIBitmapButton& button);
    std::vector<Weak<core::UIBitmapButton>> buttons_;
    int chosen_ = -1;
};

}  // namespace tamlings
