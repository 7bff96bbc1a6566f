// Connects the records with the web server: its messages update them, and they can send commands.
#pragma once
#include "tamlings/tamlings.h"

namespace tamlings {

// As long as the owner lives, as do the records. WebCommandManager::init says where the server is.
void openChannel(Object* owner = &app());

}  // namespace tamlings
