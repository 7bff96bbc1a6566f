/*
 * Plays fights without a server's fight behind them: effects are put into the queue by hand, time
 * is moved on, and then the screen, the fighters' records and the signals are looked at. An effect
 * is a script that runs over several frames; it changes a record when its turn comes, so the tests
 * look at set moments between start and end. Most share a Fight with stage, two fighters and the
 * queue. The last test adds a small server with bad answers, to show that the queue goes on with
 * replacements, and that a script which never ends is given up.
 */
#include "fight.h"
#include <mutex>
#include "peer.h"
#include "platform/data/json.h"
#include "tamlings/battle/effects/texts.h"
#include "tamlings/data/TamlingsGlobals.h"

using namespace tamlings;
using namespace tamlings::battle;

TEST_CASE("battle: positions of stage and fighters for every screen and creature") {
    Driver d(1024, 768);
    core::StageProxy::init(d.stage);
    auto stage = d.stage.add(make<FightLayer>());
    // The origin lies in the middle of the lower edge, so fighters stand at negative heights and
    // at equal distances to both sides.
    CHECK((stage->x == 512 && stage->y == 768));
    stage->backgroundRetrieved(make<Bitmap>(1200, 900, 0xff00ff00));
    const Rect ground = stage->bounds();
    // The ground reaches 15 pixels beyond the screen on the left and right, 15 + 1024 + 15 = 1054,
    // and 50 above it, 50 + 768 = 818. These margins are what a shake may use up.
    CHECK((ground.x == -15 && ground.y == -50 && ground.w == 1054 && ground.h == 818));
    stage->offsetLayers(9, 9);  // a shake must not show anything beyond the background
    d.run(0.1);
    for (int x : {0, 1023})
        CHECK((d.stage.screen().pixel(x, 0) == Color(0xff00ff00) &&
               d.stage.screen().pixel(x, 767) == Color(0xff00ff00)));

    for (bool player : {true, false}) {
        auto f = stage->addFighter(make<BattleSprite>(player ? -214.f : 214.f, -224.f, player));
        f->init(make<Tamling>(Value().set("offset_x", 10).set("offset_y", 20)));
        f->tamlingSprite->mainSpriteLoaded(make<Bitmap>(101, 150));
        // The creature's own offset is mirrored for the player's side, so 10 becomes -10. The
        // height is not mirrored: 20 - 75 = -55, and the sprite takes the 75 back.
        CHECK((f->tamlingContainer->x == (player ? -10 : 10) && f->tamlingContainer->y == -55));
        // The picture hangs with the middle of its lower edge at the origin. Half of 101 is cut to
        // 50, so it stays on whole pixels.
        CHECK((f->tamlingSprite->y == 75 && f->tamlingSprite->bitmap->x == -50 &&
               f->tamlingSprite->bitmap->y == -150));
        f->shake(5.9f, -3.9f);
        // Shaken twice on purpose: a shake counts from the home position and does not add up.
        // Fractions are cut towards zero, so 5.9 moves by 5 and -3.9 by -3, from -224 to -227.
        f->shake(5.9f, -3.9f);
        CHECK((f->x == f->homeX + 5 && f->y == -227));
        const Point p = f->getOpaquePoint();  // no opaque point yet: the middle
        CHECK((std::abs(p.x - f->tamlingContainer->x) <= 1 && std::abs(p.y - f->tamlingContainer->y) <= 1));
    }
}

