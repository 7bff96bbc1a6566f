// A character of the world that the player can talk to.
#pragma once
#include "tamlings/tamlings.h"

namespace tamlings {

struct TamlingsNPC {
    explicit TamlingsNPC(const Value& data = {});
    TamlingsNPC(int32_t id, std::string name) : id(id), name(std::move(name)) {}
    static TamlingsNPC guard(int32_t id, bool inBrindle);  // who helps new players
    int32_t id = 1;
    std::string name = "n/a", description = "n/a", headPath = "/noURL";
};

}  // namespace tamlings
