#include <sys/resource.h>
#include <csignal>
#include <filesystem>
#include <fstream>
#include "platform/data/amf3.h"
#include "platform/data/deflate.h"
#include "platform/data/store.h"
#include "test.h"

namespace {

std::string hex(std::string_view s) {
    std::string out;
    for (size_t i = 0; i + 1 < s.size(); i += 2)
        out += char(std::stoi(std::string(s.substr(i, 2)), nullptr, 16));
    return out;
}
Value sample() {
    return parseJson(
               R"({"id":3,"name":"Zoë","far":-268435457,"big":9007199254740993,"half":0.5,"none":null,"yes":true,
        "items":[{"x":1,"y":2},{"x":3,"y":4},[],"Zoë",""],"deep":{"a":{"b":["c"]}}})")
        .value;
}

}  // namespace

TEST_CASE("amf3: what is written is read again, and every shorter piece is refused") {
    Value v = sample();
    v.set("bytes", Value::bytes(std::string("\0\1\2", 3)));
    const std::string data = toAmf3(v);
    const Parsed p = parseAmf3(data);
    REQUIRE(p);
    CHECK(p.value["big"].toLong() == 9007199254740993);
    Value same = p.value;
    same.set("big", int64_t(9007199254740993));
    CHECK(same == v);
    for (size_t n = 0; n < data.size(); ++n) CHECK_FALSE(parseAmf3(std::string_view(data).substr(0, n)));
}

TEST_CASE("amf3: notations of others") {
    struct Row {
        const char *bytes, *json;
    };
    for (const Row& r : std::initializer_list<Row>{{"04ffffffff", "-1"},
                                                   {"0905010161", "error"},
                                                   {"0905010401"
                                                    "0402",
                                                    "[1,2]"},
                                                   {"0901"
                                                    "0332"
                                                    "0607"
                                                    "616263"
                                                    "01",
                                                    R"([null,null,"abc"])"},  // a list with holes
                                                   {"0903"
                                                    "0361"
                                                    "0401"
                                                    "01"
                                                    "0402",
                                                    R"({"a":1,"0":2})"},
                                                   {"0905010a0b01"
                                                    "0378"
                                                    "0401"
                                                    "01"
                                                    "0a02",
                                                    R"([{"x":1},{"x":1}])"},  // the same object twice
                                                   {"0a23"
                                                    "0341"
                                                    "0378"
                                                    "0379"
                                                    "0401"
                                                    "0402",
                                                    R"({"x":1,"y":2})"},  // a class with two members
                                                   {"0a0b01"
                                                    "0378"
                                                    "0a00"
                                                    "01",
                                                    "error"},  // holds itself
                                                   {"08014272ff6b58000000", "1305514180608.0"},
                                                   {"0d0500ffffffff00000002", "[-1,2]"},
                                                   {"0f0300"
                                                    "3ff0000000000000",
                                                    "[1.0]"},
                                                   {"0a07"
                                                    "0341",
                                                    "error"},
                                                   {"0c07010203", "bytes"},
                                                   {"42", "error"}}) {
        CAPTURE(r.bytes);
        const Parsed p = parseAmf3(hex(r.bytes));
        const std::string want = r.json, got = !p                                     ? "error"
                                               : p.value.type() == Value::Type::Bytes ? "bytes"
                                                                                      : toJson(p.value);
        CHECK(got == want);
    }
}

TEST_CASE("amf3: a few bytes cannot become a mountain") {
    std::string bomb =
        hex("0903010103"
            "78");  // lists of two references each, doubling sixty times
    bomb = hex("09") + std::string(1, char(61 << 1 | 1)) + hex("01");
    bomb += hex("090101");
    for (int i = 1; i < 61; ++i) bomb += hex("090501") + std::string({9, char(i << 1), 9, char(i << 1)});
    CHECK(parseAmf3(bomb).error == "the object is too large");
    CHECK_FALSE(parseAmf3(std::string(100000, 9)));
    CHECK_FALSE(parseAmf3(hex("0fffffffff00")));  // half a billion numbers
    CHECK_FALSE(parseAmf3(hex("0cffffffff")));
}

TEST_CASE("deflate: both wrappings, limits, broken data") {
    std::string text, back;
    for (int i = 0; i < 5000; ++i) text += "line " + std::to_string(i % 100) + "\n";
    for (Wrapping w : {Wrapping::None, Wrapping::Zlib}) {
        const std::string small = deflate(text, w);
        CHECK(small.size() * 10 < text.size());
        CHECK(inflate(small, back, 1 << 20, w));
        CHECK(back == text);
        CHECK_FALSE(inflate(small, back, text.size() - 1, w));
        CHECK_FALSE(inflate(std::string_view(small).substr(0, small.size() / 2), back, 1 << 20, w));
        CHECK_FALSE(inflate("not at all", back, 1 << 20, w));
    }
    CHECK(inflate(deflate(""), back));
    CHECK(back.empty());
}

TEST_CASE("store: survives restarts, broken files and a full disk") {
    const std::string folder = "/tmp/store-test-" + std::to_string(getpid());
    setStoreFolder(folder);
    for (Store::Kind kind : {Store::Plain, Store::Secret}) {
        const std::string path = folder + (kind == Store::Plain ? "/game.json" : "/game.secret");
        {
            Store s("game", kind);
            s.set("password", "open sesame");
            CHECK(s.save());
        }
        CHECK(Store("game", kind).get("password").text() == "open sesame");
        std::string file;
        {
            std::ifstream f(path, std::ios::binary);
            file.assign(std::istreambuf_iterator<char>(f), {});
        }
        CHECK((file.find("sesame") == file.npos) == (kind == Store::Secret));

        Store full("game", kind);  // the disk has no room for this one
        full.set("picture", Value::bytes(std::string(200000, 'x')));
        full.set("more", std::string(200000, 'x'));
        std::signal(SIGXFSZ, SIG_IGN);
        rlimit was, small{1000, 0};
        getrlimit(RLIMIT_FSIZE, &was);
        small.rlim_max = was.rlim_max;
        setrlimit(RLIMIT_FSIZE, &small);
        const bool saved = full.save();
        setrlimit(RLIMIT_FSIZE, &was);
        CHECK_FALSE(saved);
        CHECK(Store("game", kind).get("password").text() == "open sesame");

        std::ofstream(path, std::ios::binary) << "rubbish";
        Store broken("game", kind);
        CHECK(broken.damaged());
        broken.set("new", 1);
        CHECK(broken.save());
        CHECK(Store("game", kind).get("new").toInt() == 1);
        CHECK(std::filesystem::file_size(path + ".unreadable") == 7);
    }
    CHECK((std::filesystem::status(folder + "/device.key").permissions() & std::filesystem::perms(077)) ==
          std::filesystem::perms::none);
    std::filesystem::remove_all(folder);
    setStoreFolder({});
}
