// DEFLATE, bare or in a zlib wrapping.
#pragma once
#include <string>
#include <string_view>

namespace platform {

enum class Wrapping { None, Zlib };
// False when the data is broken, cut off, or larger than the limit when unpacked. Do not use `to` then.
bool inflate(std::string_view data, std::string& to, size_t limit = 64u << 20,
             Wrapping wrapping = Wrapping::None);
std::string deflate(std::string_view data, Wrapping wrapping = Wrapping::None);

}  // namespace platform
