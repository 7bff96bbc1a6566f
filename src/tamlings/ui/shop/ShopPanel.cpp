/*
 * Draws one shop offer at a time and starts its purchase. init() empties the place and calls
 * draw(), which each kind of panel fills in its own way; the buttons made there lead to buy(),
 * which either goes on to purchase() or opens a window that asks for an amount. purchase() runs
 * through a chain of callbacks: spend(), then a question, then the request, and the player's money
 * changes only when that succeeds. Offers for real money skip this chain and go straight to
 * Purchaser.
 */
#include "tamlings/ui/shop/ShopPanel.h"
#include "core/console/Console.h"
#include "core/managers/AssetRetriever.h"
#include "core/ui/popups/PopupWindowManager.h"
#include "core/utils/format.h"
#include "platform/text/markup.h"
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
#include "tamlings/ui/screens/Rays.h"
#include "tamlings/ui/shop/UIShopAmount.h"
#include "tamlings/ui/shop/cards.h"
#include "tamlings/ui/tooltip/TooltipManager.h"

namespace tamlings {
using core::Corner, core::Panel, core::PopupWindowManager;
using G = TamlingsGlobals;

// ---- buying -------------------------------------------------------------------------------------

void ShopPanel::init(const Ref<ShopItem>& item) {
    // A panel is used again for other items, so the old offer goes first, with its buttons. A null
    // item leaves the place empty.
    if (offer_) remove(offer_);
    offer_ = nullptr;
    if (!item) return;
    offer_ = add(make<Panel>());
    draw(*offer_, item);
}
void ShopPanel::addPrices(Panel& to, const Ref<ShopItem>& item) {
    std::vector<Currency> accepted;
    for (const Currency currency : {Currency::Platinum, Currency::TamlingGems, Currency::Gold})
        if (item->price(currency) > 0 && (!sell || currency == Currency::Gold))  // the shop pays only in gold
            accepted.push_back(currency);
    // Three buttons of 84 with gaps of 8 would take 268 pixels; at 66 they take 214.
    const bool tight = accepted.size() > 2;  // to stay clear of the next offer
    const int width = tight ? 66 : 84;
    // Filled from the right edge to the left, so the first accepted currency stands outermost.
    // With two of them, the second begins 92 pixels further left.
    float x = width_ - 15 - float(width);
    for (const Currency currency : accepted) {
        const auto button =
            to.put(make<PurchaseButton>(currency, width, 32, tight ? 11.f : 15.f), x, buttonsY_);
        x -= float(width) + 8;
        // The same button shows what the shop pays when the player sells.
        button->price = sell ? item->earnings(currency) : item->price(currency);
        button->on(Click, this, [this, item, currency] { buy(item, currency); });
    }
}

// Price, names and path are worked out now and copied into the callbacks, which run later, when
// the panel may show another item. `where` completes the message of success, and `lock` is the
// part that is blocked during the request.
void ShopPanel::purchase(const Ref<ShopItem>& item, Currency currency, const char* where, Container* lock) {
    const int32_t price = item->price(currency);
    const std::string money = currencyInfo(currency).name, title = item->title;
    // Only gold is written with formatNumber(); other prices are plain digits.
    const std::string cost = currency == Currency::Gold ? core::formatNumber(price) : std::to_string(price);
    const bool pack = item->type == "tamlingpack_inv";  // their command takes a number
    // A pack ends in "/1" for one piece, everything else in a bare "/".
    const std::string path =
        commandPath("/shop/purchase", {item->shopItemID, currencyInfo(currency).path}) + (pack ? "/1" : "/");
    // Belongs to the player, not to the shop: a purchase counts even if the shop has closed meanwhile.
    const auto bought = [=](const Value&) {
        // Negative, because change() takes a difference: a price of 50 is booked as -50. This runs
        // only after the server has accepted.
        G::player->change(currency, -price);
        if (pack) app().stage->emit(TamlingsUIEvent::FLASH_INVENTORY, {});
        notice((pack ? "1 " : "") + title + " has successfully been added to your " + where + ".", "Success");
    };
    // The part is held weakly, since the player can turn the page while the question is open. The
    // shop is locked in its place then.
    const auto send = [=, shop = shop, part = Weak(lock)] {
        ask(G::player.get(), path,
            {.lock = part ? part.get() : shop,  // the offer may have gone with its page
             .failText = "Sorry, an error occurred when attempting the last purchase.",
             .ok = bought,
             .logged = true});
    };
    // Nothing is sent yet: the next step is the question, and only its "Purchase" button leads to
    // the request.
    spend(currency, price, "You do not have enough " + money + " to complete this purchase.", [=, this] {
        question(shop, "Are you sure you want to purchase " + title + " for " + cost + " " + money + "?",
                 "Purchase", send);
    });
}

// ---- layout -------------------------------------------------------------------------------------

static bool featured(const ShopItem& item) { return !item.promotionalText.empty(); }
static Ware wareOf(const ShopItem& item) { return {item.title, item.description, featured(item)}; }
static void addPromotion(Panel& to, const ShopItem& item) {
    // Set on the card and not on the whole offer where a panel has both, so the price buttons
    // beside it do not show this tooltip.
    if (featured(item)) TooltipManager::addTooltip(&to, markup(item.promotionalText), TooltipManager::Above);
}
static void addLevel(Panel& to, const ShopItem& item, float x, float y) {
    to.put(make<ShopPanelItemMinLevel>(), x, y)->level = item.level;
}

void ShopPanelItem::draw(Panel& to, const Ref<ShopItem>& item) {
    const CardLook& look = cardLook(featured(*item));
    // The card is a panel of its own within the offer. Level and prices are added to the offer
    // instead, so they can stick out over the edge of the card.
    Panel& card = *to.put(make<Panel>(), 0, 0);
    card.frame(featured(*item) ? "ShopSpecialBGItem" : look.body, 0, 0, 215, 74);
    card.put(make<ItemTile>(look.field), 6, 5)->path = item->sprite;
    card.plain(item->title, 70, 17, 15, look.title)->maxWidth = 130;
    // Placed at 0 for now, because its height is known only once the words are wrapped.
    const auto words = card.plain(item->description, 70, 0, 12, look.words, Align::Left, 142);
    words->maxHeight = 38;
    // Keeps the upper edge at 28 for any number of lines: a text 30 high gets its middle at 43 and
    // ends at 58.
    words->y = 28 + words->height() / 2;
    // The count of pieces matters only when selling.
    if (sell) {
        card.icon("InventoryItemPanelCountBG", -5, 53, Corner);
        card.text(std::to_string(item->count), 11, 62, 12, White)->maxWidth = 25;
    }
    if (item->type != "special") addLevel(to, *item, 203, -5);
    addPromotion(card, *item);
    addPrices(to, item);
}
void ShopPanelItem::buy(const Ref<ShopItem>& item, Currency currency) {
    // Special items, and whatever is paid in another currency than gold, are bought singly.
    // Ordinary items for gold, and every sale, go through the window for the amount.
    if (!sell && (item->type == "special" || currency != Currency::Gold))
        return purchase(item, currency, "inventory", offer_.get());
    PopupWindowManager::addPopups(make<UIShopAmount>(item, currency, owned, sell));
}

void ShopPanelRelic::draw(Panel& to, const Ref<ShopItem>& item) {
    // drawRelic() returns the card that it has made, and the tooltip is attached to that.
    addPromotion(drawRelic(to, wareOf(*item), item->sprite, item->effects), *item);
    addLevel(to, *item, 211, 15);
    addPrices(to, item);
}
void ShopPanelRelic::buy(const Ref<ShopItem>& item, Currency currency) {
    // Locks the whole shop during the request, not just this offer as the item panel does.
    purchase(item, currency, "Relic collection", shop);
}

void ShopPanelTamling::draw(Panel& to, const Ref<ShopItem>& item) {
    Panel& card = drawCard(to, wareOf(*item));
    const auto portrait = card.put(make<ItemTile>(cardLook(featured(*item)).field), 8, 27);
    portrait->path = item->avatar;
    card.put(make<Shape>(), 220, 24)->fill(Ink).circle(0, 0, 13);
    card.put(make<ContentPicture>(core::RemotePicture::Fit{.width = 25, .height = 25}), 220, 24)->path =
        elementSign(item->elementID);

    // Added to the offer and not to the card, so that a click on it does not reach the card, which
    // may start a purchase.
    const auto stats = to.put(make<core::UIBitmapButton>(picture("IconStats")), 8, 103);
    TooltipManager::addTooltip(stats.get(), core::asLines(item->effects));
    addPromotion(card, *item);
    addPrices(to, item);
    // Without a price in gems the card itself is not clickable, and the price buttons are the only
    // way to buy.
    if (item->price(Currency::TamlingGems) <= 0) return;
    card.hand = true;
    // The whole card acts like the gem button. It leads to the same buy(), so the question still
    // comes before any payment.
    card.on(Click, this, [this, item] { buy(item, Currency::TamlingGems); });
}
void ShopPanelTamling::buy(const Ref<ShopItem>& item, Currency currency) {
    purchase(item, currency, "Tamling collection", shop);
}

// A button with two lines: the amount, and its price.
static Ref<core::UIBitmapButton> bundleButton(const char* frame, const char* what, const std::string& price) {
    // Both lines are centred at 43, half the width of the button.
    const auto button = make<core::UIBitmapButton>(frame, 86, 50);
    button->face->text(what, 43, 16, 15, White);
    button->face->text(price, 43, 34, 13, Pale);
    return button;
}
void ShopPanelTamlingPack::draw(Panel& to, const Ref<ShopItem>& item) {
    const CardLook& look = cardLook(featured(*item));
    Panel& card = *to.put(make<Panel>(), 0, 0);
    card.frame(featured(*item) ? "ShopSpecialBGItem" : look.body, 0, 0, 335, 375);
    const auto poster =
        card.put(make<ContentPicture>(core::RemotePicture::Fit{.fadeIn = true}), 167.5f, 187.5f);
    poster->path = item->spriteLarge;
    // Makes a function that gives the words until the poster has its picture, and an empty text
    // from then on. It can use a plain pointer, because poster and texts belong to the same card.
    const auto untilThen = [poster = poster.get()](const std::string& words) {  // the poster tells all itself
        return [poster, words] { return poster->bitmap() ? std::string() : words; };
    };
    // Created empty; the live function supplies the text and takes it away again when the poster
    // has loaded.
    card.plain("", 70, 17, 15, look.title)->live = untilThen(item->title);
    card.plain("", 70, 44, 12, look.words, Align::Left, 142)->live = untilThen(item->description);
    const auto box = card.put(make<AnimatedTamlingPackSprite>(283, 268, false), 167, 150);
    box->scaleX = box->scaleY = 0.75f;
    // The box is passed as the owner of the request, and the callback uses it by plain pointer.
    core::AssetRetriever::getImageAsset(contentPath(item->spriteAlt), box.get(),
                                        [box = box.get()](const Ref<const Bitmap>& sheet) {
                                            box->boxImageLoaded(sheet, dice().real(0.3, 0.6));
                                        });
    addPromotion(card, *item);

    // The gem button stands at -10 and the bundles at 79, 168 and 257. With 86 pixels each, a gap
    // of 3 remains. Without a gem price the first place stays empty, and the bundles do not move
    // up.
    float x = -10;
    if (item->price(Currency::TamlingGems) > 0) {
        const auto button = to.put(bundleButton("ButtonBGLightGreen", "1 Pack", "(50 Gems)"), x, 365);
        button->on(Click, this, [this, item] { buy(item, Currency::TamlingGems); });
    }
    static constexpr struct {
        const char *label, *price, *product;
    } bundles[] = {
        {"1 Pack", "($4.99)", "_1"}, {"5 Packs", "($22.99)", "_5"}, {"10 Packs", "($39.99)", "_10"}};
    std::string stem = "tamlingpack_";
    // Together with the ending of a bundle this names the product: item 59 with five packs gives
    // "tamlingpack_original_5".
    if (item->id == 59) stem += "original";
    if (item->id == 60) stem += "rookmere";
    for (const auto& bundle : bundles) {
        x += 89;
        const auto button = to.put(bundleButton("ButtonBGFacebook", bundle.label, bundle.price), x, 365);
        // The name is put together here and copied into the listener, because the stem and the
        // loop variable are gone when the click comes.
        button->on(Click, this, [product = stem + bundle.product] { Purchaser::inAppPurchase(product); });
    }
}
void ShopPanelTamlingPack::buy(const Ref<ShopItem>& item, Currency currency) {
    // The configuration decides whether the player may choose a number of packs. Otherwise the
    // usual purchase takes exactly one.
    if (G::config->tamlingPackMultiPurchase)
        return PopupWindowManager::addPopups(make<UIShopAmount>(item, currency, owned, false, "Packs"));
    // Only this offer is locked, so the others stay usable during the request.
    purchase(item, currency, "inventory", offer_.get());
}

void ShopPanelCurrency::draw(Panel& to, const Ref<ShopItem>& item) {
    const CardLook& look = cardLook(featured(*item));
    if (item->usdPrice > 0)
        to.put(make<PurchaseButton>(Currency::Dollars, 112, 40, 19.f), 52, 161)->price = item->usdPrice;
    to.frame(featured(*item) ? "ShopSpecialBGItem" : look.body, 0, 0, 215, 163);
    const auto sky = to.put(make<Panel>(), 8, 8);
    // The rays have a radius of 118 and would be 236 wide, so they are cut to this field of 199 x
    // 94.
    sky->clipped = true;
    sky->scroll = {0, 0, 199, 94};
    const auto light = sky->put(make<Rays>(118.f, featured(*item) ? 1.f : 0.5f, ColorTransform{}), 99, 52);
    // They stand still until the pointer is over the offer, and stop again when it leaves.
    light->turning = false;
    // The listeners belong to the rays, so the plain pointer in them is not used after the rays
    // are gone.
    to.on(Over, light.get(), [l = light.get()] { l->turning = true; });
    to.on(Out, light.get(), [l = light.get()] { l->turning = false; });
    const auto pane = to.put(make<Panel>(), 0, 0);  // or a large picture would cover the next offers
    pane->clipped = true;
    pane->scroll = {0, 0, 215, 163};
    pane->put(make<ContentPicture>(core::RemotePicture::Fit{.at = {0.5f, 0}}), 107, 10)->path = item->sprite;
    to.text(std::to_string(item->quantity), 107, 120, 16, White);
    to.plain(item->title, 107, 140, 16, look.title, Align::Center)->maxWidth = 195;
    to.hand = true;
    // The whole offer is the button. It is paid with real money, so neither the balance check nor
    // the question of purchase() is used, and the listener needs only the item.
    to.on(Click, this, [item] {
        core::Console::logTrace("Attempting to purchase " + escapeHtml(item->productId));
        Purchaser::inAppPurchase(item->productId);
    });
    addPromotion(to, *item);
}

}  // namespace tamlings
