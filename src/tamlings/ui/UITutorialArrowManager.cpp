/*
 * Shows one swinging arrow whose tip stays at a StagePlace while the stage changes size. init()
 * must have supplied a stage, or addArrow() does nothing. A new arrow replaces the present one.
 */
#include "tamlings/ui/UITutorialArrowManager.h"

namespace tamlings {
namespace {

class UITutorialArrow : public Container {  // the origin is its tip
public:
    UITutorialArrow(UITutorialArrowManager::Direction points, const StagePlace& tip) {
        name = "tutorial arrow";
        pointer = pointerChildren = false;
        const auto turned = add(make<Container>());
        if (points == UITutorialArrowManager::UP) turned->rotation = -90;
        if (points == UITutorialArrowManager::DOWN) turned->rotation = 90;
        // Mirrored rather than turned by 180 degrees, so the picture does not stand on its head.
        // RIGHT needs no change.
        if (points == UITutorialArrowManager::LEFT) turned->scaleX = -1;
        const auto arrow = turned->add(make<Picture>(picture("TutorialArrowSmall")));  // points to the right
        // Puts the tip at the origin, around which the container turns: a picture 40 wide and 30
        // high goes to -40, -15.
        arrow->x = -arrow->width();
        arrow->y = -std::floor(arrow->height() / 2);
        // Moves the inner picture, because follow() sets the position of the arrow itself.
        tween(arrow, 0.5, {.x = arrow->x - 12}, {.ease = Ease::SineInOut, .repeat = -1, .back = true});
        tweenFrom(this, 0.2, {.alpha = 0});
        const auto follow = [this, tip] {
            scaleX = scaleY = core::StageProxy::scale();
            tip.apply(*this);
        };
        core::StageProxy::resized.add(this, follow);
        follow();
    }
};
Weak<Stage> arrowStage;
Weak<UITutorialArrow> arrow;

}  // namespace

void UITutorialArrowManager::init(Stage& stage) {
    if (!arrowStage) arrowStage = &stage;
}
void UITutorialArrowManager::addArrow(Direction points, const StagePlace& tip) {
    if (!arrowStage) return;
    removeArrow();
    arrow = arrowStage.get()->add(make<UITutorialArrow>(points, tip));
}
void UITutorialArrowManager::removeArrow() {
    if (arrow) arrow.get()->removeFromParent();
}

}  // namespace tamlings
