// Money: the game's own additions and subtractions must agree with the sandbox.
#include "sandbox.h"
#include "test.h"

namespace {

// The name of a currency in rewards and prices, and the player's field that holds it. The two
// differ for most, so both are needed to compare an announced amount with a balance.
constexpr std::pair<const char*, const char*> purses[] = {{"gold", "minor_currency"},
                                                          {"gems", "alt_currency"},
                                                          {"valor", "valor"},
                                                          {"tamling_gems", "tamling_gems"},
                                                          {"training_points", "training_currency"}};

// Sends commands as one player and keeps the last answer, so that check and credited can compare
// what was announced with what the balances did.
struct Purse {
    Sandbox& box;
    Value last;  // messages of the last answer, by type
    // The path must not have a query of its own, because the session is added with a question
    // mark.
    Value ask(const std::string& path) {
        last = Value::object();
        // Files each message under its type, so a later one of the same type replaces the earlier.
        // The success flag of RESULT stands beside its content, and is put into it as "ok".
        for (const Value& m : box.ask(path + "?PHPSESSID=me").items())
            last.set(m.at(0).text(),
                     m.at(0).text() == "RESULT" ? Value(m.at(2)).set("ok", m.at(1)) : m.at(2));
        // A copy, because the loop below writes to last while it goes through these messages.
        const Value inPack = last["RESULT"]["messages"];
        for (const Value& m : inPack.items()) last.set(m.at(0).text(), m.at(2));
        return last;
    }
    // The amount that popups credit for the messages of the last answer.
    int credited(std::string_view type) const {
        // A new rank pays valor in its own message, outside the list of achievements, so it is
        // added for that type alone.
        int sum = type == "valor" ? last["RANK"]["valor"].toInt() : 0;
        for (const Value& quest : last["ACHIEVEMENTS"].items())
            if (quest["reward_type"].text() == type) sum += quest["reward_count"].toInt();
        return sum;
    }
    // Checks the balances after a command with this price; a negative price is a gain.
    void check(const std::string& path, std::string_view currency, int price) {
        CAPTURE(path);
        const Value before = box.player();
        const Value result = ask(path)["RESULT"];
        CHECK_MESSAGE(result["ok"].toBool(), result["msg"].toText());
        const Value after = box.player();
        for (const auto& [type, purse] : purses) {
            CAPTURE(type);
            CHECK(after.at(purse).toInt() ==
                  before.at(purse).toInt() - (currency == type ? price : 0) + credited(type));
        }
    }
};

// Returns the first entry with this id, or a null value if there is none.
Value find(const Value& list, const char* key, int id) {
    for (const Value& one : list.items())
        if (one.at(key).toInt() == id) return one;
    return {};
}

}  // namespace

