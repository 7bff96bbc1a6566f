/*
 * Feeds handwritten JSON to the data classes for inventory, shop, prices, news and rewards, and
 * checks what they hold afterwards, without a screen or a server. Cases that use the globals in G
 * make a Game first. The records mix short and long keys, numbers written as text, and incomplete
 * entries, because the classes have to accept or skip all of these. Where a change must be
 * announced, a Count is attached after loading, so that it counts only what follows.
 */
#include "game.h"
#include "tamlings/data/PurchasePrices.h"
#include "tamlings/data/ShopItem.h"
#include "tamlings/data/TamlianNews.h"
#include "tamlings/data/TamlingsReward.h"

// Turns a list into one string, so that a single comparison covers its length, order and contents.
static std::string joined(const std::vector<std::string>& lines) {
    std::string text;
    for (auto& line : lines) text += (text.empty() ? "" : "|") + line;
    return text;
}

TEST_CASE("inventory: an item disappears when its last piece is used") {
    Game game;
    TamlingsPlayerInventory& all = *G::player->inventoryNew;
    // Five records give three items: {"id":4} has no type and the last one has no id, so both are
    // skipped.
    all.updateFromArray(json(R"([{"t":"item","i":1,"position":2,"w":1,"c":2,"category":"special"},
        {"type":"item","item_id":"2","position":9,"world_usable":"yes","a":{"health":"20","speed":-2,"xp":5,"luck":1,"sleep_immune":0}},
        {"type":"item","id":3,"position":50,"world_usable":true},{"id":4},{"type":"item"}])"),
                        "potion");
    std::string order;
    for (const auto& item : all.sorted()) order += std::to_string(item->itemID);
    CHECK(order == "213");
    // Text and numbers are read alike, and positive values get a plus. Luck gives no line, while
    // the immunity is listed although its value is 0.
    CHECK(joined(all.sorted()[0]->effects) == "Health +20|Speed -2|XP +5|Sleep Immunity");
    // The category passed to updateFromArray counts, not the "special" in the first record.
    CHECK(all.filtered("potion").size() == 3);
    CHECK(all.filtered("special").empty());

    const auto told = make<Count>(all.signalUpdated);
    const Ref<InventoryItem> item = all.sorted()[1];
    // A count of 0 that comes in a record does not remove the item. Only the step from 1 to 0
    // through setItemCount does, and it is announced once.
    item->update(json(R"({"type":"changed","item_id":77,"item_count":0})"));
    CHECK(all.sorted().size() == 3);
    item->setItemCount(1);
    CHECK(told->n == 0);
    item->setItemCount(0);
    CHECK(all.sorted().size() == 2);
    CHECK(told->n == 1);
    // Loading adds to what is there: the two remaining items stay, and item 1 comes back.
    all.updateFromArray(json(R"([{"type":"item","id":1}])"));
    CHECK(all.sorted().size() == 3);
    all.sorted()[0]->setItemCount(0);  // the last reference is dropped
    CHECK(all.sorted().size() == 2);
}

TEST_CASE("shop: offers in every currency, and what the player owns") {
    Game game;
    const auto tamling =
        make<ShopItem>(json(R"({"id":7,"t":"tamling","title":"Long","n":"Short","m":20,"g":3,"valor":"5",
        "attributes":{"speed":"high","luck":"low"}})"));
    CHECK(tamling->title == "Long");
    CHECK(joined(tamling->effects) == "Speed: HIGH");
    // The three prices differ, so each word shows which field it reads: "m" for gold, "valor" for
    // platinum, "g" for Tamling gems. Gems have no price here, which gives 0.
    for (auto [word, price] : std::vector<std::pair<const char*, int>>{
             {"gold", 20}, {"minor", 20}, {"platinum", 5}, {"valor", 5}, {"tamling_gems", 3}, {"gems", 0}})
        CHECK(tamling->price(currencyOf(word)) == price);
    CHECK(currencyOf("item") == Currency::None);
    CHECK(currencyOf("") == Currency::None);

    const auto own = make<ShopItemInventory>();
    own->updateFromArray(json(R"([{"i":9,"c":2},{"i":8,"c":1}])"));
    own->addPurchasedItem(*tamling, 4);
    // Buying the same item again raises its count, 4 + 1 = 5, and makes no second entry.
    own->addPurchasedItem(*tamling, 1);
    CHECK(own->sorted()[0]->count == 5);
    CHECK(own->sorted()[0]->price(Currency::Platinum) == 0);  // the shop pays only in gold
    const auto told = make<Count>(own->signalUpdated);
    own->updateItemCountByID(8, 0);
    // Item 8 went with the count of 0. An unknown id is neither added nor announced, so two items
    // and one signal remain.
    own->updateItemCountByID(8, 3);
    CHECK(own->sorted().size() == 2);
    CHECK(told->n == 1);
}

