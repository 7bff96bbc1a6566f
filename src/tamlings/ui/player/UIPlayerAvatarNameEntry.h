// Where a new player types the name of their character.
#pragma once
#include "core/display/Panel.h"
#include "platform/text/input.h"
#include "tamlings/tamlings.h"

namespace tamlings {

class UIPlayerAvatarNameEntry : public core::Panel {
public:
    UIPlayerAvatarNameEntry();
    std::string nameText() const;  // without blanks around it
    bool isValidPlayerName() const { return validName(nameText()); }
    static bool validName(const std::string& name);
    std::string objection() const;    // to the name that has been typed; empty: none
    void setSelection();              // ready to type over what stands there
    void goOn() { field_->focus(); }  // ready to change it
    Signal<> signalNameUpdated, signalEntered;

private:
    const Ref<InputField> field_;
};

}  // namespace tamlings
