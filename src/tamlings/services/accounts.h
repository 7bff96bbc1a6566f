// Asks the game server and the social network about accounts. Each question ends with one callback, if its
// owner still lives; a failure comes with its reason, as HTML for the player. Who has cancelled needs none: "".
#pragma once
#include "core/remote/WebCommandManager.h"
#include "tamlings/tamlings.h"

namespace tamlings {

using Failed = Fn<void(const std::string& why)>;

struct AccountCommand {
    std::string path;
    HttpForm form;                  // goes over HTTPS, with the device's id
    std::string answer = "RESULT";  // any other one is a login: without a session or an account it has failed
};
void askAccount(Object* owner, AccountCommand command, Fn<void(const core::WebCommandEvent&)> answered,
                Failed failed);

// Logs in with the social network: TamlingsGlobals::facebookUid is the player's when done is called.
void socialLogin(Object* owner, Fn<void()> done, Failed failed);

}  // namespace tamlings
