// The first quarter of an hour: appearance, name, first Tamling.
#include <algorithm>
#include "platform/base/clock.h"
#include "sandbox/commands.h"

namespace sandbox::tutorial {

// ---- appearance ----------------------------------------------------------------------------------

static const Value& option(const std::string& gender, const char* kind, int id) {
    for (const Value& one : gameData("avatars").at(gender).at(kind).items())
        if (one["avatar_id"].toInt() == id && one["unlocked"].toBool()) return one;
    throw Refusal{"That is not in your wardrobe."};
}
// The clothes, hair and skins to choose from.
static Value wardrobes(const Call& call) {
    call.player();  // needs a session
    Value all;
    for (const auto& gender : gameData("avatars").members()) {
        Value kinds;
        for (const auto& kind : gender.value.members()) {
            // Starting from an empty list keeps a kind in the answer even when none of its pieces
            // is unlocked.
            Value open = Value::list();
            for (const Value& one : kind.value.items())
                if (one["unlocked"].toBool()) open.add(one);
            kinds.set(kind.name, open);
        }
        all.set(gender.name, kinds);
    }
    return answer(all.members());
}
// Tidies the spaces while it copies: "blank" starts true, which drops leading spaces, and is true
// after a space, which drops the next ones. "  Ann   Lee " becomes "Ann Lee". The limit counts the
// tidied name, not the text as typed.
static std::string properName(std::string_view text, size_t longest) {
    std::string name;
    bool blank = true;
    for (const char c : text) {
        if (c == ' ' ? !blank : std::isalnum(uint8_t(c)) != 0) name += c;
        blank = c == ' ';
    }
    while (name.ends_with(' ')) name.pop_back();
    // Looks at the text and not at the name, because the loop has already left out the other
    // characters: "Bob!" would pass as "Bob". The cast to uint8_t matters, since std::isalnum is
    // undefined for most negative values.
    const bool plain =
        std::all_of(text.begin(), text.end(), [](char c) { return c == ' ' || std::isalnum(uint8_t(c)); });
    if (!plain || name.empty()) throw Refusal{"Letters, numbers and spaces only, please."};
    if (name.size() > longest) throw Refusal{"At most " + std::to_string(longest) + " letters, please."};
    return name;
}
// The words are gender, body, hair, color and, if the player gives one, a name. The checks stand
// before the first write to the player, so a refusal leaves the old look and name whole.
static Value setAvatar(const Call& call) {  // "/player_flash/setavatar/male/106/158/E0AC83/Robin"
    Value& player = call.player();
    const std::string gender = call.word(0), color = call.word(3);
    const Value &body = option(gender, "body", call.number(1)),
                &hair = option(gender, "hair", call.number(2));
    if (color.empty() || color.size() > 6 || color.find_first_not_of("0123456789ABCDEFabcdef") != color.npos)
        throw Refusal{"Nobody has such a skin."};
    // Has to be read before "avatar_set" is written below; the first choice is not counted as a
    // change of avatar.
    const bool first = !player["avatar_set"].toBool();
    if (call.words.size() > 4) {
        const std::string name = properName(call.word(4), 18);
        if (name.size() < 3) throw Refusal{"Your name is too short."};
        // The first name ends at the first space and the rest is the last name: "Ann Lee Fox"
        // gives "Ann" and "Lee Fox". properName has left single spaces, so the last name cannot
        // begin with one.
        player.set("name", name).set("first_name", name.substr(0, name.find(' ')));
        player.set("last_name", name.find(' ') == name.npos ? "" : name.substr(name.find(' ') + 1));
    }
    // These four members are stored and also sent back. A short color is filled up with zeros in
    // front to six digits, "AC83" to "00AC83".
    const Value look = Value()
                           .set("gender", gender)
                           .set("color", std::string(6 - color.size(), '0') + color)
                           .set("hair_sprite", hair["sprite"])
                           .set("body_sprite", body["sprite"]);
    for (const auto& [name, hash, value] : look.members()) player.set(name, value);
    player.set("hair_id", hair["avatar_id"]).set("body_id", body["avatar_id"]).set("avatar_set", true);
    if (!first) count(player, "avatar");
    return answer(Value(look).set("avatar", playerData(player)["avatar"]).members());
}

// ---- the first Tamling ---------------------------------------------------------------------------

// A player whose answer was lost gets the same Tamling again.
static Value award(const Call& call) {
    Value& player = call.player();
    // award sets "unnamed" to the new ID and name removes it, so until the Tamling has a name a
    // repeated call ends on the next line.
    const std::string unnamed = player["unnamed"].toText();
    if (!player["tamlings"].at(unnamed).isNull()) return answer({{"tamling", tamlingData(player, unnamed)}});
    const bool onceMore = player["run_mini_tutorial"].toBool();
    const auto owned = player["tamlings"].members();  // a copy: the list changes below
    if (!onceMore && fact(player, "tutorial")) throw Refusal{"You have already found each other."};
    if (!onceMore && !owned.empty()) return answer({{"tamling", tamlingData(player, owned[0].name)}});
    // It becomes the first of the team, and the others move up: a team has four places.
    for (const auto& tamling : owned)
        if (const int order = tamling.value["order"].toInt(); order >= 0)
            change(player, "tamlings", tamling.name,
                   [=](Value& t) { t.set("order", order < 3 ? order + 1 : -1); });
    // A species that the player has not met yet, if there is one.
    std::vector<Value> kinds = gameData("world/search")["first_tamlings"].items();
    const auto isOwned = [&](const Value& kind) {
        return std::ranges::any_of(
            owned, [&](const auto& tamling) { return tamling.value["tamling_id"].toInt() == kind.toInt(); });
    };
    // Erases only if at least one kind stays. With all of them owned the list would be empty, and
    // the dice would be asked for a number from 0 to -1.
    if (!std::ranges::all_of(kinds, isOwned)) std::erase_if(kinds, isOwned);
    const Value kind = kinds[size_t(platform::dice().whole(0, int(kinds.size()) - 1))];
    // Place 0 is free because the others have moved up; a given order keeps addTamling from
    // choosing a place itself.
    const int id = addTamling(player, Value().set("tamling_id", kind).set("level", 1).set("order", 0));
    player.set("run_mini_tutorial", false).set("unnamed", id);
    if (onceMore) {  // the lesson also brings the next rank, and gold for the dojo
        const int rank = player["level"].toInt();
        const int each = gameData("world/economy")["player"]["xp_of_rank"]["each"].toInt();
        // The product is the experience at which playerData says that this rank ends. With 10 for
        // "each", rank 3 ends at 120, so a player with 95 gains 25.
        gainRank(player, each * rank * (rank + 1) - player["xp"].toInt());
        earn(player, "gold", 100 - balance(player, "gold"));  // nothing if there is enough
    }
    return answer({{"tamling", tamlingData(player, std::to_string(id))}});
}
static Value name(const Call& call) {  // "/training/name/1001001/Biscuit"
    Value& player = call.player();
    const std::string said = properName(call.word(1), 20);
    change(player, "tamlings", call.word(0), [&](Value& tamling) { tamling.set("name", said); });
    player.remove("unnamed");
    return answer({{"player_tamling_id", call.number(0)}, {"name", said}});
}

// ---- finished lessons ----------------------------------------------------------------------------

static void seen(Value& player, const char* stat) {
    // Works on a copy and puts it back whole. A repeated call writes the same 1 again and does not
    // count up.
    Value stats = player["stats"];
    player.set("stats", stats.set(stat, 1));
}
static Value complete(const Call& call) {
    Value& player = call.player();
    if (player["tamlings"].size() == 0) throw Refusal{"You have not found a Tamling yet."};
    seen(player, "completed_tutorial");
    healTamlings(player);
    return Value::object();
}
static Value unlock(const Call& call, const char* key) {
    addOnce(call.player(), "unlocks", key);
    return answer();
}

// A path that ends in a slash is followed by the words that call.word and call.number read,
// counted from 0.
static const Commands commands{
    {"/player_flash/avatars", wardrobes},
    {"/player_flash/setavatar/", setAvatar},
    {"/tutorial/award", award},
    {"/training/name/", name},
    {"/player_flash/prophecy_seen", [](const Call& c) { return unlock(c, "seen.prophecy"); }},
    {"/player_flash/cutscene/666", [](const Call& c) { return unlock(c, "cutscene.666"); }},
    {"/achievements/run/BasicStat", [](const Call& c) {
         c.player();  // needs a session
         return answer();
     }}};
// These handlers return a bare object, where the ones above go through answer.
static const OlderCommands older{{"/tutorial/complete", complete},
                                 {"/tutorial/saw_tamling_die", [](const Call& c) {
                                      seen(c.player(), "saw_tamling_die");
                                      return Value::object();
                                  }}};

}  // namespace sandbox::tutorial
