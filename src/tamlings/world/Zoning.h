// Takes the player to another zone: through gates, by magic, by boat, to neighbours. If that fails, they are
// back where they were, and read why.
#pragma once
#include <optional>
#include "tamlings/world/World.h"

namespace tamlings {

class Zoning : public Object {
public:
    explicit Zoning(World& world);
    ~Zoning() override;
    struct To {
        int id = -1;            // -1: wherever the server has the player
        std::string trigger{};  // the gate: the zone may have a place for those who come through it
        bool fadeMusic = true;
        std::optional<core::engine::EntryPoint> otherwise{};  // where the zone has no such place
        bool warp = false;           // to the middle of the zone; not into the zone where the player is
        Ref<TamlingsFriend> host{};  // to their house; -1 is its ground floor
    };
    void go(const To& to);  // not while the player is on the way already
    bool underWay() const { return way_.running(); }
    void redecorate();  // reloads what the server has changed in the zone
    // Whether to keep the land covered until then. True for a short time only: a late answer changes the zone
    // in sight of the player.
    bool redecorating() const { return redecorating_ > 0 && gameTime() < coveredUntil_; }

private:
    void switchEdition();  // by boat
    void request();
    void onMapInfo(const Value& data);
    void onMap(const HttpReply& reply);
    bool called() const;
    void follow();
    void fail(const std::string& why);
    Script travel(bool requested);
    void enter();
    void stay();
    void comeBack();
    void playMusic() const;
    core::engine::EntryPoint entry(const core::engine::WorldZone& zone);
    void onPlace(const core::engine::WorldTrigger& place);

    World& world_;
    Script way_;
    To to_;
    enum { None, Coming, Here, Failed } map_ = None;  // the next one
    Value mapInfo_, mapObject_;
    std::string why_;
    int download_ = 0, redecorating_ = 0;
    double coveredUntil_ = 0;
    bool isBack_ = false;  // the next map is the one that is here already
};

}  // namespace tamlings
