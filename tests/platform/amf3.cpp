#include "platform/data/amf3.h"
#include "platform/data/deflate.h"
#include "test.h"

// Bytes in hexadecimal, with optional spaces; text in brackets: "06 07[abc]".
static std::string data(std::string_view s) {
    std::string out;
    for (size_t i = 0; i < s.size();) {
        if (s[i] == ' ') {
            ++i;
        } else if (s[i] == '[') {
            const size_t end = s.find(']', i);
            out += s.substr(i + 1, end - i - 1);
            i = end + 1;
        } else {
            out += char(std::stoi(std::string(s.substr(i, 2)), nullptr, 16));
            i += 2;
        }
    }
    return out;
}

TEST_CASE("amf3: reads what it has written, and refuses every truncated version") {
    Value v =
        parseJson(
            R"({"id":3,"name":"Zoë","edges":[268435455,268435456,-268435456,-268435457,127,128,16384,2097152],
        "big":9007199254740993,"half":0.5,"none":null,"yes":true,"no":false,"empty":"",
        "items":[{"x":1,"y":2},{"x":3,"y":4},[],{},"Zoë","name"],"deep":{"a":{"b":["c"]}}})")
            .value;
    v.set("bytes", Value::bytes(std::string("\0\1\2", 3)));
    const std::string written = toAmf3(v);
    const Parsed p = parseAmf3(written);
    REQUIRE(p);
    CHECK(p.value["big"].toLong() == 9007199254740993);
    Value same = p.value;
    same.set("big", int64_t(9007199254740993));
    CHECK(same == v);
    for (size_t n = 0; n < written.size(); ++n)
        CHECK_FALSE(parseAmf3(std::string_view(written).substr(0, n)));
}

TEST_CASE("amf3: reads data of other writers") {
    struct Row {
        const char *what, *bytes, *json;
    };
    for (const Row& r : std::initializer_list<Row>{
             {"nothing", "00", "null"},
             {"29 bits", "04 ff ff ff ff", "-1"},
             {"date", "08 01 42 72 ff 6b 58 00 00 00", "1305514180608"},
             {"XML", "0b 09 [<a/>]", R"("<a/>")"},
             {"bytes", "0c 07 01 02 03", R"("\u0001\u0002\u0003")"},
             {"dense list", "09 05 01 04 01 04 02", "[1,2]"},
             {"list with holes", "09 01 03[2] 06 07[abc] 01", R"([null,null,"abc"])"},
             {"list with few items far apart", "09 01 0d[999999] 04 01 01", R"({"999999":1})"},
             {"list with a place beyond all", "09 01 29[18446744073709551615] 04 01 01",
              R"({"18446744073709551615":1})"},
             {"list with places of another kind", "09 01 05[02] 04 01 01", R"({"02":1})"},
             {"list with names", "09 03 03[a] 04 01 01 04 02", R"({"a":1,"0":2})"},
             {"the same text", "09 05 01 06 07[abc] 06 00", R"(["abc","abc"])"},
             {"the same object", "09 05 01 0a 0b 01 03[x] 04 01 01 0a 02", R"([{"x":1},{"x":1}])"},
             {"class with two members", "0a 23 03[A] 03[x] 03[y] 04 01 04 02", R"({"x":1,"y":2})"},
             {"class with more members than it has", "0a 1b 03[A] 03[x] 04 01 03[y] 04 02 01",
              R"({"x":1,"y":2})"},
             {"the same class", "09 05 01 0a 13 03[A] 03[x] 04 01 0a 01 04 02", R"([{"x":1},{"x":2}])"},
             {"whole numbers", "0d 05 00 ff ff ff ff 00 00 00 02", "[-1,2]"},
             {"numbers from 0 on", "0e 03 00 ff ff ff ff", "[4294967295]"},
             {"numbers", "0f 03 00 3f e8 00 00 00 00 00 00", "[0.75]"},
             {"objects of a class", "10 05 00 03[A] 01 03", "[null,true]"},
             {"dictionary", "11 05 00 04 07 06 03[a] 06 03[k] 03", R"({"7":"a","k":true})"},
             {"holds itself", "0a 0b 01 03[x] 0a 00 01", "error"},
             {"an object that is not there", "0a 02", "error"},
             {"a text that is not there", "06 02", "error"},
             {"a class that is not there", "0a 05", "error"},
             {"object with a notation of its own", "0a 07 03[A]", "error"},
             {"unknown kind", "42", "error"}}) {
        CAPTURE(std::string(r.what));
        const Parsed p = parseAmf3(data(r.bytes));
        CHECK((p ? toJson(p.value) : "error") == r.json);
    }
}

TEST_CASE("amf3: a few bytes cannot expand without limit") {
    std::string lists = data("09 7b 01 09 01 01");  // each list holds the last one twice, sixty levels deep
    for (char i = 1; i < 61; ++i) lists += data("09 05 01") + std::string({9, char(i << 1), 9, char(i << 1)});
    const std::string longText(10'000, 'x');
    const Value texts = Value::list(std::vector<Value>(100'000, longText)),
                names = Value::list(std::vector<Value>(100'000, Value().set(longText, 1)));
    for (const auto& [bytes, why] : std::initializer_list<std::pair<std::string, std::string>>{
             {lists, "the object is too large"},
             {toAmf3(texts), "the object is too large"},
             {toAmf3(names), "the object is too large"},
             {std::string(100'000, 9), "the object is nested too deeply"},
             {data("0f ff ff ff ff 00"), "the object ends too early"},  // half a billion numbers
             {data("0c ff ff ff ff"), "the object ends too early"}})
        CHECK(parseAmf3(bytes).error == why);
}

TEST_CASE("deflate: both wrappings, limits, broken data") {
    std::string text, back;
    for (int i = 0; i < 5000; ++i) text += "line " + std::to_string(i % 100) + "\n";
    for (Wrapping w : {Wrapping::None, Wrapping::Zlib}) {
        const std::string small = deflate(text, w);
        CHECK(small.size() * 10 < text.size());
        CHECK(inflate(small, back, text.size(), w));
        CHECK(back == text);
        CHECK_FALSE(inflate(small, back, text.size() - 1, w));
        CHECK_FALSE(inflate(std::string_view(small).substr(0, small.size() / 2), back, 1 << 20, w));
        CHECK_FALSE(inflate("not at all", back, 1 << 20, w));
        CHECK(inflate(deflate("", w), back, 0, w));
        CHECK(back.empty());
    }
}
