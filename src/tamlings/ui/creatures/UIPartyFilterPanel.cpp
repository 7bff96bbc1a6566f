/*
 * Offers a row of small buttons that choose which creatures a list shows, and tells its owner
 * about the choice. OneOf reports the place of the chosen button; the panel turns it into a type,
 * stores that and then sends signalFilter.
 */
#include "tamlings/ui/creatures/UIPartyFilterPanel.h"
#include "tamlings/data/Element.h"
#include "tamlings/display/ContentPicture.h"
#include "tamlings/ui/buttons/OneOf.h"
#include "tamlings/ui/tooltip/TooltipManager.h"

namespace tamlings {

constexpr int pairs = 9, side = 25;

// The empty picture takes the pointer, also before the sign has come.
UIPartyFilterButton::UIPartyFilterButton(int type) : UIBitmapButton(make<Bitmap>(side, side)), type(type) {
    pressIn = false;
    auto picture = face->add(
        make<ContentPicture>(core::RemotePicture::Fit{.at = core::Corner, .width = side, .height = side}));
    picture->path = elementSign(type);
    static constexpr const char* names[] = {"All", "Water", "Fire", "Nature", "Wind", "Earth", "Lightning"};
    // names ends at 6, so pairs, which is 9, must be caught before the table is read.
    TooltipManager::addTooltip(this, std::string(type == pairs ? "Dual" : names[type]) + " Tamlings",
                               TooltipManager::Above);
}
void UIPartyFilterButton::look(State state) {
    hand = !chosen;
    UIBitmapButton::look(state);
    const bool bright = chosen || state == State::Over || state == State::Down;
    face->color = bright ? ColorTransform{} : ColorTransform{0.8f, 0.8f, 0.8f};
    face->alpha = bright ? 1 : 0.4f;
}

UIPartyFilterPanel::UIPartyFilterPanel() {
    frame("ButtonBGDarkLightBlue", 0, 0, 312, 41);
    text("Filters:", 11, 21, 14, White, Align::Left);
    static constexpr int types[] = {0, 1, 2, 3, 4, 5, 6, pairs};
    std::vector<Ref<UIPartyFilterButton>> buttons;
    // The place follows from the number of buttons so far: the first stands at 67, the eighth at
    // 67 + 210 = 277.
    for (const int type : types)
        buttons.push_back(put(make<UIPartyFilterButton>(type), 67 + 30 * float(buttons.size()), 10));
    // types and buttons share one order, so place 7 gives 9. selected_ is set first, so that a
    // listener calling selected() gets the new type.
    make<OneOf>(buttons)->signalChosen.add(this, [this](int which) {
        selected_ = types[which];
        signalFilter.emit(selected_);
    });
}

}  // namespace tamlings
