#include "art.h"
#include "platform/device/app.h"
#include "platform/draw/render.h"
#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <cstring>
#include <thread>
#include <sys/resource.h>

static double now() {
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now().time_since_epoch())
        .count();
}
static double median(std::vector<double> t) {
    std::sort(t.begin(), t.end());
    return t[t.size() / 2];
}
static bool paced = std::getenv("PACED");  // sleep between frames, as a real loop does
template <class F>
double ms(int n, F f) {
    std::vector<double> t;
    for (int i = 0; i < n; ++i) {
        if (paced) std::this_thread::sleep_for(std::chrono::milliseconds(12));
        double a = now();
        f(i);
        t.push_back(now() - a);
    }
    return median(std::move(t));
}
static std::vector<unsigned char> file(const char* p) {
    std::vector<unsigned char> v;
    if (FILE* f = std::fopen(p, "rb")) {
        int c;
        while ((c = std::fgetc(f)) != EOF) v.push_back((unsigned char)c);
        std::fclose(f);
    }
    return v;
}
static void row(const char* name, double v, const char* unit = "ms") {
    std::printf("%-72s %9.3f %s\n", name, v, unit);
    std::fflush(stdout);
}

static std::vector<Bitmap::Put> worldPuts(std::vector<Ref<Bitmap>>& art, bool layered) {
    for (int i = 0; i < 6; ++i) art.push_back(tile(i < 4 ? 0xff6aa84fu : 0xffb8a068u));
    for (int i = 0; i < 6; ++i) art.push_back(tree(0xff4c9a3au));
    for (int i = 0; i < 4; ++i) art.push_back(figure(vary(0xff8050a0u, 80), 110, 162));
    std::vector<Bitmap::Put> p;
    int n = 0;
    if (layered) {  // every tile on the canvas: the ground, then decals over it
        for (int r = -1; r < 38; ++r)
            for (int c = 0; c < 18; ++c, ++n)
                p.push_back(
                    {art[size_t(rnd.i(0, 4))].get(), c * 76 + (r & 1 ? 38 : 0) - 76 + 38, r * 19 - 0});
        for (; n < 1658; ++n) {
            int r = rnd.i(0, 36), c = rnd.i(0, 16);
            p.push_back({art[size_t(rnd.i(0, 6))].get(), c * 76 + (r & 1 ? 38 : 0), r * 19});
        }
    } else {  // one layer of a map larger than the canvas
        for (int r = 0; r < 59 && n < 1658; ++r)
            for (int c = 0; c < 29 && n < 1658; ++c, ++n)
                p.push_back({art[size_t(rnd.i(0, 6))].get(), c * 76 + (r & 1 ? 38 : 0) - 450, r * 19 - 190});
    }
    std::vector<Bitmap::Put> up;
    for (int i = 0; i < 120; ++i)
        up.push_back({art[size_t(6 + i % 6)].get(), rnd.i(0, 1130), rnd.i(-60, 520)});
    for (int i = 0; i < 20; ++i) up.push_back({art[size_t(12 + i % 4)].get(), rnd.i(0, 1170), rnd.i(0, 558)});
    std::sort(up.begin(), up.end(),
              [](auto& a, auto& b) { return a.y + a.from->height() < b.y + b.from->height(); });
    p.insert(p.end(), up.begin(), up.end());
    return p;
}
static std::vector<Ref<Bitmap>> hudArt;
static void addHud(Container& to, int n) {
    if (hudArt.empty())
        for (int i = 0; i < 10; ++i) {
            auto b = panel(36 + i * 8, 30 + i % 4 * 10, vary(0xffc89040u, 60));
            TextLayout t(std::to_string(rnd.i(1, 999)), {.size = 15, .outline = 2});
            t.drawTo(*b, (float(b->width()) - t.width()) / 2, (float(b->height()) - t.height()) / 2);
            hudArt.push_back(b);
        }
    for (int i = 0; i < n; ++i) {
        auto p = to.add(make<Picture>(hudArt[size_t(i % 10)]));
        int k = i % 40;
        p->x = float(k < 20 ? 6 + k * 64 : 6 + (k - 20) * 64);
        p->y = k < 20 ? 6.f + float(i / 40 * 52) : 670.f - float(i / 40 * 52);
    }
}

