// What all parts of the game world share: the zone on the screen, the player in it, and Holds that stop parts
// of it.
//     const auto still = world.hold(World::Input);   // the player cannot act until this Ref is gone
//     co_await world.cover(0.8);
//     ...
//     world.actions["harvest"] = [this](const Ref<WorldEntity>& spot, const EntityTrigger& trigger) { ... };
#pragma once
#include <map>
#include "core/ui/Holds.h"
#include "tamlings/data/TamlingsFriends.h"
#include "tamlings/world/AvatarEntity.h"

namespace tamlings {

class World : public Container {
public:
    World();
    const Ref<core::engine::Viewport> viewport;
    const Ref<AvatarEntity> avatar = make<AvatarEntity>();
    const Ref<core::engine::WorldZone>& zone() const { return viewport->currentWorldZone(); }
    Ref<TamlingsFriend> host;   // owner of the house that the player visits, else null
    int32_t virtueForHeal = 0;  // reward for helping there

    // What a Hold switches off, until the last Hold on it is gone.
    enum Need : uint32_t {
        Input = 1,    // clicks in the world and on the panels around it
        Picture = 2,  // movement: the world is frozen
        Notices = 4,  // news of achievements, which come later
        View = 8,     // the world and the panels: both are hidden
        Sound = 16,   // the world's sounds
        Panels = 32,  // the panels around the world, while a scene plays
        Extras = 64,  // for beginners: all panels but team, book, virtue and purse, and these take no clicks
        Basics = 128  // book, virtue and purse
    };
    [[nodiscard]] core::Hold hold(uint32_t needs) { return holds_.hold(needs); }
    bool held(uint32_t need) const { return holds_.held(need); }  // any of these needs
    Signal<>& signalHolds() { return holds_.changed(); }

    // Darkens the world, but not the panels.
    Ref<Tween> cover(double seconds, Color color = 0xff000000, Ease ease = Ease::SineInOut);
    Ref<Tween> uncover(double seconds, Ease ease = Ease::SineInOut);
    void coverAtOnce(Color color = 0xff000000);

    void show(const Ref<core::engine::WorldZone>& zone, const core::engine::EntryPoint& entry);
    Signal<bool> signalLeaving;  // the player leaves for another zone; whether it is at a friend's
    Signal<> signalEntered;      // the new zone is there, but still covered
    Signal<> signalShown;        // the player sees the world and can act; also after a fight
    void step(float seconds);    // moves all figures, then draws the world

    // What things and places of a map do, by the names that the maps use.
    using Action =
        Fn<void(const Ref<core::engine::WorldEntity>& thing, const core::engine::EntityTrigger& trigger)>;
    using PlaceAction = Fn<void(const std::string& place, const Value& data)>;
    std::map<std::string, Action, std::less<>> actions;
    std::map<std::string, PlaceAction, std::less<>> placeActions;

    // Loot, texts and sparkles: above the world until they are gone.
    void drop(const Ref<core::engine::WorldEntity>& thing) {
        viewport->additionalUnsortedItems.push_back(thing);
    }

private:
    void follow();  // applies the Holds
    void layOut();
    core::Holds holds_;
    core::Hold quiet_;    // while Notices are held
    bool rests_ = false;  // while the Picture is held
    const Ref<Box> cover_;
    Ref<DisplayObject> darkness_;
};

}  // namespace tamlings
