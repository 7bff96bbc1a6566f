// Plays the whole story as a player would: on foot, with the answers that people offer, and with a team that
// is found, trained and healed on the way. Nothing is bought.
#include <deque>
#include <set>
#include "fighter.h"
#include "platform/data/json.h"

namespace {

// The paths are relative, so the tests must run from the folder that holds both build and sandbox.
Value file(const std::string& path) { return json(fileText(path)); }

// Zones that can be reached on foot, from the entrances of the maps. Conversations lead to boats and stairs.
std::map<int, std::set<int>> ways() {
    // Each zone is listed with those it leads to. These few are given by hand, and the entrances
    // found in the maps are added to them.
    std::map<int, std::set<int>> all{{3, {200, 451}}, {200, {3}}, {451, {3}}};
    for (const char* map : {"village", "forest", "ruins", "shore", "rookmere", "jungle"}) {
        const Value zone = file(std::string("build/drawn/world/zones/") + map + ".json");
        // An entrance tells where one comes from, so the way is stored under that other zone:
        // "from_2" in the map with the id 3 adds 3 to the set of 2. The first 5 characters are
        // "from_".
        for (const auto& [name, hash, cell] : zone["zones_in"].members())
            if (name.starts_with("from_")) all[std::stoi(name.substr(5))].insert(zone["id"].toInt());
    }
    return all;
}

// A player with a server of its own, who acts by commands and fights. Two members mirror what the
// server knows and must stay in step with it: zone, from which goTo plans its way, and done, the
// numbers of the finished quests, which tells follow what it may skip and when a boss is beaten.
struct Hero {
    Driver d;
    Sandbox box;
    int zone;
    explicit Hero(const std::string& beginner = "new") : zone(beginner == "new" ? 2 : 300) {
        box.enter(beginner);
        ask("/npc/talk/128/tutorial_complete");
        // Brings the first Tamling, without which there would be no team for the fights to come.
        ask("/tutorial/award");
        ask("/tutorial/complete");
    }
    // The messages of an answer, by type.
    Value ask(const std::string& path) {
        // Messages that report a failure are left out, so a caller can test for success with has,
        // as goTo does with MAP.
        Value all = Value::object();
        for (const Value& m : box.ask(path + "?PHPSESSID=me").items())
            if (m.at(1).toBool()) all.set(m.at(0).text(), m.at(2));
        for (const Value& quest : all["ACHIEVEMENTS"].items()) done.insert(quest["aid"].toInt());
        return all;
    }
    // Searches in breadth, so the way has the fewest zones. Each zone found is stored with the one
    // before it, and the start with itself, which marks it as seen. If 2 leads to 3 and 3 to 200,
    // the way from 2 to 200 is read backwards as 200, 3 and walked as 3, 200. Without a way nobody
    // moves. A target equal to the zone gives an empty way and true.
    bool goTo(int target) {
        // Static, so the maps are read once and not for each walk.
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
            // The server may still refuse a zone that the maps connect. The hero then stays in the
            // last one reached, and zone says so.
            if (!ask("/map/loadmap/" + std::to_string(there)).has("MAP")) return false;
            zone = there;
        }
        return true;
    }
    // Greets a character, and follows every answer that leads to another one.
    bool hears(const std::string& who, const std::string& topic) {
        // What a character offers can depend on earlier talks, so up to three visits are made.
        for (int visit = 0; visit < 3; ++visit) {
            std::set<std::string> heard;
            // The empty topic is the greeting. The answers it offers are queued behind it, and
            // theirs behind them, until the topic is reached or nothing new is left.
            for (std::deque<std::string> next{""}; !next.empty(); next.pop_front()) {
                // Answers can lead back to earlier ones, and without this the talk would go round
                // in circles.
                if (!heard.insert(next.front()).second) continue;
                const Value said = ask("/npc/talk/" + who + "/" + next.front())["RESULT"]["response"];
                for (const Value& choice : said["choices"].items()) {
                    const std::string name = choice["response_name"].toText();
                    if (name != "next" && name.find("flash_") == name.npos) next.push_back(name);
                }
                if (next.front() == topic) return true;
            }
            // The server counts topics under names like "topic.34.twice". A topic that was heard
            // before and is no longer offered is accepted this way.
            if (box.player()["facts"].at("topic." + who + "." + topic).toInt()) return true;
        }
        return false;
    }
    // A negative order means that a Tamling is not in the team. The lowest level comes first, so
    // begin() is the weakest, and those of equal level are all kept.
    std::multimap<int, std::string> team() {  // by level
        std::multimap<int, std::string> all;
        for (const auto& [id, hash, tamling] : box.player()["tamlings"].members())
            if (tamling["order"].toInt() >= 0) all.emplace(tamling["level"].toInt(), id);
        return all;
    }
    // Heals, runs a command that may lead to a fight, and plays that fight to its end. A search
    // that finds something else has no game_id and ends here at once.
    void meet(const std::string& command) {
        ask("/npc/talk/11/");  // Rosa heals, if the player has the virtue
        ask("/player_flash/heal");
        const Value place = ask(command)["RESULT"];
        if (!place.has("game_id")) return;
        const auto fight = make<Player>(box, place);
        bool room = team().size() < 4;
        // The player keeps this function, so it gets a bare pointer. An owning one would make the
        // player hold itself.
        fight->turn = [&, f = fight.get()] {
            if (room && f->last["GAME_TURN_START"]["capture_chance"].toInt() > 60) {
                room = false;  // only one try is free
                return f->line->send("GAME_CAPTURE_TAMLING");
            }
            f->useMove(f->strongest());
        };
        // A capture is not yet the end: the new Tamling must get a name first. Then both endings
        // meet in the wait for GAME_RESULT.
        d.until([&] { return fight->has("GAME_RESULT") || fight->has("TAMLING_CAPTURED"); }, 600);
        if (fight->has("TAMLING_CAPTURED")) fight->line->send("GAME_NAME_TAMLING", {{"name", "Tom"}});
        d.until([&] { return fight->has("GAME_RESULT"); });
        // Quests finished by a fight are reported in its result and not in an answer to ask, so
        // they must be noted here too, or follow would take a beaten boss for a lost fight.
        for (const Value& m : fight->last["GAME_RESULT"]["messages"].items())
            if (m.at(0).text() == "ACHIEVEMENTS")
                for (const Value& quest : m.at(2).items()) done.insert(quest["aid"].toInt());
        ++fights;
        std::string weakestFirst;  // so all of them learn
        // The team comes sorted by level, so ids a, b and c with levels 5, 3 and 4 give the order
        // "b,c,a".
        for (const auto& [level, id] : team()) {
            ask("/training/train/" + id);
            weakestFirst += (weakestFirst.empty() ? "" : ",") + id;
        }
        ask("/player_tamling/setorder/" + weakestFirst);
    }
    // Searches until there are four of this level.
    void train(int level) {
        const Value places = file("build/drawn/world/places.json");
        // The size is tested first, so begin() is not touched while the team is empty. After 50
        // rounds it gives up, and the caller fights with what there is.
        for (int i = 0; i < 50 && (team().size() < 4 || team().begin()->first < level); ++i) {
            // Takes the first of these zones that can be reached. If there is none, the hero
            // searches where he stands.
            for (const int there : {300, 200, 100})
                if (goTo(there)) break;
            const std::string here = std::to_string(zone);
            for (const auto& [cell, hash, kind] : places.at(here)["search"].members())
                meet("/map/harvest/" + here + "/" + cell);
            box.pass(60);
        }
    }
    // All deeds on which greetings depend, but for those of the story.
    void doEverythingElse() {
        // These kinds of facts belong to the story itself. The kind is the part before the first
        // dot, so "topic.34.twice" is a topic. Setting them would do the story's work for it, as
        // would the facts "quest.2...", since its quests are numbered from 201.
        const std::set<std::string> story{"talk", "topic", "gift", "boss", "zone", "open"};
        Value facts = box.player()["facts"];
        for (const Value& person : file("sandbox/data/world/people.json").items()) {
            // The number of talks is raised for everybody, although "talk" is in the list above:
            // these people have met the player often, but told nothing yet.
            facts.set("talk." + person["id"].toText(), 9);
            for (const Value& greeting : person["greetings"].items())
                for (const char* depends : {"when", "before"})
                    for (const auto& [fact, hash, times] : greeting.at(depends).members())
                        if (!story.count(fact.substr(0, fact.find('.'))) && !fact.starts_with("quest.2"))
                            facts.set(fact, 99);
        }
        box.set(Value().set("facts", facts));
    }
    int fights = 0;
    std::set<int> done;
};

}  // namespace

