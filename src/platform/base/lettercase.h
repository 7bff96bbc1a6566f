// Small and capital letters of UTF-8 text, also outside English.
#pragma once
#include <string>
#include <string_view>

namespace platform {

std::string lowerCase(std::string_view text);
std::string upperCase(std::string_view text);

}  // namespace platform
