/*
 * Takes a window through one life: added to the stage, it waits out of sight with its clicks held,
 * enter() slides it in, and onEnter() lets the clicks go. close() slides it down and ends in
 * forceClose(), which can also be called directly and emits signalClosed through onClosed(). The
 * flags added_, closed_ and gone_ keep arriving, closing and ending from happening twice.
 */
#include "core/ui/popups/PopupWindow.h"
#include <algorithm>
#include "core/display/StageProxy.h"
#include "core/ui/interfaceSound.h"

namespace core {

PopupWindow::PopupWindow() {
    on(AddedToStage, this, [this] {
        if (std::exchange(added_, true)) return;
        arriving_ = holdClicks(this);
        x = -2 * StageProxy::width();
        onAdded();
    });
    StageProxy::resized.add(this, [this] {
        // Before enter() there is no place to correct, and enter() calls fit() itself.
        if (!sliding_ || closed_) return;
        fit();
        if (sliding_->running())
            sliding_->retarget({.x = restX_});
        else
            x = restX_;
    });
}

void PopupWindow::fit() {
    const Rect all = whole();
    const float width = StageProxy::width(), height = StageProxy::height();
    const float scale = std::min({1.f, width / std::max(1.f, all.w), height / std::max(1.f, all.h)});
    scaleX = scaleY = scale;
    const auto within = [scale](float at, float from, float to, float room) {
        // On a screen 1000 wide, an unscaled window reaching from 0 to 300 with its home at 400 is
        // moved to 200, so that it ends at the edge, 500.
        return std::max(-room / 2 - from * scale, std::min(at * scale, room / 2 - to * scale));
    };
    restX_ = within(home.x, all.x, all.right(), width);
    y = within(home.y, all.y, all.bottom(), height);
}

void PopupWindow::enter() {
    if (closed_) return;
    fit();
    x = restX_ - StageProxy::width();
    sliding_ = tween(this, 0.4, {.x = restX_}, {.ease = Ease::StrongOut});
    sliding_->then(this, [this] {
        if (!closed_) onEnter();
    });
    if (playOpenSound) playInterfaceSound("menu_expand");
}
void PopupWindow::onEnter() { arriving_ = nullptr; }

void PopupWindow::close() {
    if (std::exchange(closed_, true)) return;
    leaving_ = holdClicks(this);
    if (!stage()) return forceClose();
    // A window that is still sliding in goes on to its place, or it would drop at the edge of the screen.
    const bool arrives = sliding_ && sliding_->running();
    tween(this, 0.3, {.y = StageProxy::height() / 2 + height()},
          {.ease = Ease::StrongIn, .alongside = arrives})
        ->then(this, [this] { forceClose(); });
    if (playCloseSound) playInterfaceSound("menu_contract");
}
void PopupWindow::forceClose() {
    if (std::exchange(gone_, true)) return;
    closed_ = true;
    leaving_ = holdClicks(this);
    stopTweens(this);
    // Listeners may drop the last other Ref; this one keeps the window alive until onClosed() has
    // returned.
    const Ref<PopupWindow> whole(this);
    onClosed();
}
void PopupWindow::onClosed() { signalClosed.emit(); }

}  // namespace core
