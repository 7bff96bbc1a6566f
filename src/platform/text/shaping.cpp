// From letters to drawn forms: which face has them, and in which direction they are read.
#include <algorithm>
#include <hb.h>
#include "platform/text/font.h"
#include "platform/text/letters.h"

namespace platform {
namespace {

enum class Way : uint8_t { Right, Left, Number, None };  // what a letter does to the direction

struct Letter {
    uint32_t code;
    uint32_t byte, end;  // in the text
    hb_script_t script;
    Way way;
    bool word;  // part of a word, not a blank or a sign
    uint8_t level;
    int8_t face;
};

std::vector<Letter> read(std::string_view text, size_t from, size_t to) {
    auto* unicode = hb_unicode_funcs_get_default();
    std::vector<Letter> all;
    all.reserve(to - from);
    hb_script_t script = HB_SCRIPT_LATIN;
    int marks = 0;  // on the present letter
    for (size_t i = from, next; i < to; i = next) {
        const uint32_t code = readLetter(text, i, next);
        marks = isMark(code) ? marks + 1 : 0;
        if (marks > 8) continue;  // no script needs so many, and to place thousands of them takes seconds
        const hb_script_t own = hb_unicode_script(unicode, code);
        const auto kind = hb_unicode_general_category(unicode, code);
        const bool word = (kind >= HB_UNICODE_GENERAL_CATEGORY_LOWERCASE_LETTER &&
                           kind <= HB_UNICODE_GENERAL_CATEGORY_UPPERCASE_LETTER) ||
                          isMark(code);
        Way way = kind == HB_UNICODE_GENERAL_CATEGORY_DECIMAL_NUMBER ? Way::Number : Way::None;
        if (own != HB_SCRIPT_COMMON && own != HB_SCRIPT_INHERITED && own != HB_SCRIPT_UNKNOWN) {
            script = own;
            if (way == Way::None)
                way = hb_script_get_horizontal_direction(own) == HB_DIRECTION_RTL ? Way::Left : Way::Right;
        }
        all.push_back({code, uint32_t(i), uint32_t(next), script, way, word, 0, -1});
    }
    return all;
}

// A word is set in one face, even if the first lacks only one of its letters.
void chooseFaces(std::vector<Letter>& all, Font font) {
    std::vector<uint32_t> letters;
    // What the letters from a to b need; an accent that has a common form with its letter needs none.
    auto needs = [&](size_t a, size_t b) {
        letters.clear();
        for (size_t i = a; i < b; ++i) {
            hb_codepoint_t both;
            if (i > a && isMark(all[i].code) &&
                hb_unicode_compose(hb_unicode_funcs_get_default(), letters.back(), all[i].code, &both))
                letters.back() = both;
            else if (all[i].code >= ' ' && all[i].code != 0x200d && all[i].code != 0xfe0f)
                letters.push_back(all[i].code);
            else if (i == a)
                letters.push_back(' ');
        }
    };
    auto set = [&](size_t a, size_t b, int face) {
        for (size_t i = a; i < b; ++i) all[i].face = int8_t(face);
    };
    for (size_t a = 0, b; a < all.size(); a = b) {
        b = a + 1;
        while (b < all.size() && (all[a].word ? all[b].word : isMark(all[b].code))) ++b;
        if (all[a].code == ' ' && a > 0) {  // a blank does not part what stands around it
            set(a, b, all[a - 1].face);
            continue;
        }
        needs(a, b);
        const int face = faceFor(font, letters.data(), letters.size());
        set(a, b, face);
        for (size_t i = a, next; face < 0 && i < b; i = next) {
            next = i + 1;
            while (next < b && isMark(all[next].code)) ++next;
            needs(i, next);
            int own = faceFor(font, letters.data(), letters.size());
            if (own < 0) own = faceFor(font, letters.data(), 1);
            set(i, next, own < 0 ? lastResort(font) : own);
        }
    }
}

// Names may be written from the right, with numbers in them that are not. Simple texts of both kinds come
// out as they are read; signs that steer the direction are not looked at.
void chooseLevels(std::vector<Letter>& all) {
    auto strong = [](const Letter& letter) { return letter.way == Way::Left || letter.way == Way::Right; };
    const auto first = std::find_if(all.begin(), all.end(), strong);
    const Way base = first == all.end() ? Way::Right : first->way;
    const size_t count = all.size();
    for (size_t i = 1; i + 1 < count; ++i)  // 12.5 is one number
        if (all[i].way == Way::None && all[i - 1].way == Way::Number && all[i + 1].way == Way::Number &&
            (all[i].code == '.' || all[i].code == ',' || all[i].code == ':' || all[i].code == '/'))
            all[i].way = Way::Number;
    Way last = base;
    for (Letter& letter : all) {
        if (strong(letter)) last = letter.way;
        if (letter.way == Way::Number && last == Way::Right) letter.way = Way::Right;
    }
    auto side = [](Way way) { return way == Way::Number ? Way::Left : way; };
    for (size_t i = 0, end; i < count; i = end) {  // signs follow what stands on both sides of them
        end = i + 1;
        if (all[i].way != Way::None) continue;
        while (end < count && all[end].way == Way::None) ++end;
        const Way before = i ? side(all[i - 1].way) : base;
        const Way after = end < count ? side(all[end].way) : base;
        for (size_t j = i; j < end; ++j) all[j].way = before == after ? before : base;
    }
    for (Letter& letter : all)
        if (letter.way == Way::Left)
            letter.level = 1;
        else
            letter.level = letter.way == Way::Number || base == Way::Left ? 2 : 0;
}

}  // namespace

void shape(std::string_view text, size_t from, size_t to, Font font, float size, std::vector<Shaped>& out) {
    const std::string_view part = text.substr(from, to - from);
    if (std::all_of(part.begin(), part.end(), [](char c) { return uint8_t(c) < 0x80; }))
        return shapeRun(text, from, to, int(font), 0, size, out);  // nearly always
    std::vector<Letter> all = read(text, from, to);
    chooseFaces(all, font);
    if (std::any_of(all.begin(), all.end(), [](const Letter& l) { return l.way == Way::Left; }))
        chooseLevels(all);
    for (size_t a = 0, b; a < all.size(); a = b) {
        b = a + 1;
        while (b < all.size() && all[b].face == all[a].face && all[b].script == all[a].script &&
               all[b].level == all[a].level && all[b].byte == all[b - 1].end)
            ++b;
        shapeRun(text, all[a].byte, all[b - 1].end, all[a].face, all[a].level, size, out);
    }
}

}  // namespace platform
