/*
 * Draws one choice of the avatar maker as a small clipped figure in a button. init() hands the
 * look to the figure, whose update signal then places it and decides between picture and "Preview
 * Unavailable". Being chosen is shown by the rim, the tick and a reddish ground.
 */
#include "tamlings/ui/player/UIPlayerAvatarPanel.h"
#include "core/display/palette.h"
#include "tamlings/ui/tooltip/TooltipManager.h"

namespace tamlings {

UIPlayerAvatarPanel::UIPlayerAvatarPanel(Shows what) : what_(what) {
    const int width = what == Outfit ? 89 : 79, height = what == Outfit ? 177 : 79;
    const float w = float(width), h = float(height);
    // At the bottom of the stack and larger than the cell, so only its border shows.
    rim_ = addAt(make<Shape>(), 0);
    rim_->fill(Ink).roundRect(-4, -4, w + 8, h + 8, 7);
    rim_->fill(Gold).roundRect(-2, -2, w + 4, h + 4, 5);
    setPicture(stretched("ContentBGDark", width, height));
    bright = {1.3f, 1.4f, 1.5f};
    const auto reddish = stretched("ContentBGDark", width, height);
    reddish->colorTransform({0, 0, width, height}, {1.5f, 0.6f, 0.6f});
    chosenPicture = reddish;
    // A chosen cell cannot be clicked again.
    offWhile = [this] { return chosen; };
    const auto window = face->put(make<core::Panel>(), 2, 2);
    window->clipped = true;
    window->scroll = {0, 0, w - 4, h - 4};
    figure_ = window->add(make<UIPlayerAvatarPreview>());
    figure_->scaleX = figure_->scaleY = what == Outfit ? 0.61f : 0.72f;
    figure_->signalUpdated.add(this, [this] {
        const Rect all = figure_->localBounds();
        // A head's cell begins at the tip of the highest hat.
        const Point feet = what_ == Outfit ? Point{44, 174} : Point{41, all.h * figure_->scaleY};
        // A head's feet point is its scaled height, which puts its upper edge at 0. Bounds 200
        // high at scale 0.72 put the lower edge at 144, and the window cuts off what lies below
        // 75.
        figure_->x = feet.x - (all.x + all.w / 2) * figure_->scaleX;
        figure_->y = feet.y - all.bottom() * figure_->scaleY;
        figure_->visible = figure_->whole();
        missing_->visible = !figure_->whole();
    });
    missing_ = face->paragraph("Preview Unavailable", w / 2, what == Outfit ? 76 : 36, 71, 10);
    missing_->visible = false;
    TooltipManager::addTooltip(this, [this] { return missing_->visible ? shown_.name : ""; });
    tick_ = face->icon("CheckmarkGreenLarge", w - 11, 9, core::Middle, 0.72f);
}
void UIPlayerAvatarPanel::init(const AvatarChoice& choice) {
    // Only the looks are compared, not the names, so an unchanged cell does not load its pictures
    // again. An empty choice clears the figure.
    if (choice == shown_) return;
    shown_ = choice;
    if (choice == AvatarChoice()) return figure_->reset();
    AvatarLook figure = choice.look;
    if (what_ == Outfit) figure.headPath = "/";  // hair would hide the collar
    figure_->init(figure);
}
void UIPlayerAvatarPanel::look(State state) {
    UIBitmapButton::look(state);
    rim_->visible = tick_->visible = chosen;
}

}  // namespace tamlings
