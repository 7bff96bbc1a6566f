// Reads MP3 data, exact to the sample and without the encoder's padding. Any thread.
#pragma once
#include <atomic>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

struct mpg123_handle_struct;

namespace platform {

struct Mp3Data {
    std::string bytes;  // has its full length even while some of it has yet to arrive
    std::atomic<size_t> arrived{0};
};

class Mp3 {
public:
    // None, and why, if it cannot be read.
    static std::unique_ptr<Mp3> open(std::shared_ptr<const Mp3Data> data, std::string& why);
    ~Mp3();
    int rate() const { return rate_; }
    int channels() const { return channels_; }
    int64_t length() const;  // in samples of each channel
    bool certain() const;    // whether length() is exact
    // Goes on where the last reading ended, or seeks. Less than asked for: the data has ended, is broken, or
    // has yet to arrive.
    int64_t read(int64_t from, int16_t* to, int64_t count);
    bool waiting() const { return data_->arrived < data_->bytes.size(); }

private:
    Mp3() = default;
    std::shared_ptr<const Mp3Data> data_;
    size_t at_ = 0;  // in the data
    mpg123_handle_struct* handle_ = nullptr;
    int64_t next_ = 0;
    long rate_ = 0;
    int channels_ = 0;
};

}  // namespace platform
