#include "platform/draw/card.h"
#include "platform/draw/render.h"
#include "test.h"

namespace {

// Everything that can be shown, in groups, changed at random.
struct Mess {
    Random r;
    Ref<Stage> stage = make<Stage>(500, 300);
    Ref<Bitmap> live = make<Bitmap>(90, 90);
    std::vector<Ref<DisplayObject>> all;

    float real(double a, double b) { return float(r.real(a, b)); }
    int whole(int a, int b) { return r.whole(a, b); }
    bool chance(double p) { return r.real() < p; }
    Color color() { return Color(r.next() | (chance(0.5) ? 0xff000000u : 0)); }

    explicit Mess(uint64_t seed) : r(seed) {
        for (int i = 0; i < 14; ++i) group(*stage, 0);
    }
    void group(Container& parent, int depth) {
        Ref<Container> c = chance(0.1) ? Ref<Container>(make<Card>()) : make<Container>();
        parent.add(c);
        c->x = real(-20, depth ? 60 : 480);
        c->y = real(-20, depth ? 40 : 280);
        all.push_back(c);
        for (int i = whole(1, 4); i > 0; --i)
            if (depth < 2 && chance(0.25))
                group(*c, depth + 1);
            else
                leaf(*c);
    }
    void leaf(Container& parent) {
        static const char* pictures[] = {"DefaultTamlingBack", "IconCurrencyGold", "ButtonBGLightBlue",
                                         "ASSET_WORLD_FOREST_GRASS1"};
        Ref<DisplayObject> o;
        switch (whole(0, 5)) {
            case 0:
                o = make<Box>(real(1, 90), real(1, 60), color());
                break;
            case 1:
                o = make<Label>("Label", TextStyle{.size = 18, .outline = 2});
                break;
            case 2: {
                auto s = make<Shape>();
                s->fill(color()).line(real(0, 3), color()).ellipse(0, 0, real(5, 80), real(5, 60));
                o = s;
                break;
            }
            case 3:
                o = make<Sprite>(make<Sheet>(picture("HealSparkleSheet"), 23, 23));
                break;
            case 4:
                o = make<Picture>(live);
                break;
            default:
                o = make<Picture>(picture(pictures[whole(0, 3)]));
        }
        parent.add(o);
        o->x = real(-20, 50);
        o->y = real(-20, 50);
        all.push_back(o);
    }
    Ref<DisplayObject> mask() {
        if (chance(0.4)) return make<Picture>(live);
        if (chance(0.4)) return make<Box>(real(5, 90), real(5, 90), 0xffffffff);
        auto s = make<Shape>();
        s->fill(0xff000000).circle(30, 30, real(5, 50));
        return s;
    }
    void change() {
        auto& o = all[size_t(whole(0, int(all.size()) - 1))];
        switch (whole(0, 19)) {
            case 0:
                o->x += real(-9, 9);
                break;
            case 1:
                o->y += float(whole(-9, 9));
                break;
            case 2:
                o->rotation = chance(0.4) ? float(90 * whole(0, 3)) : real(-400, 400);
                break;
            case 3:
                o->scaleX = real(-2, 3);
                break;
            case 4:
                o->scaleY = chance(0.5) ? 1 : real(0, 4);
                break;
            case 5:
                o->alpha = real(-0.2, 1.5);
                break;
            case 6:
                o->visible = chance(0.7);
                break;
            case 7:
                o->blend = chance(0.5) ? Blend::Normal : Blend(whole(0, 4));
                break;
            case 8:
                o->clipped = chance(0.5),
                o->scroll = {real(-20, 30), real(-20, 30), real(0, 90), real(0, 60)};
                break;
            case 9:
                o->shear = chance(0.5) ? 0 : real(-50, 50);
                break;
            case 10:
                o->mask = chance(0.4) ? nullptr : mask();
                break;
            case 11:
                o->color = chance(0.4) ? ColorTransform{}
                                       : ColorTransform{real(0, 2),    real(0, 2), 1, 1,
                                                        real(-99, 99), 0,          9, chance(0.2) ? 40.f : 0};
                break;
            case 12:
                o->filters.clear();
                if (chance(0.3)) o->filters.push_back(Filter::glow(color(), real(1, 20), real(1, 20)));
                if (chance(0.2)) o->filters.push_back(Filter::blur(real(0, 9), real(0, 9)));
                if (chance(0.2)) o->filters.push_back(Filter::shadow(real(0, 9), real(0, 360)));
                if (chance(0.2)) o->filters.push_back(Filter::innerGlow(color()));
                break;
            case 13:
                if (auto* c = dynamic_cast<Card*>(o.get())) c->turn = real(0, 360), c->depth = real(-99, 99);
                break;
            case 14:
                if (auto* s = dynamic_cast<Sprite*>(o.get())) s->frame = whole(0, 3);
                break;
            case 15:
                if (auto* p = dynamic_cast<Picture*>(o.get())) p->smooth = chance(0.5), p->snap = chance(0.5);
                break;
            case 16:
                live->fill({whole(-40, 80), whole(-40, 80), 60, 60}, color());
                break;
            case 17:
                if (o->parent()) o->parent()->addAt(o, whole(0, 3));
                break;
            case 18:
                stage->background = color();
                break;
            case 19:
                for (Filter& f : o->filters) f.blurX += 1, f.alpha -= 0.1f;
                break;
        }
    }
};

uint64_t sum(const Bitmap& b) {
    uint64_t h = 1;
    for (int y = 0; y < b.height(); ++y)
        for (int x = 0; x < b.width(); ++x) h = (h ^ b.pixels()[y * b.stride() + x]) * 0x100000001b3u;
    return h;
}

}  // namespace

// Whatever changes, drawing only what changed gives the very picture that drawing everything gives.
TEST_CASE("render: partial equals full drawing, bit for bit, on any number of threads") {
    for (uint64_t seed : {1, 2, 3, 4}) {
        CAPTURE(seed);
        uint64_t sums[2] = {};
        for (int threads : {1, 4}) {
            setBandThreads(threads);
            Mess m(seed);
            for (int frame = 0; frame < 100; ++frame) {
                CAPTURE(frame);
                for (int k = 0; k < 4; ++k) m.change();
                m.stage->render();
                const auto part = m.stage->screen().clone();
                m.stage->render(true);
                const uint64_t whole = sum(m.stage->screen());
                REQUIRE(sum(*part) == whole);
                sums[threads == 4] = sums[threads == 4] * 31 + whole;
            }
        }
        CHECK(sums[0] == sums[1]);
    }
    setBandThreads(1);
}
