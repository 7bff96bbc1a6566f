// Pictures as a broken or hostile server might send them.
#include <cstddef>
#include <cstdint>
#include <cstdlib>
#include "platform/draw/bitmap.h"

using namespace platform;

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    const auto b = decodePicture(data, size);
    if (b && decodePicture(b->png().data(), b->png().size())->straight() != b->straight()) std::abort();
    return 0;
}
