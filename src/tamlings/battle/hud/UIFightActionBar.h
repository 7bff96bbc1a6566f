// The panel where the player chooses a move, a magic, an item or another creature. It emits the choice:
// AbilitySelectedEvent, ItemSelectedEvent, TamlingSelectedEvent.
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
    explicit UIFightActionBar(const Ref<TamlingsPlayer>& player);  // as the fight server describes them
    void init(const Ref<Tamling>& fighter);                        // who fights now; opens its moves
    void updateMessageBox(std::string line);  // waits until earlier lines have been read; "" removes them all
    void enable(), disable();                 // the choices; the tabs always work
    void disableForTutorial();                // leaves only the first move
    float tutorialMoveX() const;              // of the first move's button, from the middle of the screen
    bool enabled() const { return enabled_; }
    bool magicUsed = false;       // only one a fight
    Weak<InventoryItem> refused;  // would do nothing in this turn
    Weak<Tamling> askedAbout;     // the creature that the player may switch to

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
    int firstMove() const;  // its place on the page, which lists the moves backwards

    const Ref<TamlingsPlayer> player_;
    Ref<Tamling> fighter_;
    Ref<core::Text> message_, why_;
    Ref<core::Panel> nothing_;       // stands in an empty tab, and says why_
    std::deque<std::string> lines_;  // waiting for the message box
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