static void s1(int threads, bool pictures) {
    App a({.headless = true});
    setBandThreads(threads);
    for (bool layered : {true, false}) {
        rnd.s = 7;
        std::vector<Ref<Bitmap>> art;
        auto puts = worldPuts(art, layered);
        auto canvas = make<Bitmap>(1280, 720);
        a.stage->removeAll();
        a.stage->add(make<Picture>(canvas));
        addHud(*a.stage, 60);
        double world = 0;
        std::vector<double> w;
        double t = ms(150, [&](int) {
            double b = now();
            canvas->clear();
            if (threads == 1)
                for (auto& p : puts) canvas->put(*p.from, p.x, p.y);
            else
                canvas->put(puts);
            w.push_back(now() - b);
            a.stage->render();
        });
        world = median(w);
        char n[120];
        std::snprintf(n, sizeof n, "S1 world, %s, %d thread%s",
                      layered ? "all 1658 tiles on the canvas" : "one layer, half of them outside", threads,
                      threads > 1 ? "s" : "");
        row(n, t);
        if (layered) row("   of that the canvas", world);
        if (pictures && layered) a.stage->screen().savePng("out/s1.png");
        if (layered) {  // the same world as 1798 objects in the tree, scrolling
            a.stage->removeAll();
            auto world = a.stage->add(make<Container>());
            for (auto& p : puts) {
                auto o = world->add(make<Picture>(Ref<const Bitmap>(p.from)));
                o->x = float(p.x);
                o->y = float(p.y);
            }
            addHud(*a.stage, 60);
            std::snprintf(n, sizeof n, "S1 as 1798 display objects, scrolling, %d thread%s", threads,
                          threads > 1 ? "s" : "");
            row(n, ms(150, [&](int i) {
                    world->x = float(i & 1);
                    a.stage->render();
                }));
        }
    }
}

static void s2(int threads, bool pictures) {
    App a({.headless = true});
    setBandThreads(threads);
    rnd.s = 11;
    Stage& st = *a.stage;
    auto back = st.add(make<Picture>(landscape(1310, 770)));
    back->snap = false;
    std::vector<Ref<Picture>> creature;
    std::vector<Ref<Box>> wash;
    for (int i = 0; i < 2; ++i) {
        auto group = st.add(make<Container>());
        group->x = i ? 1000.f : 280.f;
        group->y = 560;
        auto c = group->add(make<Picture>(figure(i ? 0xffb04030u : 0xff3060b0u, 250, 250)));
        c->snap = false;
        auto w = group->add(make<Box>(250.f, 250.f, Color(i ? 0xffffc000u : 0xff00ff80u)));
        w->alpha = 0.5f;
        w->mask = c;
        creature.push_back(c);
        wash.push_back(w);
    }
    std::vector<Ref<Bitmap>> sparks;
    for (Color c : {0xffff8020u, 0xff40a0ffu, 0xffa0ff40u, 0xffff40c0u}) sparks.push_back(spark(c, 256));
    std::vector<Ref<Picture>> parts;
    double area = 0;
    for (int i = 0; i < 24; ++i) {
        auto p = st.add(make<Picture>(sparks[size_t(i % 4)]));
        float size = 200 + 280 * float(i) / 23;
        p->scaleX = p->scaleY = size / 256;
        p->alpha = 0.5f;
        p->x = rnd(250, 1030);
        p->y = rnd(220, 520);
        area += size * size / 1e6;
        parts.push_back(p);
    }
    auto flash = st.add(make<Box>(1280.f, 720.f, Color(0xffffffffu)));
    flash->alpha = 0.4f;
    addHud(st, 80);
    auto frame = [&](int i) {
        back->x = -15 + 10 * std::sin(i * 0.13f);
        back->y = -25 + 8 * std::cos(i * 0.11f) + 0.37f;
        for (int k = 0; k < 2; ++k) {
            float b = 1 + 0.03f * (0.5f + 0.5f * std::sin(i * 0.2f + k));
            for (DisplayObject* o :
                 {(DisplayObject*)creature[size_t(k)].get(), (DisplayObject*)wash[size_t(k)].get()}) {
                o->scaleX = o->scaleY = b;
                o->x = -125 * b;
                o->y = -240 * b;
            }
        }
        for (size_t k = 0; k < parts.size(); ++k) {
            auto& p = parts[k];
            float r = float(i) * 3 + float(k) * 15, h = 128 * p->scaleX, q = r * 0.0174533f;
            static std::vector<Point> at;
            if (at.size() < parts.size()) at.push_back({p->x, p->y});
            p->rotation = r;
            p->x = at[k].x - h * (std::cos(q) - std::sin(q));
            p->y = at[k].y - h * (std::sin(q) + std::cos(q));
        }
    };
    char n[120];
    const char* th = threads > 1 ? "s" : "";
    std::snprintf(n, sizeof n, "S2 battle, %d thread%s (particles alone: %.1f megapixels)", threads, th,
                  area);
    row(n, ms(150, [&](int i) {
            frame(i);
            st.render();
        }));
    if (pictures) {
        frame(20);
        st.render();
        st.screen().savePng("out/s2.png");
        flash->visible = false;
        for (auto& p : parts) p->visible = false;
        st.render();
        st.screen().savePng("out/s2-plain.png");
        for (auto& p : parts) p->visible = true;
        flash->visible = true;
    }
    for (auto& p : parts) p->blend = Blend::Add;
    std::snprintf(n, sizeof n, "S2 with additive particles, %d thread%s", threads, th);
    row(n, ms(100, [&](int i) {
            frame(i);
            st.render();
        }));
    for (auto& p : parts) p->blend = Blend::Normal;
    creature[0]->filters = {Filter::glow(0xffffff00u, 20, 2)};
    std::snprintf(n, sizeof n, "S2 with glow 20 on a breathing creature (kept), %d thread%s", threads, th);
    row(n, ms(150, [&](int i) {
            frame(i);
            st.render();
        }));
    if (pictures) {
        flash->visible = false;
        for (auto& p : parts) p->visible = false;
        st.render();
        st.screen().savePng("out/s2-glow.png");
        flash->visible = true;
        for (auto& p : parts) p->visible = true;
    }
    auto two = creature[0]->bitmap->clone();
    Ref<const Bitmap> one = creature[0]->bitmap, other = two;
    std::snprintf(n, sizeof n, "S2 with glow 20, the creature's picture changing every frame, %d thr.",
                  threads);
    row(n, ms(150, [&](int i) {
            frame(i);
            creature[0]->bitmap = i & 1 ? one : other;
            st.render();
        }));
}