TEST_CASE("battle: a tint covers only the creature, a flash the whole screen") {
    // The tint is a member and so lasts as long as the effect. When the script ends after a
    // second, the creature must have its own colour again.
    struct Red : Effect {
        Tint tint{0xFF0000};
        Red() { tint.alpha = 1; }
        Script play() override { co_await seconds(1); }
    };
    // The same with the front of the stage in place of the creature, which must cover everything.
    struct White : Effect {
        Tint flash{stage.front, 0xFFFFFF};
        White() { flash.alpha = 1; }
        Script play() override { co_await seconds(1); }
    };
    Fight fight;
    fight.d.stage.add(fight.stage);
    // Takes a place relative to the enemy and reads the pixel that is there on the screen, so the
    // checks do not depend on where he stands.
    const auto at = [&](float x, float y) {
        const Point p = fight.enemy->toStage({x, y});
        return fight.d.stage.screen().pixel(int(p.x), int(p.y)).argb;
    };
    fight.d.run(0.1);
    CHECK(at(3, -50) == 0xff808080);
    fight.effects->addEffect<Red>(*fight.enemy);
    fight.d.run(0.1);
    CHECK(at(3, -50) == 0xffff0000);
    CHECK(at(-100, -50) == 0xff000000);  // inside its picture, but transparent
    fight.d.run(1.1);
    CHECK(at(3, -50) == 0xff808080);
    fight.effects->addEffect<White>(*fight.enemy);
    fight.d.run(0.1);
    // Resized while the flash is on: it must cover the new corners, too, not the size it began
    // with.
    fight.d.stage.resize(1400, 800);
    fight.d.run(0.1);
    for (Point p : {Point{0, 0}, Point{1399, 0}, Point{1399, 799}})
        CHECK(fight.d.stage.screen().pixel(int(p.x), int(p.y)) == Color(0xffffffff));
}

TEST_CASE("battle: effects play one by one, and change the records when they are seen") {
    Fight fight;
    Ref<Tamling> loser = fight.enemy->tamling();
    std::vector<std::string> told;
    // The first 25 characters, the folder that the sounds share, are cut off, which leaves the
    // file's name to compare.
    fight.effects->playSFX.add(fight.effects.get(),
                               [&](const std::string& path, int) { told.push_back(path.substr(25)); });
    fight.effects->updateStatusIcons.add(fight.effects.get(), [&] { told.push_back("icons"); });
    fight.effects->queueComplete.add(fight.effects.get(), [&] { told.push_back("end"); });
    loser->signalBattle.add(fight.effects.get(), [&] { told.push_back("dead"); });

    fight.effects->addEffect("cast_neutral", *fight.enemy);
    fight.effects->addEffect<EffectTextHitpoints>(*fight.enemy, -35);
    fight.effects->addEffect<EffectTextStatus>(*fight.enemy, std::string("poison"), 3);
    fight.effects->addEffect("action_death", *fight.enemy);
    // All four effects are in the queue, but none has changed anything yet: the health is still
    // 60.
    CHECK((loser->currentHealth == 60 && fight.effects->isRunning()));
    fight.d.run(0.8);
    // The hit has been seen, 60 - 35 = 25, while the poison still waits for its turn.
    CHECK((loser->currentHealth == 25 && loser->rounds.poison == 0));
    fight.d.run(0.3);
    CHECK(loser->rounds.poison == 3);
    fight.d.run(1);
    // After 2.1 seconds the death is playing, but the record and the sprite must hold out until it
    // is over.
    CHECK((!loser->isDead && fight.enemy->tamlingSprite->parent()));
    fight.d.run(1.3);
    CHECK((loser->isDead && !fight.enemy->tamlingSprite->parent() && !fight.effects->isRunning()));
    // The order is the point here: the icons follow the poison, the record tells of the death
    // before the queue reports its end, and that comes once for all four effects.
    CHECK(told == std::vector<std::string>{"cast_neutral.mp3", "icons", "action_death.mp3", "dead", "end"});

    fight.effects->addEffect("action_flee", *fight.player);  // the queue continues afterwards
    fight.d.run(2);
    CHECK(told.back() == "end");
}

