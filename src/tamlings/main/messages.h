// Which record takes which message of the server.
#pragma once
#include "tamlings/tamlings.h"

namespace tamlings {

void fillRecords(Object* owner);  // with what the server tells, as long as the owner lives

}  // namespace tamlings
