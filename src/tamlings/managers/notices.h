// Notices of the server come with any answer, often while the player is busy. They wait for a good moment in
// AchievementManager, RankUpManager and WeeklyRewardManager.
#pragma once
#include "tamlings/tamlings.h"

namespace tamlings {

// Hands over what every successful message of this type says, as long as the program runs. False: it does so
// already, and goes on with the `take` that it has.
bool collectNotices(const std::string& type, Fn<void(const Value& data)> take);

}  // namespace tamlings
