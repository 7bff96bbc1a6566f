#include "tamlings/ui/shop/UIShop.h"
#include "core/remote/WebCommandManager.h"
#include "tamlings/ui/ask.h"
#include "tamlings/ui/shop/UIShopCurrency.h"

namespace tamlings {

struct UIShop::Counter {
    const char *label, *tab;
    Ref<ShopPanel> (*makePanel)();
    int columns, rows;
    float stepX, stepY, x, y;
};
struct UIShop::About {
    const char *title, *path;
    float height, tabWidth;
    std::vector<Counter> counters;
};

template <class P>
static Ref<ShopPanel> panel() {
    return make<P>();
}
const UIShop::About UIShop::shops[] = {
    {"Item Shop",
     "/shop/load/item",
     565,
     200,
     {{"Buy Items", "buy", panel<ShopPanelItem>, 3, 3, 246, 130, 14, 146},
      {"Sell Items", "sell", panel<ShopPanelItem>, 3, 3, 246, 130, 14, 146}}},
    {"Relic Shop",
     "/shop/load/relic",
     600,
     200,
     {{"Buy Relics", "buy", panel<ShopPanelRelic>, 3, 3, 240, 146, 14, 142}}},
    {"Tamling Shop",
     "/shop/load/gift",
     600,
     270,
     {{"Buy Packs", "tamling_packs", panel<ShopPanelTamlingPack>, 2, 1, 358, 0, 20, 146},
      {"Buy Tamlings", "tamlings", panel<ShopPanelTamling>, 3, 3, 240, 146, 14, 142}}},
    {"Currency",
     "/shop/load_currency/",
     600,
     165,
     {{"Platinum", "valor", panel<ShopPanelCurrency>, 3, 2, 237, 214, 20, 146},
      {"Tamling Gems", "tamling_gems", panel<ShopPanelCurrency>, 3, 2, 237, 214, 20, 146},
      {"Gold", "gold", panel<ShopPanelCurrency>, 3, 2, 237, 214, 20, 146},
      {"Virtue", "virtue", panel<ShopPanelCurrency>, 3, 2, 237, 214, 20, 146}}}};

UIShop::UIShop(Type type, const std::string& tab)
    : ScreenWindow(shops[type].title, 735, shops[type].height), about_(shops[type]) {
    inset(9, 131, 717, about_.height - 144);
    float x = 308;
    for (Currency currency : {Currency::Gold, Currency::Platinum, Currency::TamlingGems}) {
        put(make<UIShopCurrency>(currency), x, 48);
        x += 131;
    }
    std::vector<UIShopCategoryTabs::Tab> labels;
    for (const Counter& counter : about_.counters) labels.push_back({counter.label, counter.tab});
    tabs_ = put(make<UIShopCategoryTabs>(labels, UIShopCategoryTabs::Look{.width = about_.tabWidth}), 16, 88);
    tabs_->signalTabSelected.add(this, [this](const std::string& chosen) { open(chosen); });
    tabs_->selectTabByFilter(labels[0].filter);
    tabs_->selectTabByFilter(tab);
    owned_->signalUpdated.add(this, [this] { show(); });
    core::WebCommandManager::listen("SHOP_INVENTORY", this, [this](const core::WebCommandEvent& e) {
        if (e.success) owned_->updateFromArray(e.data);
    });
}
bool UIShop::turnTo(Type type, std::string_view tab) {
    if (&about_ != &shops[type]) return false;
    tabs_->selectTabByFilter(tab);
    return true;
}
void UIShop::onEnter() {
    ScreenWindow::onEnter();
    load();
}
void UIShop::load() {
    ask(this, about_.path,
        {.lock = grid_.get(),
         .failText = "The shop does not answer. Please try again later.",
         .ok = [this](const Value& data) { sort(data["items"]); }});
}

// Currencies come sorted, everything else as one list.
void UIShop::sort(const Value& items) {
    for (const Counter& counter : about_.counters)
        for (const Value& offer : items.at(counter.tab).items())
            offers_[counter.tab].push_back(make<ShopItem>(offer));
    for (const Value& offer : items.items()) {
        const auto item = make<ShopItem>(offer);
        if (item->type == "tamlingpack_inv")
            offers_["tamling_packs"].push_back(item);
        else if (item->type == "tamling")
            offers_["tamlings"].push_back(item);
        else
            offers_["buy"].push_back(item);
    }
    show();
}

void UIShop::open(const std::string& tab) {
    if (grid_) remove(grid_);
    for (const Counter& counter : about_.counters) {
        if (counter.tab != tab) continue;
        const auto makeCell = [this, &counter, sells = tab == "sell"] {
            const Ref<ShopPanel> cell = counter.makePanel();
            cell->shop = this;
            cell->owned = owned_;
            cell->sell = sells;
            return cell;
        };
        grid_ = put(
            make<PagedView<ShopPanel>>(counter.columns, counter.rows, counter.stepX, counter.stepY, makeCell),
            counter.x, counter.y);
        grid_->addArrows(
            grid_->put(make<UINavigationButtonLarge>(UINavigationButton::PREV_ITEM), -63 - counter.x, 160),
            grid_->put(make<UINavigationButtonLarge>(UINavigationButton::NEXT_ITEM), 741 - counter.x, 160));
    }
    show();
}
void UIShop::show() {
    const std::string& tab = tabs_->selected();
    grid_->show(tab == "sell" ? owned_->sorted() : offers_[tab]);
}

}  // namespace tamlings
