#include "tamlings/ui/shop/cards.h"
#include <algorithm>
#include "core/ui/buttons/UITextButton.h"
#include "core/utils/format.h"
#include "tamlings/display/ContentPicture.h"
#include "tamlings/ui/tooltip/TooltipManager.h"

namespace tamlings {

const CardLook& cardLook(bool featured) {
    static const CardLook usual{
        "ButtonBGLightBlue", "ButtonBGLightBlue", "ContentBGDarker", "RelicSlotEquipped", Slate, Steel};
    static const CardLook golden{
        "ShopSpecialBGRelic", "ShopSpecialHeader", "ContentBGGold", "ShopSpecialRelicSlot", Brown, Tan};
    return featured ? golden : usual;
}

static void drawGround(core::Panel& to, const Ware& ware, float wordsY, float wordsHeight) {
    const CardLook& look = cardLook(ware.featured);
    const float name = make<core::Text>(ware.title, 13.f, look.title)->width();
    const float tab = std::clamp(name + 18, 145.f, 176.f);  // a level may stand beside it
    to.frame(look.tab, 0, 0, tab, 30);
    to.frame(look.body, 0, 20, 223, 83);
    to.plain(ware.title, 10, 10, 13, look.title)->maxWidth = tab - 17;
    to.plain(ware.words, 80, wordsY, 12, look.words, Align::Left, 134)->maxHeight = wordsHeight;
}
void drawCard(core::Panel& to, const Ware& ware) { drawGround(to, ware, 56, 46); }

void drawRelic(core::Panel& to, const Ware& ware, const std::string& picture,
               const std::vector<std::string>& effects) {
    drawGround(to, ware, 48, 32);
    const auto slot = to.put(make<core::Panel>(), 9, 28);
    slot->icon(cardLook(ware.featured).slot, 0, 0, core::Corner);
    slot->put(make<ContentPicture>(core::RemotePicture::Fit{.maxWidth = 46, .maxHeight = 46}), 31, 31)->path =
        picture;
    slot->on(Over, slot.get(), [slot = slot.get()] { tweenFrom(slot, 0.3, {.brightness = 1.3f}); });
    if (effects.empty()) return;
    const TextStyle link{.size = 12, .color = 0xff1a4e8e, .underline = true};
    const auto more = to.put(make<core::UITextButton>("View Effects", link), 80, 74);
    TooltipManager::addTooltip(more.get(), core::asLines(effects));
}

}  // namespace tamlings
