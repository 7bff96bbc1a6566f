/*
 * Provides the tiles of the team row and the dark overlays that show where a drag may end. init()
 * switches a tile between a creature and the text for a free slot. An overlay starts hidden;
 * appear() fades it in, and vanish() takes it away along with its highlight, so callers must read
 * that before.
 */
#include "tamlings/ui/party/parts.h"
#include "core/ui/interfaceSound.h"

namespace tamlings {

constexpr int grownUp = 20;  // from this level on, the house shows creatures at full size

UIPartyActiveTamling::UIPartyActiveTamling()
    : figure_(put(make<TamlingSprite>(139.f, 108.f), -2, 19)),
      empty_(text("Add Tamling", -2, 24, 16, White)),
      card_(put(make<TamlingCard>(), -82, 17)) {
    hand = true;
    card_->sounds = false;  // figure and card act as one button
    card_->pressIn = false;
    card_->bright = {};
    on(Over, this, [this] {
        color = {1.2f, 1.1f, 1};
        core::playInterfaceSound("button_roll");
    });
    on(Out, this, [this] { color = {}; });
    on(Press, this, [] { core::playInterfaceSound("button_click"); });
}
void UIPartyActiveTamling::init(const Ref<Tamling>& creature) {
    figure_->visible = card_->visible = bool(creature);
    empty_->visible = !creature;
    if (creature)
        figure_->init(creature, false, creature->level >= grownUp);
    else
        color = {};
    // Called without a creature too, so that the card does not keep the former one.
    card_->init(creature);
    // A tile without a creature takes no pointer, so it cannot be dragged. UIParty relies on this
    // when it uses the slot of a dragged tile as an index into team_.
    pointer = pointerChildren = bool(creature);
}

static Ref<Shape> shade(Rect area, const Corners& corners, int darkness) {
    const auto shape = make<Shape>();
    // The darkness becomes the alpha of black: 166 gives 0xa6000000, about 65 percent.
    shape->fill(Color(uint32_t(darkness) << 24)).roundRect(0, 0, area.w, area.h, corners);
    return shape;
}
UIPartyOverlay::UIPartyOverlay(Rect area, const Corners& corners, Shade dark, Letters letters)
    : area_(area),
      normal_(add(shade(area, corners, dark.normal))),
      lit_(add(shade(area, corners, dark.highlighted))),
      message_(paragraph("", area.w / 2, letters.below, std::min(area.w - 44, 300.f), letters.size, White)) {
    x = area.x;
    y = area.y;
    visible = pointer = pointerChildren = false;
    highlight(false);
}
void UIPartyOverlay::highlight(bool yes) {
    highlighted_ = yes;
    normal_->visible = !yes;
    lit_->visible = yes;
}
void UIPartyOverlay::appear() {
    // Adding it to its parent again brings it in front of its siblings.
    parent()->add(Ref<DisplayObject>(this));
    highlight(false);
    alpha = 0;
    tween(this, 0.2, {.fade = 1});
}
void UIPartyOverlay::vanish(bool slowly) {
    highlight(false);
    // A fade-in that is still running would otherwise work against the hiding.
    stopTweens(this);
    if (slowly)
        tween(this, 0.2, {.fade = 0});
    else
        visible = false;
}

}  // namespace tamlings
