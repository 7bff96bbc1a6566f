/*
 * Draws a player's figure as a stack of pictures and lets it blink. init() notes the look and asks
 * loadClothes() for outfit and hair; once they have come or failed, build() cuts the sheets into
 * layers, stacks them from back to front and sends signalUpdated. newest_ numbers the requests, so
 * that an answer to an earlier init(), or to one before a reset(), is dropped. The blinking script
 * runs apart from this and reaches the figure through the two eye layers.
 */
#include "tamlings/ui/creatures/UIPlayerAvatarPreview.h"
#include <algorithm>
#include <charconv>
#include <cmath>
#include "core/console/Console.h"
#include "core/data/GameGlobals.h"
#include "core/managers/AssetRetriever.h"
#include "core/utils/BitmapUtils.h"
#include "tamlings/data/TamlingsFriends.h"
#include "tamlings/data/TamlingsPlayer.h"
#include "tamlings/remote/paths.h"

namespace tamlings {

static Color colorOf(const std::string& hex) {
    // from_chars() leaves rgb alone if the text does not begin with a hex digit, so such a colour
    // stays white. "ff8000" gives 0xff8000.
    uint32_t rgb = 0xffffff;
    std::from_chars(hex.data(), hex.data() + hex.size(), rgb, 16);
    return Color::rgb(rgb);
}
AvatarLook avatarLook(const TamlingsPlayer& player) {
    return {player.gender, colorOf(player.skinColor), player.bodySprite, player.hairSprite};
}
AvatarLook avatarLook(const TamlingsFriend& person) {
    return {person.gender, colorOf(person.color), person.bodySprite, person.hairSprite};
}

void loadClothes(const AvatarLook& look, Object* owner, Clothes done) {
    struct Parts : Object {
        Ref<const Bitmap> outfit, hair;
        // awaited starts at 1 for the arrived() call at the end. Without it, a picture that comes
        // at once would bring the count to 0 before the second is asked for. With two pictures it
        // rises to 3, falls to 2 with that call, and done runs at 0. With nothing to load, done
        // runs at once with two nulls.
        int asked = 0, awaited = 1;
    };
    const auto parts = make<Parts>();
    const auto arrived = [parts, done] {
        --parts->awaited;
        if (parts->awaited > 0) return;
        done(parts->outfit, parts->hair);
        // If a picture failed, the count is not set again, and a later arrival calls done at once
        // with what is there. After a full round both are emptied and counted anew, so that old
        // and finer pictures are not mixed.
        if (bool(parts->outfit) + bool(parts->hair) < parts->asked) return;
        parts->outfit = parts->hair = nullptr;
        parts->awaited = parts->asked;  // if a finer picture comes, all finer ones do
    };
    const auto fetch = [&](const std::string& path, Ref<const Bitmap> Parts::*part, const char* name) {
        if (path == "/") return;  // nothing to wear
        const std::string from = contentPath(path);
        // A bogus path is not counted: its picture stays null, and done still comes for the other
        // one.
        if (!core::GameGlobals::namesFile(from))
            return core::Console::logError(std::string("Trying to load a bogus avatar ") + name + "!");
        ++parts->asked;
        ++parts->awaited;
        core::AssetRetriever::getImageAsset(from, owner, [parts, part, arrived](Ref<const Bitmap> picture) {
            parts.get()->*part = std::move(picture);
            arrived();
        });
    };
    fetch(look.outfitPath, &Parts::outfit, "outfit");
    fetch(look.headPath, &Parts::hair, "head");
    arrived();
}

// The clothes for this figure are larger pictures than those for the running one.
static AvatarLook large(AvatarLook look) {
    constexpr std::string_view small = "/sprites/";
    // Swaps the first match in each path: "/a/sprites/b.png" becomes "/a/maker/b.png". A path
    // without it, such as "/", stays as it is.
    for (std::string* path : {&look.outfitPath, &look.headPath})
        if (const size_t at = path->find(small); at != path->npos) path->replace(at, small.size(), "/maker/");
    return look;
}

UIPlayerAvatarPreview::UIPlayerAvatarPreview() {
    on(AddedToStage, this, [this] {
        // A second script beside a running one would open and shut the same eyes out of step.
        if (!blinking_.running()) blinking_ = blink();
    });
}
void UIPlayerAvatarPreview::init(const AvatarLook& look) {
    look_ = look;
    ready_ = false;
    // Must be raised before loadClothes(), which may answer at once. The number stays valid after
    // the first build(), so finer pictures build the figure again.
    ++newest_;
    loadClothes(large(look), this,
                [this, asked = newest_](const Ref<const Bitmap>& outfit, const Ref<const Bitmap>& hair) {
                    if (asked == newest_) build(outfit, hair);
                });
}
void UIPlayerAvatarPreview::reset() {
    // Pictures still on their way now carry an old number and cannot bring the figure back.
    ++newest_;
    look_ = {};
    ready_ = false;
    openEyes_ = shutEyes_ = nullptr;
    removeAll();
}

void UIPlayerAvatarPreview::build(const Ref<const Bitmap>& outfitSheet, const Ref<const Bitmap>& hairSheet) {
    // A null sheet counts as missing only if the look names a path for it; "/" means that nothing
    // is worn.
    whole_ = (outfitSheet || look_.outfitPath == "/") && (hairSheet || look_.headPath == "/");
    const bool male = look_.gender == "male";
    const std::string base = male ? "Male" : "Female";
    const int across = male ? -6 : -3, up = male ? -105 : -104;  // where the head is
    const auto body = picture(base + "BaseBodyMaker"), head = picture(base + "BaseHeadMaker"),
               faces = picture(base + "BaseFaceMaker");

    // The pictures of bodies and clothes have two parts, one below the other; those of hair have two side by
    // side. One part lies behind the head, the other in front.
    struct Size {
        int w, h;
    };
    const Size bodySize{body->width(), (body->height() + 1) / 2}, headSize{head->width(), head->height()};
    // Without a sheet the size of the body or head stands in, so that the sums below hold for a
    // bare figure too.
    const Size outfit = outfitSheet ? Size{outfitSheet->width(), (outfitSheet->height() + 1) / 2} : bodySize;
    const Size hair = hairSheet ? Size{(hairSheet->width() + 1) / 2, hairSheet->height()}
                                : Size{(headSize.w + 1) / 2, headSize.h};
    const Size widest{std::max(bodySize.w, outfit.w), std::max(bodySize.h, outfit.h)};
    const Size top{std::max(headSize.w, hair.w), std::max(headSize.h, hair.h)};
    // Room above the body for a head that rises over it. With a male body 200 high and a head 60
    // high it is 105 + 30 - 100 = 35, which puts the top of the head at y = 0.
    const int extraH = std::max(0, std::abs(up) + top.h / 2 - widest.h / 2);
    // How far the head sticks out on the side it leans to; negative if it stays within the body.
    // Widths of 100 and 60 give 6 - 20 = -14 for a male, so no room is added. Otherwise it is
    // added on both sides, which keeps the body in the middle.
    const int side = std::abs(across) + (top.w - widest.w) / 2;
    const int extraW = std::max(0, top.w - widest.w) + 2 * std::max(0, side);

    const auto at = [](float x, float y) { return Point{std::floor(x), std::floor(y)}; };
    const auto onHead = [&](Size part) {
        return at(float(widest.w + extraW - part.w) / 2 + float(across),
                  float(extraH) + float(outfit.h - part.h) / 2 + float(up));
    };
    const Point bodyAt = at(std::ceil(float(extraW + outfit.w - bodySize.w) / 2),
                            float(extraH) + float(outfit.h - bodySize.h) / 2);
    const Point outfitAt = at(std::ceil(float(extraW) / 2), float(extraH));
    const Point hairAt = onHead(hair), headAt = onHead(headSize);

    removeAll();
    const auto layer = [this](const Ref<const Bitmap>& sheet, Area part, Point to) {
        if (!sheet) return Ref<Picture>();
        auto picture = add(make<Picture>(sheet->part(part)));
        picture->x = to.x;
        picture->y = to.y;
        return picture;
    };
    // Uses its picture without a null check, so it is for body and head and not for layers whose
    // sheet may be missing.
    const auto skin = [this](const Ref<Picture>& p) { p->color = core::tintGreyscale(look_.skinColor); };
    // The order of these calls is the order of depth: back hair, back of body and outfit, head and
    // eyes, then the front parts. Moving one changes what covers what.
    layer(hairSheet, {0, 0, hair.w, hair.h}, hairAt);
    skin(layer(body, {0, 0, bodySize.w, bodySize.h}, bodyAt));
    layer(outfitSheet, {0, 0, outfit.w, outfit.h}, outfitAt);
    skin(layer(head, {0, 0, headSize.w, headSize.h}, headAt));
    openEyes_ = layer(faces, {0, 0, headSize.w, headSize.h}, headAt);
    // The sheet of faces holds open eyes on the left and shut ones beside them, each as wide as
    // the head.
    shutEyes_ = layer(faces, {headSize.w, 0, headSize.w, headSize.h}, headAt);
    skin(layer(body, {0, bodySize.h, bodySize.w, bodySize.h}, bodyAt));
    layer(outfitSheet, {0, outfit.h, outfit.w, outfit.h}, outfitAt);
    layer(hairSheet, {hair.w, 0, hair.w, hair.h}, hairAt);
    // Both eye layers start visible, so one must be hidden before listeners see the figure. ready_
    // is set before the signal for the same reason.
    shut(false);
    ready_ = true;
    signalUpdated.emit();
}

void UIPlayerAvatarPreview::shut(bool yes) {
    // There are no eyes before the first build() and after reset(), while the script may be
    // running.
    if (!shutEyes_) return;
    shutEyes_->visible = yes;
    openEyes_->visible = !yes;
}
Script UIPlayerAvatarPreview::blink() {
    co_await seconds(3);
    for (;;) {
        // Six times in ten it blinks once, otherwise twice in quick succession. Each round ends
        // with open eyes, which then stay open for 2 to 5 seconds.
        const int times = dice().real() < 0.6 ? 1 : 2;
        for (int i = 0; i < times; ++i) {
            if (i) co_await seconds(dice().real(0.1, 0.15));
            shut(true);
            co_await seconds(dice().real(0.1, 0.2));
            shut(false);
        }
        co_await seconds(dice().real(2, 5));
    }
}

Ref<Bitmap> UIPlayerAvatarPreview::getAccountPortrait(Color background, int width, int height) {
    // The script may have shut the eyes just now.
    shut(false);
    auto portrait = make<Bitmap>(width, height, background);
    portrait->refine();
    // Puts the figure's point (126, 88) on the lower right corner. At 50 by 50 the part from (76,
    // 38) to there is seen; a larger portrait shows more to the left and above, not a larger face.
    portrait->draw(*this, {.matrix = Matrix::shift(float(width) - 126, float(height) - 88)});
    return portrait;
}

}  // namespace tamlings
