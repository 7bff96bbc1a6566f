#include "core/ui/Holds.h"
#include <algorithm>
#include "core/ui/buttons/UIBitmapButton.h"

namespace core {

struct Holds::One : Object {
    const Ref<All> all;
    const uint32_t what;
    One(const Ref<All>& all, uint32_t what) : all(all), what(what) {
        all->holds.push_back(this);
        all->changed.emit();
    }
    ~One() override {
        std::erase(all->holds, this);
        all->changed.emit();
    }
};

Hold Holds::hold(uint32_t what) { return make<One>(all_, what); }
bool Holds::held(uint32_t what) const {
    return std::any_of(all_->holds.begin(), all_->holds.end(), [what](One* o) { return o->what & what; });
}

namespace {

struct Still;
std::vector<Still*> stills;

struct Still : Object {
    const Weak<Container> part;
    bool itself, children;  // did they take clicks before?
    explicit Still(Container* p) : part(p), itself(p->pointer), children(p->pointerChildren) {
        for (Still* other : stills) {
            if (other->part.get() != p) continue;
            itself = other->itself;
            children = other->children;
        }
        stills.push_back(this);
        p->pointerChildren = false;
        // Of all others only what lies on them is pressed.
        if (dynamic_cast<UIBitmapButton*>(p)) p->pointer = false;
    }
    ~Still() override {
        std::erase(stills, this);
        Container* const p = part.get();
        const bool last =
            std::none_of(stills.begin(), stills.end(), [p](Still* other) { return other->part.get() == p; });
        if (!p || !last) return;
        p->pointer = itself;
        p->pointerChildren = children;
    }
};

}  // namespace

Hold holdClicks(Container* part) { return make<Still>(part); }

}  // namespace core
