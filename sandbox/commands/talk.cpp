// What characters say, and the gifts that come with it, from data/world/people.json.
#include <algorithm>
#include "sandbox/commands.h"

namespace sandbox::talk {

static const Value& person(int id) {
    for (const Value& one : gameData("world/people").items())
        if (one["id"].toInt() == id) return one;
    throw Refusal{"Nobody has anything to say."};
}
static const Value& topicOf(const Value& who, const std::string& name) {
    const Value& own = who["topics"].at(name);
    if (!own.isNull() || !who.has("otherwise_like")) return own;
    return topicOf(person(who["otherwise_like"].toInt()), name);
}

// The greeting depends on the player's deeds. "talk" counts how often this character has greeted them.
static std::string greeting(const Value& player, const Value& who) {
    for (const Value& rule : who["greetings"].items()) {
        Value own = Value::object();
        for (const auto& [when, hash, facts] : rule.members()) {
            Value named = Value::object();
            for (const auto& [fact, hash, times] : facts.members())
                named.set(fact == "talk" ? "talk." + who["id"].toText() : fact, times);
            own.set(when, named);
        }
        if (holds(player, own)) return rule["topic"].toText();
    }
    return "";
}

static Value talk(const Call& call) {
    Value& player = call.player();
    const Value& who = person(call.number(0));
    const std::string id = who["id"].toText(), gift = "gift." + id;
    std::string name = call.word(1);
    if (name.empty()) {
        countEach(player, "people", "talk." + id);
        count(player, "talk");
        name = greeting(player, who);
    }
    // Players who begin in Rookmere get the same lessons in another wood.
    if (player["game"].text() == "rk" && !topicOf(who, name + ".rk").isNull()) name += ".rk";
    const Value& topic = topicOf(who, name);
    if (topic.isNull()) throw Refusal{"Nobody has anything to say."};
    count(player, "topic." + id + "." + name);
    if (topic.has("gives") && !fact(player, gift)) {
        count(player, gift);
        const Value reward = give(player, topic["gives"]);
        tell(player, message("REWARD",
                             Value().set("reward", Value(reward).set("message", "A present from " +
                                                                                    who["name"].toText()))));
    }
    if (topic.has("takes")) {
        Value held = player["items"];
        held.remove(topic["takes"].toText());
        player.set("items", held);
    }
    if (topic.has("unlocks") && addOnce(player, "unlocks", topic["unlocks"]))
        tell(player, message("PLAYER", Value().set("unlocks", player["unlocks"])));

    Value choices = Value::list();
    for (const Value& choice : topic["choices"].items()) {
        if (!holds(player, choice)) continue;
        if (choice["response_name"].text() == "flash_heal") stamp(player, "healer");
        // Each gift is given only once.
        if (!fact(player, gift) || !topicOf(who, choice["response_name"].toText()).has("gives"))
            choices.add(choice);
    }
    return answer(
        {{"response", Value().set("response_texts", topic["response_texts"]).set("choices", choices)}});
}

static const Commands commands{{"/npc/talk", talk}};

}  // namespace sandbox::talk
