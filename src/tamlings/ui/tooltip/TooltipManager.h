// Tells what something is while the pointer rests on it. A tooltip ends with its object.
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

    // Takes the place of an earlier one, also while that is shown; an empty text removes it.
    static void addTooltip(DisplayObject* object, Markup text, Place place = AtPointer, float maxWidth = 300);
    // Asked for each time that it is shown: addTooltip(tile, [this] { return tamling->name; });
    static void addTooltip(DisplayObject* object, Fn<Markup()> text, Place place = AtPointer,
                           float maxWidth = 300);

    // The button is off while there is a reason, and its tooltip tells it; else it says what it always says:
    //   TooltipManager::offWhile(*equip, [=] { return tooYoung() ? "Needs level 12" : ""; }, "Equip");
    static void offWhile(core::UIBitmapButton& button, Fn<std::string()> why, std::string usual = {});

    // Comes at once, beside the pointer. It is built anew each time that it is shown; nothing removes it.
    static void addSpecialTooltip(DisplayObject* object, Fn<Ref<DisplayObject>()> build,
                                  Point offset = {15, 10});
};

}  // namespace tamlings
