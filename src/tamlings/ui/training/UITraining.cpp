/*
 * Runs the training screen, where the player picks a creature, raises or evolves it, equips relics
 * and enchants abilities. select() gives the creature to the parts of the window and asks for its
 * details, which come back through hear() to apply(). train() and evolve() choose a command and a
 * price, grow() sends it and shows the results, and news that arrives meanwhile is held until they
 * are closed. The lessons are scripts that wait for signals from these paths; where a path cannot
 * go on, letGo() has to be called, or the clicks shut for the lesson stay shut.
 */
#include "tamlings/ui/training/UITraining.h"
#include "core/remote/WebCommandHandler.h"
#include "core/remote/WebCommandManager.h"
#include "core/sound/SoundManager.h"
#include "core/ui/popups/PopupWindowManager.h"
#include "core/utils/format.h"
#include "tamlings/data/GameConfig.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/data/Trainers.h"
#include "tamlings/events/AppEvents.h"
#include "tamlings/remote/TamlingsWebResponseType.h"
#include "tamlings/remote/paths.h"
#include "tamlings/remote/send.h"
#include "tamlings/ui/ConversationManager.h"
#include "tamlings/ui/UITutorialArrowManager.h"
#include "tamlings/ui/ask.h"
#include "tamlings/ui/popups/NoticeQueue.h"
#include "tamlings/ui/screens/pressTwice.h"
#include "tamlings/ui/tooltip/TooltipManager.h"
#include "tamlings/ui/tooltip/hoverCard.h"
#include "tamlings/ui/training/Enchant.h"
#include "tamlings/ui/training/UITrainingOptionsMenu.h"
#include "tamlings/ui/training/results.h"

