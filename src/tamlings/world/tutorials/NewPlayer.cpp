/*
 * Leads a new player through the first tutorial, and gives a player who has finished it but has no
 * face the chance to choose one. begin() picks the scene whenever a zone is entered, and at most
 * one runs at a time. play() awaits its steps in order and skips those that the player's Tamlings
 * show to be done, so an interrupted tutorial can be resumed. Zoning, Harvest and Fights do the
 * travelling, the search and the fight; the scene watches their state and signals. Music and holds
 * last as long as the objects that stand for them.
 */
#include "tamlings/world/tutorials/NewPlayer.h"
#include <algorithm>
#include <cmath>
#include "core/console/Console.h"
#include "core/managers/GoogleAnalyticsManager.h"
#include "core/sound/SoundManager.h"
#include "tamlings/data/TamlingsAssetPaths.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/remote/send.h"
#include "tamlings/services/Services.h"
#include "tamlings/ui/UITutorialArrowManager.h"
#include "tamlings/ui/ask.h"
#include "tamlings/world/Fights.h"
#include "tamlings/world/Harvest.h"
#include "tamlings/world/Zoning.h"

namespace tamlings {
using namespace core::engine;
using core::SoundManager;
using Arrow = UITutorialArrowManager;
using G = TamlingsGlobals;

// The places of the tutorial in one edition.
struct NewPlayer::Place {
    const char* thing;  // the thing that rustles
    Point camera;
    Cell player, guard;
    std::vector<Cell> in, out;
    const char* music;
};
const NewPlayer::Place& NewPlayer::place() const {
    namespace Paths = TamlingsAssetPaths;
    // The thing's name must be that of an entity in the zone, for firstFight() looks it up by it.
    static const Place brindle{"tutorialBush",
                               {3162, 7885},
                               {81, 191},
                               {84, 237},
                               {{85, 215}, {83, 210}, {83, 200}, {79, 193}},
                               {{83, 200}, {83, 210}, {85, 216}},
                               Paths::MUSIC_TUTORIAL_MAIN_BRINDLE};
    static const Place rookmere{"tutorialTree",
                                {2228, 9646},
                                {59, 235},
                                {55, 281},
                                {{56, 255}, {59, 243}, {57, 237}},
                                {{58, 242}, {55, 260}},
                                Paths::MUSIC_TUTORIAL_MAIN_RK};
    return inBrindle() ? brindle : rookmere;
}
static void step(int n) {
    // Step 0 stands for the start and is reported under a name of its own.
    core::Console::log(n ? "BEGIN STEP " + std::to_string(n) : "RUNNING MAIN TUTORIAL");
    core::GoogleAnalyticsManager::trackEvent("Tutorial", n ? "Step " + std::to_string(n) : "Start");
}

namespace {
// A light behind the rustling thing, which comes and goes.
class Rustling : public WorldEntity {
public:
    // The thing's own offset is kept, because the shaking overwrites it in each frame.
    explicit Rustling(const Ref<WorldEntity>& thing) : thing_(thing), home_(thing->drawOffsetX) {
        constexpr int size = 218;
        const auto light = make<Bitmap>(size, size);
        const auto rays = picture("LightRays");
        light->draw(*rays,
                    {.matrix = Matrix::scale(size / float(rays->width()), size / float(rays->height())),
                     .color = {1, 0.9f, 0.5f, 0.8f}});
        sprite = make<WorldSprite>(light);
        put(thing->place());
        const float foot = thing->drawOffsetY + float(thing->regY);
        drawOffsetX = home_;
        drawOffsetY = foot - 30 - float(size) / 2;
        // The light's centre is 30 above the thing's foot. With the foot at 20, the offset is -119
        // and regY is 138, so the light stands at 19, one less than the thing.
        regY = int(foot - drawOffsetY) - 1;  // just behind the thing
    }
    void update(const RenderState& frame) override {
        // In each round of 1.6 seconds the thing shakes by up to 3 to either side for the first
        // 0.5 and then rests. The light is brightest, at 1, after 0.4 seconds and weakest, at 0.6,
        // after 1.2.
        time_ = std::fmod(time_ + frame.seconds, 1.6f);
        const bool still = time_ > 0.5f;
        thing_->drawOffsetX = home_ + (still ? 0 : 3 * std::sin(time_ * 50));
        alpha = 0.8f + 0.2f * std::sin(time_ / 1.6f * 6.283f);
    }
    void end() {
        // The light may end in the middle of a shake, which would leave the thing beside its
        // place.
        thing_->drawOffsetX = home_;
        dead = true;
    }

private:
    const Ref<WorldEntity> thing_;
    const float home_;
    float time_ = 0;
};
}  // namespace

NewPlayer::NewPlayer(World& world, Zoning& zoning, Harvest& harvest, Fights& fights)
    : Scene(world), zoning_(zoning), harvest_(harvest), fights_(fights) {
    if (!G::completedTutorial) {
        const auto intro = G::game == G::GAME_BRINDLE ? TamlingsAssetPaths::MUSIC_TUTORIAL_INTRO_BRINDLE
                                                      : TamlingsAssetPaths::MUSIC_TUTORIAL_INTRO_RK;
        music_ = SoundManager::interruptMusic(intro, 0);
        SoundManager::forgetMusic(intro);  // it ends when the player has a face
    }
    world.signalEntered.add(this, [this] { begin(); });
    world.actions["tutorialFight"] = [this](const Ref<WorldEntity>& thing, const EntityTrigger&) {
        harvest_.search("/tutorial/fight", thing);
    };
    world.viewport->objectClicked.add(this, [this] {
        if (scene_.running()) Arrow::removeArrow();
    });
    // Harvest is shared with the rest of the world, so its failures matter here only while a scene
    // runs.
    harvest.signalFailed.add(this, [this] {
        if (scene_.running()) offerFightAgain();
    });
}
void NewPlayer::begin() {
    if (scene_.running()) return;
    // The order decides: whoever has not finished the tutorial gets all of it, whatever the other
    // two flags say.
    if (!G::completedTutorial)
        scene_ = play();
    else if (G::player->runMiniTutorial && inVillage())
        return;  // that scene asks for a face, too
    else if (!G::player->avatarSet)
        scene_ = takeLook();
}

Script NewPlayer::takeLook() {
    const auto step = [](const char* n) {
        core::GoogleAnalyticsManager::trackEvent("TutorialPreRK", std::string("Step ") + n);
    };
    {
        const auto still = world_.hold(World::Input | World::Notices | World::Panels | World::Extras);
        {
            // The view stays hidden until the player is dressed. This hold ends before the world
            // is slowly uncovered.
            const auto nothing = world_.hold(World::View | World::Sound);
            // The land's music begins when the land appears.
            const core::Hold silence = SoundManager::interruptMusic("", 0);
            co_await until([this] { return !zoning_.underWay(); });
            core::Console::log("RUNNING PRE RK TUTORIAL");
            core::Console::log("Running Pre RK Tutorial");
            step("1");
            co_await getDressed(world_.zone()->defaultMusic);
        }
        core::Console::log("Avatar Selected - Begin fading in");
        step("2a");
        step("2");
        co_await world_.uncover(2);
        core::Console::log("Running Pre RK Tutorial");
        step("3");
    }
    step("4");
    // Sent after the block, when the scene's holds are gone.
    world_.signalShown.emit();
}

Script NewPlayer::play() {
    {
        // Input is not held here but by the steps that need it. firstFight() takes no such hold,
        // since the player must press the thing.
        const auto still = world_.hold(World::Notices | World::Sound | World::Extras);
        const auto& tamlings = G::player->tamlingsNew.sorted();
        {
            const auto nothingElse = world_.hold(World::Panels);
            co_await wakeUp();
            // With no Tamling the player meets one and then fights. With one, the meeting is left
            // out, and with two or more the fight is too.
            if (tamlings.empty()) co_await meetTamling();
            // It still has the name of its species: the player quit while naming it, or chose that name.
            else if (tamlings.size() == 1 && tamlings[0]->name == tamlings[0]->evolutionName)
                co_await nameTamling();
        }
        if (tamlings.size() < 2) co_await firstFight();
        co_await lesson();
        co_await farewell();
    }
    world_.viewport->tutorialEntityName.clear();
    // Set before signalShown and only after the last step, so that a tutorial broken off earlier
    // begins again with the next zone.
    G::completedTutorial = true;
    // Gives up the interruption, which has replaced the zone's music since the constructor.
    music_ = nullptr;
    send(this, {.path = "/quests/main"});
    world_.signalShown.emit();  // now everything that has waited can come
}

// The view glides from the sky into the wood.
Script NewPlayer::wakeUp() {
    const auto still = world_.hold(World::Input);
    step(0);
    {
        const auto nothing = world_.hold(World::View | World::Picture);
        // The scene can begin while travel() is still at work, so nothing is set up before that
        // has ended.
        co_await until([this] { return !zoning_.underWay(); });
        callGuard();
        co_await getDressed(place().music);
        step(1);
    }
    step(2);
    world_.viewport->tutorialEntityName = place().thing;
    world_.avatar->put(middle(place().player));
    world_.avatar->face(Direction::South);
    // The new interruption starts before the old one is released by the assignment, which leaves
    // no gap for the zone's music.
    music_ = SoundManager::interruptMusic(place().music, 0);
    co_await meetGuard(place().camera, place().guard, place().in, Direction::East);
}

Script NewPlayer::meetTamling() {
    const auto still = world_.hold(World::Input);
    step(3);
    co_await said("");
    step(4);
    co_await awardTamling(1, 100);
}

// The player can press only one thing.
Script NewPlayer::firstFight() {
    step(5);
    const Ref<WorldEntity> thing = world_.zone()->getEntityByName(place().thing);
    if (!thing) co_return;  // the zone has no such thing
    const auto light = make<Rustling>(thing);
    world_.zone()->additionalRenderItems.push_back(light);
    Arrow::addArrow(Arrow::RIGHT, {.offset = {-155, 150}});  // where the thing is in the maps
    co_await said("harvest");
    // The light must last until the fight has begun, as the player may take any time to press the
    // thing.
    co_await until([this] { return fights_.underWay(); });
    light->end();
    // Unseen during the fight. Where the player stood, an apple tree would hide them afterwards.
    world_.avatar->put(middle(place().player));
    world_.avatar->face(Direction::West);
    co_await until([this] { return !fights_.underWay(); });  // won or lost
}

void NewPlayer::offerFightAgain() {
    // The thing is looked up when the button is pressed, so no reference to it is kept while the
    // notice is open.
    const auto again = [this] {
        harvest_.search("/tutorial/fight", world_.zone()->getEntityByName(place().thing));
    };
    noticeThen(this, "An error occurred when attempting to start the tutorial fight.", "Error", "Try Again",
               again);
}

// Explains the numbers at the top of the screen.
Script NewPlayer::lesson() {
    const auto still = world_.hold(World::Input);
    // There is a first Tamling by now, since play() lets a player without one meet theirs before
    // this step.
    const Tamling& first = *G::player->tamlingsNew.first();
    // At level 1 the numbers and the training are explained. At level 3 only enchanting is left,
    // and with one ability enchanted the lesson ends at once.
    if (first.level > 1) {
        // The player had trained before they quit, and may have enchanted an ability, too.
        const auto& abilities = first.abilitiesCollection.sorted();
        const bool enchanted = std::ranges::any_of(abilities, [](const auto& a) { return a->enchanted; });
        if (!enchanted) co_await sendToTrain("enchanting");
        co_return;
    }
    step(6);
    Arrow::addArrow(Arrow::UP, {{0.5f, 0}, {-345, 70}});
    // The arrow goes with the player's first choice, while the guard may still be talking.
    ConversationManager::signalChoiceSelected.once(this, [] { Arrow::removeArrow(); });
    co_await said("rank", {{0.5f, 0}, {-360, 170}});
    ConversationManager::signalChoiceSelected.remove(this);  // nothing was said, or the next arrow would go
    Arrow::removeArrow();
    step(7);
    co_await sendToTrain("training");
}

Script NewPlayer::farewell() {
    const auto still = world_.hold(World::Input);
    step(8);
    co_await said("tutorial_complete");
    step(9);
    if (Services* const services = Services::instance()) services->gameService->coordinateFriendLoading();
    // In Brindle the tutorial's music plays on until play() releases it.
    if (!inBrindle()) music_ = SoundManager::interruptMusic("", 3);
    // The guard's walk is started but not yet awaited, so that the player can turn to look after
    // the guard on the way. The scene still waits for its end below.
    Script going = guardGoes(place().out);
    co_await seconds(1.1);
    world_.avatar->face(Direction::South);
    co_await going;
    step(10);
    // Awaited, so that play() does not count the tutorial as completed before the server has been
    // asked to.
    co_await answered("/tutorial/complete", "An error occurred when trying to finish the tutorial.", true);
}

}  // namespace tamlings
