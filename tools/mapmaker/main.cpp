// Converts readable descriptions of zones into map files.   mapmaker FOLDER-OF-JSON FOLDER-OF-MAPS
// src/core/engine/README.md describes the contents. There is one difference: a region in a description has
// its own list of rectangles ("areas": [[left, top, right, bottom], ...], ends included), which becomes the
// picture that the game reads.
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <sstream>
#include "core/engine/WorldZone.h"
#include "platform/data/amf3.h"
#include "platform/data/deflate.h"

using namespace platform;

static Value regionMap(const Value& regions, const Value& bounds) {
    const auto b = make<Bitmap>(bounds["width"].toInt(), bounds["height"].toInt(), 0xff000000);
    for (const Value& r : regions.values())
        for (const Value& a : r["areas"].values()) {
            const int x = a.at(0).toInt(), y = a.at(1).toInt();
            b->fill({x, y, a.at(2).toInt() - x + 1, a.at(3).toInt() - y + 1},
                    Color::rgb(uint32_t(r["id"].toInt())));
        }
    return Value::bytes(b->png());
}

static std::string makeMap(const std::filesystem::path& description, const std::filesystem::path& to) {
    std::stringstream text;
    text << std::ifstream(description).rdbuf();
    Parsed p = parseJson(text.str());
    Value& map = p.value;
    if (map.has("regions")) map.set("regionMap", regionMap(map["regions"], map["gridBounds"]));
    if (map.has("footsteps"))
        map.set("footstepRegionMap", regionMap(map["footsteps"]["regions"], map["gridBounds"]));

    const std::string file = deflate(toAmf3(map));
    if (p) p.error = core::engine::readMap(file).error;  // reports what the game would say
    if (p && !(std::ofstream(to, std::ios::binary) << file << std::flush))
        p.error = "its map cannot be written";
    return p.error;
}

int main(int count, char** words) {
    if (count != 3) return std::fputs("mapmaker FOLDER-OF-JSON FOLDER-OF-MAPS\n", stderr), 1;
    const std::filesystem::path to = words[2];
    std::filesystem::create_directories(to);
    bool failed = false;
    for (const auto& zone : std::filesystem::directory_iterator(words[1])) {
        const std::string error = makeMap(zone.path(), to / zone.path().stem().concat(".map"));
        if (error.empty()) continue;
        std::fprintf(stderr, "%s: %s\n", zone.path().c_str(), error.c_str());
        failed = true;
    }
    return failed;
}
