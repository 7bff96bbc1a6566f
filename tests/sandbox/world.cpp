// Plays by commands alone, like the game.
#include <set>
#include "platform/data/file.h"
#include "platform/draw/render.h"
#include "sandbox.h"
#include "sandbox/data/creatures.h"
#include "sandbox/fight/foes.h"
#include "test.h"

namespace {

// One player's session in a server that several may share. The server must outlive its visitors,
// as they hold a reference. Entering also makes this player the one that box.player() and
// box.set() mean, until another enters.
struct Visitor {
    Sandbox& box;
    std::string session;
    Visitor(Sandbox& box, const std::string& as, const std::string& who = "me")
        : box(box), session(box.enter(as, who)) {}
    // The messages of an answer, by type; the RESULT has "ok".
    Value ask(const std::string& path, const std::string& form = "") {
        // Failed messages are kept here. The RESULT gets the success flag as "ok" beside its data,
        // so a refusal can be checked together with its reason.
        Value all = Value::object();
        const Value answer = box.ask(path + "?PHPSESSID=" + session, form);
        // Such an answer has "success" and "data" at its top and is passed on as it is.
        if (answer.isObject()) return answer;  // one of the older commands
        for (const Value& m : answer.items())
            all.set(m.at(0).text(), m.at(0).text() == "RESULT" ? Value(m.at(2)).set("ok", m.at(1)) : m.at(2));
        return all;
    }
    bool may(const std::string& path) { return ask(path)["RESULT"]["ok"].toBool(); }
    // Gives the first text of the reply. Without a topic it is the greeting.
    std::string says(int who, const std::string& topic = "") {
        const Value said = ask("/npc/talk/" + std::to_string(who) + "/" + topic)["RESULT"];
        return said["response"]["response_texts"].at(0).toText();
    }
};

}  // namespace

TEST_CASE("world: a new player is led through the beginning") {
    Sandbox box;
    Visitor me(box, "new");
    const Value start = me.ask("/player_flash/initial_info");
    CHECK(start["PLAYER"]["stats"]["completed_tutorial"] == Value(0));
    CHECK(start["MAP"]["url"].text() == "/game/assets/world/maps/forest.map");
    CHECK(start["PLAYER_QUEST_LINE"].size() == 0);

    // Choosing a face and a name. An unknown piece changes nothing.
    CHECK_FALSE(me.may("/player_flash/setavatar/male/106/5/E0AC83/Robin"));
    // The name decodes to a b in angle brackets, which is refused, although the pieces are the
    // valid ones used below.
    CHECK_FALSE(me.may("/player_flash/setavatar/male/106/158/E0AC83/%3Cb%3E"));
    CHECK_FALSE(box.player()["avatar_set"].toBool());
    // The colour has four digits and is filled up with zeros in front, from AC83 to 00AC83. Of the
    // name, the part before the space becomes the first name.
    CHECK(me.may("/player_flash/setavatar/male/106/158/AC83/Robin%20Alder"));
    CHECK(box.player()["color"].text() == "00AC83");
    CHECK(box.player()["first_name"].text() == "Robin");

    // The first Tamling. Asking again returns the same one.
    CHECK_FALSE(me.ask("/tutorial/complete")["success"].toBool());
    const Value first = me.ask("/tutorial/award")["RESULT"]["tamling"];
    CHECK(first["level"] == Value(1));
    CHECK(me.ask("/tutorial/award")["RESULT"]["tamling"]["player_tamling_id"] == first["player_tamling_id"]);
    const std::string id = first["player_tamling_id"].toText();
    CHECK(me.may("/training/name/" + id + "/Biscuit%20II"));
    // %2F is a slash, which a name may not contain. The next line tries a Tamling that this player
    // does not have.
    CHECK_FALSE(me.may("/training/name/" + id + "/a%2Fb"));
    CHECK_FALSE(me.may("/training/name/1/Biscuit"));
    CHECK(box.player()["tamlings"].at(id)["name"].text() == "Biscuit II");
    CHECK(me.ask("/tutorial/fight")["RESULT"].has("game_id"));
    CHECK(me.ask("/tutorial/complete")["success"].toBool());

    // Then the story begins.
    CHECK(me.ask("/quests/main")["PLAYER_QUEST_LINE"]["story"]["name"].text() ==
          "The Bell That Says Nothing");
    // This zone exists but is still closed, while the next one does not exist at all.
    CHECK_FALSE(me.may("/map/loadmap/44"));
    CHECK_FALSE(me.may("/map/loadmap/9999"));
    CHECK(me.ask("/map/loadmap/3")["MAP"]["requested_id"] == Value(3));
    // -1 asks for the zone in which the player already is.
    CHECK(me.ask("/map/loadmap/-1")["MAP"]["requested_id"] == Value(3));
    me.says(16);
    // Read after the greeting, so that the difference below is the reward for the topic alone.
    const int gold = box.player()["minor_currency"].toInt();
    const Value heard = me.ask("/npc/talk/16/bell");
    CHECK(heard["ACHIEVEMENTS"].at(0)["aid"] == Value(201));
    CHECK(heard["PLAYER_QUEST_LINE"]["story"]["aid"] == Value(202));
    CHECK(box.player()["minor_currency"].toInt() == gold + 60);
    // The topic can be heard again, but it finishes the quest and pays once.
    CHECK_FALSE(me.ask("/npc/talk/16/bell").has("ACHIEVEMENTS"));
}

