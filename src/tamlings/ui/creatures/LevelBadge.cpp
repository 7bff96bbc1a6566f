/*
 * Shows a level on a small plate; paint rewrites the number each time, so setting level is enough.
 */
#include "tamlings/ui/creatures/LevelBadge.h"

namespace tamlings {

LevelBadge::LevelBadge() {
    icon("TamlingLevelBG", 0, 0, core::Corner);
    number_ = put(make<core::Text>("", TextStyle{.size = 10, .align = Align::Center}), 7.5f, 6.5f);
    number_->maxWidth = 14;
}
void LevelBadge::paint(Recorder& recorder) {
    number_->text = std::to_string(level);
    Panel::paint(recorder);
}

}  // namespace tamlings
