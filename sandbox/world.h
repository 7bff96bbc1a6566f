// Places: where somebody is, where they may go, and what a place looks like to them; and who else there is.
#pragma once
#include "sandbox/commands.h"

namespace sandbox {

Value mapMessage(const Value& player, int zone);   // "MAP"
Value decorations(const Value& player, int zone);  // what the player's deeds have changed there
void enter(Value& player, int zone);               // refused if there is no way

Value friendsOf(const Value& player);  // "FRIENDS"

}  // namespace sandbox
