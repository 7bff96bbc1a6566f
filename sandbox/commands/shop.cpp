// Buying, selling and using items.
#include <algorithm>
#include "platform/base/clock.h"
#include "sandbox/commands.h"
#include "sandbox/fight/foes.h"

namespace sandbox::shop {

using platform::dice;

static const Value& economy() { return gameData("world/economy"); }

// ---- goods ---------------------------------------------------------------------------------------

// Goods as offers and inventories describe them. An offer has the ID of its goods; Tamlings start at 1000.
static Value described(const char* type, const Value& goods, const char* id, const char* text) {
    Value offer = goods;
    offer.remove("category");
    return offer.set("type", type)
        .set("id", goods.at(id))
        .set("shop_item_id", goods.at(id))
        .set("title", goods["name"])
        .set("description", goods.at(text))
        .set("attributes", goods.has("a") ? goods["a"] : goods["attributes"])
        .set("sellable", goods["minor_currency"].toInt() > 1);
}
// All items. The description of one that heals says how much, and then has its joke.
static Value things() {
    Value all = Value::list();
    for (Value one : economy()["items"].items()) {
        const int heals = one["a"]["health"].toInt();
        if (heals)
            one.set("desc_short", "Heals " + std::to_string(heals) + ". " + one["desc_short"].toText());
        if (!one.has("level")) one.set("level", 1);  // any Tamling may have it
        all.add(one);
    }
    return all;
}
static Value item(const Value& id) {
    for (const Value& one : things().items())
        if (one["item_id"].toInt() == id.toInt()) return described("item", one, "item_id", "desc_short");
    return {};
}
static Value relic(const Value& id) {
    for (const Value& one : economy()["relics"].items())
        if (one["relic_id"].toInt() == id.toInt()) return described("relic", one, "relic_id", "description");
    return {};
}
static Value box(const Value& id) {
    for (const Value& one : economy()["packs"].items())
        if (one["id"].toInt() == id.toInt()) {
            Value offer = one;
            for (const char* own : {"odds", "tamlings", "new_one", "level"}) offer.remove(own);
            return offer.set("shop_item_id", one["id"]);
        }
    return {};
}

// A word for each stat of a Tamling, compared with all others.
static Value strengths(int tamlingID) {
    const auto& all = gameData("fight/species").items();
    Value words;
    for (const auto& [stat, hash, its] : fight::speciesData(tamlingID)["stats"].members()) {
        double sum = 0;
        for (const Value& one : all) sum += one["stats"].at(stat).toDouble();
        const double share = its.toDouble() * double(all.size()) / sum;
        words.set(stat, "fair");
        if (share > 1.08) words.set(stat, "high");
        if (share < 0.92) words.set(stat, "low");
    }
    return words;
}
static std::string firstSentence(const std::string& text) {
    const size_t end = text.find(". ");
    return end == text.npos ? text : text.substr(0, end + 1);
}
static Value tamlingOffer(const Value& offer) {
    const Value tamling = creature(Value().set("tamling_id", offer["tamling_id"]).set("level", 5));
    return Value(offer)
        .set("type", "tamling")
        .set("id", offer["tamling_id"])
        .set("shop_item_id", 1000 + offer["tamling_id"].toInt())
        .set("title", tamling["evolution_name"])
        .set("avatar", tamling["sprite_avatar"])
        .set("sprite", tamling["sprite_house"])
        .set("element_id", tamling["element"])
        .set("level", tamling["level"])
        .set("description", firstSentence(fight::speciesData(offer["tamling_id"].toInt())["about"].toText()))
        .set("attributes", strengths(offer["tamling_id"].toInt()));
}

// What a shop offers this player today.
static Value offers(const Value& player, const std::string& shop) {
    Value all = Value::list();
    const Value& shops = economy()["shops"];
    const std::string zone = player["zone"].toText();
    const char* home = player["game"].text() == "rk" ? "200" : "3";
    const Value& here = shops.at(shops.at(zone).isNull() ? home : zone);
    if (shop == "relic")
        for (const Value& id : here["relic"].items()) all.add(relic(id));
    for (const Value& id : here["item"].items()) {
        const Value offer = item(id);
        if (shop == "item") all.add(offer);
        if (shop == "special" && offer.has("ability_id")) all.add(Value(offer).set("type", "special"));
    }
    if (shop == "gift") {
        for (const Value& pack : economy()["packs"].items()) all.add(box(pack["id"]));
        const Value& rules = economy()["tamlings"];
        std::vector<Value> left = rules["offers"].items();
        platform::Random luck(uint64_t(platform::wallTime() / 86'400'000));
        for (int i = 0; i < rules["each_day"].toInt() && !left.empty(); ++i) {
            const auto drawn = left.begin() + luck.whole(0, int(left.size()) - 1);
            all.add(tamlingOffer(*drawn));
            left.erase(drawn);
        }
    }
    return all;
}

// The player's inventory, with counts.
static Value bag(const Value& player) {
    Value all = Value::list();
    for (const auto& [id, hash, count] : player["items"].members()) {
        const Value goods = item(Value(id)).isNull() ? box(Value(id)) : item(Value(id));
        if (goods.isNull() || count.toInt() <= 0) continue;
        all.add(Value(goods).set("count", count).set("promotional_text", ""));  // only the shop has adverts
    }
    return all;
}
static Value load(const Call& call) {
    const Value& player = call.player();
    return answer({{"items", offers(player, call.word(0))}}, message("SHOP_INVENTORY", bag(player)));
}
static Value loadCurrency(const Call& call) {
    call.player();
    Value shop = economy()["currency_shop"];
    shop.remove("about");
    return answer({{"items", shop}});
}

// ---- buying and selling --------------------------------------------------------------------------

static void carry(Value& player, const char* bag, const std::string& id, int more) {
    Value held = player.at(bag);
    const int now = held.at(id).toInt() + more;
    if (now < 0) throw Refusal{"You do not have that many."};
    if (now)
        held.set(id, now);
    else
        held.remove(id);
    player.set(bag, held);
}

static Value purchase(const Call& call) {  // "/shop/purchase/101/minor/3"
    static constexpr std::pair<std::string_view, const char*> segments[] = {{"minor", "minor_currency"},
                                                                            {"alt", "alt_currency"},
                                                                            {"valor", "valor"},
                                                                            {"tamling_gems", "tamling_gems"}};
    Value& player = call.player();
    const int many = call.words.size() > 2 ? call.number(2) : 1;
    if (many < 1 || many > 999) throw Refusal{"How many?"};
    for (const char* shop : {"item", "relic", "gift"})
        for (const Value& offer : offers(player, shop).items()) {
            if (offer["shop_item_id"].toInt() != call.number(0)) continue;
            for (const auto& [segment, currency] : segments) {
                const int price = offer.at(currency).toInt();
                if (segment != call.word(1) || price <= 0) continue;
                const std::string type = offer["type"].toText(), id = offer["id"].toText();
                if (type == "tamling" && many > 1) throw Refusal{"There is only one."};
                pay(player, currency, int(std::min<int64_t>(int64_t(price) * many, INT32_MAX)));
                count(player, "buy." + type, many);
                count(player, "buy", many);
                if (type == "tamling") {
                    const int added = addTamling(
                        player, Value().set("tamling_id", offer["id"]).set("level", offer["level"]));
                    const Value tamling = tamlingData(player, std::to_string(added));
                    return answer(
                        {}, message("PLAYER", Value()
                                                  .set("tamlings", Value::list({tamling}))
                                                  .set("total_tamlings", int(player["tamlings"].size()))));
                }
                carry(player, type == "relic" ? "relics" : "items", id, many);
                return answer();
            }
            throw Refusal{"You cannot buy that with this currency."};
        }
    throw Refusal{"That has just been sold."};
}
static Value sell(const Call& call) {  // "/shop/sell/101/3"
    Value& player = call.player();
    const Value goods = item(Value(call.word(0)));
    const int many = call.number(1);
    if (goods.isNull() || !goods["sellable"].toBool() || many < 1) throw Refusal{"Nobody wants to buy that."};
    carry(player, "items", call.word(0), -many);
    const int each = (goods["minor_currency"].toInt() + 1) / 2;  // half the price, rounded up
    earn(player, "gold", each * many);
    count(player, "sell", many);
    return answer({{"minor_currency", each * many}});
}

// ---- the inventory -------------------------------------------------------------------------------

static Value inventory(const Call& call) {
    const Value& player = call.player();
    Value tabs = Value::list();
    static constexpr std::pair<const char*, const char*> categories[] = {
        {"Items", "potion"}, {"Special", "special"}, {"Relics", "relic"}, {"Boxes", "other"}};
    for (const auto& [name, category] : categories) {
        Value items = Value::list();
        const auto add = [&](Value thing, const Value& id, const Value& count) {
            items.add(thing.set("item_id", id).set("item_count", count).set("position", 1000 - id.toInt()));
        };
        if (category == std::string_view("relic"))
            for (const auto& [id, hash, count] : player["relics"].members())
                add(relic(Value(id)).set("a", relic(Value(id))["attributes"]), Value(id).toInt(), count);
        else
            for (const auto& [id, hash, count] : player["items"].members()) {
                const Value pack = box(Value(id));
                Value thing = pack;
                for (const Value& one : things().items())
                    if (one["item_id"].toText() == id) thing = one;
                const std::string lies = pack.isNull() ? thing["category"].toText() : "other";
                if (thing.isNull() || lies != category) continue;
                if (!pack.isNull()) thing.set("world_usable", "yes");
                if (!thing.has("name")) thing.set("name", thing["title"]);
                add(thing.set("type", "item"), Value(id).toInt(), count);
            }
        tabs.add(Value().set("name", name).set("category", category).set("items", items));
    }
    return answer({{"tabs", tabs}});
}

// Feeds the most injured Tamling of the team.
static Value feed(Value& player, const Value& thing) {
    std::string who;
    double most = -1;
    for (const auto& [id, hash, tamling] : player["tamlings"].members())
        if (tamling["order"].toInt() >= 0 && tamling["hurt"].toDouble() > most) {
            most = tamling["hurt"].toDouble();
            who = id;
        }
    if (most <= 0) throw Refusal{"Nobody is hurt. Keep it for later."};
    const double gains = thing["a"]["health"].toDouble() / tamlingData(player, who)["max_health"].toDouble(1);
    change(player, "tamlings", who,
           [&](Value& tamling) { tamling.set("hurt", std::max(0.0, most - gains)); });
    count(player, "use");
    return answer({{"virtue", virtueData(player)}}, message("PLAYER_TEAM", teamData(player)));
}

static const char* tierName(int tier) {
    if (tier >= 3) return "Rare";
    return tier == 2 ? "Shy" : "Common";
}

static Value open(Value& player, const Value& pack) {
    std::vector<int> inside;
    const auto owns = [&](int id) { return fact(player, "own." + std::to_string(id)) > 0; };
    while (int(inside.size()) < pack["tamlings"].toInt()) {
        double left = dice().real();
        for (const auto& [tier, hash, group] : pack["odds"].members()) {
            left -= group["chance"].toDouble();
            if (left > 0) continue;
            const auto& kinds = group["tamlings"].items();
            inside.push_back(kinds[size_t(dice().whole(0, int(kinds.size()) - 1))].toInt());
            break;
        }
    }
    // If the pack promises one, replaces a Tamling by a species that the player has never owned.
    if (pack["new_one"].toBool() && std::all_of(inside.begin(), inside.end(), owns)) {
        std::vector<int> strangers;
        for (const auto& [tier, hash, group] : pack["odds"].members())
            for (const Value& id : group["tamlings"].items())
                if (!owns(id.toInt())) strangers.push_back(id.toInt());
        if (!strangers.empty()) inside[0] = strangers[size_t(dice().whole(0, int(strangers.size()) - 1))];
    }

    Value messages = Value::list(), kinds = Value::object(), all = Value::list();
    for (const int id : inside) {
        const int level = dice().whole(pack["level"].at(0).toInt(), pack["level"].at(1).toInt());
        const int added = addTamling(player, Value().set("tamling_id", id).set("level", level));
        const Value tamling = tamlingData(player, std::to_string(added));
        const int tier = tamling["tier"].toInt();
        const Value reward = Value().set("type", "tamling").set("id", id).set("tier_name", tierName(tier));
        messages.add(message("REWARD", Value().set("reward", reward)));
        kinds.set(std::to_string(id), Value()
                                          .set("evo1_sprite", tamling["sprite_back"])
                                          .set("evo1_name", tamling["evolution_name"])
                                          .set("tier", tier));
        all.add(tamling);
    }
    messages.add(message("PLAYER",
                         Value().set("tamlings", all).set("total_tamlings", int(player["tamlings"].size()))));
    for (const Value& news : takeNews(player)) messages.add(news);
    return answer({{"box_sheet", pack["sprite_alt"]},
                   {"popup_bg", "/game/assets/packs/tamling_pack_popup_bg.png"},
                   {"messages", messages},
                   {"tamlings", kinds}});
}

static Value consume(const Call& call) {
    Value& player = call.player();
    const std::string id = call.word(0);
    entry(player, "items", id);
    carry(player, "items", id, -1);
    for (const Value& pack : economy()["packs"].items())
        if (pack["id"].toText() == id) return open(player, pack);
    for (const Value& thing : economy()["items"].items())
        if (thing["item_id"].toText() == id && thing["world_usable"].toFlag()) return feed(player, thing);
    throw Refusal{"That is no use here."};
}

static const Commands commands{{"/shop/load/", load},          {"/shop/load_currency", loadCurrency},
                               {"/shop/purchase/", purchase},  {"/shop/sell/", sell},
                               {"/inventory/main", inventory}, {"/inventory/consume/", consume}};

}  // namespace sandbox::shop
