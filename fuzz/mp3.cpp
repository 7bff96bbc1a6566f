// Sounds as a broken or hostile server might send them.
#include "platform/sound/clip.h"

using namespace platform;

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* bytes, size_t size) {
    const auto data = std::make_shared<Mp3Data>();
    data->bytes.assign(reinterpret_cast<const char*>(bytes), size);
    data->arrived = size;
    std::string why;
    const auto clip = Clip::make(data, why);
    if (!clip) return 0;
    if (const auto mp3 = clip->mp3 ? Mp3::open(clip->mp3, why) : nullptr) {
        int16_t heard[2048];
        for (int64_t at : {int64_t(0), clip->length / 2, clip->length - 1}) mp3->read(at, heard, 1024);
    }
    return 0;
}
