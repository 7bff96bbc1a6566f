// The player searches a spot. While a bar fills up, the server says what is there: a wild Tamling, gold or an
// item.
#pragma once
#include "tamlings/world/World.h"

namespace tamlings {

class Fights;

class Harvest : public Object {
public:
    Harvest(World& world, Fights& fights);
    // Without a spot, the loot drops where the player stands.
    void search(core::engine::Cell at, const Ref<core::engine::WorldEntity>& spot = nullptr);
    void search(const std::string& command, const Ref<core::engine::WorldEntity>& spot);
    Signal<> signalFailed;  // the player can try again
    bool underWay() const { return search_.running(); }

private:
    Script run();
    Ref<core::engine::WorldEntity> emptied(const core::engine::WorldEntity& spot) const;
    void empty(core::engine::WorldEntity& spot);
    void found(const Value& data);
    void failed(const Value& data);
    World& world_;
    Fights& fights_;
    Script search_;
    std::string command_;
    Weak<core::engine::WorldEntity> spot_;
    struct {
        bool here, success;
        Value data;
        Ref<Object> gold{};
    } answer_{};
};

}  // namespace tamlings
