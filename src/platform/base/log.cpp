#include "platform/base/log.h"
#include <cstdio>

namespace platform {

static Signal<std::string_view>& listeners() {
    static Signal<std::string_view> s;
    return s;
}
void onLogLine(Object* owner, Fn<void(std::string_view)> f) { listeners().add(owner, std::move(f)); }
void logLine(std::string_view line) {
    std::fprintf(stderr, "%.*s\n", int(line.size()), line.data());
    listeners().emit(line);
}

}  // namespace platform
