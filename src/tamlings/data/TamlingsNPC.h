// Somebody in the world to talk with.
#pragma once
#include "tamlings/tamlings.h"

namespace tamlings {

struct TamlingsNPC {
    explicit TamlingsNPC(const Value& data = {});
    TamlingsNPC(int32_t id, std::string name) : id(id), name(std::move(name)) {}
    int32_t id = 1;
    std::string name = "n/a", description = "n/a", headPath = "/noURL";
};

}  // namespace tamlings
