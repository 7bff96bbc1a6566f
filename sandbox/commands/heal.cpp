// Healing the player's team: by the healer, or at once for platinum.
#include <algorithm>
#include "sandbox/commands.h"

namespace sandbox::heal {

static const Value& price(const char* what) { return gameData("world/economy")["PRICES"].at(what); }

static void healAll(Value& player) {
    healTamlings(player);
    player.set("capture_charges", gameData("world/economy")["captures"]["charges"]);
    Value stats = player["stats"];
    player.set("stats", stats.set("complete_heals", stats["complete_heals"].toInt() + 1));
    count(player, "heal");
}

// The healer's price: nothing for the first visit in half an hour, then a little virtue. A team that cannot
// fight is always healed.
static void payHealer(Value& player, const Value& rules) {
    int hurt = 0, standing = 0;
    for (const auto& [id, hash, tamling] : player["tamlings"].members()) {
        if (tamling["order"].toInt() < 0) continue;
        hurt += tamling["hurt"].toDouble() > 0;
        standing += tamling["hurt"].toDouble() < 1;
    }
    if (hurt && standing) {
        const int wait = secondsLeft(player, "heal", rules["free_every"].toInt());
        const int cost = hurt * rules["each_hurt"].toInt();
        if (!wait)
            stamp(player, "heal");
        else if (balance(player, "virtue") >= cost)
            pay(player, "virtue", cost);
        else
            throw Refusal{"That takes " + std::to_string(cost) + " Virtue. It is free again in " +
                          (wait < 60 ? "a minute." : std::to_string(wait / 60 + 1) + " minutes.")};
    }
}
// Elsewhere healing has the price on the game's own button. The command is the same, so a player counts as
// being at the healer's if one has just greeted them.
static Value heal(const Call& call) {
    Value& player = call.player();
    const Value& rules = gameData("world/economy")["virtue"]["heal"];
    if (since(player, "healer") < rules["healer_waits"].toInt())
        payHealer(player, rules);
    else
        pay(player, "virtue", rules["anywhere"].toInt());
    healAll(player);
    const int next = secondsLeft(player, "heal", rules["free_every"].toInt());
    return answer({{"virtue", virtueData(player)}},
                  message("PLAYER", Value().set("seconds_until_heal", next)));
}
static Value healForPlatinum(const Call& call) {
    Value& player = call.player();
    // Nobody pays for Tamlings that are well: only the answer to the last payment may have been lost.
    const bool hurt = std::ranges::any_of(player["tamlings"].members(), [](const auto& tamling) {
        return tamling.value["hurt"].toDouble() > 0;
    });
    const int cost = hurt ? price("complete_heal").toInt() : 0;
    pay(player, "platinum", cost);
    healAll(player);
    return answer({{"spent_platinum", cost}});
}
static Value healOne(const Call& call) {
    Value& player = call.player();
    pay(player, "platinum", price("tamling_heal").toInt());
    change(player, "tamlings", call.word(0), [](Value& t) { t.remove("hurt"); });
    return answer({{"pmid", call.number(0)}, {"spent_platinum", price("tamling_heal")}});
}

static const Commands commands{{"/player_flash/heal", heal},
                               {"/player_flash/heal_platinum", healForPlatinum},
                               {"/player_flash/heal_tamling_platinum/", healOne}};

}  // namespace sandbox::heal
