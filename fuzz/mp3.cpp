// Sounds as a broken or hostile server might send them.
#include "platform/data/file.h"
#include "platform/sound/clip.h"
#include "fuzz.h"

static std::string whistle() {
    std::string mp3;
    readFile("tests/platform/whistle.mp3", mp3);
    return mp3;
}

EXAMPLES(whistle())
TRY {
    const auto data = std::make_shared<Mp3Data>();
    data->bytes = bytes;
    data->arrived = bytes.size();
    std::string why;
    const auto clip = Clip::make(data, why);
    if (!clip) return;
    if (const auto mp3 = clip->mp3 ? Mp3::open(clip->mp3, why) : nullptr) {
        int16_t heard[2048];
        for (int64_t at : {int64_t(0), clip->length / 2, clip->length - 1}) mp3->read(at, heard, 1024);
    }
}
