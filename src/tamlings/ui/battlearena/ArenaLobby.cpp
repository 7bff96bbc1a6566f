/*
 * Shows the player's team on a painted floor, loads its state from the server, offers healing for
 * platinum and looks for an opponent. Data runs from load() to take(), which updates the player,
 * redraws the team and frees the join button. build() and addButtons() must both have run before
 * load(), since it locks the floor and take() uses the buttons. A match found by join() ends in
 * startFight(), which hands the fight to the stage. What differs between the arenas is held in the
 * Arena constants.
 */
#include "tamlings/ui/battlearena/ArenaLobby.h"
#include <algorithm>
#include <cmath>
#include "core/console/Console.h"
#include "core/ui/popups/PopupWindowManager.h"
#include "core/utils/Countdown.h"
#include "tamlings/data/GameConfig.h"
#include "tamlings/data/PurchasePrices.h"
#include "tamlings/data/TamlingsAssetPaths.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/display/ContentPicture.h"
#include "tamlings/events/AppEvents.h"
#include "tamlings/ui/ask.h"
#include "tamlings/ui/battlearena/UIBattleArenaSearching.h"
#include "tamlings/ui/popups/FallenTamlingsPopup.h"
#include "tamlings/ui/tooltip/TooltipCurrencyBalance.h"
#include "tamlings/ui/tooltip/TooltipManager.h"

