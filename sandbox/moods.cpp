#include "sandbox/moods.h"
#include <map>

namespace sandbox {

static std::map<std::string, Mood> moods;

void setMood(const std::string& where, const Mood& mood) { moods[where] = mood; }
Mood takeMood(const std::string& where) {
    if (where.starts_with("/sandbox/")) return {};  // or no command could end the mood
    // The longest match comes first.
    for (auto row = moods.rbegin(); row != moods.rend(); ++row) {
        if (!where.starts_with(row->first)) continue;
        const Mood mood = row->second;
        const bool last = mood.times == 1;
        if (mood.times > 1) --row->second.times;
        if (last) moods.erase(std::prev(row.base()));
        return mood;
    }
    return {};
}
void forgetMoods() { moods.clear(); }

}  // namespace sandbox
