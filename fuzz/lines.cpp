// Lines from a socket: the same, wherever the stream is cut.
#include <cstdint>
#include <cstdlib>
#include <vector>
#include "platform/net/lines.h"

using namespace platform;

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    if (size < 2) return 0;
    const std::string_view all(reinterpret_cast<const char*>(data) + 1, size - 1);
    auto read = [&](size_t piece) {
        LineBuffer b;
        std::vector<std::string> lines;
        std::string line;
        for (size_t i = 0; i < all.size(); i += piece) {
            b.add(all.substr(i, piece));
            while (b.next(line)) lines.push_back(line);
        }
        lines.push_back(std::to_string(b.waiting()));
        return lines;
    };
    if (read(1 + data[0] % 7) != read(all.size())) std::abort();
    return 0;
}
