// Destinations, one postcard at a time. Locked ones come first, and can be bought.
#pragma once
#include "core/display/FlipCard.h"
#include "tamlings/ui/buttons/UIPurchaseButton.h"
#include "tamlings/ui/screens/ScreenWindow.h"

namespace tamlings {

class UITravelAgency : public ScreenWindow {
public:
    UITravelAgency();

private:
    void onEnter() override;
    void onClosed() override;
    void show(const Value& zones);
    void slide(int step);
    void arrive();
    bool locked() const;  // the visible destination
    void buy();
    void paint(Recorder& recorder) override;

    std::vector<int> zones_;
    std::vector<Ref<core::FlipCard>> postcards_;
    int curIndex_ = 0;
    bool travels_ = false;
    Ref<Container> holder_;
    Ref<core::Text> nowhere_, hint_;
    Ref<UIPurchaseButton> purchase_;
    Ref<UILabelButtonNew> travel_;
    Ref<UINavigationButtonLarge> back_, on_;
};

}  // namespace tamlings
