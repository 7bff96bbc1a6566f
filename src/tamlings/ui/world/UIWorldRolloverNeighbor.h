// What opens over a friend's card: who it is, and what one can do together.
#pragma once
#include "tamlings/data/TamlingsFriends.h"

namespace tamlings {

// For neighbours and the player; for those whose answer is awaited; for everybody else. Nobody has none.
Ref<DisplayObject> neighbourCard(const Ref<TamlingsFriend>& person);

bool canInvite(const Ref<TamlingsFriend>& person);  // also somebody who is not known yet
void invite(const Ref<TamlingsFriend>& person);

}  // namespace tamlings
