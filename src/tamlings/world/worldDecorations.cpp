#include "tamlings/world/worldDecorations.h"
#include <charconv>
#include "core/engine/MapDecorator.h"
#include "tamlings/world/AvatarEntity.h"

namespace tamlings {
using namespace core::engine;

static void addWorldAvatar(WorldZone& zone, const Value& d) {
    const auto somebody = make<AvatarEntity>(d["vars"]);
    somebody->put(corner({d["grid_x"].toInt(), d["grid_y"].toInt()}));
    somebody->face(readDirection(d["faceDir"]));
    uint32_t skin = 0xe2a971;
    const std::string color = d["skinColor"].toText();
    std::from_chars(color.data(), color.data() + color.size(), skin, 16);
    somebody->init({d["gender"].toText("male"), Color::rgb(skin), d["clothesPath"].toText("/"),
                    d["hairPath"].toText("/")});
    zone.additionalRenderItems.push_back(somebody);
    zone.addedEntities.push_back(somebody);
}
static void addCameraShake(WorldZone& zone, const Value& d) {
    CameraShake shake{.volume = 0.3f};
    d.read("time", shake.time);
    d.read("hStrength", shake.hStrength);
    d.read("vStrength", shake.vStrength);
    d.read("interval", shake.interval);
    d.read("sound", shake.sound);
    d.read("volume", shake.volume);
    zone.addCameraShake(shake);
}
static void setHarvestable(WorldZone& zone, const Value& d) {
    const Cell from = readCell(d["topLeft"], {0, 0}), to = readCell(d["bottomRight"], {-1, -1});
    const bool enable = d["enable"].toBool();
    for (int y = std::max(0, from.y); y <= std::min(to.y, zone.grid().height - 1); ++y)
        for (int x = std::max(0, from.x); x <= std::min(to.x, zone.grid().width - 1); ++x)
            for (const auto& thing : zone.entitiesAt({x, y}))
                if (thing->trigger && thing->trigger->actionType == "harvest") thing->interactable = enable;
}

void registerWorldDecorations() {
    MapDecorator::addType("addWorldAvatar", addWorldAvatar);
    MapDecorator::addType("addCameraShake", addCameraShake);
    MapDecorator::addType("setHarvestableEnabledInArea", setHarvestable);
    WorldEntity::defaultTooltip = "Search for Tamling";
}

}  // namespace tamlings
