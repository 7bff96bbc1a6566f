/*
 * Runs the bar with the player's rank, four places for the team, and the buttons for managing and
 * training it. fill() puts the active team into the places at the start and on each update of
 * tamlingsNew. follow() runs every frame and lets places and buttons flash while something can be
 * done there. An occupied place opens a card with health, experience, a paid heal and a way to
 * training. Most actions leave as UI events; healing asks the server, and the local player changes
 * only in its ok handler.
 */
#include "tamlings/ui/world/UIWorldTamlingsBar.h"
#include "core/ui/interfaceSound.h"
#include "tamlings/data/PurchasePrices.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/events/AppEvents.h"
#include "tamlings/remote/paths.h"
#include "tamlings/ui/UITutorialArrowManager.h"
#include "tamlings/ui/ask.h"
#include "tamlings/ui/creatures/UIFightResultsTamlingHealthBar.h"
#include "tamlings/ui/creatures/UIFightResultsTamlingXPBar.h"
#include "tamlings/ui/screens/pressTwice.h"
#include "tamlings/ui/tooltip/TooltipManager.h"
#include "tamlings/ui/tooltip/hoverCard.h"

namespace tamlings {
using core::UIBitmapButton;
using G = TamlingsGlobals;

UIWorldTamlingsAvatar::UIWorldTamlingsAvatar()
    : AvatarTile("TamlingAvatarBG", 44, 43, {3, 3, 36, 35}), level_(face->put(make<LevelBadge>(), 29, 29)) {
    init(nullptr);
}
// Only stores the creature and blocks an empty place. Badge and portrait are set in show().
void UIWorldTamlingsAvatar::init(const Ref<Tamling>& creature) {
    tamling_ = creature;
    setDisabled(!creature);
}
// Reads the creature's current values on each call. For an empty place the badge is hidden and the
// portrait cleared.
void UIWorldTamlingsAvatar::show() {
    level_->visible = bool(tamling_);
    level_->level = tamling_ ? tamling_->level : 0;
    dead_ = tamling_ && tamling_->isDead;
    setPortrait(tamling_ ? tamling_->spriteAvatar : "");
}

namespace {

// Dark letters with a light outline, as on the text buttons of this colour.
Ref<core::Text> onLightBlue(const Ref<core::Text>& words) {
    words->style.color = 0xff1e3447;
    words->style.outlineColor = White;
    return words;
}

// ---- the card -----------------------------------------------------------------------------------

// Locks the whole bar, because a second click would cost again.
void heal(const Ref<Tamling>& tamling, const Ref<Container>& bar) {
    // Closed before the price is checked, so the card also goes when there is too little Platinum.
    closeHoverCard();
    const auto healed = [](const Value& data) {
        // The creature is looked up by the id in the reply, and may no longer be found by then;
        // the Platinum is deducted all the same. The amount is the one the server reports, not the
        // price shown on the button.
        if (const auto who = G::player->tamlingsNew.tamlingByPMID(data["pmid"].toInt())) who->healMe();
        G::player->change(Currency::Platinum, -data["spent_platinum"].toInt());
    };
    spend(Currency::Platinum, G::purchasePrices->tamlingHeal,
          "You do not have enough Platinum to heal " + tamling->name + ".", [=] {
              ask(G::player.get(),
                  commandPath("/player_flash/heal_tamling_platinum", {tamling->playerTamlingID}),
                  {.lock = bar.get(),
                   .failText = "A problem occurred when attempting to heal your Tamling",
                   .ok = healed});
          });
}

class UIWorldTamlingsInfo : public core::Panel {
public:
    UIWorldTamlingsInfo(const Ref<Tamling>& tamling, const Ref<Container>& bar, Fn<void()> train)
        : tamling_(tamling) {
        // Below the card, and partly behind it.
        heal_ = put(make<UIBitmapButton>("ButtonBGLightBlue", 92, 31), 40, 87);
        onLightBlue(heal_->face->text("Heal for", 34, 17, 11));
        heal_->face->icon(currencyInfo(Currency::Platinum).icon, 66, 17, core::Middle, 0.5f);
        onLightBlue(heal_->face->text(std::to_string(G::purchasePrices->tamlingHeal), 80, 17, 11));
        heal_->on(Click, this, [tamling, bar] { heal(tamling, bar); });

        // Added after the heal button and so drawn over it: the button starts at 87 and this frame
        // ends at 93, which hides its top 6 units.
        const auto ground = add(make<core::Panel>());
        ground->frame("ButtonBGDarkLightBlue", 0, 0, 156, 93);
        ground->frame("ContentBGDark", 51, 6, 98, 38);
        ground->text(tamling->name, 100, 24, 14, White)->maxWidth = 90;
        // Its head ignores the pointer, because the next members of the team lie under it.
        pointer = ground->pointer = ground->pointerChildren = false;
        // These two areas hold the pointer instead: one around the portrait, one across the card
        // from 46 down to 93. The strip to the right of the portrait stays open to what lies
        // beneath.
        const auto reach = add(make<core::Panel>());
        reach->put(make<Box>(52.f, 60.f, Color(0)), 0, 0);
        reach->put(make<Box>(156.f, 47.f, Color(0)), 0, 46);
        const auto picture = put(make<UIWorldTamlingsAvatar>(), 4, 4);
        picture->init(tamling);
        picture->hand = true;
        picture->on(Click, this, std::move(train));
        TooltipManager::addTooltip(picture.get(), [tamling] { return "Click to Train " + tamling->name; });
        put(make<UIFightResultsTamlingHealthBar>(134, true), 8, 52)->init(tamling);
        put(make<UIFightResultsTamlingXPBar>(120), 8, 68)->init(tamling);
    }

protected:
    // Decided at each painting, so the heal button comes and goes with the creature's health while
    // the card is open.
    void paint(Recorder& recorder) override {
        heal_->visible = tamling_->currentHealth < tamling_->maxHealth();
        Panel::paint(recorder);
    }

private:
    const Ref<Tamling> tamling_;
    Ref<UIBitmapButton> heal_;
};

class RankButton : public UIBitmapButton {
public:
    RankButton() : UIBitmapButton(picture("RankLargeBG")), number_(face->text("", 26, 27, 27, White)) {}

protected:
    // Three digits need smaller type to fit: rank 99 is drawn at size 27, rank 100 at 22 and 2
    // units lower.
    void look(State state) override {
        const int32_t rank = G::player->level;
        number_->text = std::to_string(rank);
        number_->style.size = rank < 100 ? 27.f : 22.f;
        number_->y = rank < 100 ? 27.f : 29.f;
        UIBitmapButton::look(state);
    }

private:
    const Ref<core::Text> number_;
};

}  // namespace

// ---- the bar ------------------------------------------------------------------------------------

TrainButton::TrainButton() : UIBitmapButton("ButtonTrainBG", 50, 38) {
    face->text("Train", 25, 18, 11, White);
    TooltipManager::addTooltip(this, "Train Your Tamlings", TooltipManager::Below);
}

UIWorldTamlingsBar::UIWorldTamlingsBar()
    : WorldUI({0.5f, 0}, {-378, 2}, {-378, -65}), bar_(add(make<core::Panel>())) {
    bar_->frame("TamlingBarBG", 0, 0, 367, 65);

    rank_ = bar_->put(make<RankButton>(), 5, 4);
    rank_->on(Click, this, [this] { emit(TamlingsUIEvent::LOAD_PLAYER_UI, {}); });
    TooltipManager::addTooltip(
        rank_.get(), [] { return std::string(G::player->talentAvailable() ? "Choose a New Trait" : ""); });

    for (int i = 0; i < 4; ++i) {
        // Tiles 44 wide at steps of 47 stand at 62, 109, 156 and 203. The last ends at 247, just
        // before the team button at 250.
        auto& place = places_[i] = bar_->put(make<UIWorldTamlingsAvatar>(), 62 + 47 * float(i), 12);
        hoverCard(*place, {-4, -4}, [this, place = place.get()]() -> Ref<DisplayObject> {
            if (!place->tamling()) return nullptr;
            // The id is taken when the card is built, so a click trains the creature on the card
            // even if fill() has put another one in the place since.
            const auto card = make<UIWorldTamlingsInfo>(
                place->tamling(), bar_, [this, who = place->tamling()->playerTamlingID] { train(who); });
            // The bar is dimmed while a card is on stage. The two handlers belong together:
            // without the second the bar would stay dark.
            card->on(AddedToStage, this, [this] { bar_->color = {0.6f, 0.6f, 0.6f}; });
            card->on(RemovedFromStage, this, [this] { bar_->color = {}; });
            return card;
        });
    }

    const auto team = bar_->put(make<UIBitmapButton>("ButtonBGLightBlue", 58, 38), 250, 14);
    team->bright = {1.1f, 1.1f, 1.1f};
    onLightBlue(team->face->paragraph("My Tamlings", 29, 18, 56, 11))->style.leading = -2;
    team->on(Click, this, [this] { emit(TamlingsUIEvent::LOAD_CHANGE_TEAM_UI, {}); });
    TooltipManager::addTooltip(team.get(), "Manage Your Tamlings", TooltipManager::Below);

    train_ = bar_->put(make<TrainButton>(), 311, 14);
    train_->name = "Train";
    train_->on(Click, this, [this] {
        UITutorialArrowManager::removeArrow();
        emit(TamlingsUIEvent::LOAD_TRAINING_UI, {});
    });

    G::player->tamlingsNew.signalUpdated.add(this, [this] { fill(); });
    G::runOnEnterFrame.add(this, [this] { follow(); });
    // The signal reports only later changes, so the team of the moment is fetched here.
    fill();
}
void UIWorldTamlingsBar::fill() {
    const auto& team = G::player->tamlingsNew.active();
    // A team of two gives the last two places null, which clears whoever stood there before.
    for (size_t i = 0; i < 4; ++i) places_[i]->init(i < team.size() ? team[i] : nullptr);
}

// Every second click opens the dojo; the others are only heard.
void UIWorldTamlingsBar::train(int32_t tamling) {
    // One flag serves all places: a click on one creature and then on another opens training for
    // the second.
    clicked_ = !clicked_;
    if (clicked_) return core::playInterfaceSound("button_click");
    closeHoverCard();
    emit(TamlingsUIEvent::LOAD_TRAINING_UI, {.tamling = tamling});
}

// Runs every frame, so it acts only when the wish changes; otherwise the flashing would start
// afresh each time. Letting go of the hold ends it.
static void call(core::Hold& calls, const UIBitmapButton& who, bool wanted) {
    if (wanted == bool(calls)) return;
    calls = wanted ? flashing(who, 1.7f) : nullptr;
}
void UIWorldTamlingsBar::follow() {
    bool ready = false;
    // No early exit at the first ready creature, because the call for each place also ends
    // flashing that is no longer due.
    for (size_t i = 0; i < 4; ++i) {
        const Ref<Tamling>& tamling = places_[i]->tamling();
        const bool grows = tamling && tamling->readyToLevel;
        call(placeCalls_[i], *places_[i], grows);
        ready = ready || grows;
    }
    call(trainCalls_, *train_, ready);
    call(rankCalls_, *rank_, G::player->talentAvailable());
}

}  // namespace tamlings
