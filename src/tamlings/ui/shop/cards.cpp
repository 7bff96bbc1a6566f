/*
 * Draws the cards in two steps: drawGround() lays out the tab, the body and the words, and
 * drawRelic() adds a slot and a link on top. The flag featured selects the whole set of pictures
 * and colours through cardLook().
 */
#include "tamlings/ui/shop/cards.h"
#include "core/ui/buttons/UITextButton.h"
#include "core/utils/format.h"
#include "tamlings/display/ContentPicture.h"
#include "tamlings/ui/tooltip/TooltipManager.h"

namespace tamlings {

const CardLook& cardLook(bool featured) {
    // Static, because callers get a reference.
    static const CardLook usual{
        "ButtonBGLightBlue", "ButtonBGLightBlue", "ContentBGDarker", "RelicSlotEquipped", Slate, Steel};
    static const CardLook golden{
        "ShopSpecialBGRelic", "ShopSpecialHeader", "ContentBGGold", "ShopSpecialRelicSlot", Brown, Tan};
    return featured ? golden : usual;
}

static core::Panel& drawGround(core::Panel& to, const Ware& ware, float wordsHeight) {
    const CardLook& look = cardLook(ware.featured);
    const auto card = to.put(make<core::Panel>(), 0, 0);
    card->frame(look.tab, 0, 0, 145, 30);
    card->frame(look.body, 0, 20, 223, 83);
    card->plain(ware.title, 8, 10, 11, look.title)->maxWidth = 134;
    const auto words = card->plain(ware.words, 75, 0, 10, look.words, Align::Left, 132);
    words->maxHeight = wordsHeight;
    // y is the middle of the text, so this keeps its top at 28: a height of 40 gives 48. A relic's
    // words may be 54 high and so end at 82, where the link sits. The limit must be set before the
    // height is read.
    words->y = 28 + words->height() / 2;
    return *card;
}
core::Panel& drawCard(core::Panel& to, const Ware& ware) { return drawGround(to, ware, 71); }

core::Panel& drawRelic(core::Panel& to, const Ware& ware, const std::string& picture,
                       const std::vector<std::string>& effects) {
    core::Panel& card = drawGround(to, ware, 54);
    const auto slot = card.put(make<core::Panel>(), 9, 28);
    slot->icon(cardLook(ware.featured).slot, 0, 0, core::Corner);
    slot->put(make<ContentPicture>(core::RemotePicture::Fit{.maxWidth = 46, .maxHeight = 46}), 31, 31)->path =
        picture;
    // Captures a plain pointer, since a Ref held by the slot's own listener would keep the slot
    // alive for good.
    slot->on(Over, slot.get(), [slot = slot.get()] { tweenFrom(slot, 0.3, {.brightness = 1.3f}); });
    if (effects.empty()) return card;
    const TextStyle link{.size = 10, .color = 0xff1a4e8e, .underline = true};
    const auto more = to.put(make<core::UITextButton>("View Effects", link), 84, 82);
    TooltipManager::addTooltip(more.get(), core::asLines(effects));
    return card;
}

}  // namespace tamlings
