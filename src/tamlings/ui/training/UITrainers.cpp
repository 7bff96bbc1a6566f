/*
 * Shows two paged lists, the friends who are free above and the creatures with a trainer below,
 * both read from G::trainers. A change runs in a circle: a cell emits a signal, the window opens a
 * popup or asks the server, the answer alters G::trainers, and its signalUpdated makes show() fill
 * both lists anew. The cells therefore keep little more than the friend or creature last given to
 * them. While the window is locked for its creature, the upper half takes no clicks.
 */
#include "tamlings/ui/training/UITrainers.h"
#include "core/remote/WebCommandManager.h"
#include "core/ui/popups/PopupWindowManager.h"
#include "tamlings/data/PurchasePrices.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/data/Trainers.h"
#include "tamlings/remote/TamlingsWebResponseType.h"
#include "tamlings/remote/paths.h"
#include "tamlings/ui/Purchaser.h"
#include "tamlings/ui/ask.h"
#include "tamlings/ui/creatures/AvatarTile.h"

namespace tamlings {
using G = TamlingsGlobals;
using core::PopupWindowManager;

static void recruit() { Purchaser::callJavascript("InviteFriends", {"recruit"}); }

// A friend who is free, or an empty place for a new friend.
class UITrainersInactivePanel : public core::Panel {
public:
    UITrainersInactivePanel() {
        frame("ButtonBGLightBlue", 0, 0, 174, 74);
        frame("ContentBGDarker", 6, 4, 60, 63);
        unknown_ = icon("TamlingUnknown", 36, 35);
        portrait_ =
            put(make<ContentPicture>(core::RemotePicture::Fit{.maxWidth = 56, .maxHeight = 58}), 36, 35);
        portrait_->anywhere = true;
        name_ = plain("", 76, 20, 16);
        name_->maxWidth = 92;
        button_ = put(make<UILabelButtonNew>(UILabelButtonNew::BLUE, 94, 34, "Recruit"), 74, 36);
        // The handler looks at friend_ when it is clicked, so one connection serves the cell
        // whatever it holds by then.
        button_->on(Click, this, [this] { friend_ ? signalAssign.emit(friend_) : recruit(); });
    }
    void init(const Ref<TamlingsFriend>& person) {
        friend_ = person;
        button_->setType(person ? UILabelButtonNew::LIGHT_GREEN : UILabelButtonNew::BLUE);
        button_->label->text = person ? "Assign" : "Recruit";
    }
    Signal<const Ref<TamlingsFriend>&> signalAssign;

protected:
    void paint(Recorder& recorder) override {
        // Read from the friend at each painting, so that a name or picture that arrives after
        // init() appears without a signal.
        unknown_->visible = !friend_;
        portrait_->path = friend_ ? friend_->avatar : "";
        name_->text = friend_ ? friend_->firstName : "Empty";
        Panel::paint(recorder);
    }

private:
    Ref<Picture> unknown_;
    Ref<ContentPicture> portrait_;
    Ref<core::Text> name_;
    Ref<UILabelButtonNew> button_;
    Ref<TamlingsFriend> friend_;
};

// A trainer with their creature and stat.
class UITrainersActivePanel : public core::Panel {
public:
    UITrainersActivePanel() {
        empty_ = add(make<core::Panel>());
        empty_->alpha = 0.6f;
        empty_->frame("ButtonBGLightBlue", 0, 0, 548, 74);
        empty_->text("Select Trainers from Above to Assign", 274, 36, 16, White);
        pair_ = add(make<core::Panel>());
        pair_->frame("ButtonBGLightBlue", 0, 0, 548, 74);
        person_ = pair_->put(make<FriendAvatar>(false), 8, 5);
        pair_->icon("TutorialArrowSmall", 85, 35, core::Middle, 0.34f);
        creature_ = pair_->put(make<TamlingAvatar>(false), 104, 5);
        icon_ = pair_->icon(STATS[0].icon, 184, 24, core::Corner);
        words_ = pair_->text("", 214, 35, 19, White, Align::Left);
        words_->maxWidth = 220;
        pair_->put(make<UILabelButtonNew>(UILabelButtonNew::RED, 94, 38, "Remove"), 442, 16)
            ->on(Click, this, [this] { signalRemove.emit(tamling_); });
        init(nullptr);
    }
    // Null brings back the empty place. Otherwise the trainer is looked up at this moment, so
    // init() has to run again after a change of trainer.
    void init(const Ref<Tamling>& creature) {
        tamling_ = creature;
        empty_->visible = !creature;
        pair_->visible = bool(creature);
        if (!creature) return;
        const auto trainer = G::trainers->tamlingTrainer(creature->playerTamlingID);
        person_->init(trainer.person);
        creature_->init(creature);
        const int stat = statOf(trainer.stat);
        // A stat key that statOf() does not know gives a negative number, which must not reach
        // STATS as an index: the row then shows friend and creature without a stat.
        icon_->visible = words_->visible = stat >= 0;
        if (stat < 0) return;
        icon_->bitmap = picture(STATS[stat].icon);
        words_->text = std::string("+10% ") + STATS[stat].name;
    }
    Signal<const Ref<Tamling>&> signalRemove;

private:
    Ref<core::Panel> empty_, pair_;
    Ref<FriendAvatar> person_;
    Ref<TamlingAvatar> creature_;
    Ref<Picture> icon_;
    Ref<core::Text> words_;
    Ref<Tamling> tamling_;
};

UITrainers::UITrainers(Ref<Tamling> creature, bool locked)
    : ScreenWindow("Trainers", 592, 566), tamling_(std::move(creature)), locked_(locked) {
    hang(make<UILabelButtonNew>(UILabelButtonNew::BLUE, 220, 60, "Recruit More Friends", 18), 186, 556)
        ->on(Click, this, [] { recruit(); });
    inset(12, 52, 568, 207);
    text("Available Trainers:", 32, 72, 18, Gold, Align::Left);
    inset(12, 266, 568, 288);
    text("Currently Assigned:", 32, 287, 18, Gold, Align::Left);

    // A panel of its own, because the lock and the wait for an answer shut the upper half, while
    // Remove below has to stay in reach: it is what ends the lock.
    freeSide_ = put(make<core::Panel>(), 0, 0);
    free_ = freeSide_->put(make<PagedView<UITrainersInactivePanel, Ref<TamlingsFriend>>>(3, 2, 183.f, 82.f),
                           26, 91);
    assigned_ = put(make<PagedView<UITrainersActivePanel, Ref<Tamling>>>(1, 3, 0.f, 81.f), 22, 307);
    free_->showsEmpty = assigned_->showsEmpty = free_->showsArrows = assigned_->showsArrows = true;
    const auto arrow = [](UINavigationButton::Type type) {
        const auto button = make<UINavigationButton>(type);
        button->faded = 0.25f;
        return button;
    };
    free_->addArrows(freeSide_->put(arrow(UINavigationButton::PREV_ITEM), 504, 60),
                     freeSide_->put(arrow(UINavigationButton::NEXT_ITEM), 534, 60));
    assigned_->addArrows(put(arrow(UINavigationButton::UP), 504, 275),
                         put(arrow(UINavigationButton::DOWN), 534, 275));
    // The signals carry the friend or creature, so one connection per cell, made here, holds for
    // whatever it shows later.
    for (const auto& cell : free_->cells)
        cell->signalAssign.add(this, [this](const Ref<TamlingsFriend>& person) { assign(person); });
    for (const auto& cell : assigned_->cells)
        cell->signalRemove.add(this, [this](const Ref<Tamling>& who) { askToRemove(who); });
    show();
}
void UITrainers::onEnter() {
    ScreenWindow::onEnter();
    // Connected before the question below, so that its answer already finds the listener. A window
    // without a creature keeps the lock it was opened with.
    G::trainers->signalUpdated.add(this, [this] {
        if (tamling_) locked_ = G::trainers->isTamlingAssigned(tamling_->playerTamlingID);
        show();
    });
    // If nothing is known, a failed answer hides the upper cells to make room for the button that
    // asks again; show() brings them back.
    ask(this, "/trainers/assigned",  // G::trainers handles the answer
        {.lock = freeSide_.get(),
         // Those known from last time stay, and the button to ask again would cover some of them.
         .fills = G::trainers->availableTrainers().empty(),
         .failText = "Your trainers cannot be reached. Please try again later.",
         .failed = [this](const Value&) { free_->visible = !G::trainers->availableTrainers().empty(); },
         .answer = TamlingsWebResponseType::TRAINERS});
}
void UITrainers::show() {
    // The hold works as long as still_ keeps it; assigning null gives the clicks back.
    still_ = locked_ ? core::holdClicks(freeSide_.get()) : nullptr;
    freeSide_->alpha = locked_ ? 0.5f : 1;
    free_->visible = true;  // it was not if the player had to ask again
    free_->showFromStart(G::trainers->availableTrainers());
    assigned_->showFromStart(G::trainers->assignedTamlings());
}
// The question goes out before the window closes, and closed() keeps a second call from sending it
// again.
void UITrainers::close() {
    // Other screens get the creature's new state from the answer.
    if (tamling_ && !closed() && G::trainers->isTamlingAssigned(tamling_->playerTamlingID))
        core::WebCommandManager::sendCommand(commandPath("/training/info", {tamling_->playerTamlingID}));
    ScreenWindow::close();
}

void UITrainers::assign(const Ref<TamlingsFriend>& person) {
    // With a creature given, the choice of creature is skipped and this window is the opener,
    // which closes after a successful assignment. Otherwise it stays open and lends its pages,
    // which keep what was loaded for the next friend.
    if (tamling_)
        PopupWindowManager::addPopups(make<UIChooseTrainerBuff>(person, tamling_, this));
    else
        PopupWindowManager::addPopups(make<UIAssignTrainer>(person, pages_));
}
void UITrainers::askToRemove(const Ref<Tamling>& creature) {
    const auto person = G::trainers->tamlingTrainer(creature->playerTamlingID).person;
    // The friend may be unknown here, and the text still needs a word for them. It is passed on to
    // remove(), so that both messages use the same one.
    const std::string trainer = person ? person->firstName : "this friend";
    PopupWindowManager::addPopups(
        make<Confirmation>("Removing a Trainer costs:\n" + std::to_string(G::purchasePrices->removeTrainer) +
                               " Platinum\n\nAre you sure you want to remove " + trainer +
                               " as the Trainer for " + creature->name + "?",
                           this,
                           Confirmation::Choice{.title = "Remove",
                                                .confirm = "Yes",
                                                .cancel = "No",
                                                .confirmed = [=, this] { remove(creature, trainer); },
                                                .cross = false}));
}
void UITrainers::remove(const Ref<Tamling>& creature, const std::string& trainer) {
    // Kept in one copy, so that the amount asked of the player and the amount taken off after the
    // answer are the same even if the prices change in between.
    const int32_t price = G::purchasePrices->removeTrainer;
    spend(Currency::Platinum, price, "", [=, this] {
        ask(this, commandPath("/trainers/remove", {creature->playerTamlingID}),
            {.lock = this,
             .failText = "An error occurred",
             .ok =
                 [=] {
                     notice(trainer + " successfully removed as Trainer for " + creature->name, "Removed");
                     // The balance goes down when the answer has come, not when the question is
                     // sent, so a failure has nothing to give back here.
                     G::player->change(Currency::Platinum, -price);
                     G::trainers->removeTrainer(creature->playerTamlingID);
                 },
             .failed = [](const Value&) { G::trainers->update(); },  // perhaps only the answer was lost
             .logged = true});
    });
}

}  // namespace tamlings