namespace tamlings {
using G = TamlingsGlobals;
using Arrow = UITutorialArrowManager;
using core::Corner, core::PopupWindowManager, core::SoundManager;

constexpr float sideLeft = 254, sideTop = 16;  // of the creature's half
constexpr float barTop = sideTop + 7;          // of the buttons in the upper edge of its frame
constexpr float apart = 8;                     // because the panels of benefits are wider than the buttons

UITraining::UITraining(Ref<Tamling> first, bool useTP)
    : first_(std::move(first)), useTP_(useTP), cut_(G::condenseVerticalUI ? 72 : 0) {
    home = {-394, -314};
    list_ = put(make<UITrainingMyTamlings>(), 3, 18);
    relics_ = put(make<UITrainingMyRelics>(), 0, 0);
    buildStage();
    buildStats();
    buildButtons();
    list_->signalSelected.add(this, [this](const Ref<Tamling>& creature) { select(creature); });
    list_->open();
    relics_->signalCancel.add(this, [this] { backToList(); });
    relics_->signalEquipRelic.add(this, [this](const Ref<TamlingsRelic>& relic) { equip(relic); });
    relics_->signalShop.add(this, [this] {  // it opens even if the player leaves the dojo in the meantime
        // The app owns the wait, so the dojo is held weakly and looked up again afterwards. The
        // hold on the relic list lives inside the handler and keeps the shop from being ordered
        // twice in the meantime.
        after(&app(), 1, [dojo = Weak<UITraining>(this), still = core::holdClicks(relics_->list())] {
            app().stage->emit(TamlingsUIEvent::LOAD_RELIC_SHOP_UI, {});
            if (const Ref<UITraining> here = dojo.lock()) here->relicShopOpened();
        });
    });
    on(EnchantEvent::ENCHANT, this, [this](EnchantEvent& event) {
        // True wakes a lesson that waits for the first enchantment. False ends the lesson, since
        // it would wait in vain.
        Enchant::open(event, this, [this](bool enchanted) { enchanted ? enchanted_.emit() : letGo(); });
    });
}
void UITraining::buildStage() {
    // When condensed, 72 go from the height: the window is 504 tall instead of 576, the feet stand
    // at 283 instead of 355, and the creature may be 228 tall instead of 300.
    scene_ = put(make<TamlingScene>(462.f, 576 - cut_, Point{16, cut_ - 5}), sideLeft + 16, sideTop + 15);
    scene_->stand(222, 355 - cut_, 300 - cut_);
    const auto frame = icon("TrainingMainFrame", sideLeft, sideTop + 2, Corner);
    if (cut_) {  // what lies above its foot is left out
        const Ref<const Bitmap> whole = frame->bitmap;
        // Rows 513 to 584 drop out, 72 of them like cut_, and the foot of 20 rows moves up to
        // where the upper part ends, 2 + 513 = 515.
        frame->bitmap = whole->part({0, 0, 496, 513});
        put(make<Picture>(whole->part({0, 585, 496, 20})), sideLeft, sideTop + 515);
    }
    title_ = text("MAX EVOLUTION", sideLeft + 247, sideTop + 20, 20, White);
    title_->maxWidth = 313;
    slots_ = put(make<UITrainingRelicSlots>(cut_ ? 68.f : 80.f), sideLeft + 408, sideTop + (cut_ ? 28 : 54));
    slots_->signalEquip.add(this, [this] { chooseRelic(); });
}

struct BonusSource {
    const char *key, *label;
};
static constexpr BonusSource bonusSources[] = {
    {"relics", "Relics: "}, {"talents", "Traits: "}, {"trainer", "Trainer: "}};
static int32_t bonusOf(const Tamling& creature, const BonusSource& source, int stat) {
    return creature.statBonuses.at(source.key)[STATS[stat].key].toInt();
}
static std::string statWords(const Tamling& creature, int stat) {
    std::string words = STATS[stat].name;
    for (const BonusSource& source : bonusSources) {
        // A source that names the stat gets a line even at 0, one that does not is left out.
        // Relics 5 and trainer -2 give "Relics: +5" and "Trainer: -2"; the minus comes with the
        // number.
        if (!creature.statBonuses.at(source.key).has(STATS[stat].key)) continue;
        const int32_t bonus = bonusOf(creature, source, stat);
        words += std::string("\n") + source.label + (bonus > 0 ? "+" : "") + std::to_string(bonus);
    }
    return words;
}
// The colour follows the sum, so 5 from relics and -5 from traits leave the number white although
// the tooltip lists both.
static Color statColor(const Tamling& creature, int stat) {
    int32_t bonus = 0;
    for (const BonusSource& source : bonusSources) bonus += bonusOf(creature, source, stat);
    if (!bonus) return White;
    return bonus > 0 ? 0xff66ff00 : 0xffff3333;
}
void UITraining::buildStats() {
    const auto all = put(make<core::Panel>(), sideLeft + 22, sideTop + 372 - cut_);
    all->icon("TrainingAbilitiesAndStatsBG", 0, 0, Corner);
    all->icon("TrainingAbilitiesBG", 8, 29, Corner);
    all->frame("ContentBGDark", 360, 29, 81, 167);
    all->text("Abilities", 180, 15, 15, White);
    all->text("Stats", 400, 15, 15, White);
    abilities_ = all->put(make<UITrainingAbilityButtons>(), 13, 50);
    for (int stat = 0; stat < Stat::Count; ++stat) {
        const float y = 45 + 26 * float(stat);
        const auto sign = all->put(make<core::UIBitmapButton>(picture(STATS[stat].icon)), 366, y - 12);
        sign->hand = sign->sounds = false;
        TooltipManager::addTooltip(sign.get(), [this, stat]() -> std::string {
            return tamling_ ? statWords(*tamling_, stat) : STATS[stat].name;
        });
        stats_[size_t(stat)] = all->text("0", 396, y, 14, White, Align::Left);
        stats_[size_t(stat)]->maxWidth = 44;
    }
}
void UITraining::buildButtons() {
    trainBenefits_ = make<UITrainingBenefitPanel>(Growth::Train);
    evolveBenefits_ = make<UITrainingBenefitPanel>(Growth::Evolve);
    trainButton_ = put(make<UITrainingTrainButtonNew>(Growth::Train, useTP_), 0, barTop);
    evolveButton_ = put(make<UITrainingTrainButtonNew>(Growth::Evolve), sideLeft + 248, barTop);
    trainButton_->name = "Train Now";
    evolveButton_->name = "Evolve Now";
    put(trainBenefits_, 0, barTop + 54);
    put(evolveBenefits_, sideLeft + 324 + apart, barTop + 54);
    const auto options =
        put(make<core::UIBitmapButton>(picture("TrainingOptionsButtonBG")), sideLeft + 25, sideTop + 50);
    options->name = "options";
    options->sounds = false;  // its card opens without a click
    options_ = options;
    hoverCard(*options, {0, 37}, [this]() -> Ref<DisplayObject> {
        return tamling_ && G::completedTutorial ? make<UITrainingOptionsMenu>(tamling_) : nullptr;
    });
    // Pointing at either button shows the benefits of both, so that they can be compared, but not
    // those of a button that is hidden.
    for (const auto& button : {trainButton_, evolveButton_}) {
        button->on(Over, this, [this] {
            trainBenefits_->visible = G::completedTutorial && trainButton_->visible;
            evolveBenefits_->visible = G::completedTutorial && evolveButton_->visible;
        });
        button->on(Out, this, [this] {
            hideBenefits();
            trainButton_->stopFlashing();  // the player now knows that it is free
        });
    }
    // Before the tutorial is completed, one click trains. The price is given as a function, since
    // it changes with the creature.
    if (G::completedTutorial)
        pressTwice(
            *trainButton_, this, [this] { train(); }, [this] { return trainButton_->price(); });
    else
        trainButton_->on(Click, this, [this] { train(); });
    pressTwice(
        *evolveButton_, this, [this] { evolve(); }, [this] { return evolveButton_->price(); });
    const auto cross = put(make<UICloseButton>(), sideLeft + 484, sideTop + 6);
    cross->on(Click, this, [this] { leave(); });
    cross_ = cross;
}
void UITraining::paint(Recorder& recorder) {
    trainButton_->visible = trainButton_->possible();
    evolveButton_->visible = !useTP_ && evolveButton_->possible();
    // Alone, the training button moves right, from 348 to 425. Its benefits stand 76 further on,
    // less 8 when the evolving button is there: 416, or 501 alone.
    const float x = sideLeft + (evolveButton_->visible ? 94 : 171);
    trainButton_->x = x;
    trainBenefits_->x = x + 76 - (evolveButton_->visible ? apart : 0);
    title_->visible = tamling_ && tamling_->level >= G::config->tamlingLevelCap;
    if (tamling_) {
        for (int stat = 0; stat < Stat::Count; ++stat) {
            stats_[size_t(stat)]->text = core::formatNumber(tamling_->stat(stat));
            stats_[size_t(stat)]->style.color = statColor(*tamling_, stat);
        }
    }
    PopupWindow::paint(recorder);
}

// ---- opening and closing

void UITraining::onAdded() {
    PopupWindow::onAdded();
    music_ = SoundManager::interruptMusic("/game/assets/music/training_dojo.mp3");
}
void UITraining::onEnter() {
    PopupWindow::onEnter();
    G::trainers->update();
    // Listening starts before load(), because its answer selects a creature and so sends the first
    // question for details.
    core::WebCommandManager::listen(TamlingsWebResponseType::TRAINING_INFO, this,
                                    [this](const core::WebCommandEvent& e) { hear(e.data); });
    load();
    if (G::completedTutorial && !G::player->runMiniTutorial) return;
    const auto& team = G::player->tamlingsNew.active();
    // The long lesson needs a creature still at level 1 at the head of the team; a player who
    // comes back later in the tutorial gets the short one.
    const bool newcomer = !G::completedTutorial && !team.empty() && team[0]->level == 1;
    lesson_ = newcomer ? firstLesson() : shortLesson();
}
void UITraining::load() {
    ask(this, "/training/paged/1/0",
        {.lock = list_.get(),  // the rest needs a chosen creature anyway
         .failText = "An error occurred when attempting to load the initial training info.",
         .ok = [this](const Value& data) { loaded(data); },
         .failed = [this](const Value&) { selectFirst(); }});  // with what is known already
    loadRelics();
}
void UITraining::loadRelics() {
    // Cleared with the question and set by a failure, so chooseRelic() asks again after a failed
    // attempt and not while one is under way.
    relicsLost_ = false;
    ask(this, "/training/relics/",
        {.lock = relics_->list(),
         .failText = "An error occurred when attempting to load your relic information.",
         .ok = [](const Value& data) { G::player->relics.updateFromArray(data); },
         .failed = [this](const Value&) { relicsLost_ = true; }});
}
void UITraining::loaded(const Value& data) {
    auto& roster = G::player->tamlingsNew;
    Value all = Value::list();
    for (const char* part : {"team", "page"})
        for (const Value& creature : data.at(part).items()) all.add(creature);
    roster.updateFromArray(all);
    selectFirst();
}
void UITraining::selectFirst() {
    const Ref<Tamling> creature = first_ ? first_ : G::player->tamlingsNew.first();
    // Without a creature no details and no results will come, so a lesson would wait for ever with
    // the screen shut.
    if (!creature) return letGo();
    list_->selectTamling(creature);
}
void UITraining::leave() {
    music_ = SoundManager::interruptMusic("", 0.3f);
    close();
}
void UITraining::onClosed() {
    // Also reached when close() is called without leave(), as shortLesson() does, so the hold on
    // the music ends either way.
    music_ = nullptr;
    PopupWindow::onClosed();
}

// ---- levels and evolutions

void UITraining::select(const Ref<Tamling>& creature) {
    tamling_ = creature;
    scene_->init(creature, true);
    abilities_->init(creature);
    slots_->init(creature);
    relics_->init(creature);
    trainButton_->init(creature);
    evolveButton_->init(creature);
    // Emptied at once, or the numbers of the previous creature would stay until the answer comes.
    trainBenefits_->init({});
    evolveBenefits_->init({});
    // A good answer comes in through hear(). After a failure informed_ is emitted here, or
    // shortLesson() would not go on.
    send(this, {.path = commandPath("/training/info", {creature->playerTamlingID}),
                .failed = [this](const Value&) { informed_.emit(); },  // with what is known already
                .answer = TamlingsWebResponseType::TRAINING_INFO});
}
void UITraining::hideBenefits() { trainBenefits_->visible = evolveBenefits_->visible = false; }
void UITraining::train() {
    if (!tamling_) return;
    hideBenefits();
    ConversationManager::forceClose();
    Arrow::removeArrow();
    if (tamling_->readyToLevel) return grow("/training/train", Growth::Train, Currency::None, 0);
    if (!useTP_) {
        const int32_t price = tamling_->valorToLevel;
        // Too little Platinum means that no results will be shown, so a lesson waiting for them is
        // let go before spend() deals with the shortage.
        if (G::player->balance(Currency::Platinum) < price) letGo();
        return spend(
            Currency::Platinum, price, "You do not have enough Platinum to train " + tamling_->name + ".",
            [this, price] { grow("/training/train_valor", Growth::Train, Currency::Platinum, price); });
    }
    const int32_t price = tamling_->trainingPointsNeeded;
    if (G::player->balance(Currency::TrainingPoints) >= price)
        return grow("/training/train_tp", Growth::Train, Currency::TrainingPoints, price);
    letGo();
    noticeThen(this, "You do not have enough Training Points to train " + tamling_->name + ".", "",
               "Continue", nullptr);
}
void UITraining::evolve() {
    if (!tamling_) return;
    hideBenefits();
    // A free level that leads to a multiple of ten is taken instead of a paid evolution: at level
    // 9 or 19, when ready, this goes to train().
    if (tamling_->readyToLevel && (tamling_->level + 1) % 10 == 0) return train();
    const int32_t price = tamling_->valorToEvolve;
    spend(Currency::Platinum, price, "You do not have enough Platinum to evolve " + tamling_->name + ".",
          [this, price] { grow("/training/evolve_valor", Growth::Evolve, Currency::Platinum, price); });
}
// forSure is true when the level was free and a refusal came back. If a price was involved or no
// refusal came, the words leave the outcome open.
static std::string notGrown(bool forSure) {
    if (forSure) return "An error occurred when attempting to train this Tamling.";
    return "An error occurred when attempting to retrieve information regarding the last train.";
}
void UITraining::grow(const char* command, Growth kind, Currency currency, int32_t price) {
    const bool free = currency == Currency::None;
    ask(this, commandPath(command, {tamling_->playerTamlingID}),
        {.lock = this,
         .failText = "",
         .ok =
             [=, this](const Value& data) {
                 // The price leaves the balance once the server has agreed. From here
                 // showingResults_ makes hear() keep its news, so the screen behind the results
                 // does not change under them.
                 if (!free) G::player->change(currency, -price);
                 showingResults_ = NoticeQueue::hold();
                 PopupWindowManager::addPopups(trainingResults(tamling_, TrainingResultsNew(data), kind),
                                               this, [this] {
                                                   // The order counts: first the hold ends, then the
                                                   // kept news is applied, and then the lesson wakes,
                                                   // so that canEnchantFirst() looks at the creature
                                                   // after the news.
                                                   showingResults_ = nullptr;
                                                   applyHeld();
                                                   resultsShown_.emit();
                                               });
             },
         .failed =
             [=, this](const Value& refusal) {
                 notice(reason(refusal, notGrown(free && !refusal.isNull())));
                 letGo();
             }});
}
void UITraining::hear(const Value& info) {
    // Answers may overtake each other. If number 12 has been heard, a late 11 changes nothing,
    // while another 12 still counts. informed_ is emitted all the same, so a lesson does not hang
    // on it.
    const int64_t by = core::WebCommandHandler::answering();
    if (by < toldBy_) return informed_.emit();  // overtaken: it has the level and the prices of before
    toldBy_ = by;
    if (showingResults_)
        heldInfo_ = info;
    else
        apply(info);
    informed_.emit();
}
void UITraining::applyHeld() {
    if (!heldInfo_) return;
    const Value held = *heldInfo_;
    heldInfo_.reset();
    apply(held);
}
void UITraining::apply(const Value& info) {
    G::player->tamlingsNew.updateFromObject(info["tamling"]);
    // The player may have chosen another creature since the question was sent.
    const int32_t about = Tamling(info["tamling"]).playerTamlingID;
    if (about && tamling_ && about != tamling_->playerTamlingID) return;
    trainBenefits_->init(info["benefits"]["level"]);
    evolveBenefits_->init(info["benefits"]["evolve"]);
}

// ---- relics

void UITraining::chooseRelic() {
    list_->close();
    relics_->open();
    if (relicsLost_) loadRelics();
}
void UITraining::backToList() {
    relics_->close();
    list_->open();
    slots_->returnToNormal();
}
void UITraining::relicShopOpened() {
    // Takes the popup on top after the event as the shop. If there is none, or it is this very
    // window, nothing is awaited; otherwise its closing loads the relics again, as some may have
    // been bought.
    core::PopupWindow* const shop = PopupWindowManager::top();
    if (shop && shop != this) shop->signalClosed.once(this, [this] { loadRelics(); });
}
void UITraining::equip(const Ref<TamlingsRelic>& relic) {
    const int slot = slots_->selectedSlot();
    if (slot < 0) return;
    const std::string warning =
        tamling_->relics[size_t(slot)]
            ? "Are you sure you want to equip this relic? This will destroy your current relic."
            : "Are you sure you want to equip this relic? Once equipped it cannot be used on another "
              "Tamling.";
    // Slot and relic are copied when the question is put, so the answer acts on what the warning
    // described even if another slot is selected by then.
    const auto wear = [=, this] {
        ask(this, commandPath("/training/equip_relic", {tamling_->playerTamlingID, slot, relic->relicID}),
            {.lock = this,
             .failText = "A problem occurred when attempting to equip the relic. Please try again.",
             .ok =
                 [=, this] {
                     // One relic is taken off the player's stock here, from 3 to 2 for example,
                     // without another question to the server.
                     G::player->relics.updateFromObject(
                         Value().set("relic_id", relic->relicID).set("count", relic->count - 1));
                     backToList();
                     SoundManager::playSFX("/game/assets/sfx/ui/training/train_relic_equip.mp3");
                 },
             .told = [this] { loadRelics(); }});  // perhaps only the answer was lost
    };
    PopupWindowManager::addPopups(make<Confirmation>(
        warning, this, Confirmation::Choice{.title = "Equip Relic", .confirm = "Equip", .confirmed = wear}));
}

// ---- lessons

void UITraining::only(const Container* part) {
    // The old holds go first, then new ones are made on everything listed but the given part; null
    // shuts all seven, the closing cross included. The relic list is not among them.
    shut_.clear();
    for (Container* other :
         std::initializer_list<Container*>{list_.get(), slots_.get(), abilities_.get(), trainButton_.get(),
                                           evolveButton_.get(), options_.get(), cross_.get()})
        if (other != part) shut_.push_back(core::holdClicks(other));
}
// Without a running lesson the conversation and the arrow are left alone, as they may belong to
// something else. enable() takes back the limit to one ability set by pointAtFirstAbility().
void UITraining::letGo() {
    if (lesson_.running()) {
        ConversationManager::forceClose();
        Arrow::removeArrow();
    }
    lesson_.stop();
    shut_.clear();
    abilities_->enable();
}
bool UITraining::canEnchantFirst() const {
    // With more than 4 abilities, none in slot 0, or one there that is enchanted already or cannot
    // be, the lesson has nothing to point at and ends.
    if (!tamling_ || tamling_->abilitiesCollection.sorted().size() > 4) return false;
    const auto first = tamling_->abilitiesCollection.abilityBySlot(0);
    return first && first->enchant.enchantable && !first->enchanted;
}
void UITraining::pointAtFirstAbility() {
    only(abilities_.get());
    abilities_->enableOnlyOneButtonBySlot(0);
    Arrow::addArrow(Arrow::DOWN, {{0.5f, 0.5f}, fromMiddle({550, 437 - cut_})});
}
static void say(const char* topic) {
    if (G::tutorialGuardNPC)
        ConversationManager::startConversation(*G::tutorialGuardNPC, topic, {{0.5f, 0.5f}, {-330, -120}});
}
Script UITraining::firstLesson() {
    only(trainButton_.get());
    Arrow::addArrow(Arrow::UP, {{0.5f, 0.5f}, fromMiddle({433, 79})});
    say("train_button");
    // The signal comes when the results are closed; if training fails, letGo() stops the script
    // here instead.
    co_await resultsShown_;
    if (!canEnchantFirst()) {
        letGo();
        co_return;
    }
    pointAtFirstAbility();
    say("enchant");
    co_await enchanted_;
    // None of the listed parts can be clicked during the closing words. Without a guard there is
    // no conversation whose end could be awaited, so that part is skipped.
    only(nullptr);
    if (G::tutorialGuardNPC) {
        say("enchant_complete");
        co_await ConversationManager::ended();
    }
    leave();
}
Script UITraining::shortLesson() {
    // Shut until the details are there. informed_ comes after a fresh, an overtaken or a failed
    // answer, so the wait ends in each case.
    only(nullptr);
    co_await informed_;
    if (!canEnchantFirst()) {
        letGo();
        co_return;
    }
    pointAtFirstAbility();
    co_await enchanted_;
    close();
}

}  // namespace tamlings
