// Whether the game is fair: thousands of seeded fights by its own rules.
#include <algorithm>
#include <map>
#include "sandbox/data/creatures.h"
#include "sandbox/fight/foes.h"
#include "sandbox/fight/opponent.h"
#include "test.h"

using namespace sandbox::fight;

namespace {

struct Played {
    bool won;      // the first side
    int turns;     // of the side that had more
    int switches;  // of the second side
};
// Plays one whole fight, with the first side always "clever" and the second in the given manner.
// The choices draw from the fight's own luck, so the same teams and seed give the same fight
// again.
Played play(std::vector<Fighter> ours, std::vector<Fighter> theirs, const std::string& manner,
            uint64_t seed) {
    Side sides[2];
    sides[0].team = std::move(ours);
    sides[1].team = std::move(theirs);
    int id = 1;
    // The ids run on from the first team into the second, so that an id names one fighter in the
    // whole fight: teams of 2 and 3 get 1, 2 and 3, 4, 5.
    for (Side& side : sides)
        for (Fighter& f : side.team) f.id = id++;
    Fight fight(sides[0], sides[1], {.wild = false}, seed);
    fight.begin();
    int switches = 0;
    // The limit counts the turns of both sides together and ends a fight in which nobody gets
    // anywhere.
    while (!fight.over() && fight.turns(0) + fight.turns(1) < 400) {
        const int side = fight.turn();
        const Choice choice = play(fight, side, mannerOf(side ? manner : "clever"), fight.luck());
        switches += side && choice.kind == Choice::Switch;
        // An empty list of events means that the choice was refused. The turn would then still be
        // open and the loop could repeat the same choice, so expire() is called instead.
        if (fight.choose(side, choice).empty()) fight.expire();
    }
    return {fight.winner() == 0, std::max(fight.turns(0), fight.turns(1)), switches};
}

// Fights every usable move to the end, some times over, and chooses the one after which most health is left.
Choice thinkAhead(const Fight& fight, Random& luck) {
    const Manner& manner = mannerOf("clever");
    Choice best;
    double most = -1e9;
    for (const Fighter::Known& known : fight.side(0).now().moves) {
        if (!known.usable()) continue;
        const Choice choice{Choice::UseMove, known.move->id};
        double left = 0;
        // Each of the 12 trials works on its own copy and gets new luck; with the copied luck, the
        // trials would begin from the same random state. After the move under test, both sides go
        // on as "clever" players until the fight is over.
        for (int i = 0; i < 12; ++i) {
            Fight ahead = fight;
            ahead.luck() = Random(luck.next());
            ahead.choose(0, choice);
            while (!ahead.over()) ahead.choose(ahead.turn(), play(ahead, ahead.turn(), manner, luck));
            const Fighter &me = ahead.side(0).now(), &foe = ahead.side(1).now();
            // Adds the difference between the two shares of health. Winning with half the health
            // left gives 0.5 - 0 = 0.5, so 12 such trials make 6, and losing them the same way
            // makes -6.
            left += double(me.health) / me.maxHealth - double(foe.health) / foe.maxHealth;
        }
        // On a tie the earlier move stays. If no move is usable, the loop never gets here and the
        // caller receives a default Choice.
        if (left <= most) continue;
        most = left;
        best = choice;
    }
    return best;
}

// Different species of the same level. A prepared team has two whose elements are good against the last foe.
std::vector<Fighter> any(size_t count, int level, Random& luck, const Fighter* last = nullptr) {
    std::vector<Fighter> team;
    while (team.size() < count) {
        const Fighter next = fighterOf(luck.whole(1, 24), level);
        // Applies to the last two places only: with a count of 4, the first two fighters are free,
        // and from size 2 on a candidate must have an edge over the last foe. Rejected candidates
        // are simply drawn again, so there must be enough species that fit.
        if (last && team.size() + 2 >= count && fits(next, *last) <= 0) continue;
        if (std::ranges::none_of(team, [&](const Fighter& f) { return f.species == next.species; }))
            team.push_back(next);
    }
    return team;
}

// Percentage of fights won against this foe, with a newly drawn team for each fight. The generator
// starts from the same seed in each call, so a result changes only with the rules, the data or the
// arguments.
double wins(const Foe& foe, size_t count, int level, int times, const Fighter* last = nullptr) {
    Random luck(5);
    int won = 0;
    for (int i = 0; i < times; ++i)
        won += play(any(count, level, luck, last), foe.team, foe.manner, luck.next()).won;
    return 100.0 * won / times;
}

}  // namespace

