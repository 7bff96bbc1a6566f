// Relics in the dojo: the slots of a creature, and the list of relics that replaces the list of creatures.
#pragma once
#include "tamlings/data/Tamling.h"
#include "tamlings/ui/creatures/UITrainingRelicSlot.h"
#include "tamlings/ui/screens/PagedView.h"
#include "tamlings/ui/screens/SlidingPane.h"
#include "tamlings/ui/training/UITrainingMyTamlings.h"

namespace tamlings {

class UITrainingRelicSlots : public core::Panel {
public:
    explicit UITrainingRelicSlots(float step);  // from one slot to the next
    void init(const Ref<Tamling>& creature) { tamling_ = creature; }
    Signal<> signalEquip;  // the player wants to fill the selected slot
    int selectedSlot() const { return selected_; }
    void returnToNormal() { selected_ = -1; }

protected:
    void paint(Recorder& recorder) override;

private:
    void choose(const UITrainingRelicSlot& slot);
    std::vector<Ref<UITrainingRelicSlot>> slots_;
    const float step_;
    Ref<DisplayObject> light_;
    Ref<Tamling> tamling_;
    int selected_ = -1;
};

class UITrainingRelicPanel;

class UITrainingMyRelics : public SlidingPane {
public:
    UITrainingMyRelics();
    void init(const Ref<Tamling>& creature);
    Container* list() const;  // "Cancel" stands beside it
    Signal<> signalCancel, signalShop;
    Signal<const Ref<TamlingsRelic>&> signalEquipRelic;

private:
    void show();
    std::string whyNot(const TamlingsRelic& relic) const;  // "": it can be worn
    Ref<UITrainingTamlingPanel> header_;
    Ref<PagedView<UITrainingRelicPanel, Ref<TamlingsRelic>>> list_;
    Ref<Tamling> tamling_;
};

}  // namespace tamlings
