/*
 * Shows a creature's XP with newly won XP on top. addNewXP lets won_ run to its goal and setNewXP
 * puts it there at once; both first remember the record, so that paint can tell when it has
 * changed. completed celebrates a full bar, and full_ keeps that from repeating until init gets
 * another creature.
 */
#include "tamlings/ui/creatures/UIFightResultsTamlingXPBar.h"
#include <algorithm>
#include "core/ui/interfaceSound.h"
#include "tamlings/data/GameConfig.h"
#include "tamlings/data/TamlingsGlobals.h"

namespace tamlings {

constexpr float fillRate = 30;  // pixels a second
constexpr BarColors earned{0xff344aea, 0xff3496ea, true}, fresh{0xff5effdd, 0xffc7f3c9, true},
    complete{0xffffbf3c, 0xffffe79b, true};

// With a width of 100 at scale 1 the bar starts at 20 and is 80 wide, length_ is 78 and the words
// get at most 74.
UIFightResultsTamlingXPBar::UIFightResultsTamlingXPBar(float width, int uiScale)
    : length_(width - 22 * float(uiScale)) {
    const float s = float(uiScale);
    bar_ = put(make<ProgressBar>(width - 20 * s, 9 * s, uiScale, 1.f), 20 * s, 6 * s);
    bar_->nextFill = fresh;
    icon(uiScale == 2 ? "ICON_XP_2X" : "IconXP", 0, 0, core::Corner);
    words_ = text("", width - 6 * s, 15 * s, 9 * s, White, Align::Right);
    words_->maxWidth = length_ - 4 * s;
    words_->style.outline *= 1.6f;  // or the bar would show between the letters and after the last
}
void UIFightResultsTamlingXPBar::init(const Ref<Tamling>& creature) {
    // The same creature again keeps its won XP and a running tween.
    if (creature == tamling_) return;
    tamling_ = creature;
    if (filling_) filling_->stop();
    won_ = 0;
    full_ = false;
}

// When level or XP no longer match these, paint sets won_ to 0, or XP already added to the record
// would be counted twice.
void UIFightResultsTamlingXPBar::rememberRecord() {
    level_ = tamling_ ? tamling_->level : 0;
    xp_ = tamling_ ? tamling_->xp : 0;
}
// Cuts an amount to what the creature still lacks: at 80 of 100 XP, 50 becomes 20, and a negative
// amount 0. The inner max keeps the upper limit from falling below the lower one, which std::clamp
// forbids.
int32_t UIFightResultsTamlingXPBar::untilTraining(int32_t amount) const {
    return tamling_ ? std::clamp(amount, 0, std::max(0, tamling_->xpNeeded - tamling_->xp)) : 0;
}
void UIFightResultsTamlingXPBar::addNewXP(int32_t amount) {
    rememberRecord();
    const int32_t to = untilTraining(amount);
    if (float(to) == won_) return;
    // The time follows the distance on the bar: 100 of 300 XP on a length of 90 is 30 pixels, so
    // one second.
    const float pixels = length_ * std::abs(float(to) - won_) / float(tamling_->xpNeeded);
    const bool grows = float(to) > won_;
    if (filling_) filling_->stop();
    filling_ =
        tween(this, pixels / fillRate, {{&won_, double(to)}}, {.ease = Ease::Linear, .alongside = true});
    filling_->then(this, [this, grows] {
        // A bar that shrinks to a smaller amount ends without celebration or signal.
        if (!grows) return;
        completed();
        signalNewBarFull.emit();
    });
}
void UIFightResultsTamlingXPBar::setNewXP(int32_t amount) {
    rememberRecord();
    const int32_t to = untilTraining(amount);
    const bool cut = filling_ && filling_->running();
    if (cut) filling_->stop();
    won_ = float(to);
    completed();
    // Sent here when a running tween was cut short, in place of the signal from its end.
    if (cut) signalNewBarFull.emit();
}
void UIFightResultsTamlingXPBar::completed() {
    // won_ is tested before tamling_ is read: without a creature untilTraining gives 0, so
    // setNewXP gets no further than this.
    if (full_ || won_ <= 0 || xp_ + newXP() < tamling_->xpNeeded) return;
    full_ = true;
    tweenFrom(this, 1.2, {.filter = Filter::glow(0x80ffffaa, 15)},
              {.ease = Ease::SineInOut, .alongside = true});
    tweenFrom(this, 0.8, {.color = ColorTransform::tint(0xffffffff, 0.9f)},
              {.ease = Ease::SineInOut, .alongside = true});
    core::playInterfaceSound("tamling_ready_train");
}

void UIFightResultsTamlingXPBar::paint(Recorder& recorder) {
    words_->visible = bool(tamling_);
    bar_->part = bar_->next = 0;
    if (tamling_) {
        const Tamling& creature = *tamling_;
        if (creature.level != level_ || creature.xp != xp_) won_ = 0;
        const bool last = creature.level >= TamlingsGlobals::config->tamlingLevelCap;
        const int32_t xp = creature.xp + newXP();
        // While won XP is still running in, the bar doesn't count as full until completed has set
        // full_. With nothing won, the record alone decides.
        const bool full = creature.xpNeeded > 0 && xp >= creature.xpNeeded && (!won_ || full_);
        bar_->fill = full ? complete : earned;
        // At the level cap, or when xpNeeded is 0, both parts stay 0 and nothing is divided.
        // Otherwise 50 of 200 XP with 30 won gives a part of 0.25 and a next of 0.15.
        if (creature.xpNeeded > 0 && !last) {
            const float part = 1 / float(creature.xpNeeded);
            bar_->part = full ? 1 : float(creature.xp) * part;
            bar_->next = won_ * part;
        }
        words_->text = std::to_string(xp) + "/" + std::to_string(creature.xpNeeded);
        if (last) words_->text = "MAX LEVEL";
        if (full) words_->text = "READY TO TRAIN";
    }
    Panel::paint(recorder);
}

}  // namespace tamlings
