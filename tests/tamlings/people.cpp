/*
 * Checks the shared friend list and the trainers that draw on it: sorting, lookup by either kind
 * of ID, requests for unknown people, and the stat changes an assignment brings. Each case creates
 * a Game first and then works on the globals in G. A test puts the server's reply into game.answer
 * and reads the requested paths, in order, from game.asked. Most steps build on the state left by
 * the step before, so they can't be reordered freely.
 */
#include "game.h"

// Puts a space after each name, the last one too, so the expected strings end in a blank.
static std::string names() {
    std::string text;
    for (const auto& person : G::friends->sorted()) text += person->firstName + " ";
    return text;
}

TEST_CASE("friends: their order") {
    Game game;
    // Twelve and Eight are online and so precede Ten, although Eight has the lower level. Pam is
    // online at level 30 but still pending, so she falls behind all three, among those without a
    // finished "z". The rest go by name regardless of case. The entry with only a "uid" adds
    // nobody, and the last one finds Eight by the text "6" though the ID first came as a number.
    G::friends->updateFromArray(
        json(R"([{"f":1,"n":"Bo"},{"f":2,"n":"al"},{"f":3,"n":"Pam","z":{"pending":1},"o":1,"l":30},
        {"f":4,"n":"Ten","z":{},"l":10},{"f":5,"n":"Twelve","z":{},"l":12,"o":1},{"f":6,"n":"Eight","z":{},"l":8,"o":1},
        {"f":7,"n":"zoë","z":false},{"uid":8,"n":"Nobody"},{"fbid":"6","level":9}])"));
    CHECK(names() == "Twelve Eight Ten Pam al Bo zoë ");
    CHECK(G::friends->friendByFBID("6")->level == 9);
}

TEST_CASE("friends: a new player is found by ID, and asked for once") {
    Game game;
    game.answer =
        json(R"({"friends":[{"fbid":"9","pid":90,"app_user":true,"online":true,"first_name":"New"}]})");
    setWallTime(1'700'000'000'000);
    G::friends->updateFromArray(json(R"([{"fbid":"1","pid":10,"n":"Ann"}])"));
    // A "pid" alone does not make Ann findable by it; the "a" flag in the next update does.
    CHECK_FALSE(G::friends->friendByPID(10));
    G::friends->updateFromArray(json(R"([{"fbid":"1","a":true}])"));
    REQUIRE(G::friends->friendByPID(10));

    // 10 is known by now, so just the two strangers are asked for, together in one path.
    G::friends->updateOnlineStatus(json("[10,90,91]"));
    CHECK(game.asked == std::vector<std::string>{"/player_flash/friendinfo/90,91"});
    CHECK(G::friends->friendByPID(10)->online);
    CHECK(G::friends->friendByPID(90)->lastUpdate == 1'700'000'000'000);
    // Only a requested answer stamps the time. Ann came through a list and keeps -1.
    CHECK(G::friends->friendByPID(10)->lastUpdate == -1);
    // The list is taken as complete: whoever is missing from it, here 10, goes offline.
    G::friends->updateOnlineStatus(json("[90]"));
    CHECK(game.asked.size() == 1);
    CHECK_FALSE(G::friends->friendByPID(10)->online);
    G::friends->updateOnlineStatus({});  // an answer without a list
    CHECK(G::friends->friendByPID(90)->online);
    CHECK_FALSE(G::friends->friendByPID(-1));

    const auto told = make<Count>(G::friends->signalUpdated);
    // An accepted neighbor goes ahead of New, who is online while Ann is not.
    G::friends->updateFromObject(json(R"({"pid":10,"neighbor":{"pending":false}})"));
    CHECK(names() == "Ann New ");
    CHECK(told->n == 1);

    // A listed friend who has never played comes online: the answer will say so.
    G::friends->updateFromArray(json(R"([{"fbid":"20","pid":20,"n":"Zed"}])"));
    // Zed has no "a" flag, so 20 counts as unknown. The prepared answer still describes New alone,
    // which leaves Zed offline.
    G::friends->updateOnlineStatus(json("[20]"));
    CHECK(game.asked.back() == "/player_flash/friendinfo/20");
    CHECK_FALSE(G::friends->friendByFBID("20")->online);
}

