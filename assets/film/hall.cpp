// The hall of the thief who takes the notes. Its background has six jewels in their colours.
#include "core/display/StageProxy.h"
#include "film.h"
#include "tamlings/world/WalkSheet.h"

namespace film {
using core::StageProxy;

namespace {

class Hall : public Scene {
public:
    Hall() {
        hall->x = -21;
        hall->y = -26;
        hall->scaleX = hall->scaleY = 0.9f;
        show(hall, "/game/assets/backgrounds/zir_final.jpg");
        master->x = 418;
        master->y = 175;
        master->scaleX = master->scaleY = 1.15f;
        show(master, portrait("radivo1"));
    }
    bool ready() override { return hall->bitmap && master->bitmap; }

protected:
    const Ref<Picture> hall = add(make<Picture>()), master = add(make<Picture>());
};

// In the dark, the notes arrive and become jewels. Then somebody opens his eyes.
class Theft : public Hall {
public:
    void begin() override {
        hall->color = {0.2f, 0.18f, 0.34f};
        master->color = {0.05f, 0.04f, 0.1f};
        lens.zoom = 1.15f;
        lens.y = 0.44f;
        tween(this, 4 * beat, {{&lens.zoom, 1.3}});
        play();
    }

private:
    static constexpr Point jewels[] = {{325, 236}, {393, 148}, {465, 84}, {845, 84}, {917, 148}, {985, 236}};
    Script play() {
        for (int i = 0; i < 6; ++i) {
            fetch(i);
            co_await beats(0.25);
        }
        co_await beats(1.5);
        openEyes();
    }
    void fetch(int i) {
        const Point to = hall->matrix() * jewels[i];
        const auto n = add(note(singers[i].color));
        n->x = -40;
        n->y = 600;
        n->rotation = -200;
        tween(n, beat, {.x = to.x, .y = to.y + 15, .scale = 0.6f, .rotation = 0, .through = {{200, 60}}})
            ->then(this, [this, i, n = n.get()] {
                remove(n);
                const auto glow = make<Shape>();
                glow->fill(Gradient::around(jewels[i], 83,
                                            {{0, 0xffffffff}, {0.6f, 0xffffffff}, {1, 0x00ffffff}}))
                    .circle(jewels[i].x, jewels[i].y, 83);
                const auto light = lighten(hall, glow);
                light->color = {2, 2, 2};
                tween(light, 0.4, {.color = ColorTransform{}});
            });
    }
    void openEyes() {
        const auto eyes = make<Shape>();
        eyes->fill(Color(0xffffffff)).ellipse(82.8f, 101.5f, 18.4f, 28).ellipse(119.8f, 101.5f, 24.4f, 31);
        const auto gaze = lighten(master, eyes);
        gaze->alpha = 0;
        tween(gaze, 0.15, {.alpha = 1});
    }
    // Shows a part of a picture, given in its own pixels, in daylight.
    Ref<Picture> lighten(const Ref<Picture>& picture, const Ref<Shape>& part) {
        const auto light = add(make<Picture>(picture->bitmap));
        light->setMatrix(picture->matrix());
        light->mask = part;  // without a parent it moves with the picture
        return light;
    }
};

// The hero and three friends face the thief.
class Showdown : public Hall {
public:
    Showdown() {
        for (const Friend& f : friends) {
            const auto p = front_->add(make<Picture>());
            p->x = f.x;
            p->y = f.y;
            p->scaleX = f.turned ? -0.75f : 0.75f;
            p->scaleY = 0.75f;
            show(p, portrait(f.who));
        }
        WalkSheet::load(hero(), this, [this](const Ref<WalkSheet>& sheet) {
            hero_->bitmap = sheet->open->frame(WalkSheet::columns);  // seen from behind
            hero_->scaleX = hero_->scaleY = 2.4f;
            hero_->x = 600 - hero_->width() / 2;
            hero_->y = 650 - hero_->height();
        });
    }
    bool ready() override { return Hall::ready() && hero_->bitmap; }
    void begin() override {
        master->y -= 70;
        tween(master, 1, {.y = master->y - 14}, {.ease = Ease::SineInOut, .repeat = -1, .back = true});
        tweenFrom(front_, beat, {.y = 260}, {.ease = Ease::BackOut});
        tween(this, 4 * beat, {{&lens.zoom, 1.2}, {&lens.y, 0.46}}, {.ease = Ease::SineIn});
        const auto white = add(make<Box>(StageProxy::width(), StageProxy::height(), Color(0xffffffff)));
        white->alpha = 0;
        tween(white, 0.5 * beat, {.alpha = 1}, {.delay = float(3.5 * beat)});
    }

private:
    struct Friend {
        const char* who;
        float x, y;
        bool turned;  // facing right
    };
    static constexpr Friend friends[] = {
        {"cinderam", 420, 460, true}, {"narlet", 545, 490, true}, {"mossnout", 670, 480, false}};
    const Ref<Container> front_ = add(make<Container>());
    const Ref<Picture> hero_ = front_->add(make<Picture>());
};

}  // namespace

Ref<Scene> theft() { return make<Theft>(); }
Ref<Scene> showdown() { return make<Showdown>(); }

}  // namespace film
