/*
 * Plays the welcome at the landing stage as a single script. It can be started by entering a zone
 * or by a message from the server, and both ways meet in begin(), which lets one scene run at a
 * time. play() waits for a quiet moment, then goes through arrival, talk, award, training and the
 * guard's leaving in order. Holds on the world keep everything else away, and each ends with its
 * block.
 */
#include "tamlings/world/tutorials/MiniTutorial.h"
#include <algorithm>
#include "core/console/Console.h"
#include "core/managers/GoogleAnalyticsManager.h"
#include "core/remote/WebCommandManager.h"
#include "core/sound/SoundManager.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/remote/TamlingsWebResponseType.h"
#include "tamlings/remote/send.h"
#include "tamlings/ui/popups/RPGAlert.h"
#include "tamlings/world/Zoning.h"

namespace tamlings {
using namespace core::engine;
using G = TamlingsGlobals;

namespace {
struct Landing {
    Point camera;
    Cell player, guard;
    std::vector<Cell> in, out;
    Direction guardFaces;
};
// The way out is a list of its own and not the way in reversed.
const Landing& landingIn(bool inBrindle) {
    static const Landing brindle{{7400, 3200}, {171, 83},   {123, 81},
                                 {{168, 82}},  {{145, 81}}, Direction::East};
    static const Landing rookmere{{5350, 6368},
                                  {135, 152},
                                  {98, 138},
                                  {{126, 139}, {133, 145}, {134, 149}},
                                  {{133, 145}, {124, 139}, {111, 138}},
                                  Direction::South};
    return inBrindle ? brindle : rookmere;
}
void step(const char* n) {
    core::GoogleAnalyticsManager::trackEvent("TutorialMini", std::string("Step ") + n);
}
}  // namespace

MiniTutorial::MiniTutorial(World& world, Zoning& zoning) : Scene(world), zoning_(zoning) {
    world.signalEntered.add(this, [this] {
        if (!G::completedTutorial || !G::player->runMiniTutorial) return;
        core::Console::log("RUNNING MINI TUTORIAL");
        begin();
    });
    // Without a zone only the flag is set, and the listener above begins the scene on entering
    // one.
    core::WebCommandManager::listen(TamlingsWebResponseType::RUN_MINI_TUTORIAL, this,
                                    [this](const core::WebCommandEvent& event) {
                                        core::Console::log("Running mini tutorial");
                                        if (!event.success) return;
                                        G::player->runMiniTutorial = true;
                                        if (world_.zone()) begin();
                                    });
}
// Only the village has a landing stage: elsewhere the scene waits until the player comes there.
void MiniTutorial::begin() {
    if (!scene_.running() && inVillage()) scene_ = play();
}

Script MiniTutorial::play() {
    // The server may ask for the scene at any time. It waits for the end of a fight, a screen or a
    // conversation.
    co_await until([this] {
        const bool busy = world_.held(World::Input | World::Picture | World::View);
        // A journey needs no wait here: arrive() waits for its end while the view is held.
        return zoning_.underWay() || (!busy && !ConversationManager::currentNPC());
    });
    {
        // The hold on extras also makes Zoning keep back a map sent by the server until this scene
        // is over.
        const auto still = world_.hold(World::Input | World::Notices | World::Extras | World::Basics);
        {
            const auto nothingElse = world_.hold(World::Panels);
            co_await arrive();
            if (inBrindle()) world_.avatar->face(Direction::West);
            step("3");
            co_await said("");
            step("4");
            // At level 4 with 30 gold this passes 5 and 100; with 250 gold it passes 5 and 250.
            co_await awardTamling(G::player->level + 1, std::max(100, G::player->balance(Currency::Gold)));
        }
        step("5");
        co_await sendToTrain("enchanting");
        core::Console::log("Start last conversation with tutorial guard");
        step("5a");
        co_await said("exit");
        step("6");
        co_await guardGoes(landingIn(inBrindle()).out);
        step("7");
        // Without this, the next arrival in the village would play the scene again.
        G::player->runMiniTutorial = false;
        send(this, {.path = "/quests/main"});
    }
    signalEnded.emit();
    world_.signalShown.emit();
}

Script MiniTutorial::arrive() {
    {
        // Only a player without a face is dressed first. For others the music is not interrupted.
        const bool bare = !G::player->avatarSet;
        const auto nothing = world_.hold(World::View | World::Sound);
        // The land's music begins when the land appears.
        const core::Hold silence = bare ? core::SoundManager::interruptMusic("", 0) : nullptr;
        co_await until([this] { return !zoning_.underWay(); });
        if (bare) {
            step("0");
            co_await getDressed(world_.zone()->defaultMusic);
        }
        step("1");
        RPGAlert::remove();
        // Covered before the hold on the view ends with this block, or the land would flash up
        // before the guard's scene is set.
        world_.coverAtOnce();
    }
    step("2");
    // A walk begun earlier would carry the player off the landing stage after they are put there.
    world_.avatar->killWalking();
    const Landing& landing = landingIn(inBrindle());
    world_.avatar->put(middle(landing.player));
    world_.avatar->face(Direction::North);
    co_await meetGuard(landing.camera, landing.guard, landing.in, landing.guardFaces);
}

}  // namespace tamlings
