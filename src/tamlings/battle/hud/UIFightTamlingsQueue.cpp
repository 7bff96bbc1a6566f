/*
 * Keeps its own list of a side's team in fighting order, with the fighter at index 0, and shows
 * either that one with its status icons or, under the pointer, everyone. A death or a call of
 * switchTamlings() reorders lineUp_, and show() then hands the panels their creatures anew. The
 * panels themselves stay in place, so lineUp_ must keep its length once the constructor has run.
 */
#include "tamlings/battle/hud/UIFightTamlingsQueue.h"
#include <algorithm>
#include "core/ui/buttons/UITextButton.h"

namespace tamlings::battle {

constexpr float queueWide = 150;
static int infoHeight(bool showXP) { return showXP ? 90 : 71; }

UIFightTamlingInfo::UIFightTamlingInfo(bool showXP)
    : ground_(add(make<Picture>())),
      light_(stretched("ButtonBGDarkLightBlue", int(queueWide), infoHeight(showXP))),
      dark_(stretched("ContentBGDark", int(queueWide), infoHeight(showXP))) {
    tile_ = put(make<UIFightResultsTamlingAvatar>(), 8, 6);
    name_ = text("", 55, 17, 15, White, Align::Left);
    name_->maxWidth = 88;
    element_ =
        put(make<ContentPicture>(core::RemotePicture::Fit{.at = core::Corner, .width = 19, .height = 19}), 54,
            28);
    level_ = text("", 77, 38, 13, Gold, Align::Left);
    health_ = put(make<UIFightResultsTamlingHealthBar>(134.f, true), 8, 51);
    if (showXP) xp_ = put(make<UIFightResultsTamlingXPBar>(114.f), 26, 67);
    pointer = pointerChildren = false;
}
void UIFightTamlingInfo::init(const Ref<Tamling>& creature) {
    tamling_ = creature;
    tile_->init(creature);
    health_->init(creature);
    if (xp_) xp_->init(creature);
}
void UIFightTamlingInfo::paint(Recorder& recorder) {
    // Background, name, colour and level are read afresh at each paint, so a death or a new level
    // appears without another init(). They must be set before Panel::paint() draws the children.
    ground_->bitmap = fights ? light_ : dark_;
    if (tamling_) {
        name_->text = tamling_->name;
        name_->style.color = tamling_->isDead ? Faint : White;
        element_->path = elementSign(tamling_->element.elementID);
        level_->text = "Lv " + std::to_string(tamling_->level);
    }
    Panel::paint(recorder);
}

UIFightTamlingsQueue::UIFightTamlingsQueue(const TamlingsPlayer& side, const FightConfig& config)
    : lineUp_(side.tamlingsNew.active()) {
    const bool xp = config.hasSummaries();
    statuses_ = xp ? make<StatusIconHolder>(36.f, 3) : make<StatusIconHolder>();
    put(statuses_, xp ? 33 : 15, float(infoHeight(xp)));
    active_ = add(make<UIFightTamlingInfo>(xp));  // new icons come out from behind it

    const float step = side.isNPC && !config.battleArena && !config.boss ? 85 : 100;
    for (size_t i = 0; i < lineUp_.size(); ++i) {
        list_.push_back(put(make<UIFightTamlingInfo>(xp || !side.isNPC), 0, step * float(i)));
        lineUp_[i]->signalBattle.add(this, [this](BattleTamlingEvent event) {
            if (event == BattleTamlingEvent::TAMLING_DIED) died();
        });
    }
    // Without this area nothing calls showAll(true), so the list stays hidden.
    if (!(config.isZir() && side.isNPC)) {  // the team of the final boss is a secret
        const auto area = add(make<core::UIInvisibleButton>(queueWide + 6, float(infoHeight(xp))));
        area->on(Over, this, [this] { showAll(true); });
        area->on(Out, this, [this] { showAll(false); });
    }
    showAll(false);
    show();
}
void UIFightTamlingsQueue::showAll(bool yes) {
    active_->visible = statuses_->visible = !yes;
    for (auto& info : list_) info->visible = yes;
}
void UIFightTamlingsQueue::show() {
    if (lineUp_.empty()) return;
    statuses_->init(lineUp_[0]);
    active_->init(lineUp_[0]);
    for (size_t i = 0; i < list_.size(); ++i) {
        list_[i]->init(lineUp_[i]);
        list_[i]->fights = !i;
    }
}

// The fighter has died. It is always the first of lineUp_.
void UIFightTamlingsQueue::died() {
    // With a single creature there is nobody to bring forward.
    if (lineUp_.size() < 2) return;
    const Ref<Tamling> dead = lineUp_[0];
    // died() acts on whoever stands first, so a second report from this creature would wrongly
    // send its successor to the back.
    dead->signalBattle.remove(this);
    lineUp_.erase(lineUp_.begin());
    // Some may already have fainted before the fight.
    const auto next = std::ranges::find_if(lineUp_, [](auto& t) { return !t->isDead; });
    // Brings the first living one forward and keeps the order of the rest. With A dying, B fainted
    // and C, D alive, the line B, C, D becomes C, B, D, and then C, B, D, A. If all are dead, the
    // order stays.
    if (next != lineUp_.end()) std::rotate(lineUp_.begin(), next, next + 1);
    lineUp_.push_back(dead);
    show();
}
void UIFightTamlingsQueue::switchTamlings(const Ref<Tamling>& fighter) {
    const auto place = std::ranges::find(lineUp_, fighter);
    // A creature that is not in the team, or already fights, changes nothing; the panels are only
    // refreshed.
    if (place == lineUp_.end() || place == lineUp_.begin()) return show();
    const Ref<Tamling> leaves = lineUp_[0];
    lineUp_.erase(place);
    lineUp_[0] = fighter;
    // The one that leaves goes behind the last one that can still fight.
    const auto living =
        std::find_if(lineUp_.rbegin(), lineUp_.rend() - 1, [](auto& t) { return !t->isDead; });
    // base() points just behind the one found. When A leaves for C in A, B, C, D with D dead, the
    // line is C, B, D, B is found, and the result is C, B, A, D. The search leaves out index 0; if
    // it finds nobody, base() is index 1, right behind the new fighter.
    lineUp_.insert(living.base(), leaves);
    show();
}

}  // namespace tamlings::battle
