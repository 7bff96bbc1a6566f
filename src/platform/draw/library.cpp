/*
 * Serves pictures and files from a pack of bytes linked into the program. The first call builds
 * one table from the index at the head of the pack, and lookups by name then go through find().
 * picture() decodes on demand and keeps the result in the table; stretched() builds on picture()
 * and slices(). Names and file views point into the pack itself.
 */
#include "platform/draw/library.h"
#include "platform/base/log.h"
#include <algorithm>
#include <charconv>
#include <unordered_map>
#include <unordered_set>

extern "C" const char embedded_begin[], embedded_end[];

namespace platform {
namespace {

struct Entry {
    std::string_view data, finer;  // files; the second one has the picture in double size
    Slices slices;
    Ref<const Bitmap> picture;
};

struct Library {
    std::unordered_map<std::string_view, Entry> entries;
    // The index has lines of "name offset size row column" and ends at an empty line; offsets
    // count from just after it.
    Library() {
        const std::string_view pack(embedded_begin, size_t(embedded_end - embedded_begin));
        const size_t end = pack.find("\n\n");
        const std::string_view data = pack.substr(end + 2);
        for (std::string_view head = pack.substr(0, end); !head.empty();) {
            const std::string_view line = head.substr(0, head.find('\n'));
            // The last line has no line break after it, so the cut is limited to what is left.
            head.remove_prefix(std::min(line.size() + 1, head.size()));
            const size_t space = line.find(' ');
            size_t numbers[4] = {};
            const char* at = line.data() + space;
            // from_chars stops at the next space and at + 1 steps over it. Numbers that a line
            // lacks stay 0.
            for (size_t& number : numbers)
                if (at < line.data() + line.size())
                    at = std::from_chars(at + 1, line.data() + line.size(), number).ptr;
            const std::string_view name = line.substr(0, space), file = data.substr(numbers[0], numbers[1]);
            if (name.ends_with("@2x")) {
                // operator[] makes the entry if need be, so "Name@2x" may come before "Name".
                entries[name.substr(0, name.size() - 3)].finer = file;
                continue;
            }
            Entry& entry = entries[name];
            entry.data = file;
            entry.slices = {int(numbers[2]), int(numbers[3])};
        }
    }
    Entry* find(std::string_view name) {
        auto found = entries.find(name);
        // The full name goes first, so "logo.png" can match as it stands; "ui::Button" then falls
        // back to "Button".
        if (const size_t mark = name.find_last_of(".:"); found == entries.end() && mark != name.npos)
            found = entries.find(name.substr(mark + 1));
        return found == entries.end() ? nullptr : &found->second;
    }
};
Library& library() {
    static auto* all = new Library;  // never destroyed: objects show its pictures to the end
    return *all;
}

}  // namespace

Ref<const Bitmap> picture(std::string_view name) {
    Entry* entry = library().find(name);
    // A failed decoding leaves the entry without a picture, so the next call tries again.
    if (entry && !entry->picture)
        if (const Ref<Bitmap> decoded = decodePicture(entry->data)) {
            if (!entry->finer.empty())
                decoded->setFiner([file = entry->finer] { return decodePicture(file); });
            entry->picture = decoded;
        }
    if (entry && entry->picture) return entry->picture;
    static std::unordered_set<std::string> told;  // a button may ask for it again and again
    if (told.emplace(name).second) logLine("There is no picture " + std::string(name));
    return make<Bitmap>(20, 20, Color(entry ? 0xffffff00 : 0xffff0000));
}
void forgetPictures() {
    for (auto& [name, entry] : library().entries) entry.picture = nullptr;
}
// Nothing is decoded here: a file that is no picture counts too.
bool hasPicture(std::string_view name) { return library().find(name); }
std::vector<std::string_view> pictureNames() {
    std::vector<std::string_view> all;
    for (auto& [name, entry] : library().entries)
        if (name.find('.') == name.npos) all.push_back(name);  // the others are files
    std::sort(all.begin(), all.end());
    return all;
}
Slices slices(std::string_view name) {
    const Entry* entry = library().find(name);
    return entry ? entry->slices : Slices{};
}
Ref<Bitmap> stretched(std::string_view name, int width, int height) {
    const auto from = picture(name);
    const Slices lines = slices(name);
    // Each side is limited by itself: a 30x20 picture asked for at 100x10 becomes 100x20.
    const int fullWidth = std::max(width, from->width()), fullHeight = std::max(height, from->height());
    auto bitmap = make<Bitmap>(fullWidth, fullHeight);
    bitmap->nineSlice(*from, lines.row, lines.column, {0, 0, fullWidth, fullHeight});
    // The copy of from keeps the source alive after forgetPictures(). Sizes and slice lines double
    // together; without a finer source the result is null.
    bitmap->setFiner([=] {
        Ref<Bitmap> large;
        if (const Bitmap* finer = from->finer()) {
            large = make<Bitmap>(2 * fullWidth, 2 * fullHeight);
            large->nineSlice(*finer, 2 * lines.row, 2 * lines.column, {0, 0, 2 * fullWidth, 2 * fullHeight});
        }
        return large;
    });
    return bitmap;
}
std::string_view embeddedFile(std::string_view name) {
    const Entry* entry = library().find(name);
    return entry ? entry->data : std::string_view();
}

}  // namespace platform
