/*
 * Builds two pages from the player's checklist: one with a count for each evolution, and a
 * scrolling table with a row for each species and a column for each of its four forms. The first
 * is laid out once and reads its counts through functions. The table is rebuilt by fill(), which
 * load() calls at once and then at each signalUpdate of the checklist.
 */
#include "tamlings/ui/player/pages.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/ui/buttons/UILabelButtonNew.h"
#include "tamlings/ui/creatures/AvatarTile.h"
#include "tamlings/ui/scrollbar/UIScrollbar.h"
#include "tamlings/ui/tooltip/TooltipManager.h"

namespace tamlings {
using G = TamlingsGlobals;

UIPlayerPageRank::UIPlayerPageRank() : UIPlayerPage(266, 316) {
    const auto more = behind->put(
        make<UILabelButtonNew>(UILabelButtonNew::DARK_LIGHT_BLUE, 183, 47, "View Breakdown"), 44, 309);
    more->inverted = true;
    more->label->y += 2;
    more->on(Click, this, [this] { signalOpenPage.emit(Checklist); });
    addBadge(135);
    for (int i = 0; i < 4; ++i) {
        const float y = 41 + 47 * float(i);
        sheet->frame("ContentBG", 44, y, 183, 40);
        sheet->text("Evolution " + std::to_string(i + 1) + " Tamlings", 54, y + 20, 10, White, Align::Left)
            ->maxWidth = 120;
        // i is captured by value, because the function is used after the loop has ended.
        sheet
            ->text([i] { return std::to_string(G::player->checklist.numEvo[i]); }, 217, y + 20, 18, White,
                   Align::Right)
            ->maxWidth = 40;
    }
    sheet->plain("Increase your Rank every time you capture or evolve a new Tamling.", 135, 263, 10, Slate,
                 Align::Center, 195);
}

UIPlayerPageTamlings::UIPlayerPageTamlings() : UIPlayerPage(384, 316) {
    addBadge(194);
    for (int i = 0; i < 4; ++i)
        sheet->plain("Evo " + std::to_string(i + 1), 111 + 60 * float(i), 52, 10, Slate, Align::Center);
    sheet->frame("ContentBGDark", 38, 62, 290, 216);
    list_ = sheet->put(make<core::Panel>(), 44, 64);
    sheet->plain("A breakdown of every Tamling you have captured and evolved.", 194, 292, 10, Slate,
                 Align::Center, 230);
}
// Fills the table from the data at hand before listening, since the signal tells only of later
// changes.
void UIPlayerPageTamlings::load() {
    fill();
    G::player->checklist.signalUpdate.add(this, [this] { fill(); });
}
void UIPlayerPageTamlings::fill() {
    list_->removeAll();
    float y = 0;
    for (const auto& kind : G::player->checklist.sorted()) {
        bool had = false;
        for (int i = 0; i < 4; ++i) {
            const float x = 39 + 60 * float(i);
            list_->frame(kind->evo[i] ? "ContentBGLight" : "ContentBGDarker", x + 3, y + 6, 55, 32);
            if (kind->evo[i]) list_->icon("CheckmarkGreenLarge", x + 31, y + 20, core::Middle, 0.85f);
            had |= kind->evo[i];
        }
        const auto tile = list_->put(make<UISimpleTamlingButton>(38), 0, y + 3);
        // A species that was had in some form counts as known even if `seen` is not set. This
        // gives three looks: had is shown plainly, only seen is darkened, and neither shows
        // "unknown" without a tooltip.
        const bool known = kind->seen || had;
        tile->init(known ? kind->avatar : "unknown");
        if (known && !had) tile->color = ColorTransform{0.45f, 0.55f, 0.65f};
        if (known) TooltipManager::addTooltip(tile.get(), kind->name);
        y += 43;
    }
    // fill() runs repeatedly, so the bar is made once and kept, but linked again after each
    // rebuild of the list.
    if (!bar_) bar_ = sheet->put(make<UIScrollbar>(212), 339, 49);
    bar_->linkContent(list_, 277, 212);
}

}  // namespace tamlings
