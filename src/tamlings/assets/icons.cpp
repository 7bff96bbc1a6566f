/*
 * Maps a currency to its picture's name; the names follow no single pattern, so each is written
 * out.
 */
#include "tamlings/assets/icons.h"

namespace tamlings {

const char* currencyIcon(Currency c) {
    switch (c) {
        case Currency::Gold:
            return "IconCurrencyGold";
        case Currency::Gems:
            return "IconCurrencyGems";
        case Currency::Platinum:
            return "IconCurrencyPlatinum";
        case Currency::TamlingGems:
            return "IconCurrencyTamlingGems";
        case Currency::TrainingPoints:
            return "IconCurrencyTP";
        case Currency::Virtue:
            return "IconCurrencyVirtue";
        case Currency::Credits:
            return "ICON_CREDITS_MEDIUM";
        // An empty string instead of null, so that callers can make a std::string of it without a
        // test.
        default:
            return "";
    }
}

}  // namespace tamlings
