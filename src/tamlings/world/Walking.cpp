/*
 * Turns presses and clicks into walks of the player, and runs the action of a clicked thing once
 * the player is near enough. While the pointer is held on the ground, step() steers anew in every
 * frame that allows input; a click on the ground finds a whole path instead. A click on a thing
 * stores it in waiting_, walks there, and arrived() takes it out again when the path is complete.
 * A new click on the ground or a change of zone clears waiting_, which cancels the action.
 */
#include "tamlings/world/Walking.h"
#include "core/console/Console.h"
#include "tamlings/ui/ConversationManager.h"
#include "tamlings/ui/popups/RPGAlert.h"

namespace tamlings {
using namespace core::engine;

Walking::Walking(World& world) : world_(world) {
    Viewport& view = *world.viewport;
    view.tilePressed.add(this, [this] {
        if (isLed()) return;
        straight_ = false;
        ConversationManager::forceClose();
    });
    // The release of a held pointer also counts as a click. If the last step already led straight
    // to the pointer, no new path is needed.
    view.tileClicked.add(this, [this](Cell cell) {
        waiting_ = {};
        if (!straight_ && !isLed()) walkTo(cell);
    });
    view.objectClicked.add(this, [this](const Ref<WorldEntity>& thing) {
        // A click on another thing ends the conversation. A click on the same one changes nothing
        // while somebody is talking, and otherwise uses it again.
        if (thing != world_.viewport->lastInteractedWith)
            ConversationManager::forceClose();
        else if (ConversationManager::currentNPC())
            return;  // goes on talking
        interact(thing);
    });
    world.avatar->signalPathComplete.add(this, [this] { arrived(); });
    // A thing of the old zone must not be used by a walk that ends in the new one.
    world.signalLeaving.add(this, [this] { waiting_ = {}; });
    world.signalEntered.add(this, [this] { waiting_ = {}; });
    world.placeActions["moveRelative"] = [this](const std::string&, const Value& data) {
        const double factor = data["speedMultiplier"].toDouble(1);
        forcedWalk(readCell(data), world_.avatar->baseTravelSpeed * float(factor));
    };
}

// In the first lesson the player can only press one thing, and clicks on the ground do nothing.
bool Walking::isLed() const { return !world_.viewport->tutorialEntityName.empty(); }

// ---- on the ground

void Walking::step() {
    const Viewport& view = *world_.viewport;
    if (!view.mouseDown || view.mouseDownOnObject || isLed()) return;
    AvatarEntity& player = *world_.avatar;
    Pathfinder& paths = world_.zone()->pathfinder;
    const Point goal = view.stageToWorldCoords(view.mouse());
    const Cell here = player.cell(), there = cellAt(goal);
    const PathfinderData way = paths.findPath(here, there, Pathfinder::LineDraw);
    // Remembered for the click that follows the release: after a miss or a collision, tileClicked
    // looks for a way around.
    straight_ = way.result == PathfinderData::Found || way.result == PathfinderData::AlreadyThere;
    if (way.result == PathfinderData::Miss) {
        if (const auto beside = paths.checkImmediateNeighbors(here, there)) player.travelTo(middle(*beside));
    } else if (way.result == PathfinderData::Collision) {
        // On a collision the player goes to the first cell of the path but looks towards the
        // pointer, so facePoint has to follow travelTo.
        player.travelTo(middle(way.path[0]), true);
        player.facePoint(goal);
    } else if (way.result == PathfinderData::Found)
        player.travelTo(goal, true);
}
void Walking::walkTo(Cell cell) {
    const auto way = world_.zone()->pathfinder.findPath(world_.avatar->cell(), middle(cell), 0);
    // Without a path the current walk is left as it is.
    if (!way.path.empty()) world_.avatar->travelPath(way.path);
}

// ---- to a thing

void Walking::interact(const Ref<WorldEntity>& thing) {
    if (!thing || !thing->trigger) return;
    straight_ = false;
    waiting_ = thing;
    // Instant things need no walk, and arrived() skips the distance check for them.
    if (thing->trigger->conditionType == "instant") return arrived();
    goNear(*thing);
}

// Where to go, and how close: a cell that the map names, or near the thing itself.
static std::pair<Point, float> reach(const WorldEntity& thing) {
    const EntityTrigger& trigger = *thing.trigger;
    // A named cell has to be reached exactly, hence radius 0. Otherwise the radius is given in
    // cells and is 1 if the map names none: 2 becomes 2 * cellSize.
    if (trigger.conditionType == "location") return {middle(readCell(trigger.conditionData)), 0};
    return {thing.anchor(), float(trigger.conditionData["radius"].toDouble(1)) * cellSize};
}
void Walking::goNear(const WorldEntity& thing) {
    const auto [place, radius] = reach(thing);
    const Cell here = world_.avatar->cell();
    Pathfinder& paths = world_.zone()->pathfinder;
    // Prefers a place where the player can be seen, not one behind a house.
    PathfinderData way =
        paths.findPath(here, place, radius, [this](Cell c) { return !world_.viewport->hides(c); });
    if (way.result != PathfinderData::Found && way.result != PathfinderData::AlreadyThere)
        way = paths.findPath(here, place, radius);
    // An empty path means that the player is there already or that no way exists. arrived() tells
    // the two apart by the distance.
    if (way.path.empty()) return arrived();
    world_.avatar->travelPath(way.path);
}

// Whether the player turns to a thing while using it. Screens open at once, and loot comes by itself.
static bool looksAt(std::string_view action) {
    return action != "loadUI" && action != "callJavascript" && action != "tutorialFight" &&
           action != "collectLoot";
}
void Walking::arrived() {
    // Emptied before the action runs, so the end of a later walk cannot start the same action
    // again. lock() gives null if the thing has gone meanwhile.
    const Ref<WorldEntity> thing = std::exchange(waiting_, {}).lock();
    if (!thing || !thing->trigger) return;
    const EntityTrigger trigger = *thing->trigger;  // a copy, because the action may change it
    if (trigger.conditionType != "instant") {
        const auto [place, radius] = reach(*thing);
        // A completed path does not prove nearness, since the walk may have led elsewhere or not
        // have begun.
        if (!Pathfinder::inReach(world_.avatar->cell(), place, radius))
            return RPGAlert::alert("Too far away");
    }
    world_.avatar->killWalking();
    const auto action = world_.actions.find(trigger.actionType);
    if (action == world_.actions.end())
        return core::Console::log("A thing asks for something unknown: " + escapeHtml(trigger.actionType));
    // A direction named by the map goes before turning to the thing, and it applies even to
    // actions for which the player would not turn.
    if (trigger.actionData["faceDir"].isText())
        world_.avatar->face(readDirection(trigger.actionData["faceDir"]));
    else if (looksAt(trigger.actionType))
        world_.avatar->facePoint(thing->anchor());
    action->second(thing, trigger);
}

// ---- forced walks

Script Walking::forcedWalk(Cell by, float speed) {
    // Lives in the coroutine until the walk is over, so the player cannot steer against it.
    const auto still = world_.hold(World::Input);
    AvatarEntity& player = *world_.avatar;
    const Cell from = player.cell();
    player.killWalking();
    player.curTravelSpeed = speed;
    // The offset counts from the present cell, without the pathfinder: from (5, 7), an offset of
    // (0, -2) leads to (5, 5).
    player.travelPath({{from.x + by.x, from.y + by.y}});
    co_await until([this] { return !world_.avatar->walking(); });  // has arrived, or was stopped
    // Back to the base speed, also when the walk was stopped early.
    world_.avatar->curTravelSpeed = world_.avatar->baseTravelSpeed;
}

}  // namespace tamlings
