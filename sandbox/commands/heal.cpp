// Healing the player's team.
#include "sandbox/commands.h"

namespace sandbox {

static Value healForPlatinum(const Call&) {
    Value player = memory()["PLAYER"], valor = player["valor"], tamlings = Value::list();
    const int price = memory()["PRICES"]["complete_heal"].toInt(), left = valor["amount"].toInt() - price;
    if (left < 0) return Value::list({refusal("You do not have enough Platinum.")});
    for (Value t : player["tamlings"].items()) {
        t.remove("hurt");
        tamlings.add(t);
    }
    player.set("tamlings", tamlings).set("valor", valor.set("amount", left));
    memory().set("PLAYER", player);
    return Value::list({result({{"spent_platinum", price}})});
}

static const Commands commands{{"/player_flash/heal_platinum", healForPlatinum}};

}  // namespace sandbox
