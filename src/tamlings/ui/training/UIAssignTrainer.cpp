/*
 * Two popups that lead from a friend to a trained creature. The first pages through the creatures
 * without a trainer and passes the chosen one to the second, which offers the stats and sends the
 * assignment. Loaded records go into the player's roster, and the grid is filled from there again
 * after a page, a filter change or the first load. The set of pages comes from outside and can
 * outlive the window, so reopening it does not start from nothing. Success closes the second
 * popup, which then closes its opener.
 */
#include "tamlings/ui/training/UIAssignTrainer.h"
#include <cmath>
#include "core/ui/popups/PopupWindowManager.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/data/Trainers.h"
#include "tamlings/remote/paths.h"
#include "tamlings/ui/ask.h"
#include "tamlings/ui/buttons/UINavigationButton.h"

namespace tamlings {
using G = TamlingsGlobals;
using core::PopupWindowManager;

// ---- choosing the creature

UIAssignTrainer::UIAssignTrainer(const Ref<TamlingsFriend>& person, const Ref<TrainerPages>& pages)
    : friend_(person), pages_(pages) {
    home = {-351, -204};
    filters_ = put(make<UIPartyFilterPanel>(), 0, 384);
    filters_->x = std::floor((702 - filters_->width()) / 2);
    frame("ButtonBGDarkLightBlue3Corner", 0, 0, 702, 100);
    frame("ButtonBGDarkLightBlue", 0, 76, 702, 312);
    const auto portrait = put(make<FriendAvatar>(false), 0, 9);
    portrait->init(person);
    const auto title = put(make<core::Text>("", 32.f, White), 0, 40);
    title->maxWidth = 472;
    title->style.outlineColor = Slate;
    const auto write = [person = person.get(), portrait = portrait.get(), title = title.get()] {
        title->text = "Assign " + person->firstName + " To:";
        // Portrait and title are centred as one group, with 70 for the portrait: a title 300 wide
        // puts the portrait at 166 and the middle of the title at 386.
        portrait->x = std::floor((702 - 70 - title->width()) / 2);
        title->x = portrait->x + 70 + title->width() / 2;
    };
    person->signalUpdated.add(this, write);  // a friend's name may still be on its way
    write();
    frame("ContentBGDark", 10, 86, 682, 290);

    grid_ = put(make<PagedView<TamlingCard>>(4, 3, 168.f, 86.f), 19, 104);
    grid_->mayHaveMore = true;
    using Arrow = UINavigationButtonLarge;
    grid_->addArrows(put(make<Arrow>(Arrow::PREV_ITEM), -46, 190),
                     put(make<Arrow>(Arrow::NEXT_ITEM), 707, 190));
    grid_->signalLoadPage.add(this, [this](int page) { loadPage(page); });
    grid_->signalChosen.add(this, [this](const Ref<Tamling>& creature) {
        PopupWindowManager::addPopups(make<UIChooseTrainerBuff>(friend_, creature, this));
    });
    // The page is asked for first, but the grid does not wait: it shows at once what the roster
    // already holds for this filter.
    filters_->signalFilter.add(this, [this] {
        loadPage(0);
        grid_->goTo(0);
        show();
    });
    put(make<UICloseButton>(), 692, 10)->on(Click, this, [this] { close(); });
}
void UIAssignTrainer::onEnter() {
    PopupWindow::onEnter();
    // This has to come before the early return, because a window opened again still needs to hear
    // of further pages.
    pages_->signalLoaded.add(this, [this] { show(); });
    if (pages_->begun) return show();
    ask(this, "/training/manage_party/1/0",
        {.lock = grid_.get(),
         .fills = true,
         .failText = "An error occurred when attempting to retrieve your Tamling information.",
         .ok = [this](const Value& data) {
             pages_->begun = true;
             Value all = data["team"];
             for (const Value& creature : data["page"].items()) all.add(creature);
             G::player->tamlingsNew.updateFromArray(all);
             show();
         }});
}
void UIAssignTrainer::loadPage(int page) {
    // Asks for each page once. The pages belong to the trainers' screen, because this window may be opened
    // again.
    pages_->pages.load(pages_.get(), filters_->selected(), page, [all = pages_.get()](const Value& list) {
        // Works on the shared pages and the roster, not on this window, so a late answer still
        // counts for the next one that opens.
        G::player->tamlingsNew.updateFromArray(list);
        all->signalLoaded.emit();
    });
}
void UIAssignTrainer::show() {
    std::vector<Ref<Tamling>> list = filtered(G::player->tamlingsNew.sorted(), filters_->selected());
    // Taking out the assigned creatures comes before the check below, which has to compare with
    // the length of the list that is shown.
    std::erase_if(list, [](const auto& who) { return G::trainers->isTamlingAssigned(who->playerTamlingID); });
    grid_->showsEmpty = pages_->begun;                     // before, nobody knows what is empty
    if (grid_->top() >= int(list.size())) grid_->goTo(0);  // the next page was empty
    grid_->show(list);
}
void UIAssignTrainer::paint(Recorder& recorder) {
    // Set anew at each painting, because a cell gets another creature when the page turns, and a
    // creature's order may change meanwhile.
    for (const auto& card : grid_->cells) card->golden = card->tamling() && card->tamling()->order >= 0;
    PopupWindow::paint(recorder);
}

// ---- choosing the stat

UIChooseTrainerBuff::UIChooseTrainerBuff(const Ref<TamlingsFriend>& person, const Ref<Tamling>& creature,
                                         core::PopupWindow* opener)
    : friend_(person), tamling_(creature), opener_(opener) {
    static const char* const icons[] = {"IconMaxHealth",        "IconSpeed",
                                        "IconElementalAttack",  "IconPhysicalAttack",
                                        "IconElementalDefense", "IconPhysicalDefense"};
    home = {-234, -202};
    frame("ButtonBGDarkLightBlue3Corner", 0, 0, 468, 392);
    put(make<FriendAvatar>(false), 22, 18)->init(person);
    put(make<TamlingAvatar>(false), 382, 18)->init(creature);
    text([this] { return "What will " + friend_->firstName + " teach"; }, 234, 38, 20, White)->maxWidth = 280;
    text(creature->name + "?", 234, 66, 24, Gold)->maxWidth = 280;
    frame("ContentBGDark", 12, 98, 444, 280);
    // Two columns, filled row by row: stat 3 lands at 237, 198. The icons above must keep the
    // order of STATS, since one index serves both.
    for (int stat = 0; stat < Stat::Count; ++stat) {
        const auto button = put(make<core::UIBitmapButton>("ButtonBGLightBlue", 212, 74),
                                19 + 218 * float(stat % 2), 110 + 88 * float(stat / 2));
        button->face->frame("ContentBGDarker", 6, 4, 60, 63);
        button->face->icon(icons[stat], 36, 35);
        button->face->text("+10%", 78, 24, 19, White, Align::Left);
        button->face->plain(STATS[stat].name, 78, 49, 13);
        button->on(Click, this, [this, stat] { choose(stat); });
    }
    put(make<UICloseButton>(), 458, 10)->on(Click, this, [this] { close(); });
}
void UIChooseTrainerBuff::choose(int stat) {
    ask(this,
        commandPath("/trainers/assign", {friend_->fbid, tamling_->playerTamlingID, STATS[stat].key.text}),
        {.lock = this,
         .failText = "An error occurred",
         .ok = [this, stat] { assigned(stat); },
         .failed = [](const Value&) { G::trainers->update(); },  // perhaps only the answer was lost
         .logged = true});
}
void UIChooseTrainerBuff::assigned(int stat) {
    noticeThen(this,
               friend_->firstName + " has successfully been assigned as the trainer for " + tamling_->name,
               "Assigned", "Okay", [this] {
                   // Set on the way out through the notice, so closing by the cross leaves the
                   // opener standing.
                   done_ = true;
                   close();
               });
    G::trainers->assignTrainer(friend_->fbid, tamling_->playerTamlingID, std::string(STATS[stat].key.text));
}
void UIChooseTrainerBuff::onClosed() {
    // The opener is held weakly, as it may have gone first. When it is UITrainers, its own close()
    // also asks for the creature's new state.
    if (const auto opener = opener_.lock(); opener && done_) opener->close();
    PopupWindow::onClosed();
}

}  // namespace tamlings
