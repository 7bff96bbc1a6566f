/*
 * Moves a simulated pointer over buttons and checks their state, clicks, sounds and pixels. Each
 * test has its own Driver and stage, but within a test the steps build on one another, so their
 * order matters. The sound player is shared by the whole program, and the test that replaces it
 * has to put it back.
 */
#include "core/ui/buttons/UITextButton.h"
#include "core/ui/interfaceSound.h"
#include "driver.h"
#include "test.h"

using namespace core;
using State = UIBitmapButton::State;

TEST_CASE("button: four states, depending on the pointer") {
    Driver d;
    auto b = d.stage.add(make<UIBitmapButton>("ButtonBGLightGreen", 100, 40));
    b->face->text("Buy", 50, 18, 16);
    int clicks = 0;
    b->on(Click, b.get(), [&] { ++clicks; });
    const Point in{50, 20}, out{300, 300};
    Stage& s = d.stage;
    struct Step {
        const char* what;
        Fn<void()> act;
        State state;
        int clicks;
    };
    // Each step starts with the pointer and the button as the step before left them, and its
    // number of clicks is the total so far, not that of the step alone.
    const Step steps[] = {
        {"in", [&] { s.pointerMove(in); }, State::Over, 0},
        {"press", [&] { s.pointerDown(in); }, State::Down, 0},
        {"out, still pressed", [&] { s.pointerMove(out); }, State::Up, 0},
        {"back", [&] { s.pointerMove(in); }, State::Down, 0},
        {"let go", [&] { s.pointerUp(in); }, State::Over, 1},
        {"pressed, let go outside", [&] { s.pointerDown(in), s.pointerMove(out), s.pointerUp(out); },
         State::Up, 1},
        {"back again", [&] { s.pointerMove(in); }, State::Over, 1},
        {"disabled while pressed", [&] { s.pointerDown(in), b->setDisabled(true); }, State::Disabled, 1},
        {"let go", [&] { s.pointerUp(in); }, State::Disabled, 1},
        {"a click on it", [&] { s.pointerMove(out), d.click(in); }, State::Disabled, 1},
        {"enabled", [&] { s.pointerMove(out), b->setDisabled(false); }, State::Up, 1},
        {"a click", [&] { d.click(in); }, State::Over, 2},
        {"away and back as it was",
         [&] { s.pointerDown(in), b->setDisabled(true), b->removeFromParent(), s.add(b); }, State::Up, 2}};
    for (const Step& step : steps) {
        CAPTURE(step.what);
        step.act();
        CHECK(b->state() == step.state);
        CHECK(clicks == step.clicks);
    }
}

TEST_CASE("button: plays sounds when the pointer enters and presses") {
    Driver d;
    std::string heard;
    // Keeps only what follows the last underscore, so the check does not depend on the folder or
    // the start of the name.
    interfaceSoundPlayer = [&](const std::string& url, int) {
        heard += url.substr(url.rfind('_') + 1) + " ";
    };
    auto b = d.stage.add(make<UIBitmapButton>("ButtonBGLightGreen", 100, 40));
    d.click(Point{50, 20});  // the release is no second entering
    CHECK(heard == "roll.mp3 click.mp3 ");
    // From here on nothing may be added: a disabled button and a text button are both silent.
    b->setDisabled(true);
    d.move({300, 300});
    d.click(Point{50, 20});
    auto text = d.stage.add(make<UITextButton>("quiet", TextStyle{.size = 40}));
    text->y = 100;
    d.click("quiet");
    CHECK(heard == "roll.mp3 click.mp3 ");
    // The function refers to the local text above, so it must not outlive this test.
    interfaceSoundPlayer = nullptr;
}

TEST_CASE("button: each state has its look") {
    Driver d;
    d.stage.background = 0xff000000;
    auto plain = make<Bitmap>(40, 40, 0xff646464);
    auto b = d.stage.add(make<UIBitmapButton>(plain));
    // State counts 0 for up, 1 for under the pointer, 2 for pressed and 3 for disabled. The
    // release outside at the end frees the button, so that no press is carried into the next look.
    const auto look = [&](UIBitmapButton& button, int state) {
        button.setDisabled(state == 3);
        d.stage.pointerMove(state ? Point{20, 20} : Point{300, 300});
        if (state == 2) d.stage.pointerDown({20, 20});
        d.stage.render();
        // Red, green and blue are equal in a grey, so the lowest byte is enough.
        const int grey = d.stage.screen().pixel(20, 20).argb & 255;
        d.stage.pointerUp({300, 300});
        return grey;
    };
    // With a single picture the other looks are derived from it: 0x64 is 100, about a fifth
    // brighter under the pointer and when pressed, and 60 when disabled.
    CHECK(look(*b, 0) == 100);
    CHECK(look(*b, 1) == doctest::Approx(120).epsilon(0.02));
    CHECK(look(*b, 2) == doctest::Approx(120).epsilon(0.02));
    CHECK(look(*b, 3) == 60);
    b->setPicture(plain, make<Bitmap>(40, 40, 0xff010101), make<Bitmap>(40, 40, 0xff020202),
                  make<Bitmap>(40, 40, 0xff030303));
    // With a picture for each state the pixel is exactly the number of the state, so nothing is
    // brightened or darkened on top.
    for (int i = 1; i < 4; ++i) CHECK(look(*b, i) == i);
    b->pressIn = false;
    CHECK(look(*b, 2) == 1);  // as under the pointer
    b->setDisabled(true);
    b->removeFromParent();  // its look and its state must still agree afterwards
    d.stage.add(b);
    d.stage.render();
    // Leaving the stage has ended the disabled state, and the first picture with its 100 is back.
    CHECK(!b->disabled());
    CHECK((d.stage.screen().pixel(20, 20).argb & 255) == 100);
    b->removeFromParent();

    auto t = d.stage.add(make<UITextButton>("Rename", TextStyle{.size = 40}, 0xffff0000));
    d.move({20, 20});
    // The colour given as third argument shows under the pointer and while pressed; disabling ends
    // it although the pointer has not moved.
    CHECK(t->label->style.color == 0xffff0000);
    CHECK(d.stage.under({-5, 20}) == t.get());  // near it is enough
    d.stage.pointerDown({20, 20});
    d.run(0.1);
    CHECK(t->label->style.color == 0xffff0000);
    t->setDisabled(true);
    d.run(0.1);
    CHECK(t->label->style.color == 0xffffffff);
}

TEST_CASE("button: an invisible one") {
    Driver d;
    auto b = d.stage.add(make<UIInvisibleButton>(82, 32));
    b->x = 100;
    int n = 0;
    b->on(Over, b.get(), [&] { ++n; });
    // The button covers x from 100 to 181 and y from 0 to 31: 99 is just outside, and 181, 31 is
    // its last corner.
    d.move({99, 10});
    CHECK(n == 0);
    d.move({181, 31});
    CHECK(n == 1);
}
