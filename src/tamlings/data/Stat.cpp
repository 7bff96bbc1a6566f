/*
 * Matches the server's stat keys to places in STATS and words attributes for the player.
 * effectLines asks statOf first, then tries the few effects that aren't stats; a key that neither
 * knows gives no line.
 */
#include "tamlings/data/Stat.h"

namespace tamlings {

int statOf(std::string_view key) {
    for (int i = 0; i < Stat::Count; ++i)
        if (STATS[i].key.text == key) return i;
    return -1;
}

std::vector<std::string> effectLines(const Value& attributes) {
    std::vector<std::string> lines;
    for (const auto& [key, hash, value] : attributes.members()) {
        const std::string amount = value.toText();
        // A negative amount brings its own sign: "5" becomes " +5", "-5" becomes " -5".
        const std::string change = (amount.find('-') == amount.npos ? " +" : " ") + amount;
        if (const int stat = statOf(key); stat >= 0)
            lines.push_back(STATS[stat].name + change);
        else if (key == "health")
            lines.push_back("Health" + change);
        else if (key == "xp")
            lines.push_back("XP +" + amount);
        else if (key == "sleep_immune")
            lines.push_back("Sleep Immunity");
        else if (key == "confuse_immune")
            lines.push_back("Confuse Immunity");
        else if (key == "poison_immune")
            lines.push_back("Poison Immunity");
    }
    return lines;
}

}  // namespace tamlings
