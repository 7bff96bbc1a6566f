#include "platform/data/amf3.h"
#include <bit>
#include <charconv>
#include <cmath>
#include <unordered_map>

namespace platform {
namespace {

enum Marker : uint8_t {
    Undefined,
    Null,
    False,
    True,
    Integer,
    Double,
    String,
    XmlDocument,
    Date,
    Array,
    Object,
    Xml,
    ByteArray,
    VectorInt,
    VectorUint,
    VectorDouble,
    VectorObject,
    Dictionary
};

constexpr int deepest = 200;
constexpr uint64_t largest = 20'000'000;  // values, each reference counted with all that it brings

struct Reader {
    std::string_view in;
    size_t at = 0;
    int depth = 0;
    const char* error = nullptr;
    struct Known {  // what later references may mean
        Value value;
        uint64_t weight;
        bool open;
    };
    struct Traits {
        std::vector<std::string> names;
        bool dynamic;
    };
    std::vector<Known> known;
    std::vector<std::string> strings;
    std::vector<Traits> traits;
    uint64_t weight = 0;  // of the value read last

    size_t left() const { return in.size() - at; }
    bool fail(const char* why) {
        if (!error) error = why;
        at = in.size();
        return false;
    }
    uint8_t byte() { return at < in.size() ? uint8_t(in[at++]) : (fail("ends too early"), uint8_t(0)); }
    uint32_t number() {  // up to 29 bits
        uint32_t v = 0;
        for (int i = 0; i < 3; ++i) {
            const uint8_t b = byte();
            v = v << 7 | (b & 127);
            if (b < 128) return v;
        }
        return v << 8 | byte();
    }
    uint64_t big(int bytes) {
        uint64_t v = 0;
        while (bytes-- > 0) v = v << 8 | byte();
        return v;
    }
    double real() { return std::bit_cast<double>(big(8)); }
    std::string_view raw(size_t n) {
        if (n > left()) return fail("ends too early"), std::string_view();
        at += n;
        return in.substr(at - n, n);
    }
    std::string text() {
        const uint32_t u = number();
        if (!(u & 1)) return u >> 1 < strings.size() ? strings[u >> 1] : (fail("refers to no text"), std::string());
        std::string s(raw(u >> 1));
        if (!s.empty()) strings.push_back(s);
        return s;
    }

    // Reads what precedes every shared thing. True: it was a reference, and here it is.
    bool reference(uint32_t& head, Value& to) {
        head = number();
        if (head & 1) return false;
        const size_t i = head >> 1;
        if (i >= known.size() || known[i].open)
            fail(i >= known.size() ? "refers to nothing" : "holds itself");
        else {
            to = known[i].value;
            weight = known[i].weight;
        }
        return true;
    }
    size_t open() {
        known.push_back({{}, 1, true});
        return known.size() - 1;
    }
    Value close(size_t i, Value v, uint64_t w) {
        weight = w;
        if (w > largest) fail("is too large");
        known[i] = {v, w, false};
        return v;
    }

    Value array() {
        uint32_t head;
        Value v;
        if (reference(head, v)) return v;
        const size_t self = open(), count = head >> 1;
        uint64_t w = 1;
        std::vector<Value::Member> named;
        bool numbered = true;  // a list with holes names its items by their places
        size_t end = count;
        for (std::string key = text(); !key.empty() && !error; key = text()) {
            size_t i = 0;
            auto [stop, bad] = std::from_chars(key.data(), key.data() + key.size(), i);
            numbered &= bad == std::errc() && stop == key.data() + key.size() && i < 1'000'000;
            if (numbered) end = std::max(end, i + 1);
            named.emplace_back(key, read());
            w += weight;
        }
        std::vector<Value> items;
        items.reserve(std::min(count, left()));
        for (size_t i = 0; i < count && !error; ++i) {
            items.push_back(read());
            w += weight;
        }
        if (named.empty()) return close(self, Value::list(std::move(items)), w);
        if (numbered && end <= 64 * (count + named.size()) + 1024) {
            items.resize(end);
            for (auto& m : named) items[std::stoul(m.name)] = std::move(m.value);
            return close(self, Value::list(std::move(items)), w + end);
        }
        for (size_t i = 0; i < items.size(); ++i) named.emplace_back(std::to_string(i), std::move(items[i]));
        return close(self, Value::object(std::move(named)), w);
    }

    Value object() {
        uint32_t head;
        Value v;
        if (reference(head, v)) return v;
        const size_t self = open();
        Traits t;
        if (!(head & 2)) {
            if (head >> 2 >= traits.size()) return fail("refers to no class"), Value();
            t = traits[head >> 2];
        } else {
            if (head & 4) return fail("holds an object that only its own program can read"), Value();
            text();  // the class's name
            t.dynamic = head & 8;
            const size_t count = head >> 4;
            if (count > left()) return fail("ends too early"), Value();
            for (size_t i = 0; i < count && !error; ++i) t.names.push_back(text());
            traits.push_back(t);
        }
        uint64_t w = 1;
        std::vector<Value::Member> members;
        for (auto& name : t.names) {
            if (error) break;
            members.emplace_back(name, read());
            w += weight;
        }
        if (t.dynamic)
            for (std::string key = text(); !key.empty() && !error; key = text()) {
                members.emplace_back(key, read());
                w += weight;
            }
        return close(self, Value::object(std::move(members)), w);
    }

