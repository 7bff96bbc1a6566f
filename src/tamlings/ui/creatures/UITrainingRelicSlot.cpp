/*
 * Draws a relic slot and words its tooltip from two things, the lock and the relic, which may
 * change at any time. In both, the lock goes before the relic.
 */
#include "tamlings/ui/creatures/UITrainingRelicSlot.h"
#include "tamlings/ui/tooltip/TooltipManager.h"

namespace tamlings {

UITrainingRelicSlot::UITrainingRelicSlot(int slot, bool forFight)
    : slot(slot),
      forFight_(forFight),
      icon_(face->put(make<ContentPicture>(core::RemotePicture::Fit{.at = core::Corner}), 8, 8)) {
    hand = !forFight;
    pressIn = false;
    // Given as a function, so that the text follows the relic and the lock as they are when it is
    // asked for.
    TooltipManager::addTooltip(this, [this] { return tooltip(); });
}
std::string UITrainingRelicSlot::tooltip() const {
    if (locked) return "Locked";
    if (!relic_) return forFight_ ? "Empty Slot" : "Click to Equip a Relic";
    std::string text = relic_->name + "\n";
    for (auto& effect : relic_->effects) text += "\n" + effect;
    return text;
}
void UITrainingRelicSlot::look(State state) {
    // A locked slot hides the picture of its relic, too.
    icon_->path = relic_ && !locked ? relic_->sprite : "";
    const char* const slot = relic_ ? "RelicSlotEquipped" : "RelicSlotEmpty";
    setPicture(picture(locked ? "RelicSlotLocked" : slot));
    UIBitmapButton::look(state);
    icon_->color = state == State::Over || state == State::Down ? bright : ColorTransform{};
}

}  // namespace tamlings
