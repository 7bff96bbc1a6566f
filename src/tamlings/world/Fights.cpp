/*
 * Runs a fight from its request to the player's return. A boss is first asked of the server by
 * spawn(), while start() takes fight data that is ready; both lead to the script flow(). It holds
 * input and notices, covers or shatters the world, adds the battle and waits until a stage event
 * has stored the outcome in end_. That outcome then decides what follows: the count, an advert,
 * the arena's lobby, a rematch or the end of the story.
 */
#include "tamlings/world/Fights.h"
#include <algorithm>
#include "core/managers/GoogleAnalyticsManager.h"
#include "core/sound/SoundManager.h"
#include "core/ui/popups/PopupWindowManager.h"
#include "tamlings/battle/BattleMain.h"
#include "tamlings/data/TamlingsAssetPaths.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/remote/paths.h"
#include "tamlings/ui/ConversationManager.h"
#include "tamlings/ui/ask.h"
#include "tamlings/ui/popups/BossDefeated.h"
#include "tamlings/ui/popups/NoticeQueue.h"
#include "tamlings/ui/popups/RPGAlert.h"
#include "tamlings/world/Healing.h"
#include "tamlings/world/Zoning.h"
#include "tamlings/world/adverts.h"
#include "tamlings/world/shatter.h"
#include "tamlings/world/zones.h"

