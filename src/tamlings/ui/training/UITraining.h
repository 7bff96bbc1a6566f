// The dojo, where creatures gain levels, evolve, enchant their moves and wear relics.
#pragma once
#include <array>
#include <optional>
#include "core/ui/popups/PopupWindow.h"
#include "tamlings/data/Currency.h"
#include "tamlings/ui/creatures/UITrainingAbilityButtons.h"
#include "tamlings/ui/training/TamlingScene.h"
#include "tamlings/ui/training/UITrainingMyRelics.h"
#include "tamlings/ui/training/UITrainingMyTamlings.h"
#include "tamlings/ui/training/UITrainingTrainButtonNew.h"

namespace tamlings {

class UITraining : public core::PopupWindow {
public:
    // Opens with this creature, or else with the first of the team. useTP: levels cost training points.
    explicit UITraining(Ref<Tamling> first = nullptr, bool useTP = false);

private:
    // ---- layout
    void buildStage(), buildButtons(), buildStats();
    Rect whole() const override { return {0, 0, 760, cut_ ? 600.f : 628.f}; }
    void paint(Recorder& recorder) override;

    // ---- opening and closing
    void onAdded() override, onEnter() override, onClosed() override;
    void load(), loadRelics();
    void loaded(const Value& data);
    void selectFirst();
    void leave();

    // ---- levels and evolutions
    void select(const Ref<Tamling>& creature);
    void train(), evolve(), hideBenefits();
    void grow(const char* command, Growth kind, Currency currency, int32_t price);
    void hear(const Value& info);  // the server's facts about a creature; they wait while results are shown
    void apply(const Value& info);
    void applyHeld();

    // ---- relics
    void chooseRelic(), backToList(), relicShopOpened();
    void equip(const Ref<TamlingsRelic>& relic);

    // ---- lessons: only one thing can be clicked, until it is done or has failed
    Script firstLesson(), shortLesson();
    void only(const Container* part);
    bool canEnchantFirst() const;  // on the first page, and not enchanted yet
    void pointAtFirstAbility();
    void letGo();

    const Ref<Tamling> first_;
    const bool useTP_;
    const float cut_;          // how much shorter the creature's half is on a low screen
    bool relicsLost_ = false;  // load them again when the player wants to choose one
    Ref<Tamling> tamling_;     // the chosen creature
    Ref<UITrainingMyTamlings> list_;
    Ref<UITrainingMyRelics> relics_;
    Ref<UITrainingRelicSlots> slots_;
    Ref<TamlingScene> scene_;
    Ref<core::Text> title_;
    Ref<UITrainingAbilityButtons> abilities_;
    std::array<Ref<core::Text>, Stat::Count> stats_;
    Ref<UITrainingTrainButtonNew> trainButton_, evolveButton_;
    Ref<UITrainingBenefitPanel> trainBenefits_, evolveBenefits_;
    Ref<Container> options_, cross_;

    core::Hold music_;
    core::Hold showingResults_;  // holds back news of quests
    std::optional<Value> heldInfo_;
    int64_t toldBy_ = 0;  // the latest command that has told of levels and prices
    Signal<> resultsShown_, enchanted_, informed_;
    Script lesson_;
    std::vector<core::Hold> shut_;
};

}  // namespace tamlings
