// All that the player can do: when it makes sense, and how often compared with the rest.
#include "Player.h"
#include "story.h"
#include "tamlings/battle/hud/FightHud.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/events/AppEvents.h"
#include "tamlings/ui/accounts/UIWorldAccountsSelectorButton.h"
#include "tamlings/ui/conversation/Choice.h"
#include "tamlings/ui/creatures/UITrainingAbilityButtonNew.h"
#include "tamlings/world/zones.h"

using namespace core::engine;
using UI = TamlingsUIEvent;

namespace {

// ---- on foot

Point somewhere(Player& p) {
    const float w = float(p.stage.width()), h = float(p.stage.height());
    return {float(p.luck.real(0.1, 0.9)) * w, float(p.luck.real(0.1, 0.9)) * h};
}
bool onLand(Player& p, Point at) { return p.stage.under(at) == &p.view(); }
void walk(Player& p) {
    const Point at = somewhere(p);
    if (!onLand(p, at)) return;
    p.stage.pointerMove(at);
    p.stage.pointerDown(at);
    p.pass(p.luck.real(0.03, 2));
    p.stage.pointerUp(at);
    p.pass(p.luck.real(0, 3));
}
void pressThing(Player& p) {
    for (int i = 0; i < 60; ++i) {
        const Point at = somewhere(p);
        if (!onLand(p, at)) continue;
        const auto thing = p.view().entityAt(p.view().toLocal(at));
        if (!thing) continue;
        p.say("presses " + (thing->trigger ? thing->trigger->actionType : "a thing") + " " + thing->tooltip);
        p.click(at);
        p.waitFor([&p] { return p.scene() != Player::Land || !p.world()->avatar->walking(); }, 20);
        return p.pass(0.5);
    }
}
// In the first lesson there is only one thing to click, and nowhere to go.
bool isFree(Player& p) { return p.view().tutorialEntityName.empty(); }
// Uses anything in the whole zone.
void goFar(Player& p) {
    std::vector<Ref<WorldEntity>> things;
    p.world()->zone()->grid().each({-1e5f, -1e5f, 2e5f, 2e5f}, [&](const Ref<WorldEntity>& thing) {
        if (thing->interactable && thing->trigger) things.push_back(thing);
    });
    if (things.empty()) return walk(p);
    p.use(things[size_t(p.among(things.size()))]);
}
// Walks through a gate, or onto another place with an effect.
void step(Player& p) {
    const auto& places = p.world()->zone()->worldTriggerManager->worldTriggers;
    if (places.empty()) return walk(p);
    const WorldTrigger& place = *places[size_t(p.among(places.size()))];
    AvatarEntity& avatar = *p.world()->avatar;
    const auto way = p.world()->zone()->pathfinder.findPath(avatar.cell(), middle(place.topLeft), 0);
    p.say("goes to the place " + place.name);
    if (!way.path.empty()) avatar.travelPath(way.path);
    p.arrive();
}

// ---- screens that panels, people and maps open

void openScreen(Player& p) {
    static constexpr Request screens[] = {
        request<UI::LOAD_TRAINING_UI>,      request<UI::LOAD_TRAINERS_UI>,
        request<UI::LOAD_CHANGE_TEAM_UI>,   request<UI::LOAD_HOUSE_UI>,
        request<UI::LOAD_PLAYER_UI>,        request<UI::LOAD_LORE_BOOK_UI>,
        request<UI::OPEN_INVENTORY>,        request<UI::LOAD_ITEM_SHOP_UI>,
        request<UI::LOAD_GIFT_SHOP_UI>,     request<UI::LOAD_RELIC_SHOP_UI>,
        request<UI::LOAD_CURRENCY_SHOP_UI>, request<UI::LOAD_BATTLE_ARENA_UI>,
        request<UI::LOAD_VALOR_ARENA_UI>,   request<UI::LOAD_DAILY_ARENA_UI>,
        request<UI::LOAD_TRAVEL_AGENCY_UI>, request<UI::LOAD_DAILY_SPIN_UI>,
        request<UI::LOAD_ACCEPT_GIFTS_UI>,  request<UI::LOAD_NEWS_POPUP>,
        request<UI::TOGGLE_MINIMAP_UI>,     request<UI::MAKE_A_WISH>,
        request<UI::OPEN_PLATINUM_CHEST>,   request<UI::CLAIM_QUEST_REWARD>};
    static size_t turn = 0;  // one after another
    const Request& screen = screens[turn++ % std::size(screens)];
    p.say(std::string("opens ") + screen.name);
    screen.raise(p.stage);
    p.pass(1);
}
void askForDuel(Player& p) {
    const auto rival = G::friends->friendByPID(201 + p.among(3));
    if (!rival) return;
    p.stage.emit(TamlingsDuelEvent::SEND_REQUEST, TamlingsDuelEvent{.opponent = rival});
    p.pass(1);
}
// Another player sends a challenge.
void beChallenged(Player& p) {
    const int me = G::player->pid;
    const std::string rival = p.box.enter("advanced", "rival");
    p.box.ask("/duel/request/" + std::to_string(me) + "?PHPSESSID=" + rival);
    p.waitFor([&p] { return p.scene() != Player::Land; }, 40);
}
void healAtOnce(Player& p) {
    const bool free = G::player->timeUntilHeal <= 0 && !p.troubled();
    if (free) p.box.ask("/npc/talk/11?PHPSESSID=" + G::phpSessionID);  // a healer must greet the player first
    p.stage.emit(free ? UI::HEAL_PLAYER : UI::CREDITS_HEAL_PLAYER, UI());
    p.pass(3);
}
void visit(Player& p) {
    p.stage.emit(TamlingsWorldEvent::VISIT_NEIGHBOR, TamlingsWorldEvent{.pid = 201 + p.among(3)});
    p.pass(1);
}
void goHome(Player& p) {
    p.stage.emit(TamlingsWorldEvent::LEAVE_NEIGHBOR, TamlingsWorldEvent());
    p.pass(1);
}
void sail(Player& p) {
    p.stage.emit(TamlingsWorldEvent::SWITCH_APP, TamlingsWorldEvent());
    p.pass(1);
}

// ---- with the pointer and keys, anywhere

void press(Player& p) { p.pressSomething(p.pressable()); }
// The middle of something that can be pressed, or any other point.
Point anywhere(Player& p) {
    const auto things = p.pressable();
    if (things.empty() || p.luck.real() < 0.4)
        return {float(p.luck.real()) * float(p.stage.width()),
                float(p.luck.real()) * float(p.stage.height())};
    return Driver::middle(*things[size_t(p.among(things.size()))]);
}
void drag(Player& p) {
    const Point from = anywhere(p);
    p.drag(from, anywhere(p));
}
void turnWheel(Player& p) {
    p.move(anywhere(p));
    p.stage.pointerWheel(p.stage.pointer(), float(p.luck.real(-3, 3)));
}
void useKeys(Player& p) {
    static const int keys[] = {Key::Escape, Key::Enter, Key::Tab, Key::Space, Key::Backspace, Key::Delete,
                               Key::Left,   Key::Right, Key::Up,  Key::Down,  Key::F11,       'a'};
    p.key(keys[p.among(std::size(keys))], p.luck.real() < 0.2, p.luck.real() < 0.2);
}
void resize(Player& p) {
    static const std::pair<int, int> sizes[] = {{1136, 640},  {1024, 600}, {1280, 720}, {960, 640},
                                                {800, 480},   {480, 320},  {1900, 320}, {480, 1000},
                                                {1920, 1080}, {90, 60}};
    const auto [width, height] = sizes[p.among(std::size(sizes))];
    p.say("makes the window " + std::to_string(width) + " x " + std::to_string(height));
    p.stage.resize(width, height);
}
// What hands do by accident, without a look at the game, which may be sliding, loading or closing.
void fumble(Player& p) {
    static constexpr void (*slips[])(Player&) = {[](Player& p) { p.click(anywhere(p)); },
                                                 [](Player& p) {
                                                     const Point at = anywhere(p);
                                                     for (int i = 0; i < 2; ++i) p.click(at);
                                                 },
                                                 [](Player& p) { p.type("qwertz"); },
                                                 [](Player& p) { p.stage.pointerLeft(); },
                                                 drag,
                                                 turnWheel,
                                                 useKeys,
                                                 resize};
    for (int left = 2 + p.among(8); left > 0; --left) {
        slips[p.among(std::size(slips))](p);
        p.pass(p.luck.real(0, 0.3));
    }
}
void wait(Player& p) { p.pass(p.luck.real(0.5, 4)); }
void lookAway(Player& p) {
    p.app->deactivated.emit();
    p.pass(p.luck.real(0.1, 5));
    p.app->activated.emit();
}
void loseNetwork(Player& p) { p.loseNetwork(); }
void quit(Player& p) { p.enough = true; }

// ---- accounts

void enter(Player& p) {
    UIWorldAccountsSelectorButton* row = nullptr;
    const Player::Things things = p.pressable();
    for (DisplayObject* thing : things)
        for (DisplayObject* o = thing; o; o = o->parent())
            if (auto* found = dynamic_cast<UIWorldAccountsSelectorButton*>(o);
                found && thing == found->button.get())
                if (!row || found->account()) row = found;
    if (row) p.press(*row->button);
    p.pass(1);
}

// ---- in a fight

double worth(const TamlingAbility& move, const Tamling& foe) {
    if (move.maxCharges > 0 && move.charges <= 0) return -1;
    double worth = move.baseDamage * std::min(1., move.accuracy);
    const ElementInfo &element = elementInfo(move.elementID), &other = elementInfo(foe.element.elementID);
    for (const int part : other.elements) {
        if (std::ranges::find(element.strong, part) != element.strong.end()) worth *= 1.3;
        if (std::ranges::find(element.weak, part) != element.weak.end()) worth *= 0.8;
    }
    return worth;
}
void fight(Player& p) {
    const auto* const hud = first<battle::FightHud>(p.stage);
    if (!hud || !hud->enabled()) return p.luck.real() < 0.03 ? p.pressSomething(p.pressable()) : p.pass(0.5);
    const Tamling& foe = *hud->enemy.queue->lineUp().front();
    UITrainingAbilityButtonNew* best = nullptr;
    const Player::Things things = p.pressable();
    for (DisplayObject* thing : things)
        if (auto* move = dynamic_cast<UITrainingAbilityButtonNew*>(thing); move && move->ability())
            if (!best || worth(*move->ability(), foe) > worth(*best->ability(), foe)) best = move;
    if (!best) return p.luck.real() < 0.1 ? p.pressSomething(things) : p.pass(0.5);
    const Ref<DisplayObject> keep(best);
    for (int i = 0; i < 2; ++i) {
        const Rect r = best->stageBounds();
        p.click({r.x + r.w / 2, r.y + r.h / 2});
        p.pass(0.1);
    }
    p.pass(1);
}
// A tired creature of a species that the player does not own.
bool canCatch(Player& p) {
    const auto* const hud = first<battle::FightHud>(p.stage);
    if (!hud || !hud->enabled() || !hud->captureButton->stage()) return false;
    const Tamling& foe = *hud->enemy.queue->lineUp().front();
    const auto& mine = G::player->tamlingsNew.sorted();
    return foe.currentHealth * 3 < foe.maxHealth() && p.captured != &foe &&
           std::ranges::none_of(mine, [&](const auto& t) { return t->tamlingID == foe.tamlingID; });
}
void catchIt(Player& p) {
    const auto* const hud = first<battle::FightHud>(p.stage);
    p.captured = hud->enemy.queue->lineUp().front().get();  // a second try would cost platinum
    p.press(*hud->captureButton);
}

// ---- in conversations and popups

bool press(Player& p, DisplayObject* thing) {
    if (!thing) return false;
    const Ref<DisplayObject> keep(thing);
    p.press(*thing);
    return true;
}
void answer(Player& p) {
    Player::Things choices;
    const Player::Things things = p.pressable();
    for (DisplayObject* thing : things)
        if (auto* const choice = dynamic_cast<Choice*>(thing)) {
            choices.push_back(thing);
            if (choice->responseName != p.lookingFor) continue;
            p.lookingFor.clear();
            return p.press(*thing);
        }
    p.pressSomething(choices);
}
// Reads a popup, and closes it.
void goOn(Player& p) {
    const std::string wanted = std::exchange(p.lookingFor, {});
    if (!wanted.empty() && press(p, p.button(wanted))) {
        press(p, p.button(wanted));  // asks for confirmation
        return;
    }
    for (const char* says : {"Okay", "Continue", "Claim", "Save & ", "Collect", "Yes", "Close", "Done"})
        if (press(p, p.button(says))) return p.pass(0.5);
    for (DisplayObject* thing : p.pressable())
        if (thing->className() == "UICloseButton") return p.press(*thing);
    p.pressSomething(p.pressable());
}

// The test's own commands wait for their answers: one that is delayed would stop the clock that it waits for.
bool serverAnswers(Player& p) { return !p.troubled(); }
bool injured(Player&) { return G::player->activeTeamInjured(); }
bool away(Player& p) { return bool(p.world()->host); }
bool byTheSea(Player& p) {
    const int zone = p.world()->zone()->mapId;
    return !away(p) &&
           (zone == TamlingsZones::MAP_ID_BRINDLE_VILLAGE || zone == TamlingsZones::MAP_ID_ROOKMERE_VILLAGE);
}

}  // namespace

