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
    const auto picture = decodePicture(bytes);
    if (!picture) return;
    const std::string png = picture->png();
    if (decodePicture(png)->straight() != picture->straight()) std::abort();
}
