// An item's picture in a lit field, 60 x 63.
//   auto tile = put(make<ItemTile>(), 6, 4);
//   tile->path = item->sprite;
#pragma once
#include "tamlings/display/ContentPicture.h"
#include "tamlings/ui/creatures/LevelBadge.h"

namespace tamlings {

class ItemTile : public core::Panel {
public:
    explicit ItemTile(const char* ground = "ContentBGDarker");  // "ContentBGGold" for featured items
    std::string path;                                           // on the content server

protected:
    void paint(Recorder& recorder) override;

private:
    const Ref<ContentPicture> picture_;
};

class ShopPanelItemMinLevel : public LevelBadge {  // the level that a creature must have for an item
public:
    ShopPanelItemMinLevel();
};

}  // namespace tamlings
