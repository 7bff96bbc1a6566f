#include "tamlings/ui/creatures/UIFightResultsTamlingXPBar.h"
#include <algorithm>
#include "core/ui/interfaceSound.h"
#include "tamlings/data/GameConfig.h"
#include "tamlings/data/TamlingsGlobals.h"

namespace tamlings {

constexpr float fillRate = 30;  // pixels a second

UIFightResultsTamlingXPBar::UIFightResultsTamlingXPBar(float width, int uiScale)
    : length_(width - 22 * float(uiScale)) {
    const float s = float(uiScale);
    bar_ = put(make<ProgressBar>(width - 18 * s, 12 * s, uiScale), 18 * s, 5 * s);
    icon(uiScale == 2 ? "ICON_XP_2X" : "IconXP", 0, 0, core::Corner);
    words_ = text("", (width + 21 * s) / 2, 11 * s, 10 * s, White);
    words_->maxWidth = length_ - 4 * s;
}
void UIFightResultsTamlingXPBar::init(const Ref<Tamling>& creature) {
    if (creature == tamling_) return;
    tamling_ = creature;
    if (filling_) filling_->stop();
    won_ = 0;
    full_ = false;
}

// Answers how much of the amount the creature can take until it must train.
int32_t UIFightResultsTamlingXPBar::begin(int32_t amount) {
    if (!tamling_) return 0;
    level_ = tamling_->level;
    xp_ = tamling_->xp;
    return std::clamp(amount, 0, std::max(0, tamling_->xpNeeded - xp_));
}
void UIFightResultsTamlingXPBar::addNewXP(int32_t amount) {
    const int32_t to = begin(amount);
    if (float(to) == won_) return;
    const float pixels = length_ * std::abs(float(to) - won_) / float(tamling_->xpNeeded);
    const bool grows = float(to) > won_;
    if (filling_) filling_->stop();
    filling_ =
        tween(this, pixels / fillRate, {{&won_, double(to)}}, {.ease = Ease::Linear, .alongside = true});
    filling_->then(this, [this, grows] {
        if (!grows) return;
        completed();
        signalNewBarFull.emit();
    });
}
void UIFightResultsTamlingXPBar::setNewXP(int32_t amount) {
    const int32_t to = begin(amount);
    const bool cut = filling_ && filling_->running();
    if (cut) filling_->stop();
    won_ = float(to);
    completed();
    if (cut) signalNewBarFull.emit();
}
void UIFightResultsTamlingXPBar::completed() {
    if (full_ || won_ <= 0 || xp_ + newXP() < tamling_->xpNeeded) return;
    full_ = true;
    tweenFrom(this, 1.2, {.filter = Filter::glow(0xffffffaa, 15)},
              {.ease = Ease::SineInOut, .alongside = true});
    tweenFrom(this, 0.8, {.color = ColorTransform::tint(0xffffffff, 0.9f)},
              {.ease = Ease::SineInOut, .alongside = true});
    core::playInterfaceSound("tamling_ready_train");
}

void UIFightResultsTamlingXPBar::paint(Recorder& r) {
    words_->visible = bool(tamling_);
    bar_->part = bar_->next = 0;
    if (tamling_) {
        const Tamling& t = *tamling_;
        if (t.level != level_ || t.xp != xp_) won_ = 0;
        const bool last = t.level >= TamlingsGlobals::config->tamlingLevelCap;
        const int32_t xp = t.xp + newXP();
        const bool full = t.xpNeeded > 0 && xp >= t.xpNeeded && (!won_ || full_);
        bar_->fill = full ? BarColors{} : ProgressBar::Xp;
        if (t.xpNeeded > 0 && !last) {
            const float part = 1 / float(t.xpNeeded);
            bar_->part = full ? 1 : float(t.xp) * part;
            bar_->next = won_ * part;
        }
        // The bar shines around thinly outlined words, but not through beside the slash.
        words_->style.outline = lettering(words_->style.size).outline * (full ? 0.6f : 1.6f);
        words_->text = std::to_string(xp) + "/" + std::to_string(t.xpNeeded);
        if (last) words_->text = "MAX LEVEL";
        if (full) words_->text = "READY TO TRAIN";
    }
    Panel::paint(r);
}

}  // namespace tamlings
