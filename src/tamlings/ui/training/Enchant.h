// Enchants one move of a creature, for gold or for platinum.
#pragma once
#include "core/ui/popups/PopupWindow.h"
#include "tamlings/data/Currency.h"
#include "tamlings/ui/creatures/UITrainingAbilityButtonNew.h"

namespace tamlings {

class Enchant : public core::PopupWindow {
public:
    // For screens that show enchantable moves: call it on EnchantEvent::ENCHANT. done(true) means that the
    // player has bought it.
    static void open(const EnchantEvent& wish, Object* owner, Fn<void(bool enchanted)> done);
    Enchant(const Ref<TamlingAbility>& ability, const Ref<Tamling>& creature);
    bool enchantSuccessful = false;

private:
    void onEnter() override;
    void offer(Currency currency, int32_t price, float x);
    void buy(Currency currency, int32_t price);
    void teach(), letGo();
    const Ref<TamlingAbility> ability_;
    const Ref<Tamling> tamling_;
    Ref<Container> platinum_, cross_, becomes_;
    std::vector<core::Hold> lesson_;  // during the first lesson this is the only way on, until it has failed
};

}  // namespace tamlings
