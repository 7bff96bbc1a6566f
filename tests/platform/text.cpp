#include "test.h"

TEST_CASE("text: lines break at blanks, and inside words only when nothing else helps") {
    TextStyle style{.size = 14, .wrap = 105};
    TextLayout l("The quick brown fox jumps over the lazy dog\nsecond", style);
    CHECK(l.line(0) == "The quick brown");
    CHECK(l.line(l.lineCount() - 1) == "second");
    CHECK(l.width() <= 105);
    CHECK(l.lineOf(l.byteAt({5, l.height() - 3})) == l.lineCount() - 1);
    style.wrap = 20;
    TextLayout narrow("Incomprehensible", style);
    CHECK(narrow.lineCount() > 3);
    CHECK(narrow.width() <= 20);
    CHECK(TextLayout("", style).lineCount() == 1);
}

TEST_CASE("text: names in any script are drawn") {
    auto ink = [](const char* name) {
        auto b = textBitmap(name, {.size = 24});
        int n = 0;
        for (int y = 0; y < b->height(); ++y)
            for (int x = 0; x < b->width(); ++x) n += b->pixel(x, y).argb >> 24 > 128;
        return n;
    };
    for (const char* name : {"Zoë", "Łukasz", "Дмитрий", "Ελένη", "عمر", "שרה", "\xff\xfe broken"}) {
        CAPTURE(name);
        CHECK(ink(name) > 100);
    }
    CHECK(ink("Дмитрий") != ink("ДДДДДДД"));
}

TEST_CASE("html: colours, blocks and broken markup") {
    struct Row {
        const char *html, *text;
        size_t spans;
    };
    for (const Row& r : std::initializer_list<Row>{
             {"plain", "plain", 0},
             {"a<font color='#ff0000'>b<font color=\"#00ff00\">c</font></font>d", "abcd", 2},
             {"<div>one</div><div>two</div>three<br>four", "one\ntwo\nthree\nfour", 0},
             {"<script>alert(1)</script><img src='x'>", "alert(1)", 0},
             {"1 &lt; 2 &amp; 3 &bogus;", "1 < 2 & 3 &bogus;", 0},
             {"<font color='#ff0000'>never closed", "never closed", 1},
             {"</font></b>a < b", "a < b", 0},
             {"<", "<", 0}}) {
        CAPTURE(r.html);
        const Markup m = markup(r.html);
        CHECK(m.text == r.text);
        CHECK(m.spans.size() == r.spans);
    }
    CHECK(markup(escapeHtml("<b>&amp;")).text == "<b>&amp;");
    const Markup inner = markup("<font color='#ff0000'><font color='#00ff00'>x</font></font>");
    CHECK(inner.spans.back().color == Color(0xff00ff00));

    Random r(3);
    const std::string_view bits[] = {"<",       ">",  "font", "</font>", "<div class='a'>", "&", ";", "'",
                                     "color=#", "\n", "x",    "<br",     "</div>"};
    auto v = make<HtmlView>(80.f, 50.f, TextStyle{});
    v->setStyleSheet(".a { color: #ff00; leading: 9e99 } } { .b");
    v->lineLimit = 20;
    for (int i = 0; i < 300; ++i) {
        std::string html;
        for (int k = r.whole(0, 30); k-- > 0;) html += bits[r.whole(0, 12)];
        v->append(html);
    }
    v->select({-10, -10}, {500, 5000});
    CHECK_FALSE(v->selectedText().empty());
}

TEST_CASE("input: what the player types") {
    auto s = make<Stage>(400, 100);
    auto f = s->add(make<InputField>(200.f, TextStyle{.size = 16}));
    f->allowed = "A-Za-z0-9 ";
    f->maxLength = 8;
    int changed = 0;
    f->on(Changed, f.get(), [&] { ++changed; });
    auto press = [&](int key, bool ctrl = false, bool shift = false) {
        KeyEvent e;
        e.key = key;
        e.ctrl = ctrl;
        e.shift = shift;
        s->key(true, e);
    };
    s->text("nobody listens");
    CHECK(f->text().empty());
    s->pointerDown({5, 5});
    s->pointerUp({5, 5});
    s->text("ab!c");
    press(Key::Left);
    s->text("X");
    CHECK(f->text() == "abXc");
    press(Key::Backspace);
    s->text("123456789");
    CHECK(f->text() == "ab12345c");
    CHECK(changed == 4);
    press('a', true);
    press('x', true);
    CHECK(f->text().empty());
    s->text("two words");
    press(Key::Left, true, true);
    s->text("w");
    press('v', true);  // as much of it as there is room for
    CHECK(f->text() == "two wab1");
    f->setText("Zoë!");
    f->allowed = "";
    press(Key::End);
    press(Key::Left);
    press(Key::Backspace);
    CHECK(f->text() == "Zo!");
    CHECK(changed == 9);
}
