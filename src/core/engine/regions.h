// What the parts of a zone are like. A picture with a pixel for each cell says which is where: its colours
// are their ids.
#pragma once
#include <map>
#include "core/engine/iso.h"

namespace core::engine {

struct WorldZoneRegion {
    explicit WorldZoneRegion(const Value& record = {});
    int id = 0;
    std::string name = "grass", displayName = "Undefined";
    std::string musicWorld = "/", musicFight = "/", backgroundFight = "/";  // paths; "/" is none
    Value atmosphereEffects;
};

struct WorldZoneFootstepRegion {
    explicit WorldZoneFootstepRegion(const Value& record = {});
    int id = 0;
    std::string name = "default", type = "none";  // what one walks on
    double volumeMultiplier = 1;
};

template <class T>
class RegionMap {
public:
    std::map<int, T> byId;
    Ref<const Bitmap> picture;
    void read(const Value& records) {
        for (const Value& record : records.values()) {
            const T region(record);
            byId.insert_or_assign(region.id, region);
        }
    }
    const T& at(Cell cell) const {
        static const T none;
        if (!picture) return none;
        const auto found = byId.find(int(picture->pixel(cell.x, cell.y).argb & 0xffffff));
        return found == byId.end() ? none : found->second;
    }
};

}  // namespace core::engine
