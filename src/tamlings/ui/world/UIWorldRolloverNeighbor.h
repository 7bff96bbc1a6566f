// What opens over a friend's card: who it is, and what one can do together.
#pragma once
#include "tamlings/data/TamlingsFriends.h"

namespace tamlings {

// One card for neighbours and the player, one for people whose answer is awaited, one for everybody else;
// none for an empty place.
Ref<DisplayObject> neighbourCard(const Ref<TamlingsFriend>& person);

bool canInvite(const Ref<TamlingsFriend>& person);  // also somebody who is not known yet
void invite(const Ref<TamlingsFriend>& person);

}  // namespace tamlings
