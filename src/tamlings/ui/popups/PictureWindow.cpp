/*
 * Two events can come in either order: the window gets on the stage, and the picture arrives or
 * fails. picture_ records the outcome and onAdded() acts on it; come() calls onAdded() again if
 * the window is already there. A window that still has to wait shows the busy sign and lets wait()
 * put an end to it.
 */
#include "tamlings/ui/popups/PictureWindow.h"
#include <cmath>
#include "core/data/GameGlobals.h"
#include "core/managers/AssetRetriever.h"
#include "tamlings/remote/paths.h"
#include "tamlings/ui/screens/busy.h"

namespace tamlings {

void PictureWindow::load(const std::string& named, Fn<void(const Rect&)> arrange) {
    arrange_ = std::move(arrange);
    const std::string path = contentPath(named);
    if (!core::GameGlobals::namesFile(path))  // the server would not answer
        picture_ = Missing;
    else
        core::AssetRetriever::getImageAsset(path, this, [this](Ref<const Bitmap> b) { come(b); });
}
void PictureWindow::come(const Ref<const Bitmap>& b) {
    // Lets only the first outcome count: a picture that comes after wait() has given up, or the
    // null from wait() after the picture, changes nothing.
    if (picture_ != Awaited || closed()) return;
    picture_ = b ? Here : Missing;
    waiting_ = nullptr;
    if (b) {
        const auto ground = make<Picture>(b);
        // Whole pixels: a width of 301 gives x = -150.
        ground->x = -std::floor(float(b->width()) / 2);
        ground->y = -std::floor(float(b->height()) / 2);
        add(ground);
        arrange_(ground->bounds());
    }
    if (stage()) onAdded();
}
void PictureWindow::onAdded() {
    if (picture_ == Here) return enter();
    if (picture_ == Missing) return forceClose();
    waiting_ = busy(this);
    wait();
}
Script PictureWindow::wait() {
    core::Patience patience;
    co_await until([this, patience]() mutable { return patience.over() || picture_ != Awaited; });
    come(nullptr);
}
Ref<UILabelButtonNew> PictureWindow::hang(const Rect& ground, Markup label) {
    const auto b = addAt(make<UILabelButtonNew>(UILabelButtonNew::LIGHT_GREEN, 250, 54, "", 20), 0);
    b->label->set(std::move(label));
    b->x = -125;
    b->y = ground.bottom() - 10;  // its upper edge is behind the picture
    b->label->y += 3;
    return b;
}
Ref<UICloseButton> PictureWindow::cross(const Rect& ground) {
    const auto added = put(make<UICloseButton>(), ground.right() - 14, ground.y - 11);
    added->on(Click, this, [this] { close(); });
    return added;
}

}  // namespace tamlings
