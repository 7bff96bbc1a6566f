// A row of tabs, of which one is selected.
//   const std::vector<UIShopCategoryTabs::Tab> labels{{"Buy Items", "buy"}, {"Sell Items", "sell"}};
//   auto tabs = put(make<UIShopCategoryTabs>(labels), 16, 90);
//   tabs->signalTabSelected.add(this, [this](auto& filter) { show(filter); });
//   tabs->selectTabByFilter("buy");
#pragma once
#include "tamlings/ui/buttons/OneOf.h"

namespace tamlings {

class UIShopCategoryTabs : public core::Panel {
public:
    struct Tab {
        std::string label, filter;
    };
    struct Look {
        float width = 180;
        float totalWidth = 0;  // of the whole row, instead of each tab's
        float spacing = 10;
        float fontSize = 16;
    };
    explicit UIShopCategoryTabs(const std::vector<Tab>& tabs) : UIShopCategoryTabs(tabs, Look{}) {}
    UIShopCategoryTabs(const std::vector<Tab>& tabs, const Look& look);

    void selectTabByFilter(std::string_view filter);  // emits the signal even if that tab is selected already
    const std::string& selected() const { return selected_; }  // its filter; "" before the first selection
    Signal<const std::string&> signalTabSelected;

private:
    std::vector<std::string> filters_;
    Ref<OneOf> buttons_;
    std::string selected_;
};

}  // namespace tamlings
