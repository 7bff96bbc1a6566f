#include "platform/base/lettercase.h"
#include <cstdint>

namespace platform {

// Capitals from..to, every step-th of them. All of these letters take one or two bytes, so everything else is
// copied as it is.
static constexpr struct {
    uint32_t from, to, step;
    int way;  // from the capital to its small letter
} capitals[] = {{'A', 'Z', 1, 32},     {0xC0, 0xD6, 1, 32},   {0xD8, 0xDE, 1, 32},   {0x100, 0x12E, 2, 1},
                {0x132, 0x136, 2, 1},  {0x139, 0x147, 2, 1},  {0x14A, 0x176, 2, 1},  {0x178, 0x178, 1, -121},
                {0x179, 0x17D, 2, 1},  {0x386, 0x386, 1, 38}, {0x388, 0x38A, 1, 37}, {0x38C, 0x38C, 1, 64},
                {0x38E, 0x38F, 1, 63}, {0x391, 0x3A1, 1, 32}, {0x3A3, 0x3AB, 1, 32}, {0x400, 0x40F, 1, 80},
                {0x410, 0x42F, 1, 32}, {0x460, 0x480, 2, 1},  {0x48A, 0x4BE, 2, 1},  {0x4D0, 0x52E, 2, 1},
                {0x531, 0x556, 1, 48}};

static std::string change(std::string_view text, bool lower) {
    std::string out;
    out.reserve(text.size());
    for (size_t i = 0; i < text.size(); ++i) {
        uint32_t letter = uint8_t(text[i]);
        const bool twoBytes =
            letter >= 0xC2 && letter <= 0xDF && i + 1 < text.size() && (text[i + 1] & 0xC0) == 0x80;
        if (twoBytes) {
            ++i;
            letter = (letter & 31) << 6 | (uint8_t(text[i]) & 63);
        }
        if (letter < 128 || twoBytes)
            for (const auto& range : capitals) {
                const uint32_t capital = lower ? letter : letter - uint32_t(range.way);
                if (capital < range.from || capital > range.to || (capital - range.from) % range.step)
                    continue;
                letter = lower ? letter + uint32_t(range.way) : capital;
                break;
            }
        if (twoBytes)
            out += {char(0xC0 | letter >> 6), char(0x80 | (letter & 63))};
        else
            out += char(letter);
    }
    return out;
}

std::string lowerCase(std::string_view text) { return change(text, true); }
std::string upperCase(std::string_view text) { return change(text, false); }

}  // namespace platform
