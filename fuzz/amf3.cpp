// Map files: packed AMF 3.
#include <cstdlib>
#include "platform/data/amf3.h"
#include "platform/data/deflate.h"

using namespace platform;

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    const std::string_view bytes(reinterpret_cast<const char*>(data), size);
    std::string open;
    inflate(bytes, open, 1 << 20);
    parseAmf3(open);
    // What was read can be written, and then reads again.
    const Parsed p = parseAmf3(bytes);
    if (p && size < 4096 && !parseAmf3(toAmf3(p.value))) std::abort();
    return 0;
}
