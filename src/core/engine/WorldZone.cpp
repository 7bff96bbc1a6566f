#include "core/engine/WorldZone.h"
#include <algorithm>
#include "core/engine/MapDecorator.h"
#include "core/engine/movingEntities.h"
#include "platform/data/amf3.h"
#include "platform/data/deflate.h"

namespace core::engine {

Parsed readMap(std::string_view file) {
    constexpr size_t longest = 16u << 20;  // bytes, unpacked
    constexpr int largest = 2048;          // cells a side
    constexpr std::pair<const char*, size_t> most[] = {
        {"layers_object", 100}, {"worldSounds", 500}, {"worldTriggers", 10'000}, {"sprites", 50'000}};
    std::string bytes;
    if (!inflate(file, bytes, longest)) return {{}, "it cannot be unpacked"};
    Parsed p = parseAmf3(bytes);
    if (!p) return p;
    const Value &map = p.value, &bounds = map["gridBounds"];
    const int width = bounds["width"].toInt(), height = bounds["height"].toInt();
    if (!map["items_object"].isObject()) p.error = "it has no items";
    if (width < 1 || height < 1 || width > largest || height > largest)
        p.error = "its size is " + std::to_string(width) + " x " + std::to_string(height);
    for (const auto& [key, limit] : most)
        if (map.at(key).size() > limit) p.error = std::string("it has too many ") + key;
    size_t items = 0;
    for (const auto& layer : map["items_object"].members()) items += layer.value.size();
    if (items > 200'000) p.error = "it has too many items";
    return p;
}

WorldZone::WorldZone(const Value& map, const WorldZone* previous)
    : lastMapId(previous ? previous->mapId : -1),
      minimap(map["minimap"]),
      grid_(map["gridBounds"]["width"].toInt(), map["gridBounds"]["height"].toInt()) {
    map.read("id", mapId);
    map.read("mapName", mapName);
    map.read("showName", showName);
    map.read("defaultMusic", defaultMusic);
    for (const auto& e : map["zones_in"].members())
        zonesIn[e.name] = {readCell(e.value), readDirection(e.value["faceDir"])};
    if (map.has("lightRadius")) {
        lightRadius.emplace();
        map["lightRadius"].read("radius", lightRadius->radius);
        map["lightRadius"].read("darkAlpha", lightRadius->darkAlpha);
    }
    readRegions(map);

    map.read("sprite_base_path", spriteBasePath);
    const Value& sprites = map["sprites"];  // a list has holes, and may come as an object
    for (size_t i = 0; i < sprites.items().size(); ++i)
        if (sprites.at(i).isObject()) SpriteManager::initSprite(int(i), sprites.at(i), spriteBasePath);
    for (const auto& s : sprites.members())
        SpriteManager::initSprite(Value(s.name).toInt(), s.value, spriteBasePath);

    for (const Value& r : map["layers_object"].values()) {
        const auto layer = make<Layer>();
        r.read("name", layer->name);
        r.read("depth", layer->depth);
        r.read("visible", layer->visible);
        r.read("sort_before_render", layer->sortBeforeRender);
        if (r.has("parallax")) {
            layer->parallax = make<ParallaxLayerGroup>();
            for (const Value& p : r["parallax"].values())
                if (layer->parallax->layers.size() < 16)
                    layer->parallax->layers.push_back(make<ParallaxLayerNew>(p));
        }
        layers.push_back(layer);
    }
    if (!layerByName(itemKey)) {
        layers.push_back(make<Layer>());
        layers.back()->name = itemKey;
    }
    std::stable_sort(layers.begin(), layers.end(),
                     [](const auto& a, const auto& b) { return a->depth > b->depth; });
    for (size_t i = 0; i < layers.size(); ++i) layers[i]->place = i;
    readItems(map["items_object"]);

    pathfinder.resize(grid_.width, grid_.height);
    for (const Value& c : map["obstructions"].values()) pathfinder.setBlocked(readCell(c, {-1, -1}));
    for (const Value& t : map["worldTriggers"].values())
        worldTriggerManager->worldTriggers.push_back(make<WorldTrigger>(t));
    int n = 0;
    for (Value sound : map["worldSounds"].values()) {
        Value paths = Value::list();
        for (const Value& path : sound["path"].isList() ? sound["path"].items() : std::vector{sound["path"]})
            paths.add("/game/assets/sfx/world" + path.toText("/noURL"));
        sound.set("path", paths).set("id", "worldSound_" + std::to_string(n++));
        worldAudioManager->addWorldSound(sound);
    }
    decorateMap(map["decorations"], true);
}

void WorldZone::readItems(const Value& items) {
    for (const auto& layer : items.members()) {
        const Ref<Layer> on = layerByName(layer.name);
        if (!on) continue;
        for (const Value& r : layer.value.values()) {
            const Ref<WorldEntity> e = makeEntity(r);
            if (!e->sprite) continue;
            addEntity(e, layer.name);
            if (e->cells.empty()) continue;  // it lies outside
            if (!e->name.empty() && e->name.find("instance") == std::string::npos) named_[e->name] = e;
            // A large picture is to be seen also where only a part of it stands.
            const auto tiles = r["proxyTiles"].values();
            for (size_t i = 0; i < std::min<size_t>(tiles.size(), 1000); ++i)
                grid_.add(readCell(tiles[i], {-1, -1}), e);
        }
    }
}

WorldZoneRegion::WorldZoneRegion(const Value& r) : atmosphereEffects(r["atmosphereEffects"]) {
    r.read("name", name);
    r.readFilled("displayName", displayName);
    r.readFilled("musicWorld", musicWorld);
    r.readFilled("musicFight", musicFight);
    r.readFilled("backgroundFight", backgroundFight);
}
WorldZoneFootstepRegion::WorldZoneFootstepRegion(const Value& r) {
    r.read("name", name);
    r.read("type", type);
    r.read("volumeMultiplier", volumeMultiplier);
}
void WorldZone::readRegions(const Value& map) {
    regions.read(map["regions"]);
    footstepRegions.read(map["footsteps"]["regions"]);
    for (const auto& t : map["footsteps"]["soundsByType"].members())
        for (const Value& path : t.value.values()) footstepSounds_[t.name].push_back(path.toText());
    const auto picture = [&](const Value& bytes, const char* name, Ref<const Bitmap>& to) {
        if (!bytes.isNull())
            decodePicture(this, std::string(bytes.text()), name, [&to](Ref<Bitmap> b) { to = b; });
    };
    picture(map["regionMap"], "region map", regions.picture);
    picture(map["footstepRegionMap"], "footstep region map", footstepRegions.picture);
}
std::string WorldZone::getZoneFootstepSoundPath(Cell c) const {
    const auto sounds = footstepSounds_.find(getZoneFootstepRegion(c).type);
    if (sounds == footstepSounds_.end() || sounds->second.empty()) return "/";
    return sounds->second[size_t(dice().whole(0, int(sounds->second.size()) - 1))];
}

Layer* WorldZone::layerByName(std::string_view name) const {
    for (auto& l : layers)
        if (l->name == name) return l.get();
    return nullptr;
}
void WorldZone::addEntity(const Ref<WorldEntity>& e, std::string_view layer) {
    removeEntity(*e);
    if (Layer* l = layerByName(layer)) {
        e->layer = l;
        grid_.add(e->cell(), e);
    }
}
void WorldZone::removeEntity(WorldEntity& e) {
    grid_.remove(e);
    e.layer = nullptr;
}
void WorldZone::moveEntity(WorldEntity& e, Cell to) {
    const Ref<WorldEntity> keep(&e);
    const std::string layer = e.layer ? e.layer->name : "";
    e.put(corner(to));
    addEntity(&e, layer);
}
Ref<WorldEntity> WorldZone::getEntityByName(std::string_view name) const {
    const auto i = named_.find(name);
    return i == named_.end() ? nullptr : i->second;
}
Ref<WorldEntity> WorldZone::removeEntityByName(std::string_view name) {
    const Ref<WorldEntity> e = getEntityByName(name);
    if (!e || !e->layer) return nullptr;
    removeEntity(*e);
    return e;
}
std::vector<Ref<WorldEntity>> WorldZone::entitiesAt(Cell c, std::string_view layer) const {
    std::vector<Ref<WorldEntity>> all;
    grid_.each(c, [&](const Ref<WorldEntity>& e) {
        if (e->layer && e->layer->name == layer) all.push_back(e);
    });
    return all;
}

void WorldZone::decorateMap(const Value& decorations, bool initial) {
    MapDecorator::decorate(*this, decorations, initial);
}
void WorldZone::addCameraShake(CameraShake s) {
    s.remaining = float(s.interval) / 1000;
    cameraShake = std::move(s);
}

}  // namespace core::engine
