// Everything the player can hold and pay with, and the servers' names for it.
#pragma once
#include "tamlings/tamlings.h"

namespace tamlings {

enum class Currency : uint8_t {
    Gold,
    Gems,
    Platinum,
    TamlingGems,
    Credits,
    TrainingPoints,
    Virtue,
    Major,    // a second gold; no screen shows it
    Dollars,  // only prices are in dollars
    None
};
struct CurrencyInfo {
    const char* name;  // as the player reads it
    const char* id;    // in prices, buttons and shop tabs
    Value::Key key;    // in the player's and in an offer's object
    Value::Key brief;  // the same in compact lists
    const char* path;  // in purchase commands
    const char* icon;  // among the program's pictures
};
const CurrencyInfo& currencyInfo(Currency currency);
Currency currencyOf(std::string_view word);  // any of its names: "platinum" and "valor" are one

}  // namespace tamlings
