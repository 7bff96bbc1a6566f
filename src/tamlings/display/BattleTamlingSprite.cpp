#include "tamlings/display/BattleTamlingSprite.h"

namespace tamlings {

void BattleTamlingSprite::dispose() {
    AnimatedTamlingSprite::dispose();
    maskedLayer->mask = nullptr;
}
void BattleTamlingSprite::change(const Ref<const Bitmap>& to) {
    AnimatedTamlingSprite::change(to);
    // A picture of its own: effects may fade or blur the one that is seen.
    auto form = make<Picture>(frame_);
    form->snap = false;
    form->x = bitmap->x;
    form->y = bitmap->y;
    maskedLayer->mask = form;
}

}  // namespace tamlings
