/*
 * Checks the rules of a fight one by one, mostly with handmade fighters whose round numbers make
 * the results easy to work out. A Fight is first opened with begin() and then driven by choose(),
 * whose events are the evidence: tale() turns them into text, and an empty list means that the
 * choice was refused. Smaller rules are tested below that level, by calling edge(), endTurn(),
 * use() or catchChance() directly. Fixed seeds make the results repeatable.
 */
#include <algorithm>
#include <cmath>
#include <set>
#include "platform/data/json.h"
#include "sandbox/data/creatures.h"
#include "sandbox/fight/foes.h"
#include "test.h"

namespace sandbox::fight {
namespace {

// A slow and tough fighter, which lasts for the whole test.
Fighter somebody(int id, int element, std::vector<const char*> moves, double speed = 10) {
    Fighter f;
    f.id = id;
    f.element = element;
    f.level = 5;
    f.ease = 1;
    f.maxHealth = 1000;
    // The values follow the order of the stats, from speed to accuracy. The four 20s make changes
    // easy to read: 25 % more is 25.
    f.base = {speed, 20, 20, 20, 20, 1};
    for (const char* move : moves) f.moves.push_back({moveOf(move)});
    // Has to come after the base values and the moves, because the health and the current stats
    // are not set by hand here.
    f.rest();
    return f;
}
Fight between(std::vector<Fighter> ours, std::vector<Fighter> theirs, bool wild = true, uint64_t seed = 3) {
    Side a, b;
    a.team = std::move(ours);
    b.team = std::move(theirs);
    return Fight(std::move(a), std::move(b), {wild}, seed);
}
Choice with(const char* move) { return {Choice::UseMove, moveOf(move)->id}; }

// Events as text: "enters 1, turn 0".
std::string tale(const Fight::Events& events) {
    // Looked up by the kind of event, so the order must match the enum. Changed is skipped below
    // and its name is never read.
    static constexpr const char* names[] = {"enters", "leaves",  "turn",   "ended", "skipped",
                                            "acts",   "hurt",    "passed", "",      "falls",
                                            "caught", "escaped", "fled",   "stays", "over"};
    std::string all;
    for (const Event& e : events) {
        if (e.kind == Event::Changed) continue;
        all += (all.empty() ? "" : ", ") + std::string(names[e.kind]);
        // Fighters in these tests have ids from 1, so an id of 0 marks an event that concerns a
        // side: "turn 0" is the first side's turn, "enters 1" the fighter with id 1.
        all += " " + std::to_string(e.id ? e.id : e.side);
    }
    return all;
}

}  // namespace

TEST_CASE("fight rules: elements") {
    enum { Water = 1, Fire, Nature, Wind, Earth, Lightning, Physical };
    struct Row {
        int element, target, edge;
    };
    // Only the first row needs its type, as the list's element type is deduced from it. Against
    // 11, nature gains from the water half and wind from the earth half, while fire and lightning
    // are each weak against one of them.
    for (const Row& r : {Row{Water, Fire, 1},
                         {Fire, Nature, 1},
                         {Nature, Water, 1},
                         {Wind, Earth, 1},
                         {Earth, Lightning, 1},
                         {Lightning, Wind, 1},
                         {Fire, Water, -1},
                         {Earth, Wind, -1},
                         {Water, Wind, 0},
                         {Water, Water, 0},
                         {Physical, Fire, 0},
                         // Pairs of elements inherit both relations: 11 is water and earth.
                         {Nature, 11, 1},
                         {Wind, 11, 1},
                         {Fire, 11, -1},
                         {Lightning, 11, -1},
                         {Water, 11, 0}}) {
        CAPTURE(r.element);
        CAPTURE(r.target);
        Fighter target = somebody(1, r.target, {"bash"});
        CHECK(edge(r.element, target) == r.edge);
        target.shielded = true;
        // A shield takes away an advantage but leaves a disadvantage: 1 becomes 0, and -1 stays
        // -1.
        CHECK(edge(r.element, target) == std::min(r.edge, 0));
    }
}

TEST_CASE("fight rules: the faster fighter has more turns") {
    Fight fight = between({somebody(1, 1, {"bash"}, 30)}, {somebody(2, 1, {"bash"}, 10)});
    CHECK(tale(fight.begin()) == "enters 2, enters 1, turn 0");
    // A turn counts as soon as it begins. begin() opens the first and each of the 50 choices opens
    // another, so the two numbers add up to 51.
    for (int i = 0; i < 50; ++i) fight.choose(fight.turn(), {Choice::Nothing});
    CHECK(fight.turns(0) == 32);  // each turn gains a lead of a quarter turn
    CHECK(fight.turns(1) == 19);
}

TEST_CASE("fight rules: invalid choices do nothing") {
    Fighter fallen = somebody(3, 1, {"bash"});
    fallen.health = 0;
    const Move* heavy = moveOf("origin");
    REQUIRE(heavy->charges == 1);
    Fight fight =
        between({somebody(1, 1, {"bash", "origin"}, 11), fallen}, {somebody(2, 1, {"bash"})}, false);
    fight.begin();
    // Refused because the first side, with speed 11 against 10, has the turn.
    CHECK(fight.choose(1, with("bash")).empty());
    CHECK_FALSE(fight.choose(0, with("origin")).empty());
    fight.choose(1, with("bash"));
    // In order: the only charge of this move is spent, the next move is not known, fighter 3 has
    // fallen, fighter 1 is already in front, fighter 2 belongs to the other side, the side has no
    // things, and a fight that is not wild allows no capture. None of these may use up the turn,
    // as the last check shows.
    for (const Choice& c :
         {with("origin"), with("splash"), Choice{Choice::Switch, 3}, Choice{Choice::Switch, 1},
          Choice{Choice::Switch, 2}, Choice{Choice::UseThing, 101}, Choice{Choice::Catch}}) {
        CAPTURE(c.kind);
        CHECK(fight.choose(0, c).empty());
    }
    CHECK(fight.turn() == 0);
}

TEST_CASE("fight rules: the order of the team after a switch and after a death") {
    Fight fight = between({somebody(1, 1, {"bash"}, 11), somebody(2, 1, {"bash"}), somebody(3, 1, {"bash"})},
                          {somebody(9, 1, {"bash"})});
    fight.begin();
    CHECK(tale(fight.choose(0, {Choice::Switch, 2})) == "ended 0, leaves 1, enters 2, turn 1");
    // The line holds positions in the team, not ids, with the active fighter first. Whoever leaves
    // goes to the end: {0, 1, 2} becomes {1, 2, 0}, and after the death of position 1 it is {2, 0,
    // 1}.
    CHECK(fight.side(0).line == std::vector<size_t>{1, 2, 0});
    Fight::Events last;
    // Fighter 2 waits while the foe strikes. When the loop ends, last holds the events of the
    // choice that brought in the next fighter.
    while (fight.side(0).now().id == 2)
        last = fight.turn() == 0 ? fight.choose(0, {Choice::Nothing}) : fight.choose(1, with("bash"));
    CHECK(fight.side(0).line == std::vector<size_t>{2, 0, 1});
    // The event has the health of the dead fighter, although the next one is already there.
    const auto changed =
        std::find_if(last.begin(), last.end(), [](const Event& e) { return e.kind == Event::Changed; });
    REQUIRE(changed != last.end());
    CHECK(changed->both[0].id == 2);
    CHECK(changed->both[0].down());
}

TEST_CASE("fight rules: illnesses last as long as promised") {
    Fighter me = somebody(1, 1, {"bash"}), foe = somebody(2, 1, {"bash"});
    struct Row {
        Ill ill;
        int rounds;
        double hurts;
        int lost;
    };
    // Starting at 500 of 1000 leaves room in both directions. Poison takes 3 * 80 = 240 and leaves
    // 260; Mending has a negative loss and ends at 650.
    for (const Row& r :
         {Row{Poison, 3, 80, 240}, {Mending, 3, -50, -150}, {Sleep, 2, 0, 0}, {Confuse, 3, 0, 0}}) {
        CAPTURE(ILLS[r.ill]);
        me.rest();
        me.health = 500;
        me.ills[r.ill] = {r.rounds, r.hurts};
        int turns = 0;
        for (; me.ill(r.ill); ++turns) endTurn(me, foe);
        CHECK(turns == r.rounds);
        CHECK(500 - me.health == r.lost);
        // Sleep and confusion are followed by three turns of immunity, so they cannot be renewed
        // at once. The other two illnesses leave none.
        int safe = 0;
        for (; me.immune[r.ill]; ++safe) endTurn(me, foe);
        CHECK(safe == (r.ill == Sleep || r.ill == Confuse ? 3 : 0));
    }
    // Leaving the front cures Poison and takes back raised stats, but Disease stays with the
    // fighter.
    me.ills[Disease] = {99, 30};
    me.ills[Poison] = {3, 80};
    me.raised[Speed] = 7;
    me.leave();
    CHECK(me.ill(Disease));
    CHECK_FALSE(me.ill(Poison));
    CHECK(me.now == me.base);
}

TEST_CASE("fight rules: no two misses in a row, and the stronger of two changes counts") {
    Random luck(1);
    Fighter me = somebody(1, 1, {"bash", "buff"}), foe = somebody(2, 1, {"bash"});
    // With an accuracy of 0 the first attack has to miss, so only the rule against two misses in a
    // row can make the second one land.
    me.now[Accuracy] = 0;
    CHECK_FALSE(use(me, foe, me.moves[0], luck)[0].landed);
    CHECK(use(me, foe, me.moves[0], luck)[0].landed);
    CHECK(use(me, foe, me.moves[1], luck)[0].changes.stats[PhysicalAttack] == 5);
    CHECK_FALSE(use(me, foe, me.moves[1], luck)[0].changes.any());
    CHECK(me.now[PhysicalAttack] == 25);
    // The bonus grows by a tenth, from 5 to 5.5, and replaces the old one: 20 + 5.5 = 25.5, not 25
    // + 5.5. The weaker bonus afterwards changes nothing.
    me.moves[1].enchanted = true;  // without damage, it gets another bonus
    use(me, foe, me.moves[1], luck);
    CHECK(me.now[PhysicalAttack] == 25.5);
    me.moves[1].enchanted = false;
    use(me, foe, me.moves[1], luck);
    CHECK(me.now[PhysicalAttack] == 25.5);
}

TEST_CASE("fight rules: the card of a move lists all that it does") {
    // Indexed by the illness, so the order must match that of Ill. Some words lack their first
    // letter so that they match with a capital or a small one, as in "Confuse" and "confuse".
    static constexpr const char* ills[] = {"to sleep", "onfuse", "oison", "urn", "Heals", " ill"};
    // The path is relative, so the tests have to run in the folder that contains build.
    for (const Value& card : readJson("build/moves.json").items()) {
        const std::string words = card["desc_long"].toText();
        const auto named = [&](const char* what) { return words.find(what) != words.npos; };
        CAPTURE(card["name"].toText());
        // Some effects may depend on chance, so each move is tried with 20 seeds. New fighters
        // each time keep earlier changes from hiding a later one, and 500 health leaves something
        // to heal.
        for (uint64_t seed = 0; seed < 20; ++seed) {
            Random luck(seed);
            Fighter me = somebody(1, 1, {}), foe = somebody(2, 1, {});
            me.health = 500;
            Fighter::Known move{moveOf(card["ability_id"].toInt()), false, 1};
            for (const Hit& hit : use(me, foe, move, luck)) {
                if (hit.ill != Healthy) CHECK(named(ills[hit.ill]));
                if (hit.health > 0) CHECK(named("Heals"));
                if (hit.changes.stats[Accuracy] != 0) CHECK((named("aim by 30%") || named("Aims 30%")));
                if (hit.changes.shield) CHECK(named("No element"));
                // Compares the number on the card with the real change for each stat before
                // Accuracy, which the words above cover.
                for (size_t stat = 0; stat < Accuracy; ++stat)
                    if (hit.changes.stats[stat] != 0)
                        CHECK(cardOf(me, move)["attributes"].at(STATS[stat]).toInt() ==
                              hit.changes.stats[stat]);
            }
        }
    }
}

TEST_CASE("fight rules: items") {
    const auto thing = [](const char* json, int id) {
        return readThing(platform::parseJson(json).value.set("item_id", id).set("item_count", 1));
    };
    Fighter me = somebody(1, 1, {"bash", "origin"}, 11);
    me.health = 500;
    me.moves[1].left = 0;
    me.ills[Poison] = {3, 1};
    Side mine, theirs;
    mine.team = {me};
    mine.things = {thing(R"({"a":{"health":60}})", 1),
                   thing(R"({"does":{"charges":2}})", 2),
                   thing(R"({"a":{"poison_immune":1}})", 3),
                   thing(R"({"category":"special","ability_id":500})", 4),
                   thing(R"({"category":"special","ability_id":152})", 5),
                   thing(R"({"level":6,"a":{"speed":6}})", 6)};
    theirs.team = {somebody(9, 1, {"bash"})};
    theirs.team[0].ills[Sleep] = {99};
    Fight fight(mine, theirs, {}, 3);
    fight.begin();
    // Lets the foe's turns pass first, so that a refusal comes from the thing itself and not from
    // the wrong turn. Returns whether the thing was accepted.
    const auto use = [&](int id) {
        while (fight.turn() == 1) fight.choose(1, {Choice::Nothing});
        return !fight.choose(0, {Choice::UseThing, id}).empty();
    };
    const Fighter& now = fight.side(0).now();
    CHECK(use(1));
    // 500 + 60 from the potion - 1 from the poison at the end of the turn.
    CHECK(now.health == 559);  // after the poison
    CHECK_FALSE(use(1));       // there was only one
    CHECK(use(2));
    // The thing restores up to two charges, but this move holds only one.
    CHECK(now.moves[1].left == 1);  // full again, and no more
    CHECK(use(3));
    CHECK_FALSE(now.ill(Poison));
    CHECK(tale(fight.choose(0, {Choice::UseThing, 4})).starts_with("ended 0, acts 0, passed 1"));
    CHECK_FALSE(fight.side(1).now().ill(Sleep));  // the scroll has woken it, and the event says so
    CHECK(fight.side(1).now().health < 1000);
    CHECK_FALSE(use(5));  // only one scroll a fight
    // The thing asks for level 6, and somebody() makes fighters of level 5.
    CHECK_FALSE(use(6));  // for higher levels
}

TEST_CASE("fight rules: potions for stats do what they say at every level, and no potion is wasted") {
    const Value items = gameData("world/economy")["items"];
    const auto potion = [&](int id) {
        // Gives two of each, so that the refusal of a second use below cannot come from an empty
        // supply.
        for (const Value& item : items.items())
            if (item["item_id"].toInt() == id) return readThing(Value(item).set("item_count", 2));
        return Thing{};
    };
    for (const int level : {5, 30})
        for (const auto& [id, stat] : {std::pair{107, Speed}, {108, PhysicalAttack}}) {
            CAPTURE(level);
            Side mine, theirs;
            mine.team = {fighterOf(1, level)};
            mine.things = {potion(101), potion(104), potion(id)};
            theirs.team = {somebody(9, 1, {"bash"}, 1)};
            Fight fight(mine, theirs, {}, 3);
            fight.begin();
            CHECK(fight.choose(0, {Choice::UseThing, 101}).empty());  // it is not hurt
            CHECK(fight.choose(0, {Choice::UseThing, 104}).empty());  // it has all its charges
            CHECK_FALSE(fight.choose(0, {Choice::UseThing, id}).empty());
            const Fighter& now = fight.side(0).now();
            // Turns the ratio of current to base value into a percentage: 1.25 gives 25, to be
            // compared with "25%". Rounding is needed because the division may come out slightly
            // below the whole number.
            const int percent = int(std::lround(100 * (now.now[stat] / now.base[stat] - 1)));
            CHECK(mine.things[2].told["a"].at(STATS[stat]).toText() == std::to_string(percent) + "%");
            while (fight.turn() == 1) fight.choose(1, {Choice::Nothing});
            CHECK(fight.choose(0, {Choice::UseThing, id}).empty());  // its effects do not add up
            // The fight works on its own copy of the side, so the count is read from there. It
            // went from 2 to 1 with the first use, and the refused one took nothing.
            CHECK(fight.side(0).things[2].count == 1);
        }
}

TEST_CASE("fight rules: a better move inherits the enchantment, and dark moves keep their slots") {
    CHECK(moveOf("darkzenzephyr")->id == 632);  // players keep moves by number: new ones come after it
    const int before = 12, after = 20;
    for (const bool dark : {false, true})
        for (const Fighter::Known& old : fighterOf(Value().set("tamling_id", 3).set("level", before)).moves) {
            const Value brief = Value()
                                    .set("tamling_id", 3)
                                    .set("level", after)
                                    .set("dark", dark)
                                    .set("enchanted", Value::list().add(old.move->id));
            std::set<int> slots;
            const Fighter f = fighterOf(brief);
            for (const Fighter::Known& known : f.moves) {
                // At level 20 the slot may hold another move. The enchantment has to be on
                // whichever move is in the old slot, and on no other.
                CHECK(known.enchanted == (known.slot == old.slot));
                CHECK(slots.insert(known.slot).second);
            }
            CHECK(slots.contains(old.slot));
        }
}

TEST_CASE("fight rules: capture and flight") {
    Fighter foe = somebody(2, 1, {"bash"});
    struct Row {
        int health, ahead;
        bool asleep;
        int percent;
    };
    // The third row lies halfway between the first two: 525 is the middle of 1000 and 50, and
    // 52.5, the middle of 15 and 90, is rounded to 53. The last two rows test the extremes, 95 and
    // 5.
    for (const Row& r : {Row{1000, 0, false, 15},
                         {50, 0, false, 90},
                         {525, 0, false, 53},
                         {1000, 2, true, 31},
                         {50, 5, true, 95},
                         {1000, -9, false, 5}}) {
        CAPTURE(r.health);
        foe.health = r.health;
        foe.ills[Sleep].rounds = r.asleep;
        CHECK(catchChance(foe, r.ahead) == r.percent);
    }
    Fight caught = between({somebody(1, 1, {"bash"}, 11)}, {somebody(2, 1, {"bash"})});
    caught.begin();
    CHECK(tale(caught.choose(0, {Choice::CatchForSure})) == "ended 0, caught 2, over 0");
    CHECK(caught.caught());

    // Starts at 1 because the loop's step runs only after a failure, so the successful attempt is
    // counted too. The foe passes its turn in between.
    int tries = 1;
    Fight away = between({somebody(1, 1, {"bash"}, 11)}, {somebody(2, 1, {"bash"})});
    away.begin();
    for (; tale(away.choose(0, {Choice::Flee})).find("fled") == std::string::npos; ++tries)
        away.choose(1, {Choice::Nothing});
    CHECK(tries <= 3);  // chances: 66 %, 91 %, 100 %
    CHECK(away.winner() == -1);
    Fight people = between({somebody(1, 1, {"bash"}, 11)}, {somebody(2, 1, {"bash"})}, false);
    people.begin();
    // Fleeing from a fight that is not wild counts as a defeat, so the other side wins, whereas a
    // flight in the wild has no winner.
    people.choose(0, {Choice::Flee});
    CHECK(people.winner() == 1);
}

}  // namespace sandbox::fight
