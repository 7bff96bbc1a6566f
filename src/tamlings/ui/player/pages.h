// The profile's pages on how far the player has come: their rank, and every kind of Tamling that they have
// met.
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
