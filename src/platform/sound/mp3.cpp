#include "platform/sound/mp3.h"
#include <mpg123.h>
#include <algorithm>
#include <cstring>

namespace platform {

std::unique_ptr<Mp3> Mp3::open(std::shared_ptr<const Mp3Data> data, std::string& why) {
    static const int ready = mpg123_init();
    std::unique_ptr<Mp3> m(new Mp3);
    m->data_ = std::move(data);
    int error = ready;
    auto* h = m->handle_ = mpg123_new(nullptr, &error);
    if (!h) {
        why = mpg123_plain_strerror(error);
        return nullptr;
    }
    mpg123_param(h, MPG123_ADD_FLAGS, MPG123_QUIET | MPG123_NO_FRANKENSTEIN | MPG123_SKIP_ID3V2, 0);
    // A frame may need bits of several before it: only with them it is the same after a seek.
    mpg123_param(h, MPG123_PREFRAMES, 10, 0);
    mpg123_format_none(h);
    const long* rates;
    size_t count;
    mpg123_rates(&rates, &count);
    for (size_t i = 0; i < count; ++i)
        mpg123_format(h, rates[i], MPG123_MONO | MPG123_STEREO, MPG123_ENC_SIGNED_16);
    mpg123_replace_reader_handle(
        h,
        [](void* of, void* to, size_t n) {
            auto* m = static_cast<Mp3*>(of);
            n = std::min(n, m->data_->bytes.size() - m->at_);
            std::memcpy(to, m->data_->bytes.data() + m->at_, n);
            m->at_ += n;
            return ssize_t(n);
        },
        [](void* of, off_t by, int from) {
            auto* m = static_cast<Mp3*>(of);
            const off_t size = off_t(m->data_->bytes.size());
            const off_t to = by + (from == SEEK_SET ? 0 : from == SEEK_CUR ? off_t(m->at_) : size);
            if (to < 0 || to > size) return off_t(-1);
            m->at_ = size_t(to);
            return to;
        },
        nullptr);
    int encoding;
    if (mpg123_open_handle(h, m.get()) || mpg123_getformat(h, &m->rate_, &m->channels_, &encoding)) {
        why = std::string("it is no MP3 sound (") + mpg123_strerror(h) + ')';
        return nullptr;
    }
    if (!m->waiting()) mpg123_scan(h);  // better than what it says of its own length
    return m;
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
        if (const size_t there = data_->arrived; there < whole && there < at_ + ahead) break;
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
