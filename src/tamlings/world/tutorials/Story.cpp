/*
 * Hooks into the world and the fights and keeps the running scene in scene_. Entering the chamber
 * can start prophecy(), a place action meeting(), and the signal from the fights ending(), which
 * cuts off a meeting that is still waiting. Each scene takes local holds on input, notices and
 * panels and another on the music, so that leaving their scope gives them back. signalShown is
 * emitted once the input is free again.
 */
#include "tamlings/world/tutorials/Story.h"
#include "core/console/Console.h"
#include "core/input/QFKeyboard.h"
#include "core/remote/WebCommandManager.h"
#include "core/sound/SoundManager.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/remote/paths.h"
#include "tamlings/ui/popups/BossDefeated.h"
#include "tamlings/ui/popups/NoticeQueue.h"
#include "tamlings/ui/popups/RPGAlert.h"
#include "tamlings/world/Fights.h"
#include "tamlings/world/Healing.h"
#include "tamlings/world/Zoning.h"
#include "tamlings/world/tutorials/UIWorldProphecy.h"
#include "tamlings/world/zones.h"

namespace tamlings {
using namespace core::engine;
using core::SoundManager;
using G = TamlingsGlobals;

// The glide in meeting() ends here and ending() opens here, so both show the same view.
static constexpr Point lair{2244, 2398};
static constexpr StagePlace beside{{0.5f, 0.5f}, {-320, -270}};
static constexpr const char *introMusic = "/game/assets/music/rk/tutorial_intro.mp3",
                            *endingMusic = "/game/assets/music/rk/tutorial_main.mp3",
                            *quietMusic = "/game/assets/music/rk/radivo/zir_zone_post.mp3",
                            *explosion = "/game/assets/sfx/world/radivo_explode.mp3",
                            *vanishing = "/game/assets/sfx/world/monk_vanish.mp3";

Story::Story(World& world, Zoning& zoning, Fights& fights, Healing& healing)
    : Scene(world), zoning_(zoning), fights_(fights), healing_(healing) {
    world.signalEntered.add(this, [this] {
        const bool here = world_.zone()->mapId == TamlingsZones::MAP_ID_RADIVO_ZIR_CHAMBER;
        // Things are loaded when they are seen: too late for the scene in which he appears.
        const Ref<WorldEntity> fallen = here ? world_.zone()->getEntityByName("radivoZirFallen") : nullptr;
        if (fallen && fallen->sprite) fallen->sprite->startLoading();
        const TamlingsPlayer& player = *G::player;
        const bool ready = G::completedTutorial && player.avatarSet && !player.runMiniTutorial;
        // prophecy() unlocks this key as it starts, so coming back into the chamber does not
        // repeat it.
        if (here && ready && !player.hasUnlocked("seen.prophecy")) scene_ = prophecy();
    });
    world.placeActions["playCutscene"] = [this](const std::string&, const Value& data) {
        // An id of 666 gives the key "cutscene.666", which is the one that meeting() remembers. A
        // running scene is not interrupted.
        if (scene_.running() || G::player->hasUnlocked("cutscene." + data["id"].toText())) return;
        scene_ = meeting();
    };
    fights.signalStoryEnds.add(this, [this] {
        // Otherwise the meeting would wake when the fight is over, move the camera to the player
        // and emit signalShown in the middle of the ending.
        scene_.stop();  // the meeting that led to the fight
        scene_ = ending();
    });
}

namespace {
// As a local of the script it gives the keys back even if the scene is dropped halfway. The
// destructor sets true whatever was set before, so two of these must not overlap.
struct KeysOff {
    KeysOff() { core::QFKeyboard::enabled = false; }
    ~KeysOff() { core::QFKeyboard::enabled = true; }
};
}  // namespace

// The server must know, or the same scene would play again after the next login.
void Story::remember(const std::string& scene, const std::string& command) {
    // Unlocked here first, so the scene counts as seen in this session while the server has yet to
    // confirm. Each failure leads to another attempt ten seconds later, without a limit. The
    // lambdas copy both strings, which must outlive this call.
    G::player->unlock(scene);
    const auto again = [=, this] { after(this, 10, [=, this] { remember(scene, command); }); };
    core::WebCommandManager::sendCommand(this, command, {.onFail = again, .logURL = false});
}

Script Story::prophecy() {
    auto still = world_.hold(World::Input | World::Notices | World::Sound | World::Panels);
    core::Console::log("SHOWING THE PROPHECY");
    remember("seen.prophecy", "/player_flash/prophecy_seen");
    core::Hold music = SoundManager::interruptMusic("", 0);
    {
        const auto nothing = world_.hold(World::View | World::Picture);  // or the unseen land would quake
        co_await until([this] { return !zoning_.underWay(); });
        const KeysOff quiet;
        // The new interruption is taken before the assignment lets go of the old one, so the
        // zone's music cannot come through in between.
        music = SoundManager::interruptMusic(introMusic, 0);
        const auto words = world_.add(make<UIWorldProphecy>());
        co_await words->signalComplete;
        words->removeFromParent();
        // The hold on the view ends with this block, so the cover has to be in place before that.
        world_.coverAtOnce();
    }
    music = SoundManager::interruptMusic(contentPath(world_.zone()->defaultMusic), 2);
    // As long as the fade given above. Then the hold can go.
    co_await seconds(2);
    music = nullptr;
    co_await world_.uncover(2);
    RPGAlert::alert(world_.zone()->mapName, 3, {.delay = 0.5f});
    still = nullptr;
    world_.signalShown.emit();
}

Script Story::meeting() {
    auto still = world_.hold(World::Input | World::Notices | World::Panels);
    remember("cutscene.666", "/player_flash/cutscene/666");
    core::Hold music = SoundManager::interruptMusic(introMusic, 3);
    AvatarEntity& player = *world_.avatar;
    player.killWalking();
    player.curTravelSpeed = AvatarEntity::BASE_TRAVEL_SPEED * 0.7f;
    player.travelPath({{60, 88}, {59, 78}, {59, 69}});
    WorldCamera& camera = *world_.viewport->camera;
    camera.follow(nullptr);
    co_await tween(&camera, 11, {{&camera.x, lair.x}, {&camera.y, lair.y}}, {.ease = Ease::SineOut});
    // The slow step was for the scripted path. Without this line the player would keep it after
    // the scene.
    world_.avatar->curTravelSpeed = world_.avatar->baseTravelSpeed;
    co_await said(TamlingsNPC(131, "Verava Zad"), "", beside);
    // Without a fight this passes at once. With one, it waits until the view is held, so the
    // scene's music plays on until the fight takes over the screen. A fight called off before that
    // leads to the second branch.
    co_await until([this] { return !fights_.underWay() || world_.held(World::View); });
    if (fights_.underWay()) {  // with its own music. If he is beaten, another scene follows
        music = nullptr;
        co_await until([this] { return !fights_.underWay(); });
    } else {
        music = SoundManager::interruptMusic(contentPath(world_.zone()->defaultMusic), 1);
        co_await seconds(0.8);
    }
    co_await lookAtPlayer(1);
    still = nullptr;
    world_.signalShown.emit();
}

void Story::show(std::string_view thing, bool yes) {
    // A name that the zone does not have is passed over, so the scene goes on without that thing.
    if (const auto found = world_.zone()->getEntityByName(thing)) found->renderable = yes;
}

// The world is covered when this begins.
Script Story::ending() {
    {
        const auto still = world_.hold(World::Input | World::Notices | World::Panels);
        world_.zone()->worldAudioManager->removeWorldSound("radivo_node");
        core::Hold music = SoundManager::interruptMusic(endingMusic, 0);
        for (const char* sound : {explosion, vanishing}) SoundManager::addSound(sound, 0, true);
        // The zone's own quakes are put aside, as the scene shakes the camera itself. They return
        // near the end.
        const auto quakes = std::exchange(world_.zone()->cameraShake, std::nullopt);
        show("radivoZir", false);
        show("radivoZirFallen", true);
        const auto boss = world_.zone()->getEntityByName("radivoZir"),
                   fallen = world_.zone()->getEntityByName("radivoZirFallen");
        // He has to lie in the boss's layer to take his place, so he is moved only if both exist
        // and the layer is known.
        if (boss && boss->layer && fallen)
            world_.zone()->moveEntity(*fallen, {2101, 2189}, boss->layer->name);
        if (fallen) fallen->color = {};  // still white, if he has been beaten before
        WorldCamera& camera = *world_.viewport->camera;
        camera.follow(nullptr);
        camera.put(lair);
        camera.shake(-1, 8, 8);
        // Kept, not awaited: the explosion sounds one second into the two of the uncovering, and
        // the wait for the tween takes up the rest.
        const Ref<Tween> seen = world_.uncover(2);
        co_await seconds(1);
        SoundManager::playSFX(explosion, 0, 1, 0.8f);
        co_await seen;

        // He turns white, then everything around him.
        if (fallen) {
            ColorTransform& light = fallen->color;
            // Runs beside the steps below. The cover starts after 2 seconds and takes 2 more, so
            // at 2.9 he is fully white while his surroundings are still turning.
            tween(fallen.get(), 2.9, {{&light.addR, 255}, {&light.addG, 255}, {&light.addB, 255}},
                  {.ease = Ease::QuadIn});
        }
        co_await seconds(2);
        co_await world_.cover(2, 0xffffffff, Ease::SineIn);
        // All is white now, so things can vanish and move unseen. The scholar is moved while
        // hidden and will appear in the right place.
        show("radivoZirFallen", false);
        show("zirPlatform", false);
        for (int i = 1; i <= 13; ++i) show("zirRock" + std::to_string(i), false);
        show("scholar", false);
        if (const auto scholar = world_.zone()->getEntityByName("scholar"))
            world_.zone()->moveEntity(*scholar, corner({56, 58}), "deco1");
        world_.viewport->camera->shake(-1, 2, 2);
        co_await world_.uncover(2, Ease::SineOut);
        co_await seconds(2);

        show("scholar", true);
        SoundManager::playSFX(vanishing, 0, 1, 0.8f);
        world_.viewport->camera->killShake();
        // Nothing is awaited since he was shown, so he is first seen as this flash clears.
        world_.coverAtOnce(0xffffffff);
        co_await world_.uncover(2, Ease::SineIn);
        co_await said(TamlingsNPC(133, "Tamlian Scholar"), "", beside);
        co_await seconds(0.5);
        SoundManager::playSFX(vanishing, 0, 1, 0.8f);
        co_await world_.cover(1, 0xffffffff, Ease::SineIn);
        show("scholar", false);
        zoning_.redecorate();
        // The zone must be done changing before the white lifts, or the change would be seen.
        co_await until([this] { return !zoning_.redecorating(); });
        co_await world_.uncover(1, Ease::SineOut);
        world_.zone()->cameraShake = quakes;
        music = SoundManager::interruptMusic(quietMusic, 1);
        co_await lookAtPlayer(1);
        healing_.refreshTeam();
        // The hold on the same track ends with this block. Made the ordinary music before that, it
        // plays on instead of giving way to what was interrupted.
        SoundManager::playMusic(quietMusic);  // until the next fight or another zone
    }
    // Outside the block, so input, notices and panels are free before anyone hears this and before
    // the notice is queued.
    world_.signalShown.emit();
    NoticeQueue::add(NoticeQueue::Story, make<BossDefeated>("Verava Zad", "zir"));
}

}  // namespace tamlings
