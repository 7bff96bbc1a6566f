#include "test.h"

static std::string lines(std::string_view html) {
    std::string out;
    for (const TextBlock& b : textBlocks(html, {}, {})) out += b.text + "|";
    return out;
}

TEST_CASE("html: markup becomes text and spans") {
    struct Row {
        const char *html, *text;
        size_t spans;
    };
    for (const Row& r : std::initializer_list<Row>{
             {"plain", "plain", 0},
             {"a<font color='#ff0000'>b<font color=\"#00ff00\">c</font></font>d", "abcd", 2},
             {"a<FONT SIZE=3 COLOR=#ff0000>b</FONT>", "ab", 1},
             {"<b>one <i>two</i></b> <u>three</u>", "one two three", 3},
             {"<div>one</div><div>two</div>three<br>four", "one\ntwo\nthree\nfour", 0},
             {"<script>alert(1)</script><img src='x' onerror='y'>", "alert(1)", 0},
             {"1 &lt; 2 &amp; 3 &bogus; &#233;&#x20AC;&#0;", "1 < 2 & 3 &bogus; é€&#0;", 0},
             {"<font color='#ff0000'>never closed", "never closed", 1},
             {"</font></b>a < b > c", "a < b > c", 0},
             {"<font color='nonsense'>x</font>", "x", 0},
             {"ends <b", "ends <b", 0},
             {"<", "<", 0},
             {"", "", 0}}) {
        CAPTURE(r.html);
        const Markup m = markup(r.html);
        CHECK(m.text == r.text);
        CHECK(m.spans.size() == r.spans);
    }
    CHECK(markup(escapeHtml("<b>&amp; \"'")).text == "<b>&amp; \"'");
    const Markup inner = markup("<font color='#ff0000'>x<font color='#ffffff'>y</font>z</font>");
    REQUIRE(inner.spans.size() == 3);
    CHECK(inner.spans[1] == TextSpan{1, 2, 0xffffffff});
    CHECK(inner.spans[2] == TextSpan{2, 3, 0xffff0000});
}

TEST_CASE("html: collapses white space between blocks, and keeps it inside") {
    CHECK(lines("<div><li>one</li>\n<li>two</li>\n</div>") == "one|two|");
    CHECK(lines("<li><span class=''>\n</span></li><li>x</li>") == "|x|");
    CHECK(lines("<li>two\nlines</li>\nplain") == "two\nlines|plain|");
    CHECK(lines("<div>a</div><br><div>b  c</div>") == "a||b  c|");
}

TEST_CASE("html: a style applies to everything inside") {
    const StyleSheet sheet(
        "div { color: #bbbbbb; font-family: monospace; font-size: 16px; margin-left: 20px }"
        "li { margin-left: -15px } .strong { color: #fff; font-weight: bold }");
    const auto blocks = textBlocks("<div><li>a<span class='strong'>b</span></li>c</div>d", sheet, {});
    REQUIRE(blocks.size() == 3);
    CHECK(blocks[0].style.font == Font::Mono);
    CHECK(blocks[0].style.size == 16);
    CHECK(blocks[0].margin == 5);
    CHECK(blocks[0].spans == std::vector<TextSpan>{{0, 1, 0xffbbbbbb}, {1, 2, 0, false, true}});
    CHECK(blocks[1].margin == 20);
    CHECK(blocks[2].style.font == Font::Display);
    CHECK(blocks[2].spans.empty());
}

TEST_CASE("html: the view scrolls, drops the oldest lines, and allows copying") {
    auto s = make<Stage>(300, 200);
    auto v = s->add(make<HtmlView>(200.f, 100.f, TextStyle{.size = 14, .font = Font::Mono}));
    v->blockLimit = 100;
    for (int i = 0; i < 150; ++i) v->append("<li>line " + std::to_string(i) + "</li>");
    CHECK(v->text().starts_with("line 50\n"));
    CHECK(v->text().ends_with("\nline 149"));
    CHECK(v->scroll.y == v->contentHeight() - 100);
    s->pointerWheel({50, 50}, 1);
    const float where = v->scroll.y;
    CHECK(where < v->contentHeight() - 100);
    v->append("<li>more</li>");
    CHECK(v->scroll.y == where);  // new lines must not disturb the reader
    v->scrollTo(0);

    const float h = v->lineHeight();
    s->pointerDown({1, h / 2});
    s->pointerMove({199, h * 1.5f});
    s->pointerUp({199, h * 1.5f});
    s->pointerMove({1, h * 3.5f});
    CHECK(v->selectedText() == "line 51\nline 52");
    KeyEvent copy;
    copy.key = 'c';
    copy.ctrl = true;
    s->key(true, copy);
    CHECK(s->readClipboard() == "line 51\nline 52");
    v->append("<li>x</li><li>y</li><li>z</li>");
    CHECK(v->selectedText().empty());  // its lines have been dropped
    v->resize(40, 50);
    CHECK(v->contentHeight() > 150 * h);
    v->setHtml("short");
    CHECK(v->scroll.y == 0);
}

TEST_CASE("html: no input does harm") {
    Random r(3);
    const std::string_view bits[] = {
        "<", ">",   "font",   "</font>", "<div class='a'>", "&",       ";",    "'",   "color=#", "\n",
        "x", "<br", "</div>", "<li>",    "\xd7\xa9",        "&#x5d0;", "\xcc", "<b> "};
    auto s = make<Stage>(100, 60);
    auto v = s->add(make<HtmlView>(80.f, 50.f, TextStyle{}));
    v->styles = StyleSheet(".a { color: #ff00; leading: 9e99; font-size: -5 } } { .b");
    v->blockLimit = 20;
    for (int i = 0; i < 300; ++i) {
        std::string html;
        for (int k = r.whole(0, 30); k-- > 0;) html += bits[r.whole(0, std::size(bits) - 1)];
        v->append(html);
        v->select({float(r.whole(-10, 90)), 0}, {float(r.whole(-10, 90)), v->contentHeight()});
        s->render();
        CHECK(v->selectedText().size() <= v->text().size());
    }
    std::string deep;
    for (int i = 0; i < 20000; ++i) deep += "<div><b>x<font color='#123456'>";
    v->setHtml(deep);
    v->setHtml(std::string(200000, 'm'));  // a single very long word
    s->render();
    CHECK(v->contentHeight() > 10000);
}
