/*
 * Scales the splash picture to cover the whole stage and centres it, again after each change of
 * size.
 */
#include "tamlings/ui/accounts/UIWorldAccountsBGSplashScreen.h"
#include <algorithm>
#include <cmath>
#include "core/display/StageProxy.h"

namespace tamlings {

UIWorldAccountsBGSplashScreen::UIWorldAccountsBGSplashScreen()
    : picture_(add(make<Picture>(platform::picture("AccountSplash")))) {
    core::StageProxy::resized.add(this, [this] { place(); });
    place();
}
void UIWorldAccountsBGSplashScreen::place() {
    const float w = core::StageProxy::width(), h = core::StageProxy::height();
    const auto& bitmap = *picture_->bitmap;
    // The larger ratio wins, so no edge stays bare: an 800 x 600 picture on a 1200 x 600 stage
    // gets 1.5 and loses 150 at top and bottom.
    picture_->scaleX = picture_->scaleY =
        std::max({1.f, w / float(bitmap.width()), h / float(bitmap.height())});
    x = std::floor(w / 2);
    y = std::floor(h / 2);
    picture_->x = -x - std::floor((picture_->width() - w) / 2);
    picture_->y = -y - std::floor((picture_->height() - h) / 2);
}

}  // namespace tamlings
