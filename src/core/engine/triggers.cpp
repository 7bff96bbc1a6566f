/*
 * Builds triggers from data records and, at each update, compares the player's cell with the state
 * each area remembers, so that entered and exited fire only when its edge is crossed.
 */
#include "core/engine/triggers.h"

namespace core::engine {

EntityTrigger::EntityTrigger(const Value& record)
    : conditionData(record.has("conditionData") ? record["conditionData"] : Value().set("radius", 1)),
      actionData(record["actionData"]) {
    record.read("name", name);
    record.read("conditionType", conditionType);
    record.read("actionType", actionType);
}

WorldTrigger::WorldTrigger(const Value& record) : CellArea(record), actions(record["actions"].values()) {
    record.read("name", name);
}

WorldTrigger* WorldTriggerManager::getWorldTriggerByName(std::string_view name) const {
    if (!name.empty())
        for (size_t i = worldTriggers.size(); i-- > 0;)
            if (worldTriggers[i]->name == name) return worldTriggers[i].get();
    return nullptr;
}
void WorldTriggerManager::update(Cell cell) {
    const Ref<WorldTriggerManager> keep(this);  // an action may lead to another zone
    // A copy of the list, because a listener may change worldTriggers while the loop still runs;
    // its Refs also keep the triggers alive until then.
    const auto all = worldTriggers;
    for (const auto& trigger : all) {
        const bool now = trigger->has(cell);
        if (trigger->inside == now) continue;
        // Stored before the signal goes out, so that a listener who calls update() again with the
        // same cell doesn't set off the same crossing twice.
        trigger->inside = now;
        (now ? entered : exited).emit(trigger);
    }
}

}  // namespace core::engine
