/*
 * Places the title above the centre, the signs in the middle and the button below, for derived
 * windows to rearrange.
 */
#include "tamlings/ui/battlearena/MatchWindow.h"

namespace tamlings {

MatchWindow::MatchWindow(std::string words, float speed)
    : title(text(std::move(words), 0, -124, 40, White)),
      signs(put(make<ElementsCarousel>(180.f, 50.f, speed), 0, -2)),
      button(put(make<UILabelButtonNew>(UILabelButtonNew::LIGHT_GREEN, 140, 40, "Cancel", 20.f), -70, 112)) {
    title->maxWidth = 550;
}

}  // namespace tamlings
