/*
 * Lists the player's creatures in two groups, the active team above and a paged list of the others
 * below, and reports which one is chosen. The rows are filled from the shared roster and refilled
 * whenever it signals an update, while further pages are requested as the lower list asks for
 * them. Clicks in either group, and the replacement of a deleted choice, go through the same
 * selection step, so both groups and the listeners stay in agreement.
 */
#include "tamlings/ui/training/UITrainingMyTamlings.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/display/looks.h"
#include "tamlings/ui/buttons/UINavigationButton.h"

namespace tamlings {
using G = TamlingsGlobals;
using core::Corner;
using Fit = core::RemotePicture::Fit;

constexpr float panelStep = 50;

// A panel has two faces, one for a creature and one inviting the player to capture more; look()
// shows one of them. It is off while empty, and also while chosen, so the current choice can't be
// clicked again.
UITrainingTamlingPanel::UITrainingTamlingPanel() : UIBitmapButton(picture("TrainingTamlingPanelBGNonTeam")) {
    chosenPicture = picture("TrainingTamlingPanelBGSelected");
    bright = {1.3f, 1.3f, 1.3f};
    resetOnRemoved = pressIn = false;
    offWhile = [this] { return !tamling_ || chosen; };
    face->add(make<Shape>())->fill(0xff1d3347).circle(19.5f, 23.5f, 13);
    element_ = face->put(make<ContentPicture>(Fit{.width = 25, .height = 24}), 19.5f, 23.5f);
    face->frame("TamlingBG", 37, 3, 42, 43);
    portrait_ = face->put(make<ContentPicture>(Fit{.at = Corner, .width = 36, .height = 36}), 40, 6);
    level_ = face->put(make<LevelBadge>(), 67, 33);
    name_ = face->put(make<core::Text>("", TextStyle{.size = 12}), 84, 14);
    name_->maxWidth = 144;
    xp_ = face->put(make<UIFightResultsTamlingXPBar>(132.f), 82, 21);

    empty_ = body->add(make<core::Panel>());
    empty_->icon("TrainingTamlingPanelBGEmpty", 0, 0, Corner);
    empty_->text("Capture more Tamlings!", 140, 24, 13, White)->maxWidth = 180;
}
// Only the experience bar is passed the creature here. The other parts are copied from it in
// look(), which is why they follow later changes to its level or name.
void UITrainingTamlingPanel::init(const Ref<Tamling>& creature) {
    tamling_ = creature;
    xp_->init(creature);
}
void UITrainingTamlingPanel::look(State state) {
    faded = tamling_ ? 0.6f : 1;
    face->visible = bool(tamling_);
    empty_->visible = !tamling_;
    if (tamling_) {
        element_->path = elementSign(tamling_->element.elementID);
        portrait_->path = tamling_->spriteAvatar;
        setGrey(*portrait_, tamling_->isDead);
        portrait_->color = tamling_->isDead ? dimmed : ColorTransform{};
        level_->level = tamling_->level;
        name_->text = tamling_->name;
        name_->style.color = chosen ? 0xffdde9f4 : 0xff213648;
    }
    UIBitmapButton::look(state);
}

UITrainingMyTamlings::UITrainingMyTamlings() : SlidingPane(244, 610, true) {
    const int perPage = G::condenseVerticalUI ? 4 : 5;
    // The y where the lower rows end: 263 + 50 * 5 = 513, or 463 with four rows. The background
    // and the arrows are placed from it, so they move along with the number of rows.
    const float foot = 263 + panelStep * float(perPage);
    frame("ButtonBGDarkGreen", 0, 0, 132, 60);
    text("Tamlings", 66, 19, 18, White)->style.outlineColor = Moss;
    frame("ButtonBGDarkLightBlue3Corner", 0, 37, 241, foot + 43);
    team_ = put(make<Rows>(1, 4, 0.f, panelStep), 4, 46);
    others_ = put(make<Rows>(1, perPage, 0.f, panelStep), 4, 263);
    team_->showsEmpty = others_->showsEmpty = others_->mayHaveMore = true;
    const auto arrow = [this, foot](UINavigationButton::Type type, float x) {
        const auto button = put(make<UINavigationButtonLarge>(type), x, foot + 4);
        button->scaleX = button->scaleY = 0.8f;
        return button;
    };
    others_->addArrows(arrow(UINavigationButton::PREV_ITEM, 78), arrow(UINavigationButton::NEXT_ITEM, 130));
    for (const auto& rows : {team_, others_})
        rows->signalChosen.add(this, [this](const Ref<Tamling>& creature) { selectTamling(creature); });
    auto& roster = G::player->tamlingsNew;
    // A loaded page goes into the roster and not straight into the rows, which are filled only by
    // show(). The inner callback holds a reference to the roster, so the roster must still exist
    // when the answer arrives.
    others_->signalLoadPage.add(this, [this, &roster](int page) {
        pages_.load(this, 0, page, [&roster](const Value& list) { roster.updateFromArray(list); });
    });
    roster.signalUpdated.add(this, [this] { show(); });
    roster.signalTamlingDeleted.add(this, [this](int32_t id) { deleted(id); });
    // The signals tell only of later changes, so the first filling is done by hand.
    show();
}
void UITrainingMyTamlings::show() {
    team_->show(G::player->tamlingsNew.active());
    others_->show(G::player->tamlingsNew.inactive());
}
// Both groups are told, as the creature may stand in either. The signal comes last, when selected_
// and the rows already agree.
void UITrainingMyTamlings::selectTamling(const Ref<Tamling>& creature) {
    selected_ = creature;
    team_->select(creature);
    others_->select(creature);
    signalSelected.emit(creature);
}
void UITrainingMyTamlings::deleted(int32_t playerTamlingID) {
    // Losing a creature other than the chosen one leaves the choice alone. Otherwise the roster's
    // first takes its place, and listeners hear of it as if it had been clicked.
    if (!selected_ || selected_->playerTamlingID != playerTamlingID) return;
    if (const Ref<Tamling> first = G::player->tamlingsNew.first()) selectTamling(first);
}

}  // namespace tamlings
