// What the team screen is made of.
#pragma once
#include "tamlings/display/TamlingSprite.h"
#include "tamlings/ui/creatures/TamlingCard.h"

namespace tamlings {

// A member of the team on its slot: the creature stands behind its card. Its origin is its middle.
class UIPartyActiveTamling : public core::Panel {
public:
    UIPartyActiveTamling();
    void init(const Ref<Tamling>& creature);  // null: the slot invites somebody, and nothing can be taken
    int slot = 0;

private:
    const Ref<TamlingSprite> figure_;
    const Ref<core::Panel> empty_;
    const Ref<TamlingCard> card_;
};

// Where something can be dropped. It is seen while something is dragged, and lights up under it.
class UIPartyOverlay : public core::Panel {
public:
    // The darkness of its two looks, from 0 to 255.
    struct Shade {
        int normal, highlighted;
    };
    UIPartyOverlay(Rect area, const Corners& corners, Shade shade);
    void setMessage(std::string message) { message_->text = std::move(message); }
    bool highlighted() const { return highlighted_; }
    bool highlight(Point at);  // whether this place, in its parent, is on it
    void appear();             // above all that lies beside it
    void vanish(bool slowly);

private:
    void highlight(bool yes);
    const Rect area_;
    const Ref<Shape> normal_, lit_;
    const Ref<core::Text> message_;
    bool highlighted_ = false;
};

}  // namespace tamlings
