// Connects the records with the web server: its messages update them, and they can send commands.
#pragma once
#include "tamlings/tamlings.h"

namespace tamlings {

// Ends with its owner; the records must live as long. WebCommandManager::init says where the server is.
void openChannel(Object* owner = &app());

}  // namespace tamlings
