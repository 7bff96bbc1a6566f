#include "test.h"

struct Typist {
    Ref<Stage> stage = make<Stage>(400, 100);
    Ref<InputField> field;
    int changed = 0;
    explicit Typist(const TextStyle& style = {.size = 16})
        : field(stage->add(make<InputField>(200.f, style))) {
        field->on(Changed, field.get(), [this] { ++changed; });
    }
    void press(int key, bool ctrl = false, bool shift = false) {
        KeyEvent e;
        e.key = key;
        e.ctrl = ctrl;
        e.shift = shift;
        stage->key(true, e);
    }
    void click(float x) {
        stage->pointerDown({x, 8});
        stage->pointerUp({x, 8});
    }
};

TEST_CASE("input: typing and editing keys") {
    Typist t;
    t.field->allowed = "A-Za-z0-9 ";
    t.field->maxLength = 8;
    t.stage->text("nobody listens");
    CHECK(t.field->text().empty());
    t.click(5);
    t.stage->text("ab!c");
    t.press(Key::Left);
    t.stage->text("X");
    CHECK(t.field->text() == "abXc");
    t.press(Key::Backspace);
    t.stage->text("123456789");
    CHECK(t.field->text() == "ab12345c");
    CHECK(t.changed == 4);
    t.stage->text("!");
    t.stage->text("9");
    CHECK(t.changed == 4);
    t.press('a', true);
    t.press('x', true);
    CHECK(t.field->text().empty());
    t.stage->text("two words");
    t.press(Key::Left, true, true);
    CHECK(t.field->selectedText() == "word");
    t.stage->text("w");
    t.press('v', true);  // pastes as much as fits
    CHECK(t.field->text() == "two wab1");
    t.field->setText("longer than that!");  // the program may exceed the limit
    CHECK(t.field->text() == "longer than that!");
    CHECK(t.changed == 8);
}

TEST_CASE("input: the caret treats composed letters as one") {
    Typist t;
    t.field->focus();
    t.field->setText("Zoe\xcc\x88Я");
    t.press(Key::Left);
    t.press(Key::Backspace);
    CHECK(t.field->text() == "ZoЯ");
    t.field->allowed = "^`Я";
    t.field->selectAll();
    t.stage->text("`aЯб");
    CHECK(t.field->text() == "aб");
}

TEST_CASE("input: a password is neither shown nor copied") {
    Typist t;
    t.field->password = true;
    t.field->focus();
    t.stage->text("gehëim 12");
    t.field->selectAll();
    t.press('c', true);
    CHECK(t.stage->readClipboard().empty());
    const float star = TextLayout("*", t.field->style).width();
    t.click(2 + star * 3.9f);  // after the ë
    t.press(Key::Backspace);
    CHECK(t.field->text() == "gehim 12");
}

TEST_CASE("input: clicks, drags and double clicks select text") {
    Typist t;
    t.field->setText("one two three");
    const TextLayout l("one two three", t.field->style);
    auto x = [&](size_t byte) { return 2 + l.caret(byte).x + 1; };
    t.stage->pointerDown({x(4), 8});
    t.stage->pointerMove({x(7), 60});  // outside the field counts, too
    t.stage->pointerUp({x(7), 60});
    t.stage->pointerMove({x(0), 8});
    CHECK(t.field->selectedText() == "two");
    moveClock(1);
    t.click(x(5));
    t.click(x(5));
    CHECK(t.field->selectedText() == "two");
    t.field->enabled = false;
    t.press(Key::Delete);
    t.stage->text("x");
    CHECK(t.field->text() == "one two three");
}

TEST_CASE("input: the focus comes and goes") {
    Typist t;
    std::string heard;
    t.field->on(FocusIn, t.field.get(), [&] { heard += "in "; });
    t.field->on(FocusOut, t.field.get(), [&] { heard += "out "; });
    t.stage->on(KeyDown, t.stage.get(), [&](KeyEvent& e) { heard += char(e.key); });
    t.click(5);
    CHECK(typing(*t.stage));
    t.press('`');  // the key that closes the console must pass through
    t.stage->pointerDown({300, 80});
    CHECK(heard == "in `out ");
    CHECK_FALSE(typing(*t.stage));

    t.stage->remove(t.field);  // back on the stage, it gets each event once
    t.stage->add(t.field);
    t.field->focus();
    t.stage->text("a");
    CHECK(t.field->text() == "a");
}

TEST_CASE("input: letters being composed are shown, but not part of the text yet") {
    Typist t;
    t.field->focus();
    t.stage->text("ab");
    t.press(Key::Left);
    const float before = t.field->caretArea().x;
    t.stage->compose("にほ", 2);
    CHECK(t.field->caretArea().x > before + 10);
    CHECK(t.field->text() == "ab");
    t.press(Key::Backspace);  // edits the composed text
    t.stage->compose("", 0);
    t.stage->text("日本");
    CHECK(t.field->text() == "a日本b");
    CHECK(t.changed == 2);
}

TEST_CASE("input: the caret stays visible") {
    for (Align align : {Align::Left, Align::Center, Align::Right}) {
        Typist t({.size = 16, .align = align});
        t.field->focus();
        for (int i = 0; i < 60; ++i) {
            t.stage->text("m");
            const Rect c = t.field->caretArea();
            CHECK(c.x >= 0);
            CHECK(c.x + c.w <= 200);
        }
        t.press(Key::Home);
        CHECK(t.field->caretArea().x < 10);
    }
}

TEST_CASE("input: a click during composing keeps the caret") {
    Typist t;
    t.field->focus();
    t.stage->compose("nihongo", 7);
    t.click(150);
    t.stage->text("ab");
    t.press(Key::Backspace);
    CHECK(t.field->text() == "a");
}

TEST_CASE("input: pasted bytes become valid letters, and only allowed ones are kept") {
    const struct {
        const char *allowed, *pasted, *text;
    } cases[] = {
        {"A-Z", "\xc1\x81\xe0\x81\x81\xf0\x80\x81\x81", ""},  // "A" in overlong encodings
        {"", "a\xffz", "a\uFFFDz"},
        {"", "a\xed\xa0\xbdz", "a\uFFFD\uFFFD\uFFFDz"},  // half of a surrogate pair
        {"", "\xf4\x90\x80\x80", "\uFFFD\uFFFD\uFFFD\uFFFD"},
        {"", "e\u0301 \U0001F600 \u05d0", "e\u0301 \U0001F600 \u05d0"},
    };
    for (const auto& c : cases) {
        CAPTURE(c.pasted);
        Typist t;
        t.field->focus();
        t.field->allowed = c.allowed;
        t.stage->writeClipboard(c.pasted);
        t.press('v', true);
        CHECK(t.field->text() == c.text);
    }
}
