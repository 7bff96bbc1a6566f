// What the server changes on a map for this player, as a list of {"type": ..., "data": {...}}: one line of a
// table for each type. The game adds its own:
//
//     MapDecorator::addType("addCameraShake", [](WorldZone& zone, const Value& data) { ... });
#pragma once
#include "core/engine/WorldZone.h"

namespace core::engine {

class MapDecorator {
public:
    using Type = Fn<void(WorldZone& zone, const Value& data)>;
    static void addType(std::string_view name, Type type);  // these come after all of the engine's

    // Takes away what the last list has added, then goes through this one. An unknown type does nothing.
    static void decorate(WorldZone& zone, const Value& decorations, bool initial);

    // Visits the cells of {"topLeft": {x, y}, "bottomRight": {x, y}} that lie in the zone.
    static void eachCell(const WorldZone& zone, const Value& area, const Fn<void(Cell)>& visit);
    // Sets what is called by that name, if it may be set from outside: "tooltip", "interactable", ...
    static void setProperty(WorldEntity& entity, std::string_view name, const Value& value);
    static void setProperty(WorldZoneRegion& region, std::string_view name, const Value& value);
};

}  // namespace core::engine