TEST_CASE("purse: everything costs the announced price") {
    Sandbox box;
    Purse p{box, {}};
    box.enter();
    // A Tamling's id is the player's pid times 1000 plus a number, so pid 7 would own 7001 and
    // 7003.
    const int pid = box.player()["pid"].toInt(), first = pid * 1000 + 1, third = pid * 1000 + 3;
    const std::string one = std::to_string(first), ready = std::to_string(third);
    Value rich = Value().set("minor_currency", 9000).set("valor", 900).set("tamling_gems", 500);
    box.set(rich.set("training_currency", 90));
    // The prices come from the same message that the game shows them from, so the test compares
    // with what was announced and not with numbers of its own.
    const Value start = p.ask("/player_flash/initial_info");
    const Value prices = start["PRICES"];
    // This replaces p.last. Used as an argument of check it does no harm: arguments are evaluated
    // first, and check then asks anew before it reads the answer.
    const auto tamling = [&](const std::string& id) {
        return p.ask("/training/info/" + id)["TRAININGINFO"]["tamling"];
    };

    // The second time it is free: the answer to the first payment may have been lost.
    for (const int price : {prices["complete_heal"].toInt(), 0})
        p.check("/player_flash/heal_platinum", "valor", price);
    for (const int price : {prices["capture"].toInt(), 0}) p.check("/training/capture", "valor", price);
    const Value shop = p.ask("/shop/load/item")["RESULT"]["items"];
    const int potion = find(shop, "shop_item_id", 101)["minor_currency"].toInt();
    REQUIRE(potion > 0);
    p.check("/shop/purchase/101/minor/3", "gold", 3 * potion);
    // Selling brings half the price, rounded up: a potion for 25 gives 13, two give 26. The price
    // is negative because the balance rises.
    p.check("/shop/sell/101/2", "gold", -2 * ((potion + 1) / 2));
    p.check("/shop/purchase/59/tamling_gems/2", "tamling_gems", 100);
    p.check("/inventory/consume/59", "", 0);
    CHECK(p.last["RESULT"]["tamlings"].size() > 0);

    CHECK(tamling(ready)["xp"]["ready_to_level"].toBool());
    p.check("/training/train/" + ready, "", 0);
    CHECK(p.last["RESULT"]["level"] == Value(13));
    // one goes through four kinds of training in a row, and each price is asked for just before it
    // is paid, since it may depend on the level reached so far.
    p.check("/training/train_tp/" + one, "training_points", tamling(one)["training_points_needed"].toInt());
    p.check("/training/train_valor/" + one, "valor", tamling(one)["valor_to_level"].toInt());
    p.check("/training/advanced_train_valor/" + one, "valor", prices["advanced_train"].toInt());
    p.check("/training/evolve_valor/" + one, "valor", tamling(one)["valor_to_evolve"].toInt());
    CHECK(p.last["RESULT"]["level"] == Value(20));
    CHECK(p.last["RESULT"]["evolved"].toBool());
    // From level 20 the same command costs four times the single price, and the check below
    // expects a stat for each of the four levels.
    p.check("/training/advanced_train_valor/" + one, "valor", 4 * prices["advanced_train"].toInt());
    CHECK(p.last["RESULT"].size() == 4 + 1);  // a stat for each level, and "ok"
    // Both offers are read once, before the first enchantment changes anything.
    const Value moves = tamling(one)["abilities"];
    for (const int i : {0, 1}) {
        const Value offer = moves.at(i)["enchant"];
        const std::string move = one + "/" + moves.at(i)["ability_id"].toText();
        // The first move is paid with valor and the second with gold, which covers both ways to
        // pay.
        i ? p.check("/training/enchant/" + move, "gold", offer["minor_currency"].toInt())
          : p.check("/player_flash/purchase_enchant_ability/" + move, "valor", offer["credits"].toInt());
    }
    p.check("/trainers/assign/900000001620107/" + one + "/speed", "", 0);
    p.check("/trainers/remove/" + one, "valor", prices["remove_trainer"].toInt());

    // Nine seeds give different spins without leaving the outcome to chance.
    for (int seed = 1; seed < 10; ++seed) {
        box.dice(seed);
        const Value before = box.player();
        const int field = p.ask("/spin/paid")["SPIN"]["index"].toInt(-1);
        const Value reward = start["SPIN_REWARDS"]["rewards"].at(field);
        // The change must be the prize of the field, minus the price of the spin for valor, plus
        // what popups credit. If a spin cost 10 and the field held 25 valor, the balance would
        // rise by 15. type is a plain character pointer, so it is compared as a string and not by
        // address.
        for (const auto& [type, purse] : purses)
            CHECK(box.player().at(purse).toInt() - before.at(purse).toInt() ==
                  (reward["type"].text() == type ? reward["count"].toInt() : 0) -
                      (type == std::string("valor") ? start["SPIN_REWARDS"]["valor"].toInt() : 0) +
                      p.credited(type));
    }
}

TEST_CASE("purse: the reward for a rank is paid once") {
    Sandbox box;
    Purse p{box, {}};
    box.enter();
    box.set(Value().set("xp", 1439).set("zone", 2));  // one search before rank 9
    CHECK(p.ask("/map/harvest/2/87/187")["RESULT"]["ok"].toBool());
    CHECK(p.last["RANK"]["level"] == Value(9));
    const int held = box.player()["valor"].toInt();
    // 46 is the balance expected without the bonus, so a bonus paid twice or not at all shows
    // here.
    CHECK(held == 46 + p.last["RANK"]["valor"].toInt());
    // Loading the game again must neither pay the bonus once more nor show another amount.
    CHECK(p.ask("/player_flash/initial_info")["PLAYER"]["valor"]["amount"].toInt() == held);
}

TEST_CASE("purse: a new player can afford the first lesson in the dojo") {
    Sandbox box;
    Purse p{box, {}};
    box.enter("new");
    const Value first = p.ask("/tutorial/award")["RESULT"]["tamling"];
    const std::string id = first["player_tamling_id"].toText();
    const Value move = first["abilities"].at(0);
    // The three lessons are paid one after another from the same purse, and the test adds no
    // money, so what a new player holds has to cover their sum.
    for (const std::string& path : {"/training/train_valor/" + id, "/training/advanced_train_valor/" + id,
                                    "/training/enchant/" + id + "/" + move["ability_id"].toText()}) {
        const Value result = p.ask(path)["RESULT"];
        CAPTURE(path);
        CHECK_MESSAGE(result["ok"].toBool(), result["msg"].toText());
    }
}

