#include "tamlings/ui/tooltip/hoverCard.h"
#include <algorithm>
#include <cmath>
#include <memory>

namespace tamlings {
namespace {

constexpr double patience = 0.25;  // seconds: the pointer may cross a gap on its way into the card

bool seen(const DisplayObject* part) {
    while (part && part->visible) part = part->parent();
    return !part;
}

class HoverCard : public Container {
public:
    const Weak<DisplayObject> thing;

    HoverCard(DisplayObject& thing, Point at, const Ref<DisplayObject>& content)
        : thing(&thing), at_(at), content_(add(content)) {
        name = "card";
        pointer = false;  // only its content does
        for (DisplayObject* part : {&thing, static_cast<DisplayObject*>(this)}) {
            part->on(Over, this, [this] { cancel(leaving_); });
            part->on(Out, this, [this] { leaving_ = after(this, patience, [this] { removeFromParent(); }); });
        }
        thing.on(RemovedFromStage, this, [this] { removeFromParent(); });
        every(this, 0.1, [this] {  // or else it would stay over a fight that hides the object
            if (!seen(this->thing.get())) removeFromParent();
        });
    }

protected:
    void paint(Recorder& recorder) override {  // the object may move
        if (const auto t = thing.lock()) {
            const Point p = t->toStage(at_);
            scaleX = scaleY = t->worldMatrix().d;
            const Rect card = content_->bounds();
            const auto within = [](float place, float from, float to, float room) {
                return std::max(2 - from, std::min(place, room - 2 - to));
            };
            x = std::floor(within(p.x, card.x * scaleX, card.right() * scaleX, float(stage()->width())));
            y = std::floor(within(p.y, card.y * scaleY, card.bottom() * scaleY, float(stage()->height())));
        }
        Container::paint(recorder);
    }

private:
    const Point at_;
    const Ref<DisplayObject> content_;
    int leaving_ = 0;
};
Weak<HoverCard> open;

}  // namespace

static void openCard(DisplayObject& thing, Point at, const Fn<Ref<DisplayObject>()>& build) {
    if (open && open.get()->stage() && open.get()->thing.get() == &thing) return;
    closeHoverCard();
    const Ref<DisplayObject> content = build();
    if (content && thing.stage()) open = thing.stage()->add(make<HoverCard>(thing, at, content));
}
void hoverCard(DisplayObject& thing, Point at, Fn<Ref<DisplayObject>()> build, double delay) {
    if (delay <= 0) return thing.on(Over, &thing, [&thing, at, build] { openCard(thing, at, build); });
    const auto waiting = std::make_shared<int>(0);
    thing.on(Over, &thing, [&thing, at, build, delay, waiting] {
        cancel(*waiting);
        *waiting = after(&thing, delay, [&thing, at, build] { openCard(thing, at, build); });
    });
    thing.on(Out, &thing, [waiting] { cancel(*waiting); });
}
bool hasHoverCard(const Container& around) {
    return open && open.get()->stage() && around.contains(open.get()->thing.get());
}
void closeHoverCard() {
    if (open) open.get()->removeFromParent();
}
void closeHoverCardOf(const DisplayObject& thing) {
    if (open && open.get()->thing.get() == &thing) closeHoverCard();
}

}  // namespace tamlings
