// Shows a tooltip while the pointer rests on an object. It is removed with its object.
//   TooltipManager::addTooltip(button, "Open Inventory");
//   TooltipManager::addTooltip(book, "Open your Tamlipedia", TooltipManager::Below);
//   TooltipManager::addSpecialTooltip(buy, [] { return make<TooltipCurrencyBalance>(Currency::Gold); });
#pragma once
#include "core/ui/buttons/UIBitmapButton.h"
#include "tamlings/tamlings.h"

namespace tamlings {

class TooltipManager {
public:
    enum Place : uint8_t { AtPointer, Above, Below };  // the last two point at the object
    static constexpr Color letters = 0xff313c4d;       // on a tooltip

    // Replaces an earlier tooltip, even a visible one. An empty text removes it.
    static void addTooltip(DisplayObject* object, Markup text, Place place = AtPointer, float maxWidth = 300);
    // The text may change, even while it is shown: addTooltip(tile, [this] { return tamling->name; });
    static void addTooltip(DisplayObject* object, Fn<Markup()> text, Place place = AtPointer,
                           float maxWidth = 300);

    // Disables the button while why() returns a reason, and shows that reason as its tooltip instead of the
    // usual one:
    //   TooltipManager::offWhile(*equip, [=] { return tooYoung() ? "Needs level 12" : ""; }, "Equip");
    static void offWhile(core::UIBitmapButton& button, Fn<std::string()> why, std::string usual = {});

    // Appears at once, beside the pointer, and is built each time. It cannot be removed.
    static void addSpecialTooltip(DisplayObject* object, Fn<Ref<DisplayObject>()> build,
                                  Point offset = {15, 10});
};

}  // namespace tamlings
