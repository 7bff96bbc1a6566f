// All shops of the game: the same window with different tabs and goods.
//   PopupWindowManager::addPopups(make<UIShop>(UIShop::Items, "sell"));
#pragma once
#include <map>
#include "tamlings/ui/screens/PagedView.h"
#include "tamlings/ui/screens/ScreenWindow.h"
#include "tamlings/ui/shop/ShopPanel.h"
#include "tamlings/ui/shop/UIShopCategoryTabs.h"

namespace tamlings {

class UIShop : public ScreenWindow {
public:
    enum Type : uint8_t { Items, Magic, Tamlings, Relics, Currencies };
    explicit UIShop(Type type, const std::string& tab = {});  // "": the first tab
    // Switches to another tab. Returns false if this is a different shop.
    bool turnTo(Type type, std::string_view tab);

private:
    struct Counter;
    struct About;
    static const About shops[];
    void onEnter() override;
    void load();
    void sort(const Value& items);  // by tab
    void open(const std::string& tab);
    void show();

    const About& about_;
    const Ref<ShopItemInventory> owned_ = make<ShopItemInventory>();
    std::map<std::string, std::vector<Ref<ShopItem>>, std::less<>> offers_;  // by tab
    Ref<UIShopCategoryTabs> tabs_;
    const Ref<core::Panel> shelf_ = make<core::Panel>();  // stays when another tab brings another grid
    Ref<PagedView<ShopPanel>> grid_;
    const Ref<core::Text> nothing_;
    bool loaded_ = false;
};

}  // namespace tamlings
