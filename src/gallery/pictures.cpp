// What the program carries, and what can be drawn and done to pictures.
#include <algorithm>
#include "gallery/gallery.h"
#include "platform/platform.h"

namespace gallery {
using namespace platform;

// All of them by name; the wheel moves them.
void pictures(Container& page) {
    constexpr float width = 1096, height = 520, cell = 110;
    auto all = page.add(make<Container>());
    float x = 0, y = 0;
    for (auto name : pictureNames()) {
        auto p = all->add(make<Picture>(picture(name)));
        const float w = float(p->bitmap->width()), h = float(p->bitmap->height()),
                    k = std::min({1.f, (cell - 8) / w, (cell - 26) / h});
        p->scaleX = p->scaleY = k;
        p->x = x + (cell - w * k) / 2;
        p->y = y + (cell - 18 - h * k) / 2;
        auto l = caption(*all, x, y + cell - 16, std::string(name), 11);
        l->scaleX = std::min(1.f, (cell - 6) / l->width());
        if ((x += cell) + cell > width) x = 0, y += cell + 4;
    }
    const float most = std::max(0.f, y + cell - height);
    all->clipped = true;
    all->scroll = {0, 0, width, height};
    page.on(Wheel, &page, [a = all.get(), most](PointerEvent& e) {
        a->scroll.y = std::clamp(a->scroll.y - e.wheel * 60, 0.f, most);
    });
}

namespace {

// Things side by side, each with a word below it.
struct Shelf {
    Container& page;
    float x = 0, y = 0, row = 0;
    template <class T>
    Ref<T> put(Ref<T> o, const char* word) {
        const Rect b = o->localBounds();
        if (x + b.w > 1096) line();
        page.add(o);
        o->x = x - b.x;
        o->y = y - b.y;
        auto l = caption(page, x, y + b.h + 2, word, 11);
        x += std::max(b.w, l->width()) + 14;
        row = std::max(row, b.h + 22);
        return o;
    }
    void line() {
        x = 0;
        y += row;
        row = 0;
    }
};
Ref<Shape> shape() { return make<Shape>(); }
Ref<Picture> show(Ref<const Bitmap> b) { return make<Picture>(std::move(b)); }

}  // namespace

void shapes(Container& page) {
    Shelf s{page};
    const Color ink = 0xff12263a, blue = 0xff3aa5ee, gold = 0xffffc734;
    for (auto [w, h] : {std::pair{22, 27}, {23, 28}, {31, 40}, {57, 29}, {101, 71}, {5, 71}})
        s.put(show(stretched("ButtonBGLightBlue", w, h)),
              (std::to_string(w) + "x" + std::to_string(h)).c_str());
    for (auto [w, h] : {std::pair{61, 61}, {97, 75}})
        s.put(show(stretched("ContentBGDark3Corner", w, h)),
              (std::to_string(w) + "x" + std::to_string(h)).c_str());

    auto zig = shape();
    for (int i = 0; i < 3; ++i) {
        const float y = float(i) * 24;
        zig->line(9, blue, Cap(i), Join(i)).path({{8, y + 16}, {30, y}, {52, y + 16}, {74, y}});
        zig->line(1, ink).path({{8, y + 16}, {30, y}, {52, y + 16}, {74, y}});
    }
    s.put(zig, "ends, joins");
    auto fan = shape();
    for (int i = 0; i < 12; ++i)
        fan->line(0.5f + float(i) * 0.25f, 0xffffffff).path({{0, 0}, {80, float(i) * 7}});
    s.put(fan, "lines");
    auto corners = shape();
    corners->fill(blue).line(2, ink).roundRect(0, 0, 70, 32, Corners{16, 0, 10, 4});
    corners->fill(gold).roundRect(0, 40, 70, 32, 20, 8);
    s.put(corners, "corners");
    auto forms = shape();
    forms->fill(gold).line(3, ink).ellipse(0, 0, 60, 36);
    forms->fill(blue).line(3, ink, Cap::Butt, Join::Miter).path({{90, 0}, {112, 36}, {68, 36}}, true);
    forms->noFill().line(4, gold).circle(18, 58, 14);
    forms->fill(blue).line(0, 0).path({{70, 44}, {108, 58}, {70, 72}, {32, 58}}, true);
    s.put(forms, "forms");
    s.line();

    const std::vector<GradientStop> two{{0, blue}, {1, gold}},
        five{{0, 0x00ffffff}, {0.2f, 0xffffffff}, {0.5f, 0x40ffffff}, {0.8f, 0xffffffff}, {1, 0x00ffffff}},
        light{{30 / 255.f, 0xb0000000}, {1, 0}};
    auto g = [&](Gradient of, float w, float h) {
        auto o = shape();
        o->fill(std::move(of)).rect(0, 0, w, h);
        return o;
    };
    s.put(g(Gradient::linear({0, 0}, {0, 70}, two), 70, 70), "down");
    s.put(g(Gradient::linear({0, 0}, {70, 70}, two), 70, 70), "aslant");
    s.put(g(Gradient::linear({0, 0}, {140, 0}, five), 140, 70), "five stops of white");
    s.put(g(Gradient::around({60, 35}, 60, light, 0.5f), 120, 70), "shadow on the ground");
    s.put(g(Gradient::around({35, 35}, 35, {{0, 0xffffffff}, {0.3f, gold}, {1, 0x00ff4020}}), 70, 70),
          "glow");
    auto rays = Gradient::linear({0, 0}, {14, 8}, {{0, blue}, {0.5f, blue}, {0.5f, gold}, {1, gold}});
    rays.repeat = true;
    s.put(g(rays, 90, 70), "repeated");
    auto tiled = shape();
    tiled->tiles(picture("IconCurrencyGems")).roundRect(0, 0, 130, 70, 12);
    s.put(tiled, "tiled");
    s.line();

    s.put(show(noiseBitmap(200, 120, 60, 40, 5, 3)), "noise");
    auto sky = make<Bitmap>(200, 120, 0xff5cc3e6);
    auto clouds = noiseBitmap(100, 60, 25, 15, 4, 7);
    clouds->colorMatrix({0, 0, 100, 60},
                        {{0, 0, 0, 0, 255, 0, 0, 0, 0, 255, 0, 0, 0, 0, 255, 3, 0, 0, 0, -400}});
    sky->tile(*clouds, true);
    s.put(show(sky), "clouds, four tiles");
    auto small = make<Bitmap>(100, 100);
    small->draw(*picture("DefaultTamlingBack"), {.matrix = Matrix::scale(0.38f, 0.38f)});
    for (int i = 1; i < 5; ++i) {
        auto b = small->clone();
        b->dissolve(4, 0, float(i) / 5);
        s.put(show(b), (std::to_string(i * 20) + " % gone").c_str());
    }
    s.line();
    s.put(show(small), "as drawn");
    auto turn = [&](const char* word, auto change) {
        auto b = small->clone();
        change(*b);
        s.put(show(b), word);
    };
    turn("left-right", [](Bitmap& b) { b.flip(Bitmap::Flip::LeftRight); });
    turn("upside down", [](Bitmap& b) { b.flip(Bitmap::Flip::UpsideDown); });
    turn("each quarter", [](Bitmap& b) { b.flip(Bitmap::Flip::LeftRight, 50, 50); });
    turn("scrolled", [](Bitmap& b) { b.set(b, {0, 0, 100, 100}, 18, -12); });
    turn("tinted half", [](Bitmap& b) {
        b.colorTransform({0, 0, 50, 100}, {.r = 1.4f, .g = 0.5f, .b = 0.5f});
    });
    turn("grey half", [](Bitmap& b) {
        b.colorMatrix({0, 50, 100, 50},
                      {{.3f, .6f, .1f, 0, 0, .3f, .6f, .1f, 0, 0, .3f, .6f, .1f, 0, 0, 0, 0, 0, 1, 0}});
    });
    turn("inner glow", [](Bitmap& b) { b.filter(Filter::innerGlow(0xffffffff, 6, 4)); });
    turn("shadow", [](Bitmap& b) { b.filter(Filter::shadow(5, 60, 0xa0000000, 3)); });
}

}  // namespace gallery
