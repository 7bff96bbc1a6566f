/*
 * Builds any of the shops from one table, whose entry gives the title, the path to load from and
 * the tabs, while each tab names its kind of panel and its grid. Choosing a tab makes a new grid
 * in open() and fills it through show(). The server's answer goes through load() and sort() and
 * ends in show() as well. What the player owns arrives separately, as an inventory message, and
 * every panel shares it through owned_.
 */
#include "tamlings/ui/shop/UIShop.h"
#include "core/console/Console.h"
#include "core/remote/WebCommandManager.h"
#include "tamlings/remote/TamlingsWebResponseType.h"
#include "tamlings/ui/ask.h"
#include "tamlings/ui/shop/UIShopCurrency.h"

namespace tamlings {

struct UIShop::Counter {
    const char *label, *tab;
    Ref<ShopPanel> (*makePanel)();
    int columns, rows;
    float stepX, stepY, x, y;
    float arrowsY = 170;  // from there
};
struct UIShop::About {
    const char *title, *path;
    float height, tabWidth;
    bool showsBalances;
    std::vector<Counter> counters;
};

// Gives each kind of panel a maker with the same signature, so that the table can hold plain
// function pointers.
template <class P>
static Ref<ShopPanel> panel() {
    return make<P>();
}
// Type is the index into this table, so the entries must stand in the order of the enum: Relics is
// 3, the fourth entry. The methods below tell the shops apart by the address of their entry.
const UIShop::About UIShop::shops[] = {
    {"Item Shop",
     "/shop/load/item",
     560,
     200,
     true,
     {{"Buy Items", "buy", panel<ShopPanelItem>, 3, 3, 246, 130, 14, 146, 115},
      {"Sell Items", "sell", panel<ShopPanelItem>, 3, 3, 246, 130, 14, 146, 115}}},
    {"Magic Shop",
     "/shop/load/special",
     560,
     200,
     true,
     {{"Buy Magic", "buy", panel<ShopPanelItem>, 3, 3, 246, 130, 14, 146, 115}}},
    {"Tamling Shop",
     "/shop/load/gift",
     608,
     270,
     true,
     {{"Buy Packs", "tamling_packs", panel<ShopPanelTamlingPack>, 2, 1, 362, 390, 20, 147},
      {"Buy Tamlings", "tamlings", panel<ShopPanelTamling>, 3, 3, 242, 143, 12, 142}}},
    {"Relic Shop",
     "/shop/load/relic",
     608,
     200,
     true,
     {{"Buy Relics", "buy", panel<ShopPanelRelic>, 3, 3, 242, 143, 12, 142}}},
    {"Currency",
     "/shop/load_currency/",
     560,
     165,
     false,
     {{"Platinum", "valor", panel<ShopPanelCurrency>, 3, 2, 235, 214, 21, 118},
      {"Tamling Gems", "tamling_gems", panel<ShopPanelCurrency>, 3, 2, 235, 214, 21, 118},
      {"Gold", "gold", panel<ShopPanelCurrency>, 3, 2, 235, 214, 21, 118},
      {"Virtue", "virtue", panel<ShopPanelCurrency>, 3, 2, 235, 214, 21, 118}}}};

UIShop::UIShop(Type type, const std::string& tab)
    : ScreenWindow(shops[type].title, 735, shops[type].height, {.letters = 18, .tabWidth = 150}),
      about_(shops[type]),
      nothing_(make<core::Text>("", 24.f, Faint)) {
    const float top = about_.showsBalances ? 88 : 58;  // of the tabs
    inset(9, top + 43, 717, about_.height - top - 56);
    // With balances top is 88, so in a window 560 high the inset runs from 131 to 547 and the text
    // is centred at 339.
    const float middle = top + 43 + (about_.height - top - 56) / 2;
    put(nothing_, 367, middle);
    float x = 308;
    for (Currency currency : {Currency::Gold, Currency::Platinum, Currency::TamlingGems}) {
        if (about_.showsBalances) put(make<UIShopCurrency>(currency), x, 48);
        x += 131;
    }
    std::vector<UIShopCategoryTabs::Tab> labels;
    for (const Counter& counter : about_.counters) labels.push_back({counter.label, counter.tab});
    tabs_ = put(make<UIShopCategoryTabs>(labels, UIShopCategoryTabs::Look{.width = about_.tabWidth}),
                about_.showsBalances ? 16 : 22, top);
    put(shelf_, 0, 0);
    // Must be connected before the first selection: this signal makes grid_, which show() uses
    // without a check.
    tabs_->signalTabSelected.add(this, [this](const std::string& chosen) { open(chosen); });
    tabs_->selectTabByFilter(tab);
    // Nothing is selected yet if the wanted tab is unknown or none was given; then the first one
    // opens.
    if (tabs_->selected().empty()) tabs_->selectTabByFilter(labels[0].filter);
    owned_->signalUpdated.add(this, [this] {
        if (tabs_->selected() == "sell") show();  // the offers stay, or their pictures would come anew
    });
    // Raised when the answer to a purchase or sale was lost, so the server is asked again.
    owned_->signalDoubted.add(this, [this] { load(); });
    core::WebCommandManager::listen(TamlingsWebResponseType::SHOP_INVENTORY, this,
                                    [this](const core::WebCommandEvent& event) {
                                        if (event.success) owned_->updateFromArray(event.data);
                                    });
}
bool UIShop::turnTo(Type type, std::string_view tab) {
    // Compares addresses, as about_ refers to the table entry itself. In the right shop an unknown
    // tab still returns true, but leaves the selection alone.
    if (&about_ != &shops[type]) return false;
    tabs_->selectTabByFilter(tab);
    return true;
}
void UIShop::onEnter() {
    ScreenWindow::onEnter();
    load();
}
void UIShop::load() {
    // The lock is on the shelf and not on the grid, since a change of tab during the request
    // replaces the grid.
    ask(this, about_.path,
        {.lock = shelf_.get(),
         .fills = true,
         .failText = "The shop does not answer.",
         .ok = [this](const Value& data) { sort(data["items"]); },
         .done =
             [this] {
                 if (&about_ == &shops[Currencies]) core::Console::log("onShopInfoLoaded ");
             }});
}

// Currencies are sorted by tab already, everything else comes as one list. Only the Tamling Shop has a tab for
// each type.
void UIShop::sort(const Value& items) {
    // Without this, a second load would add every offer again.
    offers_.clear();
    for (const Counter& counter : about_.counters)
        for (const Value& offer : items.at(counter.tab).items())
            offers_[counter.tab].push_back(make<ShopItem>(offer));
    // In the Tamling Shop an offer of neither type below is left out.
    const bool byType = &about_ == &shops[Tamlings];
    // In the Currency shop, anything found here lands under "buy", which none of its tabs shows.
    for (const Value& offer : items.items()) {
        const auto item = make<ShopItem>(offer);
        if (!byType)
            offers_["buy"].push_back(item);
        else if (item->type == "tamlingpack_inv")
            offers_["tamling_packs"].push_back(item);
        else if (item->type == "tamling")
            offers_["tamlings"].push_back(item);
    }
    // Set before show(), which reads it.
    loaded_ = true;
    show();
}

void UIShop::open(const std::string& tab) {
    if (&about_ == &shops[Tamlings]) core::Console::log("setupPanelsByStore " + tab);
    if (grid_) shelf_->remove(grid_);
    for (const Counter& counter : about_.counters) {
        if (counter.tab != tab) continue;
        // Holding counter by reference is fine even if the grid makes cells later, because it
        // lives in the static table.
        const auto makeCell = [this, &counter, sells = tab == "sell"] {
            const Ref<ShopPanel> cell = counter.makePanel();
            cell->shop = this;
            cell->owned = owned_;
            cell->sell = sells;
            return cell;
        };
        grid_ = shelf_->put(
            make<PagedView<ShopPanel>>(counter.columns, counter.rows, counter.stepX, counter.stepY, makeCell),
            counter.x, counter.y);
        grid_->addArrows(
            grid_->put(make<UINavigationButtonLarge>(UINavigationButton::PREV_ITEM), -65, counter.arrowsY),
            grid_->put(make<UINavigationButtonLarge>(UINavigationButton::NEXT_ITEM), 729, counter.arrowsY));
    }
    show();
}
void UIShop::show() {
    const std::string& tab = tabs_->selected();
    // A tab without offers gets an empty list here, so it needs no case of its own.
    const auto& list = tab == "sell" ? owned_->sorted() : offers_[tab];
    grid_->show(list);
    nothing_->text = tab == "sell" ? "You have nothing to sell." : "Nothing for sale today.";
    // Before the first answer an empty list proves nothing, so the text stays hidden.
    nothing_->visible = loaded_ && list.empty();
}

}  // namespace tamlings
