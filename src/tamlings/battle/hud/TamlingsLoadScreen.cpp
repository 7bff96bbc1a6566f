/*
 * Covers the start of a fight with a backdrop and a progress bar. The constructor starts show(), a
 * script that gives the backdrop a head start, starts the batch of pictures, has follow() widen
 * the bar on each frame, and finally fades and removes the screen. stop() breaks this off and
 * leaves the screen standing.
 */
#include "tamlings/battle/hud/TamlingsLoadScreen.h"
#include <algorithm>
#include <cmath>
#include "core/display/StageProxy.h"
#include "core/managers/AssetRetriever.h"

namespace tamlings::battle {

using core::StageProxy;

// Called once per screen: the choice is random, and show() must later ask about the same address
// that was loaded.
static std::string backdrop(TamlingsLoadScreen::Type type) {
    const std::string folder = "/game/assets/loading-screens/";
    if (type == TamlingsLoadScreen::ZIR_SCREEN) return folder + "zir.jpg";
    if (type == TamlingsLoadScreen::DOA_SCREEN) return folder + "doa.jpg";
    return folder + "fightload_" + std::to_string(dice().whole(1, 6)) + ".jpg";
}

TamlingsLoadScreen::TamlingsLoadScreen(Type type, const Ref<PictureBatch>& pictures)
    : pictures_(pictures), backdrop_(backdrop(type)) {
    const auto behind = add(make<core::RemotePicture>(core::RemotePicture::Fit{.fadeIn = true}));
    behind->load(backdrop_);
    // Runs again when the backdrop has settled, since it has no size before. A picture of 800 by
    // 600 on a stage of 1600 by 900 is scaled by 2, the larger ratio, and so leaves no edge bare.
    const auto place = [this, behind = behind.get()] {
        const float w = StageProxy::width(), h = StageProxy::height();
        x = std::floor(w / 2);
        y = std::floor(h / 2);
        if (const auto b = behind->bitmap())
            behind->scaleX = behind->scaleY = std::max({1.f, w / float(b->width()), h / float(b->height())});
    };
    StageProxy::resized.add(this, place);
    behind->settled.add(this, place);
    place();

    add(bar_);
    for (const auto& part : {make<Picture>(picture("LoadingBarBG")), fill_}) {
        part->x = -221;
        part->y = -98;
        bar_->add(part);
    }
    fill_->clipped = true;
    fill_->scroll.h = fill_->bitmap ? float(fill_->bitmap->height()) : 0;
    showing_ = show(type == ZIR_SCREEN ? 2 : 0.5f);
}
void TamlingsLoadScreen::stop() {
    if (pictures_->done()) return;  // it is fading out
    showing_.stop();
    app().frame.remove(this);
}
void TamlingsLoadScreen::follow() {  // the bar never goes back
    // A fill 400 wide shows 100 at progress 0.25, and keeps it if progress falls.
    fill_->scroll.w = std::max(fill_->scroll.w, float(fill_->bitmap->width()) * pictures_->progress());
}
Script TamlingsLoadScreen::show(float fadeOut) {
    tweenFrom(bar_, 0.5,
              {.color = ColorTransform::tint(0xffffffff, 1), .filter = Filter::glow(0xffffffff, 50)});
    co_await seconds(0.5);
    // It would arrive with the pictures that the fight waits for, and delay them.
    if (core::AssetRetriever::arrived(backdrop_) < 0.5f) core::AssetRetriever::giveUp(backdrop_);
    pictures_->start();
    app().frame.add(this, [this] { follow(); });
    co_await platform::until([this] { return pictures_->done(); });
    co_await tween(this, fadeOut, {.alpha = 0});
    removeFromParent();
}

}  // namespace tamlings::battle
