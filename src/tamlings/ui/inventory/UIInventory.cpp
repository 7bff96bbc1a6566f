/*
 * Shows the player's items as pages of three by three cells under category tabs, and lets some of
 * them be used from their cell. Entering the screen asks the server for the tabs; the answer
 * refills the inventory kept by the player object, and the chosen tab decides which part of it
 * goes to the grid. The grid always reads from that shared inventory, so a change signalled there
 * is redrawn without asking the server again.
 */
#include "tamlings/ui/inventory/UIInventory.h"
#include "core/ui/popups/PopupWindowManager.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/remote/paths.h"
#include "tamlings/ui/ask.h"
#include "tamlings/ui/creatures/ItemTile.h"
#include "tamlings/ui/inventory/TamlingPackOpenPopup.h"
#include "tamlings/ui/screens/appear.h"
#include "tamlings/ui/shop/UIShopCurrency.h"
#include "tamlings/ui/shop/cards.h"
#include "tamlings/ui/tooltip/TooltipManager.h"

namespace tamlings {
using core::Corner;
using G = TamlingsGlobals;

// ---- an item ------------------------------------------------------------------------------------

void InventoryPanel::init(const Ref<InventoryItem>& item) {
    // Cells are filled again and again with other items. All that was drawn for the old one hangs
    // on a single panel, so removing that clears the cell, and null leaves it so.
    if (all_) remove(all_);
    all_ = nullptr;
    item_ = item;
    if (!item) return;
    all_ = add(make<core::Panel>());
    draw(*all_);
}
void InventoryPanel::draw(core::Panel& to) {
    // The number is given as a function that holds the item itself, so it reads the current count
    // and does not depend on item_, which init() replaces.
    const auto count = [&](float x, float y) {
        to.icon("InventoryItemPanelCountBG", x, y, Corner);
        to.text([item = item_] { return std::to_string(item->itemCount()); }, x + 16, y + 9, 12, White)
            ->maxWidth = 25;
    };
    // Relics return before the button is made, so use() cannot be reached from them.
    if (item_->category == "relic") {
        drawRelic(to, {item_->name, item_->descriptionShort}, item_->sprite, item_->effects);
        count(-4, 82);
        to.put(make<ShopPanelItemMinLevel>(), 211, 15)->level = item_->minTamlingLevel;
        return;
    }
    if (item_->isFightUsable && !item_->isWorldUsable) {  // the label sticks out below the panel
        to.icon("InventoryItemPanelBattleOnlyBG", 139, 81, core::Middle);
        to.text("Use in Battle Only", 139, 81, 10, White);
    }
    to.frame("ButtonBGLightBlue", 0, 0, 215, 74);
    to.put(make<ItemTile>(), 4, 3)->path = item_->sprite;
    to.plain(item_->name, 68, 17, 15, Slate)->maxWidth = 130;
    const auto words = to.plain(item_->descriptionShort, 68, 0, 11, Steel, Align::Left, 142);
    words->maxHeight = 48;
    // A text is placed by its middle, so half its height is added to keep the top at 28: a height
    // of 30 gives y = 43. Width and height limits have to be set before this, since they decide
    // the height.
    words->y = 28 + words->height() / 2;
    count(-5, 53);
    if (item_->category == "potion")
        to.put(make<ShopPanelItemMinLevel>(), 203, -5)->level = item_->minTamlingLevel;
    if (!item_->isWorldUsable) return;
    const bool box = item_->category == "other";
    const auto button = to.put(
        make<UILabelButtonNew>(UILabelButtonNew::DARK_GREEN, 70, 36, box ? "OPEN" : "USE", 15), 138, 56);
    button->on(Click, this, [this] { use(); });
    TooltipManager::addTooltip(button.get(), box ? "Click to Open" : "Click to Use");
}

void InventoryPanel::use() {
    // By the time the answer comes, init() may have given this cell another item. The count must
    // go down on the one that was used, so the item is held here.
    const Ref<InventoryItem> item = item_;
    if (item->itemCount() <= 0) return;
    // Both fields are optional in the answer. The function holds only the item, not the cell, so
    // it can run after the cell has been refilled or removed.
    const auto used = [item](const Value& data) {
        if (data.has("virtue")) G::player->updateVirtue(data["virtue"]);
        if (data.has("tamlings")) core::PopupWindowManager::addPopups(make<TamlingPackOpenPopup>(data));
        item->setItemCount(item->itemCount() - 1);
    };
    ask(G::player.get(), commandPath("/inventory/consume", {item->itemID}),
        {.lock = screen,
         .failText = "An error occurred when attempting to use that item.",
         .ok = used,
         .failed =
             [cell = Weak(this)](const Value& answer) {
                 // The cell may be gone by now, hence the weak reference. Only a null answer
                 // leaves open whether the item was consumed, so only then is the list loaded
                 // anew; any other failure keeps it as it is.
                 if (cell && answer.isNull()) cell.get()->signalDoubted.emit();
             },
         .logged = item->category == "other"});
}

// ---- the inventory ------------------------------------------------------------------------------

UIInventory::UIInventory() : ScreenWindow("Inventory", 735, 580) {
    float x = 308;
    for (Currency currency : {Currency::Gold, Currency::Platinum, Currency::TamlingGems}) {
        put(make<UIShopCurrency>(currency), x, 50);
        x += 131;
    }
    layOut();
    nothing_ = text("NO ITEMS", 367, 350, 70, Faint);
    nothing_->visible = false;
}
// Relics have larger tiles than other items.
void UIInventory::layOut() {
    const bool relics = category_ == "relic";
    // The tile size is fixed when the grid is made, so a change of category replaces the whole
    // grid. On the first call category_ is still empty, which gives the smaller grid of ordinary
    // items.
    if (grid_) remove(grid_);
    const auto makeCell = [this] {
        const auto cell = make<InventoryPanel>();
        cell->screen = this;
        cell->signalDoubted.add(this, [this] { load(); });
        return cell;
    };
    grid_ = put(make<PagedView<InventoryPanel>>(3, 3, relics ? 241 : 245, relics ? 127 : 130, makeCell),
                relics ? 17 : 15, relics ? 150 : 155);
    grid_->addArrows(grid_->put(make<UINavigationButton>(UINavigationButton::PREV_ITEM), 8, 380),
                     grid_->put(make<UINavigationButton>(UINavigationButton::NEXT_ITEM), 675, 380));
}
void UIInventory::onEnter() {
    ScreenWindow::onEnter();
    G::player->inventoryNew->signalUpdated.add(this, [this] { show(); });
    load();
}
void UIInventory::load() {
    ask(this, "/inventory/main",
        {.lock = grid_.get(),
         .fills = true,
         .failText = "An error occurred when attempting to load your inventory.",
         .ok = [this](const Value& data) { addTabs(data["tabs"]); }});
}
void UIInventory::addTabs(const Value& tabs) {
    std::vector<UIShopCategoryTabs::Tab> labels;
    G::player->inventoryNew->clear();  // items that are no longer listed are gone
    for (const Value& tab : tabs.items()) {
        const std::string category = tab["category"].toText();
        // The category is stored with the items and is also the filter of the tab, so the text
        // that comes back from the tab finds the same items in show().
        G::player->inventoryNew->updateFromArray(tab["items"], category);
        labels.push_back({tab["name"].toText(), category});
    }
    nothing_->visible = labels.empty();
    if (tabs_) remove(tabs_);
    tabs_ = nullptr;
    if (labels.empty()) return;
    tabs_ = put(make<UIShopCategoryTabs>(labels, UIShopCategoryTabs::Look{.totalWidth = 704}), 16, 92);
    tabs_->signalTabSelected.add(this, [this](const std::string& category) {
        // The category must be set first: layOut() takes the tile size from it and show() the
        // items. The cells are animated last, as they belong to the new grid.
        category_ = category;
        layOut();
        show();
        popInAll(grid_->cells);
    });
    // Selecting potions can overwrite category_ through the listener above, so the earlier choice
    // is saved first and selected again after a reload.
    const std::string before = category_;
    tabs_->selectTabByFilter("potion");
    tabs_->selectTabByFilter(before);
}
void UIInventory::show() {
    const auto items = G::player->inventoryNew->filtered(category_);
    nothing_->visible = items.empty();
    // Compared before showFromStart() replaces the old list: going from 5 items to 4 counts,
    // staying at 5 does not. The hold on clicks below lives in the capture of the delayed call and
    // ends with it.
    const bool usedUp = int(items.size()) < grid_->length();
    grid_->showFromStart(items);
    // Others have moved into its place. Whoever is still pressing there means the old item.
    if (usedUp) after(grid_.get(), 1, [still = core::holdClicks(grid_.get())] {});
}

}  // namespace tamlings