// Plays the quests in the given order, which must be the one in which the server hands them out.
// Doing what a quest counts must put its number into hero.done, or the test ends there.
static void follow(Hero& hero, const std::vector<Value>& story) {
    const Value people = file("sandbox/data/world/people.json"),
                bosses = file("sandbox/data/fight/bosses.json");
    // The zone in which each boss is called.
    const std::map<std::string, int> shrines{{"earth", 44},      {"nature", 2}, {"wind", 200}, {"water", 100},
                                             {"lightning", 200}, {"fire", 44},  {"zir", 451}};
    for (const Value& quest : story) {
        if (hero.done.count(quest["aid"].toInt())) continue;  // on the way to somewhere else
        CAPTURE(quest["name"].toText());
        const Value shown = hero.ask("/quests/main")["PLAYER_QUEST_LINE"]["story"];
        REQUIRE(shown["aid"] == quest["aid"]);
        // "topic.34.twice" splits into the word "topic" and the rest "34.twice", and below that
        // into the person 34 and the topic "twice". There must be a dot, as substr throws if it
        // starts beyond the end.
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
            const bool last = rest == "zir";
            const int level = (last ? bosses["final"] : bosses["bosses"].at(rest))["level"].toInt();
            // Up to six attempts, each with a team trained one level higher: for a boss of level
            // 10 they are 10 to 15. The loop ends as soon as meet has noted the quest.
            for (int more = 0; more < 6 && !hero.done.count(quest["aid"].toInt()); ++more) {
                hero.train(level + more);
                hero.box.pass(1800);  // healing is free again
                CHECK(hero.goTo(shrines.at(rest)));
                hero.meet(last ? "/map/spawn_zir" : "/map/spawn_boss/" + rest);
            }
        }
        REQUIRE(hero.done.count(quest["aid"].toInt()));
    }
}

