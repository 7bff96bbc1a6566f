#include "platform/sound/mp3.h"
#include <mpg123.h>
#include <algorithm>
#include <cstring>

namespace platform {

std::unique_ptr<Mp3> Mp3::open(std::shared_ptr<const Mp3Data> data, std::string& why) {
    static const int ready = mpg123_init();
    std::unique_ptr<Mp3> mp3(new Mp3);
    mp3->data_ = std::move(data);
    int error = ready;
    auto* handle = mpg123_new(nullptr, &error);
    mp3->handle_ = handle;
    if (!handle) {
        why = mpg123_plain_strerror(error);
        return nullptr;
    }
    mpg123_param(handle, MPG123_ADD_FLAGS, MPG123_QUIET | MPG123_NO_FRANKENSTEIN | MPG123_SKIP_ID3V2, 0);
    // A frame may need bits of several frames before it: after a seek those are read, too.
    mpg123_param(handle, MPG123_PREFRAMES, 10, 0);
    mpg123_format_none(handle);
    const long* rates;
    size_t count;
    mpg123_rates(&rates, &count);
    for (size_t i = 0; i < count; ++i)
        mpg123_format(handle, rates[i], MPG123_MONO | MPG123_STEREO, MPG123_ENC_SIGNED_16);
    mpg123_replace_reader_handle(
        handle,
        [](void* of, void* to, size_t size) {
            auto* mp3 = static_cast<Mp3*>(of);
            size = std::min(size, mp3->data_->bytes.size() - mp3->at_);
            std::memcpy(to, mp3->data_->bytes.data() + mp3->at_, size);
            mp3->at_ += size;
            return ssize_t(size);
        },
        [](void* of, off_t by, int from) {
            auto* mp3 = static_cast<Mp3*>(of);
            const off_t size = off_t(mp3->data_->bytes.size());
            off_t to = by;
            if (from == SEEK_CUR) to += off_t(mp3->at_);
            if (from == SEEK_END) to += size;
            if (to < 0 || to > size) return off_t(-1);
            mp3->at_ = size_t(to);
            return to;
        },
        nullptr);
    int encoding;
    if (mpg123_open_handle(handle, mp3.get()) ||
        mpg123_getformat(handle, &mp3->rate_, &mp3->channels_, &encoding)) {
        why = std::string("it is no MP3 sound (") + mpg123_strerror(handle) + ')';
        return nullptr;
    }
    if (!mp3->waiting()) mpg123_scan(handle);  // finds its length, which the head may get wrong
    return mp3;
}
Mp3::~Mp3() {
    if (handle_) mpg123_delete(handle_);
}
int64_t Mp3::length() const { return std::max<int64_t>(0, mpg123_length(handle_)); }
bool Mp3::certain() const {
    if (!waiting()) return true;
    const auto head = std::string_view(data_->bytes).substr(0, at_);  // it ends in the first frame
    return head.find("Info") != head.npos || head.find("Xing") != head.npos;
}

int64_t Mp3::read(int64_t from, int16_t* to, int64_t count) {
    if (from != next_) {
        if (waiting()) return 0;
        next_ = mpg123_seek(handle_, off_t(from), SEEK_SET);
        if (next_ != from) return 0;
    }
    int64_t got = 0;
    const size_t whole = data_->bytes.size();
    while (got < count) {
        constexpr int64_t step = 1024;
        constexpr size_t ahead = 16384;  // more than it takes to read one step
        const size_t there = data_->arrived;
        if (there < whole && there < at_ + ahead) break;
        size_t bytes = 0;
        const size_t sample = size_t(channels_) * 2;
        const int result =
            mpg123_read(handle_, to + got * channels_, size_t(std::min(step, count - got)) * sample, &bytes);
        got += int64_t(bytes / sample);
        if (result != MPG123_OK && result != MPG123_NEW_FORMAT) break;
    }
    next_ += got;
    return got;
}

}  // namespace platform
