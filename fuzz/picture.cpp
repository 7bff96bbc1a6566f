// Pictures as a broken or hostile server might send them.
#include "platform/data/file.h"
#include "platform/draw/bitmap.h"
#include "fuzz.h"

static std::string photo() {
    std::string jpeg;
    readFile("tests/platform/test.jpg", jpeg);
    return jpeg;
}

EXAMPLES(make<Bitmap>(5, 3, 0x80ff8040)->png(), photo())
TRY {
    const auto b = decodePicture(bytes.data(), bytes.size());
    if (!b) return;
    const std::string png = b->png();
    if (decodePicture(png.data(), png.size())->straight() != b->straight()) std::abort();
}
