// The player's feats: those in progress and those completed, nine on two pages.
#pragma once
#include "tamlings/data/Achievement.h"
#include "tamlings/display/ContentPicture.h"
#include "tamlings/ui/lorebook/paper.h"
#include "tamlings/ui/screens/PagedView.h"

namespace tamlings {

class UILoreBookFeatSummary : public core::Panel {
public:
    UILoreBookFeatSummary();
    void init(const TamlingsFeat* feat);  // null: empty

private:
    Ref<ContentPicture> picture_;
    Ref<core::Text> name_, description_, amount_;
    Markup progressText_;
    Ref<Picture> progress_, currency_;
};

class UILoreBookPageMyFeats : public core::Panel {
public:
    UILoreBookPageMyFeats();

private:
    void show(int which);
    Ref<Pager> lists_[2];  // in progress, completed; null until first shown
};

}  // namespace tamlings
