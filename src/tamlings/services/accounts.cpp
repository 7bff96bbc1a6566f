/*
 * Turns the many messages that can answer an account command into one call, either answered or
 * failed. askAccount() sends the command and sorts what comes back; refusal() words the failures,
 * and opensAccount() checks that a login brought what it has to. socialLogin() is a chain of its
 * own: initialize the library, get a token from an open or a new session, ask for the user, store
 * the id, call done.
 */
#include "tamlings/services/accounts.h"
#include "core/console/Console.h"
#include "core/facebook/FacebookAuth.h"
#include "platform/data/json.h"
#include "platform/text/markup.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/remote/TamlingsWebResponseType.h"

namespace tamlings {
using core::Console;
using core::FacebookAuth;
using core::WebCommandEvent;
using G = TamlingsGlobals;
using namespace TamlingsWebResponseType;

static constexpr const char* networkTrouble =
    "We had trouble communicating with Facebook. Please try again later.";

static std::string refusal(const Value& data) {
    // The first match wins, so an account that is already connected is named even if the answer
    // holds an API error too. Without a msg the text ends in "?".
    if (data.has("legacy_exists") || data.has("already_associated"))
        return "You already have an account connected to Facebook";
    if (data.has("fb_api_error")) return networkTrouble;
    return "There was a problem logging you in: " + data["msg"].toText("?");
}

// Whether the player can play now, and also log in again later.
static bool opensAccount(const WebCommandEvent& event) {
    const auto tells = [&](const Value::Key& name) { return !event.data[name].toText().empty(); };
    // A login with uid and password needs a session only. Other logins must bring a uid and
    // password as well, or the player could not come back.
    return event.success && tells("PHPSESSID") &&
           (event.type == AUTH_UID_PASSWORD || (tells("uid") && tells("password")));
}

void askAccount(Object* owner, AccountCommand command, Fn<void(const WebCommandEvent&)> answered,
                Failed failed) {
    // Shared by the callbacks below, which outlive this call: whichever ends the question first
    // closes it for the others.
    struct Question : Object {
        bool open = true;
        std::string why = "We were unable to connect your account. Please try again later.";
    };
    const auto question = make<Question>();
    const auto fail = [question, failed](const std::string& why) {
        if (!question->open) return;
        // Closed before the call, so that nothing set off by failed can end the question a second
        // time.
        question->open = false;
        failed(why);
    };
    const auto heard = [=, answer = command.answer](const WebCommandEvent& event) {
        // A command that waits for plain RESULT gets it through answered even when success is
        // false; its caller has to check that. For a login, an unsuccessful RESULT only supplies
        // the reason, which is used if the command completes without the login.
        const bool login = answer != RESULT;
        if (event.type == AUTH_ERROR) Console::log("onAuthError " + escapeHtml(toJson(event.data)));
        if (event.type == AUTH_ERROR || (login && event.type == answer && !opensAccount(event)))
            fail(refusal(event.data));
        else if (event.type == answer && question->open) {
            question->open = false;
            answered(event);
        } else if (event.type == RESULT && !event.success && event.data.has("msg"))
            question->why = event.data["msg"].toText();
    };
    const auto lost = [fail] {
        fail("There is no answer from the game's server. Please check your connection and try again.");
    };
    // Must be added before the form is moved into the request below.
    command.form.push_back({"device_id", G::deviceId});
    // onComplete calls fail in every case. After an answer that does nothing, as the question is
    // closed; otherwise the player gets the last reason noted.
    core::WebCommandManager::sendCommand(owner, command.path,
                                         {.onMessage = heard,
                                          .onComplete = [question, fail] { fail(question->why); },
                                          .onFail = lost,
                                          .form = std::move(command.form),
                                          .https = true});
}

void socialLogin(Object* owner, Fn<void()> done, Failed failed) {
    // A cancelled login passes "", which tells the caller that no message is needed.
    const auto fail = [failed](bool cancelled) { failed(cancelled ? "" : networkTrouble); };
    Console::log("Trying to initialize the facebook library");
    FacebookAuth::initialize(G::appID, G::game + (G::dev ? " dev" : " live"));
    if (!FacebookAuth::isSupported()) return failed("Facebook is not supported on this device.");
    const auto known = [=](const Value& user) {
        // An answer without an id is treated as trouble with the network, and facebookUid keeps
        // its earlier value.
        if (!user.has("id")) return fail(false);
        G::facebookUid = user["id"].toText();
        Console::log("Graph returned a response: " + escapeHtml(G::facebookUid));
        done();
    };
    const auto open = [=](const std::string& token) {
        // Stored for later use before the user is asked for, so it stays set even if that question
        // fails.
        G::facebookAccessToken = token;
        FacebookAuth::getGraphUserInfo(owner, known);
    };
    const bool isOpen = FacebookAuth::isSessionOpen();
    Console::log(isOpen ? "A facebook session is open" : "No facebook session open");
    // Both ways lead to open with a token. With a session already open, the player is not asked
    // for permission here.
    isOpen ? open(FacebookAuth::accessToken()) : FacebookAuth::openSessionReadPermissions(owner, open, fail);
    Console::log("FB init");
}

}  // namespace tamlings
