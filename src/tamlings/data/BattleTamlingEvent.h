// How a creature leaves a battle: told by Tamling::signalBattle when the effect that shows it has ended.
#pragma once

namespace tamlings {

enum class BattleTamlingEvent { TAMLING_EXIT, TAMLING_FLEE, TAMLING_DIED, TAMLING_CAPTURED };

}  // namespace tamlings
