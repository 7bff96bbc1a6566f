// An offer on the counter of a shop: what it is, and a button for each currency that it can be had for. What
// is asked, paid and told is that of the offer that was pressed, also if the panel shows another one by then.
#pragma once
#include "core/ui/popups/PopupWindow.h"
#include "tamlings/data/ShopItem.h"

namespace tamlings {

class ShopPanel : public core::Panel {
public:
    void init(const Ref<ShopItem>& item);  // null: nothing
    core::PopupWindow* shop = nullptr;
    Ref<ShopItemInventory> owned;  // what the player has of what is sold here
    bool sell = false;

protected:
    ShopPanel(float width, float buttonsY) : width_(width), buttonsY_(buttonsY) {}
    virtual void draw(core::Panel& to, const Ref<ShopItem>& item) = 0;
    virtual void buy(const Ref<ShopItem>& item, Currency currency) = 0;
    // Asks, pays and tells. where: "inventory"
    void purchase(const Ref<ShopItem>& item, Currency currency, const char* where);
    void addPrices(core::Panel& to, const Ref<ShopItem>& item);  // a button for each, from the right

private:
    const float width_, buttonsY_;
    Ref<core::Panel> all_;
};

struct ShopPanelItem : ShopPanel {
    ShopPanelItem() : ShopPanel(215, 62) {}
    void draw(core::Panel& to, const Ref<ShopItem>& item) override;
    void buy(const Ref<ShopItem>& item, Currency currency) override;
};
struct ShopPanelRelic : ShopPanel {
    ShopPanelRelic() : ShopPanel(223, 92) {}
    void draw(core::Panel& to, const Ref<ShopItem>& item) override;
    void buy(const Ref<ShopItem>& item, Currency currency) override;
};
struct ShopPanelTamling : ShopPanel {
    ShopPanelTamling() : ShopPanel(223, 92) {}
    void draw(core::Panel& to, const Ref<ShopItem>& item) override;
    void buy(const Ref<ShopItem>& item, Currency currency) override;
};
// A box with Tamlings, like a poster; also for real money, one, five or ten.
struct ShopPanelTamlingPack : ShopPanel {
    ShopPanelTamlingPack() : ShopPanel(335, 365) {}
    void draw(core::Panel& to, const Ref<ShopItem>& item) override;
    void buy(const Ref<ShopItem>& item, Currency currency) override;
};
// A bundle of a currency, for real money.
struct ShopPanelCurrency : ShopPanel {
    ShopPanelCurrency() : ShopPanel(215, 161) {}
    void draw(core::Panel& to, const Ref<ShopItem>& item) override;
    void buy(const Ref<ShopItem>&, Currency) override {}
};

}  // namespace tamlings
