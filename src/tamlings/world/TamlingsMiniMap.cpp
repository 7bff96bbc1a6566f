/*
 * Centres a picture of the zone on the stage and marks the player on it with a red dot. Picture
 * and dot share a child that is shifted back by half the picture's size, so the dot is placed in
 * picture pixels from the top left corner. The picture comes through a callback, and only then is
 * there a button to close the map.
 */
#include "tamlings/world/TamlingsMiniMap.h"
#include <cmath>
#include "core/display/StageProxy.h"
#include "core/managers/AssetRetriever.h"
#include "tamlings/remote/paths.h"
#include "tamlings/ui/buttons/UIBasicButton.h"

namespace tamlings {

TamlingsMiniMap::TamlingsMiniMap(const Value& record)
    : content_(add(make<Container>())),
      map_(content_->add(make<Picture>())),
      marker_(content_->add(make<Shape>())) {
    name = "minimap";
    visible = false;
    marker_->fill(0xffff0000).circle(-2, -2, 4);
    record["top"].read("x", top.x);
    record["top"].read("y", top.y);
    record.read("ratio", ratio);
    core::StageProxy::resized.add(this, [this] { place(); });
    place();
    core::AssetRetriever::getImageAsset(contentPath(record["path"].text()), this,
                                        [this](const Ref<const Bitmap>& map) { show(map); });
}
void TamlingsMiniMap::place() {
    x = std::floor(core::StageProxy::width() / 2);
    y = std::floor(core::StageProxy::height() / 2);
}
void TamlingsMiniMap::show(const Ref<const Bitmap>& map) {
    // The button's place depends on the picture's size, so each call replaces it.
    if (cross_) cross_->removeFromParent();
    map_->bitmap = map ? map : Ref<const Bitmap>(make<Bitmap>(50, 50));
    const auto width = float(map_->bitmap->width()), height = float(map_->bitmap->height());
    content_->x = -std::floor(width / 2);
    content_->y = -std::floor(height / 2);
    const auto cross = add(make<UIBasicButton>());
    cross->face->icon("ButtonCloseMiniMap", 0, 0, core::Corner);
    cross->pressShift = 1;
    cross->x = content_->x + width - 17;
    cross->y = content_->y + 12;
    cross->on(Click, this, [this] { toggle(); });
    cross_ = cross;
}
void TamlingsMiniMap::setMarkerPos(Point place) {
    // World x runs right and down, world y left and down, at half the height. With ratio 0.05 the
    // place (400, 200) gives 20 and 10, so the dot lands 10 right of top and 15 below it.
    const double east = ratio * place.x, south = ratio * place.y;
    marker_->x = top.x + float(std::trunc(east - south));
    marker_->y = top.y + float(std::trunc((east + south) / 2));
}

}  // namespace tamlings