static const char* words[] = {"Attack",     "Defend",      "Magic",    "Inventory", "Level",
                              "Experience", "Victory",     "Defeat",   "Market",    "Guild",
                              "Quest",      "Reward",      "Énergie",  "Größe",     "Combat",
                              "Settings",   "Daily bonus", "Continue", "Waiting",   "Player"};
static std::string label(int i) {
    return std::string(words[i % 20]) + " " + std::to_string(i * 37 % 1000) +
           (i % 3 ? "" : " / " + std::to_string(i));
}
static void s3(bool pictures) {
    auto data = file("../art/font/LilitaOne-Regular.ttf");
    for (float size : {14.f, 24.f}) {
        std::vector<double> all, each;
        std::vector<Ref<Bitmap>> keep;
        for (int run = 0; run < 5; ++run) {
            setFont(data.data(), data.size());
            keep.clear();
            each.clear();
            double t = now();
            for (int i = 0; i < 500; ++i) {
                double u = now();
                keep.push_back(textBitmap(label(i), {.size = size, .outline = 2}));
                each.push_back(now() - u);
            }
            all.push_back((now() - t) / 500);
        }
        char n[100];
        std::snprintf(n, sizeof n, "S3 label %g px, stroked outline, cold glyph cache: mean each", size);
        row(n, median(all));
        std::snprintf(n, sizeof n, "   median / slowest one");
        std::printf("%-72s %9.3f / %.3f ms\n", n, median(each), *std::max_element(each.begin(), each.end()));
        double g = ms(500, [&](int i) {
            float x, y;
            applyFilter(*textBitmap(label(i), {.size = size}), Filter::glow(0xff000000u, 3, 8), 1, x, y);
        });
        row("   with a glow as the outline instead: median each", g);
    }
    if (!pictures) return;
    auto sheet = make<Bitmap>(1280, 720, Color(0xff5a7a96u));
    float x = 10, y = 8;
    for (int i = 0; i < 150; ++i) {
        float s = i < 90 ? 14 : 24;
        auto b = textBitmap(
            label(i),
            {.size = s, .color = i % 4 == 3 ? 0xffffd040u : 0xffffffffu, .outline = s > 20 ? 2.5f : 2.f});
        if (x + float(b->width()) > 1270) {
            x = 10;
            y += s * 1.7f;
        }
        if (y > 690) break;
        sheet->put(*b, int(x), int(y));
        x += float(b->width()) + 8;
    }
    sheet->savePng("out/s3.png");
}

