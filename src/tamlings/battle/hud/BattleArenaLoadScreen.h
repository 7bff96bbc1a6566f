// Shows both sides of an arena fight while they load: the player comes in from the right, the opponent from
// the left. The opponent stays hidden until the fight begins, unless it is a duel between friends. The origin
// is the middle.
#pragma once
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/ui/buttons/UILabelButtonNew.h"

namespace tamlings::battle {

class BattleArenaPanel;

class BattleArenaLoadScreen : public core::Panel {  // emits BATTLE_ARENA_MATCH_CANCELED
public:
    BattleArenaLoadScreen(const TamlingsPlayer& player, const TamlingsPlayer& enemy, bool duel);
    void update(float progress, bool isPlayer = true);  // 1: that side is ready
    void remove();                                      // slides out, and removes itself

private:
    Script leave();
    const Ref<Box> dark_;
    Ref<BattleArenaPanel> player_, enemy_;
    Ref<core::Panel> versus_;
    Ref<UILabelButtonNew> cancel_;
    bool leaving_ = false;
};

}  // namespace tamlings::battle