TEST_CASE("battle: the texts of a buff") {
    // Equal changes are drawn together: four alike become one line for all stats, two attacks or
    // two defenses alike one line for the pair. Defenses of 1 and 2 keep a line each. Fractions
    // are shown in percent, so -0.1 is -10%, and a change of 0 is said to have no effect.
    const struct {
        const char* attributes;
        int element;
        std::vector<std::string> lines;
    } all[] = {
        {R"({"physical_attack": 5, "magical_attack": 5})", 1, {"All Attacks +5"}},
        {R"({"physical_attack": -2, "magical_attack": -2, "physical_defense": -2, "magical_defense": -2})",
         1,
         {"All Stats -2"}},
        {R"({"physical_attack": 4, "magical_attack": 4, "physical_defense": 3, "magical_defense": 3})",
         1,
         {"All Defenses +3", "All Attacks +4"}},
        {R"({"magical_defense": 3, "physical_defense": 3, "physical_attack": 3})",
         1,
         {"All Defenses +3", "Physical Attack +3"}},
        {R"({"magical_defense": 1, "physical_defense": 2})",
         1,
         {"Elemental Defense +1", "Physical Defense +2"}},
        {R"({"speed": 0, "accuracy": -0.1})", 1, {"No effect", "Accuracy -10%"}},
        {R"({"negate_elemental_advantage": 1})", 1, {"Nature Weakness Removed"}},
        {R"({"negate_elemental_advantage": 1})", 9, {"Nature / Earth Weaknesses Removed"}},
        {R"({"negate_elemental_advantage": 1})", 7, {"Elemental Weakness Removed"}},
        {R"({"sleep_immune": 1, "rounds": 2})", 1, {}},
    };
    Fight fight;
    const Tamling& t = *fight.enemy->tamling();
    for (auto& row : all) {
        INFO(row.attributes);
        fight.enemy->tamling()->element.elementID = row.element;
        // Texts stay in the layer after their effect is over. The count from before the row
        // separates its lines from those of earlier rows.
        const int before = fight.stage->frontEffectLayer->count();
        fight.effects->addEffect<EffectTextBuff>(*fight.enemy, parseJson(row.attributes).value);
        std::vector<std::string> lines;
        while (fight.effects->isRunning()) fight.d.run(0.4);
        for (int i = before; i < fight.stage->frontEffectLayer->count(); ++i)
            lines.emplace_back(fight.stage->frontEffectLayer->at(i)->shownText());
        CHECK(lines == row.lines);
    }
    // The rows all work on the same creature, so their changes remain. The last row shows no text,
    // and yet its two rounds must have been noted.
    CHECK((t.rounds.sleepImmune == 2 && t.elementNegated && t.stat(Stat::PhysicalAttack) > 1));
}

TEST_CASE("battle: the scene of a buff depends on how much the stat changes") {
    Fight fight;
    // Returns the number of frames, at 30 a second, until the queue is empty. So 45 frames are a
    // scene of 1.5 seconds and 15 one of half a second, which is used when there is no scene for
    // the amount or the stat.
    const auto length = [&](const char* stat, int by) {
        const auto move = make<TamlingAbility>();
        move->attackSWF = "impact_buff.swf";
        move->attackClass = "Buff";
        move->attributes = Value().set(stat, by);
        fight.effects->addEffect(*move, *fight.player, *fight.enemy);
        int frames = 0;
        for (; fight.effects->isRunning(); ++frames) fight.d.app->step(1. / 30);
        return frames;
    };
    CHECK(length("physical_attack", 7) == 45);
    CHECK(length("physical_attack", 6) == 15);  // not one of the usual amounts
    CHECK(length("accuracy", 1) == 15);
}

