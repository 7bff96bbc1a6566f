#include "platform/data/json.h"
#include "test.h"

TEST_CASE("value: converts the servers' loosely typed values") {
    struct Row {
        const char* json;
        int i;
        double d;
        bool b;
        const char* text;
    };
    for (const Row& r : std::initializer_list<Row>{{"null", 0, 0, false, ""},
                                                   {"true", 1, 1, true, "true"},
                                                   {"-3.9", -3, -3.9, true, "-3.9"},
                                                   {"4294967297", 1, 4294967297.0, true, "4294967297"},
                                                   {"\"0\"", 0, 0, true, "0"},
                                                   {"\"\"", 0, 0, false, ""},
                                                   {"\" 12.5 \"", 12, 12.5, true, " 12.5 "},
                                                   {"\"12 gold\"", 0, 0, true, "12 gold"},
                                                   {"1e3", 1000, 1000, true, "1000"},
                                                   {"[1]", 0, 0, true, ""}}) {
        CAPTURE(r.json);
        const Value v = parseJson(r.json).value;
        CHECK(v.toInt() == r.i);
        CHECK(v.toDouble() == r.d);
        CHECK(v.toBool() == r.b);
        CHECK(v.toText() == r.text);
    }
}

TEST_CASE("value: copies share memory until one is changed, and objects keep their order") {
    Value a;
    a.set("z", 1).set("a", Value().add("x"));
    Value b = a;
    b.set("z", 2);
    CHECK(toJson(a) == R"({"z":1,"a":["x"]})");
    CHECK(toJson(b) == R"({"z":2,"a":["x"]})");
    int level = 7;
    CHECK_FALSE(a["none"]["deeper"].at(3).read("x", level));
    CHECK(a.read("level", "z", level));
    CHECK(level == 1);
}

TEST_CASE("value: distinguishes missing, null and empty") {
    const Value v = parseJson(R"({"gone":null,"empty":"","list":["a",7],"object":{"x":1,"y":2}})").value;
    int i = 5;
    std::string s = "kept";
    std::vector<std::string> texts{"kept"};
    CHECK_FALSE(v.read("gone", i));
    CHECK_FALSE(v.readEvenNull("none", i));
    CHECK(i == 5);
    CHECK(v.readEvenNull("none", "gone", i));
    CHECK(i == 0);
    CHECK_FALSE(v.readFilled("empty", s));
    CHECK(s == "kept");
    CHECK(v.read("empty", s));
    CHECK(s == "");
    CHECK_FALSE(v.read("object", texts));
    CHECK(v.read("list", texts));
    CHECK(texts == std::vector<std::string>{"a", "7"});
    CHECK(v["object"].values() == std::vector<Value>{1, 2});
    CHECK(v["list"].values() == v["list"].items());
}

TEST_CASE("value: a part of an answer outlives it") {
    const auto answer = [] { return parseJson(R"({"list":["a long enough text",{"deep":["b"]}]})").value; };
    std::string all;
    for (const Value& v : answer()["list"].items()) all += v.toText();
    const Value& deep = answer()["list"].at(1)["deep"].at(0);
    CHECK(all + deep.toText() == "a long enough textb");
}

TEST_CASE("json: can be read, and written again") {
    for (auto [text, again] : std::initializer_list<std::pair<const char*, const char*>>{
             {R"( {"z" : 1, "a":[ ], "b":{}, "0":null} )", R"({"z":1,"a":[],"b":{},"0":null})"},
             {"[9223372036854775807,-9223372036854775808,18446744073709551615,0.1,-0.5e-9,1e300,3.0]",
              "[9223372036854775807,-9223372036854775808,1.8446744073709552e+19,0.1,-5e-10,1e+300,3]"},
             {R"("\u00e9\ud83d\ude00\n\u0001\/\\\"\u0000")", R"("é😀\n\u0001/\\\"\u0000")"},
             {"\uFEFF\r\ntrue", "true"}}) {
        const Parsed p = parseJson(text);
        CHECK(p.error == "");
        CHECK(toJson(p.value) == again);
        CHECK(parseJson(toJson(p.value, true)).value == p.value);
    }
    CHECK(toJson(Value("a\xff\xc3z\xe2\x82")) ==
          "\"a\uFFFD\uFFFDz\uFFFD\uFFFD\"");  // invalid UTF-8 is replaced
    CHECK(parseJson(R"({"a":1,"b":2,"a":3})").value["a"].toInt() == 3);
}
TEST_CASE("json: refuses broken and too deeply nested texts") {
    for (const char* bad : {"", "{", "[1,]", "{\"a\":1}x", "\"\xff\""}) CHECK_FALSE(parseJson(bad));
    CHECK_FALSE(parseJson(std::string(100000, '[')));
    CHECK_FALSE(parseJson(Value().text()));
}
