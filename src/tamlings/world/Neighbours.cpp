/*
 * Connects the player with friends: it opens visits, asks the server now and then who is online,
 * and sends the help given in a friend's house. wait() gathers the time and calls checkDuel(),
 * which keeps quiet while the player is busy or away. The actions of the map lead to help(); its
 * answer goes to helped(), which removes the offers of help from the zone, and after healing also
 * to thank(), which drops virtue as loot. The answers can come after the player has left, so the
 * zone is remembered from the time of the request.
 */
#include "tamlings/world/Neighbours.h"
#include "core/console/Console.h"
#include "core/remote/WebCommandManager.h"
#include "core/ui/popups/PopupWindowManager.h"
#include "platform/data/json.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/events/AppEvents.h"
#include "tamlings/ui/Purchaser.h"
#include "tamlings/ui/ask.h"
#include "tamlings/world/Harvest.h"
#include "tamlings/world/Healing.h"
#include "tamlings/world/LootDropEntity.h"
#include "tamlings/world/Zoning.h"
#include "tamlings/world/worldSprites.h"

namespace tamlings {
using namespace core::engine;
using G = TamlingsGlobals;

// sinceCheck_ starts with a full interval, so the first call of wait() checks at once instead of
// one interval later.
Neighbours::Neighbours(World& world, Zoning& zoning, const Harvest& harvest)
    : world_(world), zoning_(zoning), harvest_(harvest), sinceCheck_(G::player->duelCheckInterval) {
    // `command` is kept as a bare pointer in the action, so it must be a string that lives as long
    // as the program, like the literals below.
    const auto helps = [&](const char* action, const char* command) {
        world.actions[action] = [this, command](const Ref<WorldEntity>& somebody,
                                                const EntityTrigger& trigger) {
            help(command, somebody, trigger.actionData);
        };
    };
    helps("healNeighborTamling", "/player_flash/heal_neighbor_tamling");
    helps("giveNeighborVirtue", "/player_flash/give_neighbor_virtue");
    // The world has no stage to listen to until it has been added to one.
    world.on(AddedToStage, this, [this] {
        using E = TamlingsWorldEvent;
        Stage& stage = *world_.stage();
        stage.on(E::VISIT_NEIGHBOR, this, [this](E& e) { visit(e.pid); });
        stage.on(E::LEAVE_NEIGHBOR, this, [this] { zoning_.go({}); });
        stage.on(E::SEND_NEIGHBOR_REQUEST, this, [] { Purchaser::callJavascript("InviteFriends"); });
        for (const auto* input : {&Press, &Move}) stage.on(*input, this, [this] { lastInput_ = wallTime(); });
        stage.on(KeyDown, this, [this] { lastInput_ = wallTime(); });
    });
    // Asked and answered on the web page around the game.
    Purchaser::addCallback("neighborAdded", this,
                           [](const Value& pid) { G::friends->callFriendInfo({pid.at(0).toInt()}); });
    Purchaser::addCallback("neighborRemoved", this, [](const Value& pid) {
        G::friends->updateFromObject(Value().set("pid", pid.at(0)).set("neighbor", false));
    });
}

// Does nothing if the player is already at this friend's house. Somebody unknown is visited with a
// pid and no other data.
void Neighbours::visit(int pid) {
    if (world_.host && world_.host->pid == pid) return;
    Ref<TamlingsFriend> host = G::friends->friendByPID(pid);
    if (!host) host = make<TamlingsFriend>(Value().set("pid", pid));  // not in the list of friends
    zoning_.go({.host = host});
}

// ---- who is online

void Neighbours::wait(int64_t milliseconds) {
    sinceCheck_ += milliseconds;
    if (sinceCheck_ < G::player->duelCheckInterval) return;
    // Starts from zero instead of keeping the rest, so a long pause leads to one check and not to
    // several in a row.
    sinceCheck_ = 0;
    checkDuel();
}
void Neighbours::checkDuel() {
    // The search for a fight is a popup, too.
    const bool scene = world_.held(World::Notices) && !zoning_.underWay();
    // A skipped check is not made up for: wait() has already reset its time, so the next try comes
    // an interval later. sinceRandom_ stays as it is, which keeps the turn of the random search.
    const bool busy =
        world_.held(World::View) || scene || core::PopupWindowManager::isOnScreen() || harvest_.underWay();
    // No press, movement or key for a whole interval counts as being away.
    const bool away = wallTime() - lastInput_ >= G::player->duelCheckInterval;
    if (busy || away || !G::completedTutorial) return;
    // One check in three is random. sinceRandom_ begins at 2, so the first one is; then it goes 0,
    // 1, 2 over two plain checks before the next.
    const bool random = sinceRandom_ >= 2;
    sinceRandom_ = random ? 0 : sinceRandom_ + 1;
    // Neither fills the log nor matters if it fails: the next one comes soon.
    core::WebCommandManager::sendCommand(this, random ? "/duel/check_duel/1" : "/duel/check_duel/",
                                         {.onResult =
                                              [](const core::WebCommandEvent& answer) {
                                                  if (answer.success)
                                                      G::friends->updateOnlineStatus(answer.data["online"]);
                                              },
                                          .logURL = false});
}

// ---- help, once in every house

void Neighbours::help(const char* command, const Ref<WorldEntity>& somebody, const Value& who) {
    HttpForm form;
    // Sends just those of the three that the map has given.
    for (const char* name : {"pid", "fbid", "player_tamling_id"})
        if (const Value v = who.at(name); !v.isNull()) form.push_back({name, v.toText()});
    // The id of a Tamling tells healing from giving virtue, here and in the callbacks below.
    const bool heals = who.has("player_tamling_id");
    // Taken before the request, while the tooltip still has the words that helped() cuts out.
    if (heals) form.push_back({"tooltip", somebody->tooltip});
    const auto log = [heals](const Value& data) {
        core::Console::log((heals ? "HEAL NEIGHBOR TAMLING RESULT " : "GIVE NEIGHBOR VIRTUE RESULT ") +
                           escapeHtml(toJson(data)));
    };
    // The callbacks outlive this call, so they copy `who` and `somebody`. The zone is taken now,
    // because world_.zone() may be another one when the answer comes.
    ask(this, command,
        {.ok =
             [=, this, zone = world_.zone()](const Value& data) {
                 log(data);
                 core::Console::log(std::string(heals ? "heal" : "virtue") +
                                    "Sent was just called with a value of true");
                 helped(*zone, who);
                 if (heals) thank(somebody, zone);
             },
         .failed = log,
         .form = form});
}

// Removes the first match and leaves a text without one alone.
static void cut(std::string& text, std::string_view part) {
    if (const size_t at = text.find(part); at != text.npos) text.erase(at, part.size());
}
// Works on the whole zone and not just on the one who was helped, since one good deed uses up the
// help for this house.
void Neighbours::helped(const WorldZone& zone, const Value& who) {
    Value host;
    for (const char* name : {"pid", "fbid"})
        if (const Value v = who.at(name); !v.isNull()) host.set(name, v);
    G::friends->updateFromObject(host.set("can_visit", false));
    // The icons are shared sprites, so comparing the pointers is enough to find the entities that
    // show them.
    const auto healIcon = SpriteManager::getSpecial("healIcon"),
               virtueIcon = SpriteManager::getSpecial("virtueIcon");
    for (const auto& thing : zone.addedEntities) {
        const bool icon = thing->sprite == healIcon || thing->sprite == virtueIcon;
        if (icon) thing->renderable = false;
        const bool tamling = dynamic_cast<world::TamlingSprite*>(thing->sprite.get());
        const bool person = dynamic_cast<AvatarEntity*>(thing.get());
        if (!icon && !tamling && !person) continue;
        // Without its trigger the entity no longer offers help, so a second click cannot send the
        // request again.
        thing->trigger = nullptr;
        cut(thing->tooltip, "Heal ");
        if (person) {  // "Give Anna Virtue" becomes "Anna" again
            cut(thing->tooltip, "Give ");
            cut(thing->tooltip, " Virtue");
        }
    }
    core::WebCommandManager::sendCommand("/achievements/run/BasicStat");
}
// Takes its arguments by value, because the script goes on after the caller has returned and
// references could be gone by then.
Script Neighbours::thank(Ref<WorldEntity> somebody, Ref<WorldZone> zone) {
    std::vector<Ref<Object>> thanks;
    for (int i = 0; i < world_.virtueForHeal; ++i) {
        // Adds the i points of the earlier rounds to the balance. If it reads 98 with a limit of
        // 100, the third point finds 98 + 2 and is not credited. Its loot drops all the same, with
        // nothing behind it.
        const bool enough = G::player->balance(Currency::Virtue) + i >= G::player->virtueLimit;
        // Credited before the sparkle, so the player has the virtue even if they leave while it
        // runs.
        thanks.push_back(enough ? nullptr : G::player->change(Currency::Virtue, 1));
    }
    co_await sparkle(world_, somebody, 2, false);  // not stopped by a message about the good deed
    // In another zone there is no place for the loot. The script ends, and `thanks` lets go of
    // what it held.
    if (zone != world_.zone()) co_return;
    for (const Ref<Object>& virtue : thanks)
        LootDropEntity::drop(world_, somebody->anchor(),
                             make<LootDropEntity>(LootDropEntity::Virtue, 1, virtue));
}

}  // namespace tamlings
