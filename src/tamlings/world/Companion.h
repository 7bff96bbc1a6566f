// The first Tamling of the team, which follows the player.
#pragma once
#include <deque>
#include "tamlings/world/World.h"

namespace tamlings {

class Companion : public Walker {
public:
    explicit Companion(World& world);
    void step(float seconds) override;

private:
    void look();  // shows the first Tamling of the team
    void join();
    Point beside() const;
    bool coversPlayer() const;
    void standBeside();
    World& world_;
    const Ref<core::engine::WorldEntity> shadow_ = make<core::engine::WorldEntity>();  // it does not hop
    std::string picture_;
    std::deque<Point> trail_;  // where the player has been, the latest point last
    float hop_ = 0;
};

}  // namespace tamlings
