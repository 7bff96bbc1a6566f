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
    ObjectMarker,
    Xml,
    ByteArray,
    VectorInt,
    VectorUint,
    VectorDouble,
    VectorObject,
    Dictionary
};

struct Reader {
    std::string_view in;
    size_t at = 0, size = 0;  // size: of all that was read, with everything that a reference brings again
    int depth = 0;
    const char* error = nullptr;

    struct Word {
        std::string_view text;
        Value value{};  // made when it is needed, then shared
    };
    struct Known {
        Value value;
        size_t size;
        bool open;
    };
    struct Traits {
        std::vector<size_t> names;
        bool dynamic;
    };
    // What later references may mean.
    std::vector<Word> words{{}};  // the first one is the empty text
    std::vector<Known> known;
    std::vector<Traits> traits;

    size_t left() const { return in.size() - at; }
    void fail(const char* why) {
        if (!error) error = why;
        at = in.size();
    }
    bool grow(size_t by) {
        size += by;
        if (size > Parsed::largest) fail("is too large");
        return !error;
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
    size_t word() {  // where it stands; 0 as well when something is wrong
        const uint32_t head = number();
        size_t i = (head >> 1) + 1;
        if (head & 1) {
            const std::string_view text = raw(head >> 1);
            i = text.empty() ? 0 : words.size();
            if (i) words.push_back({text});
        }
        if (i >= words.size()) return fail("refers to no text"), 0;
        return grow(words[i].text.size() / sizeof(Value)) ? i : 0;
    }
    Value text() {
        Word& w = words[word()];
        if (w.value.isNull()) w.value = w.text;
        return w.value;
    }

    // Reads what precedes every shared thing. True: it is known already, and here it is.
    bool reference(uint32_t& head, Value& to) {
        head = number();
        if (head & 1) return false;
        const size_t i = head >> 1;
        if (i >= known.size())
            fail("refers to nothing");
        else if (known[i].open)
            fail("holds itself");
        else if (grow(known[i].size))
            to = known[i].value;
        return true;
    }
    // A shared thing: read() gives its value, and later references mean it.
    template <class F>
    Value shared(F read) {
        uint32_t head;
        Value v;
        if (reference(head, v)) return v;
        const size_t self = known.size(), before = size;
        known.push_back({{}, 0, true});
        v = read(head >> 1);
        known[self] = {v, size - before, false};
        return v;
    }

    static std::vector<Value> room(size_t count) {  // which may be a lie
        std::vector<Value> items;
        items.reserve(std::min<size_t>(count, 1000));
        return items;
    }
    Value array(size_t count) {
        std::vector<Value::Member> named;  // a list with holes names its items by their places
        bool numbered = true;
        size_t end = count;
        while (const size_t key = word()) {
            const std::string_view name = words[key].text;
            size_t i = 0;
            std::from_chars(name.data(), name.data() + name.size(), i);
            numbered &= i < Parsed::largest && std::to_string(i) == name;
            end = std::max(end, i + 1);
            named.emplace_back(name, value());
        }
        std::vector<Value> items = room(count);
        for (size_t i = 0; i < count && !error; ++i) items.push_back(value());
        if (named.empty()) return Value::list(std::move(items));
        if (numbered && end <= 64 * (count + named.size()) + 1024 && grow(end)) {
            items.resize(end);
            for (auto& m : named) items[std::stoul(m.name)] = std::move(m.value);
            return Value::list(std::move(items));
        }
        for (size_t i = 0; i < items.size(); ++i) named.emplace_back(std::to_string(i), std::move(items[i]));
        return Value::object(std::move(named));
    }

    void member(std::vector<Value::Member>& to, size_t name) {
        const std::string_view text = words[name].text;  // reading the value may move the words
        to.emplace_back(text, value());
    }
    Value object(size_t head) {
        size_t kind = head >> 1;  // a class is described once
        if (head & 1) {
            if (head & 2) return fail("holds an object that only its own program can read"), Value();
            word();  // the class's name
            kind = traits.size();
            traits.push_back({{}, bool(head & 4)});
            for (size_t n = head >> 3; n > 0 && !error; --n) traits[kind].names.push_back(word());
        }
        if (kind >= traits.size()) return fail("refers to no class"), Value();
        std::vector<Value::Member> members;
        const size_t count = traits[kind].names.size();
        for (size_t i = 0; i < count && !error; ++i) {
            const size_t name = traits[kind].names[i];
            grow(words[name].text.size() / sizeof(Value));
            member(members, name);
        }
        if (traits[kind].dynamic)
            while (const size_t name = word()) member(members, name);
        return Value::object(std::move(members));
    }

    Value vector(uint8_t marker, size_t count) {
        byte();                              // whether its length is fixed
        if (marker == VectorObject) word();  // the items' class
        const size_t each = marker == VectorDouble ? 8 : marker == VectorObject ? 1 : 4;
        if (count > left() / each) return fail("ends too early"), Value();
        if (marker != VectorObject && !grow(count)) return {};
        std::vector<Value> items = room(count);
        for (size_t i = 0; i < count && !error; ++i) switch (marker) {
                case VectorInt:
                    items.push_back(int64_t(int32_t(uint32_t(big(4)))));
                    break;
                case VectorUint:
                    items.push_back(int64_t(big(4)));
                    break;
                case VectorDouble:
                    items.push_back(real());
                    break;
                default:
                    items.push_back(value());
            }
        return Value::list(std::move(items));
    }

    Value dictionary(size_t count) {
        byte();  // whether its keys are held weakly
        std::vector<Value::Member> members;
        for (; count > 0 && !error; --count) {
            const std::string key = value().toText();
            members.emplace_back(key, value());
        }
        return Value::object(std::move(members));
    }

    Value value() {
        if (!grow(1)) return {};
        if (++depth > Parsed::deepest) fail("is nested too deeply");
        Value v = content();
        --depth;
        return v;
    }
    Value content() {
        const uint8_t marker = byte();
        switch (marker) {
            case Undefined:
            case Null:
                return {};
            case False:
                return false;
            case True:
                return true;
            case Integer:
                return int64_t(int32_t(number() << 3) >> 3);
            case Double:
                return real();
            case String:
                return text();
            case Date:
                return shared([&](size_t) { return Value(real()); });
            case Array:
                return shared([&](size_t n) { return array(n); });
            case ObjectMarker:
                return shared([&](size_t head) { return object(head); });
            case VectorInt:
            case VectorUint:
            case VectorDouble:
            case VectorObject:
                return shared([&](size_t n) { return vector(marker, n); });
            case Dictionary:
                return shared([&](size_t n) { return dictionary(n); });
            case XmlDocument:
            case Xml:
            case ByteArray:
                return shared([&](size_t n) {
                    const std::string_view data = raw(n);
                    grow(data.size() / sizeof(Value));
                    return marker == ByteArray ? Value::bytes(data) : Value(data);
                });
            default:
                return fail("holds a kind of value that nobody knows"), Value();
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
            case Value::Type::Null:
                return byte(Null);
            case Value::Type::Bool:
                return byte(v.toBool() ? True : False);
            case Value::Type::Int: {
                const int64_t i = v.toLong();
                if (i >= -(1 << 28) && i < 1 << 28) return byte(Integer), number(uint32_t(i) & 0x1fffffff);
                if (i > -(1LL << 53) && i < 1LL << 53) return byte(Double), real(double(i));
                return byte(String), text(std::to_string(i));  // whole only as digits
            }
            case Value::Type::Double:
                return byte(Double), real(v.toDouble());
            case Value::Type::Text:
                return byte(String), text(v.text());
            case Value::Type::Bytes:
                return byte(ByteArray), number(uint32_t(v.text().size()) << 1 | 1), void(out += v.text());
            case Value::Type::List:
                byte(Array);
                number(uint32_t(v.size()) << 1 | 1);
                text("");
                for (const Value& i : v.items()) write(i);
                return;
            case Value::Type::Object:
                byte(ObjectMarker);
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
    Value v = r.value();
    if (r.error) return {{}, std::string("the object ") + r.error};
    return {std::move(v), {}};
}
std::string toAmf3(const Value& v) {
    Writer w;
    w.write(v);
    return std::move(w.out);
}

}  // namespace platform
