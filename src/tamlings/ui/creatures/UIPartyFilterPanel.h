// The element filters of a list of creatures: all, the six elements, pairs of elements.
//   filters->signalFilter.add(this, [this](int type) { list->show(...passesFilter(type, element)...); });
#pragma once
#include "core/ui/buttons/UIBitmapButton.h"
#include "tamlings/tamlings.h"

namespace tamlings {

class UIPartyFilterButton : public core::UIBitmapButton {
public:
    explicit UIPartyFilterButton(int type);
    const int type;  // as passesFilter() takes it

protected:
    void look(State state) override;
};

class UIPartyFilterPanel : public core::Panel {
public:
    UIPartyFilterPanel();
    int selected() const { return selected_; }  // 0 at first: all
    Signal<int> signalFilter;

private:
    int selected_ = 0;
};

}  // namespace tamlings
