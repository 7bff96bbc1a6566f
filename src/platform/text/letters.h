// Steps through UTF-8. A letter with its accents, or an emoji of several parts, is one step.
#pragma once
#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>

namespace platform {

size_t nextLetter(std::string_view text, size_t at);      // where the one after it begins
size_t previousLetter(std::string_view text, size_t at);  // where the one before it begins
int letterCount(std::string_view text);
std::string_view trimmed(std::string_view text);  // without blanks around it
std::string lowerCase(std::string_view text);
std::string upperCase(std::string_view text);

uint32_t readLetter(std::string_view text, size_t at, size_t& next);  // one code; U+FFFD for a broken byte
void writeLetter(std::string& to, uint32_t letter);
bool isMark(uint32_t letter);  // belongs to the letter before it

}  // namespace platform
