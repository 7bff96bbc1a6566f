/*
 * Turns values into short texts: numbers are grouped from the right, times are split into units.
 */
#include "core/utils/format.h"
#include <algorithm>
#include <cstdio>

namespace core {

std::string formatNumber(int64_t number) {
    std::string digits = std::to_string(number);
    // The minus sign takes a place of its own, or -123456 would become -,123,456.
    const size_t first = number < 0 ? 4 : 3;
    for (size_t at = digits.size(); at > first; at -= 3) digits.insert(at - 3, 1, ',');
    return digits;
}

std::string formatTime(int64_t seconds, TimeFormat format) {
    // Times already past show as zero.
    const int64_t left = std::max<int64_t>(0, seconds);
    const int64_t second = left % 60, minute = left / 60 % 60, hours = left / 3600;
    char text[64];
    const auto print = [&text](const char* how, auto... n) {
        // The cast makes the arguments fit %lld, whatever type int64_t is here.
        std::snprintf(text, sizeof text, how, static_cast<long long>(n)...);
        return std::string(text);
    };
    if (format == TimeFormat::Clock)
        return hours ? print("%lld:%02lld:%02lld", hours, minute, second)
                     : print("%lld:%02lld", minute, second);
    // 90000 seconds are 25 hours, so 1d 1h; the minutes are dropped.
    if (hours >= 24) return print("%lldd %lldh", hours / 24, hours % 24);
    if (hours) return print("%lldh %lldm", hours, minute);
    return minute ? print("%lldm %llds", minute, second) : print("%llds", second);
}

std::string asLines(const std::vector<std::string>& list) {
    std::string lines;
    for (const std::string& line : list) lines += (lines.empty() ? "" : "\n") + line;
    return lines;
}

}  // namespace core
