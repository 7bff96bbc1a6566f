// What all parts of the game world share: the land on the screen, the player on it, and Holds that stop parts
// of it.
//
//     const auto still = world.hold(World::Input);   // the player can do nothing until this Ref goes
//     co_await world.cover(0.8);
//     ...
//     world.actions.emplace("harvest", [this](const Ref<WorldEntity>& spot, const EntityTrigger& t) { ... });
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
    Ref<TamlingsFriend> host;   // whose house it is; none: the player visits nobody
    int32_t virtueForHeal = 0;  // that a helping hand brings there

    // What a Hold switches off. It comes back when the last Hold on it has gone.
    enum Need : uint32_t {
        Input = 1,    // the player presses nothing, neither in the world nor on the panels around it
        Picture = 2,  // the land stands still
        Notices = 4,  // what the player has achieved is told later
        View = 8,     // neither the land nor the panels are to be seen
        Sound = 16,   // the land is silent
        Panels = 32,  // a scene is played: nothing lies around it
        Extras = 64   // for beginners: only the team, book, virtue and purse are there, and take no clicks
    };
    [[nodiscard]] core::Hold hold(uint32_t needs) { return holds_.hold(needs); }
    bool held(uint32_t need) const { return holds_.held(need); }  // any of these
    Signal<>& signalHolds() { return holds_.changed(); }

    // Darkness over the land, but below the panels.
    Ref<Tween> cover(double seconds, Color color = 0xff000000);
    Ref<Tween> uncover(double seconds);
    void coverAtOnce(Color color = 0xff000000);

    void show(const Ref<core::engine::WorldZone>& zone, const core::engine::EntryPoint& entry);
    Signal<> signalLeaving;    // the player sets out for another zone
    Signal<> signalEntered;    // a zone is there, still covered
    Signal<> signalShown;      // the player sees it and can act; also after a fight
    void step(float seconds);  // everybody walks, then the land is drawn

    // What the things and the places of a map do, by the names that maps give them.
    using Action =
        Fn<void(const Ref<core::engine::WorldEntity>& thing, const core::engine::EntityTrigger& trigger)>;
    using PlaceAction = Fn<void(const std::string& place, const Value& data)>;
    std::map<std::string, Action, std::less<>> actions;
    std::map<std::string, PlaceAction, std::less<>> placeActions;

    // Above the land, until they have gone: loot, words, sparkles.
    void drop(const Ref<core::engine::WorldEntity>& thing) {
        viewport->additionalUnsortedItems.push_back(thing);
    }

private:
    void follow();  // what is held
    void layOut();
    core::Holds holds_;
    core::Hold quiet_;    // as long as Notices are held
    bool rests_ = false;  // as long as the Picture is
    const Ref<Box> cover_;
    Ref<DisplayObject> darkness_;
};

}  // namespace tamlings
