// Any event can come while the player is doing anything. It must not cover anything else, and in the end the
// player has read the news, is free in the world, and hears its music. A normal run tries the pairs that have
// failed before, or easily could. To try all pairs, or those whose names contain some words:
//     ANYTIME=while build/release/tests/test_tamlings --test-case="anytime*"
//     ANYTIME="midnight while" ...
#include <cstdlib>
#include "contest.h"
#include "core/remote/WebCommandManager.h"
#include "core/sound/SoundManager.h"
#include "tamlings/main/AccountSelectionManager.h"
#include "tamlings/ui/ConversationManager.h"
#include "tamlings/ui/Purchaser.h"
#include "tamlings/ui/ask.h"

using core::PopupWindowManager;
using core::SoundManager;
using UI = TamlingsUIEvent;

namespace {

constexpr int chamber = 451;  // the zone of the prophecy

// Drives one game against the sandbox server. It has helpers that bring the player into a state,
// checks of what is seen and heard, and goesOn, which clears everything away again.
struct Anytime : Contest {
    Sandbox& box;
    explicit Anytime(Sandbox& box) : Contest(box, 1136, 640, playMoney()), box(box) {}

    // Hands messages to the game as if the server had sent them, without any request. Each one is
    // a list of type, flag and payload.
    static void tell(const Value& messages) { core::WebCommandManager::processMessages(messages); }
    static void tell(const char* messages) { tell(parseJson(messages).value); }
    // Only emits the event. The journey takes game time, so a caller that needs the new zone has
    // to wait for it.
    void go(int zone) { stage.emit(TamlingsWorldEvent::ZONE_OUT_TO, {.id = zone}); }
    void startFight() { stage.emit(TamlingsFightEvent::START_BATTLE_ARENA_FIGHT, TamlingsFightEvent()); }
    // Returns as soon as the fight is on, which may be before the player can choose anything;
    // awaitTurn covers the rest.
    void comeToDuel() {
        challenge(201, "Maren");
        until([this] { return fighting(); });
    }
    void awaitTurn() {
        const auto mayChoose = [this] {
            // Looked up again on every try, because the display may not exist yet when the waiting
            // begins.
            const auto* hud = first<battle::FightHud>(stage);
            return hud && hud->enabled();
        };
        until(mayChoose, 60);
    }
    bool choosesAccount() { return first<AccountSelectionManager>(stage); }
    void endSession() {
        // Used both as a state and as an event, so the session may already have ended; the notice
        // would then never be answered here.
        if (choosesAccount()) return;
        tell(R"([["SESSION_EXPIRED", true, {"msg": "You play elsewhere."}]])");
        until([this] { return shows("You play elsewhere."); });
        click("Okay");
        until([this] { return choosesAccount(); });
    }

