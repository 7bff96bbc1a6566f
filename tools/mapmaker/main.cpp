// Makes a map file of its readable description.   mapmaker IN.json OUT.map
// src/core/engine/README.md tells what a map holds. The description differs in one thing: where a region lies
// stands with the region, as a list of rectangles ("areas": [[left, top, right, bottom], ...], ends
// included), and becomes the picture that the game reads.
#include <cstdio>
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

int main(int count, char** words) {
    if (count != 3) return std::fputs("mapmaker IN.json OUT.map\n", stderr), 1;
    std::stringstream text;
    text << std::ifstream(words[1]).rdbuf();
    Parsed p = parseJson(text.str());
    Value& map = p.value;
    if (map.has("regions")) map.set("regionMap", regionMap(map["regions"], map["gridBounds"]));
    if (map.has("footsteps"))
        map.set("footstepRegionMap", regionMap(map["footsteps"]["regions"], map["gridBounds"]));

    const std::string file = deflate(toAmf3(map));
    if (p) p.error = core::engine::readMap(file).error;  // what the game would say to it
    if (!p) return std::fprintf(stderr, "%s: %s\n", words[1], p.error.c_str()), 1;
    std::ofstream(words[2], std::ios::binary) << file;
}
