/*
 * Plays through what a player meets at the start and at the turning points of the story: choosing
 * a name and clothes, the first Tamling, the dojo, the profile and the last boss. The tests press
 * buttons by their text and wait until the next one is shown, so each step relies on the one
 * before. A sandbox stands for the server; it can refuse, delay or shorten answers, and its record
 * is compared with the player's own. It outlives the game objects made on it, and so a test can
 * leave the game and come back to the same record.
 */
#include "core/log.h"
#include "core/remote/WebCommandManager.h"
#include "core/sound/SoundManager.h"
#include "core/ui/buttons/UIBitmapButton.h"
#include "platform/data/json.h"
#include "platform/text/letters.h"
#include "tamlings/events/AppEvents.h"
#include "tamlings/ui/ConversationManager.h"
#include "tamlings/ui/ask.h"
#include "tamlings/ui/player/UIPlayerAvatarNameEntry.h"
#include "tamlings/ui/world/UIWorldTamlingsBar.h"
#include "tamlings/ui/world/UIWorldVirtue.h"
#include "world.h"

namespace {
// The lessons of the dojo: a level, a bonus, and an enchanted move. The short version has only the move.
void enterDojo(Driver& d, bool fails = false) {
    d.run(1);
    d.shot("train");
    d.click("train");
    // If the command fails the first time, its message lies over the dojo and must be closed
    // before the lesson can begin.
    if (fails) d.click("Okay");
    REQUIRE(d.until([&] { return d.shows("TRAIN NOW"); }));
    d.run(1);
}
// Needs the dojo to be open at the lesson of moves, and a first Tamling with a move in its first
// slot.
int enchant(Driver& d) {  // returns the price
    d.shot("dojo-lesson");
    const auto move = G::player->tamlingsNew.active()[0]->abilitiesCollection.abilityBySlot(0);
    // Read before the purchase, so that it is the price that was really asked.
    const int price = move->enchant.minorCurrency;
    for (int press = 0; press < 2; ++press) d.click(upperCase(move->name));
    REQUIRE(d.until([&] { return d.shows("Enchant"); }));
    d.run(1);
    d.click(Point{500, 388});  // the price in gold
    return price;
}
// The long lesson: a level, then the bonus, then the move. The answer at the end closes the talk,
// and the function returns when no popup is left, so the caller can go on in the land.
void train(Driver& d, bool fails) {
    enterDojo(d, fails);
    CHECK_FALSE(dynamic_cast<World&>(*d.find("world")).held(World::Picture));  // the land goes on behind it
    d.click("Train Now");
    REQUIRE(d.until([&] { return d.shows("Level Up!"); }));
    d.run(1);
    d.click("Add 1 Bonus Stat for 3");
    // The bonus takes its time to be shown; the button to go on is pressed after it.
    d.run(9);
    d.click("Continue");
    d.run(1);
    enchant(d);
    d.click("Too late.");
    REQUIRE(d.until([] { return !core::PopupWindowManager::isOnScreen(); }));
}
struct Beginning : Start {
    using Start::Start;
    // Looks for the land by its type on every call and returns null as long as it does not exist.
    // Callers must therefore wait for it once before they use the result.
    TamlingsWorldMain* main() {
        for (const auto& part : TamlingsMain::instance()->mainLayer->children())
            if (auto* found = dynamic_cast<TamlingsWorldMain*>(part.get())) return found;
        return nullptr;
    }
    // Sends the click straight to the view, as if the thing had been hit, wherever it lies on the
    // screen. It first waits until the land takes input again, because a click during a scene
    // would be lost.
    void press(const char* thing) {
        Viewport& view = *main()->world->viewport;
        until([&] { return !main()->world->held(World::Input); });
        const auto found = view.currentWorldZone()->getEntityByName(thing);
        REQUIRE(found);
        view.objectClicked.emit(found);
    }
    // From the choice of a fighter to the prize: the first Tamling fights, the other one is caught
    // and gets its name. The waits are up to 60 seconds long, as whole rounds are played between
    // them.
    void fight() {
        until([&] { return shows("This one!"); }, 60);
        run(1);
        for (int i = 0; i < 2; ++i) click({504, 583});
        until([&] { return shows("Come with us!"); }, 60);
        run(1);
        click({568, 105});
        until([&] { return shows("Rename"); }, 60);
        click("Continue");
        click("Well done, you.");
        click("Continue");
    }
};
}  // namespace

