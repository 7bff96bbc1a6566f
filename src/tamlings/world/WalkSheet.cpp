/*
 * Paints the frames of a walking figure by stamping tinted skin, face, clothes and hair over each
 * other, and keeps the result for figures with the same look. Loaded clothes go to sewn(), which
 * returns a living sheet from the map or has a Tailor make one sprite with open eyes and one with
 * shut eyes. The Tailor first works out a frame size that fits body and head, then fills the sheet
 * column by column. The current column and row are members, which the stamping methods read to
 * find the frame and the position of the head.
 */
#include "tamlings/world/WalkSheet.h"
#include <algorithm>
#include <map>
#include <tuple>
#include "core/utils/BitmapUtils.h"

namespace tamlings {
namespace {

using core::engine::WorldSprite;
constexpr int columns = WalkSheet::columns;

// Where the head is in each frame, relative to the middle of the body: front view, and back view.
struct Neck {
    // The first index is the view, the second the column. Negative values go left and up. The two
    // limits below are the largest distances in these tables, without sign, and must follow when a
    // table changes, because the frame size is computed from them.
    int across[2][columns], down[2][columns];
    int mostAcross, mostDown;
};
constexpr Neck male{
    {{-4, -2, -2, -2, -2, -2, -2, -2, -2}, {-2, -1, -1, -1, -1, -1, -1, -1, -1}},
    {{-64, -59, -62, -64, -61, -59, -62, -64, -61}, {-65, -61, -63, -65, -63, -61, -63, -65, -63}},
    4,
    65};
constexpr Neck female{
    {{-3, -2, -2, -2, -2, -2, -2, -2, -2}, {-2, -2, -2, -2, -2, -2, -2, -2, -2}},
    {{-62, -56, -59, -61, -59, -56, -59, -60, -59}, {-59, -55, -58, -60, -57, -55, -58, -60, -57}},
    3,
    62};

// A picture that is a grid of equal cells.
struct Cells {
    Ref<const Bitmap> picture;
    int w, h;
    // Rounds to the nearest size instead of cutting off: a picture 98 wide with 9 columns gets
    // cells of 11, not 10.
    Cells(Ref<const Bitmap> p, int across, int down)
        : picture(std::move(p)),
          w((picture->width() + across / 2) / across),
          h((picture->height() + down / 2) / down) {}
    Area at(int column, int row) const { return {column * w, row * h, w, h}; }
};
Ref<const Bitmap> skin(const std::string& name, Color color) {
    // The tint goes into a copy, so the picture itself can serve other skin colours.
    const auto tinted = picture(name)->clone();
    tinted->colorTransform({0, 0, tinted->width(), tinted->height()}, core::tintGreyscale(color));
    return tinted;
}

class Tailor {
public:
    // Missing clothes or hair become an empty picture of the size that the body or head needs, so
    // the measuring and stamping below need no special case. This uses body.w and head.w, so body
    // and head must stay declared before outfit and hair.
    Tailor(const AvatarLook& look, const Ref<const Bitmap>& clothes, const Ref<const Bitmap>& hairdo)
        : neck(look.gender == "male" ? male : female),
          gender(look.gender == "male" ? "Male" : "Female"),
          body(skin("BaseBodySheet" + gender, look.skinColor), columns, 4),
          head(skin("BaseHeadSheet" + gender, look.skinColor), 1, 2),
          face(picture("BaseFaceSheet" + gender)),
          shadow(picture("AvatarShadow")),
          outfit(clothes ? clothes : Ref<const Bitmap>(make<Bitmap>(body.w * columns, body.h * 4)), columns,
                 4),
          hair(hairdo ? hairdo : Ref<const Bitmap>(make<Bitmap>(head.w * 2, head.h * 2)), 2, 2) {
        const int bodyW = std::max(body.w, outfit.w), bodyH = std::max(body.h, outfit.h);
        const int headW = std::max(head.w, hair.w), headH = std::max(head.h, hair.h);
        // Room for a head that sticks out beyond the body. For a male with bodies 60 by 100 and
        // heads 70 by 60, side is 4 + 35 - 30 = 9, beside is 10 + 18 = 28 and above is 65 + 30 -
        // 50 = 45, which makes a frame of 88 by 145.
        const int side = neck.mostAcross + headW / 2 - bodyW / 2;
        beside = std::max(0, headW - bodyW) + 2 * std::max(0, side);
        above = std::max(0, neck.mostDown + headH / 2 - bodyH / 2);
        width = bodyW + beside;
        height = bodyH + above;
    }
    Ref<WorldSprite> sew(bool eyesOpen) {
        // Shut eyes need the front row only, so that sheet is half as high and back() is skipped.
        const int rows = eyesOpen ? 2 : 1;
        sheet = make<Bitmap>(columns * width, rows * height);
        sheet->refine();
        for (column = 0; column < columns; ++column) {
            front(eyesOpen);
            if (eyesOpen) back();
        }
        const auto sprite =
            make<WorldSprite>(Value().set("frames", "0,1").set("anim_frequency", 1).set("sheet_dir", 2));
        sprite->frameWidth = width;
        sprite->frameHeight = height;
        // The point that stands on the figure's place is in the middle of the frame, 25 pixels
        // above its lower edge.
        sprite->regX = width / 2;
        sprite->regY = height - 25;
        sprite->animDelay = 0.09f;
        sprite->setSheet(sheet);
        return sprite;
    }

private:
    struct Part {
        Ref<const Bitmap> picture;
        int w, h;
        Part(Ref<const Bitmap> p, int w, int h) : picture(std::move(p)), w(w), h(h) {}
        Part(const Cells& c) : picture(c.picture), w(c.w), h(c.h) {}
    };
    // Later stamps cover earlier ones. Hair from column 0 lies behind everything but the shadow,
    // body and clothes from row 2 cover the head, and hair from column 1 comes on top.
    void front(bool eyesOpen) {
        row = 0;
        onGround();
        onHead(hair, 0, 0);
        onBody(body, 0);
        onBody(outfit, 0);
        onHead(head, 0, 0);
        // The face has no cells of its own and is cut in the size of the head: column 0 has open
        // eyes, column 1 shut ones.
        onHead({face, head.w, head.h}, eyesOpen ? 0 : 1, 0);
        onBody(body, 2);
        onBody(outfit, 2);
        onHead(hair, 1, 0);
    }
    // From behind, the two hair columns swap places: column 1 is painted first and column 0 last,
    // over the head and body.
    void back() {
        row = 1;
        onGround();
        onHead(hair, 1, 1);
        onHead(head, 0, 1);
        onBody(body, 1);
        onBody(outfit, 1);
        onBody(body, 3);
        onBody(outfit, 3);
        onHead(hair, 0, 1);
    }
    void onGround() { stamp({shadow, body.w, 67}, column, row, besideBody(body), height - (row ? 68 : 70)); }
    void onBody(const Part& part, int fromRow) {
        // Centres the part on the height of an outfit cell, below the room kept for the head.
        stamp(part, column, fromRow, besideBody(part), above + (outfit.h - part.h) / 2);
    }
    void onHead(const Part& part, int fromColumn, int fromRow) {
        // The neck tables move the middle of the head away from the middle of the body. In the
        // example of 145 pixels with an outfit 100 high, a male offset of -65 gives 45 + 50 - 30 -
        // 65 = 0, just the upper edge.
        stamp(part, fromColumn, fromRow, width / 2 - part.w / 2 + neck.across[row][column],
              above + outfit.h / 2 - part.h / 2 + neck.down[row][column]);
    }
    int besideBody(const Part& p) const { return beside / 2 + (outfit.w - p.w) / 2; }
    // Draws into the current frame.
    void stamp(const Part& part, int fromColumn, int fromRow, int x, int y) {
        sheet->put(*part.picture, {fromColumn * part.w, fromRow * part.h, part.w, part.h}, column * width + x,
                   row * height + y);
    }

