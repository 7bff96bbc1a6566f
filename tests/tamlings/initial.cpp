// The complete player of the sandbox, and how later messages change it.
#include <sstream>
#include "core/remote/WebCommandManager.h"
#include "game.h"
#include "sandbox/data/player.h"
#include "tamlings/data/PurchasePrices.h"
#include "tamlings/data/TamlianNews.h"
#include "tamlings/main/messages.h"

namespace {

// Every call has an owner of its own. It must be filled before the messages are processed, and it
// is released at the end, so nothing tied to it lasts into the next call.
void apply(const Value& messages) {
    const auto owner = make<Container>();
    fillRecords(owner.get());
    core::WebCommandManager::processMessages(messages);
}

// Joins values with single spaces. Each value is written with a space before it, and substr then
// drops the first one, so at least one value is needed: on an empty line substr(1) would throw. An
// empty first word keeps a leading space: words("", 2, "up") gives " 2 up", ready to be appended
// to a stat.
template <class... T>
std::string words(const T&... word) {
    std::ostringstream line;
    ((line << ' ' << word), ...);
    return line.str().substr(1);
}
// Joins descriptions with commas; an empty list gives an empty text. The describing function must
// return a std::string, because the separator before it is a plain literal.
template <class List, class F>
std::string each(const List& list, F describe) {
    std::string text;
    for (const auto& item : list) text += (text.empty() ? "" : ", ") + describe(item);
    return text;
}

// The state as text, a few facts a line.
std::vector<std::string> state() {
    // Reads only the globals, so the initial messages must have been applied before. Facts that
    // belong together share a line, because news() reports whole lines: a change of one balance
    // prints all six.
    const TamlingsPlayer& p = *G::player;
    std::vector<std::string> lines{
        words("player", p.pid, p.fbid, p.name, "of rank", p.level, "with", p.xp, "of", p.xpNeeded, "xp"),
        each(std::initializer_list<Currency>{Currency::Gold, Currency::Gems, Currency::Platinum,
                                             Currency::TamlingGems, Currency::TrainingPoints,
                                             Currency::Virtue},
             [&](Currency c) { return words(p.balance(c), currencyInfo(c).name); }),
        words("platinum this week", p.valorCaps.at(G::game).toInt(), "of", p.valorCap),
        words("heals in", p.timeUntilHeal, "gets virtue in", p.timeUntilNextVirtue, "and", p.xpBonus.bonus,
              "for", p.xpBonus.timeLeft),
        words("a", p.gender, p.skinColor, p.hairSprite, p.bodySprite, p.avatarSet),
        "unlocked " + each(p.unlocks, [](auto& key) { return key; }),
        "knows " + each(p.knownTalents, [](auto& key) { return key; }),
        "may learn " + each(p.talents.sorted(),
                            [](auto& pair) {
                                // Needs both choices of a rank to be present. A message that names
                                // only one of them must therefore leave the other in place.
                                return words(pair->talents[0]->name, "or", pair->talents[1]->name, "at",
                                             pair->rank);
                            }),
        words("won", p.stats.wins, "fights,", p.weeklyStats.brindleWins, "in the arena,", p.dailyStats.wins,
              "today"),
        words("a spin costs", p.spinCost, "for", p.spinRewards.size(), "prizes",
              p.spinEnabled ? "or nothing" : "")};
    // Each active tamling takes three lines and one more per relic worn, so the number of lines
    // and the place of everything after them depend on the team.
    for (const auto& t : p.tamlingsNew.active()) {
        lines.push_back(words(t->order, t->name, "the", elementInfo(t->element.elementID).name,
                              t->evolutionName, "of level", t->level, "with", t->currentHealth, "of",
                              t->maxHealth(), "health"));
        lines.push_back("  " + each(STATS, [&](const Stat& s) {
                            const int i = int(&s - STATS);
                            // The index is the distance from the start of STATS, which works only
                            // because each() and this lambda pass the entry by reference. A copy
                            // would have an unrelated address.
                            return words(s.name, t->stat(i)) +
                                   (t->change(i) ? words("", t->change(i), "up") : "");
                        }));
        lines.push_back("  " + each(t->abilitiesCollection.sorted(), [](auto& a) { return a->name; }));
        // Places for relics may be empty.
        for (const auto& r : t->relics)
            if (r) lines.push_back("  " + r->name + ": " + each(r->effects, [](auto& line) { return line; }));
    }
    lines.push_back("others " +
                    each(p.tamlingsNew.inactive(), [](auto& t) { return words(t->name, t->level); }));
    lines.push_back("friends " + each(G::friends->sorted(), [](auto& f) {
                        return words(f->firstName, f->level) + (f->online ? "!" : "");
                    }));
    lines.push_back(words("healing costs", G::purchasePrices->completeHeal, "zone 100",
                          G::purchasePrices->zonePrice(100)));
    lines.push_back("news " +
                    each(G::tamlianNews->sorted(), [](auto& n) { return words(n.title, n.jsFunction); }));
    // There may be no button at all, which is a state of its own and printed as "none".
    lines.push_back("button " + (G::newsButtonInfo ? G::newsButtonInfo->title : "none"));
    lines.push_back(words("levels up to", G::config->tamlingLevelCap));
    return lines;
}

// The lines that are only in `after`.
std::string news(std::vector<std::string> before, const std::vector<std::string>& after) {
    std::string text;
    // Lines are compared by position, so both lists must be equally long. Missing earlier lines
    // become empty and differ from any text, which is why news({}, state()) returns the whole
    // state. Lines that were only at the end of a longer `before` are cut and not reported.
    before.resize(after.size());
    for (size_t i = 0; i < after.size(); ++i)
        if (before[i] != after[i]) text += after[i] + '\n';
    return text;
}

// A game whose player has already received the sandbox's first messages. The order in the
// constructor matters: the clock stands still before the countdowns are read from the messages,
// and the friends are set up from a player who has his data.
struct Arrived : Game {
    Arrived() {
        setWallTime(1'700'000'000'000);  // stopped, because countdowns are compared to the ms
        apply(sandbox::initialInfo());
        G::friends->init(G::player);
    }
    // The wall time is global, so the stopped clock must not be left to the next test.
    ~Arrived() { setWallTime(0); }
};

}  // namespace