TEST_CASE("beginning: valid and invalid names") {
    // A name needs one word of at least six letters, or two words that are long enough. The sum
    // does not help: "Ab Fghij" fails with seven letters, while "Ann Lee" passes with six. Double
    // spaces, the default name and the prompt itself are refused.
    const struct {
        const char* name;
        bool valid;
    } cases[] = {
        {"Ann", false},       {"Ab Fghij", false},          {"Ann Lee", true},     {"Annabel Lee", true},
        {"Robina", true},     {"Ann  Lee", false},          {"Adventurer", false}, {"", false},
        {"A Robina B", true}, {"Enter your name...", false}};
    for (const auto& c : cases) {
        CAPTURE(c.name);
        CHECK(UIPlayerAvatarNameEntry::validName(c.name) == c.valid);
    }
}

// The whole tutorial, while some commands misbehave once each.
static void playBeginning(const sandbox::Mood& mood) {
    // A mood without delay refuses or cuts an answer, and the player sees a message. Slow answers
    // show none, so there is nothing to press again.
    const bool fails = !mood.delay;
    Sandbox box({"--players=new"});
    // Each of these fails a single time, so a second try must always succeed.
    for (const char* command :
         {"/player_flash/avatars", "/player_flash/setavatar/", "/tutorial/award", "/training/name/",
          "/tutorial/fight", "/training/paged/", "/tutorial/complete"})
        box.misbehave(command, mood);
    box.misbehave("/game/assets/avatars/sprites/", {.delay = 4, .times = 4});
    Beginning d(box);
    // Closes the message of a failed command. Where the message itself offers another try, that is
    // enough; where it can only be closed, the deed that sent the command must be done again.
    const auto pressAgain = [&](const char* button, const char* deed = nullptr) {
        if (!fails) return;
        d.click(button);
        if (deed) d.click(deed);
    };
    d.click("New Game");
    d.until([&] { return d.main(); });
    CHECK_FALSE(first<UIWorldTamlingsBar>(d.stage));  // the panels come later, one after the other
    pressAgain("Okay", "Try Again");
    d.until([&] {  // wait for the clothes
        auto* random = d.find("Random");
        // The button stays disabled until the clothes are there, and the first four pictures are
        // slow, so the test waits for both.
        return random && !core::UIBitmapButton::of(random)->disabled();
    });
    d.run(1);
    d.click("Enter your name...");
    // The field is entered and left without a letter. The prompt must come back, and must not pass
    // for a name when it is saved.
    d.click("Hair");
    CHECK(d.shows("Enter your name..."));
    d.click("Save & Play");
    d.click("Okay");  // without a name
    d.run(1);
    d.type("Mira Alder");
    d.shot("first-run");
    d.click("Save & Play");
    pressAgain("Okay", "Save & Play");
    // The land stays hidden until the look is saved, so its release shows that the server has
    // agreed.
    d.until([&] { return !d.main()->world->held(World::View); });
    CHECK(d.main()->world->avatar->dressed());
    d.click("Next");
    CHECK(G::player->name == "Mira Alder");
    // Checked in the server's record, since the player's own copy would be right even if nothing
    // had been saved.
    CHECK(box.player()["avatar_set"].toBool());
    d.click("For me?");
    pressAgain("Try Again");
    d.click("Rename");
    d.type("Biscuit");
    d.shot("first-tamling");
    d.click("Save & Continue");
    pressAgain("Okay", "Save & Continue");
    d.click("Next");
    CHECK(G::player->tamlingsNew.active().front()->name == "Biscuit");
    d.click("Here I go.");
    d.press("tutorialBush");
    pressAgain("Try Again");
    d.fight();
    d.until([&] { return d.shows("I'm a one!"); });
    // The fight has changed the land as well: the empty bush has taken the place of the full one.
    CHECK(d.main()->world->zone()->getEntityByName("empty 83/196")->renderable);  // the bush without berries
    d.run(1);
    d.shot("lesson");
    const Tamling& first = *G::player->tamlingsNew.active().front();
    // Without enough experience the lesson that follows could not raise a level.
    CHECK(first.xp >= first.xpNeeded);  // enough for the first level
    d.click("I'm a one!");
    train(d, fails);
    d.click("Next");
    // Made this late so that the search at the end is about what is logged from the farewell on.
    const Log log;
    const AvatarEntity& player = *d.main()->world->avatar;
    CHECK(player.direction == Direction::West);
    d.click("Goodbye, and thank you!");
    CHECK(d.until([&] { return player.direction == Direction::South; }, 5));  // looks after the guard
    pressAgain("Try Again");
    // Three things must come together: the tutorial is over, the player can move and the panels
    // are back. One of them alone would be too early for the checks.
    d.until([&] { return G::completedTutorial && !d.main()->world->held(World::Input | World::Panels); });
    CHECK(box.player()["stats"]["completed_tutorial"].toInt() == 1);
    // The one that was given and the one that was caught, each counted once, although the commands
    // for them were sent twice when they failed.
    CHECK(box.player()["tamlings"].size() == 2);
    CHECK(G::accounts->activeAccount->name == "Mira Alder");
    // The list of accounts follows the player's record a little later, so this is waited for, not
    // checked at once.
    CHECK(d.until([&] { return G::accounts->activeAccount->level == G::player->level; }));
    CHECK(d.until([&] { return log.has("/player_flash/friends/"); }));
}
TEST_CASE("beginning: the whole tutorial, though each command is refused once") {
    playBeginning({.refuse = true, .times = 1});
}
TEST_CASE("beginning: the same with answers cut short") { playBeginning({.cut = true, .times = 1}); }
TEST_CASE("beginning: the same with slow answers") { playBeginning({.delay = 1.5, .times = 1}); }

