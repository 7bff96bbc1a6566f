// A zone of the world, as its map describes it and the server has changed it for this player: its things and
// figures, where one can go, what it sounds like.
//
//     const Parsed map = readMap(bytes);
//     if (!map) ...there is a problem with the map...
//     viewport->setWorldZone(make<WorldZone>(map.value));
#pragma once
#include <optional>
#include "core/engine/EntityGrid.h"
#include "core/engine/Layer.h"
#include "core/engine/Pathfinder.h"
#include "core/engine/WorldAudio.h"
#include "core/engine/regions.h"
#include "platform/data/json.h"

namespace core::engine {

// Every map that cannot be used has an error, which is for the log: broken, cut off, incomplete, absurdly
// large.
Parsed readMap(std::string_view file);

struct EntryPoint {
    Cell cell;
    Direction faceDir = Direction::East;
};
struct Darkness {
    explicit Darkness(const Value& record);
    float radius = 500, darkAlpha = 0.6f;
};
struct CameraShake {
    int time = 0;  // ms; -1: without end
    float hStrength = 4, vStrength = 4;
    int interval = 10000;  // ms from one to the next
    std::string sound;     // a path on the content server
    float volume = 1;
    float remaining = 0;  // seconds
};

class WorldZone : public Object {
public:
    explicit WorldZone(const Value& map, const WorldZone* previous = nullptr);  // a map of readMap()

    int mapId = 3, lastMapId = -1;  // lastMapId: of the zone before this one
    std::string mapName = "Unknown";
    bool showName = false;  // on entering it
    std::string defaultMusic = "/noURL";
    Color bgColor = 0xff000000;
    std::string spriteBasePath = "/game/assets/world/";
    Value minimap;

    std::map<std::string, EntryPoint, std::less<>> zonesIn{{"default", {}}};  // "from_2", "from_2.cave"

    std::optional<Darkness> lightRadius;  // for a LightRadius over the viewport
    std::optional<CameraShake> cameraShake;
    void addCameraShake(CameraShake shake);  // the first one comes after its interval

    // What is where.
    std::vector<Ref<Layer>> layers;  // the bottom one first
    Layer* layerByName(std::string_view name) const;
    static constexpr std::string_view itemKey = "items";  // the layer among whose things the player walks
    // Figures that go about: the player, those who come along. They stand among the things of that layer.
    std::vector<Ref<WorldEntity>> additionalRenderItems;

    void addEntity(const Ref<WorldEntity>& entity, std::string_view layer);  // on the cell where it is
    void removeEntity(WorldEntity& entity);
    void moveEntity(WorldEntity& entity, Point to, std::string_view layer);
    Ref<WorldEntity> getEntityByName(std::string_view name) const;  // only those that the map names
    Ref<WorldEntity> removeEntityByName(std::string_view name);
    std::vector<Ref<WorldEntity>> entitiesAt(Cell cell, std::string_view layer = itemKey) const;
    const EntityGrid& grid() const { return grid_; }

    Pathfinder pathfinder;

    RegionMap<WorldZoneRegion> regions;
    RegionMap<WorldZoneFootstepRegion> footstepRegions;
    const WorldZoneRegion& getZoneRegion(Cell cell) const { return regions.at(cell); }
    const WorldZoneFootstepRegion& getZoneFootstepRegion(Cell cell) const { return footstepRegions.at(cell); }
    std::string getZoneFootstepSoundPath(Cell cell) const;  // one of them by chance; "/" is none

    const Ref<WorldTriggerManager> worldTriggerManager = make<WorldTriggerManager>();
    const Ref<WorldAudioManager> worldAudioManager = make<WorldAudioManager>();

    // What the server changes; again when it has changed its mind. See MapDecorator.h.
    void decorateMap(const Value& decorations, bool initial = false);
    std::vector<Ref<WorldEntity>> addedEntities;  // by the last time

private:
    void readItems(const Value& items);
    void readRegions(const Value& map);
    EntityGrid grid_;
    std::map<std::string, Ref<WorldEntity>, std::less<>> named_;
    std::map<std::string, std::vector<std::string>, std::less<>> footstepSounds_;  // by type
};

}  // namespace core::engine
