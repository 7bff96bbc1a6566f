/*
 * Feeds packed map files to readMap and checks what it makes of them. One test changes a usable
 * map in a single place, or cuts its file short, and expects an error text each time. The other
 * gives spoil a richly filled map and a function that shows whatever readMap accepts in a
 * viewport. Land supplies the usable map, the pictures and the viewport.
 */
#include "absurd.h"
#include "land.h"

TEST_CASE("map: refuses unusable files, whatever is wrong") {
    const Value good = json(Land::map);
    const std::string file = mapFile(good);
    CHECK(readMap(file).error == "");
    // Works on a copy of good, so the file differs from the usable one in this one key.
    const auto with = [&](const char* key, const std::string& value) {
        return mapFile(Value(good).set(key, json(value)));
    };
    const auto size = [&](const std::string& w, const std::string& h) {
        return with("gridBounds", "{\"width\":" + w + ",\"height\":" + h + "}");
    };
    // 2048 is still accepted as a width and the table below has 2049 refused, so the limit lies
    // exactly between them.
    CHECK(readMap(size("2048", "1")).error == "");
    // endless starts as an empty list, which the loop wraps 3000 times; crowd holds 200'001 empty
    // objects.
    Value endless = Value::list(), crowd = Value::list(std::vector<Value>(200'001, Value::object()));
    for (int i = 0; i < 3000; ++i) endless = Value::list({endless});
    // The last row packs 100 << 20 = 104,857,600 equal bytes. They deflate to a tiny fraction of
    // that, so a limit on the size of the file alone would let them through.
    const std::vector<std::pair<const char*, std::string>> bad{
        {"nothing", ""},
        {"not packed", toAmf3(good)},
        {"not a map", mapFile("hello")},
        {"a list", mapFile(Value::list({good}))},
        {"too wide", size("2049", "20")},
        {"too high", size("20", "1000000000")},
        {"no width", size("0", "20")},
        {"less than nothing", size("20", "-5")},
        {"no bounds", with("gridBounds", "null")},
        {"no items", with("items_object", "null")},
        {"a list of items", with("items_object", "[]")},
        {"a crowd", mapFile(Value(good).set("items_object", Value().set("items", crowd)))},
        {"nested without end", mapFile(Value(good).set("minimap", endless))},
        {"small and huge at once", deflate(std::string(100 << 20, '\1'))},
    };
    for (const auto& b : bad) {
        CAPTURE(std::string(b.first));
        CHECK(readMap(b.second).error != "");
    }
    // The length stops one short of the whole file, so even a file that lacks only its last byte
    // has to be refused.
    for (size_t length = 0; length < file.size(); ++length)  // truncated anywhere
        REQUIRE(readMap(std::string_view(file).substr(0, length)).error != "");
}

TEST_CASE("map: absurd data is refused, or makes a zone that can be shown") {
    Land land;
    const Value map = json(R"({"id":7,"mapName":"M","showName":1,"gridBounds":{"width":20,"height":20},
        "sprite_base_path":"/","zones_in":{"default":{"x":1,"y":2,"faceDir":"n"}},
        "sprites":[null,{"path":"red","reg_x":1,"reg_y":2},{"path":"film","frames":"0,1,2","anim_frequency":3,
            "sheet_dir":1,"frame_width":10,"frame_height":10,"data":{"mrp":[{"x":1,"y":2},{"x":5,"y":9}]}}],
        "layers_object":[{"name":"items","depth":1,"visible":true,"parallax":[{"imagePath":"/noURL","xVel":1}]}],
        "items_object":{"items":[{"gsid":1,"x":9,"y":9,"z":1,"name":"n","dir":"e","intr":1,"tt":"t","hflip":1,
            "drawOffsetY":2,"anim_frames":"0,1","reg_y":3,"wx":350,"wy":360,"proxyTiles":[{"x":8,"y":8}],
            "float":{"type":"simpleJump","data":{"startZ":0,"endZ":9,"time":9,"delay":3},"random":1},
            "trigger":{"conditionType":"radius","conditionData":{"radius":2},"actionType":"zone"}},
            {"gsid":2,"x":9,"y":9,"parallax":{"data":{"xRatio":0.1,"yRatio":0.1}}}]},
        "obstructions":[{"x":1,"y":2}],"lightRadius":{"radius":5,"darkAlpha":0.5},
        "worldTriggers":[{"name":"w","topLeft":{"x":1,"y":2},"bottomRight":{"x":3,"y":4},"actions":[{"type":"zone"}]}],
        "worldSounds":[{"type":"ambient","path":"/noURL","x":1,"y":2,"innerRadius":1,"outerRadius":3,"volume":0.5,
            "loop_start_pos":1,"loop_end_pos":2,"delayRange":{"min":1,"max":2}}],
        "regions":[{"id":1,"name":"a","displayName":"A","musicWorld":"/noURL"}],
        "footsteps":{"soundsByType":{"a":["/b"]},"regions":[{"id":1,"type":"a","volumeMultiplier":2}]},
        "decorations":[{"type":"addEntity","data":{"entity":{"gsid":1,"x":5,"y":5},"layerName":"items"}},
            {"type":"setEntityPropertyInArea","data":{"topLeft":{"x":1,"y":1},"bottomRight":{"x":9,"y":9},
            "propertyName":"x","value":80}}]})");
    const auto tryIt = [&](const Value& m) {
        const Parsed p = readMap(mapFile(m));
        // A refusal is a good outcome here; only an accepted map goes on to be built and drawn.
        if (!p) return;
        land.viewport->setWorldZone(make<WorldZone>(p.value));
        // Two rounds are needed, because pictures that the first one loads are drawn in the
        // second.
        land.look(0.1f);
        land.look(0.1f);
    };
    spoil(map, tryIt);
    land.viewport->debug = land.viewport->showObstructions = true;
    // The unchanged map comes last, so the name M proves that it was accepted and is now the zone
    // shown.
    tryIt(map);
    CHECK(land.viewport->currentWorldZone()->mapName == "M");
}
