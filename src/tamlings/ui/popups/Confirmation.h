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
        std::string title{};              // "": no tab
        std::string confirm = "Confirm";  // texts of the buttons
        std::string cancel{};             // "": no second button
        Fn<void()> confirmed{};           // runs after the window has slid out, if the owner still lives
        Fn<void()> canceled{};            // likewise; also for the cross
        bool instant = false;             // `confirmed` runs with the click
        bool cross = true;
    };
    Confirmation(Markup message, Object* owner, Choice choice);

protected:
    virtual void confirm();
    void leave() override;
    void press();  // runs `confirmed`, at once or at the end
    void onClosed() override;

private:
    Confirmation(const Ref<core::Text>& words, Object* owner, Choice choice);
    void run(const Fn<void()>& f);
    const Weak<Object> owner_;
    const Choice choice_;
    bool confirmed_ = false, canceled_ = false;
};

// A confirmation that stays open when it is confirmed. Without a second button and a cross, the player cannot
// leave it.
class StickyConfirmation : public Confirmation {
public:
    using Confirmation::Confirmation;

protected:
    void confirm() override;
    void leave() override;
};

}  // namespace tamlings
