// The player's feats: those in progress and those completed, nine on two pages.
#pragma once
#include <array>
#include "tamlings/data/Achievement.h"
#include "tamlings/display/ContentPicture.h"
#include "tamlings/ui/buttons/UILabelButtonNew.h"
#include "tamlings/ui/lorebook/paper.h"
#include "tamlings/ui/screens/PagedView.h"

namespace tamlings {

class UILoreBookFeatSummary : public core::Panel {
public:
    UILoreBookFeatSummary();
    void init(const TamlingsFeat* feat);  // null: nothing

private:
    Ref<ContentPicture> picture_;
    Ref<core::Text> name_, description_, progressText_, amount_;
    Ref<Shape> progress_;
    Ref<Picture> currency_;
};

class UILoreBookPageMyFeats : public core::Panel {
public:
    UILoreBookPageMyFeats();

private:
    void show(int which);
    void load(int which);
    struct Feats {
        bool loaded = false, asked = false;
        std::vector<TamlingsFeat> feats;
    };
    std::array<Feats, 2> lists_;  // in progress, completed
    int shown_ = 0;
    std::vector<Ref<UILabelButtonNew>> toggles_;
    Ref<PagedView<UILoreBookFeatSummary>> rows_;
    Ref<core::Panel> instead_;  // stands there when there are no feats to show
};

}  // namespace tamlings
