/*
 * Turns the result of a training or an evolution into the list of popups that present it,
 * beginning with the level in either case.
 */
#include "tamlings/ui/training/results.h"
#include "tamlings/ui/training/Evolved.h"
#include "tamlings/ui/training/LevelUp.h"
#include "tamlings/ui/training/NewAbilityAuto.h"

namespace tamlings {

std::vector<Ref<core::PopupWindow>> trainingResults(const Ref<Tamling>& creature,
                                                    const TrainingResultsNew& results, Growth kind) {
    const bool evolving = kind == Growth::Evolve;
    std::vector<Ref<core::PopupWindow>> popups{make<LevelUp>(creature, results)};
    // The two kinds report moves in different fields: an evolution as a list, a training as one
    // object.
    if (evolving ? !results.abilities.empty() : results.ability.isObject())
        popups.push_back(make<NewAbilityAuto>(creature, results));
    if (evolving || results.evolved) popups.push_back(make<Evolved>(creature, results));
    return popups;
}

}  // namespace tamlings
