#pragma once
#include <string>

namespace tamlings {

// "Mira's", "James'"
inline std::string possessive(const std::string& name) {
    const bool hisses = name.ends_with('s') || name.ends_with('S');
    return name + (hisses ? "'" : "'s");
}

}  // namespace tamlings