TEST_CASE("friends: the player is in the list, also after linking the account") {
    Game game;
    G::player->update(json(
        R"({"fbid":"100","pid":5,"first_name":"Me","tamlings":[{"p":1,"l":7,"evolution_name":"Narlet"}]})"));
    G::friends->updateFromArray(json(R"([{"fbid":"200","n":"Me too"},{"fbid":"300","n":"Ann"}])"));
    G::friends->init(G::player);
    const auto own = G::friends->friendByPID(5);
    REQUIRE(own);
    CHECK(own->tamlings().at(0).evolutionName == "Narlet");
    // The player's own entry reads the live team, so both a replaced team and a single trained
    // creature show through it without another init.
    G::player->tamlingsNew.updateFromTeamArray(json(R"([{"p":2,"o":0,"evolution_name":"Pim"}])"));
    CHECK(own->tamlings().at(0).evolutionName == "Pim");
    G::player->tamlingsNew.active()[0]->update(json(R"({"l":9})"));  // trained
    CHECK(own->tamlings().at(0).level == 9);
    G::setGame("rk");
    CHECK(own->tamlings().size() == 1);
    G::setGame("brindle");
    // The new ID already belongs to "Me too". That entry gives way, while the player's entry stays
    // the same object under the new ID.
    G::player->update(json(R"({"fbid":"200","level":3})"));
    CHECK(names() == "Me Ann ");
    CHECK(G::friends->friendByFBID("200") == own);
    CHECK(own->level == 3);
    // An empty list would put everyone offline, but the player stays online.
    G::friends->updateOnlineStatus(Value::list());
    CHECK(own->online);
}

TEST_CASE("trainers: change a creature's stats while they are assigned") {
    Game game;
    G::player->update(json(
        R"({"tamlings":[{"p":1,"base_speed":3,"speed":3,"stat_bonuses":{"trainer":{"speed":4},"relics":{}}}]})"));
    Trainers& t = *G::trainers;
    const auto told = make<Count>(t.signalUpdated);
    t.refill(json(
        R"({"trainers":[11,"12",13],"assigned":{"1":{"fbid":"12","stat":"speed"},"2":{"fbid":99,"stat":"luck"}}})"));
    const auto available = [&] {
        std::string text;
        for (const auto& person : t.availableTrainers()) text += person->fbid + " ";
        return text;
    };
    // Asking twice shows that a stub is requested once. 12 is missing because it is assigned.
    CHECK(available() == "11 13 ");
    CHECK(available() == "11 13 ");
    CHECK(game.asked == std::vector<std::string>{"/player_flash/friendinfobyfbids/11",
                                                 "/player_flash/friendinfobyfbids/13"});
    CHECK(t.tamlingTrainer(1).person->fbid == "12");
    CHECK_FALSE(t.tamlingTrainer(3).person);
    CHECK(t.assignedTamlings().size() == 2);

    // The second removal finds nothing to take away. Speed 3 less the bonus of 4 would be -1, yet
    // the stat stops at 1.
    for (int i = 0; i < 2; ++i) t.removeTrainer(1);
    const auto tamling = G::player->tamlingsNew.tamlingByPMID(1);
    CHECK(tamling->stat(Stat::Speed) == 1);
    CHECK_FALSE(tamling->statBonuses.has("trainer"));
    CHECK(tamling->statBonuses.has("relics"));
    CHECK(available() == "11 13 12 ");
    t.assignTrainer("13", 1, "max_health");
    CHECK(available() == "11 12 ");
    // 110 less 9.5 is 100.5 and ends as 100. Current health comes down along with the maximum.
    tamling->update(json(R"({"m":110,"h":110,"stat_bonuses":{"trainer":{"max_health":9.5}}})"));
    t.removeTrainer(1);
    CHECK(tamling->maxHealth() == 100);
    CHECK(tamling->currentHealth == 100);
    CHECK(told->n == 4);

    // An ID can contain anything, but must stay a single part of the path.
    G::friends->friendOrStub("../x?y=1");
    CHECK(game.asked.back() == "/player_flash/friendinfobyfbids/..%2Fx%3Fy%3D1");
}
