#include "sandbox/world.h"
#include <algorithm>

namespace sandbox {

// Regions, footsteps and entrances come from the source of the map: build/drawn/world/zones/village.json.
static const Value& landOf(int zone) {
    static std::map<int, Value> lands;
    const Value& place = gameData("world/places").at(std::to_string(zone));
    if (place.isNull()) throw Refusal{"Nobody has ever heard of that place."};
    Value& land = lands[zone];
    if (land.isNull()) {
        const std::string map = place["map"].toText();
        const size_t name = map.rfind('/') + 1;
        land = readJson("build/drawn/world/zones/" + map.substr(name, map.rfind('.') - name) + ".json");
    }
    return land;
}

// Spots that have been searched are empty for a while: "BushBerries 83/196" is replaced by "empty 83/196".
static void emptyPlaces(const Value& player, int zone, Value& to) {
    const std::string id = std::to_string(zone);
    const auto set = [&](const std::string& entity, const char* property, bool value) {
        to.add(Value()
                   .set("type", "setEntityProperty")
                   .set("data",
                        Value().set("entityName", entity).set("propertyName", property).set("value", value)));
    };
    for (const auto& [cell, hash, kind] : gameData("world/places").at(id)["search"].members()) {
        const int every = gameData("world/search")["places"].at(kind.text())["back_after"].toInt();
        if (!secondsLeft(player, "search." + id + "/" + cell, every)) continue;
        set(kind.toText() + " " + cell, "renderable", false);
        set(kind.toText() + " " + cell, "interactable", false);
        set("empty " + cell, "renderable", true);
    }
}
Value decorations(const Value& player, int zone) {
    Value all = Value::list();
    for (const Value& rule : gameData("world/decorations").at(std::to_string(zone)).items())
        if (holds(player, rule))
            for (const Value& one : rule["decorations"].items()) all.add(one);
    emptyPlaces(player, zone, all);
    return all;
}
Value mapMessage(const Value& player, int zone) {
    const Value& land = landOf(zone);
    return message("MAP", Value()
                              .set("url", gameData("world/places").at(std::to_string(zone))["map"])
                              .set("decorations", decorations(player, zone))
                              .set("regions", land["regions"])
                              .set("footsteps", land["footsteps"])
                              .set("requested_id", zone));
}

// Ways that are open only to some players.
static constexpr struct {
    int from, to;
    const char* fact;
} ways[] = {{2, 44, "open.44"},
            {3, 451, "topic.22.stairs"},
            {3, 200, "tutorial"},
            {200, 3, "tutorial"},
            {44, 3, "tutorial"}};  // Pell knows it

static bool canWalk(const Value& player, int to) {
    const int from = player["zone"].toInt();
    if (from == to) return true;
    for (const auto& way : ways)
        if (way.from == from && way.to == to) return fact(player, way.fact) > 0;
    return landOf(to)["zones_in"].has(Value::Key("from_" + std::to_string(from)));
}
void enter(Value& player, int zone) {
    const std::string id = std::to_string(zone);
    const Value& land = landOf(zone);
    const bool walks = canWalk(player, zone);
    if (!walks && !fact(player, "open." + id))
        throw Refusal{"There is no way to " + land["mapName"].toText() + " yet."};
    if (player["zone"].toInt() != zone) {
        // On a way that can also be walked, only a look at the travel agency's map tells that the player
        // travels.
        if (!walks || secondsLeft(player, "agency", 60)) count(player, "travel");
        countEach(player, "zones", "zone." + id);
    }
    player.set("zone", zone);
    addOnce(player, "unlocks", "zone." + id);
    for (const auto& [edition, hash, zones] : gameData("world/economy")["agency"].members())
        if (std::count(zones.items().begin(), zones.items().end(), Value(zone)) && edition != "locked")
            player.set("game", edition);
}

// ---- commands ------------------------------------------------------------------------------------

static Value load(const Call& call) {
    Value& player = call.player();
    const int asked = call.number(0);
    const int zone = asked > 0 ? asked : player["zone"].toInt();  // -1: back home from a friend's garden
    enter(player, zone);
    return answer({}, mapMessage(player, zone));
}
static Value decorate(const Call& call) {
    const int zone = call.number(0);
    return Value().set("map_id", zone).set("decorations", decorations(call.player(), zone));
}

static const Commands commands{{"/map/loadmap/", load},
                               {"/map/afterload/", [](const Call&) { return Value::list(); }}};
static const OlderCommands older{{"/map/decorations/", decorate}};

}  // namespace sandbox
