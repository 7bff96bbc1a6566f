/*
 * Builds the strip shown during a visit, with the owner's name, a counter and a button that emits
 * LEAVE_NEIGHBOR. The texts are functions that read host_, so init() only has to store the host
 * and fade the strip.
 */
#include "tamlings/ui/world/UIWorldVisiting.h"
#include "core/ui/buttons/UIBitmapButton.h"
#include "core/ui/buttons/UITextButton.h"
#include "tamlings/events/AppEvents.h"
#include "tamlings/ui/tooltip/TooltipManager.h"
#include "tamlings/ui/world/possessive.h"

namespace tamlings {
using core::Corner;

UIWorldVisiting::UIWorldVisiting()
    : WorldUI({0.5f, 1}, {-117, -195}, {-117, 20}), strip_(add(make<core::Panel>())) {
    name = "visiting";
    canToggle = false;
    strip_->visible = false;
    strip_->alpha = 0;

    strip_->icon("VisitingActionsBG", 180, 0, Corner);
    strip_->icon("VisitingHealIconTiny", 183, 4, Corner);
    strip_->text([this] { return std::string(host_ && host_->canVisit ? "1/1" : "0/1"); }, 211, 12, 11,
                 White);
    // An area without a picture over the icon and the counter, there to carry the tooltip.
    const auto remaining = strip_->put(make<core::UIInvisibleButton>(47, 24), 180, 0);
    TooltipManager::addTooltip(remaining.get(), "Actions Remaining");

    strip_->icon("VisitingNameBG", 60, 22, Corner);
    strip_
        ->text([this] { return host_ ? possessive(host_->firstName) + " House" : "A House"; }, 146, 44, 16,
               White)
        ->maxWidth = 164;

    const auto back = strip_->put(make<core::UIBitmapButton>("VisitingGoBackBG", 58, 46), 0, 22);
    back->face->icon("VisitingGoBackArrow", 29, 16);
    back->face->text("Go Back", 29, 35, 11, White);
    back->on(Click, this, [this] { emit(TamlingsWorldEvent::LEAVE_NEIGHBOR, {}); });
}
void UIWorldVisiting::init(const Ref<TamlingsFriend>& host) {
    // A null host fades the strip out but leaves host_ alone, or the title would change to "A
    // House" during the fade.
    if (host) host_ = host;
    tween(strip_, 0.4, {.fade = host ? 1.f : 0.f}, {.ease = Ease::Linear});
}

}  // namespace tamlings
