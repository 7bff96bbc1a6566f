// Cuts a stream of bytes into its lines, however they arrive.
#pragma once
#include <string>
#include <string_view>

namespace platform {

class LineBuffer {
public:
    void add(std::string_view bytes) { bytes_.append(bytes); }
    // The next whole line, without its CR LF. False: there is none yet.
    bool next(std::string& line) {
        const size_t end = bytes_.find("\r\n", searched_);
        if (end == bytes_.npos) {
            searched_ = bytes_.empty() ? 0 : bytes_.size() - 1;  // the last byte may be a CR
            return false;
        }
        line.assign(bytes_, 0, end);
        bytes_.erase(0, end + 2);
        searched_ = 0;
        return true;
    }
    size_t waiting() const { return bytes_.size(); }  // bytes of a line that has not ended

private:
    std::string bytes_;
    size_t searched_ = 0;
};

}  // namespace platform
