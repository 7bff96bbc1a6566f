/*
 * Places a panel relative to a point of the screen and slides it between an open and a closed
 * position. open_ selects the offset in place(), so it has to change before place() is asked for
 * the target of a slide. Resizing and toggling both depend on this.
 */
#include "tamlings/ui/world/WorldUI.h"
#include <cmath>
#include "core/display/StageProxy.h"
#include "core/ui/buttons/UIBitmapButton.h"
#include "tamlings/events/AppEvents.h"
#include "tamlings/ui/tooltip/TooltipManager.h"

namespace tamlings {
using core::StageProxy;

WorldUI::WorldUI(Point anchor, Point open, Point closed, bool startsOpen)
    : openOffset(open), closedOffset(closed), anchor_(anchor), open_(startsOpen) {
    visible = startsOpen;
    const auto settle = [this] {
        const Point p = place();
        // A running slide gets a new target, since the tween would overwrite a position set
        // directly.
        if (slide_ && slide_->running()) return slide_->retarget({.x = p.x, .y = p.y});
        x = p.x;
        y = p.y;
    };
    StageProxy::resized.add(this, settle);
    on(AddedToStage, this, [this, settle] {
        // Being added again must not leave two handlers, which would toggle twice and so change
        // nothing.
        stage()->off(TamlingsUIEvent::TOGGLE_WORLD_UI, this);
        stage()->on(TamlingsUIEvent::TOGGLE_WORLD_UI, this, [this] { toggle(); });
        settle();
    });
}
Point WorldUI::place() const {
    // The result is rounded to whole units: 801 * 0.5 + 69 = 469.5 becomes 470.
    const Point& offset = open_ ? openOffset : closedOffset;
    return {std::floor(StageProxy::width() * anchor_.x + offset.x + 0.5f),
            std::floor(StageProxy::height() * anchor_.y + offset.y + 0.5f)};
}
void WorldUI::toggle() {
    if (!canToggle) return;
    open_ = !open_;
    if (open_) visible = true;
    const Point p = place();
    slide_ = tween(this, 0.4, {.x = p.x, .y = p.y},
                   {.ease = open_ ? Ease::StrongOut : Ease::StrongIn, .whole = true});
    if (!open_) slide_->then(this, [this] { visible = false; });
}
void WorldUI::slideIn() {
    // toggle() refuses a panel that cannot toggle, which would then be stuck at its closed place.
    if (!open_ || !canToggle) return;
    // Jumps to the closed place first; toggle() then turns open_ back and slides from there.
    open_ = false;
    const Point p = place();
    x = p.x;
    y = p.y;
    toggle();
}

namespace {

class UIWorldTamlipediaButton : public core::UIBitmapButton {  // gives way a little when it is pressed
public:
    UIWorldTamlipediaButton() : UIBitmapButton(picture("WorldTamlipediaBook")) {}

private:
    void look(State state) override {
        UIBitmapButton::look(state);
        const bool down = state == State::Down;
        // A picture of 77 by 84 shrinks to 75 by 82, and the shift by 1 keeps it centred.
        body->x = body->y = down ? 1 : 0;
        body->scaleX = down ? 75 / 77.f : 1;
        body->scaleY = down ? 82 / 84.f : 1;
    }
};

}  // namespace

UIWorldTamlipedia::UIWorldTamlipedia(float x, bool startsOpen)
    : WorldUI({0.5f, 0}, {x, 2}, {x, -80}, startsOpen) {
    auto book = add(make<UIWorldTamlipediaButton>());
    book->on(Click, this, [this] { emit(TamlingsUIEvent::LOAD_LORE_BOOK_UI, {}); });
    TooltipManager::addTooltip(book.get(), "Open your Tamlipedia", TooltipManager::Below);
}

}  // namespace tamlings
