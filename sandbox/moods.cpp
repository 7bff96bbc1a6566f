#include "sandbox/moods.h"
#include <map>

namespace sandbox {

static std::map<std::string, Mood> moods;

void setMood(const std::string& where, const Mood& mood) { moods[where] = mood; }
Mood takeMood(const std::string& where) {
    if (where.starts_with("/sandbox/")) return {};           // else nobody could end it
    for (auto m = moods.rbegin(); m != moods.rend(); ++m) {  // the longest of those that fit comes first
        if (!where.starts_with(m->first)) continue;
        const Mood mood = m->second;
        if (m->second.times > 0 && --m->second.times == 0) moods.erase(std::prev(m.base()));
        return mood;
    }
    return {};
}
void forgetMoods() { moods.clear(); }

}  // namespace sandbox
