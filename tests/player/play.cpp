// A program plays as nobody would: everywhere, everything, at any time. A normal run lasts a few minutes of
// game time. For a longer one with another seed:
//     PLAY=3600 SEED=7 WIDTH=1920 HEIGHT=1080 build/release/tests/test_player
#include <cstdlib>
#include "Player.h"

static int asked(const char* name, int usual) {
    const char* const text = std::getenv(name);
    return text ? std::atoi(text) : usual;
}

TEST_CASE("player: plays for a while, and meets no fault") {
    const int seed = asked("SEED", 1);
    const double time = asked("PLAY", 240);
    Random luck{uint64_t(seed)};
    // Every second seed starts a new game, the others one with some progress.
    Sandbox box({seed % 2 ? "--players=advanced" : "--players=new"});
    box.dice(seed);
    const auto watch = make<Watch>(seed);
    double played = 0;
    while (played < time && watch->faults() < 40) {
        box.behave();
        Player player(box, *watch, luck, asked("WIDTH", 1136), asked("HEIGHT", 640));
        const double start = gameTime();
        double rested = start;
        while (played + gameTime() - start < time && player.act())
            if (gameTime() > rested + 20 && player.atRest()) {
                watch->rest(player.onServer());
                rested = gameTime();
            }
        played += gameTime() - start;
    }
    MESSAGE(watch->report());
    CHECK(watch->faults() == 0);
}

// Prints the progress in one line.
static void tell(const Player& player, const Value& now, int quest) {
    std::string levels;
    for (const auto& tamling : G::player->tamlingsNew.active())
        levels += " " + std::to_string(tamling->level);
    std::fprintf(stderr, "minute %.0f: quest %d, rank %d, team%s, %d gold; %d fights, %d won, %d wild\n",
                 gameTime() / 60, quest, now["level"].toInt(), levels.c_str(), now["minor_currency"].toInt(),
                 player.fights, now["facts"]["win"].toInt(), now["facts"]["win.wild"].toInt());
}

// Plays the whole story, from the first picture to the last boss: seven hours of game time. With OUTAGES=4
// the network fails every four minutes or so.
//     SEED=2 OUTAGES=4 build/release/tests/test_player --no-skip --test-case="*last boss"
TEST_CASE("player: from a new account to the last boss" * doctest::skip()) {
    const int seed = asked("SEED", 1);
    const double time = asked("PLAY", 60'000);
    const int outages = asked("OUTAGES", 0);
    Random luck{uint64_t(seed)};
    Sandbox box({"--players=new"});
    box.dice(seed);
    const auto watch = make<Watch>(seed);
    Player player(box, *watch, luck, asked("WIDTH", 1136), asked("HEIGHT", 640), Player::Determined);
    bool won = false;
    int chapter = 0;
    for (double looked = gameTime(); gameTime() < time && !won && player.act();) {
        if (gameTime() <= looked + 60) continue;
        looked = gameTime();
        const Value now = player.onServer();
        if (player.atRest()) watch->rest(now);
        won = now["facts"]["boss.zir"].toInt() > 0;
        const int quest = won ? 999 : now["quests"]["story"]["aid"].toInt();
        if (std::exchange(chapter, quest) != quest) tell(player, now, quest);
        if (outages && !player.troubled() && luck.whole(1, outages) == 1) player.loseNetwork();
    }
    while (won && (player.troubled() || !player.atRest()) && player.act()) continue;
    player.pass(15);  // enough to load everything again
    for (const auto& [what, words] : differences(player.stage, player.onServer()))
        FAIL_CHECK(what, ": ", words);
    MESSAGE(watch->report());
    MESSAGE("after ", gameTime() / 3600, " hours");
    CHECK(won);
    CHECK(watch->faults() == 0);
}
