// The pictures of a film, one after the other: AV1 in an IVF file. Any thread, but one at a time.
#pragma once
#include <string>
#include <vector>
#include "platform/draw/bitmap.h"

struct Dav1dContext;

namespace platform {

class Film {
public:
    explicit Film(std::string file);
    ~Film();
    Film(const Film&) = delete;
    Film& operator=(const Film&) = delete;

    struct Frame {
        double time;  // when it is to be seen, in seconds from the beginning
        Ref<Bitmap> picture;
    };
    // The one that is seen at that time, and those that follow. What would come too late is not drawn.
    // Fewer than asked for: the film has ended, or is broken.
    std::vector<Frame> read(double from, size_t count);
    bool over() const { return at_ == file_.size() || !broken.empty(); }
    std::string broken;  // why it cannot be read any further

private:
    uint32_t number(size_t at) const;  // four bytes of the file
    void next();                       // on to the following frame
    Ref<Bitmap> decode(std::string_view data, bool late);
    const std::string file_;
    Dav1dContext* decoder_ = nullptr;
    size_t at_ = 0, size_ = 0;  // the frame's data
    double unit_ = 0;           // seconds; what times are counted in
    double time_ = -1;          // of the frame
};

}  // namespace platform
