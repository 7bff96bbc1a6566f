#include "platform/text/letters.h"
#include <hb.h>

namespace platform {

uint32_t readLetter(std::string_view s, size_t i, size_t& next) {
    const uint8_t c = uint8_t(s[i]);
    next = i + 1;
    if (c < 0x80) return c;
    const int more = c >= 0xf0 && c < 0xf8 ? 3 : c >= 0xe0 ? 2 : 1;
    uint32_t u = c & (0x3f >> more);
    if (c < 0xc2 || c >= 0xf8 || s.size() - i <= size_t(more)) return 0xfffd;
    for (int k = 1; k <= more; ++k) {
        const uint8_t b = uint8_t(s[i + size_t(k)]);
        if ((b & 0xc0) != 0x80) return 0xfffd;
        u = u << 6 | (b & 0x3f);
    }
    static constexpr uint32_t least[] = {0, 0x80, 0x800, 0x10000};  // or it is written too long
    if (u < least[more] || (u >= 0xd800 && u < 0xe000) || u > 0x10ffff) return 0xfffd;
    next = i + 1 + size_t(more);
    return u;
}

void writeLetter(std::string& to, uint32_t u) {
    const int more = u < 0x80 ? 0 : u < 0x800 ? 1 : u < 0x10000 ? 2 : 3;
    static constexpr uint8_t first[] = {0, 0xc0, 0xe0, 0xf0};
    to += char(first[more] | (u >> 6 * more));
    for (int k = more; k-- > 0;) to += char(0x80 | ((u >> 6 * k) & 0x3f));
}

bool isMark(uint32_t u) {
    if (u < 0x300) return false;
    if (u == 0x200d || (u >= 0x1f3fb && u <= 0x1f3ff)) return true;  // joiner, colour of skin
    const auto c = hb_unicode_general_category(hb_unicode_funcs_get_default(), u);
    return c == HB_UNICODE_GENERAL_CATEGORY_NON_SPACING_MARK ||
           c == HB_UNICODE_GENERAL_CATEGORY_SPACING_MARK || c == HB_UNICODE_GENERAL_CATEGORY_ENCLOSING_MARK;
}

size_t nextLetter(std::string_view s, size_t i) {
    if (i >= s.size()) return s.size();
    for (uint32_t last = readLetter(s, i, i); i < s.size();) {
        size_t end;
        const uint32_t u = readLetter(s, i, end);
        if (!isMark(u) && last != 0x200d) break;
        last = u;
        i = end;
    }
    return i;
}

size_t previousLetter(std::string_view s, size_t i) {
    i = i < s.size() ? i : s.size();
    // The number that ends before i: at most four bytes back.
    auto before = [s](size_t i) {
        for (size_t n = 2; n <= 4 && n <= i; ++n) {
            size_t end;
            if (readLetter(s, i - n, end), end == i) return i - n;
        }
        return i - 1;
    };
    while (i > 0) {
        i = before(i);
        size_t end;
        if (i == 0 || isMark(readLetter(s, i, end))) continue;
        if (readLetter(s, before(i), end) != 0x200d) break;
    }
    return i;
}

int letterCount(std::string_view s) {
    int n = 0;
    for (size_t i = 0; i < s.size(); i = nextLetter(s, i)) ++n;
    return n;
}

}  // namespace platform
