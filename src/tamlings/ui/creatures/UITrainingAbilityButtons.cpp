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
        prev = put(make<UINavigationButton>(UINavigationButton::PREV_ITEM), 282, -49);
        next = put(make<UINavigationButton>(UINavigationButton::NEXT_ITEM), 309, -49);
    }
    buttons_->addArrows(prev, next);
}
void UITrainingAbilityButtons::init(const Ref<Tamling>& creature) {
    if (creature != tamling_) buttons_->goTo(0);
    tamling_ = creature;
}

void UITrainingAbilityButtons::paint(Recorder& r) {
    static const std::vector<Ref<TamlingAbility>> none;
    const auto& moves = tamling_ ? tamling_->abilitiesCollection.sorted() : none;
    if (moves != moves_) buttons_->show(moves_ = moves);
    const int last = buttons_->length() - buttons_->top() - 1;
    for (int i = 0; i < 4; ++i) {
        Button& b = *buttons_->cells[size_t(i)];
        b.end = singleRow_ ? i == 3 || i == last : i % 2;
        if (!b.ability()) continue;
        b.init(b.ability(), tamling_);
        const TamlingAbility& a = *b.ability();
        const bool spent = b.type == Button::TYPE_FIGHT && a.maxCharges > 0 && a.charges <= 0;
        b.setDisabled(spent || (allowed_ != All && allowed_ != a.slot), allowed_ == All);
    }
    Panel::paint(r);
}

}  // namespace tamlings
