/*
 * Shows the player's feats in two lists, one for those in progress and one for those completed,
 * with a switch for each. A list is made when it is first shown, asks the server for its own feats
 * and is then kept, so going back to it sends no new request. The list owns the feats, and its
 * rows only receive pointers to them.
 */
#include "tamlings/ui/lorebook/UILoreBookPageMyFeats.h"
#include <algorithm>
#include <cmath>
#include "core/utils/BitmapUtils.h"
#include "platform/text/markup.h"
#include "tamlings/ui/ask.h"
#include "tamlings/ui/buttons/OneOf.h"
#include "tamlings/ui/tooltip/TooltipManager.h"

namespace tamlings {

UILoreBookFeatSummary::UILoreBookFeatSummary() {
    scaleX = scaleY = 0.96f;
    icon("UILoreBookFeatSummaryMC", 0, 0, core::Corner);
    picture_ = put(make<ContentPicture>(core::RemotePicture::Fit{.width = 56, .height = 56}), 41, 43);
    name_ = plain("", 86, 20, 17, Brown);
    description_ = plain("", 86, 42, 13, Tan);
    name_->maxWidth = description_->maxWidth = 186;
    // The tint changes the bitmap in place, so it is applied to a clone and not to the picture
    // that was handed out.
    const auto bar = picture("FeatProgressFill")->clone();
    core::tintGreyscaleOverlay(*bar, 0xffff9900);
    progress_ = put(make<Picture>(bar), 86, 63);
    progress_->clipped = true;
    currency_ = put(make<Picture>(), 0, 32);
    amount_ = text("", 322, 61, 16, White);
    // The text is read when the tooltip asks for it, so one registration serves each feat that
    // init() puts into this row.
    TooltipManager::addTooltip(this, [this] { return progressText_; });
}
void UILoreBookFeatSummary::init(const TamlingsFeat* feat) {
    if (!feat) return;
    picture_->path = feat->spriteBook;
    name_->set(markup(feat->name));
    description_->set(markup(feat->description));
    progressText_ = markup(feat->progressText);
    // The full bar is 180 wide. The share is clamped first, so 0.333 gives 59, and 1.2 gives 180
    // instead of running past the end.
    const float filled = std::floor(180 * float(std::clamp(feat->progressPercentage, 0.0, 1.0)));
    progress_->scroll = {0, 0, 0, 12};
    tween(progress_.get(), 0.4, {{&progress_->scroll.w, filled}});

    // Feats pay in these three. Anything else has only its number.
    const Currency paid = feat->reward ? currencyOf(feat->reward->type) : Currency::None;
    // The row may have shown another feat before, so an unknown or missing reward has to clear the
    // icon.
    const bool known = paid == Currency::Gold || paid == Currency::Platinum || paid == Currency::Gems;
    currency_->bitmap = known ? picture(currencyInfo(paid).icon) : nullptr;
    // Centres the icon on (322, 32), in whole pixels: a width of 25 puts it at 310. The bitmap
    // must be set before its size is read.
    currency_->x = 322 - std::floor(currency_->width() / 2);
    currency_->y = 32 - std::floor(currency_->height() / 2);
    amount_->text = feat->reward ? std::to_string(feat->reward->count) : "";
}

namespace {
class Switch : public PageButton {  // between the two lists
public:
    explicit Switch(const char* label) {
        setPicture(stretched("ButtonBGCapture", 170, 42));
        chosenPicture = stretched("ButtonBGOrange", 170, 42);
        face->text(label, 85, 19, 17, White)->style.outlineColor = 0xff401302;
        offWhile = [this] { return chosen; };
    }
};

class FeatList : public PagedView<UILoreBookFeatSummary> {
public:
    explicit FeatList(int which) : PagedView(1, left + right, 0.f, 90.f) {
        // The view stacks all nine rows 90 apart in one column; those from the fifth on move to
        // the right page. The fifth goes from 360 to -56, higher than the first row on the left,
        // which has the switches above it.
        for (size_t i = left; i < left + right; ++i) {
            cells[i]->x = 408;
            cells[i]->y -= 56 + 90 * left;
        }
        addArrows(put(pageArrow(false), 9, 384), put(pageArrow(true), 329, 384));
        ask(this, "/book/achievements/" + std::to_string(which),
            {.fills = true, .failText = unreadable, .ok = [this, which](const Value& data) {
                 take(data["achievements"]);
                 if (feats_.empty())
                     plain(which ? "Your first feat is still ahead of you."
                                 : "You have done everything there is to do!",
                           181, 122, 16, Brown, Align::Center, 300);
             }});
    }

private:
    static constexpr int left = 4, right = 5;  // rows on the left page, below the switches; on the right page
    void take(const Value& told) {
        // All feats are stored before the first pointer is taken, because a growing vector moves
        // its elements and would leave earlier pointers dangling. For the same reason feats_ must
        // not change while rows are shown.
        for (const Value& feat : told.items()) feats_.emplace_back(feat);
        std::vector<const TamlingsFeat*> rows;
        for (const TamlingsFeat& feat : feats_) rows.push_back(&feat);
        show(rows);
    }
    std::vector<TamlingsFeat> feats_;
};
}  // namespace

UILoreBookPageMyFeats::UILoreBookPageMyFeats() {
    // The order of the labels counts: the position is the number that reaches show(), the index
    // into lists_ and the last part of the request's path.
    std::vector<Ref<Switch>> switches;
    for (const char* label : {"In Progress", "Completed"})
        switches.push_back(put(make<Switch>(label), 42 + 178 * float(switches.size()), 50));
    make<OneOf>(switches)->signalChosen.add(this, [this](int which) { show(which); });
    show(0);
}
void UILoreBookPageMyFeats::show(int which) {
    if (!lists_[which]) lists_[which] = put(make<FeatList>(which), 39, 108);
    // A list that was left on a later page starts at its first page again.
    lists_[which]->goTo(0);
    for (const auto& list : lists_)
        if (list) list->visible = list == lists_[which];
}

}  // namespace tamlings
