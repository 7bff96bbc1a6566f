// A creature in battle. What effects put into maskedLayer is seen only where the creature has pixels now.
#pragma once
#include "tamlings/display/AnimatedTamlingSprite.h"

namespace tamlings {

class BattleTamlingSprite : public AnimatedTamlingSprite {
public:
    BattleTamlingSprite() = default;
    const Ref<Container> maskedLayer = add(make<Container>());  // its origin is between the creature's feet
    void dispose() override;

protected:
    void change(const Ref<const Bitmap>& to) override;
};

}  // namespace tamlings
