#include "tamlings/ui/lorebook/UILoreBookPageMyFeats.h"
#include <algorithm>
#include <cmath>
#include "core/utils/format.h"
#include "tamlings/ui/ask.h"
#include "tamlings/ui/buttons/OneOf.h"
#include "tamlings/ui/buttons/UINavigationButton.h"
#include "tamlings/ui/tooltip/TooltipManager.h"

namespace tamlings {

constexpr float barWidth = 180;

UILoreBookFeatSummary::UILoreBookFeatSummary() {
    scaleX = scaleY = 0.96f;
    icon("UILoreBookFeatSummaryMC", 0, 0, core::Corner);
    picture_ = put(make<ContentPicture>(core::RemotePicture::Fit{.width = 56, .height = 56}), 41, 43);
    name_ = plain("", 86, 20, 17, Brown);
    description_ = plain("", 86, 42, 13, Tan);
    name_->maxWidth = description_->maxWidth = 186;
    progress_ = put(make<Shape>(), 86, 63);
    progressText_ = text("", 86 + barWidth / 2, 69, 11, White);
    currency_ = put(make<Picture>(), 0, 32);
    amount_ = text("", 322, 61, 16, White);
    TooltipManager::addTooltip(this, [this] { return progressText_->text; });
}
void UILoreBookFeatSummary::init(const TamlingsFeat* feat) {
    if (!feat) return;
    picture_->path = feat->spriteBook;
    name_->text = feat->name;
    description_->text = feat->description;
    progressText_->text = feat->progressText;
    const float filled = std::floor(barWidth * float(std::clamp(feat->progressPercentage, 0.0, 1.0)));
    progress_->clear();
    progress_->fill(0xfff09a2a).roundRect(0, 0, filled, 12, 4);
    progress_->fill(0xffffd25a).roundRect(0, 0, filled, 6, 3);
    progress_->scaleX = 0;
    tween(progress_, 0.4, {.scaleX = 1});

    const std::string_view sign = feat->reward ? currencyInfo(currencyOf(feat->reward->type)).icon : "";
    currency_->bitmap = sign.empty() ? nullptr : picture(sign);
    currency_->x = 322 - std::floor(currency_->width() / 2);
    currency_->y = 32 - std::floor(currency_->height() / 2);
    amount_->text = feat->reward ? core::formatNumber(feat->reward->count) : "";
}

UILoreBookPageMyFeats::UILoreBookPageMyFeats() {
    for (const char* label : {"In Progress", "Completed"})
        toggles_.push_back(put(make<UILabelButtonNew>(UILabelButtonNew::CAPTURE, 170, 42, label, 17.f),
                               42 + 178 * float(toggles_.size()), 50));
    make<OneOf>(toggles_)->signalChosen.add(this, [this](int which) { show(which); });

    // Four rows below the switches, and five on the right page, which begin higher.
    constexpr int left = 4, right = 5;
    rows_ = put(make<PagedView<UILoreBookFeatSummary>>(1, left + right, 0.f, 90.f), 39, 108);
    for (size_t i = left; i < left + right; ++i) {
        rows_->cells[i]->x = 408;
        rows_->cells[i]->y -= 56 + 90 * left;
    }
    rows_->addArrows(rows_->put(make<UINavigationButton>(UINavigationButton::PREV_ITEM), 9, 384),
                     rows_->put(make<UINavigationButton>(UINavigationButton::NEXT_ITEM), 329, 384));
    show(0);
}
void UILoreBookPageMyFeats::show(int which) {
    shown_ = which;
    for (int i = 0; i < int(toggles_.size()); ++i)
        toggles_[size_t(i)]->setType(i == which ? UILabelButtonNew::ORANGE : UILabelButtonNew::CAPTURE);
    if (instead_) remove(instead_);
    instead_ = nullptr;

    const Feats& list = lists_[size_t(which)];
    std::vector<const TamlingsFeat*> feats;
    for (const TamlingsFeat& feat : list.feats) feats.push_back(&feat);
    rows_->showFromStart(feats);
    if (!list.asked) load(which);
    if (!list.loaded || !feats.empty()) return;
    instead_ = add(make<core::Panel>());
    instead_->plain(
        which ? "Your first feat is still ahead of you." : "There is nothing left that you have not done!",
        220, 230, 16, Brown, Align::Center, 300);
}
void UILoreBookPageMyFeats::load(int which) {
    Feats& list = lists_[size_t(which)];
    list.asked = true;
    ask(this, "/book/achievements/" + std::to_string(which),
        {.lock = rows_.get(),
         .failText = "",
         .ok =
             [this, &list, which](const Value& data) {
                 for (const Value& feat : data["achievements"].items()) list.feats.emplace_back(feat);
                 list.loaded = true;
                 if (shown_ == which) show(which);
             },
         .failed =
             [this, &list, which](const Value& data) {
                 list.asked = false;  // the switch asks again
                 if (shown_ != which) return;
                 if (instead_) remove(instead_);
                 instead_ = add(unreadable(data));
             }});
}

}  // namespace tamlings
