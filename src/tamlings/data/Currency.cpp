/*
 * Translates between the Currency enum and the servers' several names for each currency. Both
 * functions work on one constant table: currencyInfo uses the enum value as the index, currencyOf
 * searches the rows from the top.
 */
#include "tamlings/data/Currency.h"

namespace tamlings {

// The rows must stand in the order of the enum, with the empty row for None last.
static constexpr CurrencyInfo currencies[] = {
    {"Gold", "gold", "minor_currency", "m", "minor", "IconCurrencyGold"},
    {"Gems", "gems", "alt_currency", "", "alt", "IconCurrencyGems"},
    {"Platinum", "platinum", "valor", "", "valor", "IconCurrencyPlatinum"},
    {"Tamling Gems", "tamling_gems", "tamling_gems", "g", "tamling_gems", "IconCurrencyTamlingGems"},
    {"Dollars", "credits", "credits", "", "credits", "ICON_CREDITS_MEDIUM"},
    {"Training Points", "trainingPoints", "training_currency", "", "", "IconCurrencyTP"},
    {"Virtue", "virtue", "virtue", "", "", "IconCurrencyVirtue"},
    {"", "major", "major_currency", "", "", ""},
    {"Dollars", "dollars", "usd", "", "usd", ""},
    {"", "", "", "", "", ""},
};

const CurrencyInfo& currencyInfo(Currency currency) { return currencies[size_t(currency)]; }

Currency currencyOf(std::string_view word) {
    // The first match wins: "minor" finds Gold by its path. An empty word must be refused, or it
    // would equal the empty brief of Gems.
    for (size_t i = 0; i < size_t(Currency::None); ++i)
        if (!word.empty() && (word == currencies[i].id || word == currencies[i].key.text ||
                              word == currencies[i].brief.text || word == currencies[i].path))
            return Currency(i);
    return Currency::None;
}

}  // namespace tamlings
