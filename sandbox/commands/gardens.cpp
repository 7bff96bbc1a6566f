// Friends' gardens, where a visitor can help once a day.
#include <algorithm>
#include "sandbox/commands.h"
#include "sandbox/world.h"

namespace sandbox::gardens {

constexpr int garden = 203;
static const Value& virtueRules() { return gameData("world/economy")["virtue"]; }

// ---- the gardens ---------------------------------------------------------------------------------

// Another player's garden: a layout from build/drawn/world/houses.json, with that player's team.
static Value gardenOf(const Value& player) {
    static const Value sprites = readJson("build/drawn/world/zones/garden.json")["sprites"];
    static constexpr const char* roomy[] = {"201", "203", "205", "211", "212"};  // places for four Tamlings
    const int pid = player["pid"].toInt();
    const Value team = teamData(player), who = Value().set("pid", pid).set("fbid", player["fbid"]),
                &like = gameData("world/houses").at(roomy[size_t(pid) % std::size(roomy)]);
    const auto with = [&](Value trigger, const Value& data) { return trigger.set("actionData", data); };
    const std::string give = "Give " + player["first_name"].toText() + " Virtue";

    Value things = like.at(0), data = things["data"], entities = Value::list();
    size_t tamlings = 0, hearts = 0, places = 0;
    std::vector<Value> patients;
    for (Value entity : data["entities"].items()) {
        if (entity["special"] == "virtueIcon") {  // above the player
            entity.set("tt", give).set("trigger", with(entity["trigger"], who));
        } else if (entity.has("special")) {  // the heart above a Tamling, after all of them
            if (hearts == patients.size()) continue;
            const Value& patient = patients[hearts++];
            entity.set("tt", patient["tt"]).set("trigger", patient["trigger"]);
        } else if (entity.has("trigger")) {
            ++places;
            if (tamlings == team.size()) continue;
            const Value& tamling = team.at(tamlings++);
            const std::string file = tamling["sprite_house"].toText(), name = tamling["name"].toText();
            const auto picture = std::ranges::find_if(sprites.members(), [&](const Value::Member& sprite) {
                return file.ends_with("/" + sprite.value["relative_path"].toText());
            });
            if (picture == sprites.members().end()) continue;
            // Pictures are placed by their upper edge, so taller ones must move up to stand on the same
            // ground.
            const int up =
                picture->value["reg_y"].toInt() - sprites.at(entity["gsid"].toText())["reg_y"].toInt();
            entity.set("gsid", Value(picture->name).toInt())
                .set("wx", entity["wx"].toDouble() - up)
                .set("wy", entity["wy"].toDouble() - up)
                .set("tt", "Heal " + name)
                .set("name", name)
                .set("trigger", with(entity["trigger"],
                                     Value(who).set("player_tamling_id", tamling["player_tamling_id"])));
            patients.push_back(entity);
        }
        entities.add(entity);
    }
    things.set("data", data.set("entities", entities));

    // The last shadows are those of the Tamlings.
    Value ground = like.at(2), dark = ground["data"];
    std::vector<Value> shadows = dark["entities"].items();
    shadows.resize(shadows.size() - (places - tamlings));
    ground.set("data", dark.set("entities", Value::list(shadows)));

    Value host = like.at(1), stands = host["data"], vars = stands["vars"];
    const std::string name = player["first_name"].toText();
    vars.set("name", name).set("tt", give).set("trigger", with(vars["trigger"], who));
    host.set("data", stands.set("vars", vars)
                         .set("gender", player["gender"])
                         .set("skinColor", player["color"])
                         .set("clothesPath", player["body_sprite"])
                         .set("hairPath", player["hair_sprite"]));
    return Value::list({things, host, ground});
}
static Value gardenOf(int pid) {
    if (const Value& house = gameData("world/houses").at(std::to_string(pid)); !house.isNull()) return house;
    const Value* player = playerOf(pid);
    if (!player || !player->has("name")) throw Refusal{"Nobody is at home."};
    return gardenOf(*player);
}

// ---- visits --------------------------------------------------------------------------------------

static Value visit(const Call& call) {  // "/neighbors/visit/201"
    Value& player = call.player();
    const Value house = gardenOf(call.number(0));
    const int zone = call.words.size() > 1 ? call.number(1) : garden;
    if (zone != garden) throw Refusal{"The door is closed. Somebody is singing behind it."};
    Value land = mapMessage(player, zone).at(2);
    land.remove("requested_id");
    Value decorations = Value::list();
    for (const Value& one : house.items()) {
        if (!secondsLeft(player, "help." + call.word(0), 86'400)) {
            decorations.add(one);
            continue;
        }
        // After the visitor's help nothing there needs help for a day.
        Value data = one["data"], vars = data["vars"], entities = Value::list();
        for (Value entity : data["entities"].items()) {
            if (entity.has("special")) continue;
            entity.remove("trigger");
            if (entity.has("tt")) entity.set("tt", entity["name"]);
            entities.add(entity);
        }
        vars.remove("trigger");
        if (vars.isObject()) data.set("vars", vars.set("tt", vars["name"]));
        if (data.has("entities")) data.set("entities", entities);
        decorations.add(Value(one).set("data", data));
    }
    count(player, "visit");
    const Value& rules = virtueRules()["friends"];
    return land.set("decorations", decorations)
        .set("virtue_for_heal", rules["virtue_for_heal"])
        .set("gems_for_virtue", rules["gems_for_virtue"]);
}

// ---- help ----------------------------------------------------------------------------------------

static Value& helping(const Call& call) {
    Value& player = call.player();
    const std::string help = "help." + call.form["pid"].toText();
    if (call.form["pid"].toInt() == player["pid"].toInt()) throw Refusal{"You are at home."};
    if (secondsLeft(player, help, 86'400))
        throw Refusal{"You have already helped here today. Come back tomorrow."};
    stamp(player, help);
    count(player, "kind");
    return player;
}
static Value healTheirs(const Call& call) {  // earns virtue
    Value& player = helping(call);
    const Value id = call.form["player_tamling_id"], house = gardenOf(call.form["pid"].toInt());
    const auto lives = [&](const Value& entity) {
        return entity["trigger"]["actionData"]["player_tamling_id"].toInt(-1) == id.toInt();
    };
    if (!std::ranges::any_of(house.at(0)["data"]["entities"].items(), lives))
        throw Refusal{"It does not live here."};
    if (Value* host = playerOf(call.form["pid"].toInt())) {
        change(*host, "tamlings", id.toText(), [](Value& tamling) { tamling.remove("hurt"); });
        host->set("news_of_help", true);
    }
    const int room = virtueData(player)["limit"].toInt() - balance(player, "virtue");
    earn(player, "virtue", std::clamp(room, 0, virtueRules()["friends"]["virtue_for_heal"].toInt()));
    return answer();
}
static Value giveVirtue(const Call& call) {  // costs one virtue, and earns a Tamling Gem
    Value& player = helping(call);
    gardenOf(call.form["pid"].toInt());  // refuses unknown players
    const Value& rules = virtueRules()["friends"];
    pay(player, "virtue", rules["they_get"].toInt());
    earn(player, "tamling_gems", rules["gems_for_virtue"].toInt());
    if (Value* host = playerOf(call.form["pid"].toInt())) {
        refresh(*host);
        earn(*host, "virtue", rules["they_get"].toInt());
        host->set("news_of_help", true);
    }
    const Value held = Value().set("amount", player["tamling_gems"]);
    return answer({}, message("PLAYER", Value().set("tamling_gems", held).set("virtue", virtueData(player))));
}

static const Commands commands{{"/player_flash/heal_neighbor_tamling", healTheirs},
                               {"/player_flash/give_neighbor_virtue", giveVirtue}};
static const OlderCommands older{{"/neighbors/visit/", visit}};

}  // namespace sandbox::gardens