TEST_CASE("beginning: a player who knows the game but has no face chooses one first") {
    const auto sounds = make<core::SoundManager>();
    Sandbox box;
    {
        // A first game, left again, makes the account known. The games below then find it among
        // the accounts to choose from.
        Beginning d(box);
        d.click("New Game");
        d.until([&] { return d.main(); });
    }
    box.misbehave("/game/assets/music/world/", {.delay = 3});  // the player needs longer to choose
    // Both places with a record that has no look yet. The lesson of the first Tamling is due in
    // the second round alone.
    for (const int zone : {3, 2}) {  // a first Tamling that waits in the village changes nothing in the wood
        box.set(Value().set("avatar_set", false).set("hair_sprite", "/").set("body_sprite", "/"));
        box.set(Value().set("zone", zone).set("run_mini_tutorial", zone == 2));
        Beginning d(box);
        d.click("Robin Alder");
        bool sings = false;  // the land, before it is seen
        REQUIRE(d.until([&] {
            const auto music = core::SoundManager::currentMusic();
            // Asked at every step while the game loads, and remembered: a short moment of the
            // land's music would be gone when the clothes are shown. There may be no music at all
            // yet, which is fine.
            sings = sings || (music && !music->mp3Loader->url.ends_with("world/tutorial.mp3"));
            return d.shows("Save Changes");
        }));
        CHECK_FALSE(sings);
        d.run(1);
        d.shot("late-look");
        CHECK(d.main()->world->held(World::View));
        d.click("Save Changes");
        REQUIRE(d.until([&] { return !d.main()->world->held(World::Input | World::View | World::Panels); }));
        // The music is 3 seconds late, and the land waits for it: when the view is released, the
        // piece must be loaded completely.
        CHECK(core::SoundManager::currentMusic()->mp3Loader->state() == Sound::Completed);
        CHECK(box.player()["avatar_set"].toBool());
        d.run(3);
        CHECK_FALSE(d.shows("Spin"));  // offers begin with the next login
        CHECK_FALSE(d.shows("news"));
    }
}

