/*
 * Cuts an IVF file into frames and turns their AV1 data into bitmaps. The constructor checks the
 * file's head, opens the decoder and lets next() find the first frame; read() then alternates
 * between next() and decode(). In between, at_, size_ and time_ describe the frame that is to be
 * decoded next, not the one decoded last. Once broken has a text, over() is true and read() stops.
 */
#include "platform/video/film.h"
#include <dav1d/dav1d.h>
#include <algorithm>

namespace platform {

static constexpr size_t head = 32, frameHead = 12;
static constexpr double longest = 600;                 // seconds
static constexpr unsigned largestFrame = 2560 * 1440;  // pixels

Film::Film(std::string file) : file_(std::move(file)) {
    // The length is tested first, so that number(16) and number(20) stay inside the file.
    const bool known = file_.size() > head && file_.starts_with("DKIF") && file_.compare(8, 4, "AV01") == 0;
    if (!known || !number(16) || !number(20)) {
        broken = "it is no AV1 film in an IVF file";
        return;
    }
    // With 30 at byte 16 and 1 at byte 20, times are counted in thirtieths of a second. Neither
    // can be 0 here, so the division holds.
    unit_ = double(number(20)) / double(number(16));
    Dav1dSettings settings;
    dav1d_default_settings(&settings);
    // read() pairs the time of the data with the picture that decode() returns for it; a decoder
    // that held pictures back would shift the two against each other.
    settings.n_threads = settings.max_frame_delay = 1;  // what goes in comes out at once
    settings.frame_size_limit = largestFrame;
    settings.apply_grain = 0;
    settings.logger.callback = nullptr;
    if (dav1d_open(&decoder_, &settings) < 0) broken = "there is no room for it";
    at_ = head;
    next();
}
Film::~Film() { dav1d_close(&decoder_); }

// The lowest byte comes first, so the loop runs from the fourth byte down: 1, 2, 0, 0 gives 2 *
// 256 + 1 = 513.
uint32_t Film::number(size_t at) const {
    uint32_t number = 0;
    for (size_t i = 4; i-- > 0;) number = number << 8 | uint8_t(file_[at + i]);
    return number;
}

void Film::next() {
    // at_ stands at the data of the current frame, so its size leads to the next frame's head.
    // After the last frame at_ equals the file's size, which is what over() looks for.
    at_ += size_;
    size_ = 0;
    const size_t rest = file_.size() - at_;
    if (rest == 0) return;
    if (rest > frameHead) size_ = number(at_);
    // With too few bytes for a head, size_ is still 0 and the first test ends it, before the
    // subtraction could wrap around.
    if (size_ == 0 || size_ > rest - frameHead) {
        broken = "it breaks off";
        return;
    }
    // The time has 64 bits, its upper half at byte 8 and its lower half at byte 4. Since time_
    // starts at -1, a first frame at 0 passes the order test below.
    const double time = double(number(at_ + 8) * 0x1p32 + number(at_ + 4)) * unit_;
    if (time <= time_ || time > longest) broken = "its pictures are out of order, or without an end";
    time_ = time;
    at_ += frameHead;
}

std::vector<Film::Frame> Film::read(double from, size_t count) {
    std::vector<Frame> found;
    while (found.size() < count && !over()) {
        const std::string_view data(file_.data() + at_, size_);
        const double time = time_;
        // The following frame's head is read before this one is decoded, because its time tells
        // when this one ends. The view in data stays valid, as file_ does not change.
        next();
        // With frames at 0, 0.04 and 0.08 and from at 0.05, the first is late and the second is
        // drawn. A late frame is still decoded, since later ones may build on it, but does not
        // count towards count.
        const bool late = !over() && time_ <= from;
        if (const auto picture = decode(data, late)) found.push_back({time, picture});
    }
    return found;
}

// In the studio colours of BT.709, as HD films have them.
static Ref<Bitmap> draw(const Dav1dPicture& picture) {
    const auto bitmap = make<Bitmap>(picture.p.w, picture.p.h);  // smaller if no bitmap is that wide or high
    uint32_t* to = bitmap->edit();
    for (int y = 0; y < bitmap->height(); ++y, to += bitmap->stride()) {
        // The two colour planes have half the width and height and share the second stride.
        const auto row = [&](int plane) {
            return static_cast<const uint8_t*>(picture.data[plane]) +
                   (plane ? y / 2 : y) * picture.stride[plane > 0];
        };
        const uint8_t *light = row(0), *blue = row(1), *red = row(2);
        for (int x = 0; x < bitmap->width(); ++x) {
            // Fixed point with 14 bits after the point; 8192 is one half, for rounding. Light 235
            // without colour gives 4186055 >> 14 = 255, light 16 gives 0.
            const int l = 19077 * (light[x] - 16) + 8192, u = blue[x / 2] - 128, v = red[x / 2] - 128;
            const auto part = [](int value) { return uint32_t(std::clamp(value >> 14, 0, 255)); };
            to[x] = 0xff000000 | part(l + 29372 * v) << 16 | part(l - 3494 * u - 8731 * v) << 8 |
                    part(l + 34610 * u);
        }
    }
    return bitmap;
}

Ref<Bitmap> Film::decode(std::string_view bytes, bool late) {
    Dav1dData data{};
    if (uint8_t* copy = dav1d_data_create(&data, bytes.size())) std::copy(bytes.begin(), bytes.end(), copy);
    int result = dav1d_send_data(decoder_, &data);
    dav1d_data_unref(&data);  // what has not been taken
    Dav1dPicture last{}, more{};
    // Fetches until the decoder asks for more data, and keeps just the newest picture. EAGAIN is
    // therefore the normal end, and another error means damage.
    while (result == 0 && (result = dav1d_get_picture(decoder_, &more)) == 0) {
        dav1d_picture_unref(&last);
        last = std::exchange(more, {});
    }
    Ref<Bitmap> drawn;
    if (result != DAV1D_ERR(EAGAIN))
        broken = "its pictures are damaged";
    else if (last.ref && (last.p.layout != DAV1D_PIXEL_LAYOUT_I420 || last.p.bpc != 8))
        broken = "its pictures are of another kind than 8 bits, 4:2:0";
    else if (last.ref && !late)
        drawn = draw(last);
    // Comes after draw(), which reads the planes that this reference keeps alive.
    dav1d_picture_unref(&last);
    return drawn;
}

}  // namespace platform
