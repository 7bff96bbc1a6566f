#include "core/utils/format.h"
#include <algorithm>
#include <cstdio>

namespace core {

std::string formatNumber(int64_t number) {
    std::string s = std::to_string(number);
    for (size_t at = s.size(), first = number < 0 ? 4 : 3; at > first;) s.insert(at -= 3, 1, ',');
    return s;
}

std::string formatTime(int64_t seconds, TimeFormat format) {
    const int64_t left = std::max<int64_t>(0, seconds), s = left % 60, m = left / 60 % 60, h = left / 3600;
    char b[64];
    const auto print = [&b](const char* how, auto... n) {
        std::snprintf(b, sizeof b, how, static_cast<long long>(n)...);
        return std::string(b);
    };
    if (format == TimeFormat::Clock)
        return h ? print("%lld:%02lld:%02lld", h, m, s) : print("%lld:%02lld", m, s);
    if (h >= 24) return print("%lldd %lldh", h / 24, h % 24);
    if (h) return print("%lldh %lldm", h, m);
    return m ? print("%lldm %llds", m, s) : print("%llds", s);
}

std::string asLines(const std::vector<std::string>& list) {
    std::string lines;
    for (const std::string& line : list) lines += (lines.empty() ? "" : "\n") + line;
    return lines;
}

}  // namespace core
