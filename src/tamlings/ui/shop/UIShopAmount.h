// Asks how many items the player wants to buy or sell, and shows the total.
#pragma once
#include "tamlings/data/ShopItem.h"
#include "tamlings/ui/buttons/Stepper.h"
#include "tamlings/ui/screens/ScreenWindow.h"

namespace tamlings {

class UIShopAmount : public ScreenWindow {
public:
    UIShopAmount(const Ref<ShopItem>& item, Currency currency, const Ref<ShopItemInventory>& owned, bool sell,
                 const char* what = "Items");

private:
    void paint(Recorder& recorder) override;
    int32_t total() const;
    void buy();
    void sell();
    const Ref<ShopItem> item_;
    const Currency currency_;
    const Ref<ShopItemInventory> owned_;
    const bool selling_;
    Ref<Stepper> amount_;
    Ref<core::Text> total_;
    Ref<Picture> coin_;  // behind the number
};

}  // namespace tamlings
