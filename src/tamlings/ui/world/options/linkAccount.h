// Links a device account with the social network: first asks the network who the player is, then the server.
#pragma once
#include "tamlings/data/TamlingsAccount.h"

namespace tamlings {

// Tells the player the result. `linked` runs on success.
void linkAccount(Object* owner, const Ref<TamlingsAccount>& account, Fn<void()> linked = nullptr);

}  // namespace tamlings
