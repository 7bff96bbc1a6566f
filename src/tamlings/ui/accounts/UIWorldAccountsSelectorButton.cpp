/*
 * Draws one row of the chooser and can be filled again and again, as init() first clears what the
 * last account left. Picture and texts lie on the button's face, while the signs lie in a panel of
 * their own above it. The cog and its menu exist together or not at all, which clicked() relies
 * on.
 */
#include "tamlings/ui/accounts/UIWorldAccountsSelectorButton.h"
#include "core/ui/buttons/UITextButton.h"
#include "tamlings/events/AppEvents.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/LocalAccountManager.h"

namespace tamlings {
using core::Corner;
using Event = TamlingsAccountEvent;

constexpr int wide = 800, high = 100;
constexpr Color ink = 0xff1e3447, pale = Steel;

// The signs are added after the button and beside it, not inside it. So they lie on top, and a
// click on the cog is not also a click on the row.
UIWorldAccountsSelectorButton::UIWorldAccountsSelectorButton()
    : button(add(make<core::UIBitmapButton>("ButtonBGLightBlue", wide, high))), signs_(add(make<Panel>())) {}

void UIWorldAccountsSelectorButton::init(const Ref<TamlingsAccount>& account) {
    account_ = account;
    Panel& face = *button->face;
    face.removeAll();
    signs_->removeAll();
    // Without this, clicked() would go on switching the menu of the account shown before.
    menu_ = nullptr;
    cog_ = nullptr;
    if (account && account->avatar)
        face.put(make<Picture>(account->avatar), 20, 12);
    else
        face.icon("AccountSilhouette", 20, 12, Corner);

    constexpr float left = 145;
    const auto line = [&](const std::string& text, float y, const TextStyle& style) {
        face.put(make<core::Text>(text, style), left, y)->maxWidth = 480;
    };
    if (!account) return line("New Game", 47, {.size = 26, .color = pale});
    line(account->name.empty() ? account->uid + " " + account->game : account->name, 38,
         {.size = 26, .color = ink, .outline = 1.4f, .outlineColor = 0xffffffff});
    line(account->level ? "Rank " + std::to_string(account->level) : "In Tutorial", 66,
         {.size = 18, .color = pale});

    // Each sign that is shown moves x by 54, and a missing one leaves no gap. With the cog at 746,
    // the first sign comes at 692 and the next at 638.
    float x = wide - 54;  // the signs stand side by side, starting at the right edge
    if (account->token.empty()) {
        cog_ = signs_->put(make<core::UIBitmapButton>(picture("AccountSettingsCog")), x, 26);
        // Connecting is offered only while neither this account nor another on the device is
        // linked to Facebook.
        menu_ = signs_->put(
            menu(account->facebookUid.empty() && !TamlingsGlobals::accounts->numFacebookConnectedAccounts()),
            x - 100, 26 - 100);
        menu_->visible = false;
        x -= 54;
    }
    const auto sign = [&](const char* name, bool linked) {
        if (!linked) return;
        // Takes no clicks, so that a press on the sign still reaches the row's button.
        signs_->icon(name, x, 26, Corner)->pointer = false;
        x -= 54;
    };
    sign("AccountLinkScores", !account->gameCenterId.empty());
    sign("AccountLinkPlay", !account->googlePlayId.empty() && device().android());
    sign("AccountLinkSocial", !account->facebookUid.empty());
}

Ref<core::Panel> UIWorldAccountsSelectorButton::menu(bool canConnect) {
    auto all = make<Panel>();
    all->icon("AccountPopoverBG", 0, 0, Corner);
    const auto entry = [&](const char* text, float y, const Event::Type& event) {
        constexpr TextStyle style{.size = 13, .color = 0xff414f62};
        auto words = all->put(make<core::UITextButton>(text, style, 0xff5c7a92), 0, 0);
        words->label->centerOn(74, y);
        words->hitArea = make<Box>(136.f, 26.f, 0);  // larger than the text, and easier to hit
        words->hitArea->x = 6;
        words->hitArea->y = y - 13;
        // The event type is kept by reference beyond this call, so pass only types that outlive
        // the menu, such as the constants of Event. The account is read at the click.
        words->on(Click, this, [this, &event] { emit(event, {.account = account_}); });
    };
    if (canConnect) {
        entry("Connect", 23, Event::CONNECT_ACCOUNT_TO_FB);
        all->icon("AccountLinkSocial", 114, 23, core::Middle, 0.4f)->pointer = false;
    }
    // Alone, the entry stands at 36, midway between the two places 23 and 49.
    entry("Remove Account", canConnect ? 49 : 36, Event::DELETE_ACCOUNT);
    return all;
}
void UIWorldAccountsSelectorButton::clicked(const DisplayObject* what) {
    // Opens only if it was closed and the click hit the cog. A second click on the cog, or one
    // anywhere else, closes it.
    if (menu_) menu_->visible = !menu_->visible && cog_->contains(what);
}

}  // namespace tamlings
