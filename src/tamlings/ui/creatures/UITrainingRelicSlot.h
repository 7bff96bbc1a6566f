// A creature's slot for a relic: locked, empty or filled.
#pragma once
#include "core/ui/buttons/UIBitmapButton.h"
#include "tamlings/data/TamlingsRelic.h"
#include "tamlings/display/ContentPicture.h"

namespace tamlings {

class UITrainingRelicSlot : public core::UIBitmapButton {
public:
    explicit UITrainingRelicSlot(int slot, bool forFight = false);  // takes no clicks in a fight
    void init(const Ref<TamlingsRelic>& relic) { relic_ = relic; }  // null: empty
    const Ref<TamlingsRelic>& relic() const { return relic_; }
    bool locked = false;
    const int slot;  // 0 to 3

protected:
    void look(State state) override;

private:
    std::string tooltip() const;
    const bool forFight_;
    const Ref<ContentPicture> icon_;
    Ref<TamlingsRelic> relic_;
};

}  // namespace tamlings
