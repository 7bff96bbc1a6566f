/*
 * Stacks the sheet between things behind it and the cross, and passes a click on the cross to the
 * owner, which decides whether to close.
 */
#include "tamlings/ui/player/UIPlayerPage.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"

namespace tamlings {

UIPlayerPage::UIPlayerPage(float width, float height)
    : SlidingPane(width + 60, 520, true),
      behind(put(make<core::Panel>(), 0, above)),
      sheet(put(make<core::Panel>(), 0, above)),
      cross(put(make<UICloseButton>(), width - 2, above + 6)) {
    sheet->frame("ButtonBGLightBlue", 0, 0, width, height);
    cross->on(Click, this, [this] { signalClose.emit(); });
    // Waiting for the signal also lets the derived class's load() run, which a call from this
    // constructor could not reach.
    signalOpened.once(this, [this] { load(); });
}
void UIPlayerPage::addBadge(float x) {
    sheet->icon("RankBGLarge", x, -2);
    const auto rank =
        sheet->text([] { return std::to_string(TamlingsGlobals::player->level); }, x, 4, 36, White);
    rank->style.outlineColor = badgeOutline;
    rank->maxWidth = 50;  // inside the ring
}

}  // namespace tamlings
