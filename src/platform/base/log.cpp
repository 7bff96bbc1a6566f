#include "platform/base/log.h"
#include <cstdio>

namespace platform {

static Signal<std::string_view>& listeners() {
    static Signal<std::string_view> s;
    return s;
}
void onLogLine(Object* owner, Fn<void(std::string_view)> listener) {
    listeners().add(owner, std::move(listener));
}
// Terminals obey control characters: a server's text could change what is seen, or what is pasted next.
static std::string withoutControls(std::string_view line) {
    std::string plain;
    for (const char c : line) {
        // Some of them take two bytes.
        const bool second = plain.ends_with('\xc2') && uint8_t(c) >= 0x80 && uint8_t(c) < 0xa0;
        if (second) plain.pop_back();
        const bool control = (uint8_t(c) < ' ' && c != '\n' && c != '\t') || c == 127 || second;
        plain += control ? '?' : c;
    }
    return plain;
}
void logLine(std::string_view line) {
    const std::string plain = withoutControls(line);
    std::fprintf(stderr, "%s\n", plain.c_str());
    listeners().emit(plain);
}

}  // namespace platform
