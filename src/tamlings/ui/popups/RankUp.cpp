/*
 * Makes the window of a new rank, and gives the rank and its Platinum to the player while doing
 * so, before the window is shown. The layout has two heights, since an unlocked trait adds a line.
 * Until the tutorial is completed, an arrow points at the button from the moment the window has
 * entered until it closes.
 */
#include "tamlings/ui/popups/RankUp.h"
#include "platform/text/markup.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/ui/UITutorialArrowManager.h"
#include "tamlings/ui/creatures/UIPlayerAvatarPreview.h"

namespace tamlings {

using G = TamlingsGlobals;

constexpr float rankWide = 286;
static float heightOf(const TamlingsPlayerRankUp& notice) { return notice.trait ? 396 : 366; }

RankUp::RankUp(const TamlingsPlayerRankUp& notice)
    : ScreenWindow("Rank Up!", rankWide, heightOf(notice), {.tabWidth = 157}),
      okay_(heightOf(notice) / 2 + 17) {
    G::player->update(Value().set("level", notice.rank));
    G::player->change(Currency::Platinum, notice.platinum);

    const float high = heightOf(notice), more = notice.trait ? 30 : 0;
    hang(make<UILabelButtonNew>(UILabelButtonNew::DARK_LIGHT_BLUE, 90, 45, "Okay"), 98, high - 10)
        ->on(Click, this, [this] { close(); });

    const auto reason = text("", rankWide / 2 + 12, 61, 12, White);
    reason->set(markup(notice.reason));
    reason->maxWidth = 150;
    const auto done = icon("CheckmarkGreenLarge", 0, 61);
    done->setWidth(21);
    done->setHeight(20);
    // Centres mark and text as a pair: a text 100 wide lies from 105 to 205, the mark starts at
    // 143 - 62 = 81, and 81 to 205 has its middle at 143.
    done->x = rankWide / 2 - (reason->bounds().w + 24) / 2;
    done->y = 51;

    const auto figure = add(make<UIPlayerAvatarPreview>());
    // Added before init(), so that an update sent during it is not missed. The figure is made 188
    // high with its feet at 274: one that is 376 high gets a scale of 0.5.
    figure->signalUpdated.add(figure.get(), [f = figure.get()] {
        const Rect whole = f->localBounds();
        f->scaleX = f->scaleY = 188 / whole.h;
        f->x = rankWide / 2 - whole.w * f->scaleX / 2;
        f->y = 274 - whole.h * f->scaleY;
    });
    figure->init(avatarLook(*G::player));

    frame("ContentBGLight", 13, 276, 260, 82 + more);
    const auto rank = text("Your Rank is", 24, 295, 14, White, Align::Left);
    const float badge = rank->bounds().right() + 6;
    icon("RankBGSmall", badge, 279, core::Corner);
    text(std::to_string(notice.rank), badge + 13, 295, 12, White);
    frame("ContentBGDarker", 20, 312, 246, 37 + more);
    const float start = notice.trait ? 42 : 72;  // a line by itself stands further in
    icon("IconCurrencyPlatinum", start, 331, core::Middle, 0.8f);
    text("You gained " + std::to_string(notice.platinum) + " Platinum!", start + 20, 331, 12, White,
         Align::Left);
    if (notice.trait) {
        icon("TabIconTalents", 42, 361, core::Middle, 0.75f);
        text("You unlocked a new Player Trait!", 62, 361, 12, White, Align::Left);
    }
}

void RankUp::onEnter() {
    ScreenWindow::onEnter();
    if (!G::completedTutorial)
        UITutorialArrowManager::addArrow(UITutorialArrowManager::LEFT, {.offset = {50, okay_}});
}
void RankUp::close() {
    UITutorialArrowManager::removeArrow();
    ScreenWindow::close();
}

}  // namespace tamlings
