// Zones: where a player is and may go, what has changed there for this player, and who else is there.
#pragma once
#include "sandbox/commands.h"

namespace sandbox {

Value mapMessage(const Value& player, int zone);   // "MAP"
Value decorations(const Value& player, int zone);  // what the player's deeds have changed there
void enter(Value& player, int zone);               // refused if there is no way

Value friendsOf(const Value& player);  // "FRIENDS"

}  // namespace sandbox
