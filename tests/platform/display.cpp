#include "platform/draw/card.h"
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
void click(Stage& s, Point from, Point to) {
    s.pointerDown(from);
    s.pointerUp(to);
}

}  // namespace

TEST_CASE("signal: calls all who listened when it began, whatever they do") {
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

TEST_CASE("signal: frees the listeners of destroyed owners, even if it never emits") {
    Signal<> rare;
    const int before = Object::alive();
    for (int i = 0; i < 1000; ++i) {
        auto screen = make<Container>(), shown = make<Container>();
        rare.add(screen.get(), [shown] {});
    }
    CHECK(Object::alive() - before < 20);
}

TEST_CASE("function: stays alive while it runs, even if it is replaced") {
    Fn<std::string()> f;
    f = [&f, kept = std::string(40, 'k')] {
        f = nullptr;
        return kept;
    };
    CHECK(f() == std::string(40, 'k'));
    CHECK(!f);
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
    click(*s, {10, 10}, {60, 12});  // released on another object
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

TEST_CASE("display: only the first button clicks") {
    auto s = make<Stage>(400, 300);
    auto p = s->add(make<Panel>());
    p->add(box(50, 50));
    int presses = 0;
    s->on(Press, s.get(), [&] { ++presses; });
    s->pointerDown({10, 10}, 2);
    s->pointerUp({10, 10}, 2);
    CHECK((presses == 0 && p->clicks == 0));
    s->pointerDown({10, 10});
    s->pointerDown({300, 200}, 1);  // another button elsewhere meanwhile
    s->pointerUp({10, 10}, 1);
    CHECK(p->clicks == 0);
    s->pointerUp({10, 10});
    CHECK((presses == 1 && p->clicks == 1));
}

TEST_CASE("display: an object that moves under a resting pointer notices it") {
    auto a = make<App>();
    auto p = a->stage->add(make<Panel>());
    p->add(box(50, 50));
    p->x = 100;
    a->step(0.03);
    CHECK(p->overs == 0);
    a->stage->pointerMove({10, 10});
    p->x = 0;
    a->step(0.03);
    a->step(0.03);
    CHECK((p->overs == 1 && p->outs == 0));
    p->visible = false;
    a->step(0.03);
    CHECK((p->overs == 1 && p->outs == 1));
    a->stage->pointerLeft();
    p->visible = true;
    a->step(0.03);
    CHECK(p->overs == 1);
}

TEST_CASE("display: events of entering and leaving the stage") {
    auto s = make<Stage>(400, 300);
    auto p = make<Container>();
    auto kid = box(1, 1);
    std::string log;
    s->on(Added, s.get(), [&](Event& e) { log += e.target == p ? 'P' : 'K'; });
    kid->on(AddedToStage, s.get(), [&] { log += '+'; });
    kid->on(RemovedFromStage, s.get(), [&] { log += '-'; });
    p->add(kid);  // not on the stage, so no event yet
    s->add(p);
    CHECK(log == "P+");
    p->addAt(kid, 0);  // only changes the order
    p->removeFromParent();
    s->add(kid);
    CHECK(log == "P+-K+");
    kid->on(RemovedFromStage, s.get(),
            [&] { kid = nullptr; });  // drops the last reference during its own event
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

TEST_CASE("display: size and rotation can be set and read") {
    auto b = box(20, 10);
    b->rotation = 90;
    b->setWidth(30);  // after a quarter turn this is its height
    CHECK(b->scaleY == 3);
    CHECK(b->height() == doctest::Approx(20));
    auto s = make<Stage>(100, 100);
    s->add(b);
    for (auto [set, read] : {std::pair{1080.f, 0.f}, {190.f, -170.f}, {-90.f, -90.f}, {-541.f, 179.f}}) {
        b->rotation = set;
        s->render();
        CHECK(b->rotation == read);
    }
    auto c = s->add(make<Container>());
    c->add(box(10, 10));
    auto far = c->add(box(10, 10));
    far->x = 40;
    far->alpha = 0;
    far->visible = false;
    CHECK(c->width() == 50);  // including its children
    c->scaleX = 2;
    c->x = 5;
    CHECK(far->stageBounds().x == 85);
}

TEST_CASE("display: a click on a button's icon or label is a click on the button") {
    auto s = make<Stage>(400, 300);
    auto below = s->add(make<Panel>()), button = s->add(make<Panel>());
    below->add(box(100, 100));
    button->add(box(50, 50));
    auto icon = button->add(box(10, 10));
    click(*s, {5, 5}, {40, 40});  // pressed on the icon, released on the face
    CHECK(button->clicks == 1);
    CHECK(below->clicks == 0);
    icon->on(Click, icon.get(), [] {});
    click(*s, {5, 5}, {40, 40});
    CHECK(button->clicks == 1);
    s->pointerChildren = false;
    click(*s, {40, 40}, {40, 40});
    CHECK(button->clicks == 1);
}

TEST_CASE("display: a button whose label moves on a press still gets its click") {
    auto s = make<Stage>(400, 300);
    auto button = s->add(make<Panel>()), other = s->add(make<Panel>());
    button->hand = other->hand = true;
    other->x = 100;
    button->add(box(50, 50));
    other->add(box(50, 50));
    auto words = button->add(make<Panel>());
    words->add(box(20, 10));
    s->pointerDown({5, 0.5f});
    words->y = 1;
    s->pointerUp({5, 0.5f});
    CHECK(button->clicks == 1);
    click(*s, {5, 40}, {105, 40});  // released on another button
    click(*s, {5, 40}, {300, 40});  // released on the stage
    CHECK(button->clicks == 1);
    CHECK(other->clicks == 0);
}

TEST_CASE("display: an object that leaves the stage loses pointer and focus") {
    auto s = make<Stage>(400, 300);
    auto p = s->add(make<Panel>());
    p->add(box(50, 50));
    p->hand = true;
    int focus = 0;
    s->focusChanged.add(s.get(), [&] { ++focus; });
    s->focus(p.get());
    s->pointerMove({5, 5});
    s->pointerDown({5, 5});
    auto other = s->add(make<Container>());
    other->add(p);  // moves it to another parent, as a drag does
    s->pointerUp({5, 5});
    CHECK(p->clicks == 1);
    CHECK(s->focused() == p.get());
    p->removeFromParent();
    CHECK_FALSE(s->hand());
    CHECK(s->focused() == nullptr);
    CHECK(focus == 2);
    s->add(p);
    s->pointerMove({6, 6});
    CHECK(p->overs == 2);

    // A child that is replaced when it is removed.
    p->on(RemovedFromStage, s.get(), [&] { s->add(box(1, 1)); });
    s->removeAll();
    CHECK(s->count() == 1);
}

TEST_CASE("object: living objects can be listed, and a tree printed") {
    auto p = make<Panel>();
    p->name = "shop";
    p->x = 100;
    p->add(box(10, 20))->x = 5;
    CHECK(Object::census().find("1 Panel\n") != std::string::npos);
    CHECK(treeText(*p) == "Panel shop  105, 0  10 x 20\n  Box  105, 0  10 x 20\n");
}

TEST_CASE("stage: changes its size, and draws pictures of parts") {
    auto s = make<Stage>(100, 50);
    auto b = s->add(box(300, 300, 0xffff0000));
    b->alpha = 0.5f;
    s->render();
    CHECK(s->render().empty());
    int resized = 0;
    s->resized.add(s.get(), [&] { ++resized; });
    s->resize(200, 120);
    s->resize(200, 120);
    CHECK(resized == 1);
    s->render();
    CHECK(s->screen().pixel(190, 110) == s->screen().pixel(5, 5));
    auto shot = make<Bitmap>(200, 120, 0xff000000);
    shot->draw(*s);
    CHECK(shot->straight() == s->screen().straight());
    auto parts = make<Container>();
    parts->add(box(60, 60, 0xff404040));
    parts->add(box(60, 60, 0xff404040))->x = 30;
    shot->clear(0xff404040);
    shot->draw(*parts, {.blend = Blend::Add});  // as a single picture
    CHECK(shot->pixel(40, 20) == Color(0xff808080));
}
