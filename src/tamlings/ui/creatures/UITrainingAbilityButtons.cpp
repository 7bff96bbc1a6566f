/*
 * Shows a creature's sorted moves on pages of four buttons and keeps them up to date. init() just
 * notes the creature; paint() compares its moves with those shown last, fills the pages anew if
 * they differ, and then sets the end art and the disabled state of each cell. So a changed charge
 * or permission shows at the next paint.
 */
#include "tamlings/ui/creatures/UITrainingAbilityButtons.h"

namespace tamlings {

UITrainingAbilityButtons::UITrainingAbilityButtons(Button::Type type, bool singleRow)
    : singleRow_(singleRow),
      buttons_(add(make<PagedView<Button>>(singleRow ? 4 : 2, singleRow ? 1 : 2, 160, 64,
                                           [type] { return make<Button>(false, type); }))) {
    if (singleRow) {
        prev = put(make<UINavigationButtonLarge>(UINavigationButton::PREV_ITEM), -62, -17);
        next = put(make<UINavigationButtonLarge>(UINavigationButton::NEXT_ITEM), 676, -17);
    } else {
        prev = put(make<UINavigationButtonLarge>(UINavigationButton::PREV_ITEM), 465, 52);
        next = put(make<UINavigationButtonLarge>(UINavigationButton::NEXT_ITEM), 467, -33);
    }
    buttons_->addArrows(prev, next);
}
void UITrainingAbilityButtons::init(const Ref<Tamling>& creature) {
    // The same creature again keeps the page the player has turned to.
    if (creature != tamling_) buttons_->goTo(0);
    tamling_ = creature;
}

void UITrainingAbilityButtons::paint(Recorder& recorder) {
    static const std::vector<Ref<TamlingAbility>> none;
    const auto& moves = tamling_ ? tamling_->abilitiesCollection.sorted() : none;
    if (moves != moves_) {
        moves_ = moves;
        buttons_->show(moves);
    }
    // The cell of the last move on this page: 6 moves with the page starting at 4 give 1, so cell
    // 1 closes the single row. In two rows the odd cells are the right ends.
    const int last = buttons_->length() - buttons_->top() - 1;
    for (int i = 0; i < 4; ++i) {
        Button& button = *buttons_->cells[size_t(i)];
        button.end = singleRow_ ? i == 3 || i == last : i % 2;
        if (!button.ability()) continue;
        // Hands the cell its creature, which the EnchantEvent needs.
        button.init(button.ability(), tamling_);
        const TamlingAbility& ability = *button.ability();
        // A maxCharges of 0 means that the move does not run out.
        const bool spent =
            button.type == Button::TYPE_FIGHT && ability.maxCharges > 0 && ability.charges <= 0;
        button.setDisabled(spent || (allowed_ != All && allowed_ != ability.slot), allowed_ == All);
    }
    Panel::paint(recorder);
}

}  // namespace tamlings
