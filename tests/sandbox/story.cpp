// Plays the whole story as a player would: on foot, with the answers that people offer, and with real fights.
// Only the team is stronger.
#include <deque>
#include <set>
#include "fighter.h"
#include "platform/data/json.h"

namespace {

Value file(const std::string& path) { return json(fileText(path)); }

// Zones that can be reached on foot, from the entrances of the maps. Conversations lead to boats and stairs.
std::map<int, std::set<int>> ways() {
    std::map<int, std::set<int>> all{{3, {200, 451}}, {200, {3}}, {451, {3}}};
    for (const char* map : {"village", "forest", "ruins", "shore", "rookmere", "jungle"}) {
        const Value zone = file(std::string("build/drawn/world/zones/") + map + ".json");
        for (const auto& [name, hash, cell] : zone["zones_in"].members())
            if (name.starts_with("from_")) all[std::stoi(name.substr(5))].insert(zone["id"].toInt());
    }
    return all;
}

struct Hero {
    Driver d;
    Sandbox box;
    int zone;
    explicit Hero(const std::string& beginner = "new") : zone(beginner == "new" ? 2 : 300) {
        box.enter(beginner);
        ask("/npc/talk/128/tutorial_complete");
        ask("/tutorial/award");
        Value team = Value::object();
        const int first = box.player()["pid"].toInt() * 1000 + 1;
        for (int i = 0; i < 4; ++i)
            team.set(std::to_string(first + i),
                     Value().set("tamling_id", 2 + i).set("level", 35).set("order", i));
        box.set(Value().set("tamlings", team));
        ask("/tutorial/complete");
    }
    // The messages of an answer, by type.
    Value ask(const std::string& path) {
        Value all = Value::object();
        for (const Value& m : box.ask(path + "?PHPSESSID=me").items())
            if (m.at(1).toBool()) all.set(m.at(0).text(), m.at(2));
        for (const Value& quest : all["ACHIEVEMENTS"].items()) done.insert(quest["aid"].toInt());
        return all;
    }
    bool goTo(int target) {
        static const auto roads = ways();
        std::map<int, int> from{{zone, zone}};
        for (std::deque<int> next{zone}; !next.empty() && !from.count(target); next.pop_front())
            if (roads.count(next.front()))
                for (const int there : roads.at(next.front()))
                    if (from.try_emplace(there, next.front()).second) next.push_back(there);
        if (!from.count(target)) return false;
        std::deque<int> way;
        for (int at = target; at != zone; at = from[at]) way.push_front(at);
        for (const int there : way) {
            if (!ask("/map/loadmap/" + std::to_string(there)).has("MAP")) return false;
            zone = there;
        }
        return true;
    }
    // Greets a character, and follows every answer that leads to another one.
    bool hears(const std::string& who, const std::string& topic) {
        for (int visit = 0; visit < 3; ++visit) {
            std::set<std::string> heard;
            for (std::deque<std::string> next{""}; !next.empty(); next.pop_front()) {
                if (!heard.insert(next.front()).second) continue;
                const Value said = ask("/npc/talk/" + who + "/" + next.front())["RESULT"]["response"];
                for (const Value& choice : said["choices"].items()) {
                    const std::string name = choice["response_name"].toText();
                    if (name != "next" && name.find("flash_") == name.npos) next.push_back(name);
                }
                if (next.front() == topic) return true;
            }
            if (box.player()["facts"].at("topic." + who + "." + topic).toInt()) return true;
        }
        return false;
    }
    bool beats(const std::string& command) {
        for (int attempt = 0; attempt < 5; ++attempt) {
            Value rested = box.player()["tamlings"];
            for (const auto& t : Value(rested).members()) rested.set(t.name, Value(t.value).set("hurt", 0));
            box.set(Value().set("tamlings", rested));
            const Value place = ask(command)["RESULT"];
            if (!place.has("game_id")) return false;
            const auto fight = make<Player>(box, place);
            fight->turn = [f = fight.get()] { f->useMove(f->strongest()); };
            d.until([&] { return fight->has("GAME_RESULT"); }, 600);
            for (const Value& m : fight->last["GAME_RESULT"]["messages"].items())
                if (m.at(0).text() == "ACHIEVEMENTS")
                    for (const Value& quest : m.at(2).items()) done.insert(quest["aid"].toInt());
            if (fight->last["GAME_RESULT"]["winner_pid"] == place["pid"]) return true;
        }
        return false;
    }
    std::set<int> done;
};

}  // namespace

static void follow(Hero& hero, const std::vector<Value>& story) {
    const Value people = file("sandbox/data/world/people.json");
    const std::map<std::string, int> shrines{{"earth", 44},      {"nature", 2}, {"wind", 200}, {"water", 100},
                                             {"lightning", 200}, {"fire", 44},  {"zir", 451}};
    for (const Value& quest : story) {
        CAPTURE(quest["name"].toText());
        const Value shown = hero.ask("/quests/main")["PLAYER_QUEST_LINE"]["story"];
        REQUIRE(shown["aid"] == quest["aid"]);
        const std::string what = quest["counts"].toText(), word = what.substr(0, what.find('.')),
                          rest = what.substr(word.size() + 1);
        if (word == "topic") {
            const std::string who = rest.substr(0, rest.find('.'));
            for (const Value& person : people.items())
                if (person["id"].toText() == who) CHECK(hero.goTo(person["zone"].toInt()));
            CHECK(hero.hears(who, rest.substr(who.size() + 1)));
        }
        if (word == "open") CHECK((hero.goTo(2) && hero.hears("34", "twice")));
        if (word == "zone") CHECK(hero.goTo(std::stoi(rest)));
        if (word == "boss") {
            CHECK(hero.goTo(shrines.at(rest)));
            CHECK(hero.beats(rest == "zir" ? "/map/spawn_zir" : "/map/spawn_boss/" + rest));
        }
        REQUIRE(hero.done.count(quest["aid"].toInt()));
    }
}

// The other edition has its own errands until the player sails to Appleford.
static std::vector<Value> story(bool beyondFog) {
    std::vector<Value> all;
    const Value quests = file("sandbox/data/world/quests.json");
    for (const Value& quest : quests["story"].items())
        if (beyondFog == quest["when"].has("topic.128.tutorial_complete.rk")) all.push_back(quest);
    return all;
}

TEST_CASE("story: can be played from the silent bell to the last boss") {
    Hero hero;
    follow(hero, story(false));
}
TEST_CASE("story: begins with the mayor in the other edition, and leads to the bell") {
    Hero hero("rookmere");
    std::vector<Value> errands = story(true);
    errands.push_back(story(false).front());
    follow(hero, errands);
}
