/*
 * Reads, writes and steps through UTF-8. readLetter decodes one code and the other functions build
 * on it; nextLetter and previousLetter join codes to what a reader sees as one letter, with its
 * marks and joined parts. Broken bytes count as single letters, so every loop moves on whatever
 * the input holds.
 */
#include "platform/text/letters.h"
#include <hb.h>
#include <wctype.h>

namespace platform {

// at must lie inside the text. On any error the result is 0xfffd and next stays at + 1, so reading
// resumes at the very next byte.
uint32_t readLetter(std::string_view text, size_t at, size_t& next) {
    const uint8_t first = uint8_t(text[at]);
    next = at + 1;
    if (first < 0x80) return first;
    int more = first >= 0xe0 ? 2 : 1;  // bytes that follow
    if (first >= 0xf0 && first < 0xf8) more = 3;
    // The mask keeps the first byte's own bits: 0xc3 0xa9 gives 3, then 3 << 6 | 0x29 = 0xe9.
    uint32_t letter = first & (0x3f >> more);
    if (first < 0xc2 || first >= 0xf8 || text.size() - at <= size_t(more)) return 0xfffd;
    for (int i = 1; i <= more; ++i) {
        const uint8_t byte = uint8_t(text[at + size_t(i)]);
        if ((byte & 0xc0) != 0x80) return 0xfffd;
        letter = letter << 6 | (byte & 0x3f);
    }
    static constexpr uint32_t least[] = {0, 0x80, 0x800, 0x10000};  // smaller ones need fewer bytes
    if (letter < least[more] || (letter >= 0xd800 && letter < 0xe000) || letter > 0x10ffff) return 0xfffd;
    next = at + 1 + size_t(more);
    return letter;
}

void writeLetter(std::string& to, uint32_t letter) {
    const int more = (letter >= 0x80) + (letter >= 0x800) + (letter >= 0x10000);  // bytes after the first
    static constexpr uint8_t first[] = {0, 0xc0, 0xe0, 0xf0};
    // 0x20ac has two bytes after the first and becomes 0xe2 0x82 0xac.
    to += char(first[more] | (letter >> 6 * more));
    for (int i = more; i-- > 0;) to += char(0x80 | ((letter >> 6 * i) & 0x3f));
}

bool isMark(uint32_t letter) {
    if (letter < 0x300) return false;
    if (letter == 0x200d || (letter >= 0x1f3fb && letter <= 0x1f3ff)) return true;  // joiner, colour of skin
    const auto kind = hb_unicode_general_category(hb_unicode_funcs_get_default(), letter);
    return kind == HB_UNICODE_GENERAL_CATEGORY_NON_SPACING_MARK ||
           kind == HB_UNICODE_GENERAL_CATEGORY_SPACING_MARK ||
           kind == HB_UNICODE_GENERAL_CATEGORY_ENCLOSING_MARK;
}

size_t nextLetter(std::string_view text, size_t at) {
    if (at >= text.size()) return text.size();
    for (uint32_t last = readLetter(text, at, at); at < text.size();) {
        size_t end;
        const uint32_t letter = readLetter(text, at, end);
        // A joiner also binds the code after it, though that is no mark.
        if (!isMark(letter) && last != 0x200d) break;
        last = letter;
        at = end;
    }
    return at;
}

size_t previousLetter(std::string_view text, size_t i) {
    i = i < text.size() ? i : text.size();
    // Where the code that ends before i begins: at most four bytes back.
    auto before = [text](size_t i) {
        // Accepts a start only if decoding from there ends exactly at i; otherwise the last byte
        // stands alone, be it ASCII or broken.
        for (size_t n = 2; n <= 4 && n <= i; ++n) {
            size_t end;
            readLetter(text, i - n, end);
            if (end == i) return i - n;
        }
        return i - 1;
    };
    while (i > 0) {
        i = before(i);
        size_t end;
        if (i == 0 || isMark(readLetter(text, i, end))) continue;
        // Stops at a code that is no mark, unless a joiner before it ties it to an earlier one.
        if (readLetter(text, before(i), end) != 0x200d) break;
    }
    return i;
}

int letterCount(std::string_view text) {
    int count = 0;
    for (size_t i = 0; i < text.size(); i = nextLetter(text, i)) ++count;
    return count;
}

// The result points into the given text and must not outlive it. Control characters at the ends go
// too.
std::string_view trimmed(std::string_view text) {
    while (!text.empty() && uint8_t(text.front()) <= ' ') text.remove_prefix(1);
    while (!text.empty() && uint8_t(text.back()) <= ' ') text.remove_suffix(1);
    return text;
}

static std::string changeCase(std::string_view text, wint_t (*convert)(wint_t, locale_t)) {
    static const locale_t unicode = ::newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
    std::string out;
    for (size_t i = 0, next; i < text.size(); i = next) {
        const uint32_t letter = readLetter(text, i, next);
        // Without the locale the text stays as it is.
        const uint32_t changed = unicode ? convert(letter, unicode) : letter;
        // Copying the source bytes keeps broken ones, which writing 0xfffd would replace.
        if (changed == letter)
            out += text.substr(i, next - i);
        else
            writeLetter(out, changed);
    }
    return out;
}
std::string lowerCase(std::string_view text) { return changeCase(text, ::towlower_l); }
std::string upperCase(std::string_view text) { return changeCase(text, ::towupper_l); }

}  // namespace platform
