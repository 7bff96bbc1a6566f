// The moves of a creature, four at a time, in one row or in two.
#pragma once
#include "tamlings/ui/buttons/UINavigationButton.h"
#include "tamlings/ui/creatures/UITrainingAbilityButtonNew.h"
#include "tamlings/ui/screens/PagedView.h"

namespace tamlings {

class UITrainingAbilityButtons : public core::Panel {
public:
    using Button = UITrainingAbilityButtonNew;
    explicit UITrainingAbilityButtons(Button::Type type = Button::TYPE_ENCHANTABLE, bool singleRow = false);
    void init(const Ref<Tamling>& creature);  // starts at the first page for another creature
    Ref<UINavigationButton> prev, next;       // at both ends of a single row; in the dojo beside its panel

    // For fights. A move without charges stays disabled.
    void enable() { allow(All); }
    void disable() { allow(None); }
    void enableOnlyOneButtonBySlot(int slot) { allow(slot); }  // until the next enable() or disable()

protected:
    void paint(Recorder& recorder) override;

private:
    enum : int { All = -1, None = -2 };
    void allow(int slot) { allowed_ = slot; }
    const bool singleRow_;
    const Ref<PagedView<Button>> buttons_;
    Ref<Tamling> tamling_;
    std::vector<Ref<TamlingAbility>> moves_;
    int allowed_ = All;
};

}  // namespace tamlings