// The other edition has its own errands until the player sails to Appleford.
static std::vector<Value> story(bool beyondFog) {
    // Keeps the order of the file, on which follow relies.
    std::vector<Value> all;
    const Value quests = file("sandbox/data/world/quests.json");
    for (const Value& quest : quests["story"].items())
        if (beyondFog == quest["when"].has("topic.128.tutorial_complete.rk")) all.push_back(quest);
    return all;
}

TEST_CASE("story: can be played from the silent bell to the last boss") {
    Hero hero;
    follow(hero, story(false));
    CHECK(hero.fights < 400);  // some 250
}
TEST_CASE("story: waits for players who do everything else first, and so do all presents") {
    Hero hero;
    // Done before the first quest, so that the story meets a player for whom all other greetings
    // are already decided.
    hero.doEverythingElse();
    follow(hero, story(false));
    const Value people = file("sandbox/data/world/people.json");
    for (int visit = 1; visit <= 3; ++visit)  // some give only after the player has heard of others
        for (const Value& person : people.items())
            for (const auto& [topic, hash, said] : person["topics"].members()) {
                if (!said.has("gives")) continue;
                const std::string id = person["id"].toText();
                hero.hears(id, topic);
                CAPTURE(person["name"].toText());
                // Two rounds pass without a check, and by the third everyone with something to
                // give must have given it.
                CHECK((visit < 3 || hero.box.player()["facts"].at("gift." + id).toInt()));
            }
}
TEST_CASE("story: begins with the mayor in the other edition, and leads to the bell") {
    std::vector<Value> errands = story(true);
    // The first quest of the main story comes last, so the test also proves that the errands lead
    // over to it.
    errands.push_back(story(false).front());
    for (const bool late : {false, true}) {
        Hero hero("rookmere");
        if (late) hero.doEverythingElse();
        follow(hero, errands);
    }
}
