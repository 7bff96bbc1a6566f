#include "tamlings/ui/battlearena/MatchWindow.h"

namespace tamlings {

static Ref<core::Panel> ground() {
    const auto all = make<core::Panel>();
    all->put(make<Box>(4000.f, 3000.f, Color(0xff0b2536)), -2000, -1500)->alpha = 0.5f;
    all->put(make<Shape>(), 0, 5)
        ->fill(Gradient::around({0, 0}, 330, {{0, 0x885cc3e6}, {1, 0x005cc3e6}}, 0.6f))
        .ellipse(-330, -198, 660, 396);
    all->alpha = 0;
    all->pointerChildren = false;
    return all;
}

MatchWindow::MatchWindow(std::string words, float speed)
    : ground_(add(ground())),
      title(text(std::move(words), 0, -124, 40, White)),
      signs(put(make<ElementsCarousel>(180.f, 50.f, speed), 0, -2)),
      button(put(make<UILabelButtonNew>(UILabelButtonNew::LIGHT_GREEN, 140, 40, "Cancel", 20.f), -70, 112)) {
    title->maxWidth = 560;
}
void MatchWindow::onEnter() {
    PopupWindow::onEnter();
    tween(ground_, 0.3, {.alpha = 1});
}
void MatchWindow::close() {
    ground_->removeFromParent();
    PopupWindow::close();
}

}  // namespace tamlings
