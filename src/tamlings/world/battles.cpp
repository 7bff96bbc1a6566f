/*
 * Fills the stage with a panel on which the player chooses how the fight ends. Both buttons emit
 * the same event and differ only in its victory flag, and the fight's data has no influence on the
 * panel.
 */
#include "tamlings/world/battles.h"
#include <cmath>
#include "core/display/Panel.h"
#include "core/display/StageProxy.h"
#include "tamlings/events/AppEvents.h"
#include "tamlings/ui/buttons/UILabelButtonNew.h"

namespace tamlings {

// Stands for the fight until its screen is there.
class UnfoughtBattle : public core::Panel {
public:
    UnfoughtBattle() {
        name = "battle";
        add(make<Box>(core::StageProxy::width(), core::StageProxy::height(), Color(0xff12263a)));
        const float middle = std::floor(core::StageProxy::width() / 2);
        text("A wild Tamling!", middle, 200, 30);
        const auto end = [&](const char* label, float x, bool victory) {
            put(make<UILabelButtonNew>(UILabelButtonNew::DARK_LIGHT_BLUE, 130, 46, label), x, 300)
                ->on(Click, this, [this, victory] {
                    FightEndEvent e;
                    e.victory = victory;
                    emit(FightEndEvent::FIGHT_COMPLETE, e);
                });
        };
        // With the middle at 380 the buttons span 240 to 370 and 390 to 520, which leaves 10 on
        // either side.
        end("Win", middle - 140, true);
        end("Lose", middle + 10, false);
    }
};
Ref<DisplayObject> makeBattle(const FightData&, bool) { return make<UnfoughtBattle>(); }

}  // namespace tamlings