TEST_CASE("world: every portrait has the person's own hair and skin") {
    Sandbox box;
    Visitor me(box, "advanced");
    std::set<std::string> faces;
    // The second look differs from the first in the colour alone, and the third in one piece
    // alone. Three different faces therefore show that both have an effect.
    for (const char* look : {"male/106/158/E0AC83", "male/106/158/7F5027", "male/106/153/E0AC83"}) {
        const std::string face =
            me.ask("/player_flash/setavatar/" + std::string(look))["RESULT"]["avatar"].toText();
        std::string picture;
        // The server names the picture by its address, which is also its path below build/content.
        CHECK(readFile("build/content" + face, picture));
        CHECK(me.ask("/player_flash/initial_info")["PLAYER"]["avatar"].text() == face);
        faces.insert(face);
    }
    CHECK(faces.size() == 3);
}

TEST_CASE("world: each shape of each Tamling has its pictures, and others as a dark one") {
    for (const Value& kind : sandbox::gameData("fight/species").items())
        for (const int level : {1, 10, 20, 30})
            for (const bool dark : {false, true}) {
                // A creature is built from its kind, its level and the dark flag. The flag must
                // show in the names of the files, as in "_dark_back.png", and must not show there
                // without it.
                const Value shown = sandbox::creature(
                    Value().set("tamling_id", kind["tamling_id"]).set("level", level).set("dark", dark));
                for (const std::string part : {"back", "house", "avatar"}) {
                    const std::string path = shown.at("sprite_" + part).toText();
                    CAPTURE(path);
                    std::string picture;
                    CHECK(readFile("build/content" + path, picture));
                    CHECK(path.ends_with("_dark_" + part + ".png") == dark);
                }
            }
}

TEST_CASE("world: element bosses fill their pictures, at whose middle and edges moves aim") {
    for (const char* element : {"earth", "nature", "water", "wind", "lightning", "fire"}) {
        CAPTURE(element);
        std::string file;
        // The boss is the last of its team.
        readFile("build/content" + sandbox::fight::boss(element).team.back().told["sprite_back"].toText(),
                 file);
        const Ref<const Bitmap> picture = decodePicture(file);
        REQUIRE(picture);
        // Trimming leaves the box of what is really drawn. In a picture 100 wide, the boss must
        // take up more than 70, or moves aimed at the edges would hit empty space.
        const IRect boss = picture->trim(true)->box;
        CHECK(boss.x1 - boss.x0 > picture->width() * 0.7);
        CHECK(boss.y1 - boss.y0 > picture->height() * 0.7);
    }
}

TEST_CASE("world: Gruff opens Hollowstone when he is asked twice") {
    Sandbox box;
    Visitor me(box, "new");
    // Marks the tutorial as done, since maps and talks are what matters here.
    box.set(Value().set("stats", Value().set("completed_tutorial", 1)));
    me.ask("/tutorial/award");
    CHECK_FALSE(me.may("/map/loadmap/44"));
    // Counts the entries named "boulder" in zone 2. There is none while the way is blocked and one
    // after it is opened, so the entry stands for the removal.
    const auto boulder = [&] {
        int removed = 0;
        for (const Value& one : me.ask("/map/decorations/2")["data"]["decorations"].items())
            removed += one["data"]["entityName"].text() == "boulder";
        return removed;
    };
    CHECK(boulder() == 0);
    CHECK(me.ask("/npc/talk/34/twice")["PLAYER"]["unlocks"].size() > 0);
    CHECK(boulder() == 1);
    CHECK(me.may("/map/loadmap/44"));
    CHECK(me.may("/map/loadmap/3"));  // Pell takes players there who have never been there

    // A player who comes through the cave at the beach misses him, but the story goes on.
    Visitor wanderer(box, "new", "you");
    // The first three quests count as done, but Gruff was never asked.
    box.set(Value()
                .set("stats", Value().set("completed_tutorial", 1))
                .set("facts", Value().set("quest.201", 1).set("quest.202", 1).set("quest.203", 1)));
    for (const char* zone : {"3", "100", "44"}) CHECK(wanderer.may(std::string("/map/loadmap/") + zone));
    // 205 and not 204: reaching zone 44 by the other way has settled the quest in between.
    CHECK(wanderer.ask("/quests/main")["PLAYER_QUEST_LINE"]["story"]["aid"] == Value(205));
}

