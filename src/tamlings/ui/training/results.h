// What a training or an evolution has brought, a popup for each piece of news.
//   PopupWindowManager::addPopups(trainingResults(tamling, TrainingResultsNew(answer), Growth::Train), ...);
#pragma once
#include "core/ui/popups/PopupWindow.h"
#include "tamlings/data/Tamling.h"
#include "tamlings/data/TrainingResultsNew.h"
#include "tamlings/ui/training/UITrainingTrainButtonNew.h"

namespace tamlings {

// In their order: the new level, new moves, the new shape. The record takes over the news by and by, as its
// popups tell them.
std::vector<Ref<core::PopupWindow>> trainingResults(const Ref<Tamling>& creature,
                                                    const TrainingResultsNew& results, Growth kind);

}  // namespace tamlings
