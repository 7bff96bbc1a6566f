/*
 * Shows the picture of one creature and follows it when its path changes. init() subscribes to the
 * creature, and its signal leads through follow() and load() to ask(), whose answer reaches
 * change() by way of mainSpriteLoaded(). The counter newest_ ties an answer to the request it
 * belongs to.
 */
#include "tamlings/display/TamlingSprite.h"
#include <cmath>
#include "core/managers/AssetRetriever.h"
#include "tamlings/display/looks.h"
#include "tamlings/remote/paths.h"

namespace tamlings {

TamlingSprite::TamlingSprite(float maxWidth, float maxHeight)
    : bitmap(add(make<Picture>())), maxWidth_(maxWidth), maxHeight_(maxHeight) {
    bitmap->snap = false;
}

void TamlingSprite::init(const Ref<Tamling>& creature, bool flip, bool useHouse) {
    // Leaves the old creature's signal and clears path_, so that follow() loads even if the new
    // path is the same.
    dispose();
    tamling_ = creature;
    flipped_ = flip;
    house_ = useHouse;
    creature->signalUpdated.add(this, [this] { follow(); });
    follow();
}
void TamlingSprite::dispose() {
    if (tamling_) tamling_->signalUpdated.remove(this);
    tamling_ = nullptr;
    main_ = bitmap->bitmap = nullptr;
    path_.clear();
    // Makes answers still under way out of date.
    ++newest_;
}

void TamlingSprite::follow() {
    const std::string& path = house_ ? tamling_->spriteHouse : tamling_->spriteBack;
    // The signal also comes for changes that have nothing to do with the picture.
    if (path == path_) return;
    path_ = path;
    ++newest_;
    load(path_);
}
void TamlingSprite::load(const std::string& path) {
    ask(contentPath(path), [this](const Ref<const Bitmap>& loaded) {
        // Set before the picture is shown, because change() in a derived class asks
        // usingDefault().
        default_ = !loaded;
        mainSpriteLoaded(loaded ? loaded : turned(picture("DefaultTamlingBack")));
    });
}
void TamlingSprite::ask(const std::string& path, Fn<void(const Ref<const Bitmap>&)> done) {
    core::AssetRetriever::getImageAsset(path, this,
                                        [this, done, asked = newest_](const Ref<const Bitmap>& loaded) {
                                            if (asked == newest_) done(loaded ? turned(loaded) : nullptr);
                                        });
}
Ref<const Bitmap> TamlingSprite::turned(const Ref<const Bitmap>& picture) const {
    if (!flipped_) return picture;
    // Turns a copy, as the loaded picture is const and may be in use elsewhere.
    const Ref<Bitmap> other = picture->clone();
    other->flip(Bitmap::Flip::LeftRight);
    return other;
}

void TamlingSprite::mainSpriteLoaded(const Ref<const Bitmap>& picture) {
    change(picture);
    mainSpriteReady.emit();
}
void TamlingSprite::change(const Ref<const Bitmap>& to) {
    const float w = float(to->width()), h = float(to->height());
    // The tighter limit wins, and 1 keeps small pictures as they are. With limits of 150 by 100, a
    // picture of 300 by 400 gets min(1, 0.5, 0.25) = 0.25, so 75 by 100, placed at x = -37, y =
    // -100.
    float scale = 1;
    if (maxWidth_ > 0) scale = std::min(scale, maxWidth_ / w);
    if (maxHeight_ > 0) scale = std::min(scale, maxHeight_ / h);
    width_ = int(w * scale);
    height_ = int(h * scale);
    main_ = bitmap->bitmap = to;
    bitmap->scaleX = bitmap->scaleY = scale;
    bitmap->x = std::ceil(-float(width_) / 2);
    bitmap->y = -float(height_);
}
void TamlingSprite::paint(Recorder& recorder) {
    if (showDead) setGrey(*bitmap, tamling_ && tamling_->isDead);
    Container::paint(recorder);
}

}  // namespace tamlings
