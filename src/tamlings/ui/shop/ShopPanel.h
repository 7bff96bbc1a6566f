// An offer in a shop: an item, and a button for each currency that buys it. A purchase always refers to the
// offer that was clicked, even if the panel shows another one by then.
#pragma once
#include "core/ui/popups/PopupWindow.h"
#include "tamlings/data/ShopItem.h"

namespace tamlings {

class ShopPanel : public core::Panel {
public:
    void init(const Ref<ShopItem>& item);  // null: empty
    core::PopupWindow* shop = nullptr;
    Ref<ShopItemInventory> owned;  // how many of the item the player has
    bool sell = false;

protected:
    ShopPanel(float width, float buttonsY) : width_(width), buttonsY_(buttonsY) {}
    virtual void draw(core::Panel& to, const Ref<ShopItem>& item) = 0;
    virtual void buy(const Ref<ShopItem>& item, Currency currency) = 0;
    // Asks for confirmation, pays, and reports. where: "inventory" and the like. `lock` takes no clicks until
    // the answer comes.
    void purchase(const Ref<ShopItem>& item, Currency currency, const char* where, Container* lock);
    void addPrices(core::Panel& to, const Ref<ShopItem>& item);  // a button for each currency, from the right
    Ref<core::Panel> offer_;

private:
    const float width_, buttonsY_;
};

struct ShopPanelItem : ShopPanel {
    ShopPanelItem() : ShopPanel(215, 65) {}
    void draw(core::Panel& to, const Ref<ShopItem>& item) override;
    void buy(const Ref<ShopItem>& item, Currency currency) override;
};
struct ShopPanelRelic : ShopPanel {
    ShopPanelRelic() : ShopPanel(223, 96) {}
    void draw(core::Panel& to, const Ref<ShopItem>& item) override;
    void buy(const Ref<ShopItem>& item, Currency currency) override;
};
struct ShopPanelTamling : ShopPanel {
    ShopPanelTamling() : ShopPanel(233, 96) {}
    void draw(core::Panel& to, const Ref<ShopItem>& item) override;
    void buy(const Ref<ShopItem>& item, Currency currency) override;
};
// A box of Tamlings, shown as a poster. It is also sold for real money: one, five or ten.
struct ShopPanelTamlingPack : ShopPanel {
    ShopPanelTamlingPack() : ShopPanel(335, 365) {}
    void draw(core::Panel& to, const Ref<ShopItem>& item) override;
    void buy(const Ref<ShopItem>& item, Currency currency) override;
};
// An amount of a currency, for real money.
struct ShopPanelCurrency : ShopPanel {
    ShopPanelCurrency() : ShopPanel(215, 161) {}
    void draw(core::Panel& to, const Ref<ShopItem>& item) override;
    void buy(const Ref<ShopItem>&, Currency) override {}
};

}  // namespace tamlings