TEST_CASE("initial info: the sandbox's player arrives completely") {
    Arrived game;
    // An empty value still gets its space from words(). That explains the two spaces in "and  for
    // 0", where the bonus is empty, and the space at the end of the news line, where the last item
    // has no function.
    CHECK(news({}, state()) == R"(player 77 91000000077 Robin Alder of rank 8 with 1240 of 1440 xp
2450 Gold, 38 Gems, 46 Platinum, 9 Tamling Gems, 12 Training Points, 7 Virtue
platinum this week 0 of 100
heals in 0 gets virtue in 360000 and  for 0
a male E2A971 /game/assets/avatars/sprites/male/hair/tousled.png /game/assets/avatars/sprites/male/body/ranger.png 1
unlocked zone.2, zone.3, zone.44
knows heal
may learn Fleet Feet or Field Medic at 5, Wayfinder or Good Heart at 10, Golden Nose or Gem Eye at 15, Gentle Hand or Battlemaster at 20
won 64 fights, 5 in the arena, 1 today
a spin costs 5 for 9 prizes or nothing
0 Admiral the water Narlance of level 14 with 120 of 120 health
  Max Health 120, Speed 26 1 up, Elemental Attack 29 1 up, Physical Attack 30 2 up, Elemental Defense 27, Physical Defense 25
  Fin Slosh, Fin Wave, Kissy Face, Snowy Splash, Horn Strike, Over Water
  Tide Ring: Elemental Attack +1, Speed +1
  Old Fang: Physical Attack +2
1 Scorchorn the fire Scorchorn of level 13 with 68 of 113 health
  Max Health 113, Speed 26, Elemental Attack 28, Physical Attack 28, Elemental Defense 24, Physical Defense 24
  Face Melter, Fire Barrage, Intimidation, Light Magma, Barbed Bash, Fiery Bash
2 Bramblesnout the nature Bramblesnout of level 12 with 125 of 125 health
  Max Health 125, Speed 22, Elemental Attack 25, Physical Attack 24, Elemental Defense 27, Physical Defense 29 2 up
  Terraform, Cactus Crash, Grow, Vine Lash, Strike, Larva Lash
  Acorn Shield: Physical Defense +2, Max Health +4
3 Fizzquill the lightning Fizzquill of level 10 with 101 of 101 health
  Max Health 101, Speed 28, Elemental Attack 28, Physical Attack 24, Elemental Defense 22, Physical Defense 20
  Burrow Bolt, Bask, Bzzzzt, Scale Nail, Soft Strike
others Glimmer 11, Breezle 9, Digby 9, Nimbelle 9, Kettleclaw 8, Dandelowl 8, Stoad 7, Turretoise 7, Sizzlund 6, Acornick 6, Wickwing 6, Kitanta 5, Coilemur 5, Jaradder 4, Wadelet 3, Lumbug 3, Snailberry 2, Stumbear 1
friends Sam 31!, Clara 28!, Ada 23!, Maren 19!, Tobias 12!, Priya 9!, Robin 8!, Émile 7!, Jonas 5!, Wren 2!, Zoë 16, Bo 11, Oskar 4, Anka 4, Ivo 0
healing costs 5 zone 100 60
news What Is in the Box? flash_gift_buy, The Crowd Is Waiting flash_battlearena, Ding Is Missing 
button This week in the arena
levels up to 35
)");
}

