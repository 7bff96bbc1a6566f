// For players who have learned to warp: a list of all places that they can jump to.
#pragma once
#include "tamlings/ui/world/WorldUI.h"
#include "core/ui/buttons/UIBitmapButton.h"

namespace tamlings {

class UIWorldWarpPanel : public core::Panel {  // the origin is its upper right corner
public:
    void init(const Value& locations);  // names by zone

private:
    void addPlace(const std::string& name, int zone, float x, float y);
};

class UIWorldWarp : public WorldUI {
public:
    UIWorldWarp();

private:
    void open();
    void close();
    void paint(Recorder& recorder) override;
    Value locations_ = Value::object({});
    Ref<Box> reach_;  // the list stays open while the pointer is inside
    Ref<core::UIBitmapButton> button_;
    Ref<UIWorldWarpPanel> list_;
    bool asking_ = false;  // where a player who has just learned to warp can go
};

}  // namespace tamlings