TEST_CASE("beginning: a player who left while naming the first Tamling is asked again") {
    // The record survives both games below, so the second one starts where the first was left.
    Sandbox box({"--players=new"});
    {
        Beginning d(box);
        d.click("New Game");
        d.until([&] { return d.shows("Outfit") && d.shows("Enter your name..."); });
        d.run(1);
        d.click("Random");  // the field keeps the focus
        d.type("Mira");
        d.click("Save & Play");
        // Four letters are too few without a second name. The message makes a proposal that keeps
        // what was typed.
        CHECK(d.until([&] { return d.shows("Six letters, or a second name: Mira Fox"); }));
        d.click("Okay");
        d.run(1);
        d.type("Mira Alder");
        d.click("Save & Play");
        d.until([&] { return !d.main()->world->held(World::View); });
        // A message that comes in between. The guard would speak over it if he did not wait for it
        // to be closed.
        notice("You fall very well.");
        d.run(12);
        CHECK_FALSE(ConversationManager::currentNPC());  // the guard waits until it has been read
        d.click("Okay");
        d.click("Next");
        d.click("For me?");
        // The game ends here, with the Tamling awarded but not yet named.
        REQUIRE(d.until([&] { return d.shows("Rename"); }));
    }
    Beginning d(box);
    CHECK(d.until([&] { return d.shows("In Tutorial"); }));
    d.click("Mira Alder");
    // Starts at full, so the first picture can never count as a jump out of the black.
    int before = 255;  // how blue the middle of the screen was
    bool flashes = false;
    REQUIRE(d.until(
        [&] {
            const int now = int(d.stage.screen().pixel(568, 320).argb & 0xff);
            // A flash is a jump from entirely black to more than 99 between two looks. A slow fade
            // passes through small values, such as 12 and 30, and so does not count, as by then
            // the last value is no longer 0.
            flashes = flashes || (before == 0 && now > 99);
            before = now;
            return d.shows("Rename");
        },
        60));
    CHECK_FALSE(flashes);  // nothing but the land comes out of the black
    d.run(1);
    d.click("Save & Continue");
    // The talk goes on after the name, so the tutorial is taken up again and not just the window.
    CHECK(d.until([&] { return d.shows("Next"); }));
}

TEST_CASE("beginning: a player who left in the dojo is not trained again, but still enchants a move") {
    Sandbox box;
    {
        Beginning d(box);
        d.click("New Game");
        d.until([&] { return d.main(); });
    }
    // Makes the record of a Tamling from its place in the team: place 0 gives number 1 at level 2,
    // place 1 gives number 2 at level 1. The first is therefore trained already.
    const auto trained = [](int order) {
        return Value().set("tamling_id", order + 1).set("level", 2 - order).set("order", order);
    };
    // The state of a player who went away in the dojo: two Tamlings, the wood as the place, and a
    // tutorial that is not completed.
    box.set(Value()
                .set("zone", 2)
                .set("stats", Value().set("completed_tutorial", 0))
                .set("tamlings", Value().set("1001001", trained(0)).set("1001002", trained(1))));
    Beginning d(box);
    d.click("Robin Alder");
    // The guard must begin with the talk about the move, not with the one about the level, as the
    // first Tamling has its second level.
    REQUIRE(d.until([&] { return d.shows("I want the sparkle."); }, 60));
    const int platinum = box.player()["valor"].toInt();
    enterDojo(d);
    enchant(d);
    // The move is paid in gold, so the platinum must be untouched.
    CHECK(box.player()["valor"].toInt() == platinum);
    d.click("Next");
    d.click("Goodbye, and thank you!");
    REQUIRE(d.until([] { return G::completedTutorial; }));
    // Still 2: a second training would have made it 3.
    CHECK(box.player()["tamlings"]["1001001"]["level"].toInt() == 2);
    const auto bush = d.main()->world->zone()->getEntityByName("tutorialBush");
    CHECK(bush->trigger->actionType == "harvest");  // it has no second lesson
}

