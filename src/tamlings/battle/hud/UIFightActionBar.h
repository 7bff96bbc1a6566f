// The panel from which the player chooses what to do in a turn: a move, a magic, a thing or another creature.
// What is chosen leaves it as an event: AbilitySelectedEvent, ItemSelectedEvent, TamlingSelectedEvent.
#pragma once
#include <deque>
#include "tamlings/battle/hud/choices.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/ui/buttons/OneOf.h"
#include "tamlings/ui/creatures/UITrainingAbilityButtons.h"
#include "tamlings/ui/world/WorldUI.h"

namespace tamlings::battle {

class UIFightActionBar : public WorldUI {
public:
    explicit UIFightActionBar(const Ref<TamlingsPlayer>& player);  // as the fight's server describes them
    void init(const Ref<Tamling>& fighter);                        // who fights now; opens its moves
    void updateMessageBox(std::string line);  // when the lines before it have been seen; "" wipes them all
    void enable(), disable();                 // what can be chosen; the tabs can always be looked through
    void disableForTutorial();                // only the creature's first move is left
    float tutorialMoveX() const;              // where its button is, from the middle of the screen
    bool enabled() const { return enabled_; }
    bool magicUsed = false;    // once in a fight
    Weak<Tamling> askedAbout;  // whether it should come in

protected:
    void paint(Recorder& recorder) override;

private:
    struct Tab {
        const char *title, *empty;
        Ref<DisplayObject> content;
        bool filled;
        Ref<core::UIBitmapButton> button;
    };
    using Things = PagedView<UIFightItemButton>;
    Ref<Things> things(const ItemSelectedEvent::Type& type, bool magic);
    void addTab(const char* title, const char* empty, Ref<DisplayObject> content, bool filled);
    std::string refusal(const InventoryItem& item) const;
    Script tell();
    int lastOfPage() const;  // the place of the first move: they are listed the other way round

    const Ref<TamlingsPlayer> player_;
    Ref<Tamling> fighter_;
    Ref<core::Text> message_, nothing_;
    std::deque<std::string> lines_;  // that wait for the message box
    Script telling_;
    Ref<core::Panel> tabLayer_;
    Ref<UITrainingAbilityButtons> abilities_;
    Ref<Things> magic_, items_;
    Ref<PagedView<UIFightTamlingButton>> tamlings_;
    std::vector<Tab> tabs_;
    Ref<OneOf> open_;
    bool enabled_ = false;
};

}  // namespace tamlings::battle
