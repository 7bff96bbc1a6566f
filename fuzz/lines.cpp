// Lines from a socket must be the same wherever the stream is cut.
#include "platform/net/lines.h"
#include "fuzz.h"

EXAMPLES("\3{\"command\":\"HELLO\"}\r\n\r\n\r\r\nhalf")
TRY {
    if (bytes.size() < 2) return;
    const std::string_view all = bytes.substr(1);
    auto read = [&](size_t piece) {
        LineBuffer buffer;
        std::vector<std::string> lines;
        std::string line;
        for (size_t i = 0; i < all.size(); i += piece) {
            buffer.add(all.substr(i, piece));
            while (buffer.next(line)) lines.push_back(line);
        }
        lines.push_back(std::to_string(buffer.waiting()));
        return lines;
    };
    if (read(1 + uint8_t(bytes[0]) % 7) != read(all.size())) std::abort();
}