TEST_CASE(
    "fight rules: equal fighters need four to eight turns, and the better element wins, not a species") {
    Random luck(1);
    int equals = 0, fair = 0, uneven = 0, better = 0;
    std::map<int, int> won, fought;  // by species
    // 24 species make 276 pairs, so 140 rounds are 38640 fights. Levels 1 to 35 come up four times
    // each, and every species has 23 * 140 = 3220 fights.
    for (int i = 0; i < 140; ++i)
        for (int a = 1; a <= 24; ++a)
            for (int b = a + 1; b <= 24; ++b) {
                const Fighter x = fighterOf(a, 1 + i % 35), y = fighterOf(b, 1 + i % 35);
                const Played p = play({x}, {y}, "clever", luck.next());
                const double edge = fits(x, y);
                ++(edge == 0 ? equals : uneven);
                if (edge == 0)
                    fair += p.turns >= 4 && p.turns <= 8;
                else
                    better += p.won == (edge > 0);
                ++won[p.won ? a : b], ++fought[a], ++fought[b];
            }
    CHECK(100.0 * fair / equals == doctest::Approx(83).epsilon(0.05));
    CHECK(100.0 * better / uneven == doctest::Approx(87).epsilon(0.05));
    // Goes through fought and not won, so that a species without a single victory is checked as
    // well: won[species] is then created as 0.
    for (const auto& [species, times] : fought) {
        CAPTURE(nameOf(species, 1));
        CHECK(100.0 * won[species] / times == doctest::Approx(50).epsilon(0.1));
    }
}

TEST_CASE("fight rules: a player who thinks ahead uses all moves of every Tamling") {
    Random luck(4);
    for (int species = 1; species <= 24; ++species) {
        std::map<int, double> used, fair;  // by slot: how often, and how often if all were equal
        for (int level : {5, 12, 20, 30})
            for (int other = 1; other <= 24; ++other) {
                Side sides[2];
                sides[0].team = {fighterOf(species, level)};
                sides[1].team = {fighterOf(other, level)};
                Fight fight(sides[0], sides[1], {.wild = false}, luck.next());
                fight.begin();
                while (!fight.over()) {
                    if (fight.turn() == 1) {
                        fight.choose(1, play(fight, 1, mannerOf("clever"), luck));
                        continue;
                    }
                    const Choice choice = thinkAhead(fight, luck);
                    const std::vector<Fighter::Known>& moves = fight.side(0).now().moves;
                    const auto usable = std::ranges::count_if(moves, &Fighter::Known::usable);
                    for (const Fighter::Known& known : moves) {
                        // Each turn shares one choice equally among the usable moves. A slot that
                        // was one of four usable moves for 40 turns has a fair count of 10, and
                        // has to be chosen more than 2.5 times. This is counted before choose(),
                        // which can change what is usable.
                        if (known.usable()) fair[known.slot] += 1.0 / double(usable);
                        used[known.slot] += known.move->id == choice.id;
                    }
                    fight.choose(0, choice);
                }
            }
        for (const auto& [slot, times] : fair) {
            CAPTURE(nameOf(species, 1));
            CAPTURE(slot);
            CHECK(used[slot] > 0.25 * times);
        }
    }
}

TEST_CASE("fight rules: every kind of opponent is as hard as promised") {
    struct Row {
        Foe foe;
        double promised;
    };
    std::vector<Row> rows{{boss("earth"), 36}, {boss("nature"), 41}, {boss("wind"), 45},
                          {boss("water"), 49}, {boss("fire"), 42},   {boss("lightning"), 47},
                          {boss("zir"), 48}};
    const double trainers[] = {66, 62, 75, 68, 71, 80, 79, 54, 75, 64, 64, 54, 79, 62, 45, 62, 58, 39};
    for (size_t i = 0; i < std::size(trainers); ++i) rows.push_back({trainer(i), trainers[i]});
    const std::vector<double> people{66, 74, 68, 47, 74, 76, 59, 72, 52, 66, 68};
    // i advances only for people who have a fight, so the numbers above follow the order of those
    // people in the data. One person too many makes at() throw.
    for (size_t i = 0; const Value& who : sandbox::gameData("world/people").items())
        if (who.has("fight"))
            rows.push_back({person(who["fight"], who["name"].toText(), ""), people.at(i++)});
    double sum = 0;
    for (const Row& r : rows) {
        CAPTURE(r.foe.name);
        int level = 0;
        for (const Fighter& f : r.foe.team) level = std::max(level, f.level);
        const bool isBoss = r.foe.team.back().boss;
        // A boss meets four fighters, anybody else a team as large as their own, at the level of
        // their strongest member. With 400 fights, chance alone has a standard deviation of about
        // 2.5 points near 50 %, which leaves room within the limit of 9.
        const double found = wins(r.foe, isBoss ? 4 : r.foe.team.size(), level, 400);
        CHECK(std::abs(found - r.promised) < 9);
        sum += found - r.promised;
        if (!isBoss) continue;
        // One fighter alone must lose all 40 fights, while a team with two members suited to the
        // boss, who stands last, must win more than half.
        CHECK(wins(r.foe, 1, level, 40) == 0);
        CHECK(wins(r.foe, 4, level, 400, &r.foe.team.back()) > 50);
    }
    // Single rows may be off by almost 9 points, but not all in the same direction: this notices a
    // change that makes the whole game slightly easier or harder.
    CHECK(std::abs(sum / double(rows.size())) < 2);
}

