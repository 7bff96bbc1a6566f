/*
 * Shows a ranking by weekly wins beside the card of one selected person, with the weekly rewards
 * below the team. The records in G::friends are the shared store: the leaderboard and single
 * results are written there, and showPeople sorts and lists them again. order_ and the rows of the
 * list are built together, so a row's place leads back to its person. The listeners set up in
 * onEnter receive what load asks for, and the player's own card is chosen if nobody is selected
 * yet.
 */
#include "tamlings/ui/battlearena/UIBattleArena.h"
#include <algorithm>
#include "core/remote/WebCommandManager.h"
#include "tamlings/data/TamlingsFriends.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/remote/TamlingsWebResponseType.h"
#include "tamlings/remote/send.h"
#include "tamlings/remote/paths.h"
#include "tamlings/ui/Purchaser.h"
#include "tamlings/ui/ask.h"

namespace tamlings {
using core::WebCommandManager;
using G = TamlingsGlobals;

// Serves both the card and the rows of the list, so that they word the number alike.
static std::string wins(const TamlingsFriend& person) {
    return std::to_string(person.weeklyPvPWins) + " Wins";
}

UIBattleArena::UIBattleArena() : ArenaLobby(weeklyArena, realmName() + " Stadium", 730, 614) {
    // The first two places are the front ones, with their feet at 369 and more height allowed than
    // the two at 275 behind them.
    build({14, 46, 442, 389}, G::game,
          {{148, 369, 200, 220}, {308, 369, 200, 207}, {100, 275, 200, 195}, {342, 275, 200, 195}});
    buildCard();
    rewards_ = put(make<UIBattleArenaRewardPanel>(), 14, 435);
    buildPeople();
    addButtons({{289, 568}, {165, 568}},
               make<UILabelButtonNew>(UILabelButtonNew::RED, 239, 42, "Join a Battle Now!", 20.f),
               {{245, 567}, {325, 567}});
}

void UIBattleArena::buildCard() {
    frame("ContentBG", 14, 46, 442, 78);
    frame("ContentBGLight", 24, 57, 56, 56);
    portrait_ = put(make<ContentPicture>(core::RemotePicture::Fit{.width = 50, .height = 50}), 52, 85);
    portrait_->anywhere = true;
    // Wraps a function of a person into one without arguments that looks at selected_ when it is
    // called, and gives an empty text while nobody is selected. The card's texts therefore need no
    // update in showPeople, unlike the portrait.
    const auto line = [this](auto words) {
        return [this, words] { return selected_ ? words(*selected_) : std::string(); };
    };
    const auto name =
        text(line([](const TamlingsFriend& p) { return p.name; }), 90, 66, 24, White, Align::Left);
    name->maxWidth = 360;
    name->cuts = true;
    text(line([](const TamlingsFriend& person) {
             return "Lifetime: " + std::to_string(person.winsPvP) + "-" + std::to_string(person.lossesPvP);
         }),
         90, 98, 12, Pale, Align::Left);
    frame("ContentBGDark", 300, 80, 146, 38);
    text("Wins (" + realmName() + ")", 373, 90, 10.5f, Pale)->maxWidth = 134;
    text(line(wins), 373, 106, 16, Gold)->maxWidth = 115;
}

// ---- the leaderboard

void UIBattleArena::buildPeople() {
    inset(464, 46, 255, 517);
    frame("ButtonBGLightBlue", 468, 49, 247, 31);
    icon("ShopCategorySelectedArrow", 578, 77, core::Corner);
    plain("This Week", 591, 62, 12, 0xff263a4e, Align::Center);
    list_ = put(make<PagedView<PersonRow>>(1, 6, 0.f, 70.f), 468, 89);
    list_->addArrows(list_->put(make<UINavigationButton>(UINavigationButton::UP), 92, 413),
                     list_->put(make<UINavigationButton>(UINavigationButton::DOWN), 128, 413));
    // Places count from 1, so the row with place 3 stands for order_[2]. This holds only while
    // order_ keeps the sequence in which the rows were last made.
    list_->signalChosen.add(this, [this](const Person& row) { select(order_[size_t(row.place - 1)]); });
    put(make<UILabelButtonNew>(UILabelButtonNew::BLUE, 239, 33, "Invite Your Friends!", 14.f), 472, 527)
        ->on(Click, this, [] {
            if (Purchaser::inviteFriends) Purchaser::inviteFriends();
        });
    G::friends->signalUpdated.add(this, [this] { showPeople(); });
    showPeople();
}
// Until the leaderboard has arrived, ranked_ is false and order_ is empty, so the list has no
// rows, but the portrait of a selected person is still set.
void UIBattleArena::showPeople() {
    if (ranked_) order_ = G::friends->sortedAppUsers();
    // Among equals the player comes first, or a new week would start with them on the second page.
    std::ranges::stable_sort(order_, [](auto& a, auto& b) {
        // The pairs compare wins first and the flag second: with 5 wins each, (5, true) is greater
        // than (5, false) and comes first. The stable sort leaves other equals in the order of
        // sortedAppUsers().
        return std::pair(a->weeklyPvPWins, a->isPlayer) > std::pair(b->weeklyPvPWins, b->isPlayer);
    });
    std::vector<Person> rows;
    // Stays a default Person if nobody is selected or the selected one is not in order_.
    Person chosen;
    for (const auto& person : order_) {
        rows.push_back({person->name, wins(*person), person->avatar, int(rows.size()) + 1});
        if (person == selected_) chosen = rows.back();
    }
    list_->show(rows);
    list_->select(chosen);
    if (selected_) portrait_->path = selected_->avatar;
}
// Shows the person at once with the numbers already stored, then asks for newer ones.
void UIBattleArena::select(const Ref<TamlingsFriend>& person) {
    selected_ = person;
    showPeople();
    // The results are stored in the friends' records, so they are of use even after the arena has been
    // closed.
    const Command stats{.path = commandPath("/battle_arena/stats", {person->pid}),
                        .ok = [](const Value& data) { G::friends->updateFromObject(data); },
                        .failed =
                            [arena = Weak<UIBattleArena>(this)](const Value& data) {
                                // The request is sent for G::friends and can outlive this window,
                                // so the weak reference must be tested before the window is used.
                                // A notice is of no use once the arena is closed.
                                if (!arena || arena.get()->closed()) return;
                                notice(reason(data, "An error occurred when receiving the player's stats."));
                            }};
    send(G::friends.get(), stats);
}

// Keeps an existing choice when the leaderboard is loaded again. It does nothing while G::friends
// has no record of the player.
void UIBattleArena::selectOwn() {
    const auto own = G::friends->friendByPID(G::player->pid);
    if (own && !selected_) select(own);
}

void UIBattleArena::onEnter() {
    WebCommandManager::listen(
        TamlingsWebResponseType::BATTLE_ARENA_REWARDS, this, [this](const core::WebCommandEvent& event) {
            if (event.success) {
                const BattleArenaInfo info(event.data);
                // The time sent with the rewards serves twice: here for loading everything again
                // at the reset, and in the panel for its countdown.
                expectReset(info.time);
                return rewards_->init(info);
            }
            notice(reason(event.data, "An error occurred when receiving battle arena reward info."));
        });
    WebCommandManager::listen(
        TamlingsWebResponseType::BATTLE_ARENA_LEADERBOARD, this, [this](const core::WebCommandEvent& event) {
            if (closed() || !event.success) return;
            // Set before the records change, so that a showPeople() run by signalUpdated already
            // fills order_.
            ranked_ = true;
            G::friends->updateFromArray(event.data["leaderboard"]);
            // The player's own entry is completed with the identity known here. The pid matters
            // most, since selectOwn() looks the record up by it, and so has to run after this.
            if (Value self = event.data["self"]; self.isObject()) {
                const TamlingsPlayer& player = *G::player;
                G::friends->updateFromObject(
                    self.set("fbid", player.fbid).set("name", player.name).set("pid", player.pid));
            }
            showPeople();
            selectOwn();
        });
    // Comes last, so that both listeners are in place before the base class starts anything that
    // could be answered.
    ArenaLobby::onEnter();
}
// The answer goes by its type to the listener in onEnter. If the request fails, the player's card
// is filled all the same from the stored record.
void UIBattleArena::load() {
    ArenaLobby::load();
    ask(this, "/battle_arena/leaderboard",
        {.lock = list_.get(),
         .fills = true,
         .failText = "",
         .failed = [this](const Value&) { selectOwn(); },
         .answer = TamlingsWebResponseType::BATTLE_ARENA_LEADERBOARD});
}

}  // namespace tamlings
