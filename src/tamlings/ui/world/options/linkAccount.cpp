#include "tamlings/ui/world/options/linkAccount.h"
#include "core/console/Console.h"
#include "platform/text/markup.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/LocalAccountManager.h"
#include "tamlings/services/accounts.h"
#include "tamlings/ui/ask.h"

namespace tamlings {

void linkAccount(Object* owner, const Ref<TamlingsAccount>& account, Fn<void()> linked) {
    const auto failed = [](const std::string& why) {
        if (!why.empty()) notice(markup(why), "Alert");
    };
    const auto answered = [=](const core::WebCommandEvent& event) {
        const std::string &ours = TamlingsGlobals::facebookUid, theirs = event.data["fbuid"].toText();
        if (ours.empty() || ours != theirs) {
            notice("Something went seriously wrong. FBID mismatch: " + ours + " " + theirs);
            return;
        }
        account->facebookUid = ours;
        core::Console::log("Setting active account facebook uid to " + escapeHtml(ours));
        TamlingsGlobals::accounts->saveAccounts();
        notice("Your account is now linked to Facebook.", "Success");
        if (linked) linked();
    };
    const auto ask = [=] {
        if (TamlingsGlobals::accounts->hasFacebookUID(TamlingsGlobals::facebookUid))
            return failed("The active Facebook account is already being played on this device.");
        askAccount(owner,
                   {"/auth/link_mobile_account_to_fb",
                    {{"uid", account->uid},
                     {"password", account->password},
                     {"access_token", TamlingsGlobals::facebookAccessToken}}},
                   answered, failed);
    };
    socialLogin(owner, ask, failed);
}

}  // namespace tamlings
