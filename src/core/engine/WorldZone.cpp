/*
 * Builds a zone from its unpacked map and keeps track of what stands where. readMap() unpacks,
 * parses and limits the file; the constructor relies on those limits when it sizes the grid and
 * the pathfinder. It then goes in a fixed order, since each step uses the one before: sprites,
 * layers, things, obstructions, sounds and last the decorations. Afterwards things come, go and
 * move through addEntity() and removeEntity(), which keep the grid and each thing's layer in step.
 * Names from the map are kept apart from that and outlast a removal.
 */
#include "core/engine/WorldZone.h"
#include <algorithm>
#include "core/console/Console.h"
#include "core/engine/MapDecorator.h"
#include "core/engine/movingEntities.h"
#include "platform/data/amf3.h"
#include "platform/data/deflate.h"

namespace core::engine {

// Only a failed unpacking or parsing ends this early. The later checks all run, and the last one
// that fails gives the error; the parsed value stays beside it, so callers have to look at the
// error first.
Parsed readMap(std::string_view file) {
    constexpr size_t longest = 16u << 20;  // bytes, unpacked
    constexpr int largest = 2048;          // cells a side
    constexpr std::pair<const char*, size_t> most[] = {
        {"layers_object", 100}, {"worldSounds", 500}, {"worldTriggers", 10'000}, {"sprites", 50'000}};
    std::string bytes;
    if (!inflate(file, bytes, longest)) return {{}, "it cannot be unpacked"};
    Parsed parsed = parseAmf3(bytes);
    if (!parsed) return parsed;
    const Value &map = parsed.value, &bounds = map["gridBounds"];
    const int width = bounds["width"].toInt(), height = bounds["height"].toInt();
    if (!map["items_object"].isObject()) parsed.error = "it has no items";
    if (width < 1 || height < 1 || width > largest || height > largest)
        parsed.error = "its size is " + std::to_string(width) + " x " + std::to_string(height);
    // The limits themselves are still allowed: 100 layers pass, 101 do not.
    for (const auto& [key, limit] : most)
        if (map.at(key).size() > limit) parsed.error = std::string("it has too many ") + key;
    size_t items = 0;
    // Counted over all layers together, so that many middling layers cannot add up to too much.
    for (const auto& layer : map["items_object"].members()) items += layer.value.size();
    if (items > 200'000) parsed.error = "it has too many items";
    return parsed;
}

Darkness::Darkness(const Value& record) {
    record.read("radius", radius);
    record.read("darkAlpha", darkAlpha);
}

// The previous zone is only asked for its id and not kept.
WorldZone::WorldZone(const Value& map, const WorldZone* previous)
    : lastMapId(previous ? previous->mapId : -1),
      minimap(map["minimap"]),
      grid_(map["gridBounds"]["width"].toInt(), map["gridBounds"]["height"].toInt()) {
    map.read("id", mapId);
    map.read("mapName", mapName);
    map.read("showName", showName);
    map.read("defaultMusic", defaultMusic);
    // Adds to the "default" entry, which stays at cell 0, 0 facing east unless the map has its
    // own.
    for (const auto& entry : map["zones_in"].members())
        zonesIn[entry.name] = {readCell(entry.value), readDirection(entry.value["faceDir"])};
    if (map.has("lightRadius")) lightRadius.emplace(map["lightRadius"]);
    readRegions(map);

    map.read("sprite_base_path", spriteBasePath);
    const Value& sprites = map["sprites"];  // a list has holes, and may come as an object
    // In a list the index is the id, so holes are skipped but still counted: the entry after a
    // hole keeps its number.
    for (size_t i = 0; i < sprites.items().size(); ++i)
        if (sprites.at(i).isObject()) SpriteManager::initSprite(int(i), sprites.at(i), spriteBasePath);
    // In an object the names are the ids: "12" becomes 12.
    for (const auto& sprite : sprites.members())
        SpriteManager::initSprite(Value(sprite.name).toInt(), sprite.value, spriteBasePath);

    for (const Value& record : map["layers_object"].values()) {
        const auto layer = make<Layer>();
        record.read("name", layer->name);
        record.read("depth", layer->depth);
        record.read("visible", layer->visible);
        record.read("sort_before_render", layer->sortBeforeRender);
        if (record.has("parallax")) {
            layer->parallax = make<ParallaxLayerGroup>();
            // Backgrounds beyond the sixteenth are left out.
            for (const Value& background : record["parallax"].values())
                if (layer->parallax->layers.size() < 16)
                    layer->parallax->layers.push_back(make<ParallaxLayerNew>(background));
        }
        layers.push_back(layer);
    }
    // The layer of the items has to exist even if the map lacks it, as entitiesAt() looks there by
    // default. It is added before the sorting, so that it gets its place like the others.
    if (!layerByName(itemKey)) {
        layers.push_back(make<Layer>());
        layers.back()->name = itemKey;
    }
    // The greatest depth comes first and so lies at the bottom: 10, 0, -5. Layers of equal depth
    // keep the order of the map.
    std::stable_sort(layers.begin(), layers.end(),
                     [](const auto& a, const auto& b) { return a->depth > b->depth; });
    // The place is the index after sorting; whoever changes the order of the layers has to number
    // them again.
    for (size_t i = 0; i < layers.size(); ++i) layers[i]->place = i;
    // Needs the layers, since things are filed by the name of theirs, and the sprites, since a
    // thing without one is dropped.
    readItems(map["items_object"]);

    pathfinder.resize(grid_.width, grid_.height);
    // A record without coordinates becomes -1, -1, so that it does not block cell 0, 0 by mistake.
    for (const Value& cell : map["obstructions"].values()) pathfinder.setBlocked(readCell(cell, {-1, -1}));
    for (const Value& trigger : map["worldTriggers"].values())
        worldTriggerManager->worldTriggers.push_back(make<WorldTrigger>(trigger));
    int count = 0;
    // A copy, because its path and id are rewritten while the map stays as it is.
    for (Value sound : map["worldSounds"].values()) {
        Value paths = Value::list();
        // One path or a list of them both end as a list: "/birds.mp3" becomes
        // "/game/assets/sfx/world/birds.mp3".
        for (const Value& path : sound["path"].isList() ? sound["path"].items() : std::vector{sound["path"]})
            paths.add("/game/assets/sfx/world" + path.toText("/noURL"));
        // The running number keeps the ids apart within the zone: worldSound_0, worldSound_1.
        sound.set("path", paths).set("id", "worldSound_" + std::to_string(count++));
        worldAudioManager->addWorldSound(sound);
    }
    // Last, because it changes a zone that must already have its things.
    decorateMap(map["decorations"], true);
}

void WorldZone::readItems(const Value& items) {
    for (const auto& layer : items.members()) {
        const Ref<Layer> on = layerByName(layer.name);
        // Things of a layer that the map does not describe are skipped.
        if (!on) continue;
        for (const Value& record : layer.value.values()) {
            const Ref<WorldEntity> entity = makeEntity(record);
            if (!entity->sprite) continue;
            addEntity(entity, layer.name);
            if (entity->cells.empty()) continue;  // it lies outside
            // Names with "instance" in them cannot be looked up. If two things share a name, the
            // later one is found.
            const bool named = !entity->name.empty() && entity->name.find("instance") == std::string::npos;
            if (named) named_[entity->name] = entity;
            // The further cells that a large picture covers: it is drawn if any of them is in view.
            const auto tiles = record["proxyTiles"].values();
            // The same entity is filed under each further cell, up to 1000 of them.
            for (size_t i = 0; i < std::min<size_t>(tiles.size(), 1000); ++i)
                grid_.add(readCell(tiles[i], {-1, -1}), entity);
        }
    }
}

WorldZoneRegion::WorldZoneRegion(const Value& record) : atmosphereEffects(record["atmosphereEffects"]) {
    record.read("id", id);
    record.read("name", name);
    record.readFilled("displayName", displayName);
    record.readFilled("musicWorld", musicWorld);
    record.readFilled("musicFight", musicFight);
    record.readFilled("backgroundFight", backgroundFight);
}
WorldZoneFootstepRegion::WorldZoneFootstepRegion(const Value& record) {
    record.read("id", id);
    record.read("name", name);
    record.read("type", type);
    record.read("volumeMultiplier", volumeMultiplier);
}
void WorldZone::readRegions(const Value& map) {
    regions.read(map["regions"]);
    footstepRegions.read(map["footsteps"]["regions"]);
    for (const auto& type : map["footsteps"]["soundsByType"].members())
        for (const Value& path : type.value.values()) footstepSounds_[type.name].push_back(path.toText());
    // The callback holds on to the target by reference and to the message by its bare pointer, so
    // pass only members of this zone and literal texts. Until a picture is there, or if it cannot
    // be decoded, at() gives the default region.
    const auto picture = [&](const Value& bytes, const char* arrived, Ref<const Bitmap>& to) {
        if (!bytes.isNull())
            decodePicture(this, std::string(bytes.text()), "a map of regions",
                          [&to, arrived](Ref<Bitmap> decoded) {
                              to = decoded;
                              if (decoded) Console::log(arrived);
                          });
    };
    picture(map["regionMap"], "[REGION MAP] - Region Map loaded", regions.picture);
    picture(map["footstepRegionMap"], "[FOOTSTEP REGION MAP] - Footstep Region Map Loaded",
            footstepRegions.picture);
}
std::string WorldZone::getZoneFootstepSoundPath(Cell cell) const {
    const auto sounds = footstepSounds_.find(getZoneFootstepRegion(cell).type);
    // Covers both a type without an entry and an empty list, for which the last index below would
    // be -1.
    if (sounds == footstepSounds_.end() || sounds->second.empty()) return "/";
    return sounds->second[size_t(dice().whole(0, int(sounds->second.size()) - 1))];
}

Layer* WorldZone::layerByName(std::string_view name) const {
    for (auto& layer : layers)
        if (layer->name == name) return layer.get();
    return nullptr;
}
void WorldZone::addEntity(const Ref<WorldEntity>& entity, std::string_view layer) {
    // Taken out first, so that it is not filed under its old cell as well. If the layer is
    // unknown, the entity therefore ends up nowhere, with no layer.
    removeEntity(*entity);
    if (Layer* on = layerByName(layer)) {
        entity->layer = on;
        grid_.add(entity->cell(), entity);
    }
}
void WorldZone::removeEntity(WorldEntity& entity) {
    grid_.remove(entity);
    // No layer is the sign of being off the map, which removeEntityByName() and entitiesAt() go
    // by. The entry in named_ stays, so getEntityByName() still finds the thing and it can be put
    // back.
    entity.layer = nullptr;
}
void WorldZone::moveEntity(WorldEntity& entity, Point to, std::string_view layer) {
    // The grid may hold the only other reference, and it lets go of that during the move.
    const Ref<WorldEntity> keep(&entity);
    // Before addEntity(), which files the entity under the cell worked out from its new place.
    entity.put(to);
    addEntity(&entity, layer);
}
Ref<WorldEntity> WorldZone::getEntityByName(std::string_view name) const {
    const auto found = named_.find(name);
    return found == named_.end() ? nullptr : found->second;
}
Ref<WorldEntity> WorldZone::removeEntityByName(std::string_view name) {
    const Ref<WorldEntity> entity = getEntityByName(name);
    // Already removed: a second call gives null.
    if (!entity || !entity->layer) return nullptr;
    removeEntity(*entity);
    return entity;
}
std::vector<Ref<WorldEntity>> WorldZone::entitiesAt(Cell cell, std::string_view layer) const {
    std::vector<Ref<WorldEntity>> all;
    grid_.each(cell, [&](const Ref<WorldEntity>& entity) {
        if (entity->layer && entity->layer->name == layer) all.push_back(entity);
    });
    return all;
}

void WorldZone::decorateMap(const Value& decorations, bool initial) {
    MapDecorator::decorate(*this, decorations, initial);
}
void WorldZone::addCameraShake(CameraShake shake) {
    // From milliseconds to seconds: the default interval of 10000 waits 10 seconds. A shake that
    // is already set is replaced.
    shake.remaining = float(shake.interval) / 1000;
    cameraShake = std::move(shake);
}

}  // namespace core::engine
