/*
 * Draws portraits in framed button tiles. When the button updates its look, AvatarTile::look calls
 * the subclass's show, which reads the current record and sets portrait, level and dead_; look
 * then colours the window accordingly. The init methods that take a record only store it and
 * disable the tile when it is null.
 */
#include "tamlings/ui/creatures/AvatarTile.h"
#include "tamlings/display/looks.h"
#include "tamlings/data/GameConfig.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/ui/tooltip/TooltipManager.h"

namespace tamlings {

AvatarTile::AvatarTile(std::string_view frame, int width, int height, Rect window)
    : UIBitmapButton(stretched(frame, width, height)),
      window_(face->put(make<core::Panel>(), window.x, window.y)),
      portrait_(window_->add(make<ContentPicture>(
          core::RemotePicture::Fit{.at = core::Corner, .width = window.w, .height = window.h}))),
      unknown_(window_->icon("TamlingUnknown", 0, 0, core::Corner)) {
    unknown_->setWidth(window.w);
    unknown_->setHeight(window.h);
    hand = sounds = resetOnRemoved = pressIn = false;
    faded = 1;
    bright = {};
}
void AvatarTile::setPortrait(const std::string& path, bool anywhere) {
    unknown_->visible = path == "unknown";
    portrait_->anywhere = anywhere;
    portrait_->path = unknown_->visible ? "" : path;
}
void AvatarTile::look(State state) {
    // Comes first because it may change dead_, on which the colours below depend.
    show();
    UIBitmapButton::look(state);
    setGrey(*window_, dead_);
    window_->color = dead_ ? dimmed : ColorTransform{};
    // Multiplied onto the colour just set, so a fainted creature stays dimmed under the pointer.
    // Since that colour is set anew each time, the brightening can't build up.
    if (state == State::Over || state == State::Down) window_->color = hovered * window_->color;
}

TamlingAvatar::TamlingAvatar(bool showDead)
    : AvatarTile("ContentBGDarker", 58, 62, {4, 6, 50, 50}),
      showDead_(showDead),
      level_(face->put(make<LevelBadge>(), 46, 48)) {
    TooltipManager::addTooltip(this, [this] { return tamling_ ? tamling_->name : ""; });
    // A new tile starts empty and disabled until init gets a creature.
    init(nullptr);
}
void TamlingAvatar::init(const Ref<Tamling>& creature) {
    tamling_ = creature;
    setDisabled(!creature);
}
void TamlingAvatar::show() {
    level_->visible = bool(tamling_);
    level_->level = tamling_ ? tamling_->level : 0;
    dead_ = showDead_ && tamling_ && tamling_->isDead;
    setPortrait(tamling_ ? tamling_->spriteAvatar : "");
}

UIFightResultsTamlingAvatar::UIFightResultsTamlingAvatar()
    : AvatarTile("TamlingBG", 41, 42, {3, 3, 35, 35}), level_(face->put(make<LevelBadge>(), 29, 29)) {
    window_->addAt(make<Box>(35.f, 35.f, Color(0xff000000)), 0);  // behind the portrait
    TooltipManager::addTooltip(this, [this]() -> std::string {
        // Must come before grown, which reads tamling_ without a check. The texts are chosen when
        // the tooltip asks, so the public flags can be changed after construction.
        if (!tamling_) return "";
        if (!useEvoName) return tamling_->name;
        if (!useNextEvo) return tamling_->evolutionName;
        return grown() ? "??????" : tamling_->nextEvolutionName;
    });
    init(nullptr);
}
void UIFightResultsTamlingAvatar::init(const Ref<Tamling>& creature) {
    tamling_ = creature;
    setDisabled(!creature);
}
bool UIFightResultsTamlingAvatar::grown() const {
    return tamling_->level > TamlingsGlobals::config->tamlingLastEvoLevel;
}
void UIFightResultsTamlingAvatar::show() {
    level_->visible = showLevel;
    if (!tamling_) return setPortrait("");
    level_->level = tamling_->level;
    dead_ = showDead && tamling_->isDead;
    if (!useNextEvo) return setPortrait(tamling_->spriteAvatar);
    setPortrait(grown() ? "unknown" : tamling_->nextEvolutionAvatar);
}

// The window leaves a border of 3 at the left and top: a size of 40 gives a portrait of 34 x 33.
UISimpleTamlingButton::UISimpleTamlingButton(int size)
    : AvatarTile("TamlingBG", size, size, {3, 3, float(size - 6), float(size - 7)}) {}

FriendAvatar::FriendAvatar(bool fullName)
    : AvatarTile("ContentBGDarker", 58, 62, {4, 6, 50, 50}), fullName_(fullName) {
    // Reads friend_ when asked, so the name follows a later init.
    TooltipManager::addTooltip(this, [this]() -> std::string {
        if (!friend_) return "";
        return fullName_ ? friend_->name : friend_->firstName;
    });
    init(nullptr);
}
void FriendAvatar::init(const Ref<TamlingsFriend>& person) {
    friend_ = person;
    setDisabled(!person);
}
void FriendAvatar::show() { setPortrait(friend_ ? friend_->avatar : "", true); }

}  // namespace tamlings
