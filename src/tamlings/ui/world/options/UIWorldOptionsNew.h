// The gear at the right edge, and the options that it slides out. Their owner names those that it wants:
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
    Interface,  // hides the other panels, and brings them back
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
