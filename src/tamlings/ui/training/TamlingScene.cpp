/*
 * Stacks a coloured box, the ground picture, the panel for rays and the creature, in that order,
 * and clips them to one window. stand() makes the sprite, so it has to come before an init() that
 * should show a creature; without it init() sets the ground alone.
 */
#include "tamlings/ui/training/TamlingScene.h"

namespace tamlings {

constexpr Color shadow = 0x4d1c4440;

static Ref<ContentPicture> groundOf(core::Panel& scene, float width, float height, Point hidden) {
    scene.add(make<Box>(width, height, TamlingScene::noGround));
    return scene.put(make<ContentPicture>(core::RemotePicture::Fit{.at = core::Corner}), -hidden.x,
                     -hidden.y);
}

TamlingScene::TamlingScene(float width, float height, Point hidden)
    : behind(make<core::Panel>()), ground_(groundOf(*this, width, height, hidden)) {
    add(behind);
    clipped = true;
    scroll = {0, 0, width, height};
}
void TamlingScene::stand(float x, float y, float tall) {
    // The shadow is measured for a height of 260: at 130 it shrinks to 93 x 33.
    const float k = tall / 260;
    const auto feet = put(make<core::Panel>(), x, y);
    feet->add(make<Shape>())->fill(shadow).ellipse(-93 * k, -33 * k, 186 * k, 66 * k);
    sprite_ = feet->add(make<AnimatedTamlingSprite>(0.f, tall));
}
void TamlingScene::init(const Ref<Tamling>& creature, bool glowIn) {
    ground_->path =
        "/game/assets/ui/training/backgrounds/" + std::to_string(creature->element.elementID) + ".jpg";
    if (!sprite_) return;
    sprite_->glowIn = glowIn;
    sprite_->init(creature);
}
// The sprite moves within its own panel, so the shadow stays on the ground.
void TamlingScene::jump() { tween(sprite_, 0.2, {.y = -30}, {.repeat = 1, .back = true, .alongside = true}); }

}  // namespace tamlings