    Value vector(uint8_t marker) {
        uint32_t head;
        Value v;
        if (reference(head, v)) return v;
        const size_t self = open(), count = head >> 1;
        byte();                                     // whether its length is fixed
        if (marker == VectorObject) text();         // the items' class
        const size_t size = marker == VectorDouble ? 8 : marker == VectorObject ? 1 : 4;
        if (count > left() / size) return fail("ends too early"), Value();
        uint64_t w = 1;
        std::vector<Value> items;
        items.reserve(count);
        for (size_t i = 0; i < count && !error; ++i) {
            weight = 1;
            if (marker == VectorInt)
                items.push_back(int64_t(int32_t(uint32_t(big(4)))));
            else if (marker == VectorUint)
                items.push_back(int64_t(big(4)));
            else
                items.push_back(marker == VectorDouble ? Value(real()) : read());
            w += weight;
        }
        return close(self, Value::list(std::move(items)), w);
    }

    Value dictionary() {
        uint32_t head;
        Value v;
        if (reference(head, v)) return v;
        const size_t self = open();
        byte();  // whether its keys are held weakly
        uint64_t w = 1;
        std::vector<Value::Member> members;
        for (size_t i = head >> 1; i > 0 && !error; --i) {
            const std::string key = read().toText();
            members.emplace_back(key, read());
            w += weight;
        }
        return close(self, Value::object(std::move(members)), w);
    }

    Value read() {
        if (error) return {};
        if (++depth > deepest) return fail("is nested too deeply"), Value();
        Value v = content();
        --depth;
        return v;
    }
    Value content() {
        weight = 1;
        const uint8_t marker = byte();
        uint32_t head;
        Value v;
        switch (marker) {
            case Undefined:
            case Null: return {};
            case False: return false;
            case True: return true;
            case Integer: return int64_t(int32_t(number() << 3) >> 3);
            case Double: return real();
            case String: return text();
            case Array: return array();
            case Object: return object();
            case VectorInt:
            case VectorUint:
            case VectorDouble:
            case VectorObject: return vector(marker);
            case Dictionary: return dictionary();
            case Date:
                if (reference(head, v)) return v;
                return close(open(), real(), 1);
            case XmlDocument:
            case Xml:
            case ByteArray: {
                if (reference(head, v)) return v;
                const std::string_view data = raw(head >> 1);
                return close(open(), marker == ByteArray ? Value::bytes(std::string(data)) : Value(data), 1);
            }
            default: return fail("holds a kind of value that nobody knows"), Value();
        }
    }
};

struct Writer {
    std::string out;
    std::unordered_map<std::string, uint32_t> strings;
    bool classKnown = false;

    void byte(uint32_t b) { out += char(b); }
    void number(uint32_t v) {
        if (v >= 1u << 21) {
            byte(128 | v >> 22);
            byte(128 | (v >> 15 & 127));
            byte(128 | (v >> 8 & 127));
            return byte(v & 255);
        }
        if (v >= 1u << 14) byte(128 | v >> 14);
        if (v >= 1u << 7) byte(128 | (v >> 7 & 127));
        byte(v & 127);
    }
    void real(double d) {
        const uint64_t u = std::bit_cast<uint64_t>(d);
        for (int s = 56; s >= 0; s -= 8) byte(uint32_t(u >> s & 255));
    }
    void text(std::string_view s) {
        if (!s.empty()) {
            auto [it, fresh] = strings.try_emplace(std::string(s), uint32_t(strings.size()));
            if (!fresh) return number(it->second << 1);
        }
        number(uint32_t(s.size()) << 1 | 1);
        out += s;
    }
    void write(const Value& v) {
        switch (v.type()) {
            case Value::Type::Null: return byte(Null);
            case Value::Type::Bool: return byte(v.toBool() ? True : False);
            case Value::Type::Int: {
                const int64_t i = v.toLong();
                if (i >= -(1 << 28) && i < 1 << 28) return byte(Integer), number(uint32_t(i) & 0x1fffffff);
                if (i > -(1LL << 53) && i < 1LL << 53) return byte(Double), real(double(i));
                return byte(String), text(std::to_string(i));  // whole only as digits
            }
            case Value::Type::Double: return byte(Double), real(v.toDouble());
            case Value::Type::Text: return byte(String), text(v.text());
            case Value::Type::Bytes: return byte(ByteArray), number(uint32_t(v.text().size()) << 1 | 1), void(out += v.text());
            case Value::Type::List:
                byte(Array);
                number(uint32_t(v.size()) << 1 | 1);
                text("");
                for (const Value& i : v.items()) write(i);
                return;
            case Value::Type::Object:
                byte(Object);
                if (std::exchange(classKnown, true))
                    number(1);
                else {
                    number(11);
                    text("");
                }
                for (const auto& m : v.members())
                    if (!m.name.empty()) text(m.name), write(m.value);
                return text("");
        }
    }
};

}  // namespace

Parsed parseAmf3(std::string_view bytes) {
    Reader r{bytes};
    Value v = r.read();
    if (r.error) return {{}, std::string("the object ") + r.error};
    return {std::move(v), {}};
}
std::string toAmf3(const Value& v) {
    Writer w;
    w.write(v);
    return std::move(w.out);
}

}  // namespace platform