// No answer of a server, and no missing one, may stop a fight.
TEST_CASE("battle: late, broken and missing pictures") {
    // A script that waits for something that never happens. Without a limit in the queue
    // everything after it would wait, too.
    struct Stuck : Effect {
        Script play() override {
            co_await until([] { return false; });
        }
    };
    const std::string picture = make<Bitmap>(10, 10, 0xff0000ff)->png();
    std::vector<std::string> asked;
    // Guards the list of paths, as several questions may be answered at the same time.
    std::mutex door;
    Peer server([&](const Peer::Line& line) {
        // Cuts the path out of the first line: from "GET /manifest HTTP/1.1" it skips 4 characters
        // and takes the 9 up to the next space.
        const std::string said = line.read(), path = said.substr(4, said.find(' ', 4) - 4);
        {
            const std::lock_guard lock(door);
            asked.push_back(path);
        }
        std::string body = picture;
        if (path.find("manifest") != path.npos)
            body =
                R"({"cast_status": {"images": ["StatusCastImageNew.png"]}, "cast_fire": {"images": ["CastFlameSheet.png"]},
                       "cast_wind": {"images": ["../../secret.png"]}, "cast_water": {"images": ["gone.png"]},
                       "action_capture": {"images": ["gone.png"]}, "action_zir2_enter": {"images": ["ZirShadow.png"]}})";
        if (path.find("Flame") != path.npos) body = "no picture";
        // Fills the picture up with zeros. Its beginning remains a proper picture, so it can still
        // be unpacked, but counts as a large file.
        if (path.find("Zir") != path.npos) body.resize(20'000);  // large files are not unpacked at once
        const bool gone = path.find("gone") != path.npos;
        line.write("HTTP/1.1 " + std::string(gone ? "404 No" : "200 OK") +
                   "\r\nConnection: close\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" +
                   body);
    });
    Fight fight;
    TamlingsGlobals::effectsBaseURL = server.url("");
    // The manifest is shared by all effects, so anything an earlier test has loaded must go first.
    EffectManager::manifest = {};
    // Measures how long an effect keeps the queue busy. It waits for the whole queue, so nothing
    // else may be in it when it is called.
    const auto seconds = [&](const char* package) {
        const double start = gameTime();
        fight.effects->addEffect(package, *fight.enemy);
        while (fight.effects->isRunning()) fight.d.app->step(1. / 30);
        return gameTime() - start;
    };
    // The two lengths tell what was played: the short flash that stands in for an effect, or the
    // effect's own scene.
    const double flash = 0.3, own = 1.5;
    CHECK(seconds("cast_status") == doctest::Approx(flash).epsilon(0.01));  // the manifest is not loaded yet
    CHECK(seconds("action_spawn") == doctest::Approx(1.1).epsilon(0.01));   // needs no pictures

    int ready = 0;
    EffectManager::loadEffectManifestData(server.url("/manifest"));
    for (const char* package : {"cast_status", "cast_status", "cast_fire", "cast_wind", "cast_water",
                                "nonsense", "action_zir2_enter"})
        fight.effects->loadAssetsForEffect(package, fight.effects.get(), [&] { ++ready; });
    CHECK(ready == 0);
    // All seven calls must be answered, the double one and the failed ones as well. The jobs must
    // be done, too, or a picture might still be unpacked during the next effect.
    fight.d.until([&] { return ready == 7 && pendingJobs() == 0; });
    fight.effects->addEffect("action_zir2_enter", *fight.enemy);
    CHECK(fight.stage->frontEffectLayer->count() == 2);  // at once: nothing is left to unpack
    // Lets this effect end, or its time would be added to the next one measured.
    fight.d.run(3.2);
    CHECK(seconds("cast_status") == doctest::Approx(own).epsilon(0.01));
    // An effect whose picture is broken or gone keeps its own length. The short flash is for those
    // that the manifest does not know or that cannot be loaded at all.
    for (const char* package : {"cast_fire", "cast_water"})  // with a red square
        CHECK(seconds(package) == doctest::Approx(own).epsilon(0.01));
    CHECK(seconds("nonsense") == doctest::Approx(flash).epsilon(0.01));
    CHECK(seconds("cast_earth") == doctest::Approx(flash).epsilon(0.01));  // the server does not list it
    // The manifest names a path that leads out of the folder of effects. It must not be asked for
    // in any form.
    for (const std::string& path : asked) CHECK(path.find("secret") == path.npos);

    CHECK(seconds("action_capture") == doctest::Approx(flash).epsilon(0.01));
    // The flash may replace the picture, but not the deed: the creature is captured all the same.
    CHECK(fight.enemy->tamling()->isCapturedInBattle);

    fight.d.until([] { return pendingJobs() == 0; });  // until the log has the last picture
    fight.log.clear();
    fight.effects->addEffect<Stuck>(*fight.player);
    fight.effects->addEffect("cast_neutral", *fight.player);
    fight.d.run(10.1);
    // After 10 seconds the stuck script has been given up with one line in the log, and the next
    // effect is already playing. One second later that is over, too.
    CHECK((fight.log.size() == 1 && fight.effects->isRunning()));
    fight.d.run(1);
    CHECK(!fight.effects->isRunning());
}