const std::vector<Deed> deeds{
    {Player::Chooser, "chooses who plays", {10, 10}, enter},
    {Player::Chooser, "presses something", {1, 1}, press},
    {Player::Chooser, "waits", {1, 1}, wait},
    {Player::Chooser, "fumbles", {2, 0}, fumble},

    {Player::Waiting, "fumbles", {1, 0}, fumble},
    {Player::Waiting, "loses the network", {0.02, 0}, loseNetwork},

    {Player::Land, "follows the story", {4, 20}, followStory, hasStory},
    {Player::Land, "trains", {4, 200}, train, canTrain},
    {Player::Land, "goes to a healer", {2, 100}, heal, needsHealing},
    {Player::Land, "walks", {5, 0.1}, walk},
    {Player::Land, "looks at things", {6, 0.3}, pressThing},
    {Player::Land, "goes far", {4, 0.1}, goFar, isFree},
    {Player::Land, "steps somewhere", {1.5, 0}, step, isFree},
    {Player::Land, "opens a screen", {5, 0}, openScreen},
    {Player::Land, "presses something", {4, 0.1}, press},
    {Player::Land, "asks for a duel", {0.7, 0}, askForDuel},
    {Player::Land, "is challenged", {0.3, 0}, beChallenged, serverAnswers},
    {Player::Land, "heals", {4, 0}, healAtOnce, injured},
    {Player::Land, "visits a friend", {0.4, 0}, visit},
    {Player::Land, "goes home", {3, 0}, goHome, away},
    {Player::Land, "sails", {0.5, 0}, sail, byTheSea},
    {Player::Land, "looks away", {0.3, 0}, lookAway},
    {Player::Land, "loses the network", {0.4, 0}, loseNetwork},
    {Player::Land, "quits", {0.15, 0}, quit},
    {Player::Land, "fumbles", {2, 0}, fumble},

    {Player::Popup, "goes on", {1, 12}, goOn},
    {Player::Popup, "presses something", {12, 2}, press},
    {Player::Popup, "drags", {1.5, 0}, drag},
    {Player::Popup, "waits", {0.5, 0.2}, wait},
    {Player::Popup, "looks away", {0.1, 0}, lookAway},
    {Player::Popup, "loses the network", {0.2, 0}, loseNetwork},
    {Player::Popup, "quits", {0.05, 0}, quit},
    {Player::Popup, "fumbles", {1.5, 0}, fumble},

    {Player::Fight, "uses the strongest move", {12, 12}, fight},
    {Player::Fight, "catches it", {12, 100}, catchIt, canCatch},
    {Player::Fight, "presses something", {1.5, 0.1}, press},
    {Player::Fight, "looks away", {0.1, 0}, lookAway},
    {Player::Fight, "loses the network", {0.03, 0}, loseNetwork},
    {Player::Fight, "quits", {0.02, 0}, quit},
    {Player::Fight, "fumbles", {0.5, 0}, fumble},

    {Player::Talk, "answers", {10, 10}, answer},
    {Player::Talk, "walks away", {1, 0}, walk},
    {Player::Talk, "presses something", {0.5, 0}, press},
    {Player::Talk, "waits", {2, 2}, wait},
    {Player::Talk, "fumbles", {1, 0}, fumble},
};
