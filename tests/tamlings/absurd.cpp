// Records must survive any data from servers and old files, and accept sound data afterwards.
#include "absurd.h"
#include "game.h"
#include "sandbox/data/player.h"
#include "tamlings/data/Achievement.h"
#include "tamlings/data/AvatarOption.h"
#include "tamlings/data/FightData.h"
#include "tamlings/data/PurchasePrices.h"
#include "tamlings/data/ShopItem.h"
#include "tamlings/data/TamlianNews.h"
#include "tamlings/data/TamlingsAccount.h"
#include "tamlings/data/TamlingsNPC.h"
#include "tamlings/data/TamlingsSpecies.h"
#include "tamlings/data/TrainingResultsNew.h"

// Each row pairs a sound example with a function that feeds it to a record and another that reads
// one number back. The loop lets spoil feed the record through the same function, then feeds the
// untouched example and compares the number. The records behind G live through the whole test, so
// a row meets whatever the rows before it have left there.
TEST_CASE("records: survive absurd data in every place, and accept sound data afterwards") {
    Game game;
    // Lines may be logged about bad data, but each one that arrives here has to stay under 500
    // characters, so a record can't copy a huge value into the log whole.
    onLogLine(G::player.get(), [](std::string_view line) { CHECK(line.size() < 500); });
    G::friends->init(G::player);
    const Value info = sandbox::initialInfo();
    // Finds the payload of the first message of this type. A message is a list with its type at
    // index 0 and its payload at index 2, as in ["NEWS", true, ...]; index 1 is not looked at.
    const auto sent = [&](std::string_view type) {
        for (const Value& m : info.items())
            if (m.at(0).text() == type) return m.at(2);
        // A type that isn't among the messages gives an empty Value, and the row that uses it
        // would then fail at its final check.
        return Value();
    };
    Value player = sent("PLAYER");
    // Kept apart because it is used three times: as the example of its own row, in the shortened
    // player and in the team.
    const Value creature = player["tamlings"].at(0);
    // Cuts the player's creatures down to the first two. Both are read from the old list before
    // set replaces it.
    player.set("tamlings", Value::list({creature, player["tamlings"].at(1)}));
    // Used alone in the inventory row, which expects its item_count of 2, and nested inside the
    // harvest row, so that it is also read as part of another record.
    const Value item =
        json(R"({"item_id":3,"type":"item","item_count":2,"min_level":1,"position":4,"sprite":"/a.png",
        "world_usable":"yes","fight_usable":"no","consumable":"yes","w":1,"f":1,"a":{"speed":5},"ability":{"slot":1}})");
    // Serves the reward row, which expects the count of 2, and the arena row, where it is the only
    // entry of the list and maxReward must find it.
    const Value reward =
        json(R"({"id":1,"type":"tamling","count":2,"name":"R","small_image":"/world-processed/house.png",
        "large_image":"/l.png","level":{"level":3,"reward":{"training_currency":1}},"xp":3,"streak":4,"purchase":true})");

    // `sense` returns the record's state, which must be right after the example has been read again.
    struct Row {
        const char* record;
        // Has to contain the value that makes `tell` return `sense`; a row whose example leaves
        // that value to a default would prove little.
        Value example;
        // Called many times over with different values, so it may not rely on being the first call
        // or on the shape of what it gets.
        Fn<void(const Value&)> take;
        Fn<int()> tell;
        int sense;
    };
    // These records are declared outside the rows because the rows' functions capture them by
    // reference. The same object therefore takes the spoiled data and then the sound data, and the
    // creature and status rows even share one tamling.
    const auto tamling = make<Tamling>();
    const auto shop = make<ShopItemInventory>();
    const auto species = make<TamlingsSpecies>();
    Achievement achievement;
    // A spoiled example may leave any number here. That does no harm, since building the record
    // from the sound example assigns it again before it is read.
    int last = 0;  // of records that are made only once
    const auto tellLast = [&] { return last; };
    // The expected numbers follow from the examples. Two trainers are listed and trainer 2 is
    // assigned, so 1 is available; the host "a:12" gives port 12; a progress of 0.5 is multiplied
    // by 10 to give the whole number 5. The account is read, written with asObject and read again,
    // so its slot 2 has to survive both directions. Yes-or-no results are turned into 1 or 0 to
    // fit the same column.
    const std::vector<Row> rows{
        {"player", player, [](auto& v) { G::player->update(v); },
         [] { return G::player->balance(Currency::Gold); }, 2450},
        {"creature", creature, [&](auto& v) { tamling->update(v); },
         [&] { return tamling->stat(Stat::Speed); }, 26},
        {"status",
         json(
             R"([{"type":"buff","rounds":2,"ability":{"attributes":{"sleep_immune":1}}},{"type":"dot","rounds":3}])"),
         [&](auto& v) { tamling->updateStatusEffects(v); }, [&] { return tamling->rounds.dot; }, 3},
        {"team", Value::list({creature, player["tamlings"].at(1)}),
         [](auto& v) { G::player->tamlingsNew.updateFromTeamArray(v); },
         [] { return int(G::player->tamlingsNew.active().size()); }, 2},
        {"deleted creatures", json("[1001,5]"), [](auto& v) { G::player->tamlingsNew.deleteTamlings(v); },
         [] { return int(G::player->tamlingsNew.tamlingByPMID(1001) == nullptr); }, 1},
        {"virtue", player["virtue"], [](auto& v) { G::player->updateVirtue(v); },
         [] { return G::player->balance(Currency::Virtue); }, 7},
        {"talents", sent("PLAYER_TALENTS"), [](auto& v) { G::player->talents.update(v); },
         [] {
             // The pair is found by its rank, 5, and not by its place in the sorted list. It is
             // used at once without a null check, so the sandbox's talents must include a pair of
             // that rank with at least two talents.
             return int(findRecord(G::player->talents.sorted(), &TalentPair::rank, 5)->talents[1]->assigned);
         },
         1},
        {"checklist", json(R"([["Narlet","/a.png",true,1,0,false,true,1],["Stoad","/b.png",true,0,0,0,1]])"),
         [](auto& v) { G::player->checklist.updateFromArray(v); },
         [] { return G::player->checklist.numEvo[0]; }, 2},
        {"relics", json(R"([{"relic_id":4,"count":2,"level":7,"attributes":{"xp":5}}])"),
         [](auto& v) { G::player->relics.updateFromArray(v); },
         [] { return G::player->relics.relicByID(4)->count; }, 2},
        {"one relic", json(R"({"relic_id":5,"count":3})"),
         [](auto& v) { G::player->relics.updateFromObject(v); },
         [] { return G::player->relics.relicByID(5)->count; }, 3},
        {"inventory", Value::list({item}),
         [](auto& v) { G::player->inventoryNew->updateFromArray(v, "potion"); },
         [] { return G::player->inventoryNew->filtered("potion")[0]->itemCount(); }, 2},
        {"friends", Value::list({sent("FRIENDS").at(0), sent("FRIENDS").at(7)}),
         [](auto& v) { G::friends->updateFromArray(v); }, [] { return G::friends->friendByPID(201)->level; },
         19},
        {"one friend", sent("FRIENDS").at(0), [](auto& v) { G::friends->updateFromObject(v); },
         [] { return G::friends->friendByPID(201)->level; }, 19},
        {"who is online", json("[201,5]"), [](auto& v) { G::friends->updateOnlineStatus(v); },
         [] { return int(G::friends->friendByPID(201)->online); }, 1},
        {"trainers",
         json(
             R"({"trainers":["1","2"],"assigned":{"1001":{"fbid":2,"stat":"speed"}},"tamlings":[{"p":1001}]})"),
         [](auto& v) { G::trainers->refill(v); }, [] { return int(G::trainers->availableTrainers().size()); },
         1},
        {"prices", sent("PRICES"), [](auto& v) { G::purchasePrices->update(v); },
         [] { return G::purchasePrices->capture; }, 10},
        {"news", sent("NEWS"), [](auto& v) { G::tamlianNews->updateFromArray(v); },
         [] { return int(G::tamlianNews->sorted().size() >= 2); }, 1},
        {"spin", sent("SPIN_REWARDS"), [](auto& v) { G::player->updateSpin(v); },
         [] { return G::player->spinCost; }, 5},
        {"configuration", sent("GAME_CONFIG"), [](auto& v) { G::config->update(v); },
         [] { return G::config->tamlingLevelCap; }, 35},
        {"shop",
         json(
             R"([{"id":7,"type":"relic","m":20,"valor":3,"usd":0.99,"quantity":5,"attributes":{"speed":1}}])"),
         [&](auto& v) { shop->updateFromArray(v); },
         [&] { return shop->shopItemByID(7)->price(Currency::Gold); }, 20},
        {"species", json(R"({"tamling_id":9,"evo2_name":"B","evo2_seen":1,"speed_strength":"high"})"),
         [&](auto& v) { species->update(v); }, [&] { return species->firstSeen(); }, 1},
        {"achievement", json(R"({"aid":3,"progress":2,"sprite_book":"/b.png"})"),
         [&](auto& v) { achievement.update(v); }, [&] { return achievement.progress; }, 2},
        {"feat", json(R"({"progress_percentage":0.5,"reward":{"count":4}})"),
         [&](auto& v) { last = int(TamlingsFeat(v).progressPercentage * 10); }, tellLast, 5},
        {"reward", reward, [&](auto& v) { last = TamlingsReward(v).count; }, tellLast, 2},
        {"harvest", Value().set("harvest", "normal").set("minor_currency", 8).set("item", item),
         [&](auto& v) { last = PlayerReward(v).minorCurrency; }, tellLast, 8},
        {"arena", Value().set("time", 9).set("rewards", Value::list({reward})),
         [&](auto& v) { last = BattleArenaInfo(v).maxReward() ? 1 : 0; }, tellLast, 1},
        {"rank", json(R"({"level":9,"valor":5,"talent":true})"),
         [&](auto& v) { last = TamlingsPlayerRankUp(v).rank; }, tellLast, 9},
        {"training", json(R"({"level":10,"xp":{"xp":1},"abilities":[{"slot":1}],"stats":{"speed":1}})"),
         [&](auto& v) { last = TrainingResultsNew(v).level; }, tellLast, 10},
        {"fight", json(R"({"host":"a:12","game_id":"g","pid":4,"battle_mp3":"/m.mp3"})"),
         [&](auto& v) { last = FightData(v).port; }, tellLast, 12},
        {"account", json(R"({"uid":"u","password":"p","level":3,"slot":2,"disabled":false})"),
         [&](auto& v) { last = int(make<TamlingsAccount>(make<TamlingsAccount>(v)->asObject())->slot); },
         tellLast, 2},
        {"avatar option", json(R"({"avatar_id":5,"name":"Bob"})"),
         [&](auto& v) { last = AvatarOption(v).avatarID; }, tellLast, 5},
        {"character", json(R"({"id":31,"head_path":"/h.png"})"), [&](auto& v) { last = TamlingsNPC(v).id; },
         tellLast, 31},
    };
    // The order counts for rows that share a record: the friends, for instance, are read before
    // the row that puts number 201 online.
    for (const Row& r : rows) {
        // Names the record in the report when a check fails, also for a failure inside spoil.
        CAPTURE(std::string(r.record));
        spoil(r.example, r.take);
        // The record has not been made anew since it was spoiled, so this also shows that no
        // leftover of the bad data hides or distorts the good.
        r.take(r.example);
        CHECK(r.tell() == r.sense);
    }
}