    bool hearsTheLand() {
        const auto music = SoundManager::currentMusic();
        // The file must be the zone's own music and the channel at its normal volume, so music
        // that is still faded down doesn't count. No music at all gives false.
        return music && music->mp3Loader->url.ends_with(world().zone()->defaultMusic) &&
               SoundManager::musicChannel()->volume == SoundManager::VOLUME_MUSIC;
    }
    // Whether a single scene is seen and heard: the chooser, the prophecy, a fight or the land.
    bool tidy() {
        // Comes first because the chooser replaces the world that the other checks ask about.
        if (choosesAccount()) return true;
        // With the panels held back, the only accepted scene is the prophecy, and nothing may pop
        // up over it.
        if (world().held(World::Panels)) return zone() == chamber && !PopupWindowManager::isOnScreen();
        const bool landIsThere = view().visible || ConversationManager::currentNPC() || shows("searching");
        // Outside a fight there is nothing more to compare. During one, neither the land, a talk,
        // the search text nor the land's music may remain.
        return !fighting() || (!landIsThere && !hearsTheLand());
    }
    // Closes what is open, one thing a second, until nothing is left.
    void closeSomething() {
        // At most one pop-up is closed per call, the top one, so what lies beneath it gets its own
        // turn and can be seen. A pop-up that isn't on the stage or doesn't take the pointer yet
        // is left for a later call.
        core::PopupWindow* const popup = PopupWindowManager::top();
        // Picks an account only when no pop-up lies over the chooser, since that would catch the
        // click.
        if (!popup && choosesAccount()) return enter("Robin Alder");
        if (popup && popup->stage() && popup->pointerChildren) return popup->close();
        // Ends the fight directly instead of playing it out; the talk is closed in the same call.
        if (!popup && fighting()) stage.emit(FightEndEvent::FIGHT_COMPLETE, {});
        ConversationManager::forceClose();
    }
    // Waits until the words have been shown and the player has been free for half a second,
    // closing one thing each second. If the last pop-up is gone after 3.2 seconds, it succeeds
    // just after 3.7. If that doesn't happen within 60, it fails.
    bool goesOn(std::string_view words) {
        // `read` stays true once set, because the words disappear when their pop-up is closed.
        // Without words it starts out true.
        bool read = words.empty();
        double next = gameTime() + 1, busy = gameTime();
        return until(
            [&] {
                // Looked for before anything is closed in this round, or the words could be gone
                // unseen.
                read = read || shows(words);
                // Each of these restarts the half second, so a short gap between two pop-ups isn't
                // taken for the end.
                if (fighting() || PopupWindowManager::isOnScreen() || ConversationManager::currentNPC() ||
                    choosesAccount() || world().held(World::Input))
                    busy = gameTime();
                if (gameTime() > next) {
                    closeSomething();
                    next += 1;
                }
                return read && gameTime() > busy + 0.5;
            },
            60);
    }
};

// The name completes the sentence "while the player ...". Some entries return once the state is
// reached, others right after starting it, such as travels, so that the event falls in the middle.
struct {
    std::string_view name;
    // A plain function pointer, so the lambdas can't capture anything and reach the game through
    // the argument or through globals.
    void (*begins)(Anytime&);
} const states[] = {
    {"talks",
     [](Anytime& d) {
         d.use(d.thing("Grandma Ida"));
         d.until([] { return ConversationManager::currentNPC(); });
     }},
    {"searches",
     [](Anytime& d) {
         const auto spot = d.thing("AppleTree 161/94");
         // Makes sure that the tree can be used, whatever an earlier pair has done to it.
         spot->interactable = true;
         d.world().avatar->put(spot->anchor() + Point{-20, 30});
         // Fixes the server's answer, so the search has the same outcome in every run.
         d.box.answer("/map/harvest", parseJson(R"([["RESULT", true, {"harvest": "normal"}]])").value);
         d.use(spot);
     }},
    {"travels", [](Anytime& d) { d.go(100); }},
    {"sails", [](Anytime& d) { d.stage.emit(TamlingsWorldEvent::SWITCH_APP, {}); }},
    {"visits",
     [](Anytime& d) {
         d.stage.emit(TamlingsWorldEvent::VISIT_NEIGHBOR, {.pid = 201});
         // The host alone isn't enough: input is held until the visit has really begun.
         d.until([&] { return d.world().host && !d.world().held(World::Input); });
     }},
    {"trains", [](Anytime& d) { d.stage.emit(UI::LOAD_TRAINING_UI, {}); }},
    {"is asked", [](Anytime& d) { question(d.app.get(), "Really?", "Question", [] {}); }},
    {"is healed", [](Anytime& d) { d.stage.emit(UI::HEAL_PLAYER, {}); }},
    {"challenges", [](Anytime& d) { d.challenge(202, "Tobias"); }},
    {"pays",
     [](Anytime& d) {
         d.box.set(Value().set("pocket", Value::object()));  // renews this week's pocket money
         Purchaser::inAppPurchase("platinum_100");
         d.click("Pay");
     }},
    {"changes their looks", [](Anytime& d) { d.stage.emit(UI::LOAD_PLAYER_UI, {.page = 0}); }},
    {"comes to a fight", [](Anytime& d) { d.comeToDuel(); }},
    {"fights",
     [](Anytime& d) {
         d.comeToDuel();
         // This is what sets the state apart from "comes to a fight", which is interrupted before
         // the first choice.
         d.awaitTurn();
     }},
    {"reads the results",
     [](Anytime& d) {
         d.comeToDuel();
         d.awaitTurn();
         // The game offers no way to give up a duel, but the server has one.
         first<battle::FightHud>(d.stage)->fleeButton->emit(Click, PointerEvent{});
         d.until([&] { return d.shows("Done"); });
     }},
    {"chooses an account", [](Anytime& d) { d.endSession(); }},
    {"sees the prophecy",
     [](Anytime& d) {
         // The unlock goes to the sandbox's player, while the next line makes the game forget that
         // the prophecy was seen. Without that it would play only once, though several events need
         // it.
         d.box.set(Value().set("unlocks", Value(d.box.player()["unlocks"]).add("zone.451")));
         std::erase(G::player->unlocks, "seen.prophecy");
         d.go(chamber);
         d.until([&] { return d.zone() == chamber; });
         d.run(2);
     }},
};

struct {
    std::string_view name;
    // Searched as plain text for the state's name, so the names must be spelled exactly as in
    // `states`.
    std::string_view during;  // states in which it has failed before, or easily could
    // Runs half a second after the state has begun, and may itself wait or let time pass.
    void (*happens)(Anytime&);
    std::string_view words{};  // shown to the player sooner or later
} const events[] = {
    {"a challenge", "talks, searches, travels, is healed, fights, sees the prophecy, pays, reads the results",
     [](Anytime& d) { d.tell(R"([["DUEL_REQUEST", true, {"friend": {"pid": 202, "name": "Tobias"}}]])"); },
     "Decline"},
    {"a message", "talks, sails, trains, fights, pays, changes their looks",
     [](Anytime& d) {
         d.tell(
             R"([["OPEN_POPUP", true, {"image": "/game/assets/rewards/Gold_large.png", "label": "Look"}]])");
     },
     "Look"},
    {"a quest", "talks, searches, visits, fights, reads the results",
     [](Anytime& d) { d.tell(R"([["ACHIEVEMENTS", true, [{"name": "Well Done"}]]])"); }, "Well Done"},
    {"another zone",
     "talks, sails, trains, is healed, fights, sees the prophecy, changes their looks, comes to a fight",
     [](Anytime& d) { d.tell(d.box.ask("/map/loadmap/2?PHPSESSID=" + G::phpSessionID)); }},
    {"a fight", "talks, searches, travels, visits, trains, is asked, pays, changes their looks",
     [](Anytime& d) { d.startFight(); }},
    {"the end of the session", "travels, trains, fights, challenges, pays, comes to a fight",
     [](Anytime& d) { d.endSession(); }},
    {"a press of keys", "talks, sails, is asked, challenges, changes their looks",
     [](Anytime& d) {
         d.key(Key::Escape);
         d.key(Key::Enter);
     }},
    {"a double click", "talks, is asked, pays, changes their looks",
     [](Anytime& d) {
         // The middle of the 1136 by 640 stage, where a pop-up would be hit.
         for (int i = 0; i < 2; ++i) d.click(Point{568, 320});
     }},
    {"another size", "talks, trains, fights, changes their looks, chooses an account",
     [](Anytime& d) {
         d.stage.resize(1600, 900);
         // Leaves time for some frames at the larger size before going back, so both changes of
         // layout are drawn.
         d.run(0.3);
         d.stage.resize(1136, 640);
     }},
    {"another window", "travels, is healed, challenges, fights, pays, chooses an account",
     [](Anytime& d) {
         d.app->deactivated.emit();
         d.run(3);
         d.app->activated.emit();
     }},
    {"the next point of virtue", "talks, is healed", [](Anytime&) { G::player->timeUntilNextVirtue = 100; }},
    {"midnight", "talks, trains, pays",
     [](Anytime& d) {
         // The game's clock counts milliseconds and the sandbox's seconds. Both move by one day,
         // or the two sides would disagree about the date.
         setWallTime(wallTime() + 86'400'000);
         d.box.pass(86'400);
     }},
    {"a slow network", "comes to a fight, challenges, pays",
     [](Anytime& d) {
         // The path "/" slows all requests. Normal behaviour returns after the same 10 seconds, so
         // later pairs aren't affected.
         d.box.misbehave("/", {.delay = 10});
         d.run(10);
         d.box.behave();
     }},
};

}  // namespace

// All pairs are played in one running game, so each has to leave the player free in the world for
// the next. The checks at the end therefore guard the following pair as well.
TEST_CASE("anytime: any event may come while the player is doing anything") {
    const char* const chosen = std::getenv("ANYTIME");
    const auto sounds = make<SoundManager>();
    Sandbox box;
    Anytime d(box);
    for (const auto& event : events)
        for (const auto& state : states) {
            const std::string pair = std::string(event.name) + " while the player " + std::string(state.name);
            const bool usual = event.during.find(state.name) != event.during.npos;
            // A text in ANYTIME replaces the usual choice: "midnight while" takes midnight with
            // every state, also those not listed for it, and "while" takes all pairs.
            if (chosen ? pair.find(chosen) == pair.npos : !usual) continue;
            CAPTURE(pair);
            // Brings the player back to zone 3 after a pair that ended elsewhere, and clears
            // whatever greets them on arrival.
            if (d.zone() != 3) {
                d.go(3);
                d.until([&] { return d.zone() == 3; });
                d.goesOn("");
            }
            state.begins(d);
            d.run(0.5);
            // Asked before the event happens: a player who is already at the chooser isn't
            // expected to see the event's words, but the rest must hold all the same.
            const bool hears = !d.choosesAccount();
            event.happens(d);
            // Gives the event a second to take effect, while nothing has been closed yet, so tidy
            // sees the state and the event together.
            d.run(1);
            CHECK(d.tidy());
            CHECK(d.goesOn(hears ? event.words : ""));
            CHECK(d.free());
            CHECK(d.hearsTheLand());
        }
}
