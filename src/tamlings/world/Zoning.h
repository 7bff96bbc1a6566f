// Takes the player to another zone: through a gate, by magic, by boat, or to a neighbour. If that fails, the
// player returns and reads why.
#pragma once
#include <optional>
#include "tamlings/world/World.h"

namespace tamlings {

class Zoning : public Object {
public:
    explicit Zoning(World& world);
    ~Zoning() override;
    struct To {
        int id = -1;            // -1: where the server says
        std::string trigger{};  // name of the gate; some zones have an entrance for it
        bool fadeMusic = true;
        std::optional<core::engine::EntryPoint> otherwise{};  // used if the zone has no such entrance
        bool warp = false;           // to the middle of the zone; ignored if the player is in it
        Ref<TamlingsFriend> host{};  // owner of a house; the ID -1 is its ground floor
    };
    void go(const To& to);  // ignored during another journey
    bool underWay() const { return way_.running(); }
    void redecorate(bool ifChanged = false);  // reloads what the server has changed in the zone
    static inline Signal<> signalDoubted;     // an answer was lost that may have changed it
    // Whether to keep the world covered while the zone reloads. After a short time it no longer is: then the
    // changes happen before the player's eyes.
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
    Wait<> emptyMapTold();
    Wait<> allSeen();
    void enter();
    void stay();
    void comeBack();
    void playMusic() const;
    core::engine::EntryPoint entry(const core::engine::WorldZone& zone);
    void onPlace(const core::engine::WorldTrigger& place);

    World& world_;
    Script way_;
    To to_;
    enum { None, Coming, Here, Failed, Empty } map_ = None;  // the next map
    Value mapInfo_, mapObject_;
    Value decorations_;  // the present zone's, as the server last sent them
    std::string why_;
    int download_ = 0, redecorating_ = 0;
    int again_ = 0;  // the timer of the next try to redecorate
    double coveredUntil_ = 0;
    bool isBack_ = false;  // the next map is the present zone's
};

}  // namespace tamlings
