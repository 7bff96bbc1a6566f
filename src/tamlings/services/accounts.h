// What the game server and the social network say about accounts. Each question has one outcome, as long as
// its owner lives; why it failed is HTML for the player.
#pragma once
#include "core/remote/WebCommandManager.h"
#include "tamlings/tamlings.h"

namespace tamlings {

using Failed = Fn<void(const std::string& why)>;

struct AccountCommand {
    std::string path;
    HttpForm form;                  // goes over HTTPS, with the device's id
    std::string answer = "RESULT";  // any other one is a login: without a session it has failed
};
void askAccount(Object* owner, AccountCommand command, Fn<void(const core::WebCommandEvent&)> answered,
                Failed failed);

// Logs in with the social network: TamlingsGlobals::facebookUid is the player's when done is called.
void socialLogin(Object* owner, Fn<void()> done, Failed failed);

}  // namespace tamlings