    const Neck& neck;
    const std::string gender;
    const Cells body, head;
    const Ref<const Bitmap> face, shadow;
    const Cells outfit, hair;
    int beside, above, width, height;
    Ref<Bitmap> sheet;
    int column = 0, row = 0;
};

// The key: gender, skin, and the looks of clothes and hair.
std::map<std::tuple<std::string, uint32_t, uint64_t, uint64_t>, Weak<WalkSheet>> worn;

}  // namespace

static Ref<WalkSheet> sewn(const AvatarLook& look, const Ref<const Bitmap>& outfit,
                           const Ref<const Bitmap>& hair) {
    const auto content = [](const Ref<const Bitmap>& b) { return b ? b->content() : 0; };
    // A new look gets an empty entry here, whose lock() fails just like that of a sheet nobody
    // uses any more.
    Weak<WalkSheet>& known = worn[{look.gender, look.skinColor.argb, content(outfit), content(hair)}];
    Ref<WalkSheet> sheet = known.lock();
    if (sheet) return sheet;
    Tailor tailor(look, outfit, hair);
    sheet = make<WalkSheet>();
    sheet->open = tailor.sew(true);
    sheet->shut = tailor.sew(false);
    // Must come before the clean-up, which drops entries without a living sheet and would
    // otherwise drop this one too. The map holds weak references, so the figures alone keep a
    // sheet alive.
    known = sheet;
    std::erase_if(worn, [](const auto& w) { return !w.second; });
    return sheet;
}
void WalkSheet::load(const AvatarLook& look, Object* owner, Fn<void(const Ref<WalkSheet>&)> done) {
    // The look is captured by value, because the callback can run later and more than once.
    loadClothes(look, owner, [look, done](const Ref<const Bitmap>& outfit, const Ref<const Bitmap>& hair) {
        done(sewn(look, outfit, hair));
    });
}

}  // namespace tamlings
