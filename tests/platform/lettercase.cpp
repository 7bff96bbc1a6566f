#include "platform/text/letters.h"
#include "test.h"

TEST_CASE("letter case: works beyond English, and leaves invalid bytes alone") {
    struct Pair {
        const char *capital, *small;
    };
    const Pair pairs[] = {
        {"ZOË 7", "zoë 7"}, {"ŸŽÁŐ", "ÿžáő"},   {"ΑΘΗΝΆ", "αθηνά"}, {"ЁЖИК", "ёжик"},
        {"ẾCH", "ếch"},     {"日本×", "日本×"}, {"A\xC3", "a\xC3"}, {"\xFF\x80Z", "\xFF\x80z"}};
    for (const Pair& p : pairs) {
        const std::string capital = p.capital, small = p.small;
        CAPTURE(capital);
        CHECK(platform::lowerCase(capital) == small);
        CHECK(platform::upperCase(small) == capital);
        CHECK(platform::lowerCase(small) == small);
    }
}
