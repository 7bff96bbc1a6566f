#include "tamlings/ui/shop/ShopPanel.h"
#include "core/managers/AssetRetriever.h"
#include "core/ui/popups/PopupWindowManager.h"
#include "core/utils/format.h"
#include "tamlings/data/GameConfig.h"
#include "tamlings/data/TamlingsGlobals.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/display/AnimatedTamlingPackSprite.h"
#include "tamlings/events/AppEvents.h"
#include "tamlings/remote/paths.h"
#include "tamlings/ui/Purchaser.h"
#include "tamlings/ui/ask.h"
#include "tamlings/ui/buttons/PurchaseButton.h"
#include "tamlings/ui/creatures/ItemTile.h"
#include "tamlings/ui/popups/RankUpManager.h"
#include "tamlings/ui/shop/UIShopAmount.h"
#include "tamlings/ui/tooltip/TooltipManager.h"

namespace tamlings {
using core::Corner, core::Panel, core::PopupWindowManager;
using G = TamlingsGlobals;

// ---- buying -------------------------------------------------------------------------------------

void ShopPanel::init(const Ref<ShopItem>& item) {
    if (all_) remove(std::exchange(all_, nullptr));
    if (!item) return;
    all_ = add(make<Panel>());
    draw(*all_, item);
    addPrices(item);
}
void ShopPanel::addPrices(const Ref<ShopItem>& item) {
    constexpr int width = 84, gap = 8;
    float x = width_ - gap;
    for (Currency currency : {Currency::Platinum, Currency::TamlingGems, Currency::Gold}) {
        const int32_t price = item->price(currency);
        if (price <= 0 || (sell && currency != Currency::Gold)) continue;  // what is sold brings gold
        x -= width;
        const auto button = all_->put(make<PurchaseButton>(currency, width), x, buttonsY_);
        button->price = sell ? (price + 1) / 2 : price;
        button->on(Click, this, [this, item, currency] { buy(item, currency); });
        x -= gap;
    }
}

void ShopPanel::purchase(const Ref<ShopItem>& item, Currency currency, const char* where) {
    const int32_t price = item->price(currency);
    const std::string money = currencyInfo(currency).name, title = item->title;
    const std::string path = commandPath("/shop/purchase", {item->shopItemID, currencyInfo(currency).path});
    // The player owns it, not the shop: it is theirs also if the shop has closed meanwhile.
    const auto bought = [=](const Value&) {
        G::player->change(currency, -price);
        RankUpManager::checkForRankUp();
        if (item->type == "tamlingpack_inv")
            app().stage->emit(TamlingsUIEvent::FLASH_INVENTORY, TamlingsUIEvent());
        notice(title + " has successfully been added to your " + where + ".", "Success");
    };
    const auto send = [=, shop = shop] {
        ask(G::player.get(), path + "/",
            {.lock = shop,
             .failText = "Sorry, an error occurred when attempting the last purchase.",
             .ok = bought});
    };
    spend(currency, price, "You do not have enough " + money + " to complete this purchase.", [=, this] {
        question(shop,
                 "Are you sure you want to purchase " + title + " for " + core::formatNumber(price) + " " +
                     money + "?",
                 "Purchase", send);
    });
}

// ---- what it looks like -------------------------------------------------------------------------

namespace {

// What is featured is golden.
struct Look {
    const char *body, *tab, *field;
    Color title, words;
};
const Look& lookOf(const ShopItem& item) {
    static const Look usual{"ButtonBGLightBlue", "ButtonBGLightBlue", "ContentBGDarker", Slate, Steel};
    static const Look featured{"ShopSpecialBGRelic", "ShopSpecialHeader", "ContentBGGold", Brown, Tan};
    return item.promotionalText.empty() ? usual : featured;
}
void addLevel(Panel& to, const ShopItem& item, float x, float y) {
    const auto level = to.put(make<ShopPanelItemMinLevel>(), x, y);
    level->init(item.level);
    TooltipManager::addTooltip(level.get(), "Tamling Level Requirement");
}
// What is special about it, and what it does.
void addTooltip(Panel& to, const ShopItem& item) {
    std::string all = item.promotionalText;
    for (const std::string& line : item.effects) all += (all.empty() ? "" : "\n") + line;
    TooltipManager::addTooltip(&to, all, TooltipManager::Above);
}
// A title on its tab, a picture, and words beside it: relics and Tamlings.
void drawCard(Panel& to, const ShopItem& item) {
    const Look& look = lookOf(item);
    to.frame(look.tab, 0, 0, 145, 30);
    to.frame(look.body, 0, 20, 223, 83);
    to.plain(item.title, 10, 11, 12, look.title)->maxWidth = 126;
    to.plain(item.description, 80, 46, 11, look.words, Align::Left, 134);
    addTooltip(to, item);
}

}  // namespace

void ShopPanelItem::draw(Panel& to, const Ref<ShopItem>& item) {
    const Look& look = lookOf(*item);
    to.frame(item->promotionalText.empty() ? look.body : "ShopSpecialBGItem", 0, 0, 215, 74);
    to.put(make<ItemTile>(look.field), 4, 3)->path = item->sprite;
    to.plain(item->title, 74, 17, 15, look.title)->maxWidth = 134;
    to.plain(item->description, 74, 36, 12, look.words, Align::Left, 136);
    if (sell) {
        to.icon("InventoryItemPanelCountBG", 0, 52, Corner);
        to.text("x" + std::to_string(item->count), 16, 61, 11, White);
    } else if (item->type != "special" && item->level > 1) {
        addLevel(to, *item, 170, -8);
    }
    addTooltip(to, *item);
}
void ShopPanelItem::buy(const Ref<ShopItem>& item, Currency currency) {
    if (!sell && (item->type == "special" || currency != Currency::Gold))
        return purchase(item, currency, "inventory");
    PopupWindowManager::addPopups(make<UIShopAmount>(item, currency, owned, sell));
}

void ShopPanelRelic::draw(Panel& to, const Ref<ShopItem>& item) {
    drawCard(to, *item);
    to.icon(item->promotionalText.empty() ? "RelicSlotEquipped" : "ShopSpecialRelicSlot", 8, 28, Corner);
    to.put(make<ContentPicture>(core::RemotePicture::Fit{.maxWidth = 46, .maxHeight = 46}), 39, 59)->path =
        item->sprite;
    addLevel(to, *item, 176, 8);
}
void ShopPanelRelic::buy(const Ref<ShopItem>& item, Currency currency) {
    purchase(item, currency, "Relic collection");
}

void ShopPanelTamling::draw(Panel& to, const Ref<ShopItem>& item) {
    drawCard(to, *item);
    to.put(make<ItemTile>(lookOf(*item).field), 8, 27)->path = item->avatar;
    const std::string sign = "/game/assets/elements/" + std::to_string(item->elementID) + "_small.png";
    to.put(make<ContentPicture>(core::RemotePicture::Fit{.maxWidth = 25, .maxHeight = 25}), 206, 32)->path =
        sign;
}
void ShopPanelTamling::buy(const Ref<ShopItem>& item, Currency currency) {
    purchase(item, currency, "Tamling collection");
}

void ShopPanelTamlingPack::draw(Panel& to, const Ref<ShopItem>& item) {
    to.frame("ButtonBGLightBlue", 0, 0, 335, 375);
    to.text(item->title, 167, 28, 24, White)->maxWidth = 310;
    to.plain(item->description, 167, 306, 13, Slate, Align::Center, 300);
    const auto box = to.put(make<AnimatedTamlingPackSprite>(283, 268, false), 167, 160);
    box->scaleX = box->scaleY = 0.75f;
    core::AssetRetriever::getImageAsset(contentPath(item->spriteAlt), box.get(),
                                        [box = box.get()](const Ref<const Bitmap>& sheet) {
                                            box->boxImageLoaded(sheet, dice().real(0.3, 0.6));
                                        });

    static constexpr struct {
        const char *label, *price, *product;
    } bundles[] = {{"1 Pack", "$4.99", "_1"}, {"5 Packs", "$22.99", "_5"}, {"10 Packs", "$39.99", "_10"}};
    const std::string stem = item->id == 59   ? "tamlingpack_original"
                             : item->id == 60 ? "tamlingpack_rookmere"
                                              : "tamlingpack_" + std::to_string(item->id);
    float x = 6;
    for (const auto& bundle : bundles) {
        const auto button = to.put(make<core::UIBitmapButton>("ButtonBGLightGreen", 76, 44), x, 354);
        button->face->text(bundle.label, 38, 14, 12);
        button->face->text(bundle.price, 38, 30, 12, Gold);
        button->on(Click, this, [product = stem + bundle.product] { Purchaser::inAppPurchase(product); });
        x += 79;
    }
}
void ShopPanelTamlingPack::buy(const Ref<ShopItem>& item, Currency currency) {
    if (G::config->tamlingPackMultiPurchase)
        return PopupWindowManager::addPopups(make<UIShopAmount>(item, currency, owned, false, "Packs"));
    purchase(item, currency, "inventory");
}

void ShopPanelCurrency::draw(Panel& to, const Ref<ShopItem>& item) {
    to.frame(lookOf(*item).body, 0, 0, 215, 163);
    to.put(make<ContentPicture>(core::RemotePicture::Fit{.maxWidth = 190, .maxHeight = 96}), 107, 54)->path =
        item->sprite;
    to.text(core::formatNumber(item->quantity), 107, 112, 20, White);
    to.plain(item->title, 107, 134, 14, lookOf(*item).title, Align::Center)->maxWidth = 195;
    const auto button = to.put(make<PurchaseButton>(Currency::Dollars, 96), 60, 150);
    button->price = item->usdPrice;
    to.hand = true;
    to.on(Click, this, [item] { Purchaser::inAppPurchase(item->productId); });
    addTooltip(to, *item);
}

}  // namespace tamlings
