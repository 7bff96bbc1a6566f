// The popups of a capture: one names the creature; one sells a capture that cannot fail, after the first has.
#pragma once
#include "tamlings/display/TamlingSprite.h"
#include "tamlings/ui/buttons/UILabelButtonNew.h"
#include "tamlings/ui/screens/ScreenWindow.h"

namespace tamlings::battle {

class UIFightPopupCapture : public core::PopupWindow {
public:
    UIFightPopupCapture(const Ref<Tamling>& captured, bool tutorial);
    Signal<const std::string&> named;  // after closing, even if the name is unchanged

private:
    void onEnter() override;
    void onClosed() override;
    void rename();
    void accept();
    std::string name() const;  // without spaces around it
    const bool tutorial_;
    Ref<DisplayObject> tamling_;
    Ref<InputField> field_;
    Ref<UILabelButtonNew> okay_;
};

class UIFightPopupCapturePurchase : public ScreenWindow {
public:
    explicit UIFightPopupCapturePurchase(const Ref<TamlingSprite>& wanted);  // the creature on the stage
    Fn<bool()> mayBuy;                                                       // asked before the purchase
    Signal<> purchased;                                                      // after closing

private:
    void buy();
    void onClosed() override;
    void paint(Recorder& recorder) override;
    const Ref<TamlingSprite> wanted_;
    const Ref<Picture> lit_;
    bool bought_ = false;
};

}  // namespace tamlings::battle
