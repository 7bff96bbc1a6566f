#include "tamlings/ui/world/options/linkAccount.h"
#include "core/console/Console.h"
#include "core/facebook/FacebookAuth.h"
#include "core/remote/WebCommandManager.h"
#include "platform/data/json.h"
#include "platform/text/markup.h"
#include "tamlings/main/TamlingsGlobals.h"
#include "tamlings/ui/ask.h"

namespace tamlings {
using core::Console;
using core::FacebookAuth;
using core::WebCommandManager;

static std::string refusal(const Value& data) {
    if (data.has("legacy_exists") || data.has("already_associated"))
        return "You already have an account connected to Facebook";
    if (data.has("fb_api_error"))
        return "We had trouble communicating with Facebook. Please try again later.";
    Console::log("onAuthError " + escapeHtml(toJson(data)));
    return "There was a problem logging you in: " + escapeHtml(data["msg"].toText("?"));
}

static void askServer(Object* owner, const Ref<TamlingsAccount>& account, const Fn<void()>& linked) {
    struct Attempt : Object {
        bool open = true;
    };
    const auto end = [owner, attempt = make<Attempt>()](const std::string& message, const char* title) {
        if (!std::exchange(attempt->open, false)) return;
        WebCommandManager::unlisten("AUTH_ERROR", owner);
        notice(message, title);
    };
    const auto fail = [end] {
        end("We were unable to connect your account. Please try again later.", "Error");
    };
    WebCommandManager::unlisten("AUTH_ERROR", owner);  // of an earlier attempt
    WebCommandManager::listen("AUTH_ERROR", owner, [end](auto& e) { end(refusal(e.data), "Alert"); });
    WebCommandManager::sendCommand(
        owner, "/auth/link_mobile_account_to_fb",
        {.onResult =
             [=](const core::WebCommandEvent& e) {
                 const std::string &ours = TamlingsGlobals::facebookUid, theirs = e.data["fbuid"].toText();
                 if (ours.empty() || ours != theirs)
                     return end(
                         "Something went seriously wrong. FBID mismatch: " + escapeHtml(ours + " " + theirs),
                         "Error");
                 account->facebookUid = ours;
                 Console::log("Setting active account facebook uid to " + escapeHtml(ours));
                 end("Your account is now linked to Facebook.", "Success");
                 linked();
             },
         .onComplete = fail,
         .onFail = fail,
         .form = {{"uid", account->uid},
                  {"password", account->password},
                  {"access_token", TamlingsGlobals::facebookAccessToken},
                  {"device_id", TamlingsGlobals::deviceId}},
         .https = true});
}

void linkAccount(Object* owner, const Ref<TamlingsAccount>& account, Fn<void()> linked) {
    Console::logTrace("Trying to initialize the facebook library");
    FacebookAuth::initialize(TamlingsGlobals::appID, TamlingsGlobals::game);
    FacebookAuth::openSessionReadPermissions(owner, [=](const std::string& token) {
        TamlingsGlobals::facebookAccessToken = token;
        FacebookAuth::getGraphUserInfo(owner, [=](const Value& user) {
            Console::log("Graph returned a response: " + escapeHtml(user["id"].toText()));
            TamlingsGlobals::facebookUid = user["id"].toText();
            TamlingsGlobals::facebookName = user["name"].toText();
            askServer(owner, account, linked);
        });
    });
}

}  // namespace tamlings
