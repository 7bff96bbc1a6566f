#include "platform/draw/card.h"
#include "platform/draw/library.h"
#include "platform/draw/render.h"
#include "test.h"

namespace {

struct Panel : Container {
    int clicks = 0, overs = 0, outs = 0;
    Panel() {
        on(Click, this, [this] { ++clicks; });
        on(Over, this, [this] { ++overs; });
        on(Out, this, [this] { ++outs; });
    }
};
Ref<Box> box(float w, float h, Color c = 0xffffffff) { return make<Box>(w, h, c); }
uint64_t sum(const Bitmap& b) {
    uint64_t h = 1;
    for (int y = 0; y < b.height(); ++y)
        for (int x = 0; x < b.width(); ++x) h = (h ^ b.pixels()[y * b.stride() + x]) * 0x100000001b3u;
    return h;
}
void click(Stage& s, Point from, Point to) {
    s.pointerDown(from);
    s.pointerUp(to);
}

}  // namespace

TEST_CASE("signal: a dispatch reaches all who listened when it began, whatever they do") {
    auto owner = make<Container>(), other = make<Container>();
    auto signal = std::make_unique<Signal<int>>();
    std::string heard;
    signal->add(owner.get(), [&](int) {
        heard += 'a';
        signal->add(owner.get(), [&] { heard += '!'; });
        signal->remove(other.get());
        signal.reset();
    });
    signal->add(other.get(), [&](int n) { heard += char('0' + n); });
    signal->once(owner.get(), [&] { heard += 'b'; });
    signal->emit(5);
    CHECK(heard == "a5b");

    Signal<> again;
    int once = 0;
    again.once(owner.get(), [&] { ++once, again.emit(); });
    again.emit();
    again.emit();
    CHECK(once == 1);
    other = nullptr;
    again.add(owner.get(), [&] { owner = nullptr; });
    again.emit();
    again.emit();
    CHECK(!owner);
}

TEST_CASE("display: pointer, clicks and hit areas") {
    auto s = make<Stage>(400, 300);
    auto p = s->add(make<Panel>());
    auto one = p->add(box(50, 50)), two = p->add(box(50, 50));
    two->x = 50;
    two->hand = true;
    s->pointerMove({10, 10});
    CHECK_FALSE(s->hand());
    s->pointerMove({60, 10});
    CHECK(s->hand());
    CHECK(p->overs == 1);
    CHECK(p->outs == 0);
    click(*s, {10, 10}, {12, 12});
    click(*s, {10, 10}, {60, 12});  // another object
    CHECK(p->clicks == 1);
    s->pointerMove({300, 200});
    CHECK(p->outs == 1);

    one->pointer = false;
    CHECK(s->under({10, 10}) == p.get());
    p->pointer = false;
    CHECK(s->under({10, 10}) == s.get());
    p->pointer = one->pointer = true;
    p->pointerChildren = false;
    CHECK(s->under({60, 10}) == p.get());
    p->pointerChildren = true;
    auto area = box(10, 10);
    area->visible = false;
    two->hitArea = area;
    CHECK(s->under({55, 5}) == two.get());
    CHECK(s->under({75, 30}) != two.get());
}

TEST_CASE("display: coming and going on the stage") {
    auto s = make<Stage>(400, 300);
    auto p = make<Container>();
    auto kid = box(1, 1);
    std::string log;
    s->on(Added, s.get(), [&](Event& e) { log += e.target == p ? 'P' : 'K'; });
    kid->on(AddedToStage, s.get(), [&] { log += '+'; });
    kid->on(RemovedFromStage, s.get(), [&] { log += '-'; });
    p->add(kid);  // nobody on the stage hears it yet
    s->add(p);
    CHECK(log == "P+");
    p->addAt(kid, 0);  // only a new place in the order
    p->removeFromParent();
    s->add(kid);
    CHECK(log == "P+-K+");
    kid->on(RemovedFromStage, s.get(),
            [&] { kid = nullptr; });  // the last hold on it goes in its own dispatch
    s->removeAll();
    CHECK(log == "P+-K+-");
}

TEST_CASE("display: matrix, size and pixel bounds") {
    auto b = box(10, 10);
    const Matrix m{1.5f, .3f, -.8f, 2, 7, 9};
    b->setMatrix(m);
    const Matrix n = b->matrix();
    CHECK(std::abs(n.a - m.a) + std::abs(n.b - m.b) + std::abs(n.c - m.c) + std::abs(n.d - m.d) < 1e-4f);
    b->setMatrix({-1, 0, 0, 1, 0, 0});
    b->setWidth(30);
    CHECK(b->width() == 30);
    CHECK(b->scaleX == -3);
    auto c = make<Container>();
    auto spot = make<Bitmap>(40, 40);
    spot->fill({7, 9, 3, 4}, 0xff00ff00);
    c->add(make<Picture>(spot))->x = 5;
    const Rect r = c->pixelBounds();
    CHECK(r.x == 12);
    CHECK(r.y == 9);
    CHECK(r.w == 3);
    CHECK(r.h == 4);
}

