// The gear at the right edge, and the options that slide out of it. The owner chooses the options:
//   auto options = add(make<UIWorldOptionsNew>(std::vector{Option::Sound, Option::Facebook, Option::Help}));
#pragma once
#include "core/display/Panel.h"
#include "tamlings/tamlings.h"

namespace tamlings {

enum class Option : uint8_t {
    Quality,
    Sound,
    Music,
    Fullscreen,
    Interface,  // hides the other panels, and shows them again
    FrameRate,
    Footsteps,
    Console,
    Facebook,
    RestorePurchases,
    Help
};

class UIWorldOptionsNew : public core::Panel {
public:
    explicit UIWorldOptionsNew(const std::vector<Option>& options);

private:
    float place() const;
    const int columns_;
    bool open_ = false;
    Ref<Tween> slide_;
};

}  // namespace tamlings
