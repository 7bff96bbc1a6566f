#include "tamlings/ui/popups/RankUp.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/ui/UITutorialArrowManager.h"
#include "tamlings/ui/creatures/UIPlayerAvatarPreview.h"

namespace tamlings {

using G = TamlingsGlobals;

RankUp::RankUp(const TamlingsPlayerRankUp& notice) {
    const int32_t platinum = G::player->balance(Currency::Platinum) + notice.platinum;
    G::player->update(Value().set("level", notice.rank).set("valor", Value().set("amount", platinum)));

    constexpr float width = 286;
    const float height = notice.trait ? 396 : 366, more = notice.trait ? 30 : 0;
    corner(-width / 2, -height / 2);
    hang(make<UILabelButtonNew>(UILabelButtonNew::DARK_LIGHT_BLUE, 90, 45, "Okay"), 98, height - 10)
        ->on(Click, this, [this] { close(); });
    tab("ButtonBGDarkGreen", 6, 157, "Rank Up!");
    face->frame("ButtonBGDarkLightBlue3Corner", 0, 40, width, height - 40);
    face->frame("ContentBGDark", 13, 78, 260, 198);

    const auto reason = face->text(notice.reason, width / 2 + 12, 61, 12);
    reason->maxWidth = 150;
    const auto done = face->icon("CheckmarkGreenLarge", 0, 61);
    done->setWidth(21);
    done->setHeight(20);
    done->x = width / 2 - (reason->bounds().w + 24) / 2;
    done->y = 51;

    const auto figure = face->add(make<UIPlayerAvatarPreview>());
    figure->signalUpdated.add(figure.get(), [f = figure.get()] {
        const Rect whole = f->localBounds();
        f->scaleX = f->scaleY = 188 / whole.h;
        f->x = width / 2 - whole.w * f->scaleX / 2;
        f->y = 274 - whole.h * f->scaleY;
    });
    figure->init(avatarLook(*G::player));

    face->frame("ContentBGLight", 13, 276, 260, 82 + more);
    const auto rank = face->text("Your Rank is", 24, 295, 14, core::White, Align::Left);
    const float badge = rank->bounds().right() + 6;
    face->icon("RankBGSmall", badge, 279, core::Corner);
    face->text(std::to_string(notice.rank), badge + 13, 295, 12, core::White);
    face->frame("ContentBGDarker", 20, 312, 246, 37 + more);
    face->icon("IconCurrencyPlatinum", 42, 331, core::Middle, 0.8f);
    face->text("You gained " + std::to_string(notice.platinum) + " Platinum!", 62, 331, 12, core::Cream,
               Align::Left);
    if (notice.trait) {
        face->icon("TabIconTalents", 42, 361, core::Middle, 0.75f);
        face->text("You unlocked a new Player Trait!", 62, 361, 12, core::Cream, Align::Left);
    }
    cross(width - 14, 31);
}

void RankUp::onEnter() {
    NoticeWindow::onEnter();
    if (!G::completedTutorial)
        UITutorialArrowManager::addArrow(UITutorialArrowManager::LEFT, {.offset = {50, 190}});
}
void RankUp::close() {
    UITutorialArrowManager::removeArrow();
    NoticeWindow::close();
}

}  // namespace tamlings
