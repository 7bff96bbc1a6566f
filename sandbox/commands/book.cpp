// A player's collection and achievements: the book of Tamlings, feats and traits; also the daily wheel,
// Hannes' collection and travel.
#include <algorithm>
#include "platform/base/clock.h"
#include "sandbox/commands.h"
#include "sandbox/fight/foes.h"

namespace sandbox::book {

static const Value& economy() { return gameData("world/economy"); }

// ---- the book ------------------------------------------------------------------------------------

// The evolutions that the player has owned.
static std::vector<int> shapes(const Value& player, const Value& kind) {
    std::vector<int> seen;
    for (const Value& shape : kind["evolutions"].items())
        seen.push_back(
            fact(player, "shape." + kind["tamling_id"].toText() + "." + shape["evolution"].toText()) > 0);
    return seen;
}
static const char* strengthWord(double part) {  // part: the share of all species that are weaker
    static constexpr const char* words[] = {"feeble", "modest", "decent", "strong", "mighty"};
    return words[std::clamp(int(part * 5), 0, 4)];
}
static std::string places(const Value& kind) {
    std::string all;
    for (const auto& [zone, hash, spots] : gameData("world/search")["who"].members()) {
        const auto& here = spots.members();
        const bool lives = std::any_of(here.begin(), here.end(), [&](auto& spot) {
            return spot.value.has(Value::Key(std::string_view(kind["tamling_id"].toText())));
        });
        if (lives) all += (all.empty() ? "" : ", ") + gameData("world/places").at(zone)["name"].toText();
    }
    return all;
}
static Value species(const Call& call) {
    const Value& player = call.player();
    const auto& kinds = gameData("fight/species").items();
    Value all = Value::list();
    for (const Value& kind : kinds) {
        const std::vector<int> seen = shapes(player, kind);
        Value one = Value().set("tamling_id", kind["tamling_id"]).set("element_id", kind["element_id"]);
        one.set("seen", fact(player, "own." + kind["tamling_id"].toText()) > 0)
            .set("places_found", places(kind));
        for (size_t i = 0; i < seen.size(); ++i) {
            const Value& shape = kind["evolutions"].at(i);
            const std::string evo = "evo" + std::to_string(i + 1) + "_";
            one.set(evo + "name", shape["evolution_name"]).set(evo + "desc", kind["about"]);
            one.set(evo + "sprite", shape["sprite_back"]).set(evo + "avatar", shape["sprite_avatar"]);
            one.set(evo + "seen", seen[i] > 0);
        }
        for (const auto& [stat, hash, value] : kind["stats"].members()) {  // compared with all other species
            const auto weaker =
                std::count_if(kinds.begin(), kinds.end(), [&, &stat = stat, &value = value](auto& other) {
                    return other["stats"].at(stat).toInt() < value.toInt();
                });
            one.set(stat + "_strength", strengthWord(double(weaker) / double(kinds.size())));
        }
        all.add(one);
    }
    return answer({{"tamlings", all}});
}
static Value obtained(const Call& call) {
    Value all = Value::list();
    for (const Value& kind : gameData("fight/species").items()) {
        const std::vector<int> seen = shapes(call.player(), kind);
        Value row = Value::list(
            {kind["evolutions"].at(0)["evolution_name"], kind["evolutions"].at(0)["sprite_avatar"]});
        for (int one : seen) row.add(one);
        const bool any = std::count(seen.begin(), seen.end(), 1) > 0;
        all.add(row.add(any ? 1 : 0).add(kind["tamling_id"]));
    }
    return answer({}, message("PLAYER_TAMLINGS_OBTAINED", all));
}

// ---- traits --------------------------------------------------------------------------------------

static Value talents(const Value& player) { return message("PLAYER_TALENTS", talentsData(player)); }
static Value untilReset(const Value& player) {
    const int wait = economy()["trait_reset"]["every"].toInt();
    return message("PLAYER", Value().set("seconds_until_trait_reset", secondsLeft(player, "traits", wait)));
}
static Value virtue(const Value& player) { return message("PLAYER_VIRTUE", virtueData(player)); }
static Value choose(const Call& call) {
    Value& player = call.player();
    for (const Value& pair : talentsData(player).items())
        for (const Value& talent : pair["talents"].items()) {
            if (talent["identifier"].text() != call.word(0)) continue;
            if (!pair["unlocked"].toBool())
                throw Refusal{"You need rank " + pair["rank"].toText() + " for that."};
            if (pair["points"].toInt() < 1) throw Refusal{"You have already chosen one of these two."};
            learn(player, talent["identifier"]);
            count(player, "trait");
            return answer({}, talents(player), virtue(player));
        }
    throw Refusal{"There is no such trait."};
}
static Value forget(const Call& call) {
    Value& player = call.player();
    const int wait = economy()["trait_reset"]["every"].toInt();
    if (const int days = (secondsLeft(player, "traits", wait) + 86'399) / 86'400)
        throw Refusal{"You can choose again in " + std::to_string(days) + (days == 1 ? " day." : " days.")};
    if (player["talents"].size() == 0) throw Refusal{"You have not chosen a trait yet."};
    stamp(player, "traits");
    player.set("talents", Value::list());
    return answer({}, talents(player), virtue(player), untilReset(player));
}

// ---- the wheel -----------------------------------------------------------------------------------

static Value spin(Value& player, bool free) {
    const Value& wheel = economy()["spin"];
    if (free && secondsLeft(player, "spin", wheel["free_every"].toInt()))
        throw Refusal{"One spin a day is free. Come back tomorrow!", "SPIN"};
    if (free)
        stamp(player, "spin");
    else
        pay(player, "platinum", wheel["valor"].toInt());
    const int field = platform::dice().whole(0, int(wheel["rewards"].size()) - 1);
    give(player, wheel["rewards"].at(field));
    count(player, "spin");
    return Value::list({message("SPIN", Value().set("index", field)), message("RESULT", Value::object())});
}

// ---- helpers for Hannes --------------------------------------------------------------------------

// Hannes takes Tamlings outside the team, the lowest level first, but never the only one of its species, a dark
// one, or one with a relic.
static Value claim(const Call& call) {
    Value& player = call.player();
    const auto& wishes = economy()["collector"].items();
    const size_t done = size_t(fact(player, "claim"));
    if (done >= wishes.size()) throw Refusal{"I have everybody I need. Thank you!"};
    Value taken = Value::list();
    for (const Value& kind : wishes[done]["tamlings"].items()) {
        std::string who;
        int youngest = 999, all = 0;
        for (const auto& [id, hash, tamling] : player["tamlings"].members()) {
            if (tamling["tamling_id"] != kind) continue;
            ++all;
            if (tamling["order"].toInt() >= 0 || tamling["level"].toInt() >= youngest) continue;
            if (tamling["dark"].toBool() || tamling["relics"].size()) continue;
            youngest = tamling["level"].toInt();
            who = id;
        }
        if (who.empty() || all < 2)
            throw Refusal{"I still need another " + fight::nameOf(kind.toInt(), 1) +
                          ": not a dark one, not one with a relic or from your team, and not your only one."};
        change(player, "tamlings", who, [](Value& tamling) { tamling = {}; });
        taken.add(Value(who).toInt());
    }
    const Value reward = give(player, wishes[done]["reward"]);
    count(player, "claim");
    return Value().set("reward", reward).set("player_tamling_ids", taken);
}

// ---- travel --------------------------------------------------------------------------------------

static Value agency(const Call& call) {
    Value& player = call.player();
    const Value& rules = economy()["agency"];
    stamp(player, "agency");
    const auto& locked = rules["locked"].items();
    Value zones = Value::list();
    for (const bool open : {true, false})  // open places first, then those for sale
        for (const Value& zone : rules.at(player["game"].toText("brindle")).items())
            if (open == bool(fact(player, "open." + zone.toText())) &&
                (open || std::count(locked.begin(), locked.end(), zone)))
                zones.add(zone);
    return answer({}, message("AGENCY_ZONES", Value().set("zones", zones).set("unlocks", player["unlocks"])));
}

static Value read(const Call& call) {  // "/news/read/1735689600": do not send it again
    for (const Value& item : gameData("world/news")["NEWS"].items())
        if (item["timestamp"].toText() == call.word(0))
            addOnce(call.player(), "news_read", item["timestamp"]);
    return answer();
}

static const Commands commands{
    {"/book/tamlings", species},
    {"/book/achievements/",
     [](const Call& c) {
         return answer({{"achievements", feats(c.player(), c.number(0) == 1)}});
     }},
    {"/player_flash/obtained", obtained},
    {"/talents/get", [](const Call& c) { return answer({}, untilReset(c.player()), talents(c.player())); }},
    {"/player_flash/talents/", choose},
    {"/talents/reset", forget},
    {"/spin/free", [](const Call& c) { return spin(c.player(), true); }},
    {"/spin/paid", [](const Call& c) { return spin(c.player(), false); }},
    {"/agency/zones", agency},
    {"/news/read/", read}};
static const OlderCommands older{{"/collector/claim", claim}};

}  // namespace sandbox::book
