/*
 * Moves the player between zones, as one script that runs from the cover falling to the new zone
 * being shown. go() notes the target and starts travel(), which has request() ask the server. The
 * answer passes through onMapInfo() and a download to onMap(), and the outcome lands in map_, the
 * state that travel() waits on. It then calls enter() for a new zone or stay() after a failure. A
 * map that the server sends unasked takes the same path, and follow() starts the journey for it.
 * Reloading decorations and changing the edition by boat are handled here too.
 */
#include "tamlings/world/Zoning.h"
#include "core/console/Console.h"
#include "core/data/GameGlobals.h"
#include "core/managers/AssetRetriever.h"
#include "core/managers/GoogleAnalyticsManager.h"
#include "core/remote/WebCommandManager.h"
#include "core/sound/SoundManager.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/events/AppEvents.h"
#include "tamlings/remote/TamlingsWebResponseType.h"
#include "tamlings/remote/send.h"
#include "tamlings/remote/paths.h"
#include "tamlings/ui/ConversationManager.h"
#include "tamlings/ui/ask.h"
#include "tamlings/ui/popups/RPGAlert.h"
#include "tamlings/ui/screens/busy.h"
#include "tamlings/world/zones.h"

namespace tamlings {
using namespace core::engine;
using core::Console;
using core::SoundManager;
using core::WebCommandManager;
using G = TamlingsGlobals;

// Music fades unless the map's data says otherwise.
static bool fadesMusic(const Value& data) { return !data.has("fadeMusic") || data["fadeMusic"].toBool(); }

Zoning::Zoning(World& world) : world_(world) {
    WebCommandManager::listen(TamlingsWebResponseType::MAP, this, [this](const core::WebCommandEvent& event) {
        if (event.success) onMapInfo(event.data);
    });
    world.actions["zone"] = [this](const auto&, const EntityTrigger& trigger) {
        go({.id = trigger.actionData["id"].toInt(),
            .trigger = trigger.name,
            .fadeMusic = fadesMusic(trigger.actionData)});
    };
    world.placeActions["zone"] = [this](const std::string& place, const Value& data) {
        go({.id = data["id"].toInt(), .trigger = place, .fadeMusic = fadesMusic(data)});
    };
    world.actions["callJavascript"] = [this](const auto&, const EntityTrigger& trigger) {
        const std::string function = trigger.actionData["functionName"].toText();
        Console::log("Intercepting JS function for mobile '" + escapeHtml(function) + "'");
        if (function == "SwitchApp") switchEdition();
    };
    world.on(AddedToStage, this, [this] {
        using E = TamlingsWorldEvent;
        world_.stage()->on(E::ZONE_OUT_TO, this, [this](E& e) { go({.id = e.id, .warp = e.warp}); });
        world_.stage()->on(E::SWITCH_APP, this, [this] { switchEdition(); });
        // If the login did not bring the first map, ask for it.
        afterFrames(this, 2, [this] {
            // With a download under way the map is already coming, and a second request would only
            // replace it.
            if (map_ == Coming && !download_ && !world_.zone()) request();
        });
    });
    // A retry that is already timed will fetch the decorations anyway, so a doubt adds no second
    // one.
    signalDoubted.add(this, [this] {
        if (!again_) redecorate(true);
    });
    // A map that arrived while panels or extras were held is still waiting in map_. Each change of
    // the holds gives it another chance to start its journey.
    world.signalHolds().add(this, [this] { after(this, 0, [this] { follow(); }); });
    map_ = Coming;  // comes with the login
    // The first journey asks for nothing: it waits under the cover for the map that map_
    // announces.
    way_ = travel(false);
}

Zoning::~Zoning() { SoundManager::stopMusic(); }

// ---- the journey

void Zoning::go(const To& to) {
    const Ref<WorldZone> here = world_.zone();
    // A warp to the present zone is dropped, but a gate may lead back into the same zone.
    if (underWay() || (to.warp && here && here->mapId == to.id)) return;
    to_ = to;
    // The stairs in a friend's house name only a floor. Without the host the player would end up
    // in their own house.
    if (TamlingsZones::isHouseFloor(to.id) && !to.host && world_.host) {  // up or down at a friend's
        to_.host = world_.host;
        to_.fadeMusic = false;
    }
    way_ = travel(true);
}

Script Zoning::travel(bool requested) {
    {
        // This hold ends with the block, before signalShown is emitted, so whoever hears that
        // signal is no longer stopped by it.
        const auto still = world_.hold(World::Input | World::Notices);
        ConversationManager::forceClose();  // or it would go on in the new zone
        if (requested) {
            world_.signalLeaving.emit(bool(to_.host));
            // Asked before the cover falls, so that loading uses this time. It also sets map_ to
            // Coming, without which the wait below could take an old result for the new one.
            request();
            if (to_.fadeMusic) SoundManager::fadeOutMusic(0.7f);
            co_await world_.cover(0.8);
        }
        do {  // again if the server has sent another map meanwhile
            world_.coverAtOnce();
            core::Hold waiting = busy(&world_);
            RPGAlert::remove();
            co_await until([this] { return map_ != Coming; });
            // A failed map leaves this loop if there is a zone to stay in. An empty one does not:
            // the player is sent to the village even if they came from a working zone.
            while (map_ == Empty || (map_ == Failed && !world_.zone())) {
                if (map_ == Empty) {
                    co_await emptyMapTold();
                    to_ = {.id = TamlingsZones::MAP_ID_ROOKMERE_VILLAGE};
                } else {  // nowhere to go back to: ask the server
                    const auto message = notice(why_, "Map Load Error");
                    co_await message->signalClosed;
                    // The default target has the ID -1, which lets the server choose.
                    to_ = {};
                }
                request();
                co_await until([this] { return map_ != Coming; });
            }
            // Read now, because enter() and stay() both set map_ back to None.
            const bool arrives = map_ == Here;
            // A land is heard when it is seen. Its sounds are larger than its pictures, which would wait for them.
            core::Hold silence = arrives ? world_.hold(World::Sound) : nullptr;
            arrives ? enter() : stay();
            // The boat may not have sailed, or the server may have called the player elsewhere: the edition
            // is that of the zone where they are now.
            if (G::onaboat)
                G::setGame(TamlingsZones::isBrindle(world_.zone()->mapId) ? G::GAME_BRINDLE
                                                                          : G::GAME_ROOKMERE);
            co_await allSeen();
            waiting = silence = nullptr;
            if (arrives) playMusic();
            returnMemory();  // of the last zone's pictures and of the new one's files
            // A scene that has begun meanwhile hides the world, and the name would stand on the black screen.
            if (arrives && world_.zone()->showName && !world_.held(World::View))
                RPGAlert::alert(world_.zone()->mapName, 3, {.delay = 0.5f});
            // Another map may come while the pictures load or while the world is being uncovered,
            // so called() is asked before and after. In the second case the next round covers the
            // world again at once.
            if (!called()) co_await world_.uncover(0.8);
        } while (called());
        // entry() and the choice of edition read this in every round, so it is cleared only after
        // the last.
        G::onaboat = false;
    }
    world_.signalShown.emit();
}

static constexpr const char* problem = "There is a problem with the map you are attempting to load.";
Wait<> Zoning::emptyMapTold() {
    return {[](Object* owner, Fn<void()> go) { noticeThen(owner, problem, "Error", "Continue", go); }};
}

// Until the pictures of all that is in view have come. What hangs is not waited for.
Wait<> Zoning::allSeen() {
    return until([this, patience = core::Patience()]() mutable {
        return patience.over() || world_.viewport->complete();
    });
}

// The old zone was never taken down, so staying means clearing the journey's state and starting
// the music again. The target is emptied because a map sent by the server later would otherwise
// inherit this journey's host and entrance.
void Zoning::stay() {
    map_ = None;
    const bool visit = bool(to_.host);
    to_ = {};
    const std::string title = visit ? "" : "Map Load Error";
    if (!visit) comeBack();
    playMusic();
    notice(why_, title);
}
// The server may think that the player has left. Then it would refuse everything that they do here.
void Zoning::comeBack() {
    if (world_.host) return;
    // The answer is a MAP message and would load the present zone anew. The mark makes onMapInfo()
    // pass over it, once.
    const auto hear = [this](const core::WebCommandEvent& event) {
        isBack_ = isBack_ || (event.success && event.type == TamlingsWebResponseType::MAP);
    };
    const int here = world_.zone()->mapId;
    const auto later = [this, here] {
        // Tried again every 10 seconds while it fails, until the player travels or is in another
        // zone.
        after(this, 10, [this, here] {
            if (!underWay() && world_.zone()->mapId == here) comeBack();
        });
    };
    WebCommandManager::sendCommand(this, commandPath("/map/loadmap", {here}),
                                   {.onMessage = hear, .onFail = later});
}

// ---- the map

void Zoning::request() {
    map_ = Coming;
    if (!to_.host) {
        core::GoogleAnalyticsManager::trackEvent("Map", "Load " + std::to_string(to_.id));
        return send(this, {.path = commandPath("/map/loadmap", {to_.id}),
                           .failed = [this](const Value& data) { fail(data["msg"].toText()); },
                           .answer = TamlingsWebResponseType::MAP});
    }
    std::string path = commandPath("/neighbors/visit", {to_.host->pid});
    // A floor is added only from 0 up. With -1 the path ends at the owner, which means the ground
    // floor.
    if (to_.id >= 0) path = commandPath(path, {to_.id});
    send(this, {.path = path,
                .ok =
                    [this](const Value& data) {
                        data.read("virtue_for_heal", world_.virtueForHeal);
                        onMapInfo(data);
                    },
                .failed = [this](const Value& data) { fail(data["msg"].toText("Error visiting neighbor")); },
                .old = true});
}
void Zoning::onMapInfo(const Value& data) {
    // Confirmed before the check of isBack_, so an answer that is not loaded is confirmed too.
    if (data.has("requested_id"))
        WebCommandManager::sendCommand(commandPath("/map/afterload", {data["requested_id"]}));
    if (std::exchange(isBack_, false)) return;
    mapInfo_ = data;
    // The newest map wins. onMap() joins mapInfo_ to the file it gets, so an older download must
    // not finish after mapInfo_ has changed.
    cancelHttp(download_);
    download_ = httpGet(this, core::GameGlobals::cdnURL + contentPath(data["url"].text()),
                        [this](HttpReply& reply) { onMap(reply); });
}
void Zoning::onMap(const HttpReply& reply) {
    download_ = 0;
    if (!reply.ok()) {
        Console::logError("Failed to load the map: " + escapeHtml(reply.error));
        return fail({});
    }
    Parsed map = readMap(reply.body);
    if (!map) {
        Console::logError("The map is broken: " + escapeHtml(map.error));
        // Only a map that could be read as an object but has no items object counts as empty. Any
        // other damage is an ordinary failure, after which the player can stay where they are.
        if (!map.value.isObject() || map.value["items_object"].isObject()) return fail(problem);
        map_ = Empty;
        return follow();
    }
    // These three come with the server's answer and not with the file, and must be in the map
    // before enter() builds the zone from it.
    map.value.set("decorations", mapInfo_["decorations"]);
    map.value.set("regions", mapInfo_["regions"]);
    map.value.set("footsteps", mapInfo_["footsteps"]);
    mapObject_ = map.value;
    map_ = Here;
    follow();
}
// Whether the first map has come, or the server has sent the player to another zone. Scenes play to their end
// first.
bool Zoning::called() const { return map_ != None && !world_.held(World::Panels | World::Extras); }
void Zoning::follow() {
    // A running journey looks at map_ itself, so one is started only when none is under way.
    if (called() && map_ != Coming && !underWay()) way_ = travel(false);
}
void Zoning::fail(const std::string& why) {
    if (underWay() && map_ != Coming) return;  // another map has come already
    const Ref<WorldZone> back = world_.zone();
    why_ = why;
    // A failed download gives no reason. The text then names the present zone, such as (12), or
    // (-1) if there is none.
    if (why_.empty())
        why_ = "Sorry, the map failed to load. You will be sent back to your previous location (" +
               std::to_string(back ? back->mapId : -1) + ")";
    map_ = Failed;
    follow();
}

// ---- the new zone

void Zoning::enter() {
    const Ref<WorldZone> before = world_.zone();
    const auto zone = make<WorldZone>(mapObject_, before.get());
    decorations_ = mapObject_["decorations"];
    mapObject_ = {};
    // Cleared before the zone is shown: whatever map_ holds after this is a further map and makes
    // travel() go round again.
    map_ = None;
    world_.host = to_.host;
    G::player->currentZoneID = zone->mapId;
    zone->worldTriggerManager->entered.add(this, [this](const Ref<WorldTrigger>& place) { onPlace(*place); });
    core::engine::SpriteManager::forgetSheets();
    // entry() still needs the target, so it is emptied only after this.
    world_.show(zone, entry(*zone));
    to_ = {};
}
EntryPoint Zoning::entry(const WorldZone& zone) {
    // Both cells are also the player's places in the landings of MiniTutorial.cpp. Change them
    // together, or the player jumps when that scene starts.
    if (G::onaboat && zone.mapId == TamlingsZones::MAP_ID_BRINDLE_VILLAGE)
        return {{171, 83}, Direction::North};
    if (G::onaboat && zone.mapId == TamlingsZones::MAP_ID_ROOKMERE_VILLAGE)
        return {{135, 152}, Direction::North};
    // From zone 7 through the gate "north", the entrances tried are "from_7.north", "from_7", the
    // caller's own point, "default" and at last an empty entry point. A warp skips the first two.
    const std::string from = "from_" + std::to_string(zone.lastMapId);
    if (!to_.warp)
        for (const std::string& name : {from + "." + to_.trigger, from})
            if (const auto found = zone.zonesIn.find(name); found != zone.zonesIn.end()) return found->second;
    if (to_.otherwise) return *to_.otherwise;
    const auto usual = zone.zonesIn.find("default");
    return usual == zone.zonesIn.end() ? EntryPoint{} : usual->second;
}
void Zoning::onPlace(const WorldTrigger& place) {
    // Copied, so that the loop stays valid even if an action changes or frees the place.
    const std::vector<Value> all = place.actions;
    const std::string name = place.name;
    for (const Value& action : all)
        if (const auto found = world_.placeActions.find(action["type"].text());
            found != world_.placeActions.end())
            found->second(name, action["data"]);
}
void Zoning::playMusic() const { SoundManager::playMusic(contentPath(world_.zone()->defaultMusic)); }

void Zoning::redecorate(bool ifChanged) {
    const Ref<WorldZone> zone = world_.zone();
    if (!zone || world_.host) return;  // the land of friends comes with the visit
    // Counted rather than flagged, since requests can overlap. Each one moves the limit: asked at
    // second 10, the world may stay covered until second 13.
    ++redecorating_;
    coveredUntil_ = gameTime() + 3;
    send(this, {.path = commandPath("/map/decorations", {zone->mapId}),
                .ok =
                    [this, ifChanged](const Value& data) {
                        // Counted down ahead of the early returns, or the cover would wait for an
                        // answer that has already come.
                        --redecorating_;
                        // Fetched again, because the player may have changed zones since the
                        // request. An answer without a map_id reads as -1 and is refused like one
                        // for another zone.
                        const Ref<WorldZone> zone = world_.zone();
                        if (!zone || data["map_id"].toInt(-1) != zone->mapId)
                            return Console::logError(
                                "Decorating either failed, or the current zone changed during redecoration");
                        // It makes new people: the player may be on the way to one of the old ones.
                        if (ifChanged && data["decorations"] == decorations_) return;
                        decorations_ = data["decorations"];
                        zone->decorateMap(decorations_);
                    },
                .failed =
                    [this, ifChanged](const Value& data) {
                        --redecorating_;
                        Console::logError("Failed to redecorate the zone");
                        // An answer with data is the server's refusal and is final. Only a null
                        // one is tried again.
                        if (!data.isNull()) return;
                        cancel(again_);
                        again_ = after(this, 10, [this, ifChanged] {  // the network may work again by then
                            // Zero means that no retry is timed, which signalDoubted relies on.
                            again_ = 0;
                            redecorate(ifChanged);
                        });
                    },
                .old = true});
}

// ---- to the other edition

void Zoning::switchEdition() {
    const int here = world_.zone() ? world_.zone()->mapId : 0;
    const bool leavesBrindle = here == TamlingsZones::MAP_ID_BRINDLE_VILLAGE;
    // A journey under way is refused here as well: go() would ignore the call, but the edition
    // would already have changed.
    if (underWay() || world_.host || (!leavesBrindle && here != TamlingsZones::MAP_ID_ROOKMERE_VILLAGE))
        return Console::logError("TamlingsWorldMain Error: Trying to switch app from unknown zone: " +
                                 std::to_string(here));
    Console::log(leavesBrindle ? "Switching to Rookmere" : "Switching to Brindle Kingdom");
    // Set before go(), as it picks the landing stage in entry() and lets travel() correct the
    // edition if the boat does not arrive.
    G::onaboat = true;
    G::setGame(leavesBrindle ? G::GAME_ROOKMERE : G::GAME_BRINDLE);
    go({.id =
            leavesBrindle ? TamlingsZones::MAP_ID_ROOKMERE_VILLAGE : TamlingsZones::MAP_ID_BRINDLE_VILLAGE});
}

}  // namespace tamlings
