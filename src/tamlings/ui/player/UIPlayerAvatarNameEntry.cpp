/*
 * Lets the player type a name and tells the owner when it changes or is submitted. The owner reads
 * nameText() and isValidPlayerName(); this class itself never blocks a submission. The default
 * name serves as a placeholder: it vanishes on a click, comes back when the field is left empty,
 * and does not count as valid.
 */
#include "tamlings/ui/player/UIPlayerAvatarNameEntry.h"
#include "platform/text/letters.h"
#include "tamlings/data/TamlingsGlobals.h"

namespace tamlings {
using G = TamlingsGlobals;

UIPlayerAvatarNameEntry::UIPlayerAvatarNameEntry()
    : field_(make<InputField>(237, core::lettering(20, White, Align::Center), 36)) {
    frame("ButtonBGLightBlue", 0, 0, 275, 90);
    frame("ContentBGLight", 9, 14, 257, 60);
    frame("ContentBGDark", 19, 24, 237, 40);
    field_->name = "player name";
    field_->allowed = "A-Za-z ";
    field_->maxLength = 18;
    field_->keepsKeyboard = true;  // also while the player chooses clothes
    field_->setText(G::playerGameCenterAlias.empty() ? G::defaultCharacterName : G::playerGameCenterAlias);
    put(field_, 19, 26);
    // Passed as a function, so that the hint follows the text in the field.
    const auto hint = text([this] { return objection(); }, 137, 104, 14, Pale);
    hint->pointer = false;

    field_->on(Changed, this, [this] { signalNameUpdated.emit(); });
    field_->on(Submitted, this, [this] { signalEntered.emit(); });
    field_->on(Click, this, [this] {
        if (nameText() == G::defaultCharacterName) field_->setText("");
    });
    field_->on(FocusOut, this, [this] {
        if (nameText().empty()) field_->setText(G::defaultCharacterName);
    });
    on(AddedToStage, this, [this] {
        // The field keeps the keyboard while clothes are chosen, so leaving it empty need not
        // cause a FocusOut. A press anywhere else therefore brings the default name back as well.
        stage()->on(Press, this, [this](PointerEvent& event) {
            if (event.target == field_ || !nameText().empty()) return;
            field_->setText(G::defaultCharacterName);
            setSelection();
        });
    });
}
std::string UIPlayerAvatarNameEntry::nameText() const { return std::string(trimmed(field_->text())); }

// Six letters in a row, or two words of at least three letters.
static bool hasEnoughLetters(std::string_view name) {
    // "Ann Fox" passes: the space moves 3 into wordBefore, and the third letter of "Fox" completes
    // the pair. "Al Foxes" fails with 2 and 5. A character other than a letter or space clears
    // both counts.
    int letters = 0, wordBefore = 0;
    for (const char c : name) {
        if ((c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z')) {
            ++letters;
            if (letters >= 6 || (letters >= 3 && wordBefore >= 3)) return true;
        } else {
            wordBefore = c == ' ' ? letters : 0;
            letters = 0;
        }
    }
    return false;
}
bool UIPlayerAvatarNameEntry::validName(const std::string& name) {
    // "Adventurer" has letters enough and must be excluded by name.
    return name != "Adventurer" && name != G::defaultCharacterName && hasEnoughLetters(name);
}
std::string UIPlayerAvatarNameEntry::objection() const {
    const std::string name = nameText();
    // The placeholder and an empty field are invalid too, but get no hint, as the player has not
    // typed anything yet.
    if (name.empty() || name == G::defaultCharacterName || validName(name)) return "";
    if (hasEnoughLetters(name)) return "Everybody is called that";
    // Suggests a second name only where it would help: "Ann" gives "Ann Fox", but "Al Fox" would
    // still fail, so "Al" is asked for six letters.
    const std::string twoNames = name.substr(0, name.find(' ')) + " Fox";
    return hasEnoughLetters(twoNames) ? "Six letters, or a second name: " + twoNames
                                      : "Six letters at least, please";
}
void UIPlayerAvatarNameEntry::setSelection() {
    field_->focus();
    field_->selectAll();
}

}  // namespace tamlings