TEST_CASE("profile: every page opens, and unsaved clothes are asked about") {
    Sandbox box;
    InWorld d(box);
    d.stage.emit(TamlingsUIEvent::LOAD_PLAYER_UI, {});
    d.until([&] { return d.shows("Fleet Feet"); });
    d.run(0.5);
    d.shot("profile-traits");
    // The tabs have no text to click, so their place is counted from the middle of the screen at
    // 568, 320. They lie 54 apart: tab 1 is at 264, 227 and tab 2 at 264, 281.
    const auto tab = [&](int place) { d.click({568 - 284 - 20, float(320 - 186 + 14 + 54 * place + 25)}); };
    box.misbehave("/player_flash/obtained", {.refuse = true, .times = 1});
    tab(2);
    d.click("Okay");  // the next page must ask again
    d.run(1);
    d.shot("profile-rank");
    d.click("View Breakdown");
    // The page opens before its numbers are there, so the test waits for the title and for a first
    // count above 0.
    d.until([&] { return d.shows("Evo 4") && G::player->checklist.numEvo[0] > 0; });
    d.run(1);
    d.shot("profile-checklist");
    tab(1);
    d.until([&] { return d.shows("Outfit"); });
    d.run(1);
    d.shot("profile-appearance");
    const std::string before = G::player->bodySprite;
    d.click("Random");
    d.run(0.5);
    // The cross in the upper corner, at 836, 155. Leaving with another look on brings up the
    // question, and the Yes saves it.
    d.click({568 - 62 + 330, 320 - 186 + 6 + 15});
    d.click("Yes");
    d.closed();
    // The server and the player must agree on the look after the window is gone.
    CHECK(box.player()["body_sprite"].text() == G::player->bodySprite);
}

