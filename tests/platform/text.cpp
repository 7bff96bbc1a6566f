#include "test.h"
#include "platform/draw/px.h"
#include "platform/text/letters.h"

static int ink(const Bitmap& b) {
    int n = 0;
    for (int y = 0; y < b.height(); ++y)
        for (int x = 0; x < b.width(); ++x) n += b.pixel(x, y).argb >> 24 > 128;
    return n;
}

TEST_CASE("text: breaks lines at the usual places") {
    struct Row {
        const char* text;
        float wrap;
        std::vector<std::string_view> lines;
    };
    for (const Row& r :
         std::initializer_list<Row>{{"The quick brown fox jumps over the lazy dog\nsecond",
                                     105,
                                     {"The quick brown", "fox jumps over", "the lazy dog", "second"}},
                                    {"one\n\ntwo\n", 0, {"one", "", "two", ""}},
                                    {"", 50, {""}},
                                    {"Jean-Pierre Anne-Marie", 50, {"Jean-", "Pierre", "Anne-", "Marie"}},
                                    {"many      blanks", 50, {"many", "blanks"}},
                                    {"Wide", 1, {"W", "i", "d", "e"}},
                                    {"a日本 語", 1, {"a", "日", "本", "語"}}}) {
        CAPTURE(r.text);
        const TextLayout l(r.text, {.size = 14, .wrap = r.wrap});
        REQUIRE(l.lineCount() == int(r.lines.size()));
        for (int i = 0; i < l.lineCount(); ++i) CHECK(l.line(i) == r.lines[size_t(i)]);
        CHECK(l.height() == doctest::Approx(l.lineHeight() * float(l.lineCount())));
    }
    const TextLayout one("Save", {.size = 20}), wide("Save", {.size = 20, .letterSpacing = 3}),
        low("a\nb\nc", {.size = 20, .leading = -4});
    CHECK(wide.width() == doctest::Approx(one.width() + 12));
    CHECK(low.height() == doctest::Approx(3 * low.lineHeight() - 8));
}

TEST_CASE("text: a letter with thousands of accents costs no more than it shows") {
    std::string tower = "Zo\xc3\xab";
    for (int i = 0; i < 50000; ++i) tower += "\xcc\x88";
    const double begun = processorTime();
    const TextLayout l(tower + " says hello", {.size = 20});
    CHECK(processorTime() - begun < 1);
    CHECK(l.width() ==
          doctest::Approx(TextLayout("Zo\xc3\xab says hello", {.size = 20}).width()).epsilon(0.05));
}

TEST_CASE("text: every caret position can be found by a click") {
    for (const char* text :
         {"Save & Continue", "Zoe\xcc\x88 fi", "שלום 12 abc", "abc שלום def", "two\nlines"}) {
        CAPTURE(text);
        const TextLayout l(text, {.size = 24});
        for (size_t i = 0; i < l.text().size(); i = nextLetter(text, i)) {
            if (text[i] == '\n') continue;
            CAPTURE(i);
            const auto area = l.areas(i, nextLetter(text, i));
            REQUIRE(area.size() == 1);
            const Rect& a = area[0];
            const Point middle{a.x + a.w / 2, a.y + a.h / 2};
            CHECK(l.lineOf(i) == int(a.y / l.lineHeight()));
            const Point c = l.caret(i);  // at one side of its letter, and a click on that half finds it
            CHECK((c.x == doctest::Approx(a.x) || c.x == doctest::Approx(a.x + a.w)));
            CHECK(l.byteAt({c.x + (middle.x - c.x) / 2, middle.y}) == i);
        }
    }
    const TextLayout l("abc", {.size = 24});
    CHECK(l.byteAt({500, 5}) == 3);
    CHECK(l.byteAt({-5, -5}) == 0);
    CHECK(l.caret(3).x == doctest::Approx(l.width()));
}

TEST_CASE("text: right-to-left text is laid out correctly") {
    auto place = [](const TextLayout& l, std::string_view letter) {
        return l.areas(l.text().find(letter), l.text().find(letter) + letter.size())[0].x;
    };
    const TextLayout name("שרה 25 לוי", {.size = 24});
    CHECK(place(name, "ש") > place(name, "ר"));
    CHECK(place(name, "ר") > place(name, "2"));
    CHECK(place(name, "2") < place(name, "5"));
    CHECK(place(name, "5") > place(name, "י"));
    const TextLayout in("Level 3: שרה!", {.size = 24});
    CHECK(place(in, "L") < place(in, "3"));
    CHECK(place(in, "3") < place(in, "ה"));
    CHECK(place(in, "ה") < place(in, "ש"));
}

