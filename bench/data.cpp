// Data from servers and files.
#include "bench.h"
#include <map>
#include "platform/data/amf3.h"
#include "../tests/peer.h"

// 3,000 creatures with about 60 members each.
static Value roster() {
    const Value creature = parseJson(R"({"player_tamling_id":1,"level":12,"tamling_id":2,"evolution":2,
        "evolution_name":"Scorchorn","element":2,"game":"brindle","nickname":null,"favourite":false,
        "sprite_avatar":"/game/assets/tamlings/scorchorn_avatar.png","sprite_back":"/game/assets/tamlings/scorchorn_back.png",
        "max_health":66,"current_health":39,"speed":18,"magical_attack":20,"physical_attack":17,"magical_defense":14,
        "physical_defense":15,"base_speed":18,"base_magical_attack":20,"base_physical_attack":17,"order":-1,
        "xp":{"xp":91,"xp_needed":260},"relics":[{"slot":0,"relic_id":1,"attributes":{"speed":1}}],"abilities":[
        {"slot":0,"ability_id":104,"name":"Fireball","element_id":2,"base_dmg":17,"accuracy":0.9,"attack_class":"EffectImpactFireball"},
        {"slot":1,"ability_id":105,"name":"Ember","element_id":2,"base_dmg":12,"accuracy":0.95,"attack_class":"EffectImpactEmber"},
        {"slot":2,"ability_id":12,"name":"Tackle","element_id":0,"base_dmg":9,"accuracy":1,"attack_class":"EffectImpactTackle"},
        {"slot":3,"ability_id":77,"name":"Growl","element_id":0,"base_dmg":0,"accuracy":0.8,"attack_class":"EffectImpactGrowl"}]})")
                               .value;
    Value list = Value::list();
    for (int i = 0; i < 3000; ++i) {
        Value c = creature;
        list.add(c.set("player_tamling_id", 100000 + i).set("level", 1 + i % 35));
    }
    return list;
}

// Fills the standard library's maps with about as many members. Reading takes turns with this, because a virtual
// machine may be half as fast for several seconds.
static void fillMaps() {
    for (int i = 0; i < 3000; ++i) {
        std::map<std::string, std::string> members;
        for (int k = 0; k < 60; ++k) members["member" + std::to_string(k)] = "value";
    }
}

BUDGET("3,000 creatures read from JSON", 0.75, "of std::map's time") {
    const std::string text = toJson(roster());
    return ratio(
        40, [&] { parseJson(text); }, fillMaps);
}
BUDGET("3,000 creatures written as JSON", 20, "ms") {
    const Value list = roster();
    return steady(9, [&] { toJson(list); });
}
BUDGET("3,000 creatures read from AMF 3", 0.75, "of std::map's time") {
    const std::string data = toAmf3(roster());
    return ratio(
        40, [&] { parseAmf3(data); }, fillMaps);
}
BUDGET("3,000 creatures written as AMF 3", 20, "ms") {
    const Value list = roster();
    return steady(9, [&] { toAmf3(list); });
}

BUDGET("a small command and its answer over an open connection", 1, "ms") {
    Peer server([](const Peer::Line& l) {
        while (!l.read().empty()) l.write("HTTP/1.1 200 OK\r\nContent-Length: 2\r\n\r\n[]");
    });
    const auto owner = make<Container>();
    return steady(20, [&] {
        bool answered = false;
        http(owner.get(), {.url = server.url("/command"), .post = true}, [&] { answered = true; });
        while (!answered && awaitJob(1)) deliverJobs();
    });
}
