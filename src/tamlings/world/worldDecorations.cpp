/*
 * Adds people, camera shakes and harvest switches to a zone from the records of its map.
 * MapDecorator finds the handlers by the names given in registerWorldDecorations, so registration
 * has to come before a map uses them. They keep no state of their own: the results go into the
 * zone.
 */
#include "tamlings/world/worldDecorations.h"
#include <charconv>
#include "core/engine/MapDecorator.h"
#include "tamlings/world/AvatarEntity.h"

namespace tamlings {
using namespace core::engine;

static void addWorldAvatar(WorldZone& zone, const Value& data) {
    const auto somebody = make<AvatarEntity>(data["vars"]);
    somebody->put(corner({data["grid_x"].toInt(), data["grid_y"].toInt()}));
    somebody->face(readDirection(data["faceDir"]));
    // This value stays if the text is empty or is not hexadecimal, since from_chars then leaves
    // its target alone. The text must be bare digits: "e2a971" is read, while "#e2a971" gives the
    // default.
    uint32_t skin = 0xe2a971;
    const std::string color = data["skinColor"].toText();
    std::from_chars(color.data(), color.data() + color.size(), skin, 16);
    somebody->init({data["gender"].toText("male"), Color::rgb(skin), data["clothesPath"].toText("/"),
                    data["hairPath"].toText("/")});
    zone.additionalRenderItems.push_back(somebody);
    zone.addedEntities.push_back(somebody);
}
static void addCameraShake(WorldZone& zone, const Value& data) {
    CameraShake shake{.volume = 0.3f};
    data.read("time", shake.time);
    data.read("hStrength", shake.hStrength);
    data.read("vStrength", shake.vStrength);
    data.read("interval", shake.interval);
    data.read("sound", shake.sound);
    data.read("volume", shake.volume);
    zone.addCameraShake(shake);
}
static void setHarvestable(WorldZone& zone, const Value& data) {
    MapDecorator::eachCell(zone, data, [&zone, enable = data["enable"].toBool()](Cell cell) {
        // A cell may hold several things, and some have no trigger.
        for (const auto& thing : zone.entitiesAt(cell))
            if (thing->trigger && thing->trigger->actionType == "harvest") thing->interactable = enable;
    });
}

void registerWorldDecorations() {
    MapDecorator::addType("addWorldAvatar", addWorldAvatar);
    MapDecorator::addType("addCameraShake", addCameraShake);
    MapDecorator::addType("setHarvestableEnabledInArea", setHarvestable);
    WorldEntity::defaultTooltip = "Search for Tamling";
}

}  // namespace tamlings
