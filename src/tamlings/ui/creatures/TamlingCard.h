// A creature in a list: portrait, level, name, element and health on a button of 161 x 74.
#pragma once
#include "tamlings/data/Tamling.h"
#include "tamlings/ui/creatures/AvatarTile.h"
#include "tamlings/ui/creatures/UIFightResultsTamlingHealthBar.h"

namespace tamlings {

class TamlingCard : public core::UIBitmapButton {
public:
    TamlingCard();
    void init(const Ref<Tamling>& creature);  // null: an empty place, which takes no clicks
    const Ref<Tamling>& tamling() const { return tamling_; }
    bool golden = false;  // highlighted among the others

protected:
    void look(State state) override;

private:
    const Ref<const Bitmap> blue_, gold_;
    Ref<core::Panel> all_, empty_;
    Ref<ContentPicture> portrait_, element_;
    Ref<LevelBadge> level_;
    Ref<core::Text> name_;
    Ref<UIFightResultsTamlingHealthBar> health_;
    Ref<Tamling> tamling_;
};

}  // namespace tamlings