TEST_CASE("world: a map is offered when it shows more than the harbour in which it hangs") {
    Sandbox box;
    Visitor me(box, "advanced");
    // What is offered depends on the zone that was loaded last, so the map must be loaded before
    // this is called. In 300 there is one choice more than in 200.
    const auto choices = [&] { return me.ask("/npc/talk/67")["RESULT"]["response"]["choices"].size(); };
    CHECK(me.may("/map/loadmap/200"));
    CHECK(choices() == 2);
    CHECK(me.may("/map/loadmap/300"));
    CHECK(choices() == 3);
}

TEST_CASE("world: Hannes takes duplicates, and none that would be missed") {
    Sandbox box;
    Visitor me(box, "advanced");
    // The team as it comes has nothing to spare, so the claim is refused until the duplicates
    // below are added.
    CHECK_FALSE(me.ask("/collector/claim")["success"].toBool());
    Value all = box.player()["tamlings"];
    // Adds two of each kind, none of them in the team. Those with the ids 1 to 3 wear a relic and
    // 11 to 13 do not, so kind 12 has the ids 2 and 12. The plain ones must be taken.
    for (const int kind : {11, 12, 13}) {
        const Value spare = Value().set("tamling_id", kind).set("level", 1).set("order", -1);
        all.set(std::to_string(kind - 10), Value(spare).set("relics", Value().set("0", 214)));
        all.set(std::to_string(kind), spare);
    }
    box.set(Value().set("tamlings", all));
    CHECK(me.ask("/collector/claim")["data"]["player_tamling_ids"] == Value::list({11, 12, 13}));
}

TEST_CASE("world: a searched spot is empty for a while, and its loot arrives") {
    Sandbox box;
    Visitor me(box, "advanced");
    me.ask("/map/loadmap/2");
    std::set<std::string> kinds;
    // Each seed fixes what is found, so eleven rounds repeat exactly. Together they must bring
    // both a fight and ordinary loot.
    for (int seed = 1; seed < 12; ++seed) {
        box.dice(seed);
        const int gold = box.player()["minor_currency"].toInt();
        const Value found = me.ask("/map/harvest/2/87/187")["RESULT"];
        REQUIRE(found["ok"].toBool());
        kinds.insert(found["harvest"].toText());
        CHECK(found.has("game_id") == (found["harvest"].text() == "fight"));
        // The gold named in the answer must be what the player really received, even if it is
        // none.
        CHECK(box.player()["minor_currency"].toInt() == gold + found["minor_currency"].toInt());
        const Value again = me.ask("/map/harvest/2/87/187")["RESULT"];
        CHECK(again["alert"]["text"].text() == "Nothing has grown back yet.");
        // The emptied spot must also be visible to someone who loads the map again, as a
        // decoration named after its cell.
        bool empty = false;
        for (const Value& one : me.ask("/map/loadmap/2")["MAP"]["decorations"].items())
            empty |= one["data"]["entityName"].text() == "empty 87/187";
        CHECK(empty);
        // Lets the spot grow back, or the next round would find it empty and end the test.
        box.pass(240);
    }
    CHECK(kinds == std::set<std::string>{"fight", "normal"});
    CHECK_FALSE(me.may("/map/harvest/3/147/91"));  // that spot is in another zone
    CHECK_FALSE(me.may("/map/harvest/2/1/1"));
}

