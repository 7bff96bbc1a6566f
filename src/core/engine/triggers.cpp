#include "core/engine/triggers.h"

namespace core::engine {

EntityTrigger::EntityTrigger(const Value& r)
    : conditionData(r.has("conditionData") ? r["conditionData"] : Value().set("radius", 1)),
      actionData(r["actionData"]) {
    r.read("name", name);
    r.read("conditionType", conditionType);
    r.read("actionType", actionType);
}

WorldTrigger::WorldTrigger(const Value& r)
    : topLeft(readCell(r["topLeft"], {-1, -1})),
      bottomRight(readCell(r["bottomRight"], {-1, -1})),
      actions(r["actions"].values()) {
    r.read("name", name);
}

WorldTrigger* WorldTriggerManager::getWorldTriggerByName(std::string_view name) const {
    if (!name.empty())
        for (size_t i = worldTriggers.size(); i-- > 0;)
            if (worldTriggers[i]->name == name) return worldTriggers[i].get();
    return nullptr;
}
void WorldTriggerManager::update(Cell c) {
    const Ref<WorldTriggerManager> keep(this);  // an action may lead to another zone
    const auto all = worldTriggers;
    for (const auto& t : all) {
        const bool now =
            c.x >= t->topLeft.x && c.x <= t->bottomRight.x && c.y >= t->topLeft.y && c.y <= t->bottomRight.y;
        if (std::exchange(t->inside, now) != now) (now ? entered : exited).emit(t);
    }
}

}  // namespace core::engine
