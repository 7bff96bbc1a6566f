/*
 * Builds a column of relic slots once and refills it for each creature given to init().
 */
#include "tamlings/battle/hud/UIFightRelicSlots.h"
#include <algorithm>
#include "tamlings/data/GameConfig.h"
#include "tamlings/data/TamlingsGlobals.h"

namespace tamlings::battle {

UIFightRelicSlots::UIFightRelicSlots() {
    // Also bounded by the relics a default Tamling holds, so a larger configured maximum adds no
    // slots beyond them.
    const int most = std::min(TamlingsGlobals::config->tamlingMaxRelics, int32_t(Tamling().relics.size()));
    for (int i = 0; i < most; ++i)
        slots_.push_back(put(make<UITrainingRelicSlot>(i, true), 0, 72 * float(i)));
    visible = false;
}
void UIFightRelicSlots::init(const Ref<Tamling>& creature) {
    visible = creature->relicSlots > 0;
    for (auto& slot : slots_) {
        // With relicSlots at 2, slot 2 is locked and gets null.
        slot->locked = slot->slot >= creature->relicSlots;
        slot->init(slot->locked ? nullptr : creature->relics[size_t(slot->slot)]);
    }
}

}  // namespace tamlings::battle
