// What starts when the player enters a place or clicks a thing. The game defines the actions.
#pragma once
#include "core/engine/iso.h"

namespace core::engine {

struct EntityTrigger {  // of a thing
    explicit EntityTrigger(const Value& record = {});
    std::string name;                      // the way into another zone is called by it
    std::string conditionType = "radius";  // "instant"; "location": {x, y}; "radius": {radius} in cells
    Value conditionData;
    std::string actionType;
    Value actionData;
};

struct WorldTrigger : Object, CellArea {
    explicit WorldTrigger(const Value& record);
    std::string name;
    std::vector<Value> actions;  // {"type": ..., "data": {...}}
    bool inside = false;
};

class WorldTriggerManager : public Object {
public:
    std::vector<Ref<WorldTrigger>> worldTriggers;
    WorldTrigger* getWorldTriggerByName(std::string_view name) const;  // the last one of that name
    void update(Cell player);
    Signal<Ref<WorldTrigger>> entered, exited;
};

}  // namespace core::engine
