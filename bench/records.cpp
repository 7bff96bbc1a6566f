// The game's records.
#include "bench.h"
#include "platform/data/json.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/data/TamlingsGlobals.h"

using namespace tamlings;

static Value manyCreatures() {
    const char* move =
        R"({"slot":0,"ability_id":104,"name":"Fireball","element_id":2,"base_dmg":17,"accuracy":0.9,
        "attack_swf":"/game/assets/effects/impact_fireball.swf","attack_class":"EffectImpactFireball"})";
    Value creature =
        parseJson(R"({"tamling_id":2,"evolution":2,"evolution_name":"Scorchorn","element":2,"game":"brindle",
        "sprite_avatar":"/game/assets/tamlings/scorchorn_avatar.png","sprite_back":"/game/assets/tamlings/scorchorn_back.png",
        "max_health":66,"current_health":39,"speed":18,"magical_attack":20,"physical_attack":17,"magical_defense":14,
        "physical_defense":15,"base_speed":18,"base_magical_attack":20,"base_physical_attack":17,"order":-1,
        "xp":{"xp":91,"xp_needed":260},"relics":[{"slot":0,"relic_id":1,"attributes":{"speed":1}}]})")
            .value;
    Value moves = Value::list(), list = Value::list();
    for (int slot = 0; slot < 4; ++slot) moves.add(parseJson(move).value.set("slot", slot));
    creature.set("abilities", moves);
    for (int i = 0; i < 3000; ++i) list.add(creature.set("player_tamling_id", i).set("level", 1 + i % 35));
    return list;
}

BUDGET("a roster of 3,000 creatures arrives", 50, "ms") {
    const Value list = manyCreatures();
    return steady(9, [&] {
        const TamlingsGlobals globals;
        TamlingsGlobals::player->tamlingsNew.updateFromArray(list);
    });
}
BUDGET("one creature of 3,000 changes", 5, "us") {
    const TamlingsGlobals globals;
    auto& roster = TamlingsGlobals::player->tamlingsNew;
    roster.updateFromArray(manyCreatures());
    const Value change = Value().set("p", 1500).set("l", 12).set("x", Value().set("xp", 5));
    return steady(99, [&] {
        for (int i = 0; i < 1000; ++i) roster.updateFromObject(change);
    });
}