TEST_CASE("display: groups fade as one, masks follow their picture") {
    auto s = make<Stage>(300, 120);
    auto g = s->add(make<Container>());
    g->add(box(100, 100, 0xffff0000));
    g->add(box(100, 100, 0xff00ff00))->x = 50;
    g->alpha = 0.5f;
    s->render();
    CHECK(s->screen().pixel(75, 50) == s->screen().pixel(120, 50));
    auto m = make<Bitmap>(200, 100);
    m->fill({0, 0, 60, 100}, 0x80ffffff);
    g->alpha = 1;
    g->mask = make<Picture>(m);
    s->render();
    CHECK(std::abs(int(s->screen().pixel(20, 20).argb >> 16 & 255) - 128) < 3);
    CHECK(s->screen().pixel(80, 20) == Color(0xff000000));
    m->fill({60, 0, 60, 100}, 0xffffffff);
    s->render();
    CHECK(s->screen().pixel(80, 20) == Color(0xff00ff00));
}

// Whatever changes, drawing only what changed gives the very picture that drawing everything gives.
TEST_CASE("render: partial equals full drawing, bit for bit, on any number of threads") {
    uint64_t sums[2] = {};
    for (int threads : {1, 4}) {
        setBandThreads(threads);
        Random r(7);
        auto real = [&r](double a, double b) { return float(r.real(a, b)); };
        auto s = make<Stage>(640, 400);
        const char* names[] = {"DefaultTamlingBack", "IconCurrencyGold", "ButtonBGLightBlue",
                               "WorldTamlipediaBook"};
        std::vector<Ref<DisplayObject>> all;
        auto live = make<Bitmap>(120, 120);
        for (int i = 0; i < 40; ++i) {
            Ref<Container> c = i % 8 == 3 ? Ref<Container>(make<Card>()) : make<Container>();
            s->add(c);
            c->x = real(0, 560);
            c->y = real(0, 340);
            auto p = c->add(make<Picture>(picture(names[i % 4])));
            auto q = c->add(make<Label>("Label " + std::to_string(i), TextStyle{.size = 18, .outline = 2}));
            q->x = 20;
            if (i % 7 == 0) p->mask = make<Picture>(live);
            if (i % 9 == 0) c->mask = make<Picture>(live);
            if (i % 11 == 0) p->filters = {Filter::glow(0xffffff00, 8, 2)};
            if (i % 13 == 0) c->filters = {Filter::shadow(), Filter::innerGlow(0xff00ffff)};
            if (i % 5 == 0) p->color = {1, .5f, .5f, 1, 40, 0, 0, 0};
            all.insert(all.end(), {c, p, q});
        }
        bool same = true;
        for (int f = 0; f < 300 && same; ++f) {
            for (int k = 0; k < 3; ++k) {
                auto& o = all[size_t(r.whole(0, int(all.size()) - 1))];
                switch (r.whole(0, 9)) {
                    case 0:
                        o->x += real(-9, 9);
                        break;
                    case 1:
                        o->y += real(-9, 9);
                        break;
                    case 2:
                        o->rotation = real(0, 360);
                        break;
                    case 3:
                        o->scaleX = real(-1.5, 1.5);
                        break;
                    case 4:
                        o->alpha = real(0, 1);
                        break;
                    case 5:
                        o->visible = r.real() > .3;
                        break;
                    case 6:
                        o->blend = Blend(r.whole(0, 4));
                        break;
                    case 7:
                        o->clipped = r.real() > .5, o->scroll = {10, 10, 80, 60};
                        break;
                    case 8:
                        o->shear = real(-30, 30);
                        break;
                    case 9:
                        if (auto* card = dynamic_cast<Card*>(o.get())) card->turn = real(0, 360);
                        break;
                }
            }
            if (f % 3 == 0)
                live->fill({r.whole(0, 100), r.whole(0, 100), 120, 120},
                           Color(uint32_t(r.whole(0, 255)) << 24));
            s->render();
            const uint64_t part = sum(s->screen());
            s->render(true);
            same = part == sum(s->screen());
            sums[threads == 4] = sums[threads == 4] * 31 + part;
        }
        CHECK(same);
        if (threads == 4) s->screen().savePng("/tmp/random.png");
    }
    setBandThreads(1);
    CHECK(sums[0] == sums[1]);
}
