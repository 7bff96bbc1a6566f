/*
 * Turns popups, conversations and server requests into waits, and builds whole steps of a scene
 * from them. A wait wraps a function that takes an owner and a continuation, so a script reads
 * straight on while the results arrive through callbacks. The guard is shared between the steps:
 * callGuard() makes him, guardComes() puts him into the zone, and guardGoes() takes him out and
 * clears guard_. meetGuard() joins the first two and expects a covered world, which it uncovers
 * once everybody is dressed.
 */
#include "tamlings/world/tutorials/Scene.h"
#include "core/managers/AssetRetriever.h"
#include "core/sound/SoundManager.h"
#include "core/ui/popups/PopupWindowManager.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/events/AppEvents.h"
#include "tamlings/remote/paths.h"
#include "tamlings/ui/UITutorialArrowManager.h"
#include "tamlings/ui/ask.h"
#include "tamlings/ui/player/UIPlayer.h"
#include "tamlings/ui/popups/RPGAlert.h"
#include "tamlings/ui/screens/Rays.h"
#include "tamlings/ui/screens/busy.h"
#include "tamlings/ui/tutorial/UITutorialFirstTamling.h"
#include "tamlings/ui/world/UIWorldTamlingsBar.h"
#include "tamlings/world/zones.h"

namespace tamlings {
using namespace core::engine;
using core::PopupWindowManager;
using G = TamlingsGlobals;

namespace {
// A background while there is no world yet. Popups darken it.
class Sky : public Container {
public:
    // The box has no size until layOut() gives it the stage's, so that runs once here and again
    // after each resize. The ground is added before the rays, which therefore lie in front of it.
    Sky() : ground_(add(make<Box>(0.f, 0.f, Color(0xff58c8f0)))), rays_(add(make<Rays>(900.f, 0.4f, white))) {
        core::StageProxy::resized.add(this, [this] { layOut(); });
        layOut();
    }

private:
    static constexpr ColorTransform white{};
    void layOut() {
        ground_->w = core::StageProxy::width();
        ground_->h = core::StageProxy::height();
        rays_->x = ground_->w / 2;
        rays_->y = ground_->h / 2;
    }
    const Ref<Box> ground_;
    const Ref<Rays> rays_;
};

// Lies above the real one while the panels take no clicks, and is seen only under the pointer.
class TrainInLesson : public TrainButton {
    void look(State state) override {
        TrainButton::look(state);
        body->alpha = state == State::Up ? 0 : 1;
    }
};
}  // namespace

bool Scene::inBrindle() const { return TamlingsZones::isBrindle(world_.zone()->mapId); }
bool Scene::inVillage() const {
    const int here = world_.zone()->mapId;
    return here == TamlingsZones::MAP_ID_BRINDLE_VILLAGE || here == TamlingsZones::MAP_ID_ROOKMERE_VILLAGE;
}

Wait<> Scene::shown(const Ref<core::PopupWindow>& popup) {
    // The lambda keeps its own reference to the popup, because it may run after shown() has
    // returned.
    return {[popup](Object* owner, Fn<void()> go) { PopupWindowManager::addPopups({popup}, owner, go); }};
}

Wait<> Scene::said(const std::string& topic, const StagePlace& place) {
    return said(*G::tutorialGuardNPC, topic, place);
}
Wait<> Scene::said(const TamlingsNPC& who, const std::string& topic, const StagePlace& place) {
    // The conversation starts with the call itself. What is awaited is just its end.
    ConversationManager::startConversation(who, topic, place);
    return ConversationManager::ended();
}

namespace {
// A failure shows the reason, and the notice's button calls insist() again with the same
// arguments. Since go is handed on as the success callback alone, the waiting script stays
// suspended through any number of failures. The lambdas copy the strings, as the references would
// be gone when the reply comes.
void insist(Object* owner, const std::string& command, const std::string& failText, bool old,
            const Fn<void(Value)>& go) {
    const auto again = [=](const Value& data) {
        noticeThen(owner, reason(data, failText), "Error", "Try Again",
                   [=] { insist(owner, command, failText, old, go); });
    };
    ask(owner, command, {.failText = "", .ok = go, .failed = again, .old = old});
}
}  // namespace

Wait<Value> Scene::answered(const std::string& command, const std::string& failText, bool old) {
    return {[=](Object* owner, Fn<void(Value)> go) { insist(owner, command, failText, old, go); }};
}

Script Scene::getDressed(std::string_view music) {
    core::SoundManager::addSound(contentPath(music), 0, true);
    RPGAlert::remove();
    // Seen only by those who choose. For the others its fade below is the time in which the music ends.
    const auto sky = make<Sky>();
    if (!G::player->avatarSet) {
        world_.add(sky);
        tweenFrom(sky, 0.3, {.alpha = 0});  // at once it would flash until the popup darkens it
        co_await shown(make<UIPlayer>(UIPlayer::Page::Appearance, true));
    }
    // Kept in a local, so the interruption lasts through the fade and the wait for the clothes,
    // and ends when this script returns.
    const core::Hold silence = core::SoundManager::interruptMusic("", 2);
    co_await tween(sky, 2, {.fade = 0});
    sky->removeFromParent();
    // The sky has just gone, so the cover must hide the world before the wait for the clothes
    // begins.
    world_.coverAtOnce();
    co_await allDressed();
}
Script Scene::allDressed() {
    const core::Hold waiting = busy(&world_);
    core::Patience patience;
    // When the patience is over the scene goes on even with clothes missing, so a picture that
    // does not load cannot hold it up for good. Without a guard, the player's clothes alone count.
    co_await until([this, patience]() mutable {
        return patience.over() || (world_.avatar->dressed() && (!guard_ || guard_->dressed()));
    });
}

// For an answer that arrived but is of no use. insist() repeats only what has failed, so
// awardTamling() needs a notice of its own.
static Wait<> sorry(const std::string& message) {
    return {
        [message](Object* owner, Fn<void()> go) { noticeThen(owner, message, "Error", "Try Again", go); }};
}
Script Scene::awardTamling(int rank, int gold) {
    const std::string failText = "An error occurred when attempting to retrieve your first Tamling.";
    TamlingsPlayer& player = *G::player;
    for (;;) {
        const Value data = co_await answered("/tutorial/award", failText);
        Value tamling = data["tamling"];
        tamling.set("order", 0);
        // Cleared in each round, so that the check below cannot be met by a Tamling from before. A
        // missing record or an ID of zero leads to the notice and a new request.
        player.tamlingsNew.clearAllTamlings();
        player.tamlingsNew.updateFromArray(Value::list({tamling}));
        if (const auto first = player.tamlingsNew.first(); first && first->playerTamlingID) break;
        co_await sorry(failText);  // the server agreed, but sent none
    }
    player.update(Value().set("level", rank));
    // The server does not send this balance. What the player has earned meanwhile must not be lost.
    player.change(Currency::Gold, gold - player.balance(Currency::Gold));
    co_await nameTamling();
}
Script Scene::nameTamling() {
    // While this hold lasts, the time limit in guardComes() keeps moving on, so a long choice of
    // name does not use it up.
    const auto still = world_.hold(World::Picture);
    co_await shown(make<UITutorialFirstTamling>(G::player->tamlingsNew.first()));
}

Script Scene::sendToTrain(std::string topic) {
    using Arrow = UITutorialArrowManager;
    Arrow::addArrow(Arrow::UP, {{0.5f, 0}, {-42, 62}});
    ConversationManager::startConversation(*G::tutorialGuardNPC, topic, {{0.5f, 0}, {-70, 160}});
    const auto train = world_.parent()->add(make<TrainInLesson>());
    train->name = "train";
    // Centres the button by a fixed offset: a stage 1000 wide gives 500 - 67 = 433. The listener
    // belongs to the button itself.
    const auto place = [button = train.get()] {
        button->x = std::round(core::StageProxy::width() / 2) - 67;
        button->y = 16;
    };
    core::StageProxy::resized.add(train.get(), place);
    place();
    co_await event(train, Click);
    train->removeFromParent();
    Arrow::removeArrow();
    // The wait below needs the conversation gone as well as the popups. Left open, it would keep
    // the script here.
    ConversationManager::forceClose();
    world_.stage()->emit(TamlingsUIEvent::LOAD_TRAINING_UI, {});
    co_await until([] { return !PopupWindowManager::isOnScreen() && !ConversationManager::currentNPC(); });
}

// ---- the guard

Script Scene::lookAtPlayer(double seconds, Ease ease) {
    WorldCamera& camera = *world_.viewport->camera;
    // The goal is read once, so steps taken during the glide are not tracked until follow() takes
    // over. Whoever calls this should have let go of the camera with follow(nullptr), or two
    // movements would compete for it.
    const Point there = world_.avatar->place();
    co_await tween(&camera, seconds, {{&camera.x, there.x}, {&camera.y, there.y}}, {.ease = ease});
    camera.follow(world_.avatar.get());
}
Script Scene::meetGuard(Point from, Cell guard, Way way, Direction guardFaces) {
    world_.viewport->camera->follow(nullptr);
    world_.viewport->camera->put(from);
    // The guard may have been called earlier to give his pictures more time. The way is a
    // parameter by value because it is read only after the wait for the clothes.
    if (!guard_) callGuard();
    co_await allDressed();
    Script coming = guardComes(guard, way, guardFaces);
    // Not awaited: the 4 seconds of uncovering run within the 9 of the glide. After that the
    // script still waits for the guard, should his walk take longer.
    world_.uncover(4);
    co_await lookAtPlayer(9, Ease::SineOut);
    co_await coming;
    co_await until([] { return !PopupWindowManager::isOnScreen(); });  // his words would cover a message
}
void Scene::callGuard() {
    const bool brindle = inBrindle();
    // The same test picks the guard who talks and the figure that walks, so that the two match.
    G::chooseTutorialGuard(brindle);
    const std::string sheets = "/game/assets/avatars/sprites/male/";
    guard_ = make<AvatarEntity>();
    guard_->init({.gender = "male",
                  .skinColor = brindle ? 0xfff0ceaf : 0xffc67b47,
                  .outfitPath = sheets + (brindle ? "body/forest_gaurd.png" : "body/rainforest_gaurd.png"),
                  .headPath = sheets + (brindle ? "hair/forest_gaurd.png" : "hair/rain_forest_gaurd.png")});
}
Script Scene::guardComes(Cell from, const Way& way, Direction faces) {
    guard_->curTravelSpeed = AvatarEntity::BASE_TRAVEL_SPEED * 0.95f;
    guard_->pace = 1 / 1.05f;
    // He is placed before he joins the zone's items, so he is not drawn anywhere else first.
    // guard_ must have been made by callGuard().
    guard_->put(middle(from));
    world_.zone()->additionalRenderItems.push_back(guard_);
    guard_->travelPath(way);
    // The limit is 15 seconds of unfrozen picture. If he sets out at 100 and the picture is held
    // from 105 to 125, the limit moves from 115 to 140.
    co_await until([this, latest = gameTime() + 15]() mutable {
        if (world_.held(World::Picture)) latest = gameTime() + 15;  // he stands still, too
        return !guard_->walking() || gameTime() > latest;
    });
    guard_->face(faces);
}
Script Scene::guardGoes(const Way& way) {
    guard_->curTravelSpeed = AvatarEntity::BASE_TRAVEL_SPEED * 1.25f;
    guard_->pace = 1 / 0.75f;
    guard_->travelPath(way);
    // He does not walk while the world is frozen or has changed: wait ten seconds at most.
    const double latest = gameTime() + 10;
    co_await until([this, latest] { return !guard_->walking() || gameTime() > latest; });
    // If the zone has changed, he is not in its list and nothing is erased. Clearing guard_ lets
    // meetGuard() call a new one and keeps allDressed() from waiting for him.
    std::erase(world_.zone()->additionalRenderItems, guard_);
    guard_ = nullptr;
}

}  // namespace tamlings
