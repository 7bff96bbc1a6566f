/*
 * Packs and unpacks whole buffers with zlib. Unpacking grows its output step by step up to a
 * limit, while packing reserves the largest possible result and needs a single call.
 */
#include "platform/data/deflate.h"
#include <zlib.h>
#include <algorithm>

namespace platform {

// zlib takes the window size as a power of two, here 32 KB; a negative number means bare DEFLATE
// without header and checksum.
static int bits(Wrapping wrapping) { return wrapping == Wrapping::None ? -15 : 15; }

bool inflate(std::string_view data, std::string& to, size_t limit, Wrapping wrapping) {
    z_stream stream{};
    if (inflateInit2(&stream, bits(wrapping)) != Z_OK) return false;
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(data.data()));
    stream.avail_in = uInt(data.size());
    to.clear();
    int result = Z_OK;
    while (result == Z_OK && to.size() <= limit) {  // one byte more than allowed shows that it is too long
        const size_t at = to.size();
        // For 1000 bytes of data the room is 4096 at first, then 8192, and so on by doubling, but
        // never beyond limit + 1.
        to.resize(std::min(limit + 1, std::max({at * 2, data.size() * 3, size_t(4096)})));
        stream.next_out = reinterpret_cast<Bytef*>(to.data() + at);
        stream.avail_out = uInt(to.size() - at);
        result = ::inflate(&stream, Z_NO_FLUSH);  // data that ends too early gives no more, and then an error
        to.resize(to.size() - stream.avail_out);
    }
    inflateEnd(&stream);
    return result == Z_STREAM_END && to.size() <= limit;
}

std::string deflate(std::string_view data, Wrapping wrapping) {
    z_stream stream{};
    std::string to;
    if (deflateInit2(&stream, Z_BEST_COMPRESSION, Z_DEFLATED, bits(wrapping), 9, Z_DEFAULT_STRATEGY) != Z_OK)
        return to;
    // With this much room Z_FINISH completes in one call; total_out then gives the true length.
    to.resize(deflateBound(&stream, uLong(data.size())));
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(data.data()));
    stream.avail_in = uInt(data.size());
    stream.next_out = reinterpret_cast<Bytef*>(to.data());
    stream.avail_out = uInt(to.size());
    ::deflate(&stream, Z_FINISH);
    to.resize(stream.total_out);
    deflateEnd(&stream);
    return to;
}

}  // namespace platform
