// A store for devices that have none, which takes play money. The game sends its receipts to the server like
// those of any other store (services.cpp).
#include <cmath>
#include <cstdio>
#include "platform/base/clock.h"
#include "platform/data/json.h"
#include "sandbox/commands.h"

namespace sandbox::playmoney {

static int priceOf(const std::string& product) {
    const Value& economy = gameData("world/economy");
    for (const auto& [kind, hash, offers] : economy["currency_shop"].members())
        for (const Value& offer : offers.items())
            if (offer["product_id"].text() == product) return int(std::lround(offer["usd"].toDouble() * 100));
    int price = 0;
    for (const auto& [name, hash, cents] : economy["play_money"]["prices"].members())
        if (product.starts_with(name)) price = cents.toInt();
    if (!price) throw Refusal{"The store does not have that."};
    return price;
}
// "100 Platinum", "Hollowstone", "Field Medic"
static std::string nameOf(const std::string& product) {
    static constexpr std::pair<std::string_view, const char*> kinds[] = {
        {"platinum_", " Platinum"},
        {"gold_", " Gold"},
        {"tamling_gems_", " Tamling Gems"},
        {"virtue_", " Virtue"},
        {"tamlingpack_original_", " x Meadow Box"},
        {"tamlingpack_rookmere_", " x Fog Box"}};
    for (const auto& [start, name] : kinds)
        if (product.starts_with(start)) return product.substr(start.size()) + name;
    if (product.starts_with("zone")) return gameData("world/places").at(product.substr(4))["name"].toText();
    for (const Value& pair : gameData("world/economy")["traits"].items())
        for (const Value& talent : pair["talents"].items())
            if (product == "trait_" + talent["identifier"].toText()) return talent["name"].toText();
    return product;
}
static std::string dollars(int cents) {
    char text[32];
    std::snprintf(text, sizeof text, "$%d.%02d", cents / 100, cents % 100);
    return text;
}

// Pocket money is renewed each week. What is left from the last week is lost.
static int pocket(Value& player) {
    const int64_t days = platform::wallTime() / 86'400'000;
    const int64_t week = (days + 3) / 7;  // 1 January 1970 was a Thursday
    if (player["pocket"]["week"].toLong() != week)
        player.set("pocket",
                   Value().set("week", week).set("cents", gameData("world/economy")["play_money"]["a_week"]));
    return player["pocket"]["cents"].toInt();
}

// The money left after buying this product.
static int leftAfter(Value& player, const std::string& product) {
    const int price = priceOf(product), has = pocket(player);
    if (has < price)
        throw Refusal{nameOf(product) + " costs " + dollars(price) + ", and you have " + dollars(has) +
                      " of play money. You get more on Monday."};
    return has - price;
}
static Value price(const Call& call) {
    const std::string product = call.word(0);
    const int left = leftAfter(call.player(), product), price = priceOf(product);
    return answer({{"name", nameOf(product)}, {"price", dollars(price)}, {"left", dollars(left + price)}});
}
static Value pay(const Call& call) {
    Value& player = call.player();
    const std::string product = call.word(0);
    const int left = leftAfter(player, product);
    player.set("pocket", Value(player["pocket"]).set("cents", left));
    const int number = player["payments_made"].toInt() + 1;
    const std::string id = player["pid"].toText() + "-" + std::to_string(number);
    const Value payment =
        Value()
            .set("id", id)
            .set("product", product)
            .set("receipt", platform::toJson(Value().set("productId", product).set("payment", id)));
    Value payments = player["payments"];
    player.set("payments", payments.set(id, payment)).set("payments_made", number);
    return answer(payment.members());
}
static Value open(const Call& call) {
    return answer({{"payments", Value::list(call.player()["payments"].values())}});
}
static Value finish(const Call& call) {  // "/playmoney/finish/1001-3": the game has used the purchase
    Value payments = call.player()["payments"];
    payments.remove(call.word(0));
    call.player().set("payments", payments);
    return answer();
}

static const Commands commands{{"/playmoney/price/", price},
                               {"/playmoney/pay/", pay},
                               {"/playmoney/open", open},
                               {"/playmoney/finish/", finish}};

}  // namespace sandbox::playmoney
