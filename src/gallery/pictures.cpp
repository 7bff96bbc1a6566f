// The embedded pictures, and what can be drawn and done to pictures.
#include <algorithm>
#include "gallery/gallery.h"
#include "platform/platform.h"

namespace gallery {
using namespace platform;

// All pictures by name; the wheel scrolls.
void pictures(Container& page) {
    constexpr float width = 1096, height = 520, cell = 110;
    auto all = page.add(make<Container>());
    const auto names = pictureNames();
    // 1096 / 110 is 9.96, cut to 9 columns. The tenth picture, i = 9, therefore starts row 1 at x
    // = 0, y = 114.
    constexpr size_t across = size_t(width / cell);
    for (size_t i = 0; i < names.size(); ++i) {
        const float x = cell * float(i % across), y = (cell + 4) * float(i / across);
        auto shown = all->add(make<Picture>(picture(names[i])));
        const float w = float(shown->bitmap->width()), h = float(shown->bitmap->height());
        // The smallest of three limits wins, so a small picture keeps its size and a large one
        // shrinks evenly. One of 204 by 84 gives min(1, 102 / 204, 84 / 84) = 0.5 and is shown 102
        // by 42.
        const float scale = std::min({1.f, (cell - 8) / w, (cell - 26) / h});
        shown->scaleX = shown->scaleY = scale;
        shown->x = x + (cell - w * scale) / 2;
        // The lowest 18 units of the cell are left out of the centring, because the name goes
        // there.
        shown->y = y + (cell - 18 - h * scale) / 2;
        auto label = caption(*all, x, y + cell - 16, std::string(names[i]), 11);
        // Only the width is squeezed, so long names keep their height and stay inside their own
        // column.
        label->scaleX = std::min(1.f, (cell - 6) / label->width());
    }
    // The quotient is the index of the last row. With 50 names, 50 / 9 = 5, and 5 * 114 + 110 -
    // 520 = 160 is the furthest scroll. When the rows fit into the height the result would be
    // negative, and max holds it at 0.
    const float most = std::max(0.f, (cell + 4) * float(names.size() / across) + cell - height);
    all->clipped = true;
    all->scroll = {0, 0, width, height};
    // The handler keeps a bare pointer, so the container has to stay on the page for as long as
    // the page listens.
    page.on(Wheel, &page, [all = all.get(), most](PointerEvent& event) {
        all->scroll.y = std::clamp(all->scroll.y - event.wheel * 60, 0.f, most);
    });
}

namespace {

// Things side by side, with their names below.
struct Shelf {
    Container& page;
    // The corner where the next thing goes, and the height of the tallest entry in the current
    // row, its name included.
    float x = 0, y = 0, row = 0;
    template <class T>
    void put(Ref<T> thing, const std::string& word) {
        // Bounds need not begin at 0, since a thick line reaches past its points. Taking off their
        // origin puts the visible corner, not the thing's own zero point, at x and y.
        const Rect size = thing->localBounds();
        // Only the width of the thing decides about the new row; the width of its name is not
        // known yet.
        if (x + size.w > 1096) line();
        page.add(thing);
        thing->x = x - size.x;
        thing->y = y - size.y;
        const auto label = caption(page, x, y + size.h + 2, word, 11);
        // The wider of thing and name sets the advance, so a long word under a narrow picture does
        // not run into its neighbour.
        x += std::max(size.w, label->width()) + 14;
        row = std::max(row, size.h + 22);
    }
    // Moves down by the tallest entry. A second call in a row changes nothing, because row is
    // already 0.
    void line() {
        x = 0;
        y += row;
        row = 0;
    }
};

}  // namespace

void shapes(Container& page) {
    Shelf shelf{page};
    const Color ink = 0xff12263a, blue = 0xff3aa5ee, gold = 0xffffc734;
    const auto stretch = [&](const char* name, int w, int h) {
        shelf.put(make<Picture>(stretched(name, w, h)), std::to_string(w) + "x" + std::to_string(h));
    };
    for (auto [w, h] : {std::pair{22, 27}, {23, 28}, {31, 40}, {57, 29}, {101, 71}, {5, 71}})
        stretch("ButtonBGLightBlue", w, h);
    for (auto [w, h] : {std::pair{61, 61}, {97, 75}}) stretch("ContentBGDark3Corner", w, h);

    auto zig = make<Shape>();
    // Cap and Join are taken from the numbers 0 to 2, one pair for each zigzag. The thin line runs
    // through the same points as the thick one and shows where the path really ends and bends.
    for (int i = 0; i < 3; ++i) {
        const float y = float(i) * 24;
        zig->line(9, blue, Cap(i), Join(i)).path({{8, y + 16}, {30, y}, {52, y + 16}, {74, y}});
        zig->line(1, ink).path({{8, y + 16}, {30, y}, {52, y + 16}, {74, y}});
    }
    shelf.put(zig, "ends, joins");
    auto fan = make<Shape>();
    // The widths grow from 0.5 to 3.25 while the far end drops 7 units each time, which shows thin
    // lines at many slopes.
    for (int i = 0; i < 12; ++i)
        fan->line(0.5f + float(i) * 0.25f, 0xffffffff).path({{0, 0}, {80, float(i) * 7}});
    shelf.put(fan, "lines");
    auto corners = make<Shape>();
    corners->fill(blue).line(2, ink).roundRect(0, 0, 70, 32, Corners{16, 0, 10, 4});
    corners->fill(gold).roundRect(0, 40, 70, 32, 20, 8);
    shelf.put(corners, "corners");
    auto forms = make<Shape>();
    forms->fill(gold).line(3, ink).ellipse(0, 0, 60, 36);
    forms->fill(blue).line(3, ink, Cap::Butt, Join::Miter).path({{90, 0}, {112, 36}, {68, 36}}, true);
    forms->noFill().line(4, gold).circle(18, 58, 14);
    forms->fill(blue).line(0, 0).path({{70, 44}, {108, 58}, {70, 72}, {32, 58}}, true);
    shelf.put(forms, "forms");
    shelf.line();

    // Colours carry their alpha in the top byte. The five stops share one white and differ only in
    // alpha, so any grey between them would be a blending error.
    const std::vector<GradientStop> two{{0, blue}, {1, gold}},
        five{{0, 0x00ffffff}, {0.2f, 0xffffffff}, {0.5f, 0x40ffffff}, {0.8f, 0xffffffff}, {1, 0x00ffffff}},
        light{{30 / 255.f, 0xb0000000}, {1, 0}};
    auto filled = [&](Gradient of, float w, float h) {
        auto area = make<Shape>();
        area->fill(std::move(of)).rect(0, 0, w, h);
        return area;
    };
    shelf.put(filled(Gradient::linear({0, 0}, {0, 70}, two), 70, 70), "down");
    shelf.put(filled(Gradient::linear({0, 0}, {70, 70}, two), 70, 70), "aslant");
    shelf.put(filled(Gradient::linear({0, 0}, {140, 0}, five), 140, 70), "five stops of white");
    shelf.put(filled(Gradient::around({60, 35}, 60, light, 0.5f), 120, 70), "shadow on the ground");
    shelf.put(
        filled(Gradient::around({35, 35}, 35, {{0, 0xffffffff}, {0.3f, gold}, {1, 0x00ff4020}}), 70, 70),
        "glow");
    // Two stops at 0.5 leave no room for a blend and give a hard edge between blue and gold.
    auto rays = Gradient::linear({0, 0}, {14, 8}, {{0, blue}, {0.5f, blue}, {0.5f, gold}, {1, gold}});
    rays.repeat = true;
    shelf.put(filled(rays, 90, 70), "repeated");
    auto tiled = make<Shape>();
    tiled->tiles(picture("IconCurrencyGems")).roundRect(0, 0, 130, 70, 12);
    shelf.put(tiled, "tiled");
    shelf.line();

    shelf.put(make<Picture>(noiseBitmap(200, 120, 60, 40, 5, 3)), "noise");
    auto sky = make<Bitmap>(200, 120, 0xff5cc3e6);
    auto clouds = noiseBitmap(100, 60, 25, 15, 4, 7);
    // Each row gives one channel from red, green, blue, alpha and a constant. The colour becomes
    // plain white and alpha becomes 3 * red - 400: red 133 gives -1 and is clear, red 200 gives
    // 200. This has to come before the tiling, or opaque noise would cover the sky.
    clouds->colorMatrix({0, 0, 100, 60},
                        {{0, 0, 0, 0, 255, 0, 0, 0, 0, 255, 0, 0, 0, 0, 255, 3, 0, 0, 0, -400}});
    sky->tile(*clouds, true);
    shelf.put(make<Picture>(sky), "clouds, four tiles");
    auto small = make<Bitmap>(100, 100);
    small->draw(*picture("DefaultTamlingBack"), {.matrix = Matrix::scale(0.38f, 0.38f)});
    for (int i = 1; i < 5; ++i) {
        // Each step dissolves a fresh copy, so the shares do not add up and small stays whole for
        // the row below.
        auto copy = small->clone();
        copy->dissolve(4, 0, float(i) / 5);
        shelf.put(make<Picture>(copy), std::to_string(i * 20) + " % gone");
    }
    shelf.line();
    shelf.put(make<Picture>(small), "as drawn");
    // Works on a clone for the same reason: every change starts from the same picture.
    auto turn = [&](const char* word, auto change) {
        auto copy = small->clone();
        change(*copy);
        shelf.put(make<Picture>(copy), word);
    };
    turn("left-right", [](Bitmap& b) { b.flip(Bitmap::Flip::LeftRight); });
    turn("upside down", [](Bitmap& b) { b.flip(Bitmap::Flip::UpsideDown); });
    turn("each quarter", [](Bitmap& b) { b.flip(Bitmap::Flip::LeftRight, 50, 50); });
    // Source and target are the same bitmap and the areas overlap, so the copy must not read
    // pixels it has already overwritten.
    turn("scrolled", [](Bitmap& b) { b.set(b, {0, 0, 100, 100}, 18, -12); });
    turn("tinted half", [](Bitmap& b) {
        b.colorTransform({0, 0, 50, 100}, {.r = 1.4f, .g = 0.5f, .b = 0.5f});
    });
    turn("grey half", [](Bitmap& b) {
        // The weights add up to 1, so white stays white. Red 200, green 100, blue 50 become 60 +
        // 60 + 5 = 125 in all three channels. The last row passes alpha through.
        b.colorMatrix({0, 50, 100, 50},
                      {{.3f, .6f, .1f, 0, 0, .3f, .6f, .1f, 0, 0, .3f, .6f, .1f, 0, 0, 0, 0, 0, 1, 0}});
    });
    turn("inner glow", [](Bitmap& b) { b.filter(Filter::innerGlow(0xffffffff, 6, 4)); });
    turn("shadow", [](Bitmap& b) { b.filter(Filter::shadow(5, 60, 0xa0000000, 3)); });
}

}  // namespace gallery