// The rows share one game and build on each other: 41 platinum from the second row is still there
// when virtue rises to 8. Entries of a list are merged with the known ones by their key, so a news
// item with a known timestamp changes its title and keeps its function, and a friend who is only
// reported offline keeps name and level but moves behind those online.
TEST_CASE("initial info: later messages change only what they name") {
    Arrived game;
    // `changed` holds the complete lines that differ after the message; an empty text means that
    // nothing did. That is expected for an empty body, an unknown message, a null name, unlocks of
    // the wrong type, and a message whose second item is false.
    struct Row {
        const char *message, *changed;
    };
    // In the team row, 77002 and 77001 change places, 77003 names no place and stays at 2, and
    // 77019 takes place 3, which sends Fizzquill to the others. Admiral's five lines and
    // Scorchorn's three fill the same eight lines in either order, so Bramblesnout stays where it
    // was and is not reported. The price row shows that text is accepted as a number, "7", and
    // that the zone prices do not survive a message without them: zone 100 falls from 60 to 0.
    for (
        const Row& r : std::initializer_list<Row>{
            {R"(["PLAYER",true,{}])", ""},
            {R"(["PLAYER",true,{"valor":{"amount":41}}])",
             "2450 Gold, 38 Gems, 41 Platinum, 9 Tamling Gems, 12 Training Points, 7 Virtue\n"},
            {R"(["PLAYER",true,{"weekly":{"rk":{"wins":1}},"name":null,"unlocks":"nonsense"}])", ""},
            {R"(["PLAYER_VIRTUE",true,{"virtue":8,"seconds_until_next_virtue":360}])",
             "2450 Gold, 38 Gems, 41 Platinum, 9 Tamling Gems, 12 Training Points, 8 Virtue\n"},
            {R"(["PLAYER_TALENTS",false,[{"rank":5,"talents":[{"name":"Never"}]}]])", ""},
            {R"(["PLAYER_TALENTS",true,[{"rank":5,"talents":[{"name":"Hasty Feet"}]}]])",
             "may learn Hasty Feet or Field Medic at 5, Wayfinder or Good Heart at 10, Golden Nose or Gem "
             "Eye at 15, Gentle Hand or Battlemaster at 20\n"},
            {R"(["PLAYER_TEAM",true,[{"p":77002,"o":0},{"p":77001,"o":1,"h":5},{"p":77003},{"p":77019,"o":3}]])",
             R"(0 Scorchorn the fire Scorchorn of level 13 with 68 of 113 health
  Max Health 113, Speed 26, Elemental Attack 28, Physical Attack 28, Elemental Defense 24, Physical Defense 24
  Face Melter, Fire Barrage, Intimidation, Light Magma, Barbed Bash, Fiery Bash
1 Admiral the water Narlance of level 14 with 5 of 120 health
  Max Health 120, Speed 26 1 up, Elemental Attack 29 1 up, Physical Attack 30 2 up, Elemental Defense 27, Physical Defense 25
  Fin Slosh, Fin Wave, Kissy Face, Snowy Splash, Horn Strike, Over Water
  Tide Ring: Elemental Attack +1, Speed +1
  Old Fang: Physical Attack +2
3 Glimmer the waterlightning Jellibuoy of level 11 with 96 of 96 health
  Max Health 96, Speed 23, Elemental Attack 26, Physical Attack 23, Elemental Defense 30, Physical Defense 23
  Aqua Assault, Recompose, Sire Bolt, Sting, H2O
others Fizzquill 10, Breezle 9, Digby 9, Nimbelle 9, Kettleclaw 8, Dandelowl 8, Stoad 7, Turretoise 7, Sizzlund 6, Acornick 6, Wickwing 6, Kitanta 5, Coilemur 5, Jaradder 4, Wadelet 3, Lumbug 3, Snailberry 2, Stumbear 1
)"},
            {R"(["FRIENDS",true,[{"f":"900000001620107","o":false},{"f":"5","n":"Nils","z":{"pending":true}}]])",
             R"(friends Sam 31!, Clara 28!, Ada 23!, Tobias 12!, Priya 9!, Robin 8!, Émile 7!, Jonas 5!, Wren 2!, Maren 19, Zoë 16, Bo 11, Oskar 4, Anka 4, Nils 0, Ivo 0
)"},
            {R"(["PRICES",true,{"complete_heal":"7"}])", "healing costs 7 zone 100 0\n"},
            {R"(["NEWS",true,[{"timestamp":1735862400,"title":"The crowd waits"}]])",
             R"(news What Is in the Box? flash_gift_buy, The crowd waits flash_battlearena, Ding Is Missing 
)"},
            {R"(["GAME_CONFIG",true,{"tamling_level_cap":40}])", "levels up to 40\n"},
            {R"(["NOBODY_KNOWS",true,{"level":99}])", ""},
        }) {
        // Taken again for each row, so that only the effect of this one message is compared.
        const auto before = state();
        apply(Value::list({json(r.message)}));
        CHECK(news(before, state()) == r.changed);
    }
}