TEST_CASE("text: there are fonts for names in any script") {
    // A letter without a font is a box, always the same.
    const int box = ink(*textBitmap("\xf3\xb0\x80\x80", {.size = 24}));
    for (const char* letters : {"ŁČŞőžġ", "ДмитрЖЩю", "Ελένγδ", "עמרשה", "عمرسك", "Ựếạơ", "ԱրմԵ", "გიორ"}) {
        CAPTURE(letters);
        std::string_view text = letters;
        for (size_t i = 0, next; i < text.size(); i = next) {
            next = nextLetter(text, i);
            const int n = ink(*textBitmap(text.substr(i, next - i), {.size = 24}));
            CHECK(n > 5);
            CHECK(n != box);
        }
    }
    CHECK(ink(*textBitmap("\xff\xfe broken \xe2\x82", {.size = 24})) > 100);
    // An accent is drawn above its letter, even if the two have no combined form.
    CHECK(TextLayout("q\xcc\x8c", {.size = 24}).width() ==
          doctest::Approx(TextLayout("q", {.size = 24}).width()).epsilon(0.15));
}

TEST_CASE("text: the picture has room for all letters, outlines and descenders") {
    for (const char* text : {"gjpqy|", "ẾỲÅ", "WAVE"})
        for (float size : {10.f, 18.f, 50.f}) {
            CAPTURE(text);
            CAPTURE(size);
            TextStyle style = lettering(size);
            style.underline = true;
            const auto b = textBitmap(text, style);
            for (int x = 0; x < b->width(); ++x)
                CHECK((b->pixel(x, 0).argb >> 24 | b->pixel(x, b->height() - 1).argb >> 24) == 0);
            for (int y = 0; y < b->height(); ++y)
                CHECK((b->pixel(0, y).argb >> 24 | b->pixel(b->width() - 1, y).argb >> 24) == 0);
        }
    // Where letters and their shadow overlap, half-transparent text must not be darker.
    TextStyle glass = lettering(30);
    glass.color = glass.outlineColor = 0x80000000;
    const auto b = textBitmap("mmm", glass);
    int darkest = 0;
    glass.color = 0x01000000;
    const auto only = textBitmap("mmm", glass);
    for (int y = 0; y < b->height(); ++y)
        for (int x = 0; x < b->width(); ++x) darkest = std::max(darkest, int(only->pixel(x, y).argb >> 24));
    CHECK(darkest <= 0x82);
}

TEST_CASE("label: follows its text") {
    auto s = make<Stage>(200, 60);
    auto l = s->add(make<Label>("Gold", lettering(20)));
    l->centerOn(100, 30);
    s->render();
    const Rect seen = l->pixelBounds();
    CHECK(l->x + seen.x + seen.w / 2 == doctest::Approx(100).epsilon(0.02));
    CHECK(s->render().empty());
    l->spans = {{0, 2, 0xffff0000}};
    CHECK_FALSE(s->render().empty());
    l->set(markup("<font color='#00ff00'>G</font>em"));
    CHECK(l->text == "Gem");
    CHECK_FALSE(s->render().empty());
    CHECK(s->render().empty());
}

TEST_CASE("label: is drawn at the size at which it is shown") {
    auto s = make<Stage>(200, 60), large = make<Stage>(200, 60);
    auto l = s->add(make<Label>("Gold", lettering(16)));
    TextStyle twice = l->style;
    twice.size *= 2;
    twice.outline *= 2;
    large->add(make<Label>("Gold", twice));
    large->render();
    const auto difference = [&] {
        int sum = 0;
        for (int y = 0; y < 60; ++y)
            for (int x = 0; x < 200; ++x)
                sum += std::abs(int(s->screen().pixel(x, y).argb & 255) -
                                int(large->screen().pixel(x, y).argb & 255));
        return sum;
    };
    l->scaleX = l->scaleY = 2;
    s->render();
    CHECK(difference() < 1000);  // a stretched picture differs thirty times as much
}

// Only letters that differ are drawn again, which must not be visible.
TEST_CASE("text: a changed label looks like a new one, on every processor") {
    const Px* const best = px;
    const char* const texts[] = {"12:34:56", "12:34:57", "12:35:57", "1:35:57", "1:35:11",
                                 " 1:35:11", "",         "Ä 1:35",   "Ä 1:36",  "jäh",
                                 "jah",      "two\n1",   "two\n2",   "two 2"};
    std::string first;
    for (const Px* set : pixelKernels()) {
        CAPTURE(set->name);
        px = set;
        Random r(7);
        std::string all;
        TextStyle style;
        const auto changing = make<Label>();
        for (int i = 0; i < 400; ++i) {
            if (i % 20 == 0) {
                style = lettering(float(r.real(8, 40)), Color(r.next()), Align(r.whole(0, 2)));
                style.wrap = r.whole(0, 1) ? 200.f : 0;
                style.underline = r.whole(0, 4) == 0;
                changing->style = style;
            }
            changing->text = texts[r.whole(0, int(std::size(texts)) - 1)];
            CAPTURE(changing->text);
            const auto seen = make<Bitmap>(240, 120), expected = make<Bitmap>(240, 120);
            seen->draw(*changing);
            expected->draw(*make<Label>(changing->text, style));
            REQUIRE(seen->straight() == expected->straight());
            all += std::to_string(std::hash<std::string>()(seen->straight())) + ' ';
        }
        if (first.empty()) first = all;
        CHECK(all == first);
    }
    px = best;
}
