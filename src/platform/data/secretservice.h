// The system's secret service, where there is one. It may ask the user to unlock it, and nobody waits for
// that.
#pragma once
#include <optional>
#include <string>

namespace platform {

// One secret for each folder of stores. Nothing: no service, or no answer yet; asking again costs no time. An
// empty text: it has none.
std::optional<std::string> readSecret(const std::string& folder);
bool storeSecret(const std::string& folder, const std::string& secret);  // false if that would need the user

}  // namespace platform
