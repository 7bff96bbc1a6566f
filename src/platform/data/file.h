// Whole files.
#pragma once
#include <string>
#include <string_view>

namespace platform {

bool readFile(const std::string& path, std::string& to);
bool writeFile(const std::string& path, std::string_view data);  // all of it or nothing, for the user alone

}  // namespace platform
