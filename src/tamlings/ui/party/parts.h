// Parts of the team screen.
#pragma once
#include "tamlings/display/TamlingSprite.h"
#include "tamlings/ui/creatures/TamlingCard.h"

namespace tamlings {

// A slot of the team with its member, which stands behind its card. The origin is the middle.
class UIPartyActiveTamling : public core::Panel {
public:
    UIPartyActiveTamling();
    void init(const Ref<Tamling>& creature);  // null: an empty slot, which cannot be dragged
    int slot = 0;

private:
    const Ref<TamlingSprite> figure_;
    const Ref<core::Text> empty_;
    const Ref<TamlingCard> card_;
};

// An area to drop creatures on. It appears during a drag, and lights up under the dragged creature.
class UIPartyOverlay : public core::Panel {
public:
    // How dark it is, from 0 to 255.
    struct Shade {
        int normal, highlighted;
    };
    // Its message: the size of the letters, and how far their middle lies below the upper edge.
    struct Letters {
        float size, below;
    };
    UIPartyOverlay(Rect area, const Corners& corners, Shade shade, Letters letters);
    void setMessage(std::string message) { message_->text = std::move(message); }
    bool highlighted() const { return highlighted_; }
    void highlight(Point at) { highlight(area_.has(at)); }  // lit if the point, in its parent, is on it
    void appear();                                          // above its neighbours
    void vanish(bool slowly);

private:
    void highlight(bool yes);
    const Rect area_;
    const Ref<Shape> normal_, lit_;
    const Ref<core::Text> message_;
    bool highlighted_ = false;
};

}  // namespace tamlings
