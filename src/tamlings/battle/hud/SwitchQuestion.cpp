/*
 * Builds a window with the leaving creature, an arrow and the coming one above the question. "Yes"
 * emits confirmed and then closes; "No" only closes, so a listener hears nothing of a refusal.
 */
#include "tamlings/battle/hud/SwitchQuestion.h"
#include "tamlings/ui/creatures/AvatarTile.h"

namespace tamlings::battle {

constexpr float questionWide = 332, questionHigh = 184;

SwitchQuestion::SwitchQuestion(const Ref<Tamling>& leaves, const Ref<Tamling>& comes)
    : ScreenWindow("Switch?", questionWide, questionHigh) {
    home.y -= 16;  // room for the buttons at its lower edge
    const auto button = [&](const char* label, float x, Fn<void()> f) {
        // f is copied into the handler, which outlives this constructor.
        hang(make<UILabelButtonNew>(UILabelButtonNew::DARK_LIGHT_BLUE, 120, 46, label, 18), x,
             questionHigh - 7)
            ->on(Click, this, [f] { f(); });
    };
    button("Yes", 39, [this] {
        // A press that arrives after closing must not confirm the switch again.
        if (closed()) return;
        confirmed.emit();
        close();
    });
    button("No", 173, [this] { close(); });
    frame("ContentBGDark3Corner", 7, 48, questionWide - 14, questionHigh - 56);
    put(make<TamlingAvatar>(), 60, 60)->init(leaves);
    icon("TutorialArrowSmall", questionWide / 2, 92, core::Middle, 0.62f);
    put(make<TamlingAvatar>(), 214, 60)->init(comes);
    text("Are you sure you want to switch Tamlings?", questionWide / 2, 150, 15, White)->maxWidth = 296;
}

}  // namespace tamlings::battle
