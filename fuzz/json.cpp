// Answers of the servers.
#include <cstdlib>
#include "platform/data/json.h"

using namespace platform;

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    const Parsed p = parseJson({reinterpret_cast<const char*>(data), size});
    if (p && toJson(parseJson(toJson(p.value)).value) != toJson(p.value)) std::abort();
    return 0;
}
