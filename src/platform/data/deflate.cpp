#include "platform/data/deflate.h"
#include <zlib.h>
#include <algorithm>

namespace platform {

static int bits(Wrapping w) { return w == Wrapping::None ? -15 : 15; }

bool inflate(std::string_view data, std::string& to, size_t limit, Wrapping w) {
    z_stream z{};
    if (inflateInit2(&z, bits(w)) != Z_OK) return false;
    z.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(data.data()));
    z.avail_in = uInt(data.size());
    to.clear();
    int r = Z_OK;
    while (r == Z_OK && to.size() <= limit) {  // one more byte than allowed tells that there are more
        const size_t at = to.size();
        to.resize(std::min(limit + 1, std::max({at * 2, data.size() * 3, size_t(4096)})));
        z.next_out = reinterpret_cast<Bytef*>(to.data() + at);
        z.avail_out = uInt(to.size() - at);
        r = ::inflate(&z, Z_NO_FLUSH);  // data that ends too early gives no more, and then an error
        to.resize(to.size() - z.avail_out);
    }
    inflateEnd(&z);
    return r == Z_STREAM_END && to.size() <= limit;
}

std::string deflate(std::string_view data, Wrapping w) {
    z_stream z{};
    std::string to;
    if (deflateInit2(&z, Z_BEST_COMPRESSION, Z_DEFLATED, bits(w), 9, Z_DEFAULT_STRATEGY) != Z_OK) return to;
    to.resize(deflateBound(&z, uLong(data.size())));
    z.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(data.data()));
    z.avail_in = uInt(data.size());
    z.next_out = reinterpret_cast<Bytef*>(to.data());
    z.avail_out = uInt(to.size());
    ::deflate(&z, Z_FINISH);
    to.resize(z.total_out);
    deflateEnd(&z);
    return to;
}

}  // namespace platform
