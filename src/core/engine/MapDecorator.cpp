/*
 * Changes a zone by a list of decorations, each a record with a type and its data. decorate()
 * takes out the things that the list before had added, then goes through the new list twice: first
 * for the types in the table here, then for those registered with addType(). Tables lead from a
 * name to a small function, both for types and for the properties of things and regions; a name
 * that is not found is passed over. Other changes of an earlier list are not taken back here.
 */
#include "core/engine/MapDecorator.h"
#include <algorithm>
#include "core/console/Console.h"
#include "core/engine/movingEntities.h"
#include "platform/text/markup.h"

namespace core::engine {
namespace {

// Null if there is no such layer or if it has no parallax, so callers need only one test.
ParallaxLayerGroup* parallax(const WorldZone& zone, const Value& data) {
    const Layer* layer = zone.layerByName(data["layerName"].text());
    return layer ? layer->parallax.get() : nullptr;
}
// The trigger still belongs to its entity and is gone as soon as setEntityTrigger replaces it: use
// the pointer at once, don't keep it.
EntityTrigger* trigger(const WorldZone& zone, const Value& data) {
    const auto entity = zone.getEntityByName(data["entityName"].text());
    return entity ? entity->trigger.get() : nullptr;
}
void set(WorldZone& zone, const Ref<WorldEntity>& entity, const Value& data) {
    MapDecorator::setProperty(*entity, data["propertyName"].text(), data["value"]);
    // Without a layer there is no name to enter it under again, so only the property changes.
    if (!entity->layer) return;
    // The setter may have changed x or y, while cells still tells where the thing was entered. If
    // grid_x goes from 3 to 5, the two differ and it is entered anew on its own layer; a step
    // within the same cell needs nothing.
    const bool moved = entity->cells.empty() || entity->cell() != entity->cells[0];  // none: it lay outside
    if (moved) zone.addEntity(entity, entity->layer->name);
}
void add(WorldZone& zone, const Value& record, const Value& layer) {
    if (!record.isObject()) return;
    // Remembered in the zone, so that the next decorate() can take it out again.
    zone.addedEntities.push_back(makeEntity(record));
    zone.addEntity(zone.addedEntities.back(), layer.text());
}
void addSprite(const WorldZone& zone, const Value& record) {
    if (record.has("sprite_id"))
        SpriteManager::initSprite(record["sprite_id"].toInt(), record, zone.spriteBasePath);
}

using Type = void (*)(WorldZone& zone, const Value& data);
// The functions capture nothing, which lets them turn into plain pointers. A type that has to hold
// something of its own is registered with addType() instead.
const std::map<std::string_view, Type> types{
    // Things.
    {"setEntityProperty",
     [](auto& zone, auto& data) {
         if (const auto entity = zone.getEntityByName(data["entityName"].text())) set(zone, entity, data);
     }},
    {"setEntityPropertyInArea",
     [](auto& zone, auto& data) {
         // A thing that covers several cells can be met more than once. That does no harm, because
         // the setters put in a given value and don't add to the old one.
         MapDecorator::eachCell(zone, data, [&](Cell cell) {
             for (const auto& entity : zone.entitiesAt(cell)) set(zone, entity, data);
         });
     }},
    {"removeEntity", [](auto& zone, auto& data) { zone.removeEntityByName(data["entityName"].text()); }},
    {"addEntity", [](auto& zone, auto& data) { add(zone, data["entity"], data["layerName"]); }},
    {"addEntities",
     [](auto& zone, auto& data) {
         for (const Value& record : data["entities"].values()) add(zone, record, data["layerName"]);
     }},
    {"addSprite", [](auto& zone, auto& data) { addSprite(zone, data["sprite"]); }},
    {"addSprites",
     [](auto& zone, auto& data) {
         for (const Value& record : data["sprites"].values()) addSprite(zone, record);
     }},

    // Ways.
    {"setObstructionTile",
     [](auto& zone, auto& data) {
         // A record without a place falls back to a cell that no zone has; 0, 0 would be a real
         // one.
         zone.pathfinder.setBlocked(readCell(data, {-1, -1}), data["blocked"].toBool());
     }},
    {"setObstructionTiles",
     [](auto& zone, auto& data) {
         // Here each tile says for itself whether it is blocked, while setObstructionArea has one
         // answer for all its cells.
         for (const Value& tile : data["tiles"].values())
             zone.pathfinder.setBlocked(readCell(tile, {-1, -1}), tile["blocked"].toBool());
     }},
    {"setObstructionArea",
     [](auto& zone, auto& data) {
         MapDecorator::eachCell(
             zone, data, [&](Cell cell) { zone.pathfinder.setBlocked(cell, data["blocked"].toBool()); });
     }},
    {"setDefaultZoneIn",
     [](auto& zone, auto& data) {
         // If nothing has this name, the entry stays as it was.
         if (const auto entity = zone.getEntityByName(data["entityName"].text()))
             zone.zonesIn["default"] = {entity->cell(), entity->direction};
     }},

    // Triggers.
    {"setEntityTrigger",
     [](auto& zone, auto& data) {
         // Replaces the whole trigger, or gives one to a thing that had none. The types below
         // change parts of an existing trigger and do nothing without one, so in a list this one
         // has to come before them.
         if (const auto entity = zone.getEntityByName(data["entityName"].text()))
             entity->trigger = std::make_unique<EntityTrigger>(data["triggerObj"]);
     }},
    {"setEntityTriggerAction",
     [](auto& zone, auto& data) {
         auto* own = trigger(zone, data);
         if (!own) return;
         own->actionType = data["actionType"].toText();
         own->actionData = data["actionData"];
     }},
    {"setEntityTriggerActionType",
     [](auto& zone, auto& data) {
         if (auto* own = trigger(zone, data)) own->actionType = data["type"].toText();
     }},
    {"setEntityTriggerActionDataProperty",
     [](auto& zone, auto& data) {
         // Changes one property and leaves the others, where setEntityTriggerAction replaces the
         // data as a whole.
         if (auto* own = trigger(zone, data))
             own->actionData.set(data["propertyName"].toText(), data["value"]);
     }},
    {"setEntityTriggerConditionType",
     [](auto& zone, auto& data) {
         if (auto* own = trigger(zone, data)) own->conditionType = data["type"].toText();
     }},
    {"setEntityTriggerConditionData",
     [](auto& zone, auto& data) {
         if (auto* own = trigger(zone, data)) own->conditionData = data["data"];
     }},
    {"setWorldTriggerAction",
     [](auto& zone, auto& data) {
         // Put behind the actions that the trigger has already; none is replaced.
         if (auto* own = zone.worldTriggerManager->getWorldTriggerByName(data["name"].text()))
             own->actions.push_back(data["action"]);
     }},

    // The zone as a whole.
    {"setDefaultMusic", [](auto& zone, auto& data) { data.read("defaultMusic", zone.defaultMusic); }},
    {"setZoneName",
     [](auto& zone, auto& data) {
         data.read("name", zone.mapName);
         data.read("show", zone.showName);
     }},
    {"setZoneBGColor",
     [](auto& zone, auto& data) { zone.bgColor = Color::rgb(uint32_t(data["bgColor"].toInt())); }},
    {"addLightRadius", [](auto& zone, auto& data) { zone.lightRadius.emplace(data); }},
    {"setRegionProperty",
     [](auto& zone, auto& data) {
         // Regions are kept by id but named in the data, so all are looked at, and each one with
         // that name is changed.
         for (auto& [id, region] : zone.regions.byId)
             if (region.name == data["regionName"].text())
                 MapDecorator::setProperty(region, data["propertyName"].text(), data["value"]);
     }},

    // Backgrounds.
    {"setParallaxImage",
     [](auto& zone, auto& data) {
         auto* group = parallax(zone, data);
         // A negative index turns into a huge number here and fails the same test as one that is
         // too large.
         const auto i = size_t(data["index"].toInt());
         if (group && i < group->layers.size()) group->layers[i]->load(data["imagePath"].toText());
     }},
    {"removeParallaxLayer",
     [](auto& zone, auto& data) {
         auto* group = parallax(zone, data);
         const auto i = size_t(data["index"].toInt());
         // Those behind it move up: once 0 is removed, the former 1 is 0. Later entries of the
         // list have to count with the new places.
         if (group && i < group->layers.size()) group->layers.erase(group->layers.begin() + ptrdiff_t(i));
     }},
    {"clearParallax",
     [](auto& zone, auto& data) {
         // Without a parallax the layer's own things are drawn again.
         if (Layer* layer = zone.layerByName(data["layerName"].text())) layer->parallax = nullptr;
     }},
    {"addParallaxClouds",
     [](auto& zone, auto& data) {
         Layer* layer = zone.layerByName(data["layerName"].text());
         if (!layer) return;
         // An existing group keeps its pictures and its visibility, and the clouds join it. A new
         // one must not depend on whether a thing of the layer is in view.
         if (!layer->parallax) {
             layer->parallax = make<ParallaxLayerGroup>();
             layer->parallax->alwaysVisible = true;
         }
         layer->parallax->layers.push_back(
             make<ParallaxLayerNew>(data["details"], cloudsBitmap(data["details"])));
     }},
};

std::map<std::string, MapDecorator::Type, std::less<>>& added() {
    // Made at the first call, so addType() works even while other globals are still being set up.
    // The keys are strings of their own, as a caller's name may not last; std::less<> still finds
    // them by a string_view without a copy.
    static std::map<std::string, MapDecorator::Type, std::less<>> all;
    return all;
}

template <class T>
using Setters = std::map<std::string_view, void (*)(T& of, const Value& v)>;
const Setters<WorldEntity> entitySetters{
    {"interactable", [](auto& e, auto& v) { e.interactable = v.toBool(); }},
    {"rolloverTrigger", [](auto& e, auto& v) { e.rolloverTrigger = v.toBool(); }},
    {"tooltip", [](auto& e, auto& v) { e.tooltip = v.toText(); }},
    {"renderable", [](auto& e, auto& v) { e.renderable = v.toBool(); }},
    {"floating",
     [](auto& e, auto& v) {
         // Only a FloatingEntity has this property; for other things the cast gives null and
         // nothing happens.
         if (auto* const floats = dynamic_cast<FloatingEntity*>(&e)) floats->floating = v.toBool();
     }},
    {"direction", [](auto& e, auto& v) { e.direction = readDirection(v, e.direction); }},
    {"flip_h", [](auto& e, auto& v) { e.flipH = v.toBool(); }},
    {"flip_v", [](auto& e, auto& v) { e.flipV = v.toBool(); }},
    {"x", [](auto& e, auto& v) { e.x = float(v.toDouble()); }},
    {"y", [](auto& e, auto& v) { e.y = float(v.toDouble()); }},
    {"grid_x", [](auto& e, auto& v) { e.x = float(v.toInt()) * cellSize; }},
    {"grid_y", [](auto& e, auto& v) { e.y = float(v.toInt()) * cellSize; }},
    {"z", [](auto& e, auto& v) { e.z = float(v.toDouble()); }},
    {"reg_x", [](auto& e, auto& v) { e.regX = v.toInt(); }},
    {"reg_y", [](auto& e, auto& v) { e.regY = v.toInt(); }},
    {"drawOffsetX", [](auto& e, auto& v) { e.drawOffsetX = float(v.toDouble()); }},
    {"drawOffsetY", [](auto& e, auto& v) { e.drawOffsetY = float(v.toDouble()); }},
};
const Setters<WorldZoneRegion> regionSetters{
    {"displayName", [](auto& r, auto& v) { r.displayName = v.toText(); }},
    {"musicWorld", [](auto& r, auto& v) { r.musicWorld = v.toText(); }},
    {"musicFight", [](auto& r, auto& v) { r.musicFight = v.toText(); }},
    {"backgroundFight", [](auto& r, auto& v) { r.backgroundFight = v.toText(); }},
};
template <class T>
void setIn(const Setters<T>& setters, T& of, std::string_view name, const Value& value) {
    if (const auto setter = setters.find(name); setter != setters.end()) setter->second(of, value);
}

}  // namespace

void MapDecorator::eachCell(const WorldZone& zone, const Value& area, const Fn<void(Cell)>& visit) {
    const auto [from, to] = CellArea(area);
    // Both ends belong to the area, and it is clipped to the grid: x from -2 to 1 visits 0 and 1.
    // An area that lies wholly outside visits nothing.
    for (int y = std::max(0, from.y), bottom = std::min(to.y, zone.grid().height - 1); y <= bottom; ++y)
        for (int x = std::max(0, from.x), right = std::min(to.x, zone.grid().width - 1); x <= right; ++x)
            visit({x, y});
}
void MapDecorator::setProperty(WorldEntity& entity, std::string_view name, const Value& value) {
    setIn(entitySetters, entity, name, value);
}
void MapDecorator::setProperty(WorldZoneRegion& region, std::string_view name, const Value& value) {
    // Tested before the log is written, so that it tells only of changes that take place.
    if (!regionSetters.count(name)) return;
    // The value comes from the data and may contain < or &, which would be read as markup.
    Console::log(escapeHtml("Changing region property " + std::string(name) + " to " + value.toText()));
    setIn(regionSetters, region, name, value);
}
void MapDecorator::addType(std::string_view name, Type type) {
    // A later type replaces an earlier one of the same name, but not one from the table above: for
    // a name in both, the two run, the one from the table first.
    added().insert_or_assign(std::string(name), std::move(type));
}

void MapDecorator::decorate(WorldZone& zone, const Value& decorations, bool initial) {
    // The zone's list is emptied before the new one fills it, and the old one keeps its things
    // alive until they are out of both places.
    for (const auto& entity : std::exchange(zone.addedEntities, {})) {
        zone.removeEntity(*entity);
        std::erase(zone.additionalRenderItems, entity);
    }
    const auto all = decorations.values();
    for (const Value& decoration : all) {
        const auto type = types.find(decoration["type"].text());
        if (type != types.end()) type->second(zone, decoration["data"]);
        // Only at the first time; a later call with the same list would otherwise add the sounds
        // again.
        if (initial && decoration["type"].text() == "addWorldSound")
            zone.worldAudioManager->addWorldSound(decoration["data"]);
    }
    // A second round, so that registered types find the zone with all changes from the table made,
    // even those that stand later in the list.
    for (const Value& decoration : all)
        if (const auto type = added().find(decoration["type"].text()); type != added().end())
            type->second(zone, decoration["data"]);
}

}  // namespace core::engine
