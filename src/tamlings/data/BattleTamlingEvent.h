// What becomes of a creature in battle. Its record tells it by signalBattle, when the effect has ended.
#pragma once

namespace tamlings {

enum class BattleTamlingEvent { TAMLING_EXIT, TAMLING_FLEE, TAMLING_DIED, TAMLING_CAPTURED };

}  // namespace tamlings
