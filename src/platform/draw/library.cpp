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
    Library() {
        const std::string_view pack(embedded_begin, size_t(embedded_end - embedded_begin));
        const size_t end = pack.find("\n\n");
        const std::string_view data = pack.substr(end + 2);
        for (std::string_view head = pack.substr(0, end); !head.empty();) {
            const std::string_view line = head.substr(0, head.find('\n'));
            head.remove_prefix(std::min(line.size() + 1, head.size()));
            const size_t space = line.find(' ');
            size_t n[4] = {};
            const char* at = line.data() + space;
            for (size_t& v : n)
                if (at < line.data() + line.size())
                    at = std::from_chars(at + 1, line.data() + line.size(), v).ptr;
            const std::string_view name = line.substr(0, space), file = data.substr(n[0], n[1]);
            if (name.ends_with("@2x")) {
                entries[name.substr(0, name.size() - 3)].finer = file;
                continue;
            }
            Entry& e = entries[name];
            e.data = file;
            e.slices = {int(n[2]), int(n[3])};
        }
    }
    Entry* find(std::string_view name) {
        auto it = entries.find(name);
        if (const size_t p = name.find_last_of(".:"); it == entries.end() && p != name.npos)
            it = entries.find(name.substr(p + 1));
        return it == entries.end() ? nullptr : &it->second;
    }
};
Library& library() {
    static auto* l = new Library;  // its pictures outlive every object that shows them
    return *l;
}

}  // namespace

Ref<const Bitmap> picture(std::string_view name) {
    Entry* e = library().find(name);
    if (e && !e->picture)
        if (const Ref<Bitmap> b = decodePicture(e->data.data(), e->data.size())) {
            if (!e->finer.empty())
                b->setFiner([file = e->finer] { return decodePicture(file.data(), file.size()); });
            e->picture = b;
        }
    if (e && e->picture) return e->picture;
    static std::unordered_set<std::string> told;  // a button may ask for it again and again
    if (told.emplace(name).second) logLine("There is no picture " + std::string(name));
    return make<Bitmap>(20, 20, Color(0xffff0000));
}
void forgetPictures() {
    for (auto& [name, entry] : library().entries) entry.picture = nullptr;
}
bool hasPicture(std::string_view name) { return library().find(name); }
std::vector<std::string_view> pictureNames() {
    std::vector<std::string_view> all;
    for (auto& [name, entry] : library().entries)
        if (name.find('.') == name.npos) all.push_back(name);  // the others are files
    std::sort(all.begin(), all.end());
    return all;
}
Slices slices(std::string_view name) {
    const Entry* e = library().find(name);
    return e ? e->slices : Slices{};
}
Ref<Bitmap> stretched(std::string_view name, int width, int height) {
    const auto from = picture(name);
    const Slices s = slices(name);
    const int w = std::max(width, from->width()), h = std::max(height, from->height());
    auto b = make<Bitmap>(w, h);
    b->nineSlice(*from, s.row, s.column, {0, 0, w, h});
    b->setFiner([=] {
        Ref<Bitmap> large;
        if (const Bitmap* finer = from->finer()) {
            large = make<Bitmap>(2 * w, 2 * h);
            large->nineSlice(*finer, 2 * s.row, 2 * s.column, {0, 0, 2 * w, 2 * h});
        }
        return large;
    });
    return b;
}
std::string_view embeddedFile(std::string_view name) {
    const Entry* e = library().find(name);
    return e ? e->data : std::string_view();
}

}  // namespace platform
