#include "core/ui/popups/PopupWindow.h"
#include "core/display/StageProxy.h"
#include "core/ui/interfaceSound.h"

namespace core {

PopupWindow::PopupWindow() {
    on(AddedToStage, this, [this] {
        if (std::exchange(added_, true)) return;
        disable();
        x = -StageProxy::width();
        onAdded();
    });
}

void PopupWindow::enter() {
    if (closed_) return;
    tween(this, 0.4, {.x = 0}, {.ease = Ease::StrongOut})->then(this, [this] {
        if (!closed_) onEnter();
    });
    if (playOpenSound) playInterfaceSound("menu_expand");
}
void PopupWindow::onEnter() { enable(); }

void PopupWindow::close() {
    if (std::exchange(closed_, true)) return;
    disable();
    if (!stage()) return forceClose();
    tween(this, 0.3, {.y = StageProxy::height() / 2 + height()}, {.ease = Ease::StrongIn})
        ->then(this, [this] { forceClose(); });
    if (playCloseSound) playInterfaceSound("menu_contract");
}
void PopupWindow::forceClose() {
    if (std::exchange(gone_, true)) return;
    closed_ = true;
    disable();
    stopTweens(this);
    const Ref<PopupWindow> whole(this);
    onClosed();
}
void PopupWindow::onClosed() { signalClosed.emit(); }

}  // namespace core
