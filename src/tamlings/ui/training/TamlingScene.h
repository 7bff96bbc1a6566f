// A creature on the ground of its element, seen through a window:
//   auto scene = put(make<TamlingScene>(495.f, 514.f, Point{0, 48}), 8, 45);
//   scene->stand(247, 291, 255);  // where its feet are; how tall it may be
//   scene->init(tamling);
#pragma once
#include "core/display/Panel.h"
#include "tamlings/display/AnimatedTamlingSprite.h"
#include "tamlings/display/ContentPicture.h"

namespace tamlings {

class TamlingScene : public core::Panel {
public:
    static constexpr Color noGround = 0xff42556a;  // until the ground has come
    // hidden: how much of the ground lies outside at its left and its top.
    TamlingScene(float width, float height, Point hidden);
    void stand(float x, float y, float tall);
    void init(const Ref<Tamling>& creature, bool glowIn = false);
    void jump();                    // for joy
    const Ref<core::Panel> behind;  // between the ground and the creature, for rays

private:
    const Ref<ContentPicture> ground_;
    Ref<AnimatedTamlingSprite> sprite_;
};

}  // namespace tamlings
