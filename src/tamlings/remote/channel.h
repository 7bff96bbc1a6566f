// Connects the records with the web server: its messages fill them, and their commands reach it.
#pragma once

namespace tamlings {

void openChannel();  // as long as the program runs; WebCommandManager::init says where the server is

}  // namespace tamlings
