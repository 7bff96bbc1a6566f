// Map files: packed AMF 3.
#include "platform/data/amf3.h"
#include "platform/data/deflate.h"
#include "fuzz.h"

static std::string map() {
    const Value cell = Value().set("x", 1).set("y", 2.5);
    return toAmf3(Value()
                      .set("mapName", "Meadow")
                      .set("zones_in", Value().set("default", cell))
                      .set("obstructions", Value::list({cell, cell, nullptr, true}))
                      .set("regionMap", Value::bytes("\1\2\3")));
}
static const std::string sameObject("\x09\x05\x01\x0a\x0b\x01\x03x\x04\x01\x01\x0a\x02", 13),
    sameClass("\x09\x05\x01\x0a\x13\x03Z\x03x\x04\x01\x0a\x01\x04\x02", 15);

EXAMPLES(map(), deflate(map()), sameObject, sameClass)
TRY {
    std::string open;
    inflate(bytes, open, 1 << 20);
    parseAmf3(open);
    // Data that was read can be written, and reads the same again.
    const Parsed parsed = parseAmf3(bytes);
    if (!parsed || bytes.size() > 4096) return;
    const std::string written = toAmf3(parsed.value);
    const Parsed again = parseAmf3(written);
    if (!again || toAmf3(again.value) != written) std::abort();
}