static void s4(int threads, bool pictures) {
    App a({.headless = true});
    setBandThreads(threads);
    a.stage->background = 0xff18202cu;
    auto v = a.stage->add(make<HtmlView>(420.f, 300.f, TextStyle{.size = 14}));
    v->x = 30;
    v->y = 30;
    v->lineLimit = 100;
    v->setStyleSheet(
        ".a{color:#ffcc33} .b{color:#66ddff; text-decoration: underline} .c{color:#ff7766} "
        ".d{color:#cccccc}");
    auto line = [](int i) {
        const char* c = i % 3 == 0 ? "a" : i % 3 == 1 ? "c" : "d";
        return "<div class=\"" + std::string(c) + "\">[" + std::to_string(i) + "] <span class=\"b\">" +
               words[i % 20] + "</span> hits for " + std::to_string(i * 13 % 400) +
               " points and keeps the turn, so the line is long enough to wrap</div>";
    };
    for (int i = 0; i < 100; ++i) v->append(line(i));
    a.stage->render();
    row("S4 append a wrapped line to 100 coloured ones and redraw", ms(200, [&](int i) {
            v->append(line(100 + i));
            a.stage->render();
        }));
    row("S4 scroll the view by 3 lines and redraw", ms(100, [&](int i) {
            v->scrollTo(float(i % 40) * 60);
            a.stage->render();
        }));
    std::string all;
    for (int i = 0; i < 100; ++i) all += line(i);
    row("S4 lay out all 100 lines anew and redraw", ms(40, [&](int) {
            v->setHtml(all);
            a.stage->render();
        }));
    if (pictures) {
        v->scrollTo(200);
        v->select({20, 230}, {150, 300});
        a.stage->render();
        std::string s = v->selectedText();
        std::printf("   selected: %zu characters\n", s.size());
        a.stage->screen().clone({0, 0, 480, 360})->savePng("out/s4.png");
    }
}

static void s5() {
    App a({.headless = true});
    auto box = a.stage->add(make<Container>());
    for (int i = 0; i < 5; ++i) addHud(*box, 60);
    for (int i = 0; i < 3; ++i) a.step(1 / 60.f);
    row("S5 idle frame, 300 objects (tree walked, hashed, nothing drawn)",
        ms(2000, [&](int) { a.step(1 / 60.f); }));
    auto* one = box->at(7).get();
    row("   one of them moves: its tiles are drawn again", ms(1000, [&](int i) {
            one->x = float(20 + i % 2);
            a.step(1 / 60.f);
        }));
    double few = ms(200, [&](int) { a.stage->render(true); });
    row("   everything drawn anew", few);
    for (int i = 0; i < 45; ++i) addHud(*box, 60);
    row("S5 idle frame, 3000 objects", ms(500, [&](int) { a.step(1 / 60.f); }));
    if (false) row("   everything drawn anew", ms(300, [&](int) { a.stage->render(true); }));
}

int main(int argc, char** argv) {
    if (std::system("mkdir -p out")) return 1;
    auto font = file("../art/font/LilitaOne-Regular.ttf");
    setFont(font.data(), font.size());
    std::string what = argc > 1 ? argv[1] : "12345";
    bool pictures = argc > 2;
    std::printf("row kernels: %s\n", px->name);
    auto has = [&](char c) { return what.find(c) != what.npos; };
    if (has('1')) {
        s1(1, pictures);
        s1(4, false);
    }
    if (has('2')) {
        s2(1, pictures);
        s2(4, false);
    }
    if (has('3')) s3(pictures);
    if (has('4')) {
        s4(1, pictures);
    }
    if (has('5')) s5();
    rusage u;
    getrusage(RUSAGE_SELF, &u);
    std::printf("peak memory %.1f MB, objects left %d\n", u.ru_maxrss / 1024., Object::alive());
}
