// The card over a friend: their name, and what the player can do with them.
#pragma once
#include "tamlings/data/TamlingsFriends.h"

namespace tamlings {

// There is one card for neighbours and the player, one for people who have yet to answer an invitation, and
// one for everybody else. null for an empty place.
Ref<DisplayObject> neighbourCard(const Ref<TamlingsFriend>& person);

bool canInvite(const Ref<TamlingsFriend>& person);  // null: somebody new
void invite(const Ref<TamlingsFriend>& person);

}  // namespace tamlings
