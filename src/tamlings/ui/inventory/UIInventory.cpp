#include "tamlings/ui/inventory/UIInventory.h"
#include "core/ui/popups/PopupWindowManager.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/remote/paths.h"
#include "tamlings/ui/ask.h"
#include "tamlings/ui/creatures/ItemTile.h"
#include "tamlings/ui/popups/TamlingPackOpenPopup.h"
#include "tamlings/ui/shop/UIShopCurrency.h"
#include "tamlings/ui/tooltip/TooltipManager.h"

namespace tamlings {
using core::Corner;
using G = TamlingsGlobals;

// ---- a thing ------------------------------------------------------------------------------------

void InventoryPanel::init(const Ref<InventoryItem>& item) {
    if (all_) remove(std::exchange(all_, nullptr));
    item_ = item;
    if (!item) return;
    all_ = add(make<core::Panel>());
    draw(*all_);
}
void InventoryPanel::draw(core::Panel& to) {
    const bool box = item_->category == "other", fightOnly = item_->isFightUsable && !item_->isWorldUsable;
    if (fightOnly) {  // looks out below the panel
        to.icon("InventoryItemPanelBattleOnlyBG", 139, 81, core::Middle);
        to.text("Use in Battle Only", 139, 81, 11, White);
    }
    to.frame("ButtonBGLightBlue", 0, 0, 215, 74);
    to.put(make<ItemTile>(), 4, 3)->path = item_->sprite;
    to.plain(item_->name, 74, 17, 15, Slate)->maxWidth = 134;
    to.plain(item_->descriptionShort, 74, 36, 12, Steel, Align::Left, 136);
    to.icon("InventoryItemPanelCountBG", -5, 53, Corner);
    to.text([item = item_] { return "x" + std::to_string(item->itemCount()); }, 11, 62, 11, White);
    if (item_->category == "potion" || item_->category == "relic") {
        const auto level = to.put(make<ShopPanelItemMinLevel>(), 174, -9);
        level->init(item_->minTamlingLevel);
        TooltipManager::addTooltip(level.get(), "Tamling Level Requirement");
    }
    if (item_->category == "relic" || !(item_->isWorldUsable || box)) return;
    const auto button = to.put(
        make<UILabelButtonNew>(UILabelButtonNew::DARK_GREEN, 70, 36, box ? "OPEN" : "USE", 15), 138, 56);
    button->on(Click, this, [this] { use(); });
    TooltipManager::addTooltip(button.get(), box ? "Click to Open" : "Click to Use");
}

void InventoryPanel::use() {
    const Ref<InventoryItem> item = item_;
    if (item->itemCount() <= 0) return;
    const auto used = [item](const Value& data) {
        if (data.has("virtue")) G::player->updateVirtue(data["virtue"]);
        if (data.has("tamlings")) core::PopupWindowManager::addPopups(make<TamlingPackOpenPopup>(data));
        item->setItemCount(item->itemCount() - 1);
    };
    ask(G::player.get(), commandPath("/inventory/consume", {item->itemID}),
        {.lock = screen, .failText = "An error occurred when attempting to use that item.", .ok = used});
}

// ---- all of them --------------------------------------------------------------------------------

UIInventory::UIInventory() : ScreenWindow("Inventory", 735, 575) {
    inset(9, 135, 717, 428);
    float x = 308;
    for (Currency currency : {Currency::Gold, Currency::Platinum, Currency::TamlingGems}) {
        put(make<UIShopCurrency>(currency), x, 50);
        x += 131;
    }
    const auto makeCell = [this] {
        const auto cell = make<InventoryPanel>();
        cell->screen = this;
        return cell;
    };
    grid_ = put(make<PagedView<InventoryPanel>>(3, 3, 245, 130, makeCell), 15, 154);
    grid_->addArrows(grid_->put(make<UINavigationButton>(UINavigationButton::PREV_ITEM), 8, 380),
                     grid_->put(make<UINavigationButton>(UINavigationButton::NEXT_ITEM), 675, 380));
    nothing_ = text("NO ITEMS", 367, 340, 24, Faint);
    nothing_->visible = false;
}
void UIInventory::onEnter() {
    ScreenWindow::onEnter();
    ask(this, "/inventory/main",
        {.lock = grid_.get(),
         .failText = "Your inventory could not be loaded. Please try again later.",
         .ok = [this](const Value& data) { addTabs(data["tabs"]); }});
}
void UIInventory::addTabs(const Value& tabs) {
    std::vector<UIShopCategoryTabs::Tab> labels;
    G::player->inventoryNew->clear();  // what is not listed any more has gone
    for (const Value& tab : tabs.items()) {
        const std::string category = tab["category"].toText();
        G::player->inventoryNew->updateFromArray(tab["items"], category);
        labels.push_back({tab["name"].toText(), category});
    }
    if (labels.empty()) return;
    tabs_ = put(make<UIShopCategoryTabs>(labels, UIShopCategoryTabs::Look{.totalWidth = 704}), 16, 92);
    tabs_->signalTabSelected.add(this, [this](const std::string& category) {
        category_ = category;
        grid_->goTo(0);
        show();
    });
    tabs_->selectTabByFilter("potion");
    G::player->inventoryNew->signalUpdated.add(this, [this] { show(); });
}
void UIInventory::show() {
    const auto items = G::player->inventoryNew->filtered(category_);
    nothing_->visible = items.empty();
    grid_->show(items);
}

}  // namespace tamlings