namespace tamlings {
using core::PopupWindowManager;
using G = TamlingsGlobals;

// The constants below fill this by position. The three flags at the end have the same type, so
// swapping two of them would still compile; put a new field at the same place in all of them.
struct Arena {
    const char* word;      // the servers' name for it
    const char* name;      // for the player
    const char* info;      // the command that asks for the player's state
    const char* infoLost;  // shown if that fails
    const char* cannotPay;
    bool grownOnly;  // only for teams in which all have the highest level
    bool anywhere;   // on any ground, not only the arena's
    bool showsFallen;
};
const Arena weeklyArena{"normal",
                        "Battle Arena",
                        "/battle_arena/player",
                        "An error occurred when attempting to retrieve battle arena info.",
                        "You do not have enough Platinum to heal your Tamlings.",
                        false,
                        false,
                        true};
const Arena platinumArena{"valor",
                          "Platinum Arena",
                          "/battle_arena/player/valor",
                          "An error occurred when attempting to retrieve the Platinum Arena information.",
                          "You do not have enough Platinum to heal all your Tamlings.",
                          true,
                          false,
                          false};
const Arena dailyArena{"daily",
                       "Daily Arena",
                       "/battle_arena/player/daily",
                       "An error occurred when attempting to retrieve the Daily Arena information.",
                       "You do not have enough Platinum to heal all your Tamlings.",
                       false,
                       true,
                       false};

std::string realmName() { return G::game == G::GAME_BRINDLE ? "Brindle Kingdom" : "Rookmere"; }

ArenaLobby::ArenaLobby(const Arena& arena, const std::string& title, float width, float height)
    : ScreenWindow(title, width, height), arena_(arena) {}

// ---- the floor and the team on it

void ArenaLobby::build(const Rect& floor, const std::string& background, const std::vector<Place>& places) {
    floor_ = put(make<core::Panel>(), floor.x, floor.y);
    // The background may be larger than the floor, and its overhang is cut off here. It hangs from
    // the lower middle, so what is lost lies at the top and the sides.
    floor_->clipped = true;
    floor_->scroll = {0, 0, floor.w, floor.h};
    floor_->put(make<Box>(floor.w, floor.h, Color(0xff5b7f9a)), 0, 0);
    floor_
        ->put(make<ContentPicture>(
                  core::RemotePicture::Fit{.at = core::Foot, .width = 735, .height = 500, .fadeIn = true}),
              std::floor(floor.w / 2), floor.h)
        ->path = "/game/assets/ui/battlearena/backgrounds/" + background + ".jpg";
    places_ = places;
    team_.resize(places.size());
    // Places with a smaller foot are farther back and are added first, so that nearer Tamlings
    // cover them. The list starts reversed and the sort is stable, so among equal feet the earlier
    // place ends up in front: feet 300, 340, 300 give the order 2, 0, 1. The sprites still go into
    // team_ by the index of their place, which showTeam() needs.
    std::vector<size_t> order;
    for (size_t i = places.size(); i-- > 0;) order.push_back(i);
    std::ranges::stable_sort(order, {}, [&](size_t i) { return places[i].foot; });
    for (const size_t i : order) {
        const Place& place = places[i];
        const auto stand = floor_->put(make<core::Panel>(), place.x, place.foot);
        // A shadow centred on the foot point: for a height of 100 it reaches from -33 to 33 across
        // and from -8 to 8 down.
        stand->add(make<Shape>())
            ->fill(0x551c4440)
            .ellipse(-place.maxHeight * 0.33f, -place.maxHeight * 0.08f, place.maxHeight * 0.66f,
                     place.maxHeight * 0.16f);
        team_[i] = stand->add(make<AnimatedTamlingSprite>(place.maxWidth, place.maxHeight));
        team_[i]->showDead = arena_.showsFallen;
    }
    showTeam();
}
// Starts a sprite anew only if another Tamling takes its place, so a refresh leaves the others
// undisturbed. A place without a Tamling is hidden through its parent, which takes the shadow away
// too. Members beyond the number of places are not shown.
void ArenaLobby::showTeam() {
    const auto& active = G::player->tamlingsNew.active();
    for (size_t i = 0; i < team_.size(); ++i) {
        const bool there = i < active.size();
        if (there && team_[i]->tamling() != active[i])
            team_[i]->init(active[i], places_[i].looksRight);
        else if (!there)
            team_[i]->dispose();
        team_[i]->parent()->visible = there;
    }
}

void ArenaLobby::onEnter() {
    ScreenWindow::onEnter();
    load();
}
// The former timer goes first, so at most one runs. Zero or less just cancels it.
void ArenaLobby::expectReset(double seconds) {
    cancel(reset_);
    if (seconds <= 0) return;
    reset_ = every(this, 1, [this, left = core::Countdown(seconds)] {
        if (!left.over()) return;
        // Stopped before loading, or the finished countdown would send the command again every
        // second.
        cancel(reset_);
        load();
    });
}
void ArenaLobby::load() {
    // Locks just the floor, so the player can leave while waiting, and "Try Again" appears there
    // after a failure.
    ask(this, arena_.info,
        {.lock = floor_.get(), .fills = true, .failText = arena_.infoLost, .ok = [this](const Value& data) {
             take(data);
         }});
}
void ArenaLobby::take(const Value& data) {
    G::player->tamlingsNew.updateFromTeamArray(data["tamlings"]);
    // Passes on only the parts that the answer contains, so that a missing one is not handed to
    // update() as null.
    Value news;
    for (const char* part : {"valor", "weekly", "daily"})
        if (const Value told = data.at(part); !told.isNull()) news.set(part, told);
    G::player->update(news);
    showTeam();
    // The flag keeps the buttons from sliding again at every load. The way back is in the
    // signalUpdated listener of addButtons().
    if (!offersHeal_ && G::player->activeTeamInjured()) offerHeal(true);
    // Joining stays barred until a first answer has arrived, so the checks in whyNot() work on the
    // server's view of the team.
    join_->setDisabled(false);
}

// ---- its buttons

void ArenaLobby::addButtons(const Way& heal, const Ref<core::UIBitmapButton>& join, const Way& joins) {
    // heal.rest is where the heal button waits unseen, and heal.apart where it stands when
    // offered; the join button moves between its own two points at the same time.
    healWay_ = heal;
    heal_ = put(make<core::UIBitmapButton>("ButtonBGLightGreen", 150, 40), heal.rest.x, heal.rest.y);
    heal_->face->icon("IconCurrencyPlatinum", 18, 18, core::Middle, 20.f / 32);
    heal_->face->text("Instant Heal", 86, 18, 16, White)->maxWidth = 108;
    heal_->visible = false;
    heal_->on(Click, this, [this] { healTeam(*this, arena_.cannotPay); });
    // The team can also be healed elsewhere: in the popup above the lobby after a lost fight.
    G::player->signalUpdated.add(this, [this] {
        if (offersHeal_ && !G::player->activeTeamInjured()) offerHeal(false);
    });
    // A function rather than a finished tooltip, so the price is read when the tooltip is made and
    // not when the lobby is built.
    const auto price = [] {
        return make<TooltipCurrencyBalance>(Currency::Platinum, G::purchasePrices->completeHeal,
                                            "Instant Heal for:");
    };
    TooltipManager::addSpecialTooltip(heal_.get(), price, {15, 15});

    joinWay_ = joins;
    join_ = put(join, joins.rest.x, joins.rest.y);
    join_->setDisabled(true);
    join_->resetOnRemoved = false;
    join_->on(Click, this, [this] { this->join(); });
}
void ArenaLobby::offerHeal(bool yes) {
    const auto slide = [yes](const Ref<core::UIBitmapButton>& button, const Way& way) {
        const Point to = yes ? way.apart : way.rest;
        return tween(button, 0.25, {.x = to.x, .y = to.y});
    };
    offersHeal_ = yes;
    // Shown before it slides out, but hidden only after it has slid back.
    if (yes) heal_->visible = true;
    slide(join_, joinWay_);
    // Reads the flag and not `yes`, since the offer may have changed during the quarter of a
    // second. The end of an older slide then does not hide a button that is on offer again.
    slide(heal_, healWay_)->then(this, [this] { heal_->visible = offersHeal_; });
}

// ---- into a fight

void startFight(const Arena& arena, const FightData& match) {
    // Works on a copy of the match and adds the arena's word and the music. The background of the
    // match is kept, except in an arena fought on any ground.
    TamlingsFightEvent start;
    start.fightData = match;
    FightData& fight = start.fightData;
    fight.arena = arena.word;
    fight.musicPath = TamlingsAssetPaths::MUSIC_BATTLE_ARENA;
    if (arena.anywhere) {
        const auto& grounds = TamlingsAssetPaths::FIGHT_BACKGROUNDS;
        // Both bounds can come up, hence the -1: five grounds give an index from 0 to 4. The list
        // must not be empty.
        fight.backgroundPath = grounds[size_t(dice().whole(0, int(grounds.size()) - 1))];
        core::Console::log(fight.backgroundPath);
        fight.musicPath = "/game/assets/music/rk/dawn/arena_cross.mp3";
    }
    app().stage->emit(TamlingsFightEvent::START_BATTLE_ARENA_FIGHT, start);
}

// Gives the first obstacle found, or an empty text if the team may fight. The order decides what
// the player reads: a team that has fallen and is also incomplete hears about healing first.
std::string ArenaLobby::whyNot() const {
    const TamlingsPlayer& player = *G::player;
    const std::string arena = arena_.name;
    if (player.allTamlingsDead())
        return "All the Tamlings in your current team have fallen. Visit the Healing Chapel to remedy this, "
               "or click the Instant Heal button.";
    if (!player.allTamlingsUnique())
        return "All the Tamlings in your current team must be unique to fight in the " + arena + ".";
    if (player.tamlingsNew.active().size() < TamlingsPlayer::teamSlots)
        return "You must have a complete team consisting of 4 Tamlings to participate in the " + arena + ".";
    if (arena_.grownOnly && !player.allTamlingsMaxed())
        return "All the Tamlings in your current team must be level " +
               std::to_string(G::config->tamlingLevelCap) + " to fight in the " + arena + ".";
    return {};
}
void ArenaLobby::join() {
    if (const std::string why = whyNot(); !why.empty()) {
        notice(why, "");
        return;
    }
    const auto search = make<UIBattleArenaSearching>(arena_.word);
    // The search is captured as a plain pointer because its own signal stores this function; a Ref
    // would make it keep itself alive.
    search->signalMatched.add(this, [this, search = search.get()](const FightData& match) {
        // forceClose() may drop the last other reference to the lobby, and arena_ is still needed
        // afterwards.
        const Ref<ArenaLobby> whole(this);
        forceClose();  // a bubble would show through the search while that slides out
        search->close();
        startFight(arena_, match);
    });
    PopupWindowManager::addPopups(search);
}

}  // namespace tamlings