TEST_CASE("prices: tiers and zones") {
    Game game;
    PurchasePrices& p = *G::purchasePrices;
    p.update(
        json(R"({"44.zone":"80","capture":12.7,"talent_unlock_3":40,"talent_unlock_":7,"talent_unlock_x":7,
        "talent_unlock_2000000000":7,"talent_unlock_99999999999999999999":7,"talent_unlock_-4":7})"));
    // A second update keeps what it does not mention, so the capture price (12.7, cut to 12) and
    // tier 3 survive. Tiers that are empty, not a number, negative or far too large are left out.
    p.update(json(R"({"complete_heal":7,"talent_unlock_5":60})"));
    CHECK(p.capture == 12);
    CHECK(p.completeHeal == 7);
    CHECK(p.zone44 == 80);
    CHECK(p.zonePrice(44) == 0);
    CHECK(p.talentUnlockPrices == std::map<int32_t, int32_t>{{3, 40}, {5, 60}});
}

TEST_CASE("news: oldest first, and the action of the button") {
    Game game;
    TamlianNewsNew& news = *G::tamlianNews;
    news.updateFromArray(
        json(R"([{"timestamp":30},{"timestamp":10,"title":"old"},{"timestamp":"20"},{"title":"lost"}])"));
    // The same timestamp replaces the older entry, and news without a timestamp is dropped.
    // Reading uses the items up: 10, 20, 30, then null.
    news.updateFromArray(json(R"([{"timestamp":10,"title":"new"}])"));
    CHECK(news.readNextNewsItem()->title == "new");
    CHECK(news.readNextNewsItem()->timestamp == 20);
    CHECK(news.readNextNewsItem()->timestamp == 30);
    CHECK_FALSE(news.readNextNewsItem());

    struct Row {
        const char *js, *type, *function, *parameters, *link;
    };
    // A leading "js" or "link" is the type. Otherwise the first word is the function and the type
    // is "js", except for "flash_train". "before" marks the fields that update() must leave alone.
    for (const Row& r : {Row{"js,F,1,2", "js", "F", "1|2", "before"},
                         {"js,F", "js", "F", "", "before"},
                         {"link,http://x,3", "link", "before", "before", "http://x"},
                         {"F,1", "js", "F", "1", "before"},
                         {"flash_zone,3", "js", "flash_zone", "3", "before"},
                         {"flash_train", "flash", "flash_train", "before", "before"},
                         {"F", "js", "F", "", "before"},
                         {"", "", "before", "before", "before"}}) {
        CAPTURE(std::string(r.js));
        TamlianNewsItem item;
        item.jsFunction = item.htmlLink = "before";
        item.jsFunctionParams = {"before"};
        item.update(Value().set("js", r.js));
        CHECK(item.type == r.type);
        CHECK(item.jsFunction == r.function);
        CHECK(joined(item.jsFunctionParams) == r.parameters);
        CHECK(item.htmlLink == r.link);
    }
}

TEST_CASE("rewards: pictures of creatures, and the best of the arena") {
    const char* image = "/game/assets/world-processed/house.png/a_house.png";
    // For a Tamling the folders between "assets" and the file name become "avatar.png". Pictures
    // of other rewards keep their path.
    CHECK(TamlingsReward(Value().set("type", "tamling").set("small_image", image)).smallImage ==
          "/game/assets/avatar.png/a_house.png");
    CHECK(TamlingsReward(Value().set("type", "item").set("small_image", image)).smallImage == image);
    const BattleArenaInfo arena(
        json(R"({"rewards":[{"streak":3},{"streak":10,"name":"first"},{"streak":10},{"streak":5}]})"));
    // The longest streak wins, and of two equal ones the first. A reward without a streak does not
    // count, so the last arena has no best one.
    CHECK(arena.maxReward()->name == "first");
    CHECK_FALSE(BattleArenaInfo(json(R"({"rewards":[{}]})")).maxReward());
}