TEST_CASE("world: healing is free now and then, and always affordable") {
    Sandbox box;
    Visitor me(box, "advanced");
    // Sets the damage of the team, with the Tamling at order 0 apart from the others. It is a
    // share: 0 is unhurt, and 1 can no longer fight.
    const auto hurt = [&](double first, double others) {
        Value all = box.player()["tamlings"];
        for (const auto& t : Value(all).members())
            if (t.value["order"].toInt() >= 0)
                all.set(t.name, Value(t.value).set("hurt", t.value["order"].toInt() ? others : first));
        box.set(Value().set("tamlings", all));
    };
    // The argument is the virtue that must be left afterwards, and the return value tells whether
    // healing took place. The healer is greeted first unless a price without her is wanted.
    const auto heals = [&](int virtue, bool byHealer = true) {
        if (byHealer) me.ask("/npc/talk/11");
        const Value answer = me.ask("/player_flash/heal")["RESULT"];
        CHECK(box.player()["virtue"].toInt() == virtue);
        return answer["ok"].toBool();
    };
    box.set(Value().set("virtue", 7));
    hurt(0.5, 0.5);
    CHECK(heals(7));  // the first healing is free
    hurt(0.5, 0.5);
    // The same wounds now cost 4, from 7 down to 3. That leaves too little for a third time, so
    // the next attempt fails and takes nothing.
    CHECK(heals(3));
    hurt(0.5, 0.5);
    CHECK_FALSE(heals(3));
    hurt(1, 1);
    CHECK(heals(3));  // nobody can fight
    hurt(0.1, 0);
    // The price follows the damage: one slight wound costs 1 instead of 4.
    CHECK(heals(2));
    // Elsewhere healing has a fixed price.
    box.pass(300);
    box.set(Value().set("virtue", 12));
    // The price is 10 here, from 12 down to 2, and the 2 left over do not pay for another.
    CHECK(heals(2, false));
    CHECK_FALSE(heals(2, false));
    box.pass(720);
    // Growth shows with the next request: 720 seconds bring 2 points, from 2 to 4.
    me.ask("/player_flash/team");
    CHECK(box.player()["virtue"].toInt() == 4);
    constexpr int64_t farAhead = 4'000'000'000;  // the machine's clock was wrong for a moment
    box.set(Value().set("times", Value().set("virtue", farAhead).set("heal", farAhead)));
    // This request meets times that lie far ahead. They must be brought back to the present, or
    // the day that follows would bring no growth.
    me.ask("/player_flash/team");
    box.pass(86400);
    // A day at one point in 360 seconds would bring 240, so the 10 found here is where growth
    // stops.
    CHECK(me.ask("/player_flash/initial_info")["PLAYER"]["virtue"]["virtue"] == Value(10));
}

TEST_CASE("world: players visit each other, and their help counts") {
    Sandbox box;
    Visitor guest(box, "advanced");
    // player() means whoever entered last, so each copy is taken before the next visitor enters.
    // They are also the values from before the visits, with which the later ones are compared.
    const Value self = box.player();
    Visitor host(box, "advanced", "anna");
    const Value anna = box.player();
    const std::string pid = anna["pid"].toText();
    // Names the session, because player() would give anna for both by now.
    const auto state = [&](const Visitor& who) {
        return box.ask("/sandbox/player?PHPSESSID=" + who.session);
    };

    // The garden shows her whole team, and one Tamling is hurt.
    std::string hurt;
    size_t team = 0;
    for (const auto& [id, hash, tamling] : anna["tamlings"].members()) {
        team += tamling["order"].toInt() >= 0;
        if (tamling["order"].toInt() >= 0 && tamling["hurt"].toDouble() > 0) hurt = id;
    }
    REQUIRE(!hurt.empty());
    // Counts the things in the garden whose action carries her number, which are those a guest can
    // click to help.
    const auto toHelp = [&] {
        size_t found = 0;
        const Value visit = guest.ask("/neighbors/visit/" + pid)["data"];
        for (const Value& thing : visit["decorations"].at(0)["data"]["entities"].items())
            found += thing["trigger"]["actionData"]["pid"].toText() == pid;
        return found;
    };
    // With a team of 4 that makes 9.
    CHECK(toHelp() == 2 * team + 1);  // each of them, the heart above it, and the sign above her
    const std::string whom = "pid=" + pid + "&player_tamling_id=";
    CHECK_FALSE(guest.ask("/player_flash/heal_neighbor_tamling", whom + "2010")["RESULT"]["ok"].toBool());
    CHECK(guest.ask("/player_flash/heal_neighbor_tamling", whom + hurt)["RESULT"]["ok"].toBool());
    CHECK_FALSE(state(host)["tamlings"].at(hurt).has("hurt"));
    CHECK(host.ask("/duel/check_duel/").has("PLAYER_TEAM"));  // the owner gets the news
    // One act of help is enough for the day, so the signs above the others vanish as well.
    CHECK(toHelp() == 0);

    // Help counts once a day, and gifts arrive.
    CHECK_FALSE(guest.ask("/player_flash/give_neighbor_virtue", whom)["RESULT"]["ok"].toBool());
    const std::string me = "pid=" + self["pid"].toText();
    // The guest offers virtue to himself, which is refused. The same form sent by the host is
    // accepted.
    CHECK_FALSE(guest.ask("/player_flash/give_neighbor_virtue", me)["RESULT"]["ok"].toBool());
    CHECK(host.ask("/player_flash/give_neighbor_virtue", me)["RESULT"]["ok"].toBool());
    // The giver pays one virtue and gets one gem, and the receiver hears of it with the next
    // check.
    CHECK(state(host)["virtue"].toInt() == anna["virtue"].toInt() - 1);
    CHECK(state(host)["tamling_gems"].toInt() == anna["tamling_gems"].toInt() + 1);
    CHECK(guest.ask("/duel/check_duel/").has("PLAYER_VIRTUE"));
    CHECK_FALSE(guest.ask("/neighbors/visit/9999")["success"].toBool());
}
