// Formats numbers, times and lists for the player.
#pragma once
#include <cstdint>
#include <string>
#include <vector>

namespace core {

std::string formatNumber(int64_t number);  // 12,480

enum class TimeFormat { Clock, Words };  // 4:12 and 1:04:12; 12s, 4m 12s, 1h 4m, 2d 1h
std::string formatTime(int64_t seconds, TimeFormat format = TimeFormat::Clock);

std::string asLines(const std::vector<std::string>& list);  // one below the other

}  // namespace core
