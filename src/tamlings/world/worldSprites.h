// The game's own sprites for the world engine: embedded pictures, and breathing Tamlings.
#pragma once
#include "core/engine/WorldSprite.h"
#include "tamlings/tamlings.h"

namespace tamlings {

void registerWorldSprites();

namespace world {
// A Tamling that stands in the world and breathes.
class TamlingSprite : public core::engine::WorldSprite {
public:
    explicit TamlingSprite(const Value& record, int highest = 1000);  // pixels; larger ones are scaled down

protected:
    void arrived(const Ref<const Bitmap>& picture) override;

private:
    static constexpr float tallest = 1.08f;  // times its height at rest
    const int highest_;
};
}  // namespace world

}  // namespace tamlings
