/*
 * Shows a set of demonstration pages behind a row of tabs, scaled to the window. One table pairs
 * each title with the function that builds the page, and a position in that table is the page
 * number used everywhere. Opening the gallery clamps the wanted number, makes a tab for each
 * entry, lays everything out and builds that page. Turning a page empties the shared page
 * container and runs the next builder, so nothing on a page survives being left. The builders here
 * cover frames, drawing, text and motion.
 */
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
// Declared early because the gallery class uses the table, while the table itself has to come
// after the builders it names.
static std::vector<Page>& pages();

// Sizes under 16 are pale blue and larger ones gold. The label is returned so that a caller can
// change it later.
Ref<Label> caption(Container& page, float x, float y, std::string text, float size) {
    auto label = page.add(make<Label>(std::move(text), lettering(size, size < 16 ? 0xffbfe4f4 : Gold)));
    label->x = x;
    label->y = y;
    return label;
}

namespace {

constexpr float width = 1096;

// The name goes 4 below the bottom edge of the bitmap, so a bitmap shown with a name must not be
// null.
void show(Container& to, Ref<const Bitmap> bitmap, float x, float y, std::string name = {}) {
    const auto shown = to.add(make<Picture>(bitmap));
    shown->x = x;
    shown->y = y;
    if (!name.empty()) caption(to, x, y + float(bitmap->height()) + 4, std::move(name), 12);
}

void stretching(Container& page) {
    const char* names[] = {
        "ButtonBGLightBlue", "ButtonBGLightGreen", "ButtonBGRed",          "ContentBG",
        "ContentBGDark",     "TamlingBG",          "TrainingAbilityFrame", "ButtonBGDarkLightBlue3Corner"};
    for (int i = 0; i < 8; ++i) {
        // Four columns, and the row comes from whole-number division before the cast: i = 5 lands
        // at x 274, y 265.
        const float x = 274 * float(i % 4), y = 265 * float(i / 4);
        show(page, picture(names[i]), x, y, names[i]);
        show(page, stretched(names[i], 230, 130), x, y + 115);
    }
}

void drawing(Container& page) {
    const auto tamling = picture("DefaultTamlingBack");
    struct Row {
        const char* name;
        Fn<void(Picture&)> change;
    };
    const std::vector<Row> rows{
        {"as drawn", [](Picture&) {}},
        {"glow", [](Picture& figure) { figure.filters = {Filter::glow(0xffffe060, 14, 3)}; }},
        {"inner glow", [](Picture& figure) { figure.filters = {Filter::innerGlow(0xff00e0ff, 12, 3)}; }},
        {"shadow", [](Picture& figure) { figure.filters = {Filter::shadow(12, 60, 0x80000000, 8)}; }},
        {"blur", [](Picture& figure) { figure.filters = {Filter::blur(10)}; }},
        {"grey",
         [](Picture& figure) {
             // Red, green and blue all become the same sum, .3 red + .6 green + .1 blue. The
             // weights add up to 1, so white stays white, and the last row leaves alpha alone.
             figure.filters = {Filter::colors(
                 {{.3f, .6f, .1f, 0, 0, .3f, .6f, .1f, 0, 0, .3f, .6f, .1f, 0, 0, 0, 0, 0, 1, 0}})};
         }},
        {"colour", [](Picture& figure) { figure.color = {1.2f, .5f, .5f, 1, 60, 0, 0, 0}; }},
        {"masked",
         [](Picture& figure) {
             auto m = make<Shape>();
             m->fill(Color(0xffffffff)).circle(130, 130, 80);
             figure.mask = m;
         }},
        {"window, turned",
         [](Picture& figure) {
             figure.clipped = true;
             figure.scroll = {50, 60, 150, 120};
             figure.rotation = 15;
         }},
        {"mirrored, leaning", [](Picture& figure) {
             // Flipping happens around the left edge, which would throw the figure into the column
             // before it. The shift brings it back.
             figure.x += 130;
             figure.scaleX *= -1;
             figure.shear = 15;
         }}};
    for (size_t i = 0; i < rows.size(); ++i) {
        const float x = 215 * float(i % 5), y = 190 * float(i / 5);
        auto figure = page.add(make<Picture>(tamling));
        figure->scaleX = figure->scaleY = 0.6f;
        figure->x = x;
        figure->y = y;
        // Applied after place and scale are set, because some changes build on them: the mirrored
        // one adds to x and turns a scaleX of 0.6 into -0.6.
        rows[i].change(*figure);
        caption(page, x + 20, y + 162, rows[i].name, 13);
    }
    float x = 0;
    for (Blend blend : {Blend::Normal, Blend::Add, Blend::Multiply, Blend::Screen, Blend::Overlay}) {
        // Indexed by the number of the blend mode, so the order here must match the order of the
        // enum.
        const char* names[] = {"normal", "add", "multiply", "screen", "overlay"};
        auto back = make<Shape>();
        back->fill(Gradient::linear({0, 0}, {180, 0}, {{0, 0xff204080}, {1, 0xfff0d060}}))
            .roundRect(0, 0, 180, 90, 8);
        page.add(back);
        back->x = x;
        back->y = 392;
        auto spot = make<Shape>();
        // Fades to the same orange without alpha rather than to another colour, so the rim shows
        // only the effect of the blend. Its centre, 90 across and 45 down, is the middle of the
        // 180 by 90 panel behind it.
        spot->fill(Gradient::around({0, 0}, 40, {{0, 0xffff8040}, {1, 0x00ff8040}})).circle(0, 0, 40);
        page.add(spot);
        spot->x = x + 90;
        spot->y = 437;
        spot->blend = blend;
        caption(page, x + 4, 486, names[int(blend)], 13);
        x += 215;
    }
}

void texts(Container& page) {
    float y = 0;
    for (float size : {12.f, 14.f, 18.f, 24.f, 34.f, 50.f}) {
        auto line = page.add(make<Label>("Hellfire hits for 38", lettering(size)));
        line->y = y;
        // Each line is placed by the measured height of the one before, so the sizes can change
        // without overlaps.
        y += line->height() + 6;
    }
    // Latin, Cyrillic, Greek, Hebrew, Arabic and Chinese in one label, so it needs several scripts
    // and both writing directions at once.
    auto names =
        page.add(make<Label>("Zoë  Łukasz  Дмитрий  Ελένη  עדי  ليلى  小雨", lettering(20, 0xffffe27a)));
    names->y = y + 10;
    auto wrapped = lettering(15, Cream, Align::Center);
    wrapped.wrap = 260;
    auto paragraph = page.add(make<Label>("", wrapped));
    paragraph->set(
        markup("Words break where they can. <font color='#ffd95a'>Some of them are golden</font>, all of "
               "them are centred."));
    paragraph->x = 560;
    caption(page, 560, 110, "Type here:");
    auto field = page.add(make<InputField>(260.f, TextStyle{.size = 20}));
    field->background = 0xff0d2c40;
    field->border = 0xff5fb8dd;
    field->setText("Mira");
    field->x = 560;
    field->y = 135;
    auto view = page.add(make<HtmlView>(520.f, 280.f, TextStyle{.size = 13, .font = Font::Mono}));
    view->x = 560;
    view->y = 190;
    view->styles = StyleSheet(
        ".green { color: #7ce08a } .error { color: #ff8a7a; font-weight: bold } .blue { color: #8fd0ff }");
    for (int i = 0; i < 40; ++i) {
        std::string style = i % 2 ? "green" : "blue";
        if (i % 9 == 4) style = "error";
        view->append("<div class='" + style + "'>line " + std::to_string(i) +
                     ": select me with the pointer, scroll me with the wheel</div>");
    }
}

// Every easing curve, in a loop.
void motion(Container& page) {
    const char* names[] = {"sine", "quad", "circular", "quart", "strong",
                           "expo", "back", "elastic",  "bounce"};
    for (int i = 0; i < int(std::size(names)); ++i)
        for (int way = 0; way < 3; ++way) {
            auto coin = page.add(make<Picture>(picture("IconCurrencyGold")));
            const float x = float(way) * 250, y = float(i) * 37;
            coin->x = x;
            coin->y = y;
            // The number of the curve is worked out from the loops, three to a family, so names
            // must follow the order of the enum. Circular is i = 2, and its "out" with way = 1
            // gives 8; the last one is 27.
            tween(coin, 1.6f, {.x = x + 170}, {.ease = Ease(1 + i * 3 + way), .repeat = -1, .back = true});
            if (!way) caption(page, 750, y + 4, std::string(names[i]) + ": in, out, both", 13);
        }
    auto card = page.add(make<Card>());
    auto front = card->add(make<Picture>(stretched("TrainingLevelUpFrame", 180, 160)));
    // Half of the 180 width to the left, so the card turns around its middle. The vanishing point
    // below is likewise at half of the 160 height.
    front->x = -90;
    auto who = card->add(make<Picture>(picture("DefaultTamlingBack")));
    who->scaleX = who->scaleY = 0.55f;
    who->x = -72;
    who->y = 5;
    card->x = 980;
    card->y = 330;
    card->vanishing = {0, 80};
    // A full turn ends where it began, so the endless repeat has no jump and needs no way back.
    tween(card, 3, {{&card->turn, 360}}, {.ease = Ease::Linear, .repeat = -1});
    auto cloud = noiseBitmap(300, 150, 150, 75, 5, 3);
    auto sky = make<Shape>();
    // The shape is 560 wide and the bitmap 300, so the join between two tiles falls inside it,
    // where a seam would show.
    sky->tiles(cloud).roundRect(0, 0, 560, 150, {20, 4, 20, 4});
    page.add(sky);
    sky->y = 345;
    caption(page, 10, 500, "clouds that repeat without a seam", 12);
    auto ghost = page.add(make<Picture>(picture("DefaultTamlingBack")->clone()));
    ghost->x = 590;
    ghost->y = 330;
    ghost->scaleX = ghost->scaleY = 0.7f;
    tween(ghost.get(), 3, 0, 1,
          [ghost = ghost.get()](float part) {
              // Starts from a whole copy at each step. Dissolving the last result again would pile
              // up the damage, and the way back could not restore what was lost.
              auto step = picture("DefaultTamlingBack")->clone();
              step->dissolve(4, 0, part);
              ghost->bitmap = step;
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
            auto tab = bar_->add(make<Container>());
            const auto text = make<Label>(pages()[i].title, lettering(15));
            const float w = text->width() + 28;
            tab->add(make<Picture>(stretched("ButtonBGLightBlue", int(w), 30)));
            tab->add(text);
            text->centerOn(w / 2, 14);
            // The tab is already in the bar here, so a count of 1 means it is the first and goes
            // to 0. The others start 6 after the end of the tab before them, which needs that one
            // to have its contents already.
            tab->x = bar_->count() > 1 ? bar_->at(int(i) - 1)->x + bar_->at(int(i) - 1)->width() + 6 : 0;
            tab->hand = true;
            // Lets the tab take the click as a whole instead of its picture or text.
            tab->pointerChildren = false;
            tab->on(Click, this, [this, i] { turn(int(i)); });
        }
        // Must come before place, which reads the scale and size from StageProxy.
        core::StageProxy::init(*app.stage);
        app.stage->resized.add(this, [this] { place(); });
        place();
        turn(page);
    }
    // Does not check the number: open clamps it, and the tabs pass positions from the same table.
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
        // Never enlarges. A width of 588 leaves a room of 548, half of 1096, so the page is drawn
        // at 0.5. The namespace is spelled out because the container's own width would be found
        // first.
        page_->scaleX = page_->scaleY = std::min(1.f, room / gallery::width);  // smaller on small screens
        // Back to 1 before measuring, so that the scale from the last call does not enter the new
        // one. The inner max keeps an empty bar from dividing by zero.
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

// Built on the first call and kept. Inserting an entry in the middle shifts the numbers of all
// pages after it, including those passed to open.
static std::vector<Page>& pages() {
    static std::vector<Page> all{
        {"Pictures", pictures}, {"Frames", stretching}, {"Shapes", shapes},       {"Drawing", drawing},
        {"Text", texts},        {"Motion", motion},     {"Windows", windows},     {"Buttons", buttons},
        {"Panels", panels},     {"Popups", popups},     {"Creatures", creatures}, {"Moves", moves},
        {"The kit", kit},       {"A screen", screens},  {"World", zones},         {"Beginning", beginning}};
    return all;
}
void open(App& app, int page) {
    // With sixteen pages, 99 opens page 15 and -3 opens page 0.
    app.stage->add(make<Gallery>(app, std::clamp(page, 0, int(pages().size()) - 1)));
    core::PopupWindowManager::init(*app.stage);
}

}  // namespace gallery
