// Links a device account with the social network: that tells who the player is, then the server is asked.
#pragma once
#include "tamlings/data/TamlingsAccount.h"

namespace tamlings {

// The player is told how it ended. `linked` runs on success.
void linkAccount(Object* owner, const Ref<TamlingsAccount>& account, Fn<void()> linked = nullptr);

}  // namespace tamlings
