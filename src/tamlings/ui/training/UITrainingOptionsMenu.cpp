/*
 * Builds a small card that names a creature's trainer and the bonus, with one button that opens
 * the window for choosing another. The trainer and the question whether one is assigned are looked
 * up once, while the menu is built, so the words and the button's label keep that state until a
 * new menu is made.
 */
#include "tamlings/ui/training/UITrainingOptionsMenu.h"
#include "core/ui/popups/PopupWindowManager.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/Trainers.h"
#include "tamlings/ui/buttons/UILabelButtonNew.h"
#include "tamlings/ui/tooltip/hoverCard.h"
#include "tamlings/ui/training/UITrainers.h"

namespace tamlings {
using G = TamlingsGlobals;

UITrainingOptionsMenu::UITrainingOptionsMenu(const Ref<Tamling>& creature) {
    const auto trainer = G::trainers->tamlingTrainer(creature->playerTamlingID);
    const int stat = statOf(trainer.stat);
    const bool assigned = G::trainers->isTamlingAssigned(creature->playerTamlingID);
    frame("ButtonBGDarkLightBlue", 0, 0, 200, 112);
    frame("ContentBGDark", 6, 6, 188, 58);
    text("Trainer", 100, 21, 13, Pale);
    // STATS is indexed with stat, so a negative value has to leave with the bare name first. A
    // missing person or an empty first name becomes "A friend".
    const auto words = [person = trainer.person, stat, assigned]() -> std::string {
        if (!assigned) return "Nobody yet";
        const std::string name = person && !person->firstName.empty() ? person->firstName : "A friend";
        return stat < 0 ? name : name + ": +10% " + STATS[stat].name;
    };
    text(words, 100, 45, 14, White)->maxWidth = 176;
    const auto button = put(make<UILabelButtonNew>(UILabelButtonNew::LIGHT_GREEN, 168, 36,
                                                   assigned ? "Change Trainer" : "Choose a Trainer", 14),
                            16, 68);
    button->on(Click, this, [creature, assigned] {
        // A creature can have only one trainer. The screen also removes that one.
        core::PopupWindowManager::addPopups(make<UITrainers>(creature, assigned));
        closeHoverCard();
    });
}

}  // namespace tamlings
