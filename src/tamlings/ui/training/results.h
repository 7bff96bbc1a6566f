// The results of a training or an evolution, with a popup for each.
//   PopupWindowManager::addPopups(trainingResults(tamling, TrainingResultsNew(answer), Growth::Train), ...);
#pragma once
#include "core/ui/popups/PopupWindow.h"
#include "tamlings/data/Tamling.h"
#include "tamlings/data/TrainingResultsNew.h"
#include "tamlings/ui/training/UITrainingTrainButtonNew.h"

namespace tamlings {

// In order: the new level, new moves, the evolution. The creature's record has the new level at once, and the
// evolution when its popup opens.
std::vector<Ref<core::PopupWindow>> trainingResults(const Ref<Tamling>& creature,
                                                    const TrainingResultsNew& results, Growth kind);

}  // namespace tamlings
