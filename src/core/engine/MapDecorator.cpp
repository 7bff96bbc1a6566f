#include "core/engine/MapDecorator.h"
#include <algorithm>
#include "core/engine/movingEntities.h"

namespace core::engine {
namespace {

template <class F>
void eachCell(const WorldZone& zone, const Value& area, F f) {
    const Cell from = readCell(area["topLeft"], {0, 0}), to = readCell(area["bottomRight"], {-1, -1});
    for (int y = std::max(0, from.y), bottom = std::min(to.y, zone.grid().height - 1); y <= bottom; ++y)
        for (int x = std::max(0, from.x), right = std::min(to.x, zone.grid().width - 1); x <= right; ++x)
            f(Cell{x, y});
}
ParallaxLayerGroup* parallax(const WorldZone& zone, const Value& d) {
    const Layer* l = zone.layerByName(d["layerName"].text());
    return l ? l->parallax.get() : nullptr;
}
EntityTrigger* trigger(const WorldZone& zone, const Value& d) {
    const auto e = zone.getEntityByName(d["entityName"].text());
    return e ? e->trigger.get() : nullptr;
}
void set(WorldZone& zone, const Ref<WorldEntity>& e, const Value& d) {
    MapDecorator::setProperty(*e, d["propertyName"].text(), d["value"]);
    if (!e->layer) return;
    const bool moved = e->cells.empty() || !(e->cell() == e->cells[0]);  // none: it lay outside
    if (moved) zone.addEntity(e, e->layer->name);
}
void add(WorldZone& zone, const Value& record, const Value& layer) {
    if (!record.isObject()) return;
    zone.addedEntities.push_back(makeEntity(record));
    zone.addEntity(zone.addedEntities.back(), layer.text());
}
void addSprite(const WorldZone& zone, const Value& r) {
    if (r.has("sprite_id")) SpriteManager::initSprite(r["sprite_id"].toInt(), r, zone.spriteBasePath);
}

using Type = void (*)(WorldZone& zone, const Value& d);
const std::map<std::string_view, Type> types{
    // Things.
    {"setEntityProperty",
     [](auto& zone, auto& d) {
         if (const auto e = zone.getEntityByName(d["entityName"].text())) set(zone, e, d);
     }},
    {"setEntityPropertyInArea",
     [](auto& zone, auto& d) {
         eachCell(zone, d, [&](Cell c) {
             for (const auto& e : zone.entitiesAt(c)) set(zone, e, d);
         });
     }},
    {"removeEntity", [](auto& zone, auto& d) { zone.removeEntityByName(d["entityName"].text()); }},
    {"addEntity", [](auto& zone, auto& d) { add(zone, d["entity"], d["layerName"]); }},
    {"addEntities",
     [](auto& zone, auto& d) {
         for (const Value& r : d["entities"].values()) add(zone, r, d["layerName"]);
     }},
    {"addSprite", [](auto& zone, auto& d) { addSprite(zone, d["sprite"]); }},
    {"addSprites",
     [](auto& zone, auto& d) {
         for (const Value& r : d["sprites"].values()) addSprite(zone, r);
     }},

    // Ways.
    {"setObstructionTile",
     [](auto& zone, auto& d) {
         zone.pathfinder.setBlocked(readCell(d, {-1, -1}), d["blocked"].toBool());
     }},
    {"setObstructionTiles",
     [](auto& zone, auto& d) {
         for (const Value& t : d["tiles"].values())
             zone.pathfinder.setBlocked(readCell(t, {-1, -1}), t["blocked"].toBool());
     }},
    {"setObstructionArea",
     [](auto& zone, auto& d) {
         eachCell(zone, d, [&](Cell c) { zone.pathfinder.setBlocked(c, d["blocked"].toBool()); });
     }},
    {"setDefaultZoneIn",
     [](auto& zone, auto& d) {
         if (const auto e = zone.getEntityByName(d["entityName"].text()))
             zone.zonesIn["default"] = {e->cell(), e->direction};
     }},

    // Triggers.
    {"setEntityTrigger",
     [](auto& zone, auto& d) {
         if (const auto e = zone.getEntityByName(d["entityName"].text()))
             e->trigger = std::make_unique<EntityTrigger>(d["triggerObj"]);
     }},
    {"setEntityTriggerAction",
     [](auto& zone, auto& d) {
         if (auto* t = trigger(zone, d))
             t->actionType = d["actionType"].toText(), t->actionData = d["actionData"];
     }},
    {"setEntityTriggerActionType",
     [](auto& zone, auto& d) {
         if (auto* t = trigger(zone, d)) t->actionType = d["type"].toText();
     }},
    {"setEntityTriggerActionDataProperty",
     [](auto& zone, auto& d) {
         if (auto* t = trigger(zone, d)) t->actionData.set(d["propertyName"].toText(), d["value"]);
     }},
    {"setEntityTriggerConditionType",
     [](auto& zone, auto& d) {
         if (auto* t = trigger(zone, d)) t->conditionType = d["type"].toText();
     }},
    {"setEntityTriggerConditionData",
     [](auto& zone, auto& d) {
         if (auto* t = trigger(zone, d)) t->conditionData = d["data"];
     }},
    {"setWorldTriggerAction",
     [](auto& zone, auto& d) {
         if (auto* t = zone.worldTriggerManager->getWorldTriggerByName(d["name"].text()))
             t->actions.push_back(d["action"]);
     }},

    // The zone as a whole.
    {"setDefaultMusic", [](auto& zone, auto& d) { d.read("defaultMusic", zone.defaultMusic); }},
    {"setZoneName",
     [](auto& zone, auto& d) {
         d.read("name", zone.mapName);
         d.read("show", zone.showName);
     }},
    {"setZoneBGColor", [](auto& zone, auto& d) { zone.bgColor = uint32_t(d["bgColor"].toInt()); }},
    {"addLightRadius",
     [](auto& zone, auto& d) {
         zone.lightRadius.emplace();
         d.read("radius", zone.lightRadius->radius);
         d.read("darkAlpha", zone.lightRadius->darkAlpha);
     }},
    {"setRegionProperty",
     [](auto& zone, auto& d) {
         for (auto& r : zone.regions.byId)
             if (r.second.name == d["regionName"].text())
                 MapDecorator::setProperty(r.second, d["propertyName"].text(), d["value"]);
     }},

    // Backgrounds.
    {"setParallaxImage",
     [](auto& zone, auto& d) {
         auto* p = parallax(zone, d);
         const auto i = size_t(d["index"].toInt());
         if (p && i < p->layers.size()) p->layers[i]->load(d["imagePath"].toText());
     }},
    {"removeParallaxLayer",
     [](auto& zone, auto& d) {
         auto* p = parallax(zone, d);
         const auto i = size_t(d["index"].toInt());
         if (p && i < p->layers.size()) p->layers.erase(p->layers.begin() + ptrdiff_t(i));
     }},
    {"clearParallax",
     [](auto& zone, auto& d) {
         if (Layer* l = zone.layerByName(d["layerName"].text())) l->parallax = nullptr;
     }},
    {"addParallaxClouds",
     [](auto& zone, auto& d) {
         Layer* l = zone.layerByName(d["layerName"].text());
         if (!l) return;
         if (!l->parallax) {
             l->parallax = make<ParallaxLayerGroup>();
             l->parallax->alwaysVisible = true;
         }
         l->parallax->layers.push_back(make<ParallaxLayerNew>(d["details"], cloudsBitmap(d["details"])));
     }},
};

std::map<std::string, MapDecorator::Type, std::less<>>& added() {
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
void setIn(const Setters<T>& setters, T& of, std::string_view name, const Value& v) {
    if (const auto i = setters.find(name); i != setters.end()) i->second(of, v);
}

}  // namespace

void MapDecorator::setProperty(WorldEntity& e, std::string_view name, const Value& v) {
    setIn(entitySetters, e, name, v);
}
void MapDecorator::setProperty(WorldZoneRegion& r, std::string_view name, const Value& v) {
    setIn(regionSetters, r, name, v);
}
void MapDecorator::addType(std::string_view name, Type type) {
    added().insert_or_assign(std::string(name), std::move(type));
}

void MapDecorator::decorate(WorldZone& zone, const Value& decorations, bool initial) {
    for (const auto& e : std::exchange(zone.addedEntities, {})) {
        zone.removeEntity(*e);
        std::erase(zone.additionalRenderItems, e);
    }
    const auto all = decorations.values();
    for (const Value& d : all) {
        if (const auto t = types.find(d["type"].text()); t != types.end()) t->second(zone, d["data"]);
        if (initial && d["type"].text() == "addWorldSound") zone.worldAudioManager->addWorldSound(d["data"]);
    }
    for (const Value& d : all)
        if (const auto t = added().find(d["type"].text()); t != added().end()) t->second(zone, d["data"]);
}

}  // namespace core::engine
