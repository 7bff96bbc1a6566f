// The arrow that shows the player what to press. There is at most one.
//   UITutorialArrowManager::addArrow(UITutorialArrowManager::UP, {{0.5f, 0}, {-42, 62}});
#pragma once
#include "tamlings/ui/StagePlace.h"

namespace tamlings {

class UITutorialArrowManager {
public:
    static void init(Stage& stage);
    enum Direction { UP, RIGHT, DOWN, LEFT };
    static void addArrow(Direction points, const StagePlace& tip);
    static void removeArrow();
};

}  // namespace tamlings
