/*
 * Keeps groups of popups as a stack in one Layer on the stage. addPopups() queues a group,
 * showNext() picks a popup from the newest group and show() puts it on the cover. When the popup
 * closes, its signal leads through gone() back to showNext(), until nothing is left to show and
 * the cover fades out. on_, covered_ and fading_ tell how far the cover is. The layer is known
 * here only weakly, and init() must have made it, or groups are dropped.
 */
#include "core/ui/popups/PopupWindowManager.h"
#include <cmath>
#include "core/console/Console.h"
#include "core/display/StageProxy.h"

namespace core {
namespace {

// When the group has ended, done runs only if owner still lives.
struct Group {
    std::vector<Ref<PopupWindow>> waiting;
    Ref<PopupWindow> active;
    Weak<Object> owner;
    Fn<void()> done;
};

// Lies on the stage for good, with nothing in it while no popup is open.
class Layer : public Container {
public:
    Layer() {
        name = "popups";
        cover_->alpha = 0;
        StageProxy::resized.add(this, [this] { place(); });
        place();
    }
    void queue(Group group) {
        // The listener holds a plain pointer: with a Ref in its own signal the popup would keep
        // itself alive.
        for (auto& popup : group.waiting)
            popup->signalClosed.add(this, [this, popup = popup.get()] { gone(popup); });
        groups_.push_back(std::move(group));
        showNext();
    }
    PopupWindow* top() const { return groups_.size() > away_ ? groups_.back().active.get() : nullptr; }
    void keepAway(bool away) {
        // With two groups open away_ is 2: a third is shown, and when it has gone the loop in
        // showNext() stops at 2. Kept groups are not removed meanwhile, even if their popups
        // close, so the count stays right.
        away_ = away ? groups_.size() : 0;
        for (Group& group : groups_)  // one that is closing may slide out
            if (group.active) group.active->visible = !away || group.active->closed();
        showNext();
    }
    bool on() const { return on_; }

private:
    void place() {
        cover_->w = StageProxy::width();
        cover_->h = StageProxy::height();
        cover_->x = -std::floor(cover_->w / 2);
        cover_->y = -std::floor(cover_->h / 2);
        scaleX = scaleY = StageProxy::scale();
        x = -cover_->x * scaleX;
        y = -cover_->y * scaleY;
        Console::logTrace("drawCover " + Value(double(StageProxy::scale())).toText());
    }
    // All that is called from here may add or close popups, and so call this function again: afterwards only
    // a fresh look at the newest group tells what is to be shown.
    void showNext() {
        if (!stage()) return;  // the game ends
        while (groups_.size() > away_) {
            Group& group = groups_.back();
            if (!group.active && !group.waiting.empty()) {
                group.active = group.waiting.front();
                group.waiting.erase(group.waiting.begin());
            }
            if (group.active) return show(group.active);
            // Taken out before done() runs, which may add groups and so move what the reference
            // points to.
            const Group over = std::move(group);
            groups_.pop_back();
            if (const Ref<Object> keep = over.owner.lock()) over.done();
        }
        if (!on_ || fading_) return;
        fading_ = true;
        tween(cover_, 0.4, {.alpha = 0})->then(this, [this] {
            remove(cover_);
            // Reset before the signal, so a listener that adds a popup finds the cover gone and
            // starts anew.
            on_ = covered_ = fading_ = false;
            PopupWindowManager::signalPopupOff.emit();
        });
    }
    void show(const Ref<PopupWindow> popup) {
        const bool first = !on_, back = fading_;
        on_ = true;
        fading_ = false;
        if (first || back)
            tween(cover_, 0.3, {.alpha = 0.7f})->then(this, [this] {
                covered_ = true;
                showNext();
            });
        if (first) {
            stage()->add(Ref(this));
            add(cover_);
            PopupWindowManager::signalPopupOn.emit();
            return showNext();
        }
        // The popup waits until the cover is dark; the tween then calls showNext() again.
        if (!covered_) return;
        add(cover_);  // above what was open before
        add(popup);
        // Adding it runs its listeners, which may have closed it already.
        if (popup->closed()) return;
        if (covers(stage()->focused()) && !popup->contains(stage()->focused())) stage()->focus(nullptr);
    }
    bool covers(DisplayObject* object) const {
        while (object && object->parent() != stage()) object = object->parent();
        // Equal counts too: older popups lie in this same layer.
        return object && stage()->indexOf(object) <= stage()->indexOf(this);
    }
    void gone(PopupWindow* popup) {
        const Ref<PopupWindow> keep(popup);
        popup->removeFromParent();
        for (Group& group : groups_) {
            if (group.active == popup) group.active = nullptr;
            // A popup can be closed while it still waits.
            std::erase_if(group.waiting, [popup](auto& other) { return other == popup; });
        }
        showNext();
    }

    const Ref<Box> cover_ = make<Box>(0.f, 0.f, Color(0xff000000));
    std::vector<Group> groups_;  // the newest last
    size_t away_ = 0;            // so many of the oldest are not shown
    bool on_ = false, covered_ = false, fading_ = false;
};
Weak<Layer> layer;

struct Away : Object {
    Away() { layer.get()->keepAway(true); }
    ~Away() override {
        if (layer) layer.get()->keepAway(false);
    }
};

}  // namespace

void PopupWindowManager::init(Stage& stage) {
    if (!layer) layer = stage.add(make<Layer>());
}
void PopupWindowManager::addPopups(std::vector<Ref<PopupWindow>> group, Object* owner, Fn<void()> done) {
    std::erase_if(group, [](auto& popup) { return !popup || popup->closed(); });
    if (group.empty() && done) return done();
    if (layer && !group.empty())
        layer.get()->queue({std::move(group), nullptr, done ? owner : nullptr, std::move(done)});
}
Hold PopupWindowManager::keepAway() { return layer ? Hold(make<Away>()) : nullptr; }
PopupWindow* PopupWindowManager::top() { return layer ? layer.get()->top() : nullptr; }
void PopupWindowManager::forceCloseTopPopup() {
    if (const Ref<PopupWindow> popup = top()) popup->forceClose();
}
bool PopupWindowManager::isOnScreen() { return layer && layer.get()->on(); }

}  // namespace core
