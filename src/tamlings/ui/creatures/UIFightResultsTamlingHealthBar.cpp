/*
 * Paints a creature's health as a bar, a heart and optional numbers. init only stores the
 * creature; paint reads its health afresh and picks one of three bands, which gives both the
 * colours and the heart.
 */
#include "tamlings/ui/creatures/UIFightResultsTamlingHealthBar.h"
#include "core/utils/format.h"

namespace tamlings {

UIFightResultsTamlingHealthBar::UIFightResultsTamlingHealthBar(float width, bool showText, int uiScale)
    : showText(showText), scale_(uiScale) {
    const float s = float(uiScale);
    // The heart gets the first 16 units: a width of 84 at scale 1 leaves a bar of 68, with numbers
    // at most 62 wide that end at 78.
    bar_ = put(make<ProgressBar>(width - 16 * s, 9 * s, uiScale, 1.f), 16 * s, 4 * s);
    heart_ = add(make<Picture>());
    numbers_ = text("", width - 6 * s, 13 * s, 9 * s, White, Align::Right);
    numbers_->maxWidth = width - 22 * s;
    numbers_->style.outline *= 1.6f;  // or the bar would show beside the slash and the last digit
}
void UIFightResultsTamlingHealthBar::paint(Recorder& recorder) {
    heart_->visible = bool(tamling_);
    numbers_->visible = tamling_ && showText;
    bar_->part = 0;
    if (tamling_) {
        const int32_t now = tamling_->currentHealth, full = tamling_->maxHealth();
        // A maximum of 0 counts as no health, which avoids dividing by zero.
        const float part = full > 0 ? float(now) / float(full) : 0;
        bar_->part = part;
        struct Band {
            float above;
            BarColors fill;
            const char *heart, *large;
        };
        static constexpr Band bands[] = {
            {0.66f, {0xff1e8547, 0xffadd41e, true}, "IconHealthHigh", "ICON_HEALTH_HIGH_2X"},
            {0.33f, {0xffff5906, 0xffffce00, true}, "IconHealthMedium", "ICON_HEALTH_MEDIUM_2X"},
            {-1e9f, {0xffec1c24, 0xffff5906, true}, "IconHealthLow", "ICON_HEALTH_LOW_2X"}};
        // Goes from the highest band down, and a limit belongs to the band below it: 67 of 100 is
        // green, 66 yellow, 33 red. The last limit is far below zero, so the search ends.
        const Band* band = bands;
        while (part <= band->above) ++band;
        bar_->fill = band->fill;
        heart_->bitmap = picture(scale_ == 2 ? band->large : band->heart);
        numbers_->text = core::formatNumber(now) + "/" + core::formatNumber(full);
    }
    Panel::paint(recorder);
}

}  // namespace tamlings