TEST_CASE("purse: nobody is asked to train a Tamling that is at the last level") {
    Sandbox box;
    Purse p{box, {}};
    box.enter();
    // Joining the texts gives the same id as pid times 1000 plus 1.
    const std::string id = box.player()["pid"].toText() + "001";
    const Value veteran = Value().set("tamling_id", 1).set("level", 34).set("xp", 99'999);
    box.set(Value().set("tamlings", Value().set(id, veteran)));
    CHECK(p.ask("/training/train/" + id)["RESULT"]["level"] == Value(35));
    // The experience would be plenty for another level, so the last level has to be what stops the
    // invitation.
    CHECK_FALSE(p.last["TRAININGINFO"]["tamling"]["xp"]["ready_to_level"].toBool());
}

TEST_CASE("purse: each receipt of the store counts once") {
    Sandbox box;
    box.enter();
    const auto verify = [&](const std::string& receipt) {
        return box.ask("/playstore/verify_receipt?PHPSESSID=me&body=" + encodeSegment(receipt));
    };
    struct Row {
        const char *receipt, *purse;
        int more;
    };
    // The rows share one sandbox, so their order counts: the second repeats the first receipt and
    // must add nothing. A negative amount, an unknown product and a text that is not JSON add
    // nothing either.
    for (const Row& r : {Row{R"({"productId":"platinum_100","n":1})", "valor", 100},
                         Row{R"({"productId":"platinum_100","n":1})", "valor", 0},
                         Row{R"({"productId":"gold_1000"})", "minor_currency", 1000},
                         Row{R"({"productId":"gold_-1000"})", "minor_currency", 0},
                         Row{R"({"productId":"tamling_gems_50"})", "tamling_gems", 50},
                         Row{R"({"productId":"everything"})", "valor", 0}, Row{"platinum_100", "valor", 0}}) {
        CAPTURE(std::string(r.receipt));
        const int before = box.player().at(r.purse).toInt();
        verify(r.receipt);
        CHECK(box.player().at(r.purse).toInt() == before + r.more);
    }
    // The answer is cut, but the payment counts.
    box.misbehave("/playstore/", {.cut = true, .times = 1});
    const std::string boxes = R"({"productId":"tamlingpack_original_5"})";
    // The cut answer cannot be read and arrives as null, as if the connection had failed after the
    // payment.
    CHECK(verify(boxes).isNull());
    CHECK(verify(boxes).at(0).at(1).toBool());
    // The same receipt was sent twice, so 5 and not 10 shows that the repeat was confirmed without
    // being counted.
    CHECK(box.player()["items"]["59"].toInt() == 5);
}

TEST_CASE("purse: a refused command has a reason, and changes nothing") {
    Sandbox box;
    Purse p{box, {}};
    box.enter();
    Value poor = Value::object();
    for (const auto& [type, purse] : purses) poor.set(purse, 0);
    box.set(poor);
    // Asked before the loop, so that anything the first load changes is not taken for an effect of
    // a refused command.
    p.ask("/player_flash/initial_info");
    const std::string pid = box.player()["pid"].toText(), one = pid + "001";
    for (const char* path :
         {"/player_flash/heal_platinum", "/shop/purchase/101/minor/1", "/shop/purchase/101/valor/1",
          "/shop/purchase/101/minor/-5", "/shop/purchase/101/minor/0", "/shop/purchase/99999/minor/1",
          "/shop/purchase/59/tamling_gems/99999999", "/shop/sell/101/99", "/shop/sell/101/-1",
          "/shop/sell/9/1", "/inventory/consume/163", "/inventory/consume/104", "/inventory/consume/x",
          "/spin/paid", "/player_flash/talents/teleport", "/player_flash/talents/speed1",
          "/player_flash/talents/flying", "/trainers/assign/1/1/speed"}) {
        CAPTURE(std::string(path));
        // The declarations run from left to right, so the state is taken before the command is
        // sent.
        const Value before = box.player(), answer = p.ask(path);
        CHECK_FALSE(answer["RESULT"]["ok"].toBool());
        CHECK(!answer["RESULT"]["msg"].toText().empty());
        // Compares the whole player, so a lost item or a changed fact counts as much as money.
        CHECK(box.player() == before);
    }
    for (const std::string path :
         {"/training/train/", "/training/train_tp/", "/training/train_valor/", "/training/evolve_valor/",
          "/training/advanced_train_valor/", "/trainers/remove/"})
        for (const std::string& id : {one, std::string("1"), std::string("")}) {
            // Each command meets the player's own Tamling, an id that is not the player's, and an
            // empty one.
            CAPTURE(path + id);
            const Value before = box.player();
            CHECK_FALSE(p.ask(path + id)["RESULT"]["ok"].toBool());
            CHECK(box.player() == before);
        }
    // These paths name the player's own Tamling and vary the rest. The last differs from the
    // trainer accepted in the price test just in its final word, so that word has to cause the
    // refusal.
    for (const std::string& path :
         {"/training/equip_relic/" + one + "/3/202", "/training/equip_relic/" + one + "/0/203",
          "/training/equip_relic/" + one + "/-1/202", "/training/equip_relic/" + one + "/0/999",
          "/training/enchant/" + one + "/1", "/trainers/assign/900000001620107/" + one + "/luck"}) {
        CAPTURE(path);
        const Value before = box.player();
        CHECK_FALSE(p.ask(path)["RESULT"]["ok"].toBool());
        CHECK(box.player() == before);
    }
}
