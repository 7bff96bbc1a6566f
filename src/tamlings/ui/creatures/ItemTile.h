// An item's picture in a lit field, 60 x 63.
//   auto tile = put(make<ItemTile>(), 6, 4);
//   tile->path = item->sprite;
#pragma once
#include "core/display/Panel.h"
#include "tamlings/display/ContentPicture.h"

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

// "Lv 10"; shows nothing for what needs no level.
class ShopPanelItemMinLevel : public core::Panel {
public:
    ShopPanelItemMinLevel();
    void init(int32_t level);

private:
    const Ref<core::Text> words_;
};

}  // namespace tamlings
