// A message or a question. Most of them are shown by notice(), question() and spend() of ui/ask.h; the
// others:
//   PopupWindowManager::addPopups(make<Confirmation>(
//       "You have made changes. Would you like to save?", this,
//       Confirmation::Choice{.title = "Save Changes?", .confirm = "Yes", .cancel = "No",
//                            .confirmed = [this] { save(); }, .canceled = [this] { close(); }}));
#pragma once
#include "tamlings/ui/screens/ScreenWindow.h"

namespace tamlings {

class Confirmation : public ScreenWindow {
public:
    struct Choice {
        std::string title{};              // "": without its tab
        std::string confirm = "Confirm";  // what the buttons say
        std::string cancel{};             // "": without this one
        Fn<void()> confirmed{};           // run when it has slid out, as long as the owner is there
        Fn<void()> canceled{};            // also by the cross
        bool instant = false;             // confirmed runs when the button is pressed
        bool cross = true;
    };
    Confirmation(Markup message, Object* owner, Choice choice);

protected:
    virtual void confirm();
    void leave() override;
    void press();  // confirmed runs: now, or at the end
    void onClosed() override;

private:
    Confirmation(const Ref<core::Text>& words, Object* owner, Choice choice);
    void run(const Fn<void()>& f);
    const Weak<Object> owner_;
    const Choice choice_;
    bool confirmed_ = false, canceled_ = false;
};

// Confirming does not close it. Without a second button and a cross nobody gets past it.
class StickyConfirmation : public Confirmation {
public:
    using Confirmation::Confirmation;

protected:
    void confirm() override { press(); }
};

}  // namespace tamlings