TEST_CASE("story: the prophecy is told once, and the boss yawns once") {
    const auto sounds = make<core::SoundManager>();
    const auto music = [] { return core::SoundManager::currentMusic()->mp3Loader->url; };
    Sandbox box;
    InWorld d(box);
    Value open = box.player()["unlocks"];
    // The place is opened in the server's record, with the older unlocks kept.
    box.set(Value().set("unlocks", open.add("zone.451")));
    // The first report that the prophecy was seen is refused. It must be sent again, or the check
    // of the unlocks below fails and the prophecy would be told at the next visit.
    box.misbehave("/player_flash/prophecy_seen", {.refuse = true, .times = 1});
    d.travel(451);
    d.until([&] { return d.shows("prophecy"); });
    CHECK_FALSE(d.shows("The Quiet"));  // where this is becomes known afterwards
    d.run(12);
    d.shot("prophecy");
    // The player cannot walk away while it is told.
    CHECK(d.world().held(World::Input));
    d.run(16);
    CHECK_FALSE(core::SoundManager::hasSFX("/game/assets/sfx/world/radivo_explode.mp3"));  // no quake, either
    REQUIRE(d.free());
    CHECK_FALSE(d.shows("prophecy"));
    CHECK(box.player()["unlocks"].items().back().text() == "seen.prophecy");

    // Called directly, as the land does it when the player comes near. The number is part of the
    // mark that the scene leaves among the unlocks.
    d.world().placeActions["playCutscene"]("yawn", Value().set("id", 666));
    d.run(12);
    d.until([&] { return d.shows("Next"); });
    d.shot("cutscene");
    CHECK(music().ends_with("tutorial_intro.mp3"));
    // The talk ends the scene. Half a second later the music is still the scene's, just quieter;
    // the land's own piece follows when the player is free.
    ConversationManager::forceClose();
    d.run(0.5);
    CHECK(music().ends_with("tutorial_intro.mp3"));  // it fades
    CHECK(core::SoundManager::musicChannel()->volume == doctest::Approx(0.15).epsilon(0.2));
    REQUIRE(d.free());
    CHECK(music().ends_with(d.world().zone()->defaultMusic));
    CHECK(d.view().camera->following() == d.world().avatar.get());
    // The mark is set by now, so the same call must do nothing, not even hold the input for a
    // moment.
    d.world().placeActions["playCutscene"]("yawn", Value().set("id", 666));
    CHECK_FALSE(d.world().held(World::Input));

    // After a flight or a defeat the boss is still there. Once beaten, he falls asleep.
    d.use(d.thing("radivoZir"));
    d.click("Next");
    d.click("Next");
    d.click("We've come for the sounds.");
    // The end of a won fight, from the hidden land to the last popup. It is run twice, so it may
    // not rely on anything that happens the first time only.
    const auto win = [&] {
        // The land is hidden when the fight has begun. The time after it is for loading the
        // sleeping boss, who must be there before the land is shown again.
        d.until([&] { return !d.view().visible; });
        d.run(4);
        CHECK(d.thing("radivoZirFallen")->sprite->loaded());  // he must be there when the land appears
        FightEndEvent end;
        end.kind = FightEndEvent::Zir;
        end.victory = true;
        d.stage.emit(FightEndEvent::FIGHT_COMPLETE, end);
        d.run(0.1);
        // The panels stay away as long as the scene goes on.
        CHECK_FALSE(first<UIWorldTamlingsBar>(d.stage));
        CHECK(d.thing("radivoZirFallen")->color.addR == 0);  // he turns white later
        d.run(6.4);
        d.shot("ending");
        d.click("Next");
        d.shot("scholar");
        // The changed land comes a second late. The white screen has to cover this time, or the
        // player would see the old land for a moment.
        box.misbehave("/map/decorations", {.delay = 1, .times = 1});
        ConversationManager::forceClose();
        d.run(2.6);
        CHECK(d.stage.screen().pixel(568, 320).argb == 0xffffffff);  // until the land has changed
        d.until([] { return core::PopupWindowManager::isOnScreen(); });
        d.run(1);
        d.shot("story-over");
        d.closeAll();
        REQUIRE(d.free());
    };
    win();
    // Starts the fight without the talk, as the awake boss is no longer there to be asked.
    d.stage.emit(TamlingsWorldEvent::START_ZIR_BATTLE, TamlingsWorldEvent());  // he can be woken for another
    win();

    // Leaves and comes back, to see that the prophecy stays told with the unlocks as they are now.
    d.travel(3);
    REQUIRE(d.free());
    d.travel(451);
    REQUIRE(d.free());
    CHECK_FALSE(d.shows("prophecy"));
}

TEST_CASE("story: the last boss can be met again after a lost fight") {
    Sandbox box;
    InWorld d(box);
    Value open = box.player()["unlocks"];
    box.set(Value().set("unlocks", open.add("zone.451")));
    // Marked as seen beforehand, so the visit begins without the prophecy and the player is free
    // at once.
    G::player->unlock("seen.prophecy");
    d.travel(451);
    REQUIRE(d.free());

    // Plays the scene and the talk up to the fight. It works only while the mark of the scene is
    // not among the unlocks.
    const auto meet = [&] {
        d.world().placeActions["playCutscene"]("yawn", Value().set("id", 666));
        d.run(11);
        for (const char* answer : {"Next", "Next", "We've come for the sounds."}) d.click(answer);
        d.until([&] { return !d.view().visible; });
    };
    meet();
    // A reward that arrives during the fight. Its popup has to wait until the scene afterwards is
    // over.
    core::WebCommandManager::processMessages(
        parseJson(R"([["ACHIEVEMENTS", true, [{"name": "Brave"}]]])").value);
    d.run(2);
    const auto hurt = [&box](int much) {  // the whole team
        box.set(Value().set(
            "tamlings", Value().set("1", Value().set("tamling_id", 1).set("order", 0).set("hurt", much))));
    };
    hurt(1);
    FightEndEvent end;
    // Victory is not set, so this is a lost fight.
    end.kind = FightEndEvent::Zir;
    d.stage.emit(FightEndEvent::FIGHT_COMPLETE, end);
    d.run(1.4);
    CHECK(d.view().camera->place().y > 2450);  // it sets out as soon as the land is seen
    d.until([] { return core::PopupWindowManager::isOnScreen(); });
    // The popup that ends the wait must not come before the view has gone back to the player.
    CHECK(d.view().camera->following() == d.world().avatar.get());  // no popup covers the way back
    CHECK(d.until([&] { return d.shows("Brave"); }));               // as soon as the scene is over
    d.click("Okay");
    // The popups come one after the other: first the reward that had been waiting, then the news
    // of the fallen team.
    CHECK(d.until([&] { return d.shows("Fallen Tamlings"); }));
    d.closeAll();
    REQUIRE(d.free());
    // Healed on both sides. If the server still had them as hurt, the next read would bring that
    // back.
    hurt(0);
    G::player->healMe();

    // Without the mark the scene plays again, as it would for a player who has not seen it.
    std::erase(G::player->unlocks, "cutscene.666");
    meet();
    end.victory = true;
    d.stage.emit(FightEndEvent::FIGHT_COMPLETE, end);
    d.run(3);
    CHECK_FALSE(d.view().camera->following());  // the view stays with him
}

