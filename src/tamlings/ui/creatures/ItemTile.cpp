/*
 * Draws an item's picture over a lit frame, and gives a level badge its tooltip for shops.
 */
#include "tamlings/ui/creatures/ItemTile.h"
#include "tamlings/ui/tooltip/TooltipManager.h"

namespace tamlings {

ItemTile::ItemTile(const char* ground)
    : picture_(make<ContentPicture>(core::RemotePicture::Fit{.maxWidth = 54, .maxHeight = 54})) {
    frame(ground, 0, 0, 60, 63);
    icon("ItemLight", 30, 31);
    put(picture_, 30, 31);
}
void ItemTile::paint(Recorder& recorder) {
    // Copied before Panel::paint, so callers can change path at any time.
    picture_->path = path;
    Panel::paint(recorder);
}

ShopPanelItemMinLevel::ShopPanelItemMinLevel() {
    TooltipManager::addTooltip(this, "Tamling Level Requirement", TooltipManager::Above);
}

}  // namespace tamlings
