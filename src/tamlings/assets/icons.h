// Which of the program's pictures stand for what.
#pragma once
#include "tamlings/data/Currency.h"

namespace tamlings {

const char* currencyIcon(Currency c);  // "IconCurrencyGold"; "": it has none

}  // namespace tamlings
