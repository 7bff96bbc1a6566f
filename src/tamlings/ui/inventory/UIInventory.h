// The player's inventory, by category. Some items can be used here, and boxes can be opened.
#pragma once
#include "tamlings/data/InventoryItem.h"
#include "tamlings/ui/screens/PagedView.h"
#include "tamlings/ui/screens/ScreenWindow.h"
#include "tamlings/ui/shop/UIShopCategoryTabs.h"

namespace tamlings {

class InventoryPanel : public core::Panel {
public:
    void init(const Ref<InventoryItem>& item);  // null: empty
    core::PopupWindow* screen = nullptr;
    Signal<> signalDoubted;  // the answer to a use was lost: the item may be gone

private:
    void draw(core::Panel& to);
    void use();
    Ref<InventoryItem> item_;
    Ref<core::Panel> all_;
};

class UIInventory : public ScreenWindow {
public:
    UIInventory();

private:
    void onEnter() override;
    void load();
    void layOut();
    void addTabs(const Value& tabs);
    void show();
    Ref<UIShopCategoryTabs> tabs_;
    Ref<PagedView<InventoryPanel>> grid_;
    Ref<core::Text> nothing_;
    std::string category_;
};

}  // namespace tamlings
