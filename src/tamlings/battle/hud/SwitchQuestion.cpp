#include "tamlings/battle/hud/SwitchQuestion.h"
#include "tamlings/ui/creatures/AvatarTile.h"

namespace tamlings::battle {

SwitchQuestion::SwitchQuestion(const Ref<Tamling>& leaves, const Ref<Tamling>& comes) {
    constexpr float body = 128;
    corner(-166, -104);
    const auto button = [&](const char* label, float x, Fn<void()> f) {
        hang(make<UILabelButtonNew>(UILabelButtonNew::DARK_LIGHT_BLUE, 120, 46, label, 18), x, body + 45)
            ->on(Click, this, [f] { f(); });
    };
    button("Yes", 39, [this] {
        if (closed()) return;
        confirmed.emit();
        close();
    });
    button("No", 173, [this] { close(); });
    tab("ButtonBGDarkGreen", 4, 170, "Switch?", 18);
    face->frame("ButtonBGDarkLightBlue3Corner", 0, 36, 332, body + 16);
    face->frame("ContentBGDark3Corner", 7, 44, 318, body);
    face->put(make<TamlingAvatar>(), 60, 56)->init(leaves);
    face->icon("TutorialArrowSmall", 166, 88, core::Middle, 0.62f);
    face->put(make<TamlingAvatar>(), 214, 56)->init(comes);
    face->text("Are you sure you want to switch Tamlings?", 166, 146, 15, core::White)->maxWidth = 296;
    cross(318, 42);
}

}  // namespace tamlings::battle
