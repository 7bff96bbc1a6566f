// Two pages of the profile: the player's rank, and a checklist of all species.
#pragma once
#include "tamlings/ui/player/UIPlayerPage.h"

namespace tamlings {

class UIScrollbar;

class UIPlayerPageRank : public UIPlayerPage {
public:
    UIPlayerPageRank();
};

class UIPlayerPageTamlings : public UIPlayerPage {
public:
    UIPlayerPageTamlings();

private:
    void load() override;
    void fill();
    Ref<core::Panel> list_;
    Ref<UIScrollbar> bar_;
};

}  // namespace tamlings
