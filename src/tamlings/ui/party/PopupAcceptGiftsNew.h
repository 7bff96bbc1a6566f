// "Welcome Back": the gifts that came while the player was away, in a row for each kind.
#pragma once
#include "tamlings/ui/screens/ScreenWindow.h"

namespace tamlings {

class PopupAcceptGiftsPanel : public core::Panel {
public:
    explicit PopupAcceptGiftsPanel(const Value& channel);
    float above() const { return name_ == "heal" ? 58 : 0; }  // room for healed creatures above the row

private:
    void draw(int count);
    void accept();
    const Value channel_;
    const std::string name_;
    Ref<core::Panel> healed_, row_;
    Ref<UILabelButtonNew> button_;
};

class PopupAcceptGiftsNew : public ScreenWindow {
public:
    explicit PopupAcceptGiftsNew(const Value& channels);

private:
    void onClosed() override;
};

}  // namespace tamlings
