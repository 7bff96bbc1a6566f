/*
 * Counts holds by the objects themselves: a constructor enters its object in a list, and the
 * destructor takes it out. For Holds that list is shared by reference, so a hold may outlive the
 * Holds it came from. The holds on clicks share one list for the whole program, in which each
 * finds the others on the same container.
 */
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
    // Leaves the list before it emits, so listeners that ask held() get the new answer.
    ~One() override {
        std::erase(all->holds, this);
        all->changed.emit();
    }
};

Hold Holds::hold(uint32_t what) { return make<One>(all_, what); }
bool Holds::held(uint32_t what) const {
    return std::any_of(all_->holds.begin(), all_->holds.end(), [what](One* one) { return one->what & what; });
}

namespace {

struct ClickHold;
std::vector<ClickHold*> clickHolds;

struct ClickHold : Object {
    const Weak<Container> part;
    bool itself, children;  // whether they took clicks before
    explicit ClickHold(Container* container)
        : part(container), itself(container->pointer), children(container->pointerChildren) {
        // An earlier hold has already turned the flags off, so the true ones are taken from it,
        // not from the container.
        for (ClickHold* other : clickHolds) {
            if (other->part.get() != container) continue;
            itself = other->itself;
            children = other->children;
        }
        clickHolds.push_back(this);
        container->pointerChildren = false;
        // A button takes clicks itself; of other containers only their parts do.
        if (dynamic_cast<UIBitmapButton*>(container)) container->pointer = false;
    }
    ~ClickHold() override {
        std::erase(clickHolds, this);
        Container* const container = part.get();
        const bool last = std::none_of(clickHolds.begin(), clickHolds.end(), [container](ClickHold* other) {
            return other->part.get() == container;
        });
        // Holds may end in any order: with two on one part, the first to go changes nothing.
        if (!container || !last) return;
        container->pointer = itself;
        container->pointerChildren = children;
    }
};

}  // namespace

Hold holdClicks(Container* part) { return make<ClickHold>(part); }

}  // namespace core