TEST_CASE("beginning: a player of the other edition gets a first Tamling here, too") {
    Sandbox box;
    InWorld d(box);
    d.travel(2);
    REQUIRE(d.free());
    const int rank = G::player->level;
    // Brings the gold to exactly 40, whatever it was: from 130 it changes by -90. The server's
    // record gets the same sum, so that the two do not contradict each other.
    G::player->change(Currency::Gold, 40 - G::player->balance(Currency::Gold));
    box.set(Value().set("run_mini_tutorial", true).set("minor_currency", 40));
    // Set here as well as on the server, because the next journey looks at the player's own copy.
    G::player->runMiniTutorial = true;
    d.travel(3);
    d.run(3);
    // The game is left in the background for 20 seconds. Without the pause the guard would speak
    // to nobody.
    d.app->deactivated.emit();
    d.run(20);
    CHECK_FALSE(
        ConversationManager::currentNPC());  // the guard walks up, and speaks, when the player is back
    d.app->activated.emit();
    d.until([] { return ConversationManager::currentNPC() != nullptr; });
    d.run(1);
    d.shot("mini-tutorial");
    // Two answers that report success and are still of no use: the first has no Tamling, the
    // second one without a proper number. Both must lead to another try, and the third answer is a
    // real one.
    box.misbehave("/tutorial/award", {.reply = R"([["RESULT", true, {}]])", .times = 1});  // no Tamling
    ConversationManager::forceClose();
    d.until([&] { return d.shows("Try Again"); });
    box.misbehave("/tutorial/award",
                  {.reply = R"([["RESULT", true, {"tamling": {"player_tamling_id": "?"}}]])", .times = 1});
    d.click("Try Again");
    d.run(2);
    d.click("Try Again");
    d.click("Save & Continue");
    d.run(1);
    // The panel of the team appears as soon as there is a team; the others follow at the end of
    // the lesson.
    CHECK(first<UIWorldTamlingsBar>(d.stage));
    CHECK_FALSE(first<UIWorldVirtue>(d.stage));
    enterDojo(d);
    const int price = enchant(d);
    d.until([] { return ConversationManager::currentNPC() != nullptr; });
    ConversationManager::forceClose();
    REQUIRE(d.free());
    CHECK_FALSE(G::player->runMiniTutorial);
    // The 40 gold are filled up to 100 before the move is paid, so the rest is 100 less the price.
    // A gift on top of the 40 would leave 140 less the price.
    CHECK(G::player->balance(Currency::Gold) == 100 - price);  // poor newcomers get some
    CHECK(box.player()["minor_currency"].toInt() == 100 - price);
    CHECK(G::player->level == rank + 1);
    CHECK(d.view().camera->following() == d.world().avatar.get());
    CHECK(d.until([&] { return d.shows("Daily Spin"); }));  // greeted once more
    // Closing the topmost popup lets the next one appear, so the order of the texts is the order
    // in which they wait.
    for (const char* news : {"Tamlian News", "Rank Up!", "It Glitters"}) {
        core::PopupWindowManager::forceCloseTopPopup();
        CHECK(d.until([&] { return d.shows(news); }));
    }
}

