// The left column of the dojo: the team, and below it all other creatures, page by page.
#pragma once
#include "tamlings/data/Tamling.h"
#include "tamlings/display/ContentPicture.h"
#include "tamlings/ui/creatures/LevelBadge.h"
#include "tamlings/ui/creatures/UIFightResultsTamlingXPBar.h"
#include "tamlings/ui/screens/PagedView.h"
#include "tamlings/ui/screens/RosterPages.h"
#include "tamlings/ui/screens/SlidingPane.h"

namespace tamlings {

// A creature with its experience, 234 x 48; null leaves an empty place.
class UITrainingTamlingPanel : public core::UIBitmapButton {
public:
    UITrainingTamlingPanel();
    void init(const Ref<Tamling>& creature);

protected:
    void look(State state) override;

private:
    Ref<core::Panel> empty_;
    Ref<ContentPicture> element_, portrait_;
    Ref<LevelBadge> level_;
    Ref<core::Text> name_;
    Ref<UIFightResultsTamlingXPBar> xp_;
    Ref<Tamling> tamling_;
};

class UITrainingMyTamlings : public SlidingPane {
public:
    UITrainingMyTamlings();
    void selectTamling(const Ref<Tamling>& creature);  // emits the signal, too
    Signal<const Ref<Tamling>&> signalSelected;

private:
    void show();
    void deleted(int32_t playerTamlingID);
    using Rows = PagedView<UITrainingTamlingPanel>;
    Ref<Rows> team_, others_;
    RosterPages pages_{.command = "/training/paged/0", .filters = false};
    Ref<Tamling> selected_;
};

}  // namespace tamlings
