/*
 * Moves a pressed thing into a container above the others, lets it follow the pointer, and gives
 * it back to its former parent on release. Each press makes a new Drag, which is kept alive by its
 * own release listener and freed when end() removes that listener.
 */
#include "tamlings/ui/screens/drag.h"

namespace tamlings {
namespace {

void moveTo(Container& to, DisplayObject& thing) {  // without moving it on the screen
    const Point p = to.toLocal(thing.parent()->toStage({thing.x, thing.y}));
    to.add(Ref<DisplayObject>(&thing));
    thing.x = p.x;
    thing.y = p.y;
}

// Lives from the press to the release, because listeners on the stage refer to it.
struct Drag : Object {
    // The old parent is noted in the initialisers, before moveTo() changes it.
    Drag(DisplayObject& thing, Container& above)
        : thing_(&thing), home_(thing.parent()), stage_(thing.stage()) {
        stopTweens(&thing);
        moveTo(above, thing);
        const Point p = above.toLocal(stage_->pointer());
        // The distance to the pointer is kept, so the thing does not jump to it: pressed 10 right
        // of its origin, it stays 10 to the left of the pointer.
        grip_ = {thing.x - p.x, thing.y - p.y};
    }
    void follow() const {
        const Point p = thing_->parent()->toLocal(stage_->pointer());
        thing_->x = p.x + grip_.x;
        thing_->y = p.y + grip_.y;
    }
    void end() {
        // Taking off the listeners can drop the last other reference, and the lines below still
        // use the members.
        const Ref<Drag> whole(this);
        stage_->off(Move, this);
        stage_->off(Release, this);
        thing_->off(RemovedFromStage, this);
        // Without a parent it was taken away during the drag, and is not put back.
        if (thing_->parent()) moveTo(*home_, *thing_);
    }

private:
    const Ref<DisplayObject> thing_;
    const Ref<Container> home_;
    Stage* const stage_;
    Point grip_;
};

}  // namespace

void draggable(DisplayObject& thing, Container& above, Object* owner, Fn<void()> moved, Fn<void()> dropped) {
    thing.on(Press, owner, [&thing, &above, owner = Weak(owner), moved, dropped] {
        const auto drag = make<Drag>(thing, above);
        Stage& stage = *thing.stage();
        stage.on(Move, drag.get(), [drag = drag.get(), owner, moved] {
            drag->follow();
            if (const Ref<Object> keep = owner.lock()) moved();
        });
        stage.on(Release, drag.get(), [drag, owner, dropped] {
            drag->end();
            // The reference keeps the owner alive during the call; if it is gone, the drag still
            // ends properly.
            if (const Ref<Object> keep = owner.lock()) dropped();
        });
        thing.on(RemovedFromStage, drag.get(), [drag = drag.get()] { drag->end(); });
    });
}

}  // namespace tamlings