TEST_CASE("profile: a trait is learned when the server agrees") {
    Sandbox box;
    InWorld d(box);
    // The rank is raised so that there are points to spend on a trait.
    box.set(Value().set("level", 10));
    box.misbehave("/player_flash/talents/", {.refuse = true, .times = 1});
    d.stage.emit(TamlingsUIEvent::LOAD_PLAYER_UI, {});
    // Leaves the question answered with Yes, so each call sends the command once. What comes next
    // depends on the server.
    const auto choose = [&] {
        d.click("Wayfinder");
        d.click("Wayfinder");  // the second click counts
        d.click("Yes");
    };
    d.until([&] { return d.shows("Wayfinder"); });
    d.run(0.5);
    choose();
    d.click("Okay");
    // A refused command must not leave the trait behind as learned.
    CHECK_FALSE(G::player->knowsTalent("teleport"));
    choose();
    d.until([] { return G::player->knowsTalent("teleport"); });
    CHECK_FALSE(d.shows("warp"));  // its places are still on their way
    d.run(1);
    CHECK(d.shows("warp"));
    d.shot("profile-trait-learned");

    // The traits can be reset once a week.
    const auto reopen = [&] {
        d.closeAll();
        d.stage.emit(TamlingsUIEvent::LOAD_PLAYER_UI, {});
        d.until([&] { return d.shows("Wayfinder"); });
        d.run(0.5);
        d.drag({950, 300}, {950, 520});
    };
    // The server's own words must be shown when it says no. The second try gets the usual answer.
    box.misbehave("/talents/reset", {.reply = R"([["RESULT",false,{"msg":"Not today."}]])", .times = 1});
    for (const char* told : {"Not today.", "Your traits were reset!"}) {
        reopen();
        d.click("Reset Traits");
        d.click("Yes");
        CHECK(d.until([&] { return d.shows(told); }));
        d.click("Okay");
    }
    CHECK_FALSE(G::player->knowsTalent("teleport"));
    reopen();
    // The week has been running for some seconds already. What is left is cut to whole hours, so 7
    // days less a moment are 6 days and 23 hours.
    CHECK(d.shows("You may reset Traits again in 6 days and 23 hours"));
}

TEST_CASE("profile: a trait is learned even if the profile closes before the answer") {
    Sandbox box;
    InWorld d(box);
    box.set(Value().set("level", 10));
    d.stage.emit(TamlingsUIEvent::LOAD_PLAYER_UI, {});
    d.until([&] { return d.shows("Wayfinder"); });
    d.run(0.5);
    // Every answer about traits takes 2 seconds. The window is closed after half a second, so the
    // answer comes when the page that asked is gone.
    box.misbehave("/player_flash/talents/", {.delay = 2});
    for (const char* button : {"Wayfinder", "Wayfinder", "Yes"}) d.click(button);
    d.run(0.5);
    core::PopupWindowManager::top()->close();
    d.run(0.5);
    // One second has passed: closing the window must neither learn the trait early nor drop the
    // command.
    CHECK_FALSE(G::player->knowsTalent("teleport"));
    CHECK(d.until([] { return G::player->knowsTalent("teleport"); }));

    // After a lost answer only the player's record tells of it.
    G::player->update(Value().set("talents", Value::list({"speed1"})));
    // The trait came with the record and without an answer to a command. The avatar must still
    // walk faster, so its speed has to follow the record.
    CHECK(d.world().avatar->baseTravelSpeed > AvatarEntity::BASE_TRAVEL_SPEED);
}
