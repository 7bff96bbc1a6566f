// The field for the name of a new character.
#pragma once
#include "core/display/Panel.h"
#include "platform/text/input.h"
#include "tamlings/tamlings.h"

namespace tamlings {

class UIPlayerAvatarNameEntry : public core::Panel {
public:
    UIPlayerAvatarNameEntry();
    std::string nameText() const;  // without spaces around it
    bool isValidPlayerName() const { return validName(nameText()); }
    static bool validName(const std::string& name);
    void setSelection();              // selects the text, to be typed over
    void goOn() { field_->focus(); }  // to change the text
    Signal<> signalNameUpdated, signalEntered;

private:
    std::string objection() const;  // what is wrong with the name; "": nothing
    const Ref<InputField> field_;
};

}  // namespace tamlings
