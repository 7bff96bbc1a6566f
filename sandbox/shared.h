// Games that keep their players in the same file share one sandbox: two windows can meet in a duel, and none
// overwrites the other's players. It is a process of its own, and ends with the last game that uses it.
#pragma once
#include <string>

namespace sandbox {

// Takes the memory file for this program alone; false: another sandbox has it.
bool takeMemory(const std::string& memory);

// Returns in the process that is to serve, which calls tell() when it is ready. The process that was started
// tells where that is, ends with its starter, and never returns.
void share(const std::string& memory);
void tell(const std::string& line);

}  // namespace sandbox
