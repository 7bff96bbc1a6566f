// A move of a creature. The second click does what the button's type says; a card with details opens under
// the pointer.
#pragma once
#include "core/ui/buttons/UIBitmapButton.h"
#include "tamlings/data/Tamling.h"
#include "tamlings/display/ContentPicture.h"
#include "tamlings/events/AppEvents.h"

namespace tamlings {

// Screens that show enchantable moves open the popup:
//   on(EnchantEvent::ENCHANT, this, [this](EnchantEvent& e) { enchant(e.ability, e.tamling); });
struct EnchantEvent : Event {
    Ref<TamlingAbility> ability;
    Ref<Tamling> tamling;
    static constexpr EventType<EnchantEvent> ENCHANT{"enchant"};
};

class UITrainingAbilityButtonNew : public core::UIBitmapButton {
public:
    enum Type : uint8_t {
        TYPE_ENCHANTABLE,    // asks for its enchantment with an EnchantEvent
        TYPE_NEWLY_LEARNED,  // only shows
        TYPE_FORGETTABLE,    // its owner listens for clicks
        TYPE_FIGHT           // is chosen for this turn: AbilitySelectedEvent
    };
    explicit UITrainingAbilityButtonNew(bool end = false, Type type = TYPE_ENCHANTABLE);
    void init(const Ref<TamlingAbility>& ability, const Ref<Tamling>& creature = nullptr);
    const Ref<TamlingAbility>& ability() const { return ability_; }
    const Type type;
    bool end;              // last in its row: the others touch their neighbour
    void simulateClick();  // acts as if it had been clicked twice

protected:
    void look(State state) override;

private:
    bool actionable() const;
    void act();
    void showCard(), hideCard();
    Ref<Picture> background_, plate_;
    Ref<ContentPicture> element_;
    Ref<core::Text> name_, mark_, hint_;
    Ref<DisplayObject> card_;
    Ref<TamlingAbility> ability_;
    Ref<Tamling> tamling_;
};

}  // namespace tamlings
