// Healing the player's team.
#include "sandbox/commands.h"

namespace sandbox {

static Value healForPlatinum(const Call& call) {
    static const int price = readJson("sandbox/data/world/economy.json")["PRICES"]["complete_heal"].toInt();
    Value& player = call.player();
    pay(player, "platinum", price);
    for (const auto& tamling : Value(player["tamlings"]).members())
        change(player, "tamlings", tamling.name, [](Value& t) { t.remove("hurt"); });
    return answer({{"spent_platinum", price}});
}

static const Commands commands{{"/player_flash/heal_platinum", healForPlatinum}};

}  // namespace sandbox
