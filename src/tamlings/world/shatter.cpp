/*
 * Cuts the picture into square tiles that cover it exactly, then sends them off one by one in
 * random order, each with two tweens, so that the whole ends within the class's length.
 */
#include "tamlings/world/shatter.h"

namespace tamlings {

Shatter::Shatter(const Ref<const Bitmap>& picture) {
    name = "shatter";
    constexpr int side = 164;
    std::vector<Ref<Picture>> tiles;
    for (int y = 0; y < picture->height(); y += side)
        for (int x = 0; x < picture->width(); x += side) {
            // A picture 400 wide gives columns at 0, 164 and 328; the last holds 72 of picture and
            // 92 of black.
            const auto square = make<Bitmap>(side, side, Color(0xff000000));  // black beyond the picture
            square->put(*picture, {x, y, side, side}, 0, 0);
            const auto tile = add(make<Picture>(square));
            tile->x = float(x);
            tile->y = float(y);
            tiles.push_back(tile);
        }
    // One tile takes 0.16 + 0.32 = 0.48 seconds. Ten tiles start 0.052 apart, so the last starts
    // at 0.468 and ends at 0.948.
    const double pause = (length - 0.48) / double(tiles.size());
    double start = 0;
    float flip = 0.5f;
    while (!tiles.empty()) {
        const auto at = tiles.begin() + dice().whole(0, int(tiles.size()) - 1);
        const Ref<Picture> tile = *at;
        tiles.erase(at);
        // Each tile swells about its middle, then shrinks to nothing while it drifts away.
        const float half = side / 2.f, swollen = float(dice().real(1, 1.5));
        const Point middle{tile->x + half, tile->y + half};
        const Matrix large{swollen, 0, 0, swollen, middle.x - half * swollen, middle.y - half * swollen};
        // Only one factor is left, so the tile collapses into a line. Its sign changes from tile
        // to tile.
        const Matrix gone{0,
                          flip,
                          0,
                          0,
                          middle.x + float(dice().real(-150, 150)),
                          middle.y + float(dice().real(-150, 150))};
        tween(tile, 0.16, {.matrix = large}, {.delay = float(start)});
        tween(tile, 0.32, {.matrix = gone},
              {.ease = Ease::SineIn, .delay = float(start + 0.16), .alongside = true});
        start += pause;
        flip = -flip;
    }
}

}  // namespace tamlings