namespace tamlings {
using namespace core::engine;
using core::SoundManager;
using G = TamlingsGlobals;

Fights::Fights(World& world, Zoning& zoning, Healing& healing)
    : world_(world), zoning_(zoning), healing_(healing) {
    world.actions["bossFight"] = [this](const auto&, const EntityTrigger& trigger) {
        spawn("boss", trigger.actionData["element"].toText());
    };
    // The listeners below belong to the stage, which the world can only name once it has been
    // added to it.
    world.on(AddedToStage, this, [this] {
        using E = TamlingsFightEvent;
        Stage& stage = *world_.stage();
        stage.on(E::START_BATTLE_ARENA_FIGHT, this, [this](E& e) { start(e.fightData, Plain); });
        stage.on(E::START_MINIBOSS_FIGHT, this, [this](E& e) { spawn("miniboss", std::to_string(e.id)); });
        stage.on(TamlingsWorldEvent::START_ZIR_BATTLE, this, [this] { spawn("zir"); });
        stage.on(TamlingsUIEvent::REQUEST_AD, this, [this] { advert().start(this, [] {}); });
        const auto end = [this](FightEndEvent& event) {
            // Kept as a copy, because flow() and its helpers read the outcome long after the event
            // has passed.
            end_ = event;
            end_.target = nullptr;  // or it would keep the fight alive
            ended_ = true;
        };
        stage.on(FightEndEvent::FIGHT_COMPLETE, this, end);
        stage.on(FightEndEvent::FIGHT_TUTORIAL_COMPLETE, this, end);
    });
}

// ---- opponents

void Fights::spawn(const std::string& boss, const std::string& which) {
    if (underWay()) return;
    if (G::player->allTamlingsDead()) return RPGAlert::alert("Heal up first!");
    if (boss == "boss") core::GoogleAnalyticsManager::trackEvent("Fight", "Boss", which);
    std::string path = "/map/spawn_" + boss;
    if (!which.empty()) path = commandPath(path, {which});
    // Covers the time between the request and the answer, when flow_ is not running yet. Without
    // it a second trigger could ask for another opponent meanwhile.
    challenged_ = true;
    ask(this, path,
        {.ok =
             [this, boss](const Value& data) {
                 // Must come before spawned(): it ends in start(), which does nothing while
                 // underWay() is true, and underWay() includes this flag.
                 challenged_ = false;
                 spawned(boss, data);
             },
         .failed = [this](const Value&) { challenged_ = false; }});
}
// A miniboss is fought on the background of the region where the player stands, and a boss on what
// the server sent. Only "zir" gets fixed pictures and music, and the Final way.
void Fights::spawned(const std::string& boss, const Value& data) {
    FightData fight(data);
    if (boss == "miniboss") fight.backgroundPath = world_.viewport->currentZoneRegion().backgroundFight;
    if (boss != "zir") return start(fight);
    fight.backgroundPath = "/game/assets/backgrounds/zir_final.jpg";
    fight.musicPath = "/game/assets/music/rk/radivo/radivo.mp3";
    fight.transitionPath = "/game/assets/boss/music/earth_transition.mp3";
    fight.defeatedPath = "/game/assets/music/rk/radivo/radivo_victory.mp3";
    start(fight, Final);
}
void Fights::startWild(FightData fight) {
    const WorldZoneRegion& region = world_.viewport->currentZoneRegion();
    fight.backgroundPath = region.backgroundFight;
    fight.musicPath = region.musicFight;
    start(fight);
}
void Fights::start(const FightData& fight, Way way) {
    if (underWay() || G::developmentPlayer) return;
    // Stored before the script begins, because flow() and its helpers read fight_ instead of
    // taking it as a parameter.
    fight_ = fight;
    flow_ = flow(way);
}

// ---- into a fight and back

Script Fights::flow(Way way) {
    {
        // The outer braces end this hold before the lobby, the finished quests and goOn() have
        // their turn, as those need input and notices to be free again.
        const auto still = world_.hold(World::Input | World::Notices);
        core::Hold panels;
        silence_ = world_.hold(World::Sound);
        co_await until([this] { return !zoning_.underWay(); });  // a friend's duel can begin during a journey
        G::recentFightServer = fight_.host + ":" + std::to_string(fight_.port);
        core::GoogleAnalyticsManager::trackEvent("Fight", "Start");
        RPGAlert::remove();
        ConversationManager::forceClose();  // a conversation would cover the fight
        playMusic(way);
        // Plain gets neither effect. The other two ways get exactly one of them, depending on the
        // simple transition setting.
        const bool shatters = way != Plain && !G::useSimpleFightTransition;
        const bool fades = way != Plain && G::useSimpleFightTransition;
        if (fades) co_await world_.cover(0.6, 0xff000000, Ease::StrongOut);
        // Taken before the holds on the picture and the view begin, because the pieces are made
        // from what the world shows now.
        Ref<Bitmap> before = shatters ? world_.viewport->getCanvas() : nullptr;
        {
            const auto away = world_.hold(World::Picture | World::View);
            const auto later = core::PopupWindowManager::keepAway();
            // Still true from the previous fight. Unless it is reset before the battle is added,
            // the wait below would be over at once.
            ended_ = false;
            if (shatters) {
                const auto pieces = world_.parent()->add(make<Shatter>(before));
                before = nullptr;
                pieces->scaleX = pieces->scaleY = world_.viewport->scaleX;
                co_await seconds(Shatter::length);
                pieces->removeFromParent();
            }
            const auto fight = world_.parent()->add(make<battle::BattleMain>(fight_, fades));
            co_await until([this] { return ended_; });
            music_ = SoundManager::interruptMusic("", 0);
            fight->removeFromParent();
            world_.coverAtOnce();
            // After the last boss the panels come back when the land is seen.
            if (end_.kind == FightEndEvent::Zir) panels = world_.hold(World::Panels);
            if (endsStory()) signalStoryEnds.emit();
        }
        // Has to precede comeBack(), where wantsAdvert() expects fights_ to include this fight.
        count();
        if (!endsStory()) co_await comeBack();
    }
    // Neither comeBack() nor goOn() runs after the story's end, so this script leaves the cover in
    // place for those who listen to signalStoryEnds.
    if (endsStory()) {
        music_ = silence_ = nullptr;
        co_return;
    }
    if (!end_.arena.empty()) backToArena();
    world_.signalShown.emit();  // finished quests are shown above the arena's lobby
    goOn();
}
bool Fights::endsStory() const {
    // A lost fight, or one on another map, takes the usual way back.
    return end_.kind == FightEndEvent::Zir && end_.victory &&
           world_.zone()->mapId == TamlingsZones::MAP_ID_RADIVO_ZIR_CHAMBER;
}
void Fights::playMusic(Way way) {
    namespace Paths = TamlingsAssetPaths;
    SoundManager::addSound(contentPath(fight_.musicPath), 0, true);
    if (way == Final) {
        SoundManager::playSFX("/game/assets/sfx/effects/noxiousfog.mp3", 0, 1, 0.8f);
        music_ = SoundManager::interruptMusic(contentPath(fight_.transitionPath), 1);
        return;
    }
    music_ = SoundManager::interruptMusic(Paths::MUSIC_BATTLE_INTRO, 0);
    // The intro is followed by the fight's own music for Plain, but by the transition piece for
    // Shattered.
    SoundManager::queueUpMusic(contentPath(way == Plain ? fight_.musicPath : fight_.transitionPath));
}

Script Fights::comeBack() {
    const bool boss = end_.kind == FightEndEvent::Boss && end_.victory;
    if (boss) {  // the beaten boss has left the zone
        zoning_.redecorate();
        // The cover stays until the zone has been rebuilt, so the player does not see the boss
        // vanish.
        co_await until([this] { return !zoning_.redecorating(); });
    }
    const bool singsOn = boss && end_.bossID == "wind";  // his music plays until the next fight
    // Chosen while the music and sound holds still last, so that the right piece is in place when
    // they are released.
    SoundManager::playMusic(contentPath(singsOn ? fight_.defeatedPath : world_.zone()->defaultMusic));
    music_ = silence_ = nullptr;
    co_await world_.uncover(0.8);
    healing_.refreshTeam();
    if (wantsAdvert()) co_await advert();
}

void Fights::count() {
    if (!G::completedTutorial) return;  // the tutorial counts its own steps
    static constexpr const char* labels[] = {"Wild", "Boss", "Zir", "Duel"};
    // The kind of the outcome is the index, so the labels must keep the order of those kinds. A
    // fight from an arena is reported as "BA" whatever its kind.
    core::GoogleAnalyticsManager::trackEvent("Fight", "End", end_.arena.empty() ? labels[end_.kind] : "BA");
    fights_ += counts();
}
// An advert follows every few fights, unless the player has ever bought something. The tutorial's, duels, the
// last boss and lost fights against bosses do not count.
bool Fights::counts() const {
    return G::completedTutorial &&
           (end_.kind == FightEndEvent::Other || (end_.kind == FightEndEvent::Boss && end_.victory));
}
bool Fights::wantsAdvert() const {
    constexpr int every = 2, leastRank = 3;
    const bool spared = G::player->purchaseCount > 0 && !G::dev;
    // The first, third and fifth fights that count bring an advert: with fights_ at 3, (3 - 1) % 2
    // is 0. A lost boss fight right after the third leaves fights_ at 3, and only counts() then
    // prevents a second advert.
    return counts() && (fights_ - 1) % every == 0 && !spared && G::player->level >= leastRank;
}

void Fights::backToArena() {
    using UI = TamlingsUIEvent;
    // An arena with any other name leads to the ordinary battle arena lobby.
    const UI::Type* screen = &UI::LOAD_BATTLE_ARENA_UI;
    if (end_.arena == "valor") screen = &UI::LOAD_VALOR_ARENA_UI;
    if (end_.arena == "daily") screen = &UI::LOAD_DAILY_ARENA_UI;
    world_.stage()->emit(*screen, UI());
}

// What follows once the player is back in the world.
void Fights::goOn() {
    if (end_.kind == FightEndEvent::Duel && end_.rematch && end_.opponent) {
        TamlingsDuelEvent again;
        again.opponent = end_.opponent;
        world_.stage()->emit(TamlingsDuelEvent::SEND_REQUEST, again);
    }
    // A victory over a boss that is not in this list brings no notice.
    static constexpr std::string_view bosses[] = {"earth", "nature", "wind", "water", "lightning", "fire"};
    if (end_.kind == FightEndEvent::Boss && end_.victory &&
        std::ranges::find(bosses, end_.bossID) != std::end(bosses))
        NoticeQueue::add(NoticeQueue::Story, make<BossDefeated>(end_.bossName, end_.bossID));
}

}  // namespace tamlings
