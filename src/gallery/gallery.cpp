#include "gallery/gallery.h"
#include <algorithm>
#include "core/display/StageProxy.h"
#include "core/display/palette.h"
#include "core/ui/popups/PopupWindowManager.h"
#include "platform/platform.h"
#include "tamlings/main/stageSizing.h"

namespace gallery {
using namespace platform;
using namespace core::palette;

struct Page {
    std::string title;
    Fn<void(Container&)> build;
};
static std::vector<Page>& pages();

Ref<Label> caption(Container& page, float x, float y, std::string text, float size) {
    auto l = page.add(make<Label>(std::move(text), lettering(size, size < 16 ? 0xffbfe4f4 : Gold)));
    l->x = x;
    l->y = y;
    return l;
}

namespace {

constexpr float width = 1096;

Ref<Picture> show(Container& to, Ref<const Bitmap> b, float x, float y, std::string name = {}) {
    auto p = to.add(make<Picture>(b));
    p->x = x;
    p->y = y;
    if (!name.empty()) caption(to, x, y + float(b->height()) + 4, std::move(name), 12);
    return p;
}

void stretching(Container& p) {
    float x = 0, y = 0;
    for (const char* name :
         {"ButtonBGLightBlue", "ButtonBGLightGreen", "ButtonBGRed", "ContentBG", "ContentBGDark", "TamlingBG",
          "TrainingAbilityFrame", "ButtonBGDarkLightBlue3Corner"}) {
        show(p, picture(name), x, y, name);
        show(p, stretched(name, 230, 130), x, y + 115);
        if ((x += 274) > 900) x = 0, y += 265;
    }
}

void drawing(Container& p) {
    const auto tamling = picture("DefaultTamlingBack");
    struct Row {
        const char* name;
        Fn<void(Picture&)> change;
    };
    const std::vector<Row> rows{
        {"as drawn", [](Picture&) {}},
        {"glow", [](Picture& o) { o.filters = {Filter::glow(0xffffe060, 14, 3)}; }},
        {"inner glow", [](Picture& o) { o.filters = {Filter::innerGlow(0xff00e0ff, 12, 3)}; }},
        {"shadow", [](Picture& o) { o.filters = {Filter::shadow(12, 60, 0x80000000, 8)}; }},
        {"blur", [](Picture& o) { o.filters = {Filter::blur(10)}; }},
        {"grey",
         [](Picture& o) {
             o.filters = {Filter::colors(
                 {{.3f, .6f, .1f, 0, 0, .3f, .6f, .1f, 0, 0, .3f, .6f, .1f, 0, 0, 0, 0, 0, 1, 0}})};
         }},
        {"colour", [](Picture& o) { o.color = {1.2f, .5f, .5f, 1, 60, 0, 0, 0}; }},
        {"masked",
         [](Picture& o) {
             auto m = make<Shape>();
             m->fill(Color(0xffffffff)).circle(130, 130, 80);
             o.mask = m;
         }},
        {"window, turned",
         [](Picture& o) {
             o.clipped = true;
             o.scroll = {50, 60, 150, 120};
             o.rotation = 15;
         }},
        {"mirrored, leaning", [](Picture& o) {
             o.x += 130;
             o.scaleX *= -1;
             o.shear = 15;
         }}};
    float x = 0, y = 0;
    for (const Row& r : rows) {
        auto o = p.add(make<Picture>(tamling));
        o->scaleX = o->scaleY = 0.6f;
        o->x = x;
        o->y = y;
        r.change(*o);
        caption(p, x + 20, y + 162, r.name, 13);
        if ((x += 215) > 1000) x = 0, y += 190;
    }
    x = 0;
    for (Blend b : {Blend::Normal, Blend::Add, Blend::Multiply, Blend::Screen, Blend::Overlay}) {
        const char* names[] = {"normal", "add", "multiply", "screen", "overlay"};
        auto back = make<Shape>();
        back->fill(Gradient::linear({0, 0}, {180, 0}, {{0, 0xff204080}, {1, 0xfff0d060}}))
            .roundRect(0, 0, 180, 90, 8);
        p.add(back);
        back->x = x;
        back->y = 392;
        auto spot = make<Shape>();
        spot->fill(Gradient::around({0, 0}, 40, {{0, 0xffff8040}, {1, 0x00ff8040}})).circle(0, 0, 40);
        p.add(spot);
        spot->x = x + 90;
        spot->y = 437;
        spot->blend = b;
        caption(p, x + 4, 486, names[int(b)], 13);
        x += 215;
    }
}

void texts(Container& p) {
    float y = 0;
    for (float size : {12.f, 14.f, 18.f, 24.f, 34.f, 50.f}) {
        auto l = p.add(make<Label>("Hellfire hits for 38", lettering(size)));
        l->y = y;
        y += l->height() + 6;
    }
    auto names =
        p.add(make<Label>("Zoë  Łukasz  Дмитрий  Ελένη  עדי  ليلى  小雨", lettering(20, 0xffffe27a)));
    names->y = y + 10;
    auto wrapped = lettering(15, Cream, Align::Center);
    wrapped.wrap = 260;
    auto w = p.add(make<Label>("", wrapped));
    w->set(
        markup("Words break where they can. <font color='#ffd95a'>Some of them are golden</font>, all of "
               "them are centred."));
    w->x = 560;
    caption(p, 560, 110, "Type here:");
    auto f = p.add(make<InputField>(260.f, TextStyle{.size = 20}));
    f->background = 0xff0d2c40;
    f->border = 0xff5fb8dd;
    f->setText("Mira");
    f->x = 560;
    f->y = 135;
    auto v = p.add(make<HtmlView>(520.f, 280.f, TextStyle{.size = 13, .font = Font::Mono}));
    v->x = 560;
    v->y = 190;
    v->styles = StyleSheet(
        ".green { color: #7ce08a } .error { color: #ff8a7a; font-weight: bold } .blue { color: #8fd0ff }");
    for (int i = 0; i < 40; ++i)
        v->append("<div class='" +
                  std::string(i % 9 == 4 ? "error"
                              : i % 2    ? "green"
                                         : "blue") +
                  "'>line " + std::to_string(i) +
                  ": select me with the pointer, scroll me with the wheel</div>");
}

// Every curve of time, again and again.
void motion(Container& p) {
    const char* names[] = {"sine", "quad", "cubic", "quart", "strong", "back", "elastic", "bounce"};
    for (int i = 0; i < 8; ++i)
        for (int way = 0; way < 3; ++way) {
            auto o = p.add(make<Picture>(picture("IconCurrencyGold")));
            const float x = float(way) * 250, y = float(i) * 40;
            o->x = x;
            o->y = y;
            tween(o, 1.6f, {.x = x + 170}, {.ease = Ease(1 + i * 3 + way), .repeat = -1, .back = true});
            if (!way) caption(p, 750, y + 4, std::string(names[i]) + ": in, out, both", 13);
        }
    auto card = p.add(make<Card>());
    auto front = card->add(make<Picture>(stretched("TrainingLevelUpFrame", 180, 160)));
    front->x = -90;
    auto who = card->add(make<Picture>(picture("DefaultTamlingBack")));
    who->scaleX = who->scaleY = 0.55f;
    who->x = -72;
    who->y = 5;
    card->x = 980;
    card->y = 330;
    card->vanishing = {0, 80};
    tween(card, 3, {{&card->turn, 360}}, {.ease = Ease::Linear, .repeat = -1});
    auto cloud = noiseBitmap(300, 150, 150, 75, 5, 3);
    auto sky = make<Shape>();
    sky->tiles(cloud).roundRect(0, 0, 560, 150, {20, 4, 20, 4});
    p.add(sky);
    sky->y = 345;
    caption(p, 10, 500, "clouds that repeat without a seam", 12);
    auto ghost = p.add(make<Picture>(picture("DefaultTamlingBack")->clone()));
    ghost->x = 590;
    ghost->y = 330;
    ghost->scaleX = ghost->scaleY = 0.7f;
    tween(ghost.get(), 3, 0, 1,
          [g = ghost.get()](float k) {
              auto b = picture("DefaultTamlingBack")->clone();
              b->dissolve(4, 0, k);
              g->bitmap = b;
          },
          {.ease = Ease::Linear, .repeat = -1, .back = true});
}

class Gallery : public Container {
public:
    Gallery(App& app, int page) : app_(app) {
        name = "gallery";
        back_ = add(make<Box>(1.f, 1.f, Color(0xff14506e)));
        title_ = add(make<Label>("", lettering(26, Gold)));
        title_->x = 20;
        title_->y = 12;
        page_ = add(make<Container>());
        page_->x = 20;
        page_->y = 56;
        bar_ = add(make<Container>());
        for (size_t i = 0; i < pages().size(); ++i) {
            auto b = bar_->add(make<Container>());
            const auto text = make<Label>(pages()[i].title, lettering(15));
            const float w = text->width() + 28;
            b->add(make<Picture>(stretched("ButtonBGLightBlue", int(w), 30)));
            b->add(text);
            text->centerOn(w / 2, 14);
            b->x = bar_->count() > 1 ? bar_->at(int(i) - 1)->x + bar_->at(int(i) - 1)->width() + 6 : 0;
            b->hand = true;
            b->pointerChildren = false;
            b->on(Click, this, [this, i] { turn(int(i)); });
        }
        core::StageProxy::init(*app.stage);
        app.stage->resized.add(this, [this] { place(); });
        place();
        turn(page);
    }
    void turn(int page) {
        page_->removeAll();
        title_->text = pages()[size_t(page)].title;
        pages()[size_t(page)].build(*page_);
    }

private:
    void place() {  // as large as the game would be in this window
        tamlings::prepareAndScaleStageForDevice(float(app_.stage->width()), float(app_.stage->height()));
        scaleX = scaleY = core::StageProxy::scale();
        back_->w = core::StageProxy::width();
        back_->h = core::StageProxy::height();
        const float room = back_->w - 40;
        page_->scaleX = page_->scaleY =
            std::min(1.f, room / gallery::width);  // small screens show it smaller
        bar_->scaleX = bar_->scaleY = 1;
        bar_->scaleX = bar_->scaleY = std::min(1.f, room / std::max(1.f, bar_->width()));
        bar_->x = 20;
        bar_->y = back_->h - 44;
    }
    App& app_;
    Ref<Box> back_;
    Ref<Label> title_;
    Ref<Container> page_, bar_;
};

}  // namespace

static std::vector<Page>& pages() {
    static std::vector<Page> all{
        {"Pictures", pictures}, {"Frames", stretching}, {"Shapes", shapes},       {"Drawing", drawing},
        {"Text", texts},        {"Motion", motion},     {"Windows", windows},     {"Buttons", buttons},
        {"Panels", panels},     {"Popups", popups},     {"Creatures", creatures}, {"Moves", moves},
        {"The kit", kit},       {"A screen", screens},  {"World", zones},         {"Beginning", beginning}};
    return all;
}
void open(App& app, int page) {
    app.stage->add(make<Gallery>(app, std::clamp(page, 0, int(pages().size()) - 1)));
    core::PopupWindowManager::init(*app.stage);
}

}  // namespace gallery
