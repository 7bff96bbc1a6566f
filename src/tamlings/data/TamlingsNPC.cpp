/*
 * Fills a character from a Value or, for a guard, from fixed texts.
 */
#include "tamlings/data/TamlingsNPC.h"

namespace tamlings {

TamlingsNPC::TamlingsNPC(const Value& data) {
    data.read("id", id);
    data.read("name", name);
    data.read("description", description);
    data.readFilled("head_path", headPath);
}
// inBrindle sets name and picture; the id is the caller's, and description stays "n/a".
TamlingsNPC TamlingsNPC::guard(int32_t id, bool inBrindle) {
    TamlingsNPC guard(id, inBrindle ? "Forest Guard" : "Jungle Guard");
    guard.headPath = inBrindle ? "/game/assets/npc/ForestGuard.png" : "/game/assets/npc/JungleGuard.png";
    return guard;
}

}  // namespace tamlings