TEST_CASE("fight rules: the last boss fights to the end in each of its phases") {
    const Foe foe = boss("zir");
    Random luck(3);
    int switches = 0;
    for (int i = 0; i < 100; ++i)
        switches += play(any(4, 30, luck), foe.team, foe.manner, luck.next()).switches;
    CHECK(switches == 0);
}

TEST_CASE("fight rules: whoever wears the dearest relics wins three of four fights against a twin") {
    Random luck(7);
    std::vector<Value> relics = sandbox::gameData("world/economy")["relics"].items();
    std::ranges::sort(relics, std::greater(), [](const Value& r) { return r["minor_currency"].toInt(); });
    int won = 0;
    // Levels run from 5 to 35 and species from 1 to 24. As 31 and 24 have no common factor, all
    // 744 pairs come up within 744 fights, so at least three times in 2400.
    for (int i = 0; i < 2400; ++i) {
        const int level = 5 + i % 31;
        Value worn = Value::object();
        // The relics are sorted from dear to cheap, so this takes the dearest that the level
        // allows until the slots are full. The size before each addition serves as the slot's key:
        // "0", "1" and so on.
        for (const Value& r : relics)
            if (r["level"].toInt() <= level && int(worn.size()) < relicSlotsAt(level))
                worn.set(std::to_string(worn.size()), r["relic_id"]);
        const Value twin = Value().set("tamling_id", 1 + i % 24).set("level", level);
        const Fighter other = fighterOf(twin), me = fighterOf(Value(twin).set("relics", worn));
        won += play({me}, {other}, "clever", luck.next()).won;
    }
    // 2400 fights divided by 24 give a percentage.
    CHECK(won / 24.0 == doctest::Approx(74).epsilon(0.07));
}

TEST_CASE("fight rules: Finn can be beaten straight after the lesson") {
    Random luck(6);
    const Value& people = sandbox::gameData("world/people");
    const Value& finn = *std::ranges::find_if(people.items(), [](auto& p) { return p["id"].toInt() == 32; });
    for (const int first : {1, 2, 3}) {
        // The team is the starter at level 2 and the foe from that starter's lesson. More than 255
        // of the 300 fights must be won, against an "easy" opponent.
        const std::vector team{fighterOf(first, 2), tutorialFoe(first).team[0]};
        int won = 0;
        for (int i = 0; i < 300; ++i)
            won += play(team, person(finn["fight"], "", "").team, "easy", luck.next()).won;
        CAPTURE(first);
        CHECK(won > 300 * 0.85);
    }
}

TEST_CASE("fight rules: a beginner wins most of the first ten fights, and needs 25 to reach level 10") {
    Random luck(2);
    constexpr int games = 300;
    int won = 0, fights = 0;
    for (int game = 0; game < games; ++game) {
        const int starter = 1 + game % 3;
        int level = 1, experience = 0;
        for (int n = 1; level < 10; ++n, ++fights) {
            const Foe foe = wildFoe(level < 5 ? "3" : "2", "", level, luck);
            const bool mine = play({fighterOf(starter, level)}, foe.team, foe.manner, luck.next()).won;
            won += mine && n <= 10;
            // A lost fight still gives a share of the experience, rounded down. Each fight starts
            // with a new fighter, so no injuries carry over.
            experience +=
                int(experienceFor(foe.team[0]) * (mine ? 1 : numbers().all["xp"]["lost"].toDouble()));
            // One fight can bring several levels. The price is that of the level being left, since
            // level++ passes the old value, and what remains counts towards the next one.
            while (level < 10 && experience >= experienceNeeded(starter, level))
                experience -= experienceNeeded(starter, level++);
        }
    }
    // There are 300 * 10 = 3000 counted fights, so dividing by 30 gives a percentage.
    CHECK(won / (games * 0.1) == doctest::Approx(92).epsilon(0.04));
    CHECK(double(fights) / games == doctest::Approx(25.1).epsilon(0.04));
}
